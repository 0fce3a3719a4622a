/*
 * Lets midnight pass while a page stays open, and checks that calendars, requests and forms go on
 * with the new day. Most tests set Sunday before the page opens, wait until it has settled on that
 * day, and then set Monday without loading it again. The last test lets a clock run instead, since
 * it depends on how much time goes by.
 */
import type { Page } from '@playwright/test'
import { button, dialog, expect, expectPage, test, top } from './app.ts'
import { pickPhotos } from './photos.ts'

/** The last day of a week and of a month, and the next one: so long ago that the demo has no records for them. */
const [SUNDAY, MONDAY] = ['2021-01-31', '2021-02-01']
/**
 * Holds the date at 08:00 in UTC+8 while timers keep running, so an open page can notice the
 * change by itself.
 */
const startDay = (page: Page, day: string) => page.clock.setFixedTime(`${day}T08:00:00+08:00`)

for (const [name, address, tab] of [
  ['the month of the morning checks', '/pages/food-safety/morning-check/index/index', '月统计'],
  ['the month of attendance', '/pages/food-safety/attendance-management/index/index', '月统计'],
  ['one’s own attendance', '/pages/center/attendance/index'],
] as const)
  test(`${name}, left open overnight, leads to the new day`, async ({ app, page }) => {
    await startDay(page, SUNDAY)
    await app.open(address)
    // The last row of the table names no tab, so this step falls away there.
    if (tab) await top(page).getByRole('tab', { name: tab }).click()
    await expect(button(page, SUNDAY)).toBeVisible()
    await expect(button(page, '下个月')).toBeVisible()
    await startDay(page, MONDAY)
    await button(page, '下个月').click()
    await button(page, MONDAY).click()
    await expect(button(page, MONDAY)).toHaveAttribute('aria-pressed', 'true')
  })

test('on a Monday the ledgers of the new week are there, and today’s stand below', async ({ app, page }) => {
  await startDay(page, SUNDAY)
  await app.open('/pages/digital-ledger/list/index')
  await expect(button(page, '周日 31日')).toHaveAttribute('aria-pressed', 'true')
  // Watching begins once Sunday is shown, so the list below is to hold a single request, the one
  // for Monday.
  const asked = app.watch('/ledger/task/page')
  await startDay(page, MONDAY)
  await expect(button(page, '周一 1日')).toHaveAttribute('aria-pressed', 'true')
  expect(asked.map(({ query }) => query.time)).toEqual([MONDAY])
})

test('goods that go to a stall after midnight go there on the new day', async ({ app, page }) => {
  await startDay(page, SUNDAY)
  const counts = (total: number) => ({ json: { code: 200, data: { records: [], total } } })
  // Requests with `registerStatus=2` get a total of 0, the others 3. No answer carries records, so
  // the button has to become enabled by the totals alone.
  await page.route(/registerDetailList/, (route) =>
    route.fulfill(counts(route.request().url().includes('registerStatus=2') ? 0 : 3)),
  )
  await app.open('/pages/traceability/inventory-manage/registration-detail/index?acceptanceId=1')
  await expect(button(page, '快捷出库')).toBeEnabled()
  await startDay(page, MONDAY)
  await button(page, '快捷出库').click()
  await expect(dialog(page, '原料快捷出库').getByRole('textbox', { name: '出库日期' })).toHaveValue(MONDAY)
})

test('a photo that is taken after midnight belongs to the new day', async ({ app, page }) => {
  await startDay(page, SUNDAY)
  const saved = app.watch('/shop/account/add/or/update')
  await app.open('/pages/food-safety/foodSafe-account/upload/index')
  await expect(button(page, SUNDAY)).toBeVisible()
  await startDay(page, MONDAY)
  // The photo is picked only after the page shows Monday, so the day it is stored with is the one
  // on view.
  await expect(button(page, MONDAY)).toBeVisible()
  await pickPhotos(top(page).locator('.card', { hasText: '入库记录' }))
  await expect.poll(() => saved[0]?.json.time).toBe(MONDAY)
})

test('an app that nobody touches begins anew after midnight, but not over what was typed', async ({
  app,
  page,
}) => {
  // Two minutes before midnight: the ten minutes run below lead to about 00:08 and fire the timers
  // due on the way.
  await page.clock.install({ time: `${SUNDAY}T23:58:00+08:00` })
  await app.open('/pages/center/feedback/index')
  const text = page.getByPlaceholder('请在此填写您的宝贵意见和建议，谢谢！')
  await text.fill('希望晨检可以批量登记')
  await page.clock.runFor('10:00')
  await expect(text).toHaveValue('希望晨检可以批量登记')

  await app.open('/pages/tabbar/work/index')
  await expectPage(page, '/pages/tabbar/work/index')
  // Nothing was typed on this page, so one more minute is enough for the app to go to its first
  // tab.
  await page.clock.runFor('01:00')
  await expectPage(page, '/pages/tabbar/first/index')
})
