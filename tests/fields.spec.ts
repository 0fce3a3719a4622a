import type { Locator } from '@playwright/test'
import { expect, test, toast, top } from './app.ts'

/** Taps a field at its left edge, far from a short text at the right. */
const tap = (field: Locator) => field.click({ position: { x: 4, y: 8 } })

test('a tap beside a text at the right writes on behind it, and a number is replaced', async ({
  app,
  page,
}) => {
  await app.open('/pages/shop/shop-info/relative-info/index')
  const contact = top(page).getByLabel('联系人', { exact: true })
  await contact.fill('林晓')
  await contact.blur()
  await tap(contact)
  await page.keyboard.type('明')
  await expect(contact).toHaveValue('林晓明')
  // Who taps once more wants another place.
  await contact.press('Home')
  await tap(contact)
  await page.keyboard.type('老')
  await expect(contact).toHaveValue('老林晓明')

  const weight = top(page).getByLabel('留样标准克重', { exact: true })
  await tap(weight)
  await page.keyboard.type('150')
  await expect(weight).toHaveValue('150')
})

test('a number with a sign that can’t stand there never becomes another number', async ({ app, page }) => {
  const room = { operationRoomId: 1, operationRoomTypeId: 1, operationRoomName: '干货仓库' }
  await app.open(`/pages/intelligent-monitor/operation-room/upload/index?params=${JSON.stringify(room)}`)
  const temperature = top(page).getByPlaceholder('请输入温度')
  for (const typed of ['3.5', '-18']) {
    await temperature.fill('')
    await temperature.pressSequentially(typed)
    await expect(toast(page)).toHaveText('请输入0-99的整数')
    await expect(temperature).toHaveValue('')
  }

  await app.open('/pages/shop/shop-info/staff-info/index')
  const cycle = top(page).getByLabel('体检上报周期', { exact: true })
  await cycle.fill('')
  await cycle.pressSequentially('1.5')
  await expect(cycle).toHaveValue('1')
})
