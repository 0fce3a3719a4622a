/*
 * Follows the writing of ledger records from the first entry to the finished record, including
 * wrong input, refusals, lost replies and two people on one draft. The tests work on the same
 * template and task, whose list of records shows whether a save was taken as a draft or handed in.
 * Saved requests are counted through app.watch, so a test can prove that nothing was sent. Where a
 * reply is lost or replaced, this is arranged after the form has opened and just before the button
 * is pressed.
 */
import type { Page } from '@playwright/test'
import { button, card, expect, expectPage, sentQuestion, test, toast, top } from './app.ts'

const WRITE = '/pages/digital-ledger/write-task/index'
const SAVE = '/ledger/task/record/save/or/staging'
/** Dishes are disinfected three times a day; two records are there. */
const dishes = `${WRITE}?ledgerTemplateId=801&ledgerTaskId=901`
const field = (page: Page, title: string) =>
  top(page)
    .locator('.ledger-field')
    .filter({ has: page.getByRole('heading', { name: title }) })
/**
 * Takes the last match, since more than one such button can be in the document.
 */
const back = (page: Page) => page.getByRole('button', { name: '返回' }).last().click()

test('a ledger with all kinds of fields is opened from the home tab, kept as a draft, taken up again, handed in and read', async ({
  app,
  page,
}) => {
  await app.open('/pages/tabbar/first/index')
  await top(page).getByRole('button', { name: '去填写' }).first().click()
  await expectPage(page, WRITE)
  await expect(top(page).getByRole('heading', { name: '餐具消毒记录', exact: true })).toBeVisible()
  // All 19 kinds, and two dividers more.
  await expect(top(page).locator('.ledger-field')).toHaveCount(21)
  await field(page, '消毒柜编号').getByRole('textbox').fill('B07')
  await field(page, '消毒温度').getByRole('textbox').fill('121.5')
  // One press is read back as 2 later on, so this field starts at 1.
  await field(page, '消毒批次').getByRole('button', { name: '增加' }).click()
  await button(page, '保存草稿').click()
  await expect(toast(page)).toHaveText('草稿已保存')
  // Saving a draft leads back to the page the form was opened from, here the home tab.
  await expectPage(page, '/pages/tabbar/first/index')

  // A draft doesn't count.
  await app.open('/pages/digital-ledger/list/index')
  const task = card(page, '餐饮具与添加剂每日登记')
  const template = task.getByRole('listitem', { name: '餐具消毒记录' })
  await expect(template).toContainText('2/3')
  await task.getByRole('button', { name: '查看详情' }).click()
  await card(page, '餐具消毒记录').getByRole('button', { name: '查看列表' }).click()
  // A locator is looked up afresh at each use, so this one means whichever record is first at that
  // moment. It points to the draft now and to the same record after it is handed in.
  const newest = top(page).locator('.record-card').first()
  await expect(newest).toContainText('草稿')
  await newest.click()
  await expectPage(page, WRITE)
  await expect(field(page, '消毒柜编号').getByRole('textbox')).toHaveValue('B07')
  await expect(field(page, '消毒批次').getByRole('textbox')).toHaveValue('2')
  await button(page, '提交').click()

  await expectPage(page, '/pages/digital-ledger/template-detail/index')
  await expect(newest).not.toContainText('草稿')
  await newest.click()
  await expectPage(page, '/pages/digital-ledger/record-detail/index')
  // Reading shows the number inside a fixed wording, so the entered B07 appears as 洗消间 B07 号柜.
  await expect(field(page, '消毒柜编号')).toContainText('洗消间 B07 号柜')
  await expect(field(page, '消毒温度')).toContainText('121.5')
  // The test has typed nothing into this field, yet the record must show a number.
  await expect(field(page, '流水号')).toContainText(/TZ\d+/)
  await expect(top(page).getByRole('textbox')).toHaveCount(0)

  // Two steps lead from the record over the list of records to the task. Handing in must therefore
  // return to the list already open instead of stacking another one on top. The pages below must
  // also have new counts by then: 2/3 has become 3/3.
  await back(page)
  await back(page)
  await expect(card(page, '餐具消毒记录')).toContainText(/3\/3\s*陈慧 已填报/)
  await back(page)
  await expect(template).toContainText(/3\/3\s*已完成/)
  // The home tab shows the ledgers that are left.
  await app.open('/pages/tabbar/first/index')
  // The ledger with all its records is gone from the tab, while the unfinished one stays.
  await expect(card(page, '数字化台账')).toContainText('食品添加剂使用记录')
  await expect(card(page, '数字化台账')).not.toContainText('餐具消毒记录')
})

test('a wrong field is named and nothing is sent; a refusal keeps what was entered', async ({
  app,
  page,
}) => {
  const saves = app.watch(SAVE)
  await app.open(dishes)
  const number = field(page, '消毒柜编号')
  const heat = field(page, '消毒温度')
  // Both entries are wrong, but the message of the first field is the one that appears. The one
  // for the temperature shows up once the number is right and the form is submitted.
  await number.getByRole('textbox').fill('柜三')
  await heat.getByRole('textbox').fill('300')
  await button(page, '保存草稿').click()
  await expect(toast(page)).toHaveText('默认值不符合规则')
  await expect(number).toContainText('默认值不符合规则')
  await expect(heat).not.toContainText('默认值不在限定范围内')
  await number.getByRole('textbox').fill('C03')
  // The message goes as soon as the entry is right, without another attempt to save.
  await expect(number).not.toContainText('默认值不符合规则')
  await button(page, '提交').click()
  await expect(heat).toContainText('默认值不在限定范围内')
  // Covers both attempts, the draft and the submission: neither got as far as a request.
  expect(saves).toEqual([])

  await heat.getByRole('textbox').fill('120')
  await app.answer(SAVE, { code: 500, message: '请在10:30~19:30内填报' })
  await button(page, '提交').click()
  await expect(toast(page)).toHaveText('请在10:30~19:30内填报')
  await expect(heat.getByRole('textbox')).toHaveValue('120')
  // Drops the prepared refusal so that the next attempt gets a normal answer. What was typed must
  // still be there to be sent.
  await page.unrouteAll()
  await button(page, '提交').click()
  await expect(toast(page)).toHaveText('提交成功')
  // The refused request counts as well, so the accepted one is at index 1.
  expect(saves).toHaveLength(2)
  expect(saves[1].json).toMatchObject({ shopId: 1, taskId: '901', templateId: '801', status: 1 })
  // A refused attempt leaves no record behind, so the retry must still go out as a new record
  // without an id.
  expect(saves[1].json).not.toHaveProperty('taskRecordId')
})

test('a record whose reply got lost isn’t handed in again without a word', async ({ app, page }) => {
  const saves = app.watch(SAVE)
  await app.open(dishes)
  await field(page, '消毒柜编号').getByRole('textbox').fill('D04')
  // The request goes out but its answer doesn't come back, so the form can't know whether the
  // record was stored.
  await app.loseReply(SAVE)
  await button(page, '提交').click()
  await expect(toast(page)).toHaveText('无法获取数据，请稍后再试')
  await button(page, '提交').click()
  // The second press asks first, and answering with cancel must send nothing: the count stays at
  // 1.
  await sentQuestion(page).getByRole('button', { name: '取消' }).click()
  expect(saves).toHaveLength(1)
})

test('a draft that was handed in is closed, though the reply got lost', async ({ app, page }) => {
  await app.open(dishes)
  await button(page, '保存草稿').click()
  // Leaving the form shows that the draft is stored; opening the list sooner could miss it.
  await expect(page).not.toHaveURL(/write-task/)
  await app.open('/pages/digital-ledger/template-detail/index?ledgerTemplateId=801&ledgerTaskId=901')
  const newest = top(page).locator('.record-card').first()
  await newest.click()
  await field(page, '消毒柜编号').getByRole('textbox').fill('F06')
  await app.loseReply(SAVE)
  await button(page, '提交').click()
  await expect(toast(page)).toHaveText('无法获取数据，请稍后再试')
  await button(page, '提交').click()
  await sentQuestion(page).getByRole('button', { name: '取消' }).click()
  // The form is left without a second request, so a list without the draft mark proves that the
  // unanswered one was taken.
  await button(page, '返回').click()
  await expectPage(page, /template-detail/)
  await expect(newest).not.toContainText('草稿')
})

test('two people write one draft: what either has changed stays, and once it is handed in it is closed', async ({
  app,
  page,
}) => {
  await app.open(dishes)
  await button(page, '保存草稿').click()
  await expect(page).not.toHaveURL(/write-task/)
  const list = '/pages/digital-ledger/template-detail/index?ledgerTemplateId=801&ledgerTaskId=901'
  // Takes the page as an argument because two of them are in use, one for each person.
  const openDraft = (phone: Page) => top(phone).locator('.record-card', { hasText: '草稿' }).first().click()
  await app.open(list)
  const other = await app.colleague(list)
  // Both open the draft before either saves, so each form holds the values from before the other's
  // change.
  await openDraft(page)
  await openDraft(other)

  await field(page, '消毒柜编号').getByRole('textbox').fill('E05')
  await field(other, '消毒温度').getByRole('textbox').fill('118')
  await button(other, '保存草稿').click()
  await expectPage(other, /template-detail/)
  // This form still has the old temperature. Were it stored whole, the 118 saved a moment ago
  // would be lost; the checks below expect E05 and 118 together.
  await button(page, '保存草稿').click()
  await expectPage(page, /template-detail/)

  // Opened twice again, so that one form is still on screen when the other hands the record in.
  await openDraft(page)
  await openDraft(other)
  await expect(field(other, '消毒柜编号').getByRole('textbox')).toHaveValue('E05')
  await expect(field(other, '消毒温度').getByRole('textbox')).toHaveValue('118')
  await button(other, '提交').click()
  await expectPage(other, /template-detail/)
  await button(page, '提交').click()
  await expect(toast(page)).toHaveText('这条记录已提交，不能再修改')
})
