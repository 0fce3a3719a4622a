/*
 * Tests the home tab: the risk analysis with its score, the cards and tiles, the notices, and the
 * check whether the store may use the app. Answers are set with `app.answer`, where a later one
 * for the same path replaces an earlier one, kept back with `app.hold` until the returned function
 * is called, and recorded with `app.watch`. Tests that follow the analysis stop the browser's
 * clock before the page opens and then advance it by hand, while requests still run in real time.
 * The expected scores follow from a deduction per risk: three points for a serious one, two for a
 * warning, one for a prevention.
 */
import type { Locator, Page } from '@playwright/test'
import { expect, expectPage, rest, test, toast, top } from './app.ts'

const home = '/pages/tabbar/first/index'
/**
 * The envelope of a successful answer. Elsewhere a body with `code: 500` is a refusal by the
 * server's logic, whereas `{ status: 500 }` is a request that failed, and the page treats the two
 * differently.
 */
const ok = (data: unknown) => ({ code: 200, data })
const head = (page: Page) => page.locator('header.head')
/**
 * The name is matched as a part, so this finds the gauge at 100分 as well as at -分.
 */
const gauge = (page: Page) => head(page).getByRole('img', { name: '分' })

const openTab = (page: Page, name: string) => top(page).getByRole('navigation').getByText(name).click()

// Fixed answers with four preventions and no worse risks, since the demo's records differ from day to day.
const risks = {
  '/home/page/iot/device/event/message': [{ sceneId: 31, sceneName: '后厨冷藏区', prevention: 2 }],
  '/home/page/pin/sample/risk': [{ remark: '请及时销样' }],
  '/home/page/health/update/risk': 0,
  '/home/page/health/face/update/message': 0,
  '/home/page/ai/action/check/message': 0,
  '/home/page/high/temperature/no/people/message': 0,
  '/home/page/stranger/risk': null,
  '/home/page/access/temp/high/message': 0,
  '/home/page/shop/complaint': 0,
  '/home/page/shop/advice': 1,
  '/home/page/un/handle/rectify/record': 0,
  '/acceptance/rawInventoryEvent': { total: 0 },
  '/inventory/inventoryList': { total: 0 },
  '/staff/health/archives/staffOverageRiskPage': { total: 0 },
  '/staff/health/archives/staffArchivesNoUpdatePage': { total: 0 },
}
// Runs before the body of each test, so a test changes one of these figures by answering the same
// path again.
test.beforeEach(async ({ app }) => {
  for (const [path, data] of Object.entries(risks)) await app.answer(path, ok(data))
})

/** Time stands still, so that the test decides how far the analysis has come. */
async function stopClock(page: Page) {
  // Must run before the page opens, so that its timers are created on the controlled clock. The
  // clock can only be paused at a time still ahead, hence the added second.
  await page.clock.install()
  await page.clock.pauseAt(Date.now() + 1000)
}

/** All counters have answered; then so much time passes. */
async function pass(page: Page, ms: number) {
  // `runFor` moves timers but not the network. Without waiting first, the time could pass before
  // the counters have answered.
  await rest(page)
  await page.clock.runFor(ms)
}

/** Time goes on until the analysis has come to this, however long its counters take. */
const reach = (page: Page, result: Locator) =>
  expect(async () => {
    // The short wait for the result lets a failed round end soon, so that `toPass` can move the
    // clock again.
    await page.clock.runFor(3600)
    await expect(result).toBeVisible({ timeout: 300 })
  }).toPass()

async function pullDown(page: Page) {
  // Playwright's touchscreen can only tap, so the drag is sent through the debugging protocol.
  const finger = await page.context().newCDPSession(page)
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', ...heights: number[]) =>
    finger.send('Input.dispatchTouchEvent', { type, touchPoints: heights.map((y) => ({ x: 180, y })) })
  await touch('touchStart', 150)
  for (const y of [200, 300, 400]) await touch('touchMove', y)
  // No heights means an empty list of touch points, which is what the protocol asks for when the
  // finger is lifted.
  await touch('touchEnd')
}

test('the analysis ends in the score, and the texts say what to do', async ({ page, app }) => {
  await stopClock(page)
  // One serious risk and two warnings are added to the four preventions of the demo.
  await app.answer('/home/page/health/risk', ok(3))
  // Replaces the 0 that was set before the test. A figure adds one risk whatever its size, so the
  // 3 above is one serious risk and the string '8' below is one warning.
  await app.answer('/home/page/health/update/risk', ok(1))
  await app.answer('/home/page/ai/action/check/message', ok('8'))
  await app.open(home)
  await expect(head(page).getByText('食堂状态分析中...0%')).toBeVisible()
  await expect(gauge(page)).toHaveAccessibleName('100分')
  // 1300 ms bring the analysis just past its half, and the same again brings it to the score.
  await pass(page, 1300)
  await expect(head(page).getByText(/分析中\.\.\.5\d%/)).toBeVisible()
  await page.clock.runFor(1300)
  // 100 − 4 preventions − 3 for the serious risk − 2 × 2 for the warnings = 89.
  await expect(gauge(page)).toHaveAccessibleName('89分')
  await expect(head(page).getByText('2项食堂预警待处理')).toBeVisible()
  // The texts climb from the lighter risks to the gravest, so the serious one and the red head
  // appear only after another second.
  await page.clock.runFor(1000)
  await expect(head(page)).toHaveClass(/red/)
  await head(page).getByText('1项严重风险待处理').click()
  await expect(page).toHaveURL(/risk-handle\/index$/)
})

test('an analysis that the user leaves runs again on the return', async ({ page, app }) => {
  await stopClock(page)
  await app.open(home)
  await pass(page, 1300)
  await openTab(page, '工作台')
  await expect(head(page)).toBeHidden()
  // More than enough time for a whole analysis, but it passes while the tab is hidden and must not
  // count.
  await page.clock.runFor(9000)
  await openTab(page, '首页')
  await expect(head(page).getByText('食堂状态分析中...0%')).toBeVisible()
  await page.clock.runFor(3600)
  await expect(gauge(page)).toHaveAccessibleName('96分')

  await openTab(page, '工作台')
  await openTab(page, '首页')
  // The clock stands still, so a new analysis would show 0% here. A finished one keeps its result.
  await expect(head(page).getByText('4项风险待优化')).toBeVisible()
})

test('on return the score follows what was done meanwhile; nothing is counted again for nothing', async ({
  page,
  app,
}) => {
  await stopClock(page)
  // One path stands for the whole count: each round of counting asks for it once.
  const counted = app.watch('/home/page/shop/advice')
  // When the card of complaints shows another figure, the home tab counts once more.
  await app.answer('/home/page/un/handle/complaint/log', ok(0))
  // The wait is set up before the page opens, as the response could otherwise have passed before
  // anyone listens.
  const last = page.waitForResponse('**/shop/supplier/page?*')
  await app.answer('/home/page/get/daily/un/read/message', ok({ shopMessageId: 7001, messageTitle: '提醒' }))
  await app.open(home)
  await last
  await pass(page, 3600)
  await page.clock.runFor(1000)
  await expect(gauge(page)).toHaveAccessibleName('96分')
  await page.clock.resume()
  const risks = head(page).getByRole('button', { name: /风险待优化|预警待处理/ })
  // Reading the message of the day changes no record, so nothing is counted again.
  await page.getByRole('dialog', { name: '提醒' }).getByText('我知道了').click()
  await openTab(page, '工作台')
  await openTab(page, '首页')
  // Lets a late request arrive before the count is checked; otherwise the check could pass too
  // early.
  await rest(page)
  expect(counted).toHaveLength(1)

  // The home tab takes over what the list of risks has counted.
  await app.answer('/home/page/shop/advice', ok(0))
  // Keeps the new figure back, so that the list first shows the advice from the earlier count and
  // then drops it when the answer comes.
  const answerNow = await app.hold('/home/page/shop/advice')
  await risks.click()
  const advice = top(page).getByRole('button', { name: /^客户建议未处理/ })
  await expect(advice).toBeVisible()
  answerNow()
  await expect(advice).toBeHidden()
  await page.goBack()
  await expect(gauge(page)).toHaveAccessibleName('97分')
  await expect(risks).toHaveText('3项风险待优化')
  // One count by the home tab and one by the list of risks. The new score of 97 came without a
  // third.
  expect(counted).toHaveLength(2)

  // A colleague's patrol shows in a card first.
  await openTab(page, '工作台')
  await app.answer('/home/page/un/handle/rectify/record', ok(5))
  await openTab(page, '首页')
  // Five open records make one warning: 97 − 2 = 95.
  await expect(gauge(page)).toHaveAccessibleName('95分')
  await expect(risks).toHaveText('1项食堂预警待处理')

  // Changes that the user makes on any page are counted, too.
  await rest(page)
  // How many counts there were by now doesn't matter, so the number is taken afresh, once all
  // requests have ended. Ignoring a complaint must add exactly one.
  const before = counted.length
  await top(page).locator('.tile').filter({ hasText: '客户投诉' }).click()
  await top(page).getByRole('button', { name: '忽略' }).first().click()
  await expect(toast(page)).toHaveText('已忽略')
  await page.goBack()
  await rest(page)
  expect(counted).toHaveLength(before + 1)
})

/**
 * Clears what the answers set before each test and the demo still count. An empty list, 0 and null
 * all mean that there is no risk.
 */
const noRisks = {
  '/home/page/iot/device/event/message': [],
  '/home/page/shop/advice': 0,
  '/home/page/self/check/table/risk': 0,
  '/home/page/pin/sample/risk': null,
}

test('a store without risks is praised only when everything could be looked at', async ({ page, app }) => {
  await stopClock(page)
  for (const [path, data] of Object.entries(noRisks)) await app.answer(path, ok(data))
  // A failed request leaves the serious risks unknown, so neither praise nor a number may appear.
  await app.answer('/home/page/health/risk', { status: 500 })
  await app.open(home)
  const state = head(page).getByRole('button', { name: '无法获取数据，请稍后再试' })
  await reach(page, state)
  await expect(gauge(page)).toHaveAccessibleName('-分')

  // A store may lack a module: a counter that is refused, unlike one that is lost, leaves the result standing.
  await app.answer('/home/page/health/risk', { code: 500, msg: '未开通该模块', data: null })
  // A tap on the message starts the analysis anew. The refused counter now adds no risk, which
  // gives 100 points, and its message isn't shown to the user.
  await state.click()
  await expect(head(page).getByText('食堂状态分析中...0%')).toBeVisible()
  await reach(page, head(page).getByText('食堂管理一切正常'))
  await expect(gauge(page)).toHaveAccessibleName('100分')
  await expect(toast(page)).toBeHidden()
})

test('while a counter is on its way the analysis goes on; the score is given when it has answered', async ({
  page,
  app,
}) => {
  await stopClock(page)
  for (const [path, data] of Object.entries(noRisks)) await app.answer(path, ok(data))
  await app.answer('/home/page/health/risk', ok(2))
  // Called after `app.answer`, so it is the answer 2 that is kept back.
  const answer = await app.hold('/home/page/health/risk')
  await app.open(home)
  await expect(head(page).getByText('食堂状态分析中...0%')).toBeVisible()
  // The progress may reach 100% without the answer, but no score follows from it.
  await reach(page, head(page).getByText('食堂状态分析中...100%'))
  await head(page).getByText('食堂状态分析中...100%').click()
  await expect(page).toHaveURL(/risk-handle\/index$/)
  await page.goBack()
  // Leaving before the score was given counts as leaving the analysis, so it starts at 0% again.
  await expect(head(page).getByText('食堂状态分析中...0%')).toBeVisible()
  await page.clock.runFor(3600)
  answer()
  // 100 − 3 for one serious risk. The clock had already run to the end, so the answer alone brings
  // the score out.
  await expect(gauge(page)).toHaveAccessibleName('97分')
  await page.clock.runFor(1000)
  await expect(head(page).getByText('1项严重风险待处理')).toBeVisible()
})

test('a score that lacks a counter is only the highest possible, until all have answered', async ({
  page,
  app,
}) => {
  for (const [path, data] of Object.entries(noRisks)) await app.answer(path, ok(data))
  await app.answer('/home/page/health/risk', ok(2))
  await app.answer('/home/page/pin/sample/risk', { status: 502 })
  await app.open(home)
  // 97 is what remains after the serious risk. The lost counter could only lower it, so the gauge
  // calls it the highest possible.
  await expect(gauge(page)).toHaveAccessibleName('最高97分')
  await app.answer('/home/page/pin/sample/risk', ok([{ remark: '请销样' }]))
  await openTab(page, '工作台')
  await openTab(page, '首页')
  // The return asks again, and the one record that now arrives takes off one more point: 97 − 1 =
  // 96.
  await expect(gauge(page)).toHaveAccessibleName('96分')
})

test('nothing is scored before it was collected, and the rest of the page stands', async ({ page, app }) => {
  await stopClock(page)
  // This reading comes before the score, so its failure ends in the message, although the counters
  // would answer.
  await app.answer('/home/page/business/risk', { status: 500 })
  await app.answer('/ledger/task/template/today/todo', { status: 500 })
  await app.open(home)
  await expect(head(page).getByText('无法获取数据，请稍后再试')).toBeVisible()
  await expect(gauge(page)).toHaveAccessibleName('-分')
  await expect(page.getByText('项报警待处理')).toBeVisible()
  // A failed reading mustn't look like a day without ledgers.
  await expect(page.getByText('今天暂无需要填报的台账任务！')).toBeHidden()

  // The same path is now refused and no longer fails: the analysis runs, no toast appears, and
  // only the four preventions are taken off.
  await app.answer('/home/page/business/risk', { code: 500, msg: '系统繁忙', data: null })
  await openTab(page, '工作台')
  await openTab(page, '首页')
  await pass(page, 3600)
  await expect(toast(page)).toBeHidden()
  // A refused answer doesn't say that the licence is missing.
  await expect(gauge(page)).toHaveAccessibleName('96分')
})

test('what can’t be read is no figure, unless an earlier one stands', async ({ page, app }) => {
  const tile = (title: string) => top(page).locator('.tile').filter({ hasText: title })
  const calls = app.watch('/home/page')
  // Keeps this tile without an answer until the dashes of the refused and the failed ones have
  // been checked.
  const answer = await app.hold('/home/page/liuyang')
  await app.answer('/home/page/check/morning', { code: 500, msg: '未开通该模块', data: null })
  await app.answer('/home/page/customer/complaint/handle', { status: 500 })
  await app.answer('/home/page/un/handle/event/num', { status: 500 })
  await app.open(home)
  // A failed reading mustn't look like a store without alarms.
  const scenes = top(page).getByRole('button', { name: /^智慧场景/ })
  await expect(scenes).toHaveText('智慧场景-项报警待处理')
  await expect(tile('晨检出勤')).toHaveText(/-\s*人\s*体温正常\s*-$/)
  await expect(tile('客户投诉')).toHaveText(/-\s*人\s*较昨日\s*-$/)
  // A figure without an answer yet is shown as "-", too.
  await expect(tile('菜品留样')).toHaveText(/-\s*样\s*今日进度\s*-$/)
  const accepted = tile('入库验收')
  await expect(accepted).toHaveText(/[1-9]\d*\s*种/)
  // Remembers the figure, which must survive a failed refresh further down.
  const figure = await accepted.textContent()
  answer()
  await rest(page)
  // Nothing was asked for twice.
  expect(new Set(calls.map(({ path }) => path)).size).toBe(calls.length)

  // Removes the failing answers, so that the refresh can read these figures; then one tile is made
  // to fail that already shows a figure.
  await page.unrouteAll()
  await app.answer('/home/page/acceptance/schedule', { status: 500 })
  await pullDown(page)
  await expect(toast(page)).toHaveText('无法获取数据，请稍后再试')
  await expect(tile('晨检出勤')).toHaveText(/\d\s*人/)
  await expect(scenes).toHaveText(/景\d+项报警待处理/)
  // The toast reports the failure, but the older figure isn't replaced by a dash.
  await expect(accepted).toHaveText(figure!)
})

test.describe('a store that may no longer use the app', () => {
  // A single page of the user's stores. Called without ids it gives an empty list.
  const shops = (...shopIds: number[]) =>
    ok({ records: shopIds.map((shopId) => ({ shopId, shopName: `${shopId}号食堂` })), pages: 1 })
  const chosen = (page: Page) => page.evaluate(() => localStorage.getItem('choose-shop'))

  // Only store 1 is turned down. The check of any other store is answered as usual, so a
  // replacement can be accepted.
  test.beforeEach(({ page }) =>
    page.route('**/business/shop/is/wisdom/shop?shopId=1', (route) => route.fulfill({ json: ok(false) })),
  )

  test('several others: the user chooses one', async ({ page, app }) => {
    await app.answer('/shop/user/user/bind/shop/num', shops(2, 3))
    await app.open(home, 'zhoumin')
    await top(page).getByText('2号食堂').click()
    await expect(head(page).getByText('2号食堂')).toBeVisible()
  })

  test('one other: it takes its place', async ({ page, app }) => {
    await app.answer('/shop/user/user/bind/shop/num', shops(2))
    await app.open(home, 'zhoumin')
    await expect(head(page).getByText('2号食堂')).toBeVisible()
    // The new store must also be stored, since the head alone would forget it at the next start.
    expect(await chosen(page)).toContain('2号食堂')
  })

  test('one other, found while the user was elsewhere: it takes its place on the return', async ({
    page,
    app,
  }) => {
    const others = '/shop/user/user/bind/shop/num'
    await app.answer(others, shops(2))
    // Holds the list until the user is on the other tab, so that it arrives while the home tab is
    // hidden.
    const answer = await app.hold(others)
    await app.open(home, 'zhoumin')
    await openTab(page, '工作台')
    const reply = page.waitForResponse(`**${others}?*`)
    answer()
    // Waits for the whole body, so that the list has reached the browser before the user returns.
    await (await reply).finished()
    await openTab(page, '首页')
    await expect(head(page).getByText('2号食堂')).toBeVisible()
  })

  test('others that can’t be read are asked for again', async ({ page, app }) => {
    await app.answer('/shop/user/user/bind/shop/num', { code: 500, msg: '系统繁忙' })
    await app.open(home, 'zhoumin')
    await expect(top(page).getByText('无法获取数据，请稍后再试')).toBeVisible()
    await app.answer('/shop/user/user/bind/shop/num', shops(2))
    await top(page).getByText('点击重试').click()
    await expect(head(page).getByText('2号食堂')).toBeVisible()
  })

  test('only itself: no circle', async ({ page, app }) => {
    const asked = app.watch('/business/shop/is/wisdom/shop')
    // The list offers just the store that was turned down. Taking it would lead to the same check
    // again, without end, so a single check is expected.
    await app.answer('/shop/user/user/bind/shop/num', shops(1))
    await app.open(home)
    await expect(toast(page)).toHaveText('暂无Plenvora权限')
    expect(asked).toHaveLength(1)
  })

  test('none: the session ends', async ({ page, app }) => {
    await app.answer('/shop/user/user/bind/shop/num', shops())
    await app.open(home)
    await expect(toast(page)).toHaveText('暂无Plenvora权限')
    // Without a token the user has to sign in again.
    expect(await page.evaluate(() => localStorage.getItem('token'))).toBeNull()
  })
})

test('whoever goes on before the store is confirmed takes no loading sign along', async ({ page, app }) => {
  await stopClock(page)
  const answer = await app.hold('/business/shop/is/wisdom/shop')
  await app.open(home)
  await openTab(page, '工作台')
  // The risks are asked for once the store is confirmed, even though the user is elsewhere by
  // then. That request marks the moment at which a loading sign could appear.
  const risks = page.waitForResponse('**/home/page/business/risk?*')
  answer()
  await risks
  // Gives a sign that is shown with a delay the time to appear before its absence is checked.
  await pass(page, 1000)
  await expect(page.getByRole('status')).toBeHidden()
  await expectPage(page, '/pages/tabbar/work/index')
})

test('a store check that fails leaves the store in place and can be tried again', async ({ page, app }) => {
  await app.answer('/business/shop/is/wisdom/shop', { code: 500, msg: '系统繁忙', data: null })
  await app.open(home)
  await expect(page.getByText('系统繁忙')).toBeVisible()
  // A refused check says nothing about the store itself, so the stored choice must stay for the
  // next try.
  expect(await page.evaluate(() => localStorage.getItem('choose-shop'))).toContain('滨江第一中学食堂')
  await app.answer('/business/shop/is/wisdom/shop', ok(true))
  await page.getByRole('button', { name: '点击重试' }).click()
  await expect(head(page).getByText('滨江第一中学食堂')).toBeVisible()
})

test('a store check that is refused while the user is elsewhere is made again on the return', async ({
  page,
  app,
}) => {
  await app.answer('/business/shop/is/wisdom/shop', { code: 500, msg: '系统繁忙', data: null })
  const answer = await app.hold('/business/shop/is/wisdom/shop')
  await app.open(home)
  await openTab(page, '工作台')
  const refusal = page.waitForResponse('**/business/shop/is/wisdom/shop?*')
  answer()
  await (await refusal).finished()
  await expect(top(page).getByText('晨检记录')).toBeVisible()
  // The refusal belongs to the home tab and must not show up on the one the user is looking at.
  await expect(toast(page)).toBeHidden()

  // Removes the refusal, so that the check made on the return can succeed.
  await page.unrouteAll()
  await openTab(page, '首页')
  await expect(head(page).getByText('滨江第一中学食堂')).toBeVisible()
})

test('the notices come one after the other, and the phone tip only until it was declined', async ({
  page,
  app,
}) => {
  await stopClock(page)
  const user = { userId: 7, phonenumber: '13800000009', verifyStatus: 0 }
  await app.answer('/system/user/profile', ok({ user }))
  // Both notices are due at the same time, which is what makes their order visible.
  await app.answer('/region/water/quota/remind', ok({ dayRemindPower: true, dayRemindRegionPower: '厨房' }))
  await app.open(home)
  await pass(page, 600)
  const tip = page.getByRole('dialog', { name: '温馨提示' })
  const energy = page.getByRole('dialog', { name: '能耗超限提醒' })
  await expect(tip).toBeVisible()
  // More time alone doesn't bring the second notice. It waits until the first is closed.
  await pass(page, 600)
  await expect(energy).toBeHidden()
  await tip.getByText('不再提示').click()
  await expect(energy).toContainText('超限区域：厨房')
  await energy.getByText('查看详情').click()
  await expect(page).toHaveURL(/elec-use\/index$/)

  // The changed query makes this a full page load, so the tip can stay away only if the refusal
  // was stored.
  await page.goto('/?again')
  await pass(page, 600)
  await expect(energy).toBeVisible()
  // Checked after the other notice is visible: the tip would have come before it.
  await expect(tip).toBeHidden()
})

test('the message of the day is read once, and closes even when that fails', async ({ page, app }) => {
  const read = app.watch('/videos/alarm/read/message')
  await app.answer(
    '/home/page/get/daily/un/read/message',
    ok({ shopMessageId: 7001, messageTitle: '日管控报告待提交', messageContent: '请在今天填写' }),
  )
  // Marking the message as read fails, but the user must still be able to close it.
  await app.answer('/videos/alarm/read/message', { status: 500 })
  await app.open(home)
  const message = page.getByRole('dialog', { name: '日管控报告待提交' })
  await message.getByText('我知道了').click()
  await expect(message).toBeHidden()
  // Compares the whole list, so a second request would fail the test. The id is a string because
  // it travels in the query.
  expect(read.map(({ method, query }) => [method, query])).toEqual([['POST', { id: '7001' }]])
})

test('cards and tiles lead to their pages', async ({ page, app }) => {
  await app.answer('/home/page/un/handle/complaint/log/new', ok({ complaintRisk: 2 }))
  await app.open(home)
  // The day is worked out in the browser, whose time zone and clock the app uses too. Month and
  // day get two digits, so March becomes 03.
  const today = await page.evaluate(() => {
    const now = new Date()
    return [now.getFullYear(), now.getMonth() + 1, now.getDate()]
      .map((part) => String(part).padStart(2, '0'))
      .join('.')
  })
  const day = `beginTime=${today}&endTime=${today}&dateType=1`
  // The keys are parts of button names and the values the full addresses behind the `#`, with
  // their parameters in the expected order.
  const ways = {
    员工管理: '/pages/access-management/staff-management/index',
    智慧场景: '/pages/wisdom/wisdom-space/index/index',
    门店整改: '/pages/check-log/shop-rectify/rectify-list/index',
    '2条超时待处理': '/pages/food-safety/complaint/complaint-record/index?type=1',
    晨检出勤: '/pages/food-safety/morning-check/index/index',
    入库验收: '/pages/traceability/warehous-acceptance/warehous-acceptance-list/index?isHome=1',
    菜品留样: '/pages/food-safety/sample-record/record/index?type=1',
    客户投诉: '/pages/food-safety/complaint/complaint-record/index?type=0',
    离人报警: `/pages/food-safety/alarm-census/alarm-detail/index?alarmType=3&titleName=离人报警&${day}`,
    AI行为识别: `/pages/food-safety/alarm-census/alarm-detail/index?alarmType=1&titleName=AI行为分析报警&structureId=0&${day}`,
    去填写: '/pages/digital-ledger/write-task/index?ledgerTemplateId=801&ledgerTaskId=901',
  }
  for (const [name, address] of Object.entries(ways)) {
    await top(page).getByRole('button', { name }).first().click()
    // Titles are encoded in the address, so it is decoded before it is compared.
    await expect.poll(() => decodeURIComponent(page.url()).split('#')[1]).toBe(address)
    await page.goBack()
    // The next button can only be tapped once the home tab is back.
    await expectPage(page, home)
  }
})

test('a stall picker sees nothing, and nothing is asked', async ({ page, app }) => {
  // An empty text is part of every path, so all calls are recorded.
  const asked = app.watch('')
  // The app opens his workbench in place of the home tab.
  await app.open(home, 'lijianping')
  await expectPage(page, '/pages/tabbar/work/index')
  await rest(page)
  // Empties the list in place, because `app.watch` goes on adding to this same array. Waiting for
  // rest first keeps late calls of the workbench from being blamed on the home tab.
  asked.length = 0
  await openTab(page, '首页')
  await expect(toast(page)).toHaveText('暂无权限')
  await expect(top(page).locator('.page-content')).toHaveText('')
  expect(asked).toEqual([])
})

test('a fresh phone begins with sign-in', async ({ page, app }) => {
  const asked = app.watch('/shop')
  // Opened directly and not through `app.open`, so no session or store has been put in place.
  await page.goto('/')
  await expectPage(page, '/pages/security/login/index')
  expect(asked).toHaveLength(0)
})

test('whoever has yet to choose a store is led there, and nothing is counted before', async ({
  page,
  app,
}) => {
  const shops = [2, 3].map((shopId) => ({ shopId, shopName: `${shopId}号食堂` }))
  await app.answer('/shop/user/user/bind/shop/num', ok({ records: shops, pages: 1 }))
  await app.open('/pages/tabbar/work/index', 'zhoumin')
  // Signs in normally first and then removes the choice from both storages, as either of them
  // could bring the store back.
  await page.evaluate(() => [sessionStorage, localStorage].forEach((one) => one.removeItem('choose-shop')))
  // Watches only from here on, so calls made by the workbench before the choice was removed don't
  // count.
  const counted = app.watch('/ledger')
  await page.goto('/')
  await expectPage(page, '/pages/tabbar/shops/index')
  expect(counted).toHaveLength(0)
})

test('a tap on the scenes shows that it waits for them', async ({ page, app }) => {
  await app.open(home)
  await expect(gauge(page)).toBeVisible()
  // Held only after the home tab has settled, so that the wait is the one caused by the tap.
  const answer = await app.hold('/shop/scene/device/list')
  const waiting = page.getByText('加载中')
  // Rules out a sign that was there already; the one seen later must come from the tap.
  await expect(waiting).toBeHidden()
  await top(page)
    .getByRole('button', { name: /^智慧场景/ })
    .click()
  await expect(waiting).toBeVisible()
  answer()
  await expectPage(page, '/pages/wisdom/wisdom-space/index/index')
  await expect(waiting).toBeHidden()
})
