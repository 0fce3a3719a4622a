/*
 * These browser tests follow a user from fever warnings and counts down to the single events
 * behind them, and compare what the pages show with what they ask the back end for. The helpers
 * come from `app.ts`: `watch` gives a list that grows with the requests for a path, while
 * `answer`, `hold` and `loseReply` change how a path replies. Such a list has to be requested
 * before the step whose calls it should show, and a changed reply before the step that asks for
 * it.
 */
import { button, chooseDays, dialog, expect, expectPage, test, top } from './app.ts'

const folder = '/pages/intelligent-monitor/antiepidemic-statistics'
const statistics = '/antiepidemic/device/statistical'
const ok = (data: unknown) => ({ code: 200, data })

test('the risk of a fever leads to who had it, and is gone once that was seen', async ({ app, page }) => {
  const RISKS = '/pages/food-safety/risk/risk-handle/index'
  const HANDLE = '/home/page/anti/batch/handle'
  const handled = app.watch(HANDLE)
  const counted = app.watch('/home/page/anti/temp/high/message')
  await app.open('/pages/tabbar/work/index', 'zhoumin')
  await page.evaluate(() =>
    sessionStorage.setItem('choose-shop', JSON.stringify({ shopId: 6, shopName: '长河小学食堂' })),
  )
  await page.goto('/#' + RISKS)
  await top(page).getByRole('tab', { name: '门店预警' }).click()
  const risk = top(page).getByRole('button', { name: /^人员出入温度异常/ })
  // The handling call is disturbed twice: its reply is lost, and it is held until `release` runs.
  // The test can thus return to the list while the call is still open.
  await app.loseReply(HANDLE)
  const release = await app.hold(HANDLE)
  await risk.click()
  await expectPage(page, `${folder}/overtemp-event/index`)
  await expect(top(page).getByText('报警温度：').first()).toBeVisible()

  // Who is back sooner than that was heard sees the risks counted again then, even if nobody hears that it worked.
  const before = counted.length
  await button(page, '返回').click()
  await expectPage(page, RISKS)
  // The count from before the way back is the base, so a request made earlier can't satisfy this
  // poll. The risk still shows after this first reading and goes away once the call is let
  // through.
  await expect.poll(() => counted.length).toBeGreaterThan(before)
  await expect(risk).toBeVisible()
  release()
  await expect(risk).toBeHidden()
  expect(handled.map(({ query }) => query)).toEqual([{ shopId: '6' }])
})

test('from the workbench down to a store and its fevers of today; another store is refused', async ({
  app,
  page,
}) => {
  const events = app.watch(`${statistics}/temperature/event`)
  await app.open('/pages/tabbar/work/index', 'zhoumin')
  await button(page, '客流防疫统计').click()
  await button(page, '设备门店').click()
  await expectPage(page, `${folder}/device-shop/index`)
  await top(page).getByRole('button', { name: '滨江职业高中食堂' }).click()
  await dialog(page, '暂无权限，请联系管理员').getByRole('button').click()
  await expectPage(page, `${folder}/device-shop/index`)

  await top(page).getByRole('button', { name: '江南实验小学食堂' }).click()
  await expectPage(page, `${folder}/customer-antiepidemic/index`)
  await expect.poll(() => events.at(-1)?.query).toMatchObject({ shopId: '2', size: '2' })
  const { beginTime, endTime } = events.at(-1)!.query
  expect(beginTime).toMatch(/^\d{4}\.\d\d\.\d\d$/)
  expect(endTime).toBe(beginTime)
  await button(page, '查看详情').click()
  await expectPage(page, `${folder}/overtemp-event/index`)
  await expect.poll(() => events.at(-1)?.query).toEqual({ shopId: '2', current: '1', size: '15' })
})

test('rates add up, and what was refused is no zero', async ({ app, page }) => {
  // 2 normal shops of 3 give 66.67%, and the rest is 33.33%. The other expected pair, 0.01% and
  // 99.99%, also adds up to 100%.
  const counts = { shopTotalNumber: 3, shopNormalNumber: 2, shopAbnormalNumber: 0, shopMaskNumber: 0 }
  await app.answer(`${statistics}/today`, ok(counts))
  await app.answer(`${statistics}/nearly`, { code: 500, msg: '统计服务维护中' })
  await app.open(`${folder}/first-page/index`, 'zhoumin')
  for (const rate of ['66.67%', '33.33%', '0.01%', '99.99%'])
    await expect(top(page).getByText(rate, { exact: true })).toBeVisible()
  await expect(button(page, '点击重试')).toHaveCount(1)
  // Removes the routes of the page, so the retry isn't met by the prepared refusal again.
  await page.unrouteAll()
  await button(page, '点击重试').click()
  await expect(top(page).getByLabel('近7天客流趋势')).toBeVisible()
})

test('the fevers of a node are narrowed to some days, page after page', async ({ app, page }) => {
  // The ids run from 0 to 14, so the 15 in the row looked for below is no id. That row also
  // expects 38.25 as 38.2, not 38.3, and the date without its year.
  const rows = Array.from({ length: 15 }, (_, id) => ({
    ...{ id, shopId: 1, shopName: '食堂', temperature: '38.25', createTime: '2027-01-01 08:05:09' },
  }))
  await app.answer(`${statistics}/temperature/event`, ok({ records: rows, pages: 1, total: 15 }))
  const asked = app.watch(`${statistics}/temperature/event`)
  await app.open(`${folder}/abnormal-event/index`, 'zhoumin')
  await expect(top(page).getByRole('row', { name: '15 38.2℃ 01.01 08:05:09 食堂' })).toBeVisible()
  await expect(top(page).getByText('没有更多记录')).toBeVisible()
  await button(page, '时间范围：开始时间 ~ 结束时间').click()
  await chooseDays(page, '2026-12-05', '2026-12-07')
  await expect(button(page, '时间范围：2026-12-05~2026-12-07')).toBeVisible()
  await expect
    .poll(() => asked.map(({ query }) => [query.deviceType, query.beginTime, query.endTime]))
    .toEqual([
      ['0', undefined, undefined],
      ['0', '2026-12-05', '2026-12-07'],
    ])
})
