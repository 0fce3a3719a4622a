/*
 * Checks what is finally stored when a save gets its reply too late, or when two people edit the
 * same thing. app.delay holds a save back and returns a function that lets it arrive after the
 * page has given up; app.colleague opens a second page on the same data. The order of steps is the
 * point of these tests: both sides must have read before one of them saves, and a late save must
 * arrive before the next attempt. The bodies in the watched lists then show whether the page built
 * its request on what is stored now or on what it once read.
 */
import type { Page } from '@playwright/test'
import { button, dialog, expect, expectPage, field, fieldSaying, tab, test, toast, top } from './app.ts'

/**
 * Shown when a save stayed without a reply, so it may or may not have been stored.
 */
const unheard = '没有收到回复，请稍后再试'
const SUPPLIER = '/pages/shop/supplier/edit-base/index?supplierId=304&type=1'
const ARCHIVE = '/pages/access-management/report-health-edit/index?id=510'

/** Picks materials of a supplier on their own page, or takes them back. */
async function pick(page: Page, ...names: string[]) {
  await button(page, '编辑').click()
  // A click toggles, so calling this again with the same name takes the material back.
  for (const name of names) await top(page).getByRole('checkbox', { name }).click()
  // This keeps the choice in the supplier's form and sends no update; the form has its own 保存,
  // which the tests press afterwards.
  await button(page, '保存').click()
  await expectPage(page, '/pages/shop/supplier/edit-base/index')
}
const supplied = (page: Page) => top(page).getByRole('row').nth(1)

test('whoever takes back what has arrived late has it taken back', async ({ app, page }) => {
  const sent = app.watch('/shop/supplier/update')
  await app.open(SUPPLIER)
  await pick(page, '土豆')
  // Set after the picking and before the save, so that it catches the save that is meant.
  const arrive = await app.delay('/shop/supplier/update')
  await button(page, '保存').click()
  await expect(page.getByText('正在确认是否已保存')).toBeVisible()
  await expect(page.getByText('无法获取数据')).toHaveCount(0)
  await expect(toast(page)).toHaveText(unheard)
  // The save takes effect now, behind the page's back: 土豆 is stored although the page was told
  // nothing.
  await arrive()
  // The form is now the same as when it was first read. A page that compared it with that reading
  // would see no change and leave 土豆 in place.
  await pick(page, '土豆')
  await button(page, '保存').click()
  await expect(toast(page)).toHaveText('修改成功')
  const names = sent.map(({ json }) => JSON.stringify(json.inventories).includes('土豆'))
  // Two updates: the late one with 土豆, the second without it.
  expect(names).toEqual([true, false])
})

test('what one picks and what the other takes out both hold', async ({ app, page }) => {
  const sent = app.watch('/shop/supplier/update')
  await app.open(SUPPLIER)
  await pick(page, '土豆', '番茄')
  await button(page, '保存').click()
  await expect(toast(page)).toHaveText('修改成功')
  await app.open(SUPPLIER)
  const phone = await app.colleague(SUPPLIER)
  // This page must have read both materials before the colleague saves, or there would be no
  // conflict to settle.
  await expect(supplied(page)).toContainText('土豆')
  await pick(phone, '番茄')
  await pick(page, '黄瓜')
  await button(phone, '保存').click()
  await expect(toast(phone)).toHaveText('修改成功')
  await button(page, '保存').click()
  await expect(toast(page)).toHaveText('修改成功')
  const [vegetables] = sent.at(-1)!.json.inventories
  // Stored were 土豆 and 番茄; the colleague took out 番茄, this page added 黄瓜. Sending this page's list
  // as it stood would bring 番茄 back. The names are sorted because their order doesn't matter here.
  expect(vegetables.raws.map(({ rawName }: { rawName: string }) => rawName).sort()).toEqual(['土豆', '黄瓜'])
})

test('a room gets the name that was typed, though it would be the same number', async ({ app, page }) => {
  await app.open('/pages/intelligent-monitor/operation-room/list/index')
  let room = '热厨间'
  // As numbers both are 1.1, so a numeric comparison would take the second name for unchanged and
  // not save it.
  for (const name of ['1.1', '1.10']) {
    await button(page, `${room}更多操作`).click()
    await button(page, '编辑操作间').click()
    await dialog(page, '编辑操作间').getByPlaceholder('请输入操作间名称').fill(name)
    await button(page, '保存').click()
    await expect(button(page, `${name}更多操作`)).toBeVisible()
    // The menu button is labelled with the room's name, so the next round has to look for the new
    // one.
    room = name
  }
})

test('an earlier declaration that was imported twice is stored once, whenever it arrives', async ({
  app,
  page,
}) => {
  const lines = top(page).locator('.cards .material-card')
  const cards = top(page).locator('.record-card')
  await app.open('/pages/traceability/purchase-declaration/declaration-list/index')
  await cards.filter({ hasText: '待提交' }).first().click()
  await button(page, '编辑').click()
  // Imports the same earlier declaration in both rounds.
  for (let times = 0; times < 2; times++) {
    await button(page, '历史报单导入').click()
    await cards.nth(1).click()
    await button(page, '导入').click()
    await expectPage(page, /declaration-add/)
  }
  await expect(lines.first()).toBeVisible()
  const arrive = await app.delay('/customs/declaration/detail/appSave')
  const sent = app.watch('/customs/declaration/detail/appSave')
  await button(page, '保存').click()
  await expect(toast(page)).toHaveText(unheard)
  // The lines are stored now, while the page still holds them as unsaved. The second save must not
  // add them once more.
  await arrive()
  await button(page, '保存').click()
  await expectPage(page, /declaration-detail/)
  const [first, second] = sent.map(({ json }) => json.declarationDetailList.length)
  // Guards the comparison below, which two empty lists would pass as well.
  expect(first).toBeGreaterThan(8)
  expect(second).toBe(first)
})

test('of two illnesses with one name, the deleted one goes, and the other one stays', async ({
  app,
  page,
}) => {
  const sent = app.watch('/staff/health/archives/updateStaffArchivesDetail')
  await app.open(ARCHIVE)
  const texts = top(page).getByPlaceholder('请输入详细描述')
  await expect(texts.first()).toBeVisible()
  // count() doesn't wait, so the first text has to be visible before the illnesses are counted.
  const count = await texts.count()
  for (const text of ['对海鲜过敏。', '对花粉过敏。']) {
    // A new entry is appended at the end, which is why last() finds its fields.
    await button(page, '新增').click()
    await top(page).getByLabel('类型').last().fill('过敏史')
    await texts.last().fill(text)
  }
  await button(page, '保存').click()
  await expect(toast(page)).toHaveText('提交成功')
  const phone = await app.colleague(ARCHIVE)
  await app.open(ARCHIVE)
  await expect(texts).toHaveCount(count + 2)
  // The message of the first save must be gone, or the check after the next save could be met by
  // the old one.
  await expect(toast(page)).toBeHidden()
  // The colleague deletes the last entry, at index count + 1, while this page goes on showing
  // both.
  await button(phone, '删除').last().click()
  await button(phone, '保存').click()
  await expect(toast(phone)).toHaveText('提交成功')
  // Index count is the first of the two added entries. Both share the name 过敏史, so deleting by
  // name could hit the wrong one or both; with both deletions in force, the original number
  // remains.
  await button(page, '删除').nth(count).click()
  await button(page, '保存').click()
  await expect(toast(page)).toHaveText('提交成功')
  expect(sent.at(-1)!.json.staffStatusRecordList ?? []).toHaveLength(count)
})

test('an amount is stored only as its user has seen it', async ({ app, page }) => {
  const sent = app.watch('/acceptance/detail/update')
  await app.open('/pages/traceability/warehous-acceptance/direct-acceptance/index')
  const choose = (name: string) => top(page).getByRole('radio', { name }).click()
  await choose('蔬菜类')
  await choose('滨江绿源')
  await button(page, '下一步').click()
  await top(page).locator('article.card', { hasText: '土豆' }).getByRole('button', { name: '+ 验收' }).click()
  await page.getByRole('dialog', { name: '土豆' }).getByPlaceholder('请输入验收数量').fill('8')
  await page.getByRole('dialog', { name: '土豆' }).getByPlaceholder('请输入单价').fill('16')
  await page.getByRole('dialog', { name: '土豆' }).getByRole('button', { name: '确定' }).click()
  await button(page, '下一步').click()
  await button(page, '提交').click()
  await expectPage(page, /warehous-acceptance-detailNo/)
  // The route stands in the URL's hash; without its # it is a path that a second page can be
  // opened with.
  const phone = await app.colleague(new URL(page.url()).hash.slice(1))
  // Both pages read a quantity of 8 before either changes anything.
  for (const one of [page, phone]) {
    await tab(one, /已验收/).click()
    await top(one).locator('article, .card', { hasText: '土豆' }).last().click()
    await expectPage(one, /material-acceptance-detailNo/)
    await expect(fieldSaying(one, '请输入采购数量')).toHaveValue('8')
  }
  await fieldSaying(phone, '请输入采购数量').fill('10')
  await button(phone, '保存').click()
  await expectPage(phone, /warehous-acceptance-detailNo/)
  await field(page, '单价').fill('20')
  await button(page, '保存').click()
  await expect(toast(page)).toHaveText('这条记录刚被修改过，请核对后再提交')
  // The refused save has brought in the colleague's 10, so the user sees it before pressing again.
  await expect(fieldSaying(page, '请输入采购数量')).toHaveValue('10')
  // Nothing has gone out from this page yet; the colleague's own save isn't counted in this list.
  expect(sent).toHaveLength(0)
  await button(page, '保存').click()
  // 10 × 20 gives 200.00. With the quantity read at first it would have been 8 × 20 = 160.00, and
  // the colleague's change would be lost. The ?. is for polls made before the request leaves.
  await expect.poll(() => sent[0]?.json).toMatchObject({ number: '10', price: '20', totalMoney: '200.00' })
})

test('goods that were accepted without an answer can be taken out again', async ({ app, page }) => {
  const folder = '/pages/traceability/warehous-acceptance'
  const material = (name: string) => top(page).locator('article.card', { hasText: name })
  async function accept(name: string) {
    await material(name).getByRole('button', { name: '+ 验收' }).click()
    await page.getByRole('dialog', { name }).getByPlaceholder('请输入验收数量').fill('2')
    await page.getByRole('dialog', { name }).getByRole('button', { name: '确定' }).click()
  }
  async function begin() {
    await top(page).getByRole('radio', { name: '蔬菜类' }).click()
    await top(page).getByRole('radio', { name: '滨江绿源' }).click()
    await button(page, '下一步').click()
  }
  // This first round stores 土豆 normally, so that the delayed save later adds to an existing
  // acceptance.
  await app.open(`${folder}/direct-acceptance/index`)
  await begin()
  await accept('土豆')
  await button(page, '下一步').click()
  await button(page, '提交').click()
  await expectPage(page, /warehous-acceptance-detailNo/)
  await button(page, '新增验收').click()
  await begin()
  await accept('番茄')
  await accept('黄瓜')
  await button(page, '下一步').click()
  const arrive = await app.delay('/acceptance/detail/appSave/acceptanceDetail')
  await button(page, '提交').click()
  await expect(toast(page)).toHaveText(unheard)
  await arrive()
  await button(page, '上一步').click()
  // By now the back end has 黄瓜 from the late save. Dropping it from the page's list is not enough:
  // the next submit has to take it out there too.
  await material('黄瓜').getByRole('button', { name: '移除' }).click()
  await button(page, '下一步').click()
  await button(page, '提交').click()
  await expectPage(page, /warehous-acceptance-detailNo/)
  // 土豆 and 番茄. A 黄瓜 left behind or a 番茄 stored twice would make it 3.
  await expect(tab(page, '已验收 2')).toBeVisible()
})

test('a complaint that a colleague has answered is answered no more, and its row says so', async ({
  app,
  page,
}) => {
  const CENTRE = '/pages/food-safety/complaint/complaint-record/index?type=0'
  const row = (phone: Page) => top(phone).locator('article', { hasText: '中午的青菜太咸了' })
  // Opened before any reply is sent, so both pages show the complaint as unanswered.
  const phone = await app.colleague(CENTRE)
  await app.open(CENTRE)
  await row(page).getByRole('button', { name: '快捷回复' }).click()
  // Picks a prepared text without sending it; the colleague then submits first.
  await dialog(page, '快捷回复').getByText('好的，我们马上核实').click()
  await row(phone).getByRole('button', { name: '快捷回复' }).click()
  await dialog(phone, '快捷回复').getByText('非常抱歉，我们马上改进').click()
  await phone.getByRole('button', { name: '提交', exact: true }).click()
  await expect(toast(phone)).toContainText('回复成功')
  await page.getByRole('button', { name: '提交', exact: true }).click()
  await dialog(page, '这条记录刚被修改过').getByRole('button', { name: '取消' }).click()
  // The row has to change in the list that is already open, though this page's own reply was given
  // up.
  await expect(row(page).getByRole('button', { name: '去处理' })).toHaveCount(0)
})
