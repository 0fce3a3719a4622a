/*
 * Checks how risks are listed, opened and marked as handled, replacing answers of the back end
 * where a case needs it. Lists of watched requests are started before the action and fill as
 * requests go out, so a test can judge both the screen and what was sent. A card leads to its
 * records, opening them sends the handling request, and the way back shows the list without that
 * card. Other tests take parts of this path with held, refused or lost answers, and the last two
 * handle a detection through a form.
 */
import type { Page } from '@playwright/test'
import { button, dialog, expect, expectPage, goBack, rest, tab, test, toast, top } from './app.ts'

const RISKS = '/pages/food-safety/risk/risk-handle/index'
const ALARMS = '/pages/food-safety/alarm-census/alarm-detail/index'
/**
 * The body of a successful answer. Refusals in these tests carry code 500 in the body instead,
 * while `status: 502` stands for a reply that fails at the HTTP level.
 */
const ok = (data: unknown) => ({ code: 200, data })
/**
 * The name is matched from its start only, since a card's button also contains the text that
 * follows the title. The title goes into a regular expression as it is, so special characters in
 * it would need escaping.
 */
const risk = (page: Page, title: string) => top(page).getByRole('button', { name: new RegExp(`^${title}`) })
const rows = (page: Page) => top(page).locator('tbody tr')

test('a risk leads to its records, and is gone once they were looked at', async ({ app, page }) => {
  const asked = app.watch('/data/statistics/alarm/overview/detail')
  const handled = app.watch('/home/page/alarm/batch/handle')
  await app.open(RISKS)
  await top(page).getByRole('tab', { name: '严重风险' }).click()
  await expect(risk(page, '陌生人报警')).toBeHidden()
  await risk(page, '离人报警').click()
  await expectPage(page, ALARMS)
  await expect(rows(page)).toHaveCount(1)
  expect(asked[0].query).toMatchObject({
    ...{ alarmType: '3', titleName: '离人报警', dateType: '6', from: 'risk' },
    ...{ isRead: '0', category: '1', current: '1', size: '20' },
  })
  // Compares the whole list, so a second request would fail here too. It is polled because the
  // handling request may go out later than the rows appear.
  await expect.poll(() => handled.map(({ query }) => query)).toEqual([{ shopId: '1', alarmType: '3' }])

  // The other devices' alarms are handled, too, but can still be seen.
  await top(page).getByRole('tab', { name: '物联传感' }).click()
  await expect(rows(page)).toContainText(['104.8℃-10min'])
  await top(page).getByRole('button', { name: '查看详情' }).click()
  await expect(top(page).getByText('报警次数：5')).toBeVisible()
  // Two steps back: the first leaves the details of the alarm, the second leaves the list of
  // alarms.
  await goBack(page)
  await goBack(page)
  await expectPage(page, RISKS)
  await expect(risk(page, '离人报警')).toBeHidden()
  await expect(top(page).getByRole('tab', { name: '严重风险' })).toHaveAttribute('aria-selected', 'true')
  // Still one request, although the tab was switched and the alarm page was shown again on the way
  // back.
  expect(handled).toHaveLength(1)

  await top(page).getByRole('tab', { name: '门店预警' }).click()
  await risk(page, '陌生人报警').click()
  await expect(rows(page)).toHaveCount(12)
  await goBack(page)
  await expect(risk(page, '陌生人报警')).toBeHidden()
})

test('the home tab counts the serious risks that the list shows', async ({ app, page }) => {
  await app.open('/pages/tabbar/first/index')
  const serious = top(page).getByRole('button', { name: '项严重风险待处理' })
  await expect(serious).toBeVisible()
  await rest(page)
  // The label begins with the number, and parseInt stops at the first character that is no digit:
  // "3项严重风险待处理" gives 3.
  const count = parseInt(await serious.innerText())
  await serious.click()
  await top(page).getByRole('tab', { name: '严重风险' }).click()
  await expect(top(page).locator('.risk')).toHaveCount(count)
})

test('what is gravest and what concerns goods stands first, each with its own words and page', async ({
  app,
  page,
}) => {
  // The general answer comes first, so that the answers for single paths, given after it, take
  // precedence. Whatever isn't named below is empty and adds no card.
  await app.answer('/', ok(null))
  const answers = {
    '/home/page/business/risk': 59,
    '/home/page/high/temperature/warn/message': '2',
    '/home/page/supplier/license/advent/risk': [10, 90, 120],
    '/home/page/supplier/license/expire/hiatus/risk': 1,
    '/acceptance/rawInventoryEvent': { total: 3 },
    '/staff/health/archives/staffOverageRiskPage': { total: 1 },
    '/feedback/risk/feedbackRiskList': {
      records: [{ eventGrade: 1 }, { eventGrade: '2' }, { eventGrade: 3 }, { eventGrade: 3 }],
    },
    '/complain/log/shopId': { records: [{}] },
  }
  for (const [path, data] of Object.entries(answers)) await app.answer(path, ok(data))
  await app.open(RISKS)
  // The array checks order and number at once: exactly these eleven cards. The two feedback
  // records of grade 3 share the first card, which counts 2, while the other two grades get a card
  // of 1 each. The single total of 3 feeds both cards about raw materials. Of the licence values
  // 10, 90 and 120 one is counted. Numbers may arrive as text, such as '2' for the stove.
  await expect(top(page).locator('.risk')).toHaveText([
    '客户反馈超时风险去处理2条客户反馈已超时，请尽快处理',
    '客户反馈超时风险去处理1条客户反馈已超时，请尽快处理',
    '原料入库风险提醒去处理共有3条原料入库记录未完成，请尽快处理',
    '原料验收风险提醒去处理共有3条原料验收记录未完成，请尽快处理',
    '供货商经营许可证缺失/过期风险查看详情门店供货商经营许可证缺失/过期，请尽快处理',
    '供货商经营许可证临期风险查看详情有1条门店供货商经营许可证临期记录，请尽快处理',
    '经营许可证临期预警立即更新还有59天到期，请及时更新',
    '烹饪间灶台温度过高查看详情共发生2次灶台温度过高情况，请注意',
    '员工超龄风险去处理共有1位员工存在超龄风险，请尽快处理',
    '客户反馈超时风险去处理1条客户反馈已超时，请尽快处理',
    '客户反馈即时处理去处理1条客户反馈未回复，请尽快处理',
  ])

  // A stove that is too hot has no page to open.
  await risk(page, '烹饪间灶台温度过高').click()
  await expectPage(page, RISKS)
  await risk(page, '员工超龄风险').click()
  await expect(page).toHaveURL(/staff-management\/index\?risk=1$/)
  await goBack(page)
  await risk(page, '原料入库风险提醒').click()
  await expect(page).toHaveURL(/inventory-list\/index\?risk=1$/)
  await goBack(page)

  // Each opens on the records that it counts.
  await risk(page, '原料验收风险提醒').click()
  await expect(button(page, '进行中')).toBeVisible()
  await goBack(page)
  await risk(page, '客户反馈即时处理').click()
  await expect(page).toHaveURL(/complaint-record\/index\?type=0&overtimeStatus=0$/)
})

test('a slow answer holds no other risk back, and its own comes under no finger', async ({ app, page }) => {
  await app.answer('/', ok(null))
  // 400 raises no licence card, whereas 59 does in the test above, so the stranger's card stands
  // alone until the held answer arrives.
  await app.answer('/home/page/business/risk', ok(400))
  await app.answer('/home/page/stranger/risk', ok({ stranger: 1 }))
  await app.answer('/home/page/health/risk', ok(2))
  const release = await app.hold('/home/page/health/risk')
  await app.open(RISKS)
  const cards = top(page).locator('.risk')
  await expect(cards).toHaveText([/^陌生人报警/])

  // A finger arrives just when the graver risk has taken the place.
  await cards.evaluate((card) => {
    const touch = new PointerEvent('click', { bubbles: true, pointerType: 'touch' })
    new MutationObserver((_, observer) => {
      observer.disconnect()
      card.dispatchEvent(touch)
    }).observe(card, { childList: true, subtree: true })
  })
  release()
  // Both cards are still shown, so the early touch has opened no page. The next click, made once
  // the list has settled, must work as usual.
  await expect(cards).toHaveText([/^健康证风险/, /^陌生人报警/])
  await cards.last().click()
  await expect(page).toHaveURL(/stranger-detail/)
  await goBack(page)
  await expectPage(page, RISKS)
})

test('known risks stay while the back end doesn’t answer', async ({ app, page }) => {
  await app.open(RISKS)
  const risks = top(page).locator('.risk')
  await expect(risks.filter({ hasText: '客户反馈' }).first()).toBeVisible()
  // The list has to be complete before it is remembered, as cards that arrive later would make the
  // comparison fail.
  await expect(page.getByText('加载中')).toBeHidden()
  const before = await risks.allInnerTexts()
  await app.answer('/', { status: 502 })
  await app.open('/pages/center/feedback/index')
  // Awaited from before the step back, as the reply may come at once. Only after a failed reply
  // does the comparison show that the old risks were kept rather than not yet reloaded.
  const lost = page.waitForResponse((reply) => reply.status() === 502)
  await goBack(page)
  await lost
  await rest(page)
  expect(await risks.allInnerTexts()).toEqual(before)
})

test('a level without risks is only called so when everything could be read', async ({ app, page }) => {
  // All answers are empty: the missing licence is then the only risk.
  await app.answer('/', { code: 200, data: null })
  await app.answer('/home/page/business/risk', ok(400))
  // One refused source is enough: the level shows the retry button and must not claim to be
  // without risks. Once the same source answers with '0', a count given as text, the claim is
  // allowed.
  await app.answer('/home/page/stranger/risk', { code: 500, msg: '未开通该模块' })
  await app.open(RISKS)
  await expect(button(page, '点击重试')).toBeVisible()
  await expect(top(page).getByText('暂无该风险事件')).toBeHidden()
  await app.answer('/home/page/stranger/risk', ok({ stranger: '0' }))
  await button(page, '点击重试').click()
  await expect(top(page).getByText('暂无该风险事件')).toBeVisible()
})

test('a page of alarms marks them as handled when it opens, whatever its list holds', async ({
  app,
  page,
}) => {
  const handled = app.watch('/home/page/alarm/batch/handle')
  // A function, so that each poll reads the requests sent so far.
  const types = () => handled.map(({ query }) => query.alarmType)
  await app.answer('/data/statistics/alarm/overview/detail', ok({ records: [], pages: 0 }))
  const release = await app.hold('/data/statistics/alarm/overview/detail')
  await app.open(`${ALARMS}?alarmType=3&titleName=离人报警&dateType=1`)
  // The list is still held at this point, which shows that marking doesn't wait for it.
  await expect.poll(types).toEqual(['3'])
  release()
  await expect(top(page).getByText('暂无数据')).toBeVisible()

  await app.answer('/data/statistics/alarm/overview/detail', { code: 500, msg: '统计服务维护中' })
  await app.open(`${ALARMS}?alarmType=8&titleName=测温异常报警`)
  await expect(top(page).getByText('统计服务维护中')).toBeVisible()

  await app.answer(
    '/data/statistics/alarm/overview/detail',
    ok({
      records: [
        {
          personName: '王秀兰',
          temperature: 38,
          createTime: '2027-01-01 08:00',
          capturePicture: 'a.png,b.png',
        },
        { personName: '', temperature: '37.5', createTime: '2027-01-01 07:00' },
      ],
      pages: 1,
    }),
  )
  await button(page, '点击重试').click()
  // Covers the cells' edge cases: 38 is shown as 38.0, a missing name as a slash, and a record
  // without a picture as 无. The text "a.png,b.png" makes two pictures, hence "1 / 2" in the
  // viewer.
  await expect(rows(page)).toHaveText(['王秀兰38.02027-01-01 08:00查看图片', '/37.52027-01-01 07:00无'])
  await button(page, '查看图片').click()
  await expect(page.getByText('1 / 2')).toBeVisible()

  await app.open(`${ALARMS}?alarmType=77&titleName=新型报警`)
  await expect(top(page).getByText('没有更多记录')).toBeVisible()
  await expect(rows(page)).toHaveCount(0)
  // One request for each visit: neither the refused list of type 8 nor its retry changed that, and
  // type 77 was marked although it shows no rows.
  expect(types()).toEqual(['3', '8', '77'])
})

test('person-left alarms are neither listed nor handled before it is known which devices there are', async ({
  app,
  page,
}) => {
  const devices = '/videos/shop/device/shop/of/device'
  const listed = app.watch('/data/statistics/alarm/overview/detail')
  const handled = app.watch('/home/page/alarm/batch/handle')
  // The devices are refused in two ways. A refusal in the body shows its own message, a failed
  // HTTP reply the general one, and in both cases nothing may be listed or handled.
  await app.answer(devices, { code: 500, msg: '设备服务维护中' })
  await app.open(`${ALARMS}?alarmType=3&titleName=离人报警&dateType=6&from=risk`)
  await expect(top(page).getByText('设备服务维护中')).toBeVisible()
  await app.answer(devices, { status: 502 })
  await tab(page, '物联传感').click()
  await expect(top(page).getByText('无法获取数据，请稍后再试')).toBeVisible()
  expect([...listed, ...handled]).toEqual([])

  // With no monitor there is just one kind of device left, so the tabs disappear and the list is
  // asked for category 2 straight away, though the address came without a category.
  await app.answer(devices, ok({ monitorDeviceCnt: 0, dudizDeviceCnt: '2' }))
  await button(page, '点击重试').click()
  await expect(rows(page)).toContainText(['104.8℃-10min'])
  await expect(tab(page, '物联传感')).toBeHidden()
  await expect.poll(() => handled.map(({ query }) => query)).toEqual([{ shopId: '1', alarmType: '3' }])
  expect(listed.map(({ query }) => query.category)).toEqual(['2'])
})

test('a detection is looked at with its film and handled, and leaves today’s list', async ({ app, page }) => {
  const sent = app.watch('/organism/risk/record/handle')
  await app.answer('/organism/risk/record/page', { code: 500, msg: 'error' })
  await app.open('/pages/food-safety/organism-risk/risk-list/index')
  await expect(toast(page)).toHaveText('数据获取失败')
  // Drops the refusal set on this page, so the retry gets the usual answer.
  await page.unrouteAll()
  await button(page, '点击重试').click()
  const cards = top(page).locator('.organism')
  await expect(cards).toHaveCount(3)
  const first = await cards.first().innerText()
  await cards.first().click()

  await button(page, '播放视频').click()
  // The playing time has to advance: a player that is merely visible would not pass.
  await expect
    .poll(() => page.locator('video').evaluate((video: HTMLVideoElement) => video.currentTime))
    .toBeGreaterThan(0)
  await page.getByRole('button', { name: '关闭' }).click()

  await button(page, '去处理').click()
  const form = dialog(page, '处理原因')
  const confirm = form.getByRole('button', { name: '确定' })
  await confirm.click()
  await expect(form.locator('.van-field__error-message')).toHaveText('请输入处理原因')
  await form.getByRole('textbox').fill('已投放粘鼠板')

  // A refusal keeps what was typed.
  await app.answer('/organism/risk/record/handle', { code: 500, message: '操作过于频繁' })
  await confirm.click()
  await expect(toast(page)).toHaveText('操作过于频繁')
  await page.unrouteAll()
  await button(page, '去处理').click()
  await expect(form.getByRole('textbox')).toHaveValue('已投放粘鼠板')
  await confirm.dblclick()
  await expect(toast(page)).toHaveText('处理成功')
  await expect(top(page).getByText('已投放粘鼠板')).toBeVisible()
  await expect(button(page, '去处理')).toBeHidden()
  // The two entries are the refused try and the accepted one, with the same remark. The empty
  // confirmation before them and the second half of the double click sent nothing.
  expect(sent.map(({ json }) => json)).toEqual(
    Array(2).fill({ recordId: '8801', handleRemark: '已投放粘鼠板' }),
  )

  await goBack(page)
  await expect(cards.first()).not.toHaveText(first)
  await top(page).getByRole('tab', { name: '处理记录' }).click()
  // Finds the card again by the last line of the text it had in today's list, since its position
  // has changed.
  await expect(cards.filter({ hasText: first.split('\n').at(-1) })).toContainText('处理时间')

  // The supervisor sees it, too.
  await app.open('/pages/food-safety/organism-risk/risk-detail/index?recordId=8801', 'zhoumin')
  await expect(top(page).getByText('已投放粘鼠板')).toBeVisible()
})

test('a detection that was handled though the reply got lost needs nothing more', async ({ app, page }) => {
  await app.open('/pages/food-safety/organism-risk/risk-detail/index?recordId=8802')
  await button(page, '去处理').click()
  const form = dialog(page, '处理原因')
  await form.getByRole('textbox').fill('已投放粘鼠板')
  // The request reaches the back end but its reply doesn't come back. The page must then find out
  // the state for itself: the handler is shown and the form closes without a second try.
  await app.loseReply('/organism/risk/record/handle')
  await form.getByRole('button', { name: '确定' }).click()
  await expect(top(page).getByText('处理人：')).toBeVisible()
  await expect(form).toBeHidden()
})
