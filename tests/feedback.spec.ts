/*
 * Plays through the handling of complaints, advice and praise: answering, correcting, ignoring,
 * publishing, filtering, and stepping from one record to the next. Much of it is about one reply
 * being stored once, even if an answer gets lost, comes late or a colleague is faster. For that,
 * app.watch records what the page sends, while other helpers refuse, hold or lose a reply. These
 * must be set after the steps that need the usual replies and before the tap they are meant for;
 * page.unrouteAll ends them. The last tests check the figures of the centre and their retries.
 */
import type { Page } from '@playwright/test'
import { button, chooseDays, dialog, expect, expectPage, tab, test, toast, top } from './app.ts'
import { pickPhotos } from './photos.ts'

const CENTRE = '/pages/food-safety/complaint/complaint-record/index'
/**
 * Complaints and advice have detail pages of their own, and the pattern fits both complaint-detail
 * and advice-detail.
 */
const DETAIL = /complaint\/[a-z]+-detail/
const list = '/complain/log/shopId'

const card = (page: Page, text: string) => top(page).locator('article').filter({ hasText: text })
const send = (page: Page) => page.getByRole('button', { name: '提交', exact: true })
/** Opens a record, which may stand on a further page of the list. */
async function openCard(page: Page, text: string) {
  // Each round scrolls to the last card, which makes the list load further, and then looks for the
  // text. The count doesn't wait by itself, so a miss has to fail for toPass to begin another
  // round.
  await expect(async () => {
    await top(page).locator('article').last().scrollIntoViewIfNeeded()
    expect(await card(page, text).count()).toBe(1)
  }).toPass()
  await card(page, text).click()
  await expectPage(page, DETAIL)
}

test('an overdue complaint is answered from the home tab’s way in, also after a refusal', async ({
  app,
  page,
}) => {
  const sent = app.watch('/complain/log/handle')
  await app.open('/pages/tabbar/first/index')
  await top(page).getByRole('button', { name: '2条超时待处理' }).click()
  await expect(tab(page, '去处理')).toHaveAttribute('aria-selected', 'true')
  const complaint = card(page, '餐盘边上有没洗干净的油渍')
  // These are the 2 that the home tab announced, so both places must count the same complaints.
  await expect(top(page).locator('article')).toHaveCount(2)

  await complaint.getByRole('button', { name: '快捷回复' }).click()
  await dialog(page, '快捷回复').getByText('好的，我们马上核实').click()
  await dialog(page, '快捷回复').getByText('非常抱歉，我们马上改进').click()
  // The refusal is set after the text was put together, and the dialog has to keep that text for
  // the second try.
  await app.answer('/complain/log/handle', { code: 500, message: '系统繁忙' })
  await send(page).click()
  await expect(toast(page)).toHaveText('系统繁忙')
  await page.unrouteAll()
  await send(page).click()
  await expect(toast(page)).toHaveText('回复成功，等待审核')
  // An answered complaint leaves this tab, and the count falls from 2 to 1 without a reload by the
  // user.
  await expect(complaint).toHaveCount(0)
  await expect(tab(page, '全部·1')).toBeVisible()

  // After the refusal, the second try is still sent as a first reply.
  expect(sent.map(({ path }) => path)).toEqual(['/complain/log/handle', '/complain/log/handle'])
  // The two ready-made sentences are joined by a comma in the order they were tapped. For the
  // photos of the complaint only their number, 4, is compared.
  expect(sent[1].json).toMatchObject({
    handleContent: '好的，我们马上核实,非常抱歉，我们马上改进',
    complaintContent: '餐盘边上有没洗干净的油渍，已经是这周第二次发现了。',
    cImgs: { length: 4 },
  })
})

test('a complaint is answered with photos; its row follows in its old place', async ({ app, page }) => {
  const sent = app.watch('/complain/log/handle')
  await app.open(`${CENTRE}?type=0`)
  await card(page, '中午的青菜太咸了').getByRole('button', { name: '去处理' }).click()
  await expect(top(page)).toContainText('问题反馈详情')
  // With the uploads held, sending has to be turned down, since the reply would go out without the
  // addresses of its photos.
  const arrive = await app.hold('/common/picture/cos')
  await pickPhotos(top(page), 2)
  await top(page).getByText('感谢您的反馈，我们尽快处理').click()
  await send(page).click()
  await expect(toast(page)).toHaveText('图片上传中，请稍后')
  arrive()
  await expect(top(page).getByText('上传成功')).toHaveCount(2)
  // The third photo fails for good. It doesn't block the reply, but the user has to confirm that
  // it goes out without it.
  await app.answer('/common/picture/cos', { status: 500 })
  await pickPhotos(top(page))
  await top(page).getByText('点击重试').waitFor()
  // The second tap of the double click must not start a second sending, which the single entry in
  // sent proves.
  await send(page).dblclick()
  await page.getByRole('button', { name: '仍要继续' }).click()
  await expect(top(page).getByText('待审核')).toBeVisible()
  await expect(send(page)).toBeHidden()
  expect(sent).toHaveLength(1)
  // The addresses travel as one text with commas between them, and each contains the name of the
  // store.
  const [key, other] = sent[0].json.handleImage.split(',')
  expect([key, other]).toEqual(
    Array(2).fill(expect.stringMatching(/complaint_reply\/滨江第一中学食堂\/.+\.jpeg$/)),
  )

  await page.goBack()
  // The row is brought up to date where it stands. Had the list been loaded anew or sorted again,
  // it might no longer be the first.
  await expect(top(page).locator('article').first()).toContainText(
    /中午的青菜太咸了.*暂无评分.*待审核.*已回复/,
  )
  await expect(card(page, '中午的青菜太咸了').getByRole('button', { name: '去处理' })).toHaveCount(0)
})

test('a reply that was stored though its answer got lost isn’t sent again', async ({ app, page }) => {
  const sent = app.watch('/complain/log/handle')
  await app.open(`${CENTRE}?type=0`)
  await card(page, '中午的青菜太咸了').getByRole('button', { name: '快捷回复' }).click()
  await dialog(page, '快捷回复').getByText('好的，我们马上核实').click()
  await app.loseReply('/complain/log/handle')
  await send(page).click()
  // The message differs from that of a plain success: the page looked the record up, found its own
  // text there and counts it as saved.
  await expect(toast(page)).toHaveText('保存成功')
  expect(sent).toHaveLength(1)
})

test('a colleague’s answer is not written over, and counts follow an answer in the detail', async ({
  app,
  page,
}) => {
  await app.open(`${CENTRE}?type=0`)
  await tab(page, '去处理').click()
  const all = tab(page, /^全部·/)
  // The tab reads 全部·N, so the part after the dot is the number of open complaints; it is compared
  // with N - 1 at the end.
  const before = Number((await all.innerText()).split('·')[1])
  // Either complaint will do, and first is needed because a click on a locator that fits two cards
  // fails.
  await card(page, '排队').or(card(page, '收银机多扣')).first().click()
  await top(page).getByRole('textbox').fill('已退还多扣的款项。')
  const log = { logId: 4109, complaintCategory: 1, handleStatus: 0, examineStatus: '', replyStatus: 0 }
  const other = { ...log, handleContent: '请到二楼窗口退款', handleTime: '2027-01-01 08:00:00' }
  // The detail page has loaded by now, so the different answer appears just when the record is
  // looked up again before sending.
  await app.answer('/complain/log/shop/log/info', { code: 200, data: other })
  await send(page).click()
  await expect(dialog(page, '这条记录刚被修改过')).toBeVisible()
  await dialog(page, '这条记录刚被修改过').getByRole('button', { name: '取消' }).click()
  // Cancelling must not cost the user the text he has typed.
  await expect(top(page).getByRole('textbox')).toHaveValue('已退还多扣的款项。')

  // The usual reply shows the record still unanswered, as it was when the page opened, so this
  // time nothing is asked.
  await page.unrouteAll()
  await send(page).click()
  await expect(top(page).getByText('待审核')).toBeVisible()
  await page.goBack()
  await expect(tab(page, `全部·${before - 1}`)).toBeVisible()
})

// Both send the same words, so equal text alone can't prove that a stored reply is one's own. The
// second user has to be asked, and is refused by the server if he goes on.
test('of two people with the same ready-made answer, the second one is asked before his goes out, too', async ({
  app,
  page,
}) => {
  const sent = app.watch('/complain/log/handle')
  const address = `${CENTRE}?type=0`
  await app.open(address)
  const colleague = await app.colleague(address, 'zhoumin')
  // Both open the record before either of them answers, so each starts from the same unanswered
  // state.
  for (const phone of [page, colleague]) {
    await openCard(phone, '中午的青菜太咸了')
    await top(phone).getByText('好的，我们马上核实').click()
  }
  await pickPhotos(top(page))
  await expect(top(page).getByText('上传成功')).toBeVisible()
  await send(colleague).click()
  await expect(top(colleague).getByText('待审核')).toBeVisible()

  await send(page).click()
  await dialog(page, '这条记录刚被修改过').getByRole('button', { name: '取消' }).click()
  await expect(top(page).getByText('已被他人修改')).toBeVisible()
  await expect(top(page).getByText('上传成功')).toBeVisible()
  // This stays empty although the colleague has sent his reply: only requests of the first page
  // are watched, and that one stopped at the question.
  expect(sent).toHaveLength(0)
  await send(page).click()
  await dialog(page, '这条记录刚被修改过').getByRole('button', { name: '继续保存' }).click()
  await expect(toast(page)).toHaveText('该反馈已有人处理，请刷新后查看')
})

test('a reply that arrives only after the user has given up waiting isn’t sent again', async ({
  app,
  page,
}) => {
  await app.open(`${CENTRE}?type=0`)
  await openCard(page, '中午的青菜太咸了')
  await top(page).getByText('好的，我们马上核实').click()
  // Unlike a lost reply, this one is not stored yet when the page gives up, so looking it up at
  // that moment finds nothing.
  const arrive = await app.delay('/complain/log/handle')
  await send(page).click()
  await expect(toast(page)).toHaveText('没有收到回复，请稍后再试')
  await arrive()
  // Watching begins after the first sending, so zero here means that the second tap found the late
  // reply and sent nothing.
  const sent = app.watch('/complain/log/handle')
  await send(page).click()
  await expect(toast(page)).toHaveText('回复成功')
  expect(sent).toHaveLength(0)
})

test('advice that has a reply already is answered like any other', async ({ app, page }) => {
  const sent = app.watch('/complain/log/handle')
  // The status says unanswered though there is a text. The status decides, so the reply goes out
  // as a first one and not by the path for corrections.
  const log = {
    logId: 1,
    complaintCategory: 2,
    handleStatus: 0,
    handleContent: '谢谢',
    handleTime: '2026-12-01',
  }
  await app.answer('/complain/log/shop/log/info', { code: 200, data: log })
  await app.open(
    `/pages/food-safety/complaint/advice-detail/index?query=${encodeURIComponent('{"logId":1}')}`,
  )
  await expect(top(page).getByRole('textbox')).toHaveValue('谢谢')
  await send(page).click()
  await expect.poll(() => sent.map(({ path }) => path)).toEqual(['/complain/log/handle'])
})

test('a rejected reply is corrected with its text and photos', async ({ app, page }) => {
  const sent = app.watch('/complain/log/handle')
  await app.open(`${CENTRE}?type=0`)
  await openCard(page, '面条里发现一根头发')
  await expect(top(page).getByText('驳回')).toBeVisible()
  // A rejected reply can be read but not sent until 修改 opens it, which also fills in its old text
  // and photos.
  await expect(send(page)).toBeHidden()
  await button(page, '修改').click()
  await expect(top(page).getByText('驳回')).toBeHidden()
  const text = top(page).getByRole('textbox')
  await expect(text).toHaveValue(/^已与当班厨师沟通/)
  await expect(top(page).getByText('上传成功')).toHaveCount(2)
  await text.fill('已经全员配发并佩戴工作帽。')
  await send(page).click()
  await expect(top(page).getByText('待审核')).toBeVisible()
  // A correction has its own path. The two photos keep the addresses they had, since nothing is
  // uploaded anew.
  expect(sent[0].path).toBe('/complain/log/handle/ask')
  expect(sent[0].json).toMatchObject({
    handleContent: '已经全员配发并佩戴工作帽。',
    handleImage: '/demo/room/整改后1.svg,/demo/room/整改后2.svg',
    replyList: { length: 1 },
  })
  await expect(top(page).locator('article')).toHaveCount(2)
})

test('a finished complaint is withdrawn and published; a refusal changes nothing', async ({ app, page }) => {
  const asked = app.watch('/complain/log/isPublicize')
  await app.open(CENTRE)
  await tab(page, '记录').click()
  await tab(page, '反馈').click()
  await openCard(page, '空调太冷')
  await expect(top(page).getByText('用户评价')).toBeVisible()
  const published = top(page).getByRole('switch', { name: '是否公示' })
  await expect(published).toBeChecked()
  await published.click()
  await expect(published).not.toBeChecked()
  // Going back checks that the row in the list has followed the switch, not only the detail page.
  await page.goBack()
  await expect(card(page, '空调太冷')).not.toContainText('已公示')

  await openCard(page, '空调太冷')
  await app.answer('/complain/log/isPublicize', { code: 500, message: '暂不能公示' })
  await published.click()
  await expect(toast(page)).toHaveText('暂不能公示')
  // The switch must show what is stored, so after the refusal it stands at off again and the next
  // tap asks for 1 once more.
  await expect(published).not.toBeChecked()
  await page.unrouteAll()
  await published.click()
  await expect(published).toBeChecked()
  await page.goBack()
  await expect(card(page, '空调太冷')).toContainText('已公示')
  // The three are the withdrawal, the refused try and the one that succeeded.
  expect(asked.map(({ query }) => query.isPublicize)).toEqual(['0', '1', '1'])
})

test('advice that a colleague has ignored no longer waits', async ({ app, page }) => {
  const address = `${CENTRE}?type=0&complaintCategory=2`
  await app.open(address)
  const ignore = card(page, '建议晚餐增加粗粮').getByRole('button', { name: '忽略' })
  // The list has to be loaded before the colleague acts; otherwise the advice would already be
  // gone from it and couldn't be tapped.
  await expect(ignore).toBeVisible()
  const colleague = await app.colleague(address, 'zhoumin')
  await card(colleague, '建议晚餐增加粗粮').getByRole('button', { name: '忽略' }).click()
  await expect(toast(colleague)).toHaveText('已忽略')
  await ignore.click()
  await expect(toast(page)).toHaveText('该反馈已有人处理，请刷新后查看')
  // The refusal also tells the page that its row is out of date, so the button goes away without a
  // reload.
  await expect(ignore).toHaveCount(0)
})

test('advice is ignored, praise answered and published', async ({ app, page }) => {
  await app.open(`${CENTRE}?type=0&complaintCategory=2`)
  await expect(tab(page, '建议')).toHaveAttribute('aria-selected', 'true')
  await card(page, '建议晚餐增加粗粮').getByRole('button', { name: '忽略' }).click()
  await expect(toast(page)).toHaveText('已忽略')
  await expect(card(page, '建议晚餐增加粗粮')).toHaveCount(0)
  // Ignored advice counts as dealt with, so the number on the tab falls along with the list.
  await expect(tab(page, '建议·1')).toBeVisible()

  await tab(page, '好评').click()
  await card(page, '红烧肉软烂入味').click()
  await expect(top(page).getByText('好评人：')).toBeVisible()
  await top(page).getByText('感谢您的认可，欢迎常来').click()
  await send(page).click()
  const published = top(page).getByRole('switch', { name: '是否公示' })
  await expect(published).not.toBeChecked()
  await published.click()
  await expect(toast(page)).toHaveText('公示成功')
  await page.goBack()
  await expect(card(page, '红烧肉软烂入味')).toContainText('已公示')
})

test('the way through the list begins at the record, whatever its row', async ({ app, page }) => {
  await app.open(CENTRE)
  await tab(page, '去处理').click()
  // The buttons also lead to feedback whose reply is in review, which the list doesn't show.
  await openCard(page, '可以在出口处多放一个餐具回收架')
  await expect(top(page).getByText('建议对象')).toBeVisible()
  // The record is held back so that the time between the tap and the next record lasts long enough
  // to see the button disabled.
  const answer = await app.hold('/complain/log/shop/log/info')
  await button(page, '上一条').click()
  // A second tap would skip feedback that wasn't shown yet.
  await expect(button(page, '上一条')).toBeDisabled()
  answer()
  await expect(top(page).getByText('上次反馈的汤还是凉的')).toBeVisible()
  await button(page, '下一条').click()
  await expect(top(page).getByText('可以在出口处多放一个餐具回收架')).toBeVisible()
  await button(page, '下一条').click()
  await expect(toast(page)).toHaveText('已经最后一条了')
})

test('after a lost answer the way goes on from the same record', async ({ app, page }) => {
  await app.open(`${CENTRE}?type=0`)
  const opened = app.watch('/complain/log/shop/log/info')
  // A record is looked up again around a reply, so requests outnumber records. The Set keeps each
  // logId once, and its size tells how many different ones were opened.
  const ids = () => [...new Set(opened.map(({ query }) => query.logId))]
  await openCard(page, '中午的青菜太咸了')
  await button(page, '下一条').click()
  await expect.poll(() => ids().length).toBe(2)
  await top(page).getByRole('textbox').fill('马上处理')
  await app.loseReply('/complain/log/handle')
  await send(page).click()
  await expect(toast(page)).toHaveText('保存成功')
  await expect(button(page, '下一条')).toBeEnabled()
  await button(page, '下一条').click()
  // A third id proves that the way went forward. Losing its place would lead to one of the two ids
  // already counted.
  await expect.poll(() => ids().length).toBe(3)
})

test('a refused list of the way is asked for again', async ({ app, page }) => {
  await app.answer(list, { code: 500, msg: '系统繁忙' })
  // The address carries the record and its place in the list, together with the filter the list
  // was opened with.
  const pointer = { index: 0, logId: 4100, shopId: 1, complaintCategory: 1, handleStatus: 0 }
  const query = encodeURIComponent(JSON.stringify(pointer))
  const asked = app.watch(list)
  await app.open(`/pages/food-safety/complaint/complaint-detail/index?query=${query}`)
  await expect(toast(page)).toHaveText('系统繁忙')
  await page.unrouteAll()
  // Waiting starts before the tap, because a response that came in between would be missed.
  const reply = page.waitForResponse(`**${list}?*`)
  await button(page, '上一条').click()
  await reply
  // Only with the list loaded can the page know that index 0 has nothing before it.
  await button(page, '上一条').click()
  await expect(toast(page)).toHaveText('已经是第一条了')
  // The way asks for the whole list in one page of 9999, with the filter from the address, and
  // doesn't load it in steps of 10 like the centre.
  expect(asked.at(-1)!.query).toEqual({
    current: '1',
    size: '9999',
    shopId: '1',
    handleStatus: '0',
    complaintCategory: '1',
  })
})

test('filters count when they are applied, and a list’s tab drops them', async ({ app, page }) => {
  const asked = app.watch(list)
  await app.open(`${CENTRE}?type=1`)
  // These fields are in each list request below; what a filter adds or drops is spread over them.
  const all = { shopId: '1', handleStatus: '0', isAppHandle: '1', current: '1', size: '10' }
  const filters = dialog(page, '筛选条件')
  await button(page, '筛选').click()
  await expect(filters.getByRole('radio', { name: '超时' })).toBeChecked()
  await expect.poll(() => asked.at(-1)?.query).toEqual({ ...all, overtimeStatus: '1' })
  await filters.getByRole('radio', { name: '超时' }).click()
  await filters.getByRole('radio', { name: '现场反馈' }).click()
  await filters.getByPlaceholder('请输入反馈类型').fill('服务')
  await filters.getByRole('button', { name: '关闭' }).click()
  // Closing the dialog throws the choices away, so no second request goes out, and they must be
  // gone when it opens again.
  expect(asked).toHaveLength(1)

  await button(page, '筛选').click()
  await expect(filters.getByRole('radio', { name: '现场反馈' })).not.toBeChecked()
  await filters.getByPlaceholder('请输入反馈类型').fill('服务')
  await filters.getByText('开始时间').click()
  await chooseDays(page, '2026-11-02', '2026-11-05')
  const days = { complaintBeginTime: '2026-11-02', complaintEndTime: '2026-11-05' }
  // The chosen days apply at once and take the typed type along, without a tap on 提交. The filter
  // for overdue ones from the address is kept.
  await expect
    .poll(() => asked.at(-1)!.query)
    .toEqual({ ...all, ...days, overtimeStatus: '1', feedbackId: '服务' })
  await filters.getByRole('button', { name: '关闭' }).click()
  await expect(top(page).getByText('暂无数据')).toBeVisible()

  await tab(page, '建议').click()
  await expect
    .poll(() => asked.at(-1)!.query)
    .toEqual({ ...all, ...days, overtimeStatus: '1', complaintCategory: '2' })
  // The counts are filtered by type, the list of advice isn't: advice has no types.
  const counted = app.watch('/complain/log/complaint/num')
  await button(page, '筛选').click()
  await filters.getByRole('button', { name: '提交' }).click()
  // There is one count for each of three requests, and all of them carry the type.
  await expect.poll(() => counted.map(({ query }) => query.feedbackId)).toEqual(Array(3).fill('服务'))
  expect(asked.at(-1)!.query).not.toHaveProperty('feedbackId')
  await tab(page, '去处理').click()
  // Going to another list drops the days and the overdue filter but not the category, which stays
  // with advice.
  await expect.poll(() => asked.at(-1)!.query).toEqual({ ...all, complaintCategory: '2' })
  await expect(top(page).locator('article')).toHaveCount(2)
})

test('figures follow the period and the category; a refused part can be asked for again', async ({
  app,
  page,
}) => {
  // The page and the days worked out below read the same clock, so a run over midnight can't make
  // them differ. Timers go on as usual.
  await page.clock.setFixedTime(new Date())
  const ranked = app.watch('/complain/log/feedback/stall/rank')
  const day = (ago: number, mark: string) =>
    page.evaluate(
      ([ago, mark]) => {
        // The browser's own clock and time zone count here. setDate crosses months: on 2027-01-02,
        // 6 days ago gives 2 - 6 = -4, which becomes 2026-12-27. padStart fills month and day to
        // two digits and leaves the year alone.
        const time = new Date()
        time.setDate(time.getDate() - Number(ago))
        return [time.getFullYear(), time.getMonth() + 1, time.getDate()]
          .map((part) => String(part).padStart(2, '0'))
          .join(String(mark))
      },
      [ago, mark],
    )
  const section = (title: string) => top(page).locator('section').filter({ hasText: title })
  await app.open(CENTRE)
  await expect(section('反馈处理进度')).toContainText(/未回复\s*50%\s*1\s*已回复\s*50%\s*1/)
  const today = await day(0, '-')
  expect(ranked[0].query).toEqual({
    shopId: '1',
    complaintBeginTime: today,
    complaintEndTime: today,
    complaintCategory: '1',
  })

  // Only one part fails, so the others must still show the new period while it offers a retry.
  await app.answer('/complain/log/handling/quality', { code: 500, msg: '系统繁忙' })
  await tab(page, '7天').click()
  await expect(section('用户评价分析').getByText('点击重试')).toBeVisible()
  // There are 5 pieces of advice: 3 / 5 = 60% and 2 / 5 = 40%.
  await expect(section('建议处理进度')).toContainText(/未回复\s*60%\s*3\s*已完结\s*40%\s*2/)
  // Today is one of the 7 days, so the period begins 6 days ago. These dates have dots, while the
  // first load sent dashes.
  expect(ranked[1].query).toMatchObject({
    complaintBeginTime: await day(6, '.'),
    complaintEndTime: await day(0, '.'),
  })
  await page.unrouteAll()
  await section('用户评价分析').getByText('点击重试').click()
  await expect(section('用户评价分析')).toContainText(/4\.5\s*共2个评价/)

  await section('档口反馈排行榜').getByRole('button', { name: '问题反馈' }).click()
  await dialog(page, '请选择类型').getByText('留言建议').click()
  await expect.poll(() => ranked.at(-1)!.query.complaintCategory).toBe('2')
  await expect(section('问题反馈排名')).toContainText('暂无数据')

  await tab(page, '自定义').click()
  const [first, last] = [await day(40, '-'), await day(8, '-')]
  await chooseDays(page, first, last)
  // The calendar takes days with dashes and the request has them with dots. The category chosen
  // before has to outlast the change of period.
  await expect
    .poll(() => ranked.at(-1)!.query)
    .toMatchObject({ complaintBeginTime: first.replaceAll('-', '.'), complaintCategory: '2' })
})

test('figures that failed together come back with one tap', async ({ app, page }) => {
  // The shared start of the paths makes the parts fail together, here with a failed HTTP status
  // and not with a code in the reply.
  await app.answer('/complain/log/', { status: 500 })
  await app.open(CENTRE)
  const retries = top(page).getByRole('button', { name: '点击重试' })
  await expect(retries).toHaveCount(6)
  await page.unrouteAll()
  // One tap has to bring back all six parts; a button that reloaded just its own would leave five.
  await retries.first().click()
  await expect(top(page).getByText('未回复')).toHaveCount(3)
  await expect(top(page).getByText(/共\d+个评价/)).toBeVisible()
  await expect(retries).toHaveCount(0)
})

test('the way goes on with the record that took the place of an answered one', async ({ app, page }) => {
  // Record 4100 is missing from the list, as if it had been answered. The record now at index 1 is
  // 4102, and that is the next one; going on to index 2 would skip it and open 4103.
  await app.answer(list, {
    code: 200,
    data: { records: [{ logId: 4101 }, { logId: 4102 }, { logId: 4103 }] },
  })
  const pointer = { index: 1, logId: 4100, shopId: 1, complaintCategory: 1, handleStatus: 0 }
  const query = encodeURIComponent(JSON.stringify(pointer))
  const opened = app.watch('/complain/log/shop/log/info')
  await app.open(`/pages/food-safety/complaint/complaint-detail/index?query=${query}`)
  await button(page, '下一条').click()
  await expect.poll(() => opened.at(-1)?.query.logId).toBe('4102')
})
