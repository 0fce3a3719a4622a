/*
 * Walks the stall pages in a browser through adding, editing, closing and deleting, and checks
 * what the user sees when a reply gets lost, a colleague acts first or the back end refuses. The
 * tests open a page through `app`, which also watches or alters requests by path, and then work
 * with visible labels and roles. They count on seeded data, such as the five stalls of the list. A
 * reply is arranged, or a watch started, before the click that sends the request.
 */
import type { Page } from '@playwright/test'
import { button, card, dialog, expect, expectPage, goBack, test, toast, top } from './app.ts'

const LIST = '/pages/shop/stall/list/index'
const DETAIL = '/pages/shop/stall/detail/index'

/**
 * The name matches as a part of the label, so a short one like '性质' is enough. If two fields
 * matched, Playwright's strict mode would fail the click.
 */
const field = (page: Page, label: string) => top(page).getByRole('textbox', { name: label })
/**
 * Opens the picker by a click on its field, then takes the option. Without `exact`, a number such
 * as '3' would also match '13'.
 */
const choose = async (page: Page, label: string, name: string) => {
  await field(page, label).click()
  await page.getByRole('radio', { name, exact: true }).click()
}

test('a stall is added, found there after a lost reply, closed, and deleted with its dishes', async ({
  app,
  page,
}) => {
  await app.open(LIST)
  await button(page, '添加档口').click()
  await button(page, '确定').click()
  for (const text of ['请输入档口名称', '请选择档口编号', '请选择档口性质'])
    await expect(top(page).locator('.van-field__error-message', { hasText: text })).toBeVisible()

  await field(page, '档口名称').fill('面点档口')
  await choose(page, '档口编号', '3')
  await choose(page, '性质', '面点小吃')
  await field(page, '制作人').click()
  const cooks = dialog(page, '至多选择3位制作人')
  // Three picks reach the limit, so the fourth cook is disabled. Unpicking 陈慧 below leaves two,
  // which the field joins with '、'.
  for (const name of ['陈慧', '孙志强', '周敏']) await cooks.getByRole('checkbox', { name }).click()
  await expect(cooks).toContainText('至多选择3位制作人(3/3)')
  await expect(cooks.getByRole('checkbox', { name: '王秀兰' })).toBeDisabled()
  await cooks.getByRole('checkbox', { name: '陈慧' }).click()
  await cooks.getByRole('button', { name: '确定' }).click()
  await expect(field(page, '制作人')).toHaveValue('孙志强、周敏')
  await choose(page, '报单领料人', '王秀兰')

  // Another stall has the name: its field says so until it is changed.
  await button(page, '确定').click()
  await expect(top(page).getByText('档口名称已存在')).toBeVisible()
  await field(page, '档口名称').fill('烧腊档口')
  await expect(top(page).getByText('档口名称已存在')).toBeHidden()

  // The stall gets stored although the form hears nothing. The form must still find its way to the
  // new stall's page, where the cooks and the picker prove that it is the right one.
  await app.loseReply('/shop/stall/add')
  await button(page, '确定').click()
  await expectPage(page, DETAIL)
  await expect(top(page)).toContainText('孙志强、周敏')
  await expect(top(page)).toContainText('王秀兰')

  await top(page).getByRole('switch', { name: '启用档口' }).click()
  await dialog(page, '是否停用“烧腊档口”').getByRole('button', { name: '确定' }).click()
  await app.loseReply('/shop/stall/delete')
  // The first round deletes the stall but loses the reply, so the page can't tell and stays. The
  // second round then learns that the stall is gone.
  for (const text of ['无法获取数据，请稍后再试', '该档口已被删除']) {
    await button(page, '删除档口').click()
    await dialog(page, '是否确认删除“烧腊档口”').getByRole('button', { name: '确定' }).click()
    await expect(toast(page)).toHaveText(text)
  }
  await goBack(page)
  await expectPage(page, LIST)
  // One stall was added and deleted again, so the list is back at its five.
  await expect(top(page).locator('.stall-card')).toHaveCount(5)
})

test('whoever edits a stall that a colleague has deleted is told so, and leaves the form', async ({
  app,
  page,
}) => {
  await app.open(`${DETAIL}?stallId=5`)
  await button(page, '编辑档口').click()
  await field(page, '档口名称').fill('鲜果档口')
  // The colleague deletes the stall after the form was opened and changed, so the save below
  // concerns a stall that no longer exists.
  const colleague = await app.colleague(`${DETAIL}?stallId=5`)
  await button(colleague, '删除档口').click()
  await dialog(colleague, '是否确认删除').getByRole('button', { name: '确定' }).click()
  await expect(toast(colleague)).toHaveText('删除成功')
  await button(page, '确定').click()
  await dialog(page, '该档口已被删除').getByRole('button', { name: '确定' }).click()
  await expectPage(page, DETAIL)
})

test('a stall that a colleague has opened again stays, whatever the code says', async ({ app, page }) => {
  await app.open(`${DETAIL}?stallId=5`)
  // The code means success while the message refuses. The page must not take the code for a
  // deletion.
  await app.answer('/shop/stall/delete', { code: 200, message: '请先停用档口' })
  await button(page, '删除档口').click()
  await dialog(page, '是否确认删除').getByRole('button', { name: '确定' }).click()
  await dialog(page, '档口已启用').getByRole('button', { name: '确定' }).click()
  // Gives a delayed departure time to happen. Without the pause, the check below would pass at
  // once, even if the page left a moment later.
  await page.waitForTimeout(700)
  await expectPage(page, DETAIL)
})

test("a stall's number goes out as it was chosen, beside what a colleague has changed", async ({
  app,
  page,
}) => {
  await app.open(`${DETAIL}?stallId=2`)
  await button(page, '编辑档口').click()
  await choose(page, '档口编号', '5')
  const colleague = await app.colleague(`${DETAIL}?stallId=2`)
  await top(colleague).getByRole('switch', { name: '启用档口' }).click()
  await dialog(colleague, '是否停用').getByRole('button', { name: '确定' }).click()
  // Waits until the closing shows at the colleague's. Otherwise the save below could overtake it
  // and the expected status 0 would depend on timing.
  await expect(button(colleague, '删除档口')).toBeVisible()

  const sent = app.watch('/shop/stall/update')
  await button(page, '确定').click()
  await expectPage(page, DETAIL)
  // The form was opened while the stall was still open, yet status 0 goes out, so the colleague's
  // closing isn't undone. The number stays the string that was picked.
  expect(sent[0].json).toMatchObject({ stallId: 2, stallNo: '5', stallStatus: 0, makeUser: '508,513' })
  await expect(button(page, '删除档口')).toBeVisible()
})

test('dishes are deleted together; after a refusal they are still picked', async ({ app, page }) => {
  await app.open(`${DETAIL}?stallId=2`)
  await expect(top(page)).toContainText('共计6项菜品')
  await button(page, '管理菜品').click()
  const sheet = dialog(page, '管理菜品')
  await sheet.getByRole('checkbox', { name: '全选' }).click()
  // After 全选 this click takes one dish out again: five of the six are deleted, and one is counted
  // at the end.
  await sheet.getByRole('button', { name: '豆沙包' }).click()
  await app.answer('/shop/food/library/batch/delete', { code: 500, message: '菜品正在使用中' })
  await sheet.getByRole('button', { name: '删除' }).click()
  await expect(toast(page)).toHaveText('菜品正在使用中')
  await expect(sheet.getByRole('button', { name: '鲜肉包' })).toHaveAttribute('aria-pressed', 'true')
  // Drops the refusal set above. The lost reply has to be arranged after this call, which would
  // drop its route as well.
  await page.unrouteAll()
  await app.loseReply('/shop/food/library/batch/delete')
  await sheet.getByRole('button', { name: '删除' }).click()
  await expect(toast(page)).toHaveText('无法获取数据，请稍后再试')
  // They are gone by now, and the list tells.
  await expect(sheet.getByRole('button', { name: '鲜肉包' })).toBeHidden()
  await sheet.getByRole('button', { name: '完成' }).click()
  await expect(top(page)).toContainText('共计1项菜品')
})

test('stalls are listed by their nature and state, in words that the back end gets, too', async ({
  app,
  page,
}) => {
  const asked = app.watch('/shop/stall/page')
  await app.open(LIST)
  const rows = top(page).locator('.stall-card')
  await expect(rows).toHaveCount(5)
  expect(asked[0].query).toEqual({ current: '1', size: '10', shopId: '1' })
  await button(page, '档口状态').click()
  await page.getByRole('radio', { name: '停用' }).click()
  // A list with one pattern also demands that there is exactly one row.
  await expect(rows).toHaveText([/水果捞档口.*已停用/])
  expect(asked.at(-1)!.query).toMatchObject({ stallStatus: '0', stallStatusLabel: '停用' })
  // The filter button now bears the chosen state as its name.
  await button(page, '停用').click()
  await page.getByRole('radio', { name: '全部' }).click()
  await expect(rows).toHaveCount(5)
  const { query } = asked.at(-1)!
  // For 全部 the label still goes out, but the status itself is left out.
  expect(query.stallStatusLabel).toBe('全部')
  expect(query).not.toHaveProperty('stallStatus')
  expect(query).not.toHaveProperty('stallNatureLabel')
})

test('whoever goes back before a stall is closed finds it closed in the list', async ({ app, page }) => {
  await app.open(LIST)
  const stall = card(page, '面点档口')
  await stall.click()
  // Keeps the closing on its way until `arrive()` is called. The list is thus read while the stall
  // is still open, and must change by itself afterwards.
  const arrive = await app.hold('/shop/stall/update/stauts')
  await top(page).getByRole('switch', { name: '启用档口' }).click()
  await dialog(page, '是否停用').getByRole('button', { name: '确定' }).click()
  await goBack(page)
  await expect(stall).toBeVisible()
  await expect(stall).not.toContainText('已停用')
  arrive()
  await expect(stall).toContainText('已停用')
})
