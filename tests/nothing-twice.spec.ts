/*
 * Checks that forms neither store a thing twice nor write over what someone else has stored. In
 * the first half a reply gets lost after a request has gone out, and the same action is tried
 * again. In the second half a colleague's page saves the same record in between, so both pages
 * have to be loaded before either one saves. The tests read the outcome from toasts, questions and
 * fields, and from the lists that `app.watch` returns, whose length tells how often something was
 * really sent.
 */
import type { Page } from '@playwright/test'
import dayjs from 'dayjs'
import {
  button,
  chooseDays,
  dialog,
  expect,
  expectPage,
  fieldSaying,
  goBack,
  sentQuestion,
  test,
  toast,
  top,
} from './app.ts'

const materials = '/pages/traceability/material-manage'
const LIBRARY = `${materials}/material-manage-list/index`
const EDITOR = `${materials}/material-manage-add/index`
const stock = '/pages/traceability/inventory-manage'
const lost = '无法获取数据，请稍后再试'

/** One page of every kind on which something is made, deleted or finished. */
const steps = [
  {
    kind: 'a new record that a list knows',
    path: '/raw/material/add',
    // Each `begin` fills the form up to the point where only `send` is left to tap, so that the
    // loop below can lose the reply to that one request.
    async begin(page: Page) {
      await fieldSaying(page, '请输入原料名称').fill('香菇')
      await fieldSaying(page, '请选择原料类别').click()
      await page.getByRole('radio', { name: '蔬菜类' }).click()
      // Nothing here types the number: the page fills it in by itself, and a tap before that could
      // meet an incomplete form.
      await expect(fieldSaying(page, '请输入原料编号')).not.toHaveValue('')
    },
    address: EDITOR,
    send: '确认',
    found: true,
  },
  {
    kind: 'a new record from a dialog',
    path: '/operation/room/add',
    async begin(page: Page) {
      await button(page, '新增操作间').click()
      await fieldSaying(page, '请输入操作间名称').fill('明厨')
      await top(page).getByLabel('操作间类型').click()
      await page.getByRole('radio', { name: '烹饪区' }).click()
    },
    address: '/pages/intelligent-monitor/operation-room/list/index',
    send: '保存',
    found: true,
  },
  {
    kind: 'what one record takes over from another',
    path: '/customs/declaration/stallExamine',
    async begin(page: Page) {
      await page.getByRole('tab', { name: '档口报单' }).click()
      // The card is picked by its state 待审核, because the next step needs the button for the
      // examination.
      await top(page).locator('.record-card', { hasText: '待审核' }).first().click()
      await button(page, '报单审核').click()
      await page.getByRole('radio', { name: '导入' }).click()
    },
    address: '/pages/traceability/purchase-declaration/declaration-list/index',
    send: '确定',
    found: true,
  },
  {
    kind: 'a new record that no list knows',
    path: '/business/personal/center/problem/feedback',
    // This step has `found: false`: there is no list in which the app could look the record up
    // after a lost reply, so the user has to decide.
    async begin(page: Page) {
      await fieldSaying(page, '请选择').click()
      await page.getByRole('radio', { name: 'APP反馈' }).click()
      await top(page).locator('textarea').fill('列表有时打不开')
    },
    address: '/pages/center/feedback/index',
    send: '提交',
    found: false,
  },
]

// With `found` true, one tap is enough: the form closes and one request was sent. Otherwise the
// tap ends in an error, the next one brings up a question, and only 再次提交 sends again, which makes
// two requests.
for (const { kind, path, begin, address, send, found } of steps)
  test(`after a lost reply, ${kind} isn’t stored twice`, async ({ app, page }) => {
    const sent = app.watch(path)
    await app.open(address)
    await begin(page)
    await app.loseReply(path)
    await button(page, send).click()
    if (!found) {
      await expect(toast(page)).toHaveText(lost)
      await button(page, send).click()
      await sentQuestion(page).getByRole('button', { name: '取消' }).click()
      // Cancelling the question sends nothing: the count is still 1 and the form is still open, so
      // the question can be called up once more.
      expect(sent).toHaveLength(1)
      await expectPage(page, address)
      await button(page, send).click()
      await sentQuestion(page).getByRole('button', { name: '再次提交' }).click()
    }
    // The button is gone once the form has closed, so the requests are counted at the end of the
    // whole course and not in the middle of it.
    await expect(button(page, send)).toHaveCount(0)
    expect(sent).toHaveLength(found ? 1 : 2)
  })

test('after a lost reply, another entry from the same page goes out, and the same one is asked about', async ({
  app,
  page,
}) => {
  const path = '/device/maintain/detail/add'
  const sent = app.watch(path)
  await app.open('/pages/Intelligent/equipment/index')
  await top(page).locator('.record-card').first().click()
  const sheet = dialog(page, '新增维保记录')
  // The date and the person are the same at every call, so the remark alone makes one entry differ
  // from another.
  async function enter(remark: string) {
    await button(page, '新增维保记录').click()
    await sheet.getByPlaceholder('请选择维保日期').click()
    await chooseDays(page, dayjs().format('YYYY-MM-DD'))
    await sheet.getByPlaceholder('请选择登记人').click()
    await dialog(page, '登记人').getByRole('radio', { name: '张国庆' }).click()
    await sheet.getByPlaceholder('请输入').fill(remark)
    await sheet.getByRole('button', { name: '确定' }).click()
  }
  await app.loseReply(path)
  await enter('滤网已清洗')
  await expect(toast(page)).toHaveText(lost)
  // The sheet is still open after the lost reply. It is closed here because `enter` starts with
  // the button that opens it.
  await sheet.getByRole('button', { name: '取消' }).click()
  await enter('烟道已清洗')
  await expect(toast(page)).toHaveText('添加成功')
  await enter('滤网已清洗')
  await sentQuestion(page).getByRole('button', { name: '取消' }).click()
  // Three entries were confirmed, but only two went out: the first, whose reply was lost, and the
  // one with another remark. The third equals the first and stopped at the question.
  expect(sent).toHaveLength(2)
})

test('after a lost reply, the back end says that a record is already deleted, and the list has it no more', async ({
  app,
  page,
}) => {
  await app.open('/pages/shop/lost-found/list/index')
  const rows = top(page).locator('article')
  await expect(rows.first()).toBeVisible()
  // The text stands for the row itself: once the record is deleted, the first row has to read
  // differently.
  const text = await rows.first().innerText()
  await rows.first().getByRole('button', { name: '编辑' }).click()
  await button(page, '删除').last().click()
  const sure = dialog(page, '请确认删除失物招领消息').getByRole('button', { name: '删除' })
  await app.loseReply('/lost/found/deleteInfo')
  await sure.click()
  await expect(toast(page)).toHaveText(lost)
  // The question is still open after the lost reply, so the same button is tapped again. The
  // record went with the first request, which is why this one is answered with a refusal.
  await sure.click()
  await expect(toast(page)).toHaveText('该失物信息已被删除')
  await goBack(page)
  // Polls, because the list may show its old rows for a moment after the return.
  await expect.poll(() => rows.first().innerText()).not.toBe(text)
})

test('after a lost reply, a deleted row is gone, and its neighbour stays', async ({ app, page }) => {
  await app.open(LIBRARY)
  await button(page, '编辑').click()
  const remove = top(page).locator('.material-card').getByRole('button', { name: /^删除/ })
  // `evaluateAll` takes what is there without waiting, so two rows have to be present first.
  await expect(remove.nth(1)).toBeVisible()
  // The labels are kept as text before anything is deleted. A locator with `nth` would point to
  // another row as soon as one is gone.
  const [first, second] = await remove.evaluateAll((all) => all.map((one) => one.getAttribute('aria-label')!))
  // Deleting a row travels as an update here, so this is the path whose reply has to be lost.
  await app.loseReply('/raw/material/update')
  await button(page, first).click()
  await expect(toast(page)).toHaveText(lost)
  // Nobody taps again: the row has to go by itself although the page was told of a failure, and
  // only this row.
  await expect(button(page, first)).toHaveCount(0)
  await expect(button(page, second)).toBeVisible()
})

test('what a colleague has changed meanwhile stays, and where both did, the user is asked', async ({
  app,
  page,
}) => {
  const id = '?id=1001'
  await app.open(EDITOR + id)
  // A filled name shows that this page has loaded the record. Were the colleague to save before
  // that, the page would start from the new values and there would be nothing to ask.
  await expect(fieldSaying(page, '请输入原料名称')).not.toHaveValue('')
  async function change(phone: Page, texts: Record<string, string>) {
    for (const [placeholder, text] of Object.entries(texts)) await fieldSaying(phone, placeholder).fill(text)
    await button(phone, '确认').click()
  }
  const colleague = await app.colleague(EDITOR + id)
  await change(colleague, { 请输入品牌要求: '本地', 请输入备注: '冷藏' })
  // The pattern accepts any address without `material-manage-add`. It waits until the colleague
  // has left the form, so that the save is through before this page tries its own.
  await expectPage(colleague, /^(?!.*material-manage-add)/)

  // Both have changed the brand, but only the colleague the remark. The question is therefore
  // about the brand, and after 继续保存 the record carries 有机 from this page and 冷藏 from the other.
  await change(page, { 请输入品牌要求: '有机' })
  const asked = dialog(page, '这条记录刚被修改过')
  await asked.getByRole('button', { name: '取消' }).click()
  await expect(fieldSaying(page, '请输入品牌要求')).toHaveValue('有机')
  // Watched only from here on, so that `sent[0]` is the save that follows the confirmed question.
  const sent = app.watch('/raw/material/update')
  await button(page, '确认').click()
  await asked.getByRole('button', { name: '继续保存' }).click()
  await expect.poll(() => sent[0]?.json).toMatchObject({ rawBrand: '有机', remark: '冷藏' })
})

test('after “取消” the field says what a colleague has made of it, and keeps what was typed', async ({
  app,
  page,
}) => {
  await app.open(`${EDITOR}?id=1002`)
  const brand = fieldSaying(page, '请输入品牌要求')
  await expect(fieldSaying(page, '请输入原料名称')).not.toHaveValue('')
  const colleague = await app.colleague(`${EDITOR}?id=1002`)
  await fieldSaying(colleague, '请输入品牌要求').fill('本地')
  await button(colleague, '确认').click()
  await expectPage(colleague, /^(?!.*material-manage-add)/)
  await brand.fill('有机')
  await button(page, '确认').click()
  await dialog(page, '这条记录刚被修改过').getByRole('button', { name: '取消' }).click()
  // The two values stand side by side: the hint tells the stored one, while the field still holds
  // the typed one.
  await expect(top(page).getByText('已被改为本地')).toBeVisible()
  await expect(brand).toHaveValue('有机')
})

// Each row gives an address and the placeholders of a name and of the phone that belongs to it.
for (const [address, name, phone] of [
  ['lost-found/add/index?id=603', '请输入领取人名称', '请输入联系方式'],
  ['supplier/edit-base/index?supplierId=304&type=1', '请输入配送人', '请输入联系方式'],
  ['shop-info/public-info/index', '请填写门店负责人', '请填写联系方式'],
  ['shop-info/relative-info/index', '请填写门店负责人', '请填写联系方式'],
])
  test(`no phone is stored with the name that a colleague has entered: ${address}`, async ({ app, page }) => {
    await app.open(`/pages/shop/${address}`)
    await expect(fieldSaying(page, name)).not.toHaveValue('')
    const colleague = await app.colleague(`/pages/shop/${address}`)
    await fieldSaying(colleague, name).fill('王五')
    await button(colleague, '保存').click()
    await expect(button(colleague, '保存')).toHaveCount(0)
    // The colleague changed the name and this page the phone, so no single field was changed by
    // both. Merged field by field, 王五 would get 13900001111, a number meant for someone else, so
    // the question has to come here too.
    await fieldSaying(page, phone).last().fill('13900001111')
    await button(page, '保存').click()
    await dialog(page, '这条记录刚被修改过').getByRole('button', { name: '取消' }).click()
    await expect(top(page).getByText('已被改为王五')).toBeVisible()
  })

test('whoever has left a form before it could ask reads that it wasn’t saved', async ({ app, page }) => {
  const unsaved = '刚才填写的内容没有保存，请重新提交'
  const brand = (phone: Page) => fieldSaying(phone, '请输入品牌要求')
  const sent = app.watch('/raw/material/update')
  const colleague = await app.colleague(`${EDITOR}?id=1003`)
  await app.open(LIBRARY)
  await app.open(`${EDITOR}?id=1003`)
  await expect(fieldSaying(page, '请输入原料名称')).not.toHaveValue('')
  await brand(colleague).fill('本地')
  await button(colleague, '确认').click()
  await expectPage(colleague, /^(?!.*material-manage-add)/)
  await brand(page).fill('有机')
  // The held reply keeps the save waiting for the current record. The order counts: hold, tap,
  // leave the form, and only then release, so that the change is discovered when there is no form
  // left to ask in.
  const answerRecord = await app.hold('/raw/material/rawMaterialById')
  await button(page, '确认').click()
  await goBack(page)
  answerRecord()
  await expect(toast(page)).toHaveText(unsaved)
  // The entry wasn't sent behind the user's back either.
  expect(sent).toHaveLength(0)

  const added = app.watch('/raw/material/add')
  await app.open(EDITOR)
  // Takes the first entry of `steps`, the new material, so that entry has to stay in first place.
  await steps[0].begin(page)
  await app.delay('/raw/material/add')
  await button(page, '确认').click()
  await expect(toast(page)).toHaveText('没有收到回复，请稍后再试')
  // The second tap gets no further than the list in which the record is looked for. The form is
  // left meanwhile, and the single request counted below is the one from the first tap.
  const answerList = await app.hold('/raw/material/listAll')
  await button(page, '确认').click()
  await goBack(page)
  answerList()
  await expect(toast(page)).toHaveText(unsaved)
  expect(added).toHaveLength(1)
})

test('a page that stays open takes its own save for nobody else’s', async ({ app, page }) => {
  const sent = app.watch('/business/shop/update/address')
  await app.open('/pages/center/shop-edit/index?shopId=1')
  // The second round starts from what the first one stored. If the page still compared with the
  // values it had loaded at the start, its own save would look like a colleague's, and the edit
  // button wouldn't come back.
  for (const phone of ['13800000001', '13800000002']) {
    await button(page, '编辑').click()
    await fieldSaying(page, '请输入联系方式').fill(phone)
    await button(page, '保存').click()
    await dialog(page, '是否确认修改门店信息').getByRole('button', { name: '确定' }).click()
    await expect(button(page, '编辑')).toBeVisible()
    await expect(top(page).getByText(phone)).toBeVisible()
  }
  expect(sent.map(({ json }) => json.shopPhone)).toEqual(['13800000001', '13800000002'])
})

test('what two people have entered together keeps the rules: no shift ends before it begins', async ({
  app,
  page,
}) => {
  const sent = app.watch('/arrange/manage/update')
  const SHIFT = '/pages/food-safety/workforce-management/information/index?id=1'
  const sheet = (phone: Page) => phone.getByRole('dialog', { name: '编辑班别' })
  // Sets one of the two times to a full hour and saves the sheet at once, on whichever page is
  // passed in.
  async function setTime(phone: Page, label: string, hour: string) {
    await sheet(phone).getByRole('textbox', { name: label }).click()
    const wheels = phone.getByRole('dialog', { name: '选择时间' })
    const option = wheels.getByRole('button', { name: hour })
    // Clicking inside the page passes by Playwright's checks of position and visibility, which an
    // hour outside the wheel's visible part could fail. The class is awaited next, so that the
    // wheel isn't confirmed with the old hour.
    await option.evaluate((element: HTMLElement) => element.click())
    await expect(option).toHaveClass(/selected/)
    await wheels.getByRole('button', { name: '确认' }).click()
    await sheet(phone).getByRole('button', { name: '确定' }).click()
  }
  await app.open(SHIFT)
  await button(page, '编辑班别').click()
  const colleague = await app.colleague(SHIFT)
  // Both sheets are open before either is saved, so each starts from the same times.
  await button(colleague, '编辑班别').click()
  await setTime(colleague, '下班时间', '12时')
  await expect(toast(colleague)).toHaveText('修改成功！')
  // The colleague's shift ends at 12, and this page lets it begin at 13. Put together it would end
  // an hour before it begins, so the save is refused and the field shows the colleague's time.
  await setTime(page, '上班时间', '13时')
  await expect(toast(page)).toHaveText('下班时间不能早于上班时间')
  await expect(sheet(page).getByRole('textbox', { name: '下班时间' })).toHaveValue(/^12:/)
  // Empty although the colleague has saved: the list holds the requests of this page only.
  expect(sent).toHaveLength(0)
})

test('what a colleague has changed in a ledger is shown before it is handed in for good', async ({
  app,
  page,
}) => {
  const sent = app.watch('/ledger/task/record/save/or/staging')
  const ledger = 'ledgerTemplateId=801&ledgerTaskId=901'
  const list = `/pages/digital-ledger/template-detail/index?${ledger}`
  const openDraft = (phone: Page) => top(phone).locator('.record-card', { hasText: '草稿' }).first().click()
  const temperature = (phone: Page) =>
    top(phone).locator('.ledger-field', { hasText: '消毒温度' }).getByRole('textbox')
  await app.open(`/pages/digital-ledger/write-task/index?${ledger}`)
  // Makes the draft that both will open. It is also the first request in `sent`, which is why the
  // count further down is 1 and not 0.
  await button(page, '保存草稿').click()
  await expect(page).not.toHaveURL(/write-task/)
  await app.open(list)
  const colleague = await app.colleague(list)
  // Both read the draft before the temperature changes, so this page holds an outdated one when it
  // hands it in.
  for (const phone of [page, colleague]) await openDraft(phone)
  await expect(temperature(page)).toBeVisible()
  await temperature(colleague).fill('118')
  await button(colleague, '保存草稿').click()
  await expectPage(colleague, /template-detail/)

  await button(page, '提交').click()
  await expect(toast(page)).toHaveText('这条记录刚被修改过，请核对后再提交')
  // The refused attempt has brought the colleague's 118 into the form. The next tap hands in what
  // the user has now seen, as `sent[1]`.
  await expect(temperature(page)).toHaveValue('118')
  expect(sent).toHaveLength(1)
  await button(page, '提交').click()
  await expectPage(page, /template-detail/)
  expect(sent[1].json.status).toBe(1)
})

test('goods that two people register at once are shown to the second one before they come into stock', async ({
  app,
  page,
}) => {
  const sent = app.watch('/inventory/addOrUpdate')
  await app.open(`${stock}/inventory-list/index?risk=1`)
  await top(page).locator('.record-card', { hasText: '进行中' }).click()
  await top(page).locator('article .text').first().click()
  await expectPage(page, `${stock}/registration-edit/index`)
  // The part after `#` is the app's own address with its query, so the colleague gets the form for
  // the same goods.
  const colleague = await app.colleague(new URL(page.url()).hash.slice(1))
  for (const phone of [colleague, page]) {
    await top(phone).getByRole('textbox', { name: '仓库选择' }).first().click()
    await dialog(phone, '仓库选择').getByRole('radio').first().click()
    await button(phone, '保存').click()
    // The colleague goes first and has to have left the form before this page saves. This page
    // isn't awaited in the same way, because its form stays open.
    if (phone === colleague) await expectPage(phone, /^(?!.*registration-edit)/)
  }
  await expect(toast(page)).toHaveText('该原料刚被登记，请核对后再保存')
  // A single heading means that the goods stand there as one registration, not as the typed and
  // the stored one together.
  await expect(top(page).getByRole('heading', { name: '入库信息登记' })).toHaveCount(1)
  expect(sent).toHaveLength(0)
})

test('old rows can be read, but not tapped, while new ones are on their way', async ({ app, page }) => {
  const sent = app.watch('/raw/material/update')
  await app.open(LIBRARY)
  await button(page, '编辑').click()
  const remove = top(page).locator('.cards .material-card').getByRole('button', { name: /^删除/ })
  await expect(remove.first()).toBeVisible()
  // From here the answer to the search is kept back, so the old rows remain next to the loading
  // text.
  const release = await app.hold('/raw/material/list')
  await top(page).getByPlaceholder('请输入搜索关键字').fill('鸡')
  await top(page).getByPlaceholder('请输入搜索关键字').press('Enter')
  await expect(top(page).getByText('加载中', { exact: true })).toBeVisible()
  // Both taps land on old rows: the first must not delete, the second must not open the record.
  await remove.first().click()
  await top(page).locator('.cards .material-card').first().click()
  await expectPage(page, LIBRARY)
  release()
  await expect(top(page).getByText('加载中', { exact: true })).toHaveCount(0)
  // Counted after the new rows have come, so that a deletion merely put off until then would be
  // noticed too.
  expect(sent).toHaveLength(0)
})
