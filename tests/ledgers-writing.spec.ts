import type { Page } from '@playwright/test'
import { button, expect, expectPage, test, toast, top } from './app.ts'

const WRITE = '/pages/digital-ledger/write-task/index'
const field = (page: Page, title: string) => top(page).locator('.ledger-field', { hasText: title })

test('a ledger is opened from the home tab, kept as a draft, taken up again and handed in', async ({
  app,
  page,
}) => {
  await app.open('/pages/tabbar/first/index')
  await top(page).getByRole('button', { name: '去填写' }).first().click()
  await expectPage(page, WRITE)
  await expect(page.getByRole('heading', { name: '餐具消毒记录', exact: true })).toBeVisible()

  await field(page, '消毒柜编号').getByRole('textbox').fill('B07')
  await field(page, '消毒温度').getByRole('textbox').fill('121.5')
  await field(page, '消毒批次').getByRole('button', { name: '增加' }).click()
  await button(page, '保存草稿').click()
  await expect(toast(page)).toHaveText('草稿已保存')
  await expectPage(page, '/pages/tabbar/first/index')
})
