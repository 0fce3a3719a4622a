/*
 * Follows journals that were handed in: a supervisor's list, detail and review pages, the search,
 * and the older list. Requests are watched to prove what the pages ask for and send, and some
 * answers are replaced to bring about refusals, lost replies and empty lists. A watcher or a
 * replaced answer has to be set up just before the step it concerns, since the steps before it use
 * the same addresses. The review tests share one way in, from the first card of the list to the
 * review page.
 */
import type { Page } from '@playwright/test'
import dayjs from 'dayjs'
import { button, chooseDays, dialog, expect, expectPage, goBack, tab, test, toast, top } from './app.ts'

const LIST = '/pages/bill/journal/look/list/index'
const DETAIL = '/pages/bill/journal/look/detail/index'
const REVIEW = '/pages/bill/journal/look/check/index'
const SEARCH = '/pages/bill/journal/look/list-search/index'
const OLDER_LIST = '/pages/shop-check/journal/journal/look/list/index'
const RECORDS = '/logs/record/app/page'
const DAILY = '每日自检自清表'

const cards = (page: Page) => top(page).locator('.record-card')
/**
 * Counts from 1 by the place on the page, so item 2 is nth(1). This isn't the printed number:
 * where a page leaves an item out, the two differ.
 */
const item = (page: Page, number: number) =>
  top(page)
    .getByRole('article')
    .nth(number - 1)

/** The newest journal always awaits its review. It asks for a choice, pictures and a text. */
async function openReview(page: Page) {
  await cards(page).first().click()
  await button(page, '审核').click()
  await expectPage(page, REVIEW)
}

test('a supervisor fails an item, goes on to the next journal, and finds the result', async ({
  app,
  page,
}) => {
  await app.open(LIST, 'zhoumin')
  await openReview(page)
  await item(page, 2).getByRole('radio', { name: '不合格', exact: true }).click()

  // Watched from before the first tap, so that the empty list after closing the dialog proves that
  // asking for a remark sends nothing yet.
  const sent = app.watch('/logs/record/approval')
  await button(page, '提交').click()
  const remark = page.getByRole('dialog', { name: '审核评语' })
  await expect(remark.getByRole('button', { name: '提交' })).toBeDisabled()
  await remark.getByRole('button', { name: '关闭' }).click()
  await expect(remark).toBeHidden()
  expect(sent).toHaveLength(0)
  await button(page, '提交').click()
  await remark.getByRole('textbox').fill('砧板要分开消毒')
  await remark.getByRole('button', { name: '提交' }).click()
  await expect(dialog(page, '审核成功')).toBeVisible()
  // One failed item fails the whole journal: flag is 2 here, and 1 where no item was failed.
  expect(sent[0].json).toMatchObject({ flag: 2, verifyRemark: '砧板要分开消毒' })
  // logContent is JSON inside JSON and needs a parse of its own. The item judged by hand comes
  // back with the string '2', the untouched ones with the number 1.
  const { component } = JSON.parse(sent[0].json.logContent)
  expect(component.map((one: { verifiedStatus: unknown }) => one.verifiedStatus)).toEqual([1, '2', 1])
  // Keys go back as keys, not as addresses.
  expect(String(component[1].data.imageList)).toMatch(/^\/demo\//)

  const read = app.watch('/logs/record')
  // Started only now, so that next[0] is the search for the next journal and not an earlier
  // reading of the list.
  const next = app.watch(RECORDS)
  await dialog(page, '审核成功').getByRole('button', { name: '继续审核' }).click()
  await expect(dialog(page, '审核成功')).toBeHidden()
  await expect(item(page, 1).getByRole('radio', { checked: true })).toHaveText('合格')
  // The journal that is loaded now must be another than the one just approved.
  expect(read.at(-1)!.query.recordId).not.toBe(String(sent[0].json.logRecordId))
  // The next journal is found by asking the list for a single record that still awaits its review.
  expect(next[0].query).toEqual({ current: '1', size: '1', tab: '4', verifyStatus: '0', onlyUnread: 'false' })

  await goBack(page)
  // The list asks with tab 4, for which no tab is marked as selected. The verifyStatus of the
  // search for the next journal must not be carried over into the list.
  await expect(top(page).getByRole('tab', { selected: true })).toHaveCount(0)
  await expect.poll(() => next.at(-1)!.query).toMatchObject({ tab: '4', shopId: '1' })
  expect(next.at(-1)!.query).not.toHaveProperty('verifyStatus')

  await tab(page, '已审核').click()
  const reviewed = cards(page).first()
  // The time is any eight digits and colons, such as 09:15:42, as the moment of the review isn't
  // known beforehand.
  await expect(reviewed).toContainText(/审核不合格今天 [\d:]{8} 周敏/)
  await reviewed.click()
  await expect(top(page).getByText('评语砧板要分开消毒')).toBeVisible()
  await expect(item(page, 2)).toContainText('该项不合格')
  await expect(top(page).getByText('该项不合格')).toHaveCount(1)
  await expect(button(page, '审核')).toHaveCount(0)
})

test('a journal without faults passes at once; the last one leads back to the list', async ({
  app,
  page,
}) => {
  await app.open(LIST, 'zhoumin')
  await openReview(page)
  const sent = app.watch('/logs/record/approval')
  // Set after openReview, which needs a card in the list. From here on the search for a next
  // journal finds none.
  await app.answer(RECORDS, { code: 200, data: { records: [], current: 1, pages: 0 } })
  await button(page, '提交').click()
  await dialog(page, '审核成功').getByRole('button', { name: '继续审核' }).click()
  await expect(toast(page)).toHaveText('已经是最后一篇了！')
  // No item was failed, so the journal was sent without asking for a remark.
  expect(sent[0].json.flag).toBe(1)
  await expectPage(page, LIST)
})

test('a refused review says that somebody else was faster', async ({ app, page }) => {
  await app.open(LIST, 'zhoumin')
  await openReview(page)
  await app.answer('/logs/record/approval', { code: 500, msg: '该记录已审核' })
  await button(page, '提交').click()
  // The dialog has its own wording, which differs from the message in the refusal.
  await dialog(page, '该条记录已完成审核').getByRole('button', { name: '返回列表' }).click()
  await expectPage(page, LIST)
})

test('a review takes no other one’s place; what was judged outlives a lost reply', async ({ app, page }) => {
  const sent = app.watch('/logs/record/approval')
  await app.open(LIST, 'zhoumin')
  await openReview(page)
  // A locator is looked up anew at each use, so the later check concerns the radio as it is after
  // the failed submit.
  const failed = top(page).getByRole('radio', { name: '不合格' }).first()
  await failed.click()
  await app.loseReply('/logs/record/approval')
  await button(page, '提交').click()
  await page.getByRole('button', { name: '跳过' }).click()
  await expect(toast(page)).toHaveText('无法获取数据，请稍后再试')
  // After the lost reply the judgement must still be there, and the remark dialog must be gone so
  // that submitting can start again.
  await expect(failed).toBeChecked()
  await expect(dialog(page, '审核评语')).toBeHidden()
  await button(page, '提交').click()
  await page.getByRole('button', { name: '跳过' }).click()
  await expect(dialog(page, '该条记录已完成审核')).toBeVisible()
  // Two submits, but one approval: the second try ends with the notice that the journal is already
  // reviewed, and doesn't send the judgement again.
  expect(sent).toHaveLength(1)
})

test('journals follow one another; one that does not come leaves the one before', async ({ app, page }) => {
  await app.open(LIST, 'zhoumin')
  await cards(page).first().click()
  await expect(top(page).getByText('等待审核')).toBeVisible()
  // Kept to prove that the page still shows this journal after the next one was refused.
  const name = await top(page).getByRole('heading', { level: 1 }).innerText()

  const asked = app.watch('/logs/record')
  await app.answer('/logs/record', { code: 500, msg: '日志不存在或已被删除' })
  await button(page, '查看下一篇').click()
  await expect(toast(page)).toHaveText('日志不存在或已被删除')
  await expect(top(page).getByRole('heading', { level: 1 })).toHaveText(name)
  const missing = asked[0].query.recordId
  await button(page, '审核').click()
  await expectPage(page, REVIEW)
  // The refusal is still in force and hits this request too. That doesn't matter, as only the id
  // it asks for is checked: it must be that of the journal shown, not of the one that didn't come.
  await expect.poll(() => asked.length).toBe(2)
  expect(asked[1].query.recordId).not.toBe(missing)
})

test('the review is that of the journal shown, whatever its record repeats', async ({ app, page }) => {
  const logContent = '{"component":[]}'
  // The record has no id of its own, so the 7 in the request for the review can only come from the
  // address of the detail page.
  const record = { needVerify: 1, verifyStatus: 0, permissionFlag: true, logContent }
  await app.answer('/logs/record', { code: 200, data: record })
  await app.open(`${DETAIL}?recordId=7`, 'zhoumin')
  await expect(button(page, '审核')).toBeVisible()
  const asked = app.watch('/logs/record')
  await button(page, '审核').click()
  await expect.poll(() => asked.map(({ query }) => query)).toEqual([{ recordId: '7' }])
})

test('a message opens one journal, without a way to others or to its review', async ({ app, page }) => {
  await app.open(LIST, 'zhoumin')
  await cards(page).first().click()
  await expectPage(page, DETAIL)
  // The route is kept in the hash, so its query is there too and not in the URL's own search part.
  // From '#/detail?recordId=7' the split leaves 'recordId=7' at index 1.
  const id = new URLSearchParams(new URL(page.url()).hash.split('?')[1]).get('recordId')
  // The same journal was just opened from the list and still awaits its review, so the missing
  // buttons are due to from=notice.
  await app.open(`${DETAIL}?recordId=${id}&from=notice`, 'zhoumin')
  await expect(top(page).getByText('等待审核')).toBeVisible()
  await expect(button(page, '查看下一篇')).toHaveCount(0)
  await expect(button(page, '审核')).toHaveCount(0)
})

test('journals are found by tab, template and days until the filter is reset', async ({ app, page }) => {
  const asked = app.watch(RECORDS)
  await app.open(LIST)
  await expect(cards(page).first()).toBeVisible()
  expect(asked[0].query).toEqual({
    tab: '1',
    onlyUnread: 'false',
    shopId: '1',
    current: '1',
    size: '20',
    page: '1',
  })
  await tab(page, '已审核').click()
  await button(page, '筛选').click()

  await top(page).getByRole('radio', { name: '更多模板' }).click()
  await page.getByRole('dialog').getByRole('radio', { name: '油烟管道清洗记录' }).click()
  await expect(page.getByRole('dialog')).toBeHidden()
  // A template picked in the dialog is put in front of the others on the filter page.
  await expect(top(page).getByRole('radio').first()).toHaveText('油烟管道清洗记录')
  // This choice replaces the one from the dialog: the query below has the id of this template
  // only.
  await top(page).getByRole('radio', { name: DAILY }).click()
  await button(page, '开始时间 结束时间').click()
  // Twelve and three days ago. On 20 May that gives 8 May and 17 May, ten days with both ends.
  const [first, last] = [12, 3].map((days) => dayjs().subtract(days, 'day').format('YYYY-MM-DD'))
  await chooseDays(page, first, last)
  await button(page, '确定').click()
  await expect(cards(page).filter({ hasNotText: DAILY })).toHaveCount(0)
  // The check before would also pass for an empty list, so at least one card is asked for.
  await expect(cards(page).first()).toBeVisible()
  expect(asked.at(-1)!.query).toMatchObject({
    tab: '3',
    verifyStatus: '1',
    templateId: '31',
    beginTime: first,
    endTime: last,
  })

  await button(page, '筛选').click()
  await expect(top(page).getByRole('radio', { name: DAILY })).toBeChecked()
  await button(page, '重置').click()
  await dialog(page, '重置将变更').getByRole('button', { name: '确定' }).click()
  // Twenty cards are one full page. The reset drops the template, while the tab stays as it was.
  await expect(cards(page)).toHaveCount(20)
  expect(asked.at(-1)!.query).not.toHaveProperty('templateId')
  await expect(tab(page, '已审核')).toHaveAttribute('aria-selected', 'true')
})

test('what is typed is searched for and marked, letter by letter', async ({ app, page }) => {
  // Read as a pattern, 3.5 would also match 305, so the second name must stay unmarked. The first
  // name has 3.5 twice.
  const journals = ['温度3.5度 3.5', '温度305度'].map((logRecordName, i) => ({
    logRecordId: i,
    logRecordName,
  }))
  const asked = app.watch(RECORDS)
  await app.open(SEARCH)
  await expect(top(page).getByPlaceholder('搜索')).toBeFocused()
  await button(page, '搜索').click()
  await page.keyboard.type('检查')
  await expect(cards(page).first().locator('mark')).toHaveText('检查')
  // The tap on the search button with nothing typed has sent no request, and the field kept the
  // focus for the typing.
  expect(asked.map(({ query }) => query.key)).toEqual(['检', '检查'])
  await expect(top(page).getByText('只包含一年以内的搜索结果')).toBeVisible()

  await tab(page, '搜填报人').click()
  await expect(top(page).getByText('没有找到关于 "检查" 的结果')).toBeVisible()
  await app.answer(RECORDS, { code: 200, data: { records: journals, current: 1, pages: 1 } })
  await top(page).getByPlaceholder('搜索').fill('3.5')
  await expect(cards(page)).toHaveCount(2)
  // One mark in all: only the first of the two matches in a name is marked.
  await expect(top(page).locator('mark')).toHaveText(['3.5'])

  const count = asked.length
  await button(page, '清空').click()
  await expect(cards(page)).toHaveCount(0)
  // Emptying the field clears the cards without asking the back end for everything.
  expect(asked).toHaveLength(count)
})

test('the older list counts its months and knows no reviews', async ({ app, page }) => {
  const asked = app.watch(RECORDS)
  await app.open('/pages/tabbar/work/index')
  await page.getByRole('button', { name: '旧版自检', exact: true }).click()
  await expectPage(page, OLDER_LIST)
  await expect(
    top(page)
      .getByText(/^共\d+条记录$/)
      .first(),
  ).toBeVisible()
  await expect(top(page).getByText('审核')).toHaveCount(0)

  await button(page, '日志模板').click()
  await page.getByRole('radio', { name: DAILY }).click()
  await expect(button(page, DAILY)).toBeVisible()
  // The older list searches by the name of the template, where the newer one sends a templateId.
  await expect.poll(() => asked.at(-1)!.query).toMatchObject({ tab: '2', searchType: '1', key: DAILY })
  await expect(cards(page).filter({ hasNotText: DAILY })).toHaveCount(0)

  // The older pages don't show the seventh item, which asks for a text and pictures.
  await cards(page).first().click()
  await expect(top(page).getByText(/日志提交人：.+ ｜店长/)).toBeVisible()
  // The numbering keeps its gap: there are seven articles, and one of them is still numbered 8.
  await expect(top(page).getByRole('article')).toHaveCount(7)
  await expect(top(page).getByText('8、其他需要说明的情况')).toBeVisible()
  await button(page, '查看下一篇').click()
  await goBack(page)
  await expect(button(page, '日志模板')).toBeVisible()
  // After the way back the chosen template is forgotten, both on the button and in the query.
  await expect.poll(() => asked.at(-1)!.query).not.toHaveProperty('key')
})
