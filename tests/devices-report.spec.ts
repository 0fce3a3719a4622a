/*
 * Tests the statistical report: its summary, the event trend, the device ranking and the scene
 * cards. The summary comes first, because its `updateTime` decides the day for which the daily
 * figures are requested. The tabs and filters then send requests of their own, which the tests
 * watch to check pages and parameters. Since the summary can also be refused, the last test
 * follows the way from the error through a retry to the figures.
 */
import { expect, test, toast, top } from './app.ts'

const PAGE = '/pages/food-safety/statistical-report/index/index'
const summary = '/shop/scene/device/statistical/report/app'
/**
 * Without `exact`, Playwright would also accept tabs that merely contain the name.
 */
const tab = (name: string) => ({ name, exact: true })

test('the report is of the day that was counted last; its trend is narrowed to one type of events', async ({
  app,
  page,
}) => {
  const data = { shopName: '滨江第一中学食堂', updateTime: '2026-12-30 23:59:00', todayAlarmNumber: 0 }
  await app.answer(summary, { code: 200, data })
  await app.answer('/videos/alarm/event/rank', { code: 200, data: null })
  const days = app.watch('/videos/alarm/alarm/statistic')
  const trends = app.watch('/videos/alarm/alarm/line/chart')
  await app.open(PAGE)
  await expect(page.getByText('2026年12月30日 23:59:00统计已更新')).toBeVisible()
  await expect(page.getByText('今日工作很好，未发生报警事件')).toBeVisible()
  // The day comes from `updateTime`, not from the clock of the machine that runs the test.
  expect(days[0].query).toEqual({ shopId: '1', date: '2026-12-30' })

  await page.getByRole('button', { name: '事件类型' }).click()
  await page.getByRole('radio', { name: '水浸' }).click()
  await expect(page.getByRole('button', { name: '水浸' })).toBeVisible()
  await expect.poll(() => trends.at(-1)!.query).toEqual({ shopId: '1', eventType: '12', eventName: '水浸' })

  await page.getByRole('button', { name: '刷新' }).click()
  await expect(toast(page)).toHaveText('刷新成功')
  await expect(page.getByRole('button', { name: '事件类型' })).toBeVisible()
  // Refreshing also clears the filter: the type and its name are gone from the query, and the
  // button has its general label back.
  await expect.poll(() => trends.at(-1)!.query).toEqual({ shopId: '1' })
})

test('devices are ranked on through all pages, and from the first one again after another tab', async ({
  app,
  page,
}) => {
  const asked = app.watch('/videos/alarm/device/rank')
  await app.open(PAGE)
  // The open tab is read anew after the summary.
  await expect(page.getByText('统计已更新')).toBeVisible()
  await page.getByRole('tab', tab('设备排名')).click()
  // Row 0 is the header, so row 10 holds the tenth device. Scrolling to it brings in the second
  // page, which starts with number 11.
  await top(page).getByRole('row').nth(10).scrollIntoViewIfNeeded()
  await expect(top(page).getByRole('row').nth(11)).toContainText('11')

  await page.getByRole('tab', tab('事件日志')).click()
  await expect(page.getByText('场景空间：').first()).toBeVisible()
  await page.getByRole('tab', tab('设备排名')).click()
  await expect(top(page).getByRole('row').nth(1)).toContainText('01')
  // Coming back to the tab starts at page 1 again. Later requests are cut off, as further pages
  // may follow.
  await expect.poll(() => asked.map(({ query }) => query.current).slice(0, 3)).toEqual(['1', '2', '1'])
})

test('a scene without offline devices is wholly online, one that wasn’t counted isn’t', async ({
  app,
  page,
}) => {
  // The first scene reports an offline rate of 0, which makes 100% online. The second has no rate
  // at all, and that must show as 0% and not as fully online.
  await app.answer('/shop/scene/device/scene/overview/app', {
    code: 200,
    data: [
      { sceneName: '验收区', deviceType: 63, deviceCount: 2, deviceTypeCount: 1, deviceUnOnlineRate: 0 },
      { sceneName: '就餐大厅', deviceType: 15, deviceCount: 1, deviceTypeCount: 1, alarmTotal: 3 },
    ],
  })
  await app.open(PAGE)
  await page.getByRole('tab', tab('场景概览')).click()
  const cards = top(page).locator('.cards article')
  await expect(cards.nth(0)).toHaveText('验收区2设备数量1设备类型设备在线率100%')
  await expect(cards.nth(1)).toHaveText('就餐大厅1设备数量1设备类型3报警事件0事件类型设备在线率0%')
})

test('a refused summary can be asked for again and holds no figures back', async ({ app, page }) => {
  await app.answer(summary, { code: 500, msg: '统计服务维护中' })
  await app.open(PAGE)
  await expect(toast(page)).toHaveText('统计服务维护中')
  await expect(page.getByText('较上日')).toBeVisible()
  // Watching starts after the refusal, so the date checked at the end belongs to a request made
  // from here on.
  const days = app.watch('/videos/alarm/alarm/statistic')
  await app.answer(summary, { code: 200, data: { updateTime: '2026-12-30 23:59:00' } })
  await page.getByRole('button', { name: '点击重试' }).click()
  await expect(page.getByText('统计已更新')).toBeVisible()
  await expect.poll(() => days.at(-1)?.query.date).toBe('2026-12-30')
})
