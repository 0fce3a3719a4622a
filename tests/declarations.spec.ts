/*
 * These tests cover purchase declarations, from the list and the picking of materials to
 * submission, review and acceptance. Materials are picked on a page of their own, which hands them
 * to the writer through local storage; the writer then saves the whole set of lines at once. The
 * canteen and its stalls share the list's address and are told apart by `declarationType`. Several
 * tests lose or refuse a reply on purpose, to see that the page then shows the true state of the
 * declaration.
 */
import type { Page } from '@playwright/test'
import { button, chooseDays, dayIn, dialog, expect, expectPage, rest, test, toast, top } from './app.ts'

const folder = '/pages/traceability/purchase-declaration'
const LIST = `${folder}/declaration-list/index`
const ADD = `${folder}/material-add/index`
const WRITER = `${folder}/declaration-add/index`
const rows = '/customs/declaration/list'
const SAVE = '/customs/declaration/detail/appSave'

/**
 * The cards are declarations in a list, the lines are materials within one declaration.
 */
const cards = (page: Page) => top(page).locator('.record-card')
const lines = (page: Page) => top(page).locator('.cards .material-card')
const today = dayIn(0)

/** Begins today's declaration with one material, from the list of declarations. */
async function write(page: Page, quantity = '3') {
  // The way leads from the list through the choice of a day to the writer, from there to the
  // materials, and back to the writer with the chosen one. Nothing is saved yet when this ends.
  await button(page, '新增报单').click()
  await chooseDays(page, today)
  await button(page, '新增原料').click()
  await button(page, '+ 报单').first().click()
  await top(page).getByPlaceholder('请输入采购数量').fill(quantity)
  await button(page, '确定').click()
  // On the page of materials, 提交 only hands over what was picked; it doesn't submit the
  // declaration.
  await button(page, '提交').click()
  // Given as a list with one entry, the pattern also demands that there is exactly one line.
  await expect(lines(page)).toHaveText([/A10001/])
}

test('the canteen’s and the stalls’ declarations have filters of their own', async ({ app, page }) => {
  const asked = app.watch(rows)
  await app.open(LIST)
  await expect(page.getByText('单号：').first()).toBeVisible()
  // `toEqual` allows no further fields, so the canteen's own tab must send neither a type nor an
  // empty filter.
  expect(asked[0].query).toEqual({ shopId: '1', current: '1', size: '10' })

  await page.getByRole('tab', { name: '档口报单' }).click()
  await page.getByRole('button', { name: '档口选择' }).click()
  await page.getByRole('radio', { name: '面点档口' }).click()
  await page.getByRole('button', { name: '报单状态' }).click()
  await page.getByRole('radio', { name: '已退回' }).click()
  await expect
    .poll(() => asked.at(-1)!.query)
    .toMatchObject({
      declarationType: '2',
      stallId: '2',
      stallDeclarationStatus: '4',
    })
  await expect(button(page, '新增报单')).toBeHidden()

  await page.getByRole('tab', { name: '报单记录' }).click()
  // The stall and the state chosen on the other tab must not leak into this request.
  await expect.poll(() => asked.at(-1)!.query).toEqual({ shopId: '1', current: '1', size: '10' })
})

test('a stall picker sees the own stall’s declarations, and starts one for a day', async ({ app, page }) => {
  const asked = app.watch(rows)
  await app.open(LIST, 'lijianping')
  await expect(page.getByText('档口：大众餐档口').first()).toBeVisible()
  await expect(page.getByRole('tab')).toHaveCount(0)
  // The very first request is limited to stalls already, without a tab having been chosen.
  expect(asked[0].query).toMatchObject({ declarationType: '2' })
  await expect(page.getByText('档口：面点档口')).toHaveCount(0)

  // Any first of a month will do, and the calendar may show more than one, hence the first match.
  // The chosen day goes on to the writer in its address.
  await button(page, '新增报单').click()
  await page
    .getByRole('dialog', { name: '新增采购报单' })
    .getByRole('button', { name: /-01$/ })
    .first()
    .click()
  await expect(page).toHaveURL(/declaration-add\/index\?time=\d{4}-\d\d-01$/)
})

test('a list that was left open overnight offers the new day', async ({ app, page }) => {
  await app.open(LIST)
  await expect(cards(page).first()).toBeVisible()
  const tomorrow = new Date(Date.now() + 86_400_000)
  // The clock moves only after the list has been drawn, as it would overnight. A day worked out
  // once on opening would now be yesterday.
  await page.clock.setFixedTime(tomorrow)
  await button(page, '新增报单').click()
  // The Swedish format writes a date as 2027-05-18, and the time zone is the one the phone is set
  // to; in another zone the day could differ.
  await chooseDays(page, tomorrow.toLocaleDateString('sv', { timeZone: 'Asia/Shanghai' }))
  await expectPage(page, WRITER)
})

test('materials are declared with quantity, unit and supplier, and handed to the writer', async ({
  app,
  page,
}) => {
  await app.open(`${ADD}?rawType=2`)
  await expect(page.getByRole('heading', { name: '肉禽类' })).toBeVisible()
  await button(page, '+ 报单').first().click()
  // Within this test, the name hides the imported helper `dialog`.
  const dialog = page.getByRole('dialog', { name: '猪五花肉' })
  const quantity = dialog.getByPlaceholder('请输入采购数量')
  await dialog.getByRole('button', { name: '确定' }).click()
  await expect(dialog.locator('.van-field__error-message')).toHaveText('请输入采购数量')

  // A field that was filled and then cleared becomes 0 when it is left, unlike one that was never
  // touched. It is refused as well, but with another message, since 0 isn't positive.
  await quantity.fill('3')
  await quantity.fill('')
  await quantity.blur()
  await expect(quantity).toHaveValue('0')
  await dialog.getByRole('button', { name: '确定' }).click()
  await expect(dialog.locator('.van-field__error-message')).toHaveText('只能输入正数')

  // The surplus zeros at both ends are dropped: '02.50' is handed over as '2.5', still as text.
  await quantity.fill('02.50')
  await dialog.getByRole('button', { name: '确定' }).click()
  await expect(dialog).toBeHidden()
  // One of the seven materials of this kind is chosen.
  await expect(page.getByRole('button', { name: '肉禽类 1/7' })).toBeVisible()
  await button(page, '提交').click()
  const handed = await page.evaluate(() => JSON.parse(localStorage.getItem('addMaterialList')!))
  expect(handed).toEqual([
    expect.objectContaining({
      rawName: '猪五花肉',
      number: '2.5',
      specs: '斤',
      supplierName: '江南肉联厂直营部',
    }),
  ])
})

test('a quantity is typed at once, and confirmed above the keyboard of an iPhone', async ({ app, page }) => {
  await app.open(ADD)
  // Its button reaches over the whole card.
  await page.getByText('A10001').click({ force: true })
  const dialog = page.getByRole('dialog', { name: '土豆' })
  await expect(dialog.getByPlaceholder('请输入采购数量')).toBeFocused()
  await page.keyboard.type('3')
  // An iPhone's keyboard shrinks only the visual viewport and leaves `innerHeight` alone. That is
  // imitated by taking 336 pixels off: of a height of 812, 476 remain.
  const keyboardTop = await page.evaluate(() => {
    const height = innerHeight - 336
    // The height is read-only, so it has to be redefined, and as that raises no event, `resize` is
    // sent by hand for the page to notice.
    Object.defineProperty(visualViewport, 'height', { value: height })
    visualViewport!.dispatchEvent(new Event('resize'))
    return height
  })
  const confirm = dialog.getByRole('button', { name: '确定' })
  // The lower edge of the button is measured again on each poll, because the dialog may need a
  // moment to move up.
  const bottom = async () => {
    const { y, height } = (await confirm.boundingBox())!
    return y + height
  }
  await expect.poll(bottom).toBeLessThanOrEqual(keyboardTop)
  await confirm.click()
  await expect(page.getByText('已选 1 项')).toBeVisible()
})

test('a new line takes over the supplier’s name and the material’s own facts, nothing else', async ({
  app,
  page,
}) => {
  // The supplier has an id, a store and a remark too, under the same names as the line's own
  // fields. Copying it whole would overwrite those.
  const supplier = { supplierId: 9, supplierName: '江南肉联厂', id: 4, shopId: 8, remark: '周日休息' }
  await app.answer('/shop/supplier/raw/supplier', { code: 200, data: [supplier] })
  await app.open(`${ADD}?rawType=2`)
  await button(page, '+ 报单').first().click()
  await top(page).getByPlaceholder('请输入采购数量').fill('3')
  await button(page, '确定').click()
  await button(page, '提交').click()
  const [handed] = await page.evaluate(() => JSON.parse(localStorage.getItem('addMaterialList')!))
  // The store is still 1, not the supplier's 8, and the line's id is far above the supplier's 4.
  expect(handed).toMatchObject({ shopId: 1, supplierId: 9, supplierName: '江南肉联厂' })
  expect(handed.id).toBeGreaterThan(1_700_000_000)
  expect(handed.remark).not.toBe('周日休息')
  expect(handed).not.toHaveProperty('rawTypeNo')
})

test('refused suppliers open no dialog, and the user reads why', async ({ app, page }) => {
  await app.answer('/shop/supplier/raw/supplier', { code: 500, message: '供货商服务维护中' })
  await app.open(ADD)
  await button(page, '+ 报单').first().click()
  await expect(toast(page)).toHaveText('供货商服务维护中')
  // A new line needs a supplier, so the dialog stays shut. An existing line behaves differently:
  // it opens even when the suppliers are refused.
  await expect(top(page).getByRole('dialog')).toHaveCount(0)
})

test('a declaration is written with new and imported lines, then submitted', async ({ app, page }) => {
  const saved = app.watch(SAVE)
  await app.open(LIST)
  await write(page)
  await button(page, '历史报单导入').click()
  // There is nothing to import until a declaration has been picked.
  await expect(button(page, '导入')).toBeDisabled()
  await cards(page).nth(1).click()
  // The number of lines is read from the card itself, so the test doesn't depend on the data
  // behind it.
  const count = Number(await cards(page).nth(1).locator('dd, b, strong').last().innerText())
  await button(page, '导入').click()
  // The imported lines are added to the one already written, instead of replacing it.
  await expect(lines(page)).toHaveCount(count + 1)

  // The last line is an imported one, which shows that those can be changed like the user's own.
  await lines(page).last().locator('.text').click()
  await top(page).getByPlaceholder('请输入采购数量').fill('07.50')
  await button(page, '确定').click()
  await expect(lines(page).last()).toContainText('7.5')
  await button(page, '保存').click()
  await expectPage(page, LIST)
  expect(saved[0].json).toMatchObject({ shopId: 1, declarationType: '1', createTime: today })
  // Without an id, the back end can tell that this is a new declaration.
  expect(saved[0].json).not.toHaveProperty('customsDeclarationId')
  expect(saved[0].json.declarationDetailList).toHaveLength(count + 1)
  expect(saved[0].json.declarationDetailList.at(-1).number).toBe('7.5')

  // The declaration that stood first before may have as many.
  await rest(page)
  await expect(cards(page).first()).toContainText(`${count + 1}原料数量`)
  await cards(page).first().click()
  await expect(lines(page)).toHaveCount(count + 1)
  await button(page, '提交').click()
  await expect(cards(page).first()).toContainText('待审核')
})

test('a stall’s declaration is returned, submitted again, and taken over by the canteen', async ({
  app,
  page,
}) => {
  await app.open(LIST, 'lijianping')
  await write(page, '12.5')
  await button(page, '保存').click()
  // The list shows its old rows until it has been read again.
  await expect(cards(page).first()).toContainText('1原料数量')
  // Saving leaves the declaration open. It has to be opened once more and submitted before the
  // canteen can review it.
  await cards(page).first().click()
  await button(page, '提交').click()
  await expect(cards(page).first()).toContainText('待审核')

  // Works as the canteen: opens the latest declaration of the stall, makes the given choices in
  // the dialog and waits for the list. Going back to the stall's own view needs another `app.open`
  // with its user.
  const review = async (...choices: string[]) => {
    await app.open(LIST)
    await page.getByRole('tab', { name: '档口报单' }).click()
    await cards(page).filter({ hasText: '大众餐档口' }).first().click()
    await button(page, '报单审核').click()
    for (const choice of choices) await page.getByRole('radio', { name: choice, exact: true }).click()
    await button(page, '确定').click()
    await expectPage(page, LIST)
  }
  await review('不通过')
  await app.open(LIST, 'lijianping')
  await expect(cards(page).first()).toContainText('已退回')
  await cards(page).first().click()
  // A returned declaration can be submitted again as it is, without a change.
  await button(page, '提交').click()
  await expectPage(page, LIST)

  await review('导入')
  await expect(cards(page).filter({ hasText: '大众餐档口' }).first()).toContainText('已导入')
  await page.getByRole('tab', { name: '报单记录' }).click()
  // Taking it over puts the stall's lines into a declaration of the canteen that still waits for
  // submission; the quantity 12.5 identifies them.
  await cards(page).filter({ hasText: '待提交' }).first().click()
  await expect(lines(page).last()).toContainText('12.5')
})

test('a review that is refused stays open, and a rejection keeps the way that was chosen', async ({
  app,
  page,
}) => {
  const sent = app.watch('/customs/declaration/stallExamine')
  await app.answer('/customs/declaration/stallExamine', { code: 500, message: '该档口报单已审核' })
  await app.open(LIST)
  await page.getByRole('tab', { name: '档口报单' }).click()
  await cards(page).filter({ hasText: '待审核' }).first().click()
  await button(page, '报单审核').click()
  await page.getByRole('radio', { name: '导入' }).click()
  // Rejecting hides the choice of how to take the declaration over, but doesn't clear it.
  await page.getByRole('radio', { name: '不通过' }).click()
  await expect(page.getByRole('radio', { name: '导入' })).toBeHidden()
  await button(page, '确定').click()
  await expect(toast(page)).toHaveText('该档口报单已审核')
  await expect(dialog(page, '档口报单审核')).toBeVisible()
  // The rejection is `status` '2', while `type` '2' is still the hidden choice 导入.
  expect(sent[0].query).toMatchObject({ status: '2', type: '2' })
})

/**
 * The id and the material are the same for each line made here, so that only name and quantity
 * tell two lines apart.
 */
const line = (rawName: string, number: string) => ({
  id: 7,
  rawMaterialId: 1001,
  rawName,
  rawNo: '0001',
  rawType: 1,
  rawTypeName: '蔬菜类',
  number,
  specs: '斤',
  supplierId: 301,
  supplierName: '滨江绿源蔬菜配送有限公司',
})

test('a writer without handed lines reads them itself, and keeps lines with the same id apart', async ({
  app,
  page,
}) => {
  const saved = app.watch(SAVE)
  const detail = '/customs/declaration/detail/list'
  await app.answer(detail, { code: 500, message: '报单服务维护中' })
  await app.open(`${WRITER}?customsDeclarationId=5001`)
  await expect(button(page, '点击重试')).toBeVisible()
  // The lines couldn't be read, and saving now would store the declaration without them.
  await expect(button(page, '保存')).toBeDisabled()

  await app.answer(detail, { code: 200, data: [line('土豆', '1'), line('番茄', '2'), line('黄瓜', '3')] })
  await button(page, '点击重试').click()
  // After the first click 黄瓜 moves up into the place of 番茄. The second click must not delete it,
  // too.
  await button(page, '删除番茄').dblclick()
  await lines(page).last().locator('.text').click()
  await top(page).getByPlaceholder('请输入采购数量').fill('30')
  await button(page, '确定').click()
  await button(page, '保存').click()
  await expect.poll(() => saved.length).toBe(1)
  const { customsDeclarationId, declarationDetailList } = saved[0].json
  expect(customsDeclarationId).toBe('5001')
  // All three lines had the id 7. Had the page looked them up by id, the new quantity 30 could
  // have landed on 土豆, or the deletion taken more than one line.
  expect(declarationDetailList).toEqual([line('土豆', '1'), line('黄瓜', '30')])
})

test('a line can be changed while its suppliers are refused, and they can be asked for again', async ({
  app,
  page,
}) => {
  const suppliers = '/shop/supplier/raw/supplier'
  await app.answer('/customs/declaration/detail/list', { code: 200, data: [line('土豆', '1')] })
  await app.answer(suppliers, { code: 500, message: '供货商服务维护中' })
  await app.open(`${WRITER}?customsDeclarationId=5001`)
  // The line already has a supplier, so the dialog opens in spite of the refusal and the quantity
  // can be changed.
  await lines(page).locator('.text').click()
  await expect(toast(page)).toHaveText('供货商服务维护中')
  await app.answer(suppliers, { code: 200, data: [{ supplierId: 302, supplierName: '家家福副食品商行' }] })
  // Tapping the field asks for the suppliers again, and by now the reply is a good one.
  await top(page).getByPlaceholder('请选择供货商').click()
  await page.getByRole('radio', { name: '家家福副食品商行' }).click()
  await expect(top(page).getByPlaceholder('请选择供货商')).toHaveValue('家家福副食品商行')
})

test('imported lines wait for the library, and leave out what it no longer holds', async ({ app, page }) => {
  const library = '/raw/material/listAll'
  await app.answer(library, { code: 500, message: '原料服务维护中' })
  await app.answer('/customs/declaration/detail/list', {
    code: 200,
    data: [line('土豆', '1'), { ...line('松茸', '2'), rawMaterialId: 9999 }],
  })
  await app.open(`${WRITER}?time=${today}`)
  await button(page, '历史报单导入').click()
  await cards(page).first().click()
  await button(page, '导入').click()
  await expect(button(page, '点击重试')).toBeVisible()
  // Until the library is there, the page can't tell which imported lines are still valid, so it
  // doesn't allow saving.
  await expect(button(page, '保存')).toBeDisabled()

  // The library knows material 1001 only. 松茸, with 9999, is left out, and one of two lines
  // remains.
  await app.answer(library, { code: 200, data: [{ id: 1001, rawName: '土豆' }] })
  await button(page, '点击重试').click()
  await expect(lines(page)).toHaveCount(1)
  await expect(button(page, '保存')).toBeEnabled()
})

test('an import that was left before its reply brings no lines', async ({ app, page }) => {
  await app.open(`${WRITER}?time=${today}`)
  await button(page, '历史报单导入').click()
  // The reply with the lines is held back, so that the user can leave between asking for the
  // import and getting it.
  const release = await app.hold('/customs/declaration/detail/list')
  await cards(page).first().click()
  await button(page, '导入').click()
  await page.goBack()
  // Begun before the release, as the response may come at once.
  const answered = page.waitForResponse(/declaration\/detail\/list/)
  release()
  await answered
  // A trip to the materials and back has the writer shown anew, which gives a list left behind in
  // storage the chance to turn up.
  await button(page, '新增原料').click()
  await expectPage(page, ADD)
  await page.goBack()
  await expectPage(page, WRITER)
  await expect(top(page).getByText('暂无数据')).toBeVisible()
  expect(await page.evaluate(() => localStorage.getItem('HistoryList'))).toBeNull()
})

test('the acceptance of a declaration takes the place of its page', async ({ app, page }) => {
  await app.open(LIST)
  await cards(page).filter({ hasText: '待验收' }).first().click()
  await expect(button(page, '编辑')).toBeVisible()
  // It has started, though the reply got lost: nothing says that it failed.
  await app.loseReply('/acceptance/detail/declaration/acceptance')
  await button(page, '开始验收').click()
  // The lost reply can't have told the number of the acceptance, so the page must have found it in
  // another way.
  await expect(page).toHaveURL(/warehous-acceptance-detail\/index\?acceptanceId=\d+$/)
  // The short limit matters: with the usual one, an error message could appear, fade by itself and
  // go unnoticed.
  await expect(toast(page)).toBeHidden({ timeout: 500 })
  // Going back skips the declaration, because the acceptance took its place in the history instead
  // of being added after it.
  await page.goBack()
  await expectPage(page, LIST)
})

test('a step whose reply got lost isn’t taken for a failure: the page tells what has become of the declaration', async ({
  app,
  page,
}) => {
  await app.open(LIST)
  await cards(page).filter({ hasText: '待提交' }).first().click()
  await app.loseReply('/customs/declaration/update')
  await button(page, '提交').click()
  // The message names the state the declaration is in now, not the outcome of the request, which
  // the page couldn't learn.
  await expect(toast(page)).toHaveText('该报单待审核')
  await expect(button(page, '提交')).toHaveCount(0)

  const sent = app.watch('/customs/declaration/stallExamine')
  await app.open(LIST)
  await page.getByRole('tab', { name: '档口报单' }).click()
  await cards(page).filter({ hasText: '待审核' }).first().click()
  await button(page, '报单审核').click()
  await app.loseReply('/customs/declaration/stallExamine')
  await button(page, '确定').click()
  await expectPage(page, LIST)
  // The page looked up what had happened instead of sending the review again.
  expect(sent).toHaveLength(1)
})

test('whoever submits a declaration after a colleague reads why that was refused', async ({ app, page }) => {
  await app.open(LIST)
  await cards(page).filter({ hasText: '待提交' }).first().click()
  await expect(button(page, '提交')).toBeVisible()
  // The app keeps its own address behind the `#`. Cutting that sign off gives the path with the
  // id, so the colleague opens the same declaration.
  const phone = await app.colleague(new URL(page.url()).hash.slice(1))
  await button(phone, '提交').click()
  await expect(toast(phone)).toHaveText('提交成功')
  // This page was opened before the colleague submitted, so it still offers the button. The
  // refusal has to both explain itself and take the button away.
  await button(page, '提交').click()
  await expect(button(page, '提交')).toHaveCount(0)
  await expect(toast(page)).toHaveText('该报单已提交，请勿重复提交')
})

test('a declaration without lines can’t be accepted', async ({ app, page }) => {
  const sent = app.watch('/acceptance/detail/declaration/acceptance')
  // Null instead of an empty list: the page has to treat it as no lines, and stop before it sends
  // anything.
  await app.answer('/customs/declaration/detail/list', { code: 200, data: null })
  await app.open(LIST)
  await cards(page).filter({ hasText: '待验收' }).first().click()
  await button(page, '开始验收').click()
  await expect(toast(page)).toHaveText('请添加原料')
  expect(sent).toHaveLength(0)
})

test('of a long library every material is reached by scrolling', async ({ app, page }) => {
  const data = Array.from({ length: 200 }, (_, i) => ({ id: i + 1, rawName: `原料${i + 1}`, rawType: 1 }))
  await app.answer('/raw/material/listAll', { code: 200, data })
  await app.open(ADD)
  await expect(lines(page).first()).toBeVisible()
  // Only part of the materials is drawn at first. Each attempt scrolls to the last one drawn,
  // which brings more; the limit of 100 ms ends an attempt quickly, so that the next can scroll
  // on.
  await expect(async () => {
    await lines(page).last().scrollIntoViewIfNeeded()
    await expect(lines(page)).toHaveCount(200, { timeout: 100 })
  }).toPass()
  await expect(lines(page).last()).toContainText('原料200')
})
