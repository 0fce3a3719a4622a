/*
 * Follows delivered goods into stock, on to a stall, and through later changes and deletions in
 * stock. A delivery is opened from the list, its goods are registered one by one in the editor,
 * and the whole is submitted once none waits; `registerRest` does this for tests that care about
 * what comes after. Watches collect the requests, so the tests compare what was sent with what was
 * shown. Several tests arrange lost, held or refused replies, which must be in place before the
 * click they concern.
 */
import type { Page } from '@playwright/test'
import { button, chooseDays, dialog, expect, expectPage, test, toast, top } from './app.ts'
import { pickPhotos } from './photos.ts'

const folder = '/pages/traceability/inventory-manage'
const LIST = `${folder}/inventory-list/index`
const DETAIL = `${folder}/registration-detail/index`
const EDIT = `${folder}/registration-edit/index`

/**
 * Asks the browser rather than the test process, so both the page and the test go by the same
 * clock and time zone. The parts are padded, as in 2027-03-05.
 */
const today = (page: Page) =>
  page.evaluate(() => {
    const day = new Date()
    return [day.getFullYear(), day.getMonth() + 1, day.getDate()]
      .map((part) => String(part).padStart(2, '0'))
      .join('-')
  })
/**
 * `part` counts the form cards from 0. A split material has one card for each of its parts, all
 * with the same field names.
 */
const field = (page: Page, name: string, part = 0) =>
  top(page).locator('.form-card').nth(part).getByRole('textbox', { name, exact: true })
const tab = (page: Page, name: string) => top(page).getByRole('tab', { name, exact: true })
const goods = (page: Page) => top(page).locator('article .text')

/**
 * Picks the warehouse at position `place` for the card `part`, and returns its name as shown, so
 * that a test can compare it with the request without knowing the seeded names.
 */
async function chooseWarehouse(page: Page, part = 0, place = 0) {
  await field(page, '仓库选择', part).click()
  const choice = dialog(page, '仓库选择').getByRole('radio').nth(place)
  const name = await choice.innerText()
  await choice.click()
  return name
}

/** Registers all goods that wait, each as it was accepted. */
async function registerRest(page: Page, count: number) {
  // Waiting for the count at the start of a round makes sure that the save before has come
  // through. Saved goods leave this tab, so the first one is new in each round. With a count of 0
  // the loop is skipped.
  for (let left = count; left; left--) {
    await expect(tab(page, `待登记 ${left}`)).toBeVisible()
    await expect(button(page, '登记入库')).toBeDisabled()
    await goods(page).first().click()
    await chooseWarehouse(page)
    await button(page, '保存').click()
  }
  await expect(tab(page, '待登记 0')).toBeVisible()
}

test('a delivery comes into stock on its day, one of its goods split over two warehouses', async ({
  app,
  page,
}) => {
  const dated = app.watch('/inventory/updateInventoryTime')
  const split = app.watch('/inventory/batchAddOrUpdate')
  await app.open(LIST)
  const first = top(page).locator('.record-card').first()
  await first.click()
  const day = await today(page)
  await chooseDays(page, day)

  await expectPage(page, DETAIL)
  // The pattern asks for a digit, because the tab shows '-' as long as the count isn't known.
  const waiting = await top(page)
    .getByRole('tab', { name: /^待登记 \d/ })
    .innerText()
  await goods(page).first().click()
  await expectPage(page, EDIT)
  // The amounts below are derived from what was accepted, so the test doesn't depend on the seeded
  // quantity.
  const number = Number(await field(page, '数量').inputValue())
  const unit = await field(page, '单位').inputValue()
  await field(page, '数量').fill(String(number - 1))
  await field(page, '单价').fill('1.15')
  // Two splits make three cards. One is deleted again, and the two that stay must be numbered #1
  // and #2 without a gap.
  await button(page, '拆分').click()
  await button(page, '拆分').click()
  await top(page).getByRole('button', { name: '删除' }).first().click()
  await expect(top(page).getByRole('heading', { name: '入库信息登记' })).toHaveText([/#1/, /#2/])
  await field(page, '数量', 1).fill('0.5')
  await field(page, '单价', 1).fill('1.15')
  // 0.5 × 1.15 is 0.575, which goes up to 0.58. In binary floating point the product lies just
  // below 0.575, so a plain `toFixed(2)` would give 0.57.
  await expect(field(page, '总价', 1)).toHaveValue('0.58')
  await field(page, '单位', 1).fill(unit)
  // The second part has no warehouse yet, so the first save is turned down. That a single request
  // was sent in the end shows that nothing went out at this point.
  const names = [await chooseWarehouse(page)]
  await button(page, '保存').click()
  await expect(toast(page)).toHaveText('请选择存储仓库')
  names.push(await chooseWarehouse(page, 1, 1))
  await button(page, '保存').click()

  await expect(tab(page, '已登记 2')).toBeVisible()
  expect(split).toHaveLength(1)
  const parts = split[0].json.inventoryList
  expect(parts).toMatchObject([
    { number: String(number - 1), warehouseName: names[0] },
    { number: '0.5', warehouseName: names[1], totalMoney: '0.58', isSplit: 1 },
  ])
  // Both parts keep the id of the delivered line they come from; this is what ties them together
  // after the split.
  expect(parts[1].acceptanceDetailId).toBe(parts[0].acceptanceDetailId)
  // The day may go out later than the goods, so the check polls and copes with a list that is
  // still empty.
  await expect.poll(() => dated[0]?.json.inventoryTime).toBe(day)

  // One of the waiting goods has been registered above: with '待登记 3' at the start, two are left.
  await registerRest(page, Number(waiting.match(/\d+/)![0]) - 1)
  await button(page, '登记入库').click()
  await expectPage(page, LIST)
  await expect(first).toContainText('已入库')
  // `Number` drops the leading zeros, as the card does: 2027-03-05 is shown as 2027年3月5日.
  const [year, month, date] = day.split('-').map(Number)
  await expect(first).toContainText(`入库日期：${year}年${month}月${date}日`)
  await first.click()
  await expectPage(page, `${folder}/registration-detail-wc/index`)
})

test('goods whose save was stored, but not answered, come into stock once', async ({ app, page }) => {
  await app.open(LIST)
  await top(page).locator('.record-card').first().click()
  await chooseDays(page, await today(page))
  await goods(page).first().click()
  const unit = await field(page, '单位').inputValue()
  await button(page, '拆分').click()
  await field(page, '数量', 1).fill('0.5')
  await field(page, '单位', 1).fill(unit)
  await chooseWarehouse(page)
  await chooseWarehouse(page, 1, 1)
  // Both parts are stored, but the editor gets no answer. It has to find them in stock instead of
  // saving them again.
  await app.loseReply('/inventory/batchAddOrUpdate')
  await button(page, '保存').click()
  await expect(tab(page, '已登记 2')).toBeVisible()
  await tab(page, '已登记 2').click()
  // The locator must match a single element, so a second copy of the 0.5 would fail here.
  await expect(top(page).getByText(/^0\.5/)).toBeVisible()
})

test('a delivery goes to a stall at once, but not before it came, and not without a picker', async ({
  app,
  page,
}) => {
  const sent = app.watch('/picking/detail/quick/picking')
  const stall = (stallId: number, stallName: string, pickingUserName?: string) => ({
    stallId,
    stallName,
    pickingUserName,
  })
  // The second stall has no picker, which the popup must refuse further down.
  const data = [stall(1, '主食档口', '李建平'), stall(2, '面点档口')]
  await app.answer('/shop/stall/active', { code: 200, data })
  await app.open(`${LIST}?risk=1`)
  await expect(button(page, '未完成')).toBeVisible()
  const started = top(page).locator('.record-card', { hasText: '进行中' })
  // Read now, because the card is no longer in progress at the end. It is compared with the day in
  // the address below.
  const accepted = await started.locator('strong').innerText()
  await started.click()
  await registerRest(page, 1)

  await button(page, '快捷出库').click()
  const popup = dialog(page, '原料快捷出库')
  const issue = popup.getByRole('button', { name: '确定' })
  const choose = async (name: string) => {
    await popup.getByRole('textbox', { name: '出库档口' }).click()
    await dialog(page, '档口选择').getByText(name, { exact: true }).click()
  }
  // Three tries are turned down in turn: no stall, a stall without a picker, and a day before the
  // acceptance. After them `sent` must still be empty.
  await issue.click()
  await expect(toast(page)).toHaveText('请选择出库档口')
  await choose('面点档口')
  await issue.click()
  await expect(toast(page)).toHaveText('该档口暂未设置领料人，请前往档口管理处设置')
  await choose('主食档口')
  await expect(popup.getByRole('textbox', { name: '领料人' })).toHaveValue('李建平')

  // The query stands behind the '#' of the address, where `URL.searchParams` wouldn't see it, so
  // it is cut out by hand.
  const day = new URLSearchParams(page.url().split('?')[1]).get('acceptanceTime')!
  expect(accepted).toBe(`${Number(day.slice(5, 7))}月${Number(day.slice(8))}日`)
  // A date without a time is parsed as UTC and printed as UTC again, so taking off 86,400,000 ms
  // gives the day before in any time zone: 2027-03-01 becomes 2027-02-28.
  const before = new Date(Date.parse(day) - 86_400_000).toISOString().slice(0, 10)
  await popup.getByRole('textbox', { name: '出库日期' }).click()
  await chooseDays(page, before)
  await issue.click()
  await expect(toast(page)).toHaveText('出库日期不能早于验收日期')
  expect(sent).toHaveLength(0)
  await popup.getByRole('textbox', { name: '出库日期' }).click()
  await chooseDays(page, day)
  await issue.click()
  await expectPage(page, LIST)
  // The locator is looked up anew here, so a count of 0 means that no delivery is in progress any
  // more.
  await expect(started).toHaveCount(0)
  expect(sent.map(({ json }) => json)).toMatchObject([
    { pickingDate: day, stallId: 1, pickingStallId: 1, stallName: '主食档口', pickingUser: '李建平' },
  ])
})

test('a registration that ended without an answer is shown as ended', async ({ app, page }) => {
  await app.open(LIST)
  await top(page).locator('.record-card', { hasText: '进行中' }).first().click()
  await registerRest(page, 1)
  // The submission takes effect without an answer, so the page has to read the state again to show
  // 已入库.
  await app.loseReply('/inventory/registerDetailSubmit')
  await button(page, '登记入库').click()
  await expect(button(page, '已入库')).toBeVisible()
})

for (const isRefused of [false, true])
  test(`a day of registration that got lost goes out before the delivery goes to a stall${
    isRefused ? '; if it is refused, the user decides' : ''
  }`, async ({ app, page }) => {
    // Collects calls to different paths in one list, because the order between them is what counts
    // at the end.
    const calls = app.watch('/')
    const day = await app.open(LIST).then(() => today(page))
    await top(page).locator('.record-card', { hasText: '进行中' }).first().click()
    const acceptanceId = new URLSearchParams(page.url().split('?')[1]).get('acceptanceId')
    await app.open(`${DETAIL}?acceptanceId=${acceptanceId}&createTime=${day}`)
    // The day fails to be stored while the goods are registered. The page must remember this and
    // not treat the day as settled.
    await app.answer('/inventory/updateInventoryTime', { status: 500 })
    await registerRest(page, 1)
    // Ends the failure, so that the next attempt gets a real answer, or the refusal set below.
    await page.unrouteAll()
    if (isRefused) await app.answer('/inventory/updateInventoryTime', { code: 500, message: '该日期已结账' })
    await button(page, '快捷出库').click()
    const popup = dialog(page, '原料快捷出库')
    await popup.getByRole('textbox', { name: '出库档口' }).click()
    await dialog(page, '档口选择').getByText('大众餐档口').click()
    await popup.getByRole('button', { name: '确定' }).click()
    if (isRefused)
      await dialog(page, `入库日期未能改为${day}`).getByRole('button', { name: '仍要提交' }).click()
    await expect(button(page, '已入库')).toBeVisible()
    const steps = calls.filter(({ path }) => /updateInventoryTime|quick/.test(path))
    // The day goes out twice, first in vain and then before the issue, and the stall comes last.
    // The order is the same after a refusal, since the user chooses to submit anyway.
    expect(steps.map(({ json }) => json.inventoryTime ?? json.stallName)).toEqual([day, day, '大众餐档口'])
  })

test('nothing is submitted before both counts were read, and a refusal is told', async ({ app, page }) => {
  // Tells the two kinds of request to the same path apart: a count has no `current` parameter,
  // while a page of lines has one. Status 2 is the count of the goods that wait.
  const count = /registerDetailList\?(?!.*current).*registerStatus=2/
  const lines = /registerDetailList\?.*current/
  const reply = (total: number) => ({ json: { code: 200, data: { records: [], total } } })
  // Playwright asks the route added last first. The general one must therefore come first, or it
  // would hide the two special ones below.
  await page.route(/registerDetailList/, (route) => route.fulfill(reply(3)))
  await page.route(lines, (route) => route.fulfill(reply(0)))
  await page.route(count, (route) => route.fulfill({ json: { code: 500, message: '稍后再试' } }))
  await app.answer('/inventory/registerDetail/rawType/list', { code: 200, data: null })
  await app.open(`${DETAIL}?acceptanceId=1`)
  // A count that couldn't be read is shown as '-', not as 0, which would look as if nothing were
  // left to register.
  await expect(tab(page, '待登记 -')).toBeVisible()
  await expect(tab(page, '已登记 3')).toBeVisible()
  // Takes precedence over the failing route. An answer without data counts as 0.
  await page.route(count, (route) => route.fulfill({ json: { code: 200, data: null } }))
  await button(page, '点击重试').click()
  await expect(tab(page, '待登记 0')).toBeVisible()
  // If the page can't read whether the day is stored, it sends the day once more.
  await app.answer('/inventory/registerList', { status: 502 })
  await app.answer('/inventory/updateInventoryTime', { code: 200 })
  const dated = app.watch('/inventory/updateInventoryTime')
  await app.answer('/inventory/registerDetailSubmit', { code: 500, message: '该验收单已入库' })
  await button(page, '登记入库').click()
  await expect(toast(page)).toHaveText('该验收单已入库')
  // The address names no day, so today is sent, and just once.
  expect(dated.map(({ json }) => json.inventoryTime)).toEqual([await today(page)])
  // After the refusal the button works again, so the user can retry.
  await expect(button(page, '登记入库')).toBeEnabled()
})

test('a stored part can be deleted while others are still being entered', async ({ app, page }) => {
  const record = { id: 5, acceptanceDetailId: 5, inventoryId: 77, rawMaterialId: 9, rawName: '土豆' }
  // The `inventoryId` marks a part that is already stored, unlike the one added by the split
  // below, which exists in the form alone.
  const line = { ...record, number: 3, specs: '斤', isSplit: 1, warehouseId: 401, warehouseName: '冷藏间' }
  const data = { records: [line], total: 1 }
  await app.answer('/inventory/registerDetailList', { code: 200, data })
  await app.answer('/inventory/delete', { code: 500, message: '该原料已领用，不能删除' })
  const deleted = app.watch('/inventory/delete')
  const saved = app.watch('/inventory/addOrUpdate')
  await app.open(`${EDIT}?acceptanceDetailId=5&acceptanceId=1&accepInventoryId=77&createTime=2027-01-01`)
  await button(page, '拆分').click()
  await field(page, '数量', 1).fill('2')
  // Looked up again at each click. The stored part comes first, so this is its button both times.
  const remove = top(page).getByRole('button', { name: '删除' }).first()
  await remove.click()
  await expect(toast(page)).toHaveText('该原料已领用，不能删除')
  // The refused deletion must leave both cards in place.
  await expect(top(page).locator('.form-card')).toHaveCount(2)

  await app.answer('/inventory/delete', { code: 200 })
  // The list has to fit the deletion: a page that reads it again finds the stored part gone.
  await app.answer('/inventory/registerDetailList', { code: 200, data: { records: [], total: 0 } })
  await remove.click()
  await expect(top(page).locator('.form-card')).toHaveCount(1)
  expect(deleted.map(({ query }) => query.inventoryId)).toEqual(['77', '77'])
  // The unsaved part has moved up to the first place and keeps what was typed.
  await expect(field(page, '数量')).toHaveValue('2')
  await field(page, '单位').fill('斤')
  await field(page, '单价').fill('1.234')
  await expect(toast(page)).toHaveText('仅支持输入小数点后两位')
  // A third decimal empties the field instead of being cut off. The price then stays empty, and
  // the save still goes through.
  await expect(field(page, '单价')).toHaveValue('')
  await chooseWarehouse(page)
  await app.answer('/inventory/addOrUpdate', { code: 200 })
  await app.answer('/inventory/updateInventoryTime', { code: 500, message: '入库日期未保存' })
  await button(page, '保存').click()
  await expect(toast(page)).toHaveText('入库日期未保存')
  // The goods were stored and just the day failed, so the goods must not be sent a second time.
  expect(saved).toHaveLength(1)
  const body = new URLSearchParams(saved[0].body)
  // This request carries form data, not JSON. Without an `id` it creates a new entry rather than
  // changing the deleted one, and `rawId` 9 is the `rawMaterialId` of the stored record.
  expect([body.get('id'), body.get('rawId'), body.get('number')]).toEqual([null, '9', '2'])
})

test('whoever leaves an editor while it saves still sees what it has saved', async ({ app, page }) => {
  await app.open(`${folder}/inventory-manage-home/index?risk=1`)
  await goods(page).first().click()
  await button(page, '编辑').click()
  await field(page, '数量').fill('8.25')
  // Holds the save until `save()` is called, so the user leaves the editor while it is still under
  // way.
  const save = await app.hold('/inventory/addOrUpdate')
  await button(page, '保存').click()
  const read = page.waitForResponse(/inventoryList\?.*inventoryId/)
  await page.goBack()
  // The page behind has now read the old amount. Releasing the save before this would let that
  // read return 8.25 by itself, and the test would prove nothing.
  await read
  await expect(top(page).getByText('8.25', { exact: true })).toHaveCount(0)
  save()
  await expect(top(page).getByText('8.25', { exact: true })).toBeVisible()
  await page.goBack()
  await expect(top(page).getByText('8.25')).toBeVisible()
})

test('a remark on goods in stock doesn’t bring back what was issued meanwhile', async ({ app, page }) => {
  await app.open(`${folder}/inventory-manage-home/index?risk=1`)
  await goods(page).first().click()
  await button(page, '编辑').click()
  await field(page, '入库备注').fill('靠里放')
  // The colleague opens the same address, of which the part behind the '#' is the route. The first
  // form keeps the old quantity meanwhile.
  const colleague = await app.colleague(page.url().split('#')[1])
  await field(colleague, '数量').fill('1.25')
  const stored = colleague.waitForResponse(/inventory\/addOrUpdate/)
  await button(colleague, '保存').click()
  // The colleague's quantity must be stored before the remark is saved, or there would be no
  // conflict to test.
  await stored
  await button(page, '保存').click()
  await expectPage(page, `${folder}/registration-raw-look/index`)
  // Both changes survive: the quantity comes from the colleague, the remark from this form, whose
  // own quantity was out of date.
  await expect(top(page).getByText('1.25', { exact: true })).toBeVisible()
  await expect(top(page).getByText('靠里放')).toBeVisible()
})

test('what lies in stock is changed, or deleted with a reason and photos', async ({ app, page }) => {
  const HOME = `${folder}/inventory-manage-home/index`
  const removed = app.watch('/inventory/inventory/delete')
  await app.open(`${HOME}?risk=1`)
  const rows = goods(page)
  const look = rows.first()
  await look.click()
  await expectPage(page, `${folder}/registration-raw-look/index`)
  await button(page, '编辑').click()
  await expectPage(page, EDIT)
  await expect(top(page).locator('.nav-bar, header').first()).toContainText('原料信息编辑')
  // Zero is the edge of what is refused, since an amount must be above it.
  await field(page, '数量').fill('0')
  await button(page, '保存').click()
  await expect(toast(page)).toHaveText('数量请输入>0的数字')
  await field(page, '数量').fill('12.5')
  await button(page, '保存').click()
  await expectPage(page, `${folder}/registration-raw-look/index`)
  await expect(top(page).getByText('12.5', { exact: true })).toBeVisible()

  await button(page, '编辑').click()
  await button(page, '删除').click()
  const popup = dialog(page, '请确认删除库存')
  const reason = popup.getByPlaceholder('请输入删除原因')
  await expect(reason).toHaveValue('退货')
  // The reason is filled in beforehand, so it has to be emptied to see that it is required.
  await reason.fill('')
  await popup.getByRole('button', { name: '删除', exact: true }).click()
  await expect(toast(page)).toHaveText('请输入删除原因')
  await reason.fill('包装破损')
  await pickPhotos(popup, 2)
  // Both uploads must be finished before the deletion, which sends their two pictures joined by a
  // comma.
  await expect(popup.getByText('上传成功')).toHaveCount(2)
  await popup.getByRole('button', { name: '删除', exact: true }).click()
  await expectPage(page, HOME)
  expect(removed).toHaveLength(1)
  expect(removed[0].query.remark).toBe('包装破损')
  expect(removed[0].query.picture.split(',')).toHaveLength(2)
})
