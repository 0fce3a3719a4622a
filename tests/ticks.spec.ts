/*
 * Ticks rows on pages that pick something, changes what the server lists meanwhile, and checks
 * which ticks are left and what is sent. `remove` takes a row out of a list and `refused` answers
 * a save that still names it; the material and menu pages are then expected to read the list
 * again, drop the tick, say so in a toast and send the rest on the next try. Other tests start
 * with a stored choice that the list no longer matches, or hold replies back to fix the order in
 * which they arrive. Routes have to be set before the request that they change.
 */
import type { Page } from '@playwright/test'
import { button, card, dialog, expect, expectPage, field, test, toast, top } from './app.ts'

// Only rows that the user sees are counted and sent as ticked, and none of their ticks gets lost.

const tick = (page: Page, name: string) => top(page).getByRole('checkbox', { name })
const bar = (page: Page) => top(page).locator('.bottom-bar')
const group = (page: Page, name: string) => top(page).locator('.group-columns li button', { hasText: name })
/** A colleague has deleted the row of this name: the list at this path comes without it. */
const remove = (page: Page, path: string, name: string) =>
  page.route(
    (url) => url.pathname === `/api${path}`,
    async (route) => {
      const response = await route.fetch()
      const reply = await response.json()
      // A row goes if one of its own values is exactly the name, so 土豆 doesn't take a longer name
      // with it. The list may be a bare array or the `records` of a page.
      const without = (rows: object[]) => rows.filter((row) => !Object.values(row).includes(name))
      if (Array.isArray(reply.data)) reply.data = without(reply.data)
      else reply.data.records = without(reply.data.records)
      await route.fulfill({ response, json: reply })
    },
  )
const refused = { code: 500, message: '所选内容已被删除' }

test('ticked cooks stay ticked when something else of the page comes late', async ({ app, page }) => {
  const release = await app.hold('/shop/stall/nature/stallNatureList')
  await app.open('/pages/shop/stall/add/index?stallId=2')
  await field(page, '制作人').click()
  const cooks = dialog(page, '至多选择3位制作人')
  await cooks.getByRole('checkbox', { name: '陈慧' }).click()
  const late = page.waitForResponse(/stallNatureList/)
  release()
  await late
  // The response has arrived, but the page may not have used it yet. The pause gives a reset of
  // the ticks time to show.
  await page.waitForTimeout(300)
  await expect(cooks).toContainText('(3/3)')
  await cooks.getByRole('button', { name: '确定' }).click()
  await expect(field(page, '制作人')).toHaveValue(/、陈慧$/)
  await expect(cooks).toBeHidden()

  // A cook who has left the store meanwhile can be removed.
  await remove(page, '/business/staff/page', '陈慧')
  await app.answer('/shop/stall/update', refused)
  const read = page.waitForResponse(/staff\/page/)
  await button(page, '确定').click()
  await read
  await field(page, '制作人').click()
  // Another cook's name shows that the new list is in, so 陈慧 is there just for being ticked.
  await expect(cooks.getByRole('checkbox', { name: '王秀兰' })).toBeVisible()
  await cooks.getByRole('checkbox', { name: '陈慧' }).click()
  await expect(cooks).toContainText('(2/3)')
})

test('a picked material that has moved to another category is picked there, and once', async ({
  app,
  page,
}) => {
  // Session storage belongs to an origin, so a page of the app has to be open before the choice
  // can be written.
  await app.open('/pages/home/index')
  // Three numbers are stored. 0001 is listed under another category than the one given here, 9999
  // nowhere, and 0011 where it is expected, so two picks remain and 肉禽类 counts one.
  const choice = [
    { rawTypeId: 2, chooseData: ['0001', '0011'] },
    { rawTypeId: 1, chooseData: ['9999'] },
  ]
  await page.evaluate((text) => sessionStorage.setItem('raw-list', text), JSON.stringify(choice))
  await app.open('/pages/shop/dish-library/raw/index')
  await expect(tick(page, '土豆')).toBeChecked()
  await expect(toast(page)).toContainText('9999')
  await expect(group(page, '肉禽类')).toContainText('已选择1项')
  await expect(bar(page)).toContainText('已选 2 项')
})

test('a deleted material no longer holds up the others', async ({ app, page }) => {
  const ADD = '/acceptance/detail/appRawIdSave/acceptanceDetail'
  const sent = app.watch(ADD)
  await app.open('/pages/traceability/warehous-acceptance/warehous-acceptance-add/index?acceptanceId=6052')
  for (const name of ['土豆', '番茄'])
    await card(page, name).first().getByRole('button', { name: '+ 验收' }).click()
  await remove(page, '/raw/material/listAll', '土豆')
  await app.answer(ADD, refused)
  await button(page, '提交').click()
  await expect(toast(page)).toHaveText(refused.message)
  // Two toasts follow each other: the refusal as the server words it, then the tick that was
  // dropped once the list had been read again.
  await expect(toast(page)).toHaveText('土豆已不在列表中，已取消选择')
  await expect(bar(page)).toContainText('已选 1 项')
  await app.answer(ADD, { code: 200, data: 6052 })
  await button(page, '提交').click()
  await expectPage(page, /detailNo/)
  expect(sent.map(({ query }) => query.rawIds)).toEqual(['1001,1002', '1002'])
})

test('a deleted dish no longer holds up the menu', async ({ app, page }) => {
  const SUBMIT = '/food/submit/api/add/submit'
  const sent = app.watch(SUBMIT)
  await app.open('/pages/access-management/menu-add/index')
  await field(page, '提报说明').fill('开学第一周')
  await button(page, '下一步').click()
  for (const name of ['红烧肉', '白粥']) await top(page).locator('.dish', { hasText: name }).click()
  await group(page, '面点档口').click()
  await top(page).locator('.dish', { hasText: '豆沙包' }).click()
  await button(page, '下一步').click()

  await remove(page, '/shop/food/library/xcx/page', '白粥')
  await app.answer(SUBMIT, refused)
  await button(page, '提交菜单').click()
  await expect(toast(page)).toHaveText('白粥已不在列表中，已取消选择')
  await expect(bar(page)).toContainText('提报菜品：2')
  await app.answer(SUBMIT, { code: 200, message: '提报成功' })
  await button(page, '提交菜单').click()
  await expect(dialog(page, '提报成功')).toBeVisible()
  // Dishes are sent by stall; flattening puts their names into one list, in the order of the
  // stalls.
  const names = sent
    .at(-1)!
    .json.stallFoodList.flatMap(({ foodList }: { foodList: { foodName: string }[] }) =>
      foodList.map(({ foodName }) => foodName),
    )
  expect(names).toEqual(['红烧肉', '豆沙包'])
})

test('only labels that are ticked are printed, whatever numbers their stalls have', async ({ app, page }) => {
  const ITEMS = '/liuyang/record/liuyang/info/item/info'
  const item = { itemWeight: 125, createBy: '陈慧', createTime: '2026-12-30 11:20:00' }
  const items = [
    { ...item, itemId: 1, itemName: '红烧肉', stallId: 1, stallName: '大众餐档口' },
    { ...item, itemId: 2, itemName: '白粥', stallId: 1, stallName: '大众餐档口' },
    { ...item, itemId: 3, itemName: '豆沙包', stallId: 2, stallName: '面点档口' },
  ]
  await app.answer(ITEMS, { code: 200, data: items })
  const params = JSON.stringify({ date: '2026-12-30', mealType: 2, shopId: 1 })
  await app.open(`/pages/shop/sample/print/index?params=${encodeURIComponent(params)}`)
  await dialog(page, '连接提醒').getByRole('button', { name: '取消' }).click()
  // This ticks the stall that is open, two labels of the three; 豆沙包 belongs to the other stall.
  await button(page, '全选').click()
  await expect(bar(page)).toContainText('2项')

  // The list loses its first label before the user goes off to connect the printer, so the page
  // has to compare its ticks with the list on return.
  await app.answer(ITEMS, { code: 200, data: items.slice(1) })
  await button(page, '确定打印').click()
  await dialog(page, '连接提醒').getByRole('button', { name: '去连接' }).click()
  await top(page)
    .getByRole('button', { name: /模拟打印机/ })
    .click()
  await expect(toast(page)).toHaveText('连接成功')
  await page.goBack()
  await expect(toast(page)).toHaveText('红烧肉已不在列表中，已取消选择')
  await expect(bar(page)).toContainText('1项')
  await expect(group(page, '面点档口')).toContainText('已选0/1')
  await button(page, '确定打印').click()
  // Until something is printed `printedLabels` may be missing. One label is expected, for the one
  // tick that is left.
  await expect.poll(() => page.evaluate(() => window.printedLabels ?? [])).toHaveLength(1)
})

test('an accepted material that its supplier no longer has is seen, and can be taken out', async ({
  app,
  page,
}) => {
  const item = { acceptanceId: 6052, rawMaterialId: 9001, rawName: '春笋', specs: '斤', supplierId: 301 }
  await app.answer('/acceptance/detail/list', {
    code: 200,
    data: { records: [{ ...item, id: 1, number: 2 }] },
  })
  await app.open('/pages/traceability/warehous-acceptance/direct-acceptance/index?acceptanceId=6052')
  for (const name of ['蔬菜类', '滨江绿源']) await top(page).getByRole('radio', { name }).click()
  await button(page, '下一步').click()
  // 春笋 is counted though the supplier's list doesn't have it; its card has a button of its own to
  // take it out.
  await expect(bar(page)).toContainText('已选1项')
  await card(page, '春笋').getByRole('button', { name: '移除' }).click()
  await expect(bar(page)).toContainText('已选0项')
})

test('a category that a warehouse has can be unticked though it isn’t offered any more', async ({
  app,
  page,
}) => {
  const warehouse = {
    id: 1,
    warehouseName: '干货库',
    warehouseNo: 'A1',
    rawTypeName: '干货类,蔬菜类',
    status: 1,
  }
  await app.answer('/warehouse/list', { code: 200, data: [warehouse] })
  await app.open('/pages/traceability/inventory-manage/ck-add/index?warehouseId=1')
  await field(page, '原料类别').click()
  // The warehouse holds two categories in one text. 干货类 has to be shown because it is ticked, or
  // it couldn't be taken off, and 蔬菜类 is then left.
  await page.getByRole('checkbox', { name: '干货类' }).click()
  await button(page, '确定').click()
  await expect(field(page, '原料类别')).toHaveValue('蔬菜类')
})

test('no red dot stays on rows that come while everything is being marked read', async ({ app, page }) => {
  await page.route('**/api/shop/message/page?*', async (route) => {
    const current = Number(new URL(route.request().url()).searchParams.get('current'))
    const row = { messageTitle: '原料待验收', isRead: 0 }
    // Page 1 gets the ids 10 to 19 and page 2 those from 20 to 29, so no id occurs twice.
    const records = Array.from({ length: 10 }, (_, i) => ({ ...row, shopMessageId: current * 10 + i }))
    await route.fulfill({ json: { code: 200, data: { records, current, pages: 2 } } })
  })
  // The order is fixed by the two holds: the second page is asked for, everything is marked read,
  // its rows arrive as unread, and then the marking is confirmed.
  const sendPage = await app.hold(/message\/page\?.*current=2/)
  const sendMark = await app.hold('/home/page/system/message/batch/update/read')
  await app.open('/pages/notice/list/index')
  const rows = top(page).locator('.notice')
  const asked = page.waitForRequest(/message\/page\?.*current=2/)
  await rows.last().scrollIntoViewIfNeeded()
  await asked
  await button(page, '一键已读').click()
  sendPage()
  await expect(rows).toHaveCount(20)
  sendMark()
  await expect(toast(page)).toHaveText('已清理所有未读消息红点')
  await expect(top(page).getByRole('img', { name: '未读' })).toHaveCount(0)
})
