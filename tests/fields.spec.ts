/*
 * Drives the app's input fields in a real browser and checks which text stands in them afterwards,
 * which toast explains a refusal and what goes out in requests. Text reaches a field through one
 * of three `Entry` functions (keys, paste, input method), so one table can run the same rule
 * through different ways of entering. Table rows run as steps of one test, or as tests of their
 * own where they concern different pages. Expected values are mostly read after the field lost the
 * focus, because that is when blanks and loose signs are tidied. The tests share only constants
 * and these helpers.
 */
import type { Locator } from '@playwright/test'
import { button, dialog, expect, field, fieldSaying, test, toast, top } from './app.ts'

/** Taps a field at its left edge, far from a short text at the right. */
const tap = (field: Locator) => field.click({ position: { x: 4, y: 8 } })

test('a tap beside a text at the right writes on behind it, and a number is replaced', async ({
  app,
  page,
}) => {
  await app.open('/pages/shop/shop-info/relative-info/index')
  const contact = top(page).getByLabel('联系人', { exact: true })
  // `fill` leaves the focus in the field, so the blur is needed to make the next tap a first one.
  // That tap lands at the left edge, yet the new character must end up behind the text.
  await contact.fill('林晓')
  await contact.blur()
  await tap(contact)
  await page.keyboard.type('明')
  await expect(contact).toHaveValue('林晓明')
  // A further tap puts the cursor where it lands.
  await contact.press('Home')
  // The field still has the focus here, so this tap must not jump to the end again: 老 lands before
  // 林晓明.
  await tap(contact)
  await page.keyboard.type('老')
  await expect(contact).toHaveValue('老林晓明')

  const weight = top(page).getByLabel('留样标准克重', { exact: true })
  await tap(weight)
  await page.keyboard.type('150')
  // Passes only if the first tap marked the number that stood there. Otherwise 150 would be mixed
  // with the old digits.
  await expect(weight).toHaveValue('150')
})

/**
 * One signature for all ways of entering, so that a table row can carry the way as a value.
 */
type Entry = (field: Locator, text: string) => Promise<void>
/**
 * Sends one character after the other, so the field judges each intermediate text and not just the
 * final one.
 */
const typed: Entry = (field, text) => field.pressSequentially(text)
/**
 * Inserts the whole text in a single input event without key events. It goes to whatever has the
 * focus; `field` only leads to the page, so callers must focus or select the field first.
 */
const pasted: Entry = (field, text) => field.page().keyboard.insertText(text)
/** Types as an input method does: the text changes until the user confirms it. */
const composed: Entry = async (field, text) => {
  // Compositions need the browser's debugging protocol, as Playwright's keyboard has no call for
  // them. This ties the function to Chromium.
  const keyboard = await field.page().context().newCDPSession(field.page())
  const compose = { selectionStart: 0, selectionEnd: 0 }
  // Each call replaces the composition before it. For １２。５ the field first shows １ and then １２。５,
  // not both in a row.
  for (const part of [text[0], text])
    await keyboard.send('Input.imeSetComposition', { text: part, ...compose })
  // The app doesn't change the text before it is confirmed.
  await expect(field).toHaveValue(text)
  // Confirms the composition: the text takes the place of the composed one, and only now may the
  // app convert or refuse it.
  await keyboard.send('Input.insertText', { text })
}

const NO_NUMBER = '只能输入数字'
/**
 * `stands` is the value after the field was left, `told` the toast, if one is due. Typed and
 * pasted text differ on purpose: typing 3-5 keeps the 3 and drops what follows the refused sign,
 * so it never becomes 35, while pasting 3-5 is refused whole and the earlier 150 stands.
 */
const entries: [how: string, enter: Entry, text: string, stands: string, told?: string][] = [
  ['typed', typed, '12.5', '12.5'],
  ['typed', typed, '12。5', '12.5'],
  ['typed', typed, '１２', '12'],
  ['typed', typed, '3-5', '3', NO_NUMBER],
  ['typed', typed, '1e3', '1', NO_NUMBER],
  ['typed', typed, '.', ''],
  ['pasted', pasted, ' 12．5 ', '12.5'],
  ['pasted', pasted, '1e3', '150', NO_NUMBER],
  ['pasted', pasted, '0x10', '150', NO_NUMBER],
  ['pasted', pasted, '3-5', '150', NO_NUMBER],
  ['composed', composed, '１２。５', '12.5'],
  ['composed', composed, '十二', '150', NO_NUMBER],
]
test('a number is what was meant, or it is refused and changes nothing', async ({ app, page }) => {
  await app.open('/pages/shop/shop-info/relative-info/index')
  const weight = top(page).getByLabel('留样标准克重', { exact: true })
  for (const [how, enter, text, stands, told] of entries)
    await test.step(`${how}: ${text}`, async () => {
      // Each row starts from a committed 150, which is what a refused paste or composition has to
      // leave behind.
      await weight.fill('150')
      await weight.blur()
      // The click marks the 150, so that accepted input replaces it: 12.5 gives 12.5 and not
      // 15012.5.
      await weight.click()
      await enter(weight, text)
      if (told) await expect(toast(page)).toHaveText(told)
      // A lone point is only settled by leaving the field, where it turns into an empty value.
      await weight.blur()
      await expect(weight).toHaveValue(stands)
    })
})

/**
 * Exactly 18 digits, the full length of a card number, so one digit more is too many. `PHONE` has
 * its full 11 in the same way.
 */
const CARD = '330106199001011234'
const PHONE = '13800138000'
/**
 * `begun` stands in the field and is marked before `text` replaces it. An ordinary text is cut to
 * its limit, six characters to five, but a card number of 19 digits is refused and `begun` stays.
 * Blanks don't count towards the limit: 浙江杭州市 with a blank on either side fits into five.
 * Separators and a leading +86 are dropped from numbers, so 139-0000-1504 behind +86 comes out as
 * 11 digits.
 */
const texts: [
  field: string,
  begun: string,
  how: string,
  enter: Entry,
  text: string,
  stands: string,
  told?: string,
][] = [
  ['配送', '', 'typed', typed, '绿源配送中心', '绿源配送中', '最多输入5个字'],
  ['配送', '', 'composed', composed, '绿源配送中心', '绿源配送中', '最多输入5个字'],
  ['配送', '绿源配送中', 'pasted', pasted, '浙江省杭州市', '浙江省杭州', '最多输入5个字'],
  ['配送', '绿源配送中', 'pasted', pasted, ' 浙江杭州市 ', '浙江杭州市'],
  ['配送', '林晓', 'typed', typed, '  ', ''],
  ['负责人', '', 'typed', typed, ' 林 晓 ', '林 晓'],
  ['负责人', '', 'composed', composed, '林晓　', '林晓'],
  ['供货商名称', '', 'pasted', pasted, '杭州绿源\n食品\n', '杭州绿源食品'],
  ['供货商地址', '', 'typed', typed, '文三路\n1号 ', '文三路1号'],
  ['身份证号', CARD, 'pasted', pasted, '330106 19900307 451x ', '33010619900307451x'],
  ['身份证号', CARD, 'pasted', pasted, '3301061990030745189', CARD, '最多输入18位'],
  ['身份证号', '', 'typed', typed, '330106-19900307-4518', '330106199003074518'],
  ['联系方式', '', 'typed', typed, '+86 139-0000-1504', '13900001504'],
  ['联系方式', PHONE, 'pasted', pasted, '139 0000 1504 ', '13900001504'],
  ['联系方式', PHONE, 'pasted', pasted, '139000015045', PHONE, '最多输入11位'],
  ['联系方式', PHONE, 'composed', composed, '１３９００００１５０４', '13900001504'],
]
test('a text keeps what fits, without blanks around it; a phone or card number is whole, or refused', async ({
  app,
  page,
}) => {
  await app.open('/pages/shop/supplier/add/index')
  for (const [name, begun, how, enter, text, stands, told] of texts)
    await test.step(`${name}, ${how}: ${text}`, async () => {
      const box = fieldSaying(page, `请输入${name}`).last()
      await box.fill(begun)
      await box.blur()
      await box.selectText()
      await enter(box, text)
      // Soft checks let the remaining rows run after a failed one, and the short timeout keeps
      // many failures from using up the time of the test.
      if (told) await expect.soft(toast(page)).toHaveText(told, { timeout: 1500 })
      await box.blur()
      await expect.soft(box).toHaveValue(stands, { timeout: 1500 })
    })
})

// The text is still being composed when the finger goes down on the button, so the refusal and the
// tap coincide. Saving at that moment would send a value that the user believes replaced.
test('what a field refuses as the finger goes to “save” isn’t followed by a save of the older text', async ({
  app,
  page,
}) => {
  const sent = app.watch('/shop/supplier/update')
  await app.open('/pages/shop/supplier/edit-base/index?supplierId=301&type=1')
  const keyboard = await page.context().newCDPSession(page)
  for (const [name, text, told] of [
    ['配送人', '绿源配送中心', '最多输入5个字'],
    ['身份证号码', `${CARD}5`, '最多输入18位'],
  ]) {
    const box = field(page, name)
    // Waits for the loaded record. Input before that could be overwritten by it.
    await expect(box).not.toHaveValue('')
    await box.selectText()
    await keyboard.send('Input.imeSetComposition', { text, selectionStart: 0, selectionEnd: 0 })
    await button(page, '保存').tap()
    await expect(toast(page)).toHaveText(told)
  }
  // Nothing is refused any more, so this third tap is the one that sends. The count of one proves
  // that the two taps before it sent nothing.
  await button(page, '保存').tap()
  await expect.poll(() => sent.length).toBe(1)
  // The name was cut to five characters and goes out that way, while the card number of 19 digits
  // was refused, so the loaded one is sent.
  expect(sent[0].json).toMatchObject({ deliveryName: '绿源配送中', deliveryCard: '33010819870312451X' })
})

test('what is typed in the middle of a full text pushes nothing out of it', async ({ app, page }) => {
  await app.open('/pages/shop/supplier/add/index')
  for (const [name, full, told] of [
    ['联系方式', PHONE, '最多输入11位'],
    ['身份证号', CARD, '最多输入18位'],
    ['配送', '绿源配送中', '最多输入5个字'],
  ]) {
    const box = fieldSaying(page, `请输入${name}`).last()
    await box.fill(full)
    await box.press('Home')
    // The cursor now stands behind the first character. A field that merely cut the end would take
    // the 3 and lose its last character.
    await box.press('ArrowRight')
    await page.keyboard.type('3')
    await expect(toast(page)).toHaveText(told)
    await expect(box).toHaveValue(full)
  }
  // The cursor is still there.
  const name = fieldSaying(page, '请输入配送')
  // Delete removes 源 behind the cursor, which leaves four of five characters, so the 3 now fits in
  // the same place.
  await name.press('Delete')
  await page.keyboard.type('3')
  await expect(name).toHaveValue('绿3配送中')
})

const SUPPLIER = '/pages/shop/supplier/edit-base/index?supplierId=301&type=1'
const STORE = '/pages/shop/shop-info/public-info/index'
const WAREHOUSE = '/pages/traceability/inventory-manage/ck-add/index?warehouseId=401'
const PRICE = '/pages/shop/dish-library/edit-price/index?libraryId=402'
const FACILITY = '/pages/Intelligent/equipment/edit/index?id=901'
/**
 * `sent` is a piece of the JSON body with its quotes, so it also pins that numbers go out as
 * strings: 120. as "120" and .5 as "0.5".
 */
const sentTexts: [address: string, field: string, text: string, sent: string][] = [
  [SUPPLIER, '联系方式', ' 0571-88889999转801 ', '"supplierMobile":"0571-88889999转801"'],
  [SUPPLIER, '地址', '文三路\n1号\n', '"supplierAddress":"文三路1号"'],
  [STORE, '门店负责人', '林晓 ', '"shopManager":"林晓"'],
  [WAREHOUSE, '仓库编号', 'B ', '"warehouseNo":"B"'],
  [PRICE, '单份克重', '120.', '"singleWeight":"120"'],
  [PRICE, '菜品价格', '.5', '"foodPrice":"0.5"'],
  // This one goes out as it was typed.
  [FACILITY, '设施设备名称', ' 冷柜 ', '"deviceName":" 冷柜 "'],
]
for (const [address, name, text, sent] of sentTexts)
  test(`${name} is sent right, also by a tap that leaves the cursor in the field`, async ({ app, page }) => {
    // The rows save to different addresses, so every call is recorded and the bodies are searched
    // together.
    const calls = app.watch('/')
    await app.open(address)
    const box = field(page, name).first()
    await expect(box).not.toHaveValue('')
    await box.selectText()
    await pasted(box, text)
    // The text still stands as it was entered, which shows that the field hasn't tidied it yet.
    // The request has to be right all the same.
    await expect(box).toHaveValue(text)
    // A dispatched click doesn't move the focus, unlike a real one, so no blur comes before the
    // save.
    await button(page, '保存').or(button(page, '确认')).dispatchEvent('click')
    await expect.poll(() => calls.map(({ body }) => body).join()).toContain(sent)
  })

test('blanks alone are nothing: a search finds all, and a long text is missing', async ({ app, page }) => {
  const asked = app.watch('/shop/supplier/page')
  await app.open('/pages/shop/supplier/list/index')
  const search = top(page).getByRole('searchbox')
  await search.fill(' 绿源 ')
  await search.press('Enter')
  await expect.poll(() => asked.at(-1)?.query.keyword).toBe('绿源')
  // No Enter follows: a field holding only blanks has to ask again by itself, without a keyword.
  await search.fill(' ')
  await expect.poll(() => asked.at(-1)?.query.keyword).toBeUndefined()

  await app.open('/pages/center/feedback/index')
  await page.getByText('问题类型').click()
  await page.getByRole('radio', { name: 'APP反馈' }).click()
  await top(page).locator('textarea').fill(' \n ')
  // The focus stays in the text area here too, so the check for a missing text can't rely on a
  // blur.
  await button(page, '提交').dispatchEvent('click')
  await expect(toast(page)).toHaveText('请填写反馈内容')
})

test('a number with a sign that can’t stand there never becomes another number', async ({ app, page }) => {
  const room = { operationRoomId: 1, operationRoomTypeId: 1, operationRoomName: '干货仓库' }
  await app.open(`/pages/intelligent-monitor/operation-room/upload/index?params=${JSON.stringify(room)}`)
  const temperature = top(page).getByPlaceholder('请输入温度')
  // Dropping the sign would turn 3.5 into 35 and -18 into 18, both within the range. The field is
  // emptied instead, and 100 is refused for its size. `as const` keeps each row a pair, without
  // which `enter` couldn't be called.
  for (const [enter, text] of [
    [typed, '3.5'],
    [typed, '-18'],
    [pasted, '12.5'],
    [pasted, '100'],
  ] as const) {
    await temperature.fill('25')
    await temperature.selectText()
    await enter(temperature, text)
    await expect(toast(page)).toHaveText('请输入0-99的整数')
    await expect(temperature).toHaveValue('')
  }

  await app.open('/pages/shop/shop-info/staff-info/index')
  const cycle = top(page).getByLabel('体检上报周期', { exact: true })
  await cycle.fill('')
  await cycle.pressSequentially('1.5')
  // The point ends the number: 1 stays, and the 5 must not make it 15.
  await expect(cycle).toHaveValue('1')
})

test('Enter in a name leaves the post alone, whose sheet was open before', async ({ app, page }) => {
  await app.open('/pages/access-management/staff-modify/index')
  const post = field(page, '所属岗位')
  await expect(post).not.toHaveValue('')
  const chosen = await post.inputValue()
  // The sheet is opened and closed once so that Enter is pressed with whatever it left behind.
  await post.click()
  await page.getByRole('dialog').getByRole('button', { name: '关闭' }).click()
  await expect(page.getByRole('dialog')).toBeHidden()
  await field(page, '员工姓名').press('Enter')
  await expect(post).toHaveValue(chosen)
})

test('Enter sends where one line is all there is to send', async ({ app, page }) => {
  await app.open('/pages/traceability/material-manage/material-manage-add/index')
  await field(page, '原料单位').click()
  const units = dialog(page, '修改单位')
  await units.getByRole('textbox').fill('箩筐')
  await units.getByRole('textbox').press('Enter')
  await expect(units.getByRole('button', { name: '删除单位箩筐' })).toBeVisible()
})

test('letters stay where they were typed, and blanks around a text go when its field is left', async ({
  app,
  page,
}) => {
  await app.open('/pages/shop/lost-found/add/index')
  const name = top(page).getByPlaceholder('请输入失物名称')
  await name.fill('ABCD')
  await name.press('Home')
  await name.pressSequentially(' xy')
  // While the field has the focus, the leading blank stays. Removing it at once would move the
  // cursor, and the letters after it could land in the wrong place.
  await expect(name).toHaveValue(' xyABCD')
  await name.blur()
  await expect(name).toHaveValue('xyABCD')
})

test('of a copied code or phone number, the digits count', async ({ page }) => {
  await page.goto('/#/pages/security/login/index')
  await top(page).getByRole('tab', { name: '手机验证登录' }).click()
  // The country code is dropped from the phone number. The message holds seven digits, and the 5
  // of the five minutes must not get into the code.
  for (const [placeholder, text, digits] of [
    ['请输入内部授权手机号登录', '+86 138 0013 8000', '13800138000'],
    ['请输入验证码', '【食安】123456，5分钟内有效', '123456'],
  ]) {
    const box = top(page).getByPlaceholder(placeholder)
    await box.focus()
    await pasted(box, text)
    await expect(box).toHaveValue(digits)
  }
})

test('a time that is wider than its field in large text goes on in the next line', async ({ app, page }) => {
  await app.open('/pages/Intelligent/manual-report/index')
  const time = top(page).getByRole('textbox', { name: '日期' })
  // The colon shows that the time has been filled in; an empty field would never be cut.
  await expect(time).toHaveValue(/:/)
  await page.addStyleTag({ content: '.van-cell { font-size: 20px; line-height: 32px }' })
  // Content larger than the visible box in either direction counts as cut. It is polled, since the
  // field may adapt its height only after the new style applies.
  const isCut = () =>
    time.evaluate((box) => box.scrollWidth > box.clientWidth || box.scrollHeight > box.clientHeight)
  await expect.poll(isCut).toBe(false)
})
