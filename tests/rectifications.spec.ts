/*
 * Walks through the rectification of shop inspections: a list of records, a record with its
 * problems on tabs, and a sheet in which each problem is answered with text and photos. Answers
 * are kept as drafts on the back end, which is why the list can show progress and a second phone
 * can take over. The tests go from list to record to submission and back, and disturb single calls
 * on the way by holding, refusing or rewriting them. The list opens on 待我整改, and a finished
 * submission leads to 审核结果.
 */
import type { Page } from '@playwright/test'
import { answer, answerSheet } from './answers.ts'
import { button, chooseDays, dayIn, expect, expectPage, goBack, tab, test, toast, top } from './app.ts'
import { pickPhotos } from './photos.ts'

const LIST = '/pages/check-log/shop-rectify/rectify-list/index'
const RECORDS = '/business/shop/rectify/list'
const DRAFTS = '/common/storage/'

/**
 * Records are told from other buttons by the progress in their name. The locator is resolved anew
 * at each use, so it follows filters and tabs.
 */
const rows = (page: Page) => top(page).getByRole('button', { name: /进度:/ })

async function choose(page: Page, filter: string, choice: string) {
  await button(page, filter).click()
  // The match is exact so that a choice can't also hit a longer label that contains it.
  await page.getByRole('radio', { name: choice, exact: true }).click()
}

/**
 * Covers the plain case, with one confirmation. Where a photo has failed, 仍要继续 comes before 确认,
 * and the test has to tap its way through by itself.
 */
async function submit(page: Page) {
  await button(page, '提交').click()
  await page.getByRole('button', { name: '确认' }).click()
}

test('a record is begun, taken up again and submitted; the home tab counts what still waits', async ({
  app,
  page,
}) => {
  await app.open('/pages/tabbar/first/index')
  await page.getByRole('button', { name: '门店整改 5条记录待整改' }).click()
  const record = rows(page).filter({ hasText: '门店自检' }).first()
  await expect(record).toContainText('进度:0/2')
  await record.click()
  await answer(page, '冷藏柜已报修')
  await goBack(page)
  // One of two problems is answered, and the list must show it on return, with the state changed
  // to 整改中.
  await expect(record).toContainText('进度:1/2')
  await expect(record).toContainText('整改中')

  await choose(page, '整改状态', '整改中')
  // Only the record begun above is in progress, so the filter leaves one row, and `record` now
  // finds it there.
  await expect(rows(page)).toHaveCount(1)
  await record.click()
  await tab(page, '食材储').click()
  await answer(page, '已离墙存放')
  await submit(page)
  await expectPage(page, LIST)
  await expect(tab(page, '审核结果')).toHaveAttribute('aria-selected', 'true')
  await expect(record).toContainText('进度:2/2')
  await expect(record).toContainText('待审核')

  await tab(page, '待我整改').click()
  // The filter 整改中 still holds on this tab and its only record has been submitted, hence the empty
  // list, although four records wait without it.
  await expect(top(page).getByText('还没有巡店记录~')).toBeVisible()
  await goBack(page)
  await expect(page.getByRole('button', { name: '门店整改 4条记录待整改' })).toBeVisible()
})

test('an answer given without a network is there when the record is opened again', async ({
  app,
  page,
  context,
}) => {
  await app.open(LIST)
  const record = rows(page).filter({ hasText: '门店自检' })
  await record.click()
  await button(page, '去整改').first().click()
  await answerSheet(page).getByRole('textbox').fill('冷藏柜已报修')
  await context.setOffline(true)
  // Closing the sheet is what stores the answer, so the network has to be gone before this tap and
  // not before the text is typed.
  await answerSheet(page).getByRole('button', { name: '关闭' }).first().click()
  await expect(toast(page)).toHaveText('无法获取数据，请稍后再试')
  await context.setOffline(false)
  // The text is not typed again: what shows up below is what the page kept when storing failed.
  await goBack(page)
  await record.click()
  await expect(top(page).getByText('冷藏柜已报修')).toBeVisible()
})

test('what arrives after the user is back at the list shows there: a photo, and the end of a submission', async ({
  app,
  page,
}) => {
  await app.open(LIST)
  const record = rows(page).filter({ hasText: '门店自检' })
  await record.click()
  const upload = await app.hold('/common/picture/cos/new')
  await button(page, '去整改').first().click()
  await pickPhotos(answerSheet(page))
  await answerSheet(page).getByRole('button', { name: '关闭' }).first().click()
  await goBack(page)
  // A photo that is still on its way does not count as an answer yet. Once it is let go below, the
  // row changes to 1/2 while the list stays open.
  await expect(record).toContainText('进度:0/2')
  upload()
  await expect(record).toContainText('进度:1/2')
  await expect(record).toContainText('整改中')

  await record.click()
  await tab(page, '食材储').click()
  await answer(page, '已离墙存放')
  const submission = await app.hold('/business/shop/rectify/submission')
  // The wait is registered before the tap, as a request sent earlier than the wait would be
  // missed. Awaiting it below makes sure the submission is really under way when the user goes
  // back.
  const sent = page.waitForRequest('**/rectify/submission')
  await submit(page)
  await sent
  // The mask keeps the user from answering meanwhile, but he may go back.
  await expect(page.getByText('提交中')).toBeVisible()
  await page.goBack()
  await expectPage(page, LIST)
  submission()
  // The submission ends when its page has already been left, and still has to bring the list to
  // the results.
  await expect(tab(page, '审核结果')).toHaveAttribute('aria-selected', 'true')
  await expect(record.first()).toContainText('待审核')
})

test('a record opens at once while its photos are on their way, and waits for them', async ({
  app,
  page,
}) => {
  await app.open(LIST)
  const record = rows(page).filter({ hasText: '门店自检' })
  await record.click()
  const arrive = await app.hold('/common/picture/cos/new')
  await button(page, '去整改').first().click()
  await pickPhotos(answerSheet(page), 2)
  await answerSheet(page).getByRole('button', { name: '关闭' }).first().click()
  await goBack(page)
  await record.click()
  await button(page, '去整改').first().click()
  // Both photos are in the reopened sheet although neither upload has ended, so the record opens
  // without waiting for them.
  await expect(answerSheet(page).getByRole('button', { name: '查看图片' })).toHaveCount(2)
  arrive()
  await expect(answerSheet(page).getByText('上传成功')).toHaveCount(2)
  await answerSheet(page).getByRole('button', { name: '保存' }).click()
  // Saving right after the uploads end turns the problem into an answered one, which shows that
  // the reopened sheet got their results.
  await expect(button(page, '已整改')).toBeVisible()
})

test('of two phones with one account, each keeps the other’s answers', async ({ app, page, context }) => {
  await app.open(LIST)
  // A page in the same context shares cookies and storage, so both phones use one account.
  const other = await context.newPage()
  await other.goto('/#' + LIST)
  // Both open the record before either answers. Each therefore starts without the other's answer,
  // and storing its own copy as it stands would wipe that answer out.
  for (const phone of [page, other]) await rows(phone).filter({ hasText: '门店自检' }).click()
  await answer(page, '冷藏柜已报修')
  await tab(other, '食材储').click()
  await answer(other, '已离墙存放')
  // This phone has given one answer itself, so 2/2 means that it took in the other one while
  // storing its own.
  await expect(top(other).getByText('2/2').first()).toBeVisible()
  // or() can match the named tab as well as the first one, and first() then settles on the one
  // that comes earlier in the page.
  await tab(other, '设施设').or(top(other).getByRole('tab').first()).first().click()
  await expect(top(other).getByText('冷藏柜已报修')).toBeVisible()
})

// The last entry is the button that should be offered. Where it is undefined, the test expects
// none, so a record with status 10 can't be answered at all.
for (const [state, verifiedStatus, offered] of [
  ['returned since it was begun wants new answers', '11', '去整改'],
  ['under review takes none', '10', undefined],
])
  test(`a record that is ${state}, whatever its draft says`, async ({ app, page }) => {
    await app.open(LIST)
    await rows(page).filter({ hasText: '门店自检' }).click()
    await answer(page, '冷藏柜已报修')
    const address = page.url()
    await goBack(page)
    // Watched only from here on, so that the one removal counted below comes from opening the
    // record in its new state.
    const removed = app.watch(DRAFTS + 'del/self-check')
    const record = { gradeProblemCount: 2, shopName: '滨江第一中学食堂', verifiedStatus }
    await app.answer('/business/shop/rectify/detail', { code: 200, data: record })
    await page.goto(address)
    // The zero counts below would also pass on a page that is still empty, so the record has to be
    // on show first.
    await expect(top(page).getByText('得分:').first()).toBeVisible()
    await expect(top(page).getByText('冷藏柜已报修')).toHaveCount(0)
    await expect(button(page, '已整改')).toHaveCount(0)
    await expect(button(page, '去整改')).toHaveCount(offered ? 1 : 0)
    await expect.poll(() => removed.length).toBe(1)
  })

test('a returned record shows what the reviewer says, and is answered again', async ({ app, page }) => {
  await app.open(LIST)
  await rows(page).filter({ hasText: '重新整改' }).last().click()
  await button(page, '审批回复').first().click()
  const reply = page.getByRole('dialog', { name: '审批回复' })
  // The reviewer's reply has to be closed before the problems can be answered; both then go
  // through the button 重新整改 instead of 去整改.
  await expect(reply).toContainText('请近距离重新拍摄')
  await reply.getByRole('button', { name: '关闭' }).click()
  await answer(page, '已重新拍摄地面', '重新整改')
  await answer(page, '已重新拍摄排烟罩', '重新整改')
  await submit(page)
  await expectPage(page, LIST)
  await expect(rows(page).filter({ hasText: '待审核' })).toHaveCount(3)
})

test('a submission whose reply got lost leads back to its result', async ({ app, page }) => {
  await app.open(LIST)
  const record = rows(page).filter({ hasText: '门店自检' })
  await record.click()
  await answer(page, '冷藏柜已报修')
  await tab(page, '食材储').click()
  await answer(page, '已离墙存放')
  // The record does reach its reviewed state, only the page never hears of it. It must find that
  // out and end as after a normal submission, not offer to submit again.
  await app.loseReply('/business/shop/rectify/submission')
  await submit(page)
  await expect(toast(page)).toHaveText('整改报告已提交')
  await expectPage(page, LIST)
  await expect(record.first()).toContainText('待审核')
})

test('a photo that failed is left out of a submission if the user says so', async ({ app, page }) => {
  const sent = app.watch('/business/shop/rectify/submission')
  await app.open(LIST)
  await rows(page).filter({ hasText: '门店自检' }).click()
  await answer(page, '冷藏柜已报修')
  // Set after the first answer is in, so that its photo is already uploaded and just the one added
  // below fails.
  await app.answer('/common/picture/cos/new', { status: 500 })
  await button(page, '已整改').click()
  await pickPhotos(answerSheet(page))
  await answerSheet(page).getByText('点击重试').waitFor()
  await answerSheet(page).getByRole('button', { name: '关闭' }).click()
  // Lifts the failure before the next problem is answered, so that its uploads go through again.
  await page.unrouteAll()
  await tab(page, '食材储').click()
  await answer(page, '已离墙存放')
  await button(page, '提交').click()
  // Two questions follow each other here: first whether to go on without the failed photo, then
  // the usual confirmation.
  await page.getByRole('button', { name: '仍要继续' }).click()
  await page.getByRole('button', { name: '确认' }).click()
  await expectPage(page, LIST)
  expect(sent[0].json.rectifyTableTopicList[0].rectifiedImgs.split(',')).toHaveLength(1)
})

test('a problem whose only photo failed still has to be put right', async ({ app, page }) => {
  await app.answer('/common/picture/cos/new', { status: 500 })
  await app.open(LIST)
  await rows(page).filter({ hasText: '门店自检' }).first().click()
  await button(page, '去整改').click()
  await pickPhotos(answerSheet(page))
  await answerSheet(page).getByText('点击重试').waitFor()
  await answerSheet(page).getByRole('button', { name: '保存' }).click()
  // A failed photo is treated like none: saving is refused, and after the sheet is closed the
  // problem is still open.
  await expect(toast(page)).toHaveText('请上传整改图片')
  await answerSheet(page).getByRole('button', { name: '关闭' }).click()
  await expect(button(page, '去整改')).toBeVisible()
})

test('records are filtered by state, kind and days, each tab with its own state', async ({ app, page }) => {
  const asked = app.watch(RECORDS)
  await app.open(LIST)
  await expect(rows(page)).toHaveCount(5)
  // The whole query is compared, so a filter sent without having been chosen would show up here.
  // The first read asks for page 1 with ten records.
  expect(asked[0].query).toEqual({ status: '1', shopId: '1', current: '1', size: '10' })

  await choose(page, '整改状态', '重新整改')
  await expect(rows(page)).toHaveCount(2)
  await choose(page, '巡查类型', '视频巡检')
  await expect(rows(page)).toHaveCount(1)
  // Filters add up: the kind 21 joins the state 11 chosen before, and the last call carries both.
  expect(asked.at(-1)!.query).toMatchObject({ verifiedStatus: '11', checkType: '21' })

  await tab(page, '审核结果').click()
  // Rows of the other tab must have arrived before its call is looked at; otherwise at(-1) could
  // still be the call of the first tab.
  await expect(rows(page).first()).toContainText('个检查项')
  expect(asked.at(-1)!.query).toMatchObject({ status: '2', checkType: '21' })
  // The kind goes along to the other tab, but the state belongs to the tab on which it was chosen.
  expect(asked.at(-1)!.query).not.toHaveProperty('verifiedStatus')
  // The button now bears the chosen kind as its name, so it is found by that and no longer by
  // 巡查类型.
  await choose(page, '视频巡检', '重置')
  await button(page, '巡店时间').click()
  const today = dayIn(0)
  // The calendar is given days with dashes, while the query carries them with dots.
  const days = today.replaceAll('-', '.')
  await chooseDays(page, today, today)
  await expect(top(page).getByText('还没有巡店记录~')).toBeVisible()
  expect(asked.at(-1)!.query).toMatchObject({ beginTime: days, endTime: days })
})

test('without readable drafts the list comes without marks; a refused list says so and comes at the next try', async ({
  app,
  page,
}) => {
  await app.answer(DRAFTS + 'get', { code: 500, msg: '草稿服务维护中' })
  await app.open(LIST)
  // Drafts only add marks to the rows, so failing to read them must not cost the list itself.
  await expect(rows(page)).toHaveCount(5)

  await app.answer(RECORDS, { code: 500, message: '系统繁忙' })
  await tab(page, '审核结果').click()
  await expect(toast(page)).toHaveText('获取整改列表失败')
  // Rows of the tab before must not stay under the heading of a tab that couldn't be read.
  await expect(rows(page)).toHaveCount(0)
  await page.unrouteAll()
  await button(page, '点击重试').click()
  await expect(rows(page)).toHaveCount(10)
})

test('a record that a colleague has submitted meanwhile is no longer in progress', async ({ app, page }) => {
  await app.open(LIST)
  await rows(page).filter({ hasText: '门店自检' }).click()
  await answer(page, '冷藏柜已报修')
  await tab(page, '食材储').click()
  await answer(page, '已离墙存放')
  const removed = app.watch(DRAFTS + 'del/self-check')
  // This refusal stands for the rest of the test. What differs between the two attempts is only
  // what the detail call says about the record.
  await app.answer('/business/shop/rectify/submission', { code: 500, msg: '该整改记录已提交' })

  // As long as it waits for answers, a refusal changes nothing.
  await submit(page)
  await expect(toast(page)).toHaveText('该整改记录已提交')
  await expect(button(page, '提交')).toBeEnabled()
  expect(removed).toHaveLength(0)

  // With status 10 the record is already under review. After the same refusal the page reads it
  // again, gives up the draft and goes to the results, where before it stayed and kept the draft.
  await app.answer('/business/shop/rectify/detail', { code: 200, data: { verifiedStatus: '10' } })
  await submit(page)
  await expectPage(page, LIST)
  await expect(tab(page, '审核结果')).toHaveAttribute('aria-selected', 'true')
  expect(removed).toHaveLength(1)
})

test('an answered problem that the supervisor drops stays away, and the other answer is submitted', async ({
  app,
  page,
}) => {
  const sent = app.watch('/business/shop/rectify/submission')
  const progress = top(page).locator('.progress')
  await app.open(LIST)
  await rows(page).filter({ hasText: '门店自检' }).first().click()
  await answer(page, '冷藏柜已报修')
  await tab(page, '食材储').click()
  await answer(page, '已离墙存放')
  await expect(progress).toHaveText('整改进度：2/2')

  // Lets the real reply through and replaces only the given fields of its data. The new fields are
  // spread last, since the original values would win otherwise.
  const change = (path: string, data: object) =>
    page.route(`**/api/business/${path}**`, async (route) => {
      const reply = await (await route.fetch()).json()
      await route.fulfill({ json: { ...reply, data: { ...reply.data, ...data } } })
    })
  // Empties the one group of problems whose address ends in 11, and lowers the record's count from
  // 2 to 1 to match. Both must change together for the figures to agree.
  await change('rectify/table/topic/page/*/11', { records: [] })
  await change('shop/rectify/detail/', { gradeProblemCount: 1 })
  await submit(page)
  await page.getByRole('button', { name: '确认' }).click()
  // The first attempt notices the change and sends the user back to the record, now at 1/1. Only
  // the second attempt completes, with the remaining answer alone.
  await expect(progress).toHaveText('整改进度：1/1')
  await submit(page)
  await expectPage(page, LIST)
  expect(sent.at(-1)!.json.rectifyTableTopicList).toMatchObject([{ rectifiedRemarks: '已离墙存放' }])
})

test('the sheet of an answer stays where it is while a long text is typed', async ({ app, page }) => {
  // On a screen this small the sheet is taller than its space, so there is something to scroll.
  await page.setViewportSize({ width: 375, height: 667 })
  await app.open(LIST)
  await rows(page).first().click()
  await top(page).getByRole('button', { name: '去整改' }).first().click()
  await pickPhotos(answerSheet(page), 3)
  const text = answerSheet(page).getByRole('textbox')
  // Seven characters repeated 22 times make 154, enough for several lines.
  await text.fill('冷藏柜已报修，'.repeat(22))
  const scroller = answerSheet(page).locator('.content').first()
  // The browser cuts 9999 down to the largest possible offset. The assignment itself yields 9999,
  // which is truthy, so && goes on to return the offset really reached.
  const end = await scroller.evaluate((content) => (content.scrollTop = 9999) && content.scrollTop)
  expect(end).toBeGreaterThan(20)
  await text.press('a')
  // One more key must leave the offset alone; a field that is measured anew on typing can make its
  // container jump.
  expect(await scroller.evaluate((content) => content.scrollTop)).toBe(end)
})

test('every tap on a tab brings the next page of its problems', async ({ app, page }) => {
  const problems = '/business/rectify/table/topic/page'
  // Every call gets the same ten records, numbered 0 to 9, and says it is page 1 of 3. The order
  // of pages is read from the queries, not from the names.
  const records = Array.from({ length: 10 }, (_, i) => ({ tableTopicId: i, tableTopicName: `第${i}项` }))
  await app.answer(problems, { code: 200, data: { records, current: 1, pages: 3 } })
  const asked = app.watch(problems)
  await app.open(LIST)
  await rows(page).filter({ hasText: '门店自检' }).click()
  // Opening the record asks for page 1 of the first tab, and a tap on that tab for its page 2. The
  // first tap on the second tab starts at 1 again, the next one brings 2, so each tab counts for
  // itself.
  for (const [place, pages] of [
    [0, ['1', '2']],
    [1, ['1', '2', '1']],
    [1, ['1', '2', '1', '2']],
  ] as const) {
    // Waits until the list in view is filled before tapping on; copies in hidden tabs are left
    // out.
    await expect(top(page).getByText('第9项').filter({ visible: true })).toHaveCount(1)
    await top(page).getByRole('tab').nth(place).click()
    await expect.poll(() => asked.map(({ query }) => query.current)).toEqual(pages)
  }
})

test('a record that asks for nothing any more leaves the list', async ({ app, page }) => {
  await app.open(LIST)
  await expect(rows(page)).toHaveCount(5)
  // The call succeeds but brings no record. That is a case with its own dialog, so no error toast
  // may appear beside it.
  await app.answer('/business/shop/rectify/detail', { code: 200, data: null })
  await rows(page).first().click()
  await page.getByText('当前巡检分值已被修改，暂无需整改').waitFor()
  await expect(toast(page)).toHaveCount(0)
  // Watching begins after the first reading of the list, so the single call counted below is the
  // one made on return.
  const asked = app.watch(RECORDS)
  await page.getByRole('button', { name: '确认' }).click()
  await expectPage(page, LIST)
  await expect.poll(() => asked.length).toBe(1)
})

test('advice and the rules behind penalties stand on the current pages, tickets on their older copies', async ({
  app,
  page,
}) => {
  await app.open(LIST)
  await expect(rows(page).first()).toContainText('考评建议')
  await rows(page).first().click()
  await button(page, '考评建议').click()
  const advice = page.getByRole('dialog', { name: '检查考评' })
  await expect(advice).toContainText('整体较上次有改善')
  await expect(advice.getByRole('button', { name: '查看图片' })).toHaveCount(2)
  await advice.getByRole('button', { name: '关闭' }).click()
  await button(page, '考核条例').click()
  const rule = page.getByRole('dialog', { name: '考评条例详情' })
  // The text of a row runs its cells together: 150.002分 is the first time, 50.00 and 2分;
  // 3500.0010分 is the third time, 500.00 and 10分.
  await expect(rule.getByRole('row')).toHaveText([
    '次数处罚金额扣分',
    '150.002分',
    '2200.005分',
    '3500.0010分',
  ])
  await expect(top(page).getByText('罚单说明')).toHaveCount(0)

  // The same list under its older address, where the advice is missing and penalties are explained
  // by a ticket on the record.
  await app.open(LIST.replace('check-log', 'shop-check'))
  await expectPage(page, /shop-check/)
  await expect(rows(page).first()).not.toContainText('考评建议')
  await button(page, '巡查类型').click()
  await expect(page.getByRole('radio')).toHaveText(['督导巡店', '视频巡检', '任务巡店', '重置'])
  // A choice has to be made to close the sheet, and 重置 leaves the list unfiltered.
  await page.getByRole('radio', { name: '重置' }).click()
  await rows(page).first().click()
  await expectPage(page, /shop-check.*rectify-detail/)
  await expect(top(page).getByText('罚单说明：首次发现')).toBeVisible()
  await expect(button(page, '考核条例')).toHaveCount(0)
})
