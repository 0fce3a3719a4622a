/*
 * Checks the alarm statistics page: its period, its figures by type, and the list that a type
 * opens. The tests compare what the page asks for with what it shows, partly with replies of their
 * own and partly with the demo's. The last one gives three statistics pages nothing to show and
 * expects no offer to retry.
 */
import { button, chooseDays, expect, expectPage, rest, test, toast, top } from './app.ts'

const PAGE = '/pages/food-safety/alarm-census/alarm-census/index'
const statistics = '/data/statistics/alarm'

test('a period of one’s own is counted, and a type’s list opens for it', async ({ app, page }) => {
  await page.clock.setFixedTime(new Date('2027-03-05T12:00:00+08:00'))
  // Watching has to start before the page opens, or its first calls would be missed.
  const asked = app.watch(statistics)
  await app.answer(`${statistics}/overview`, {
    code: 200,
    data: [
      { alarmType: 3, label: '离人报警', num: 4, percent: '80%' },
      { alarmType: 77, label: '新型报警', num: 1, percent: '20%' },
    ],
  })
  await app.open(PAGE)
  // Seven days with both ends counted: February 27 and 28, then March 1 to 5.
  await expect(top(page).getByText('时间范围 : 2027.02.27~2027.03.05')).toBeVisible()
  // The calls go out one by one, so the loop below waits until there are three; it would pass over
  // an empty list.
  await expect.poll(() => asked.length).toBe(3)
  for (const { query } of asked)
    expect(query).toEqual({ shopId: '1', beginTime: '2027.02.27', endTime: '2027.03.05', dateType: '3' })

  await page.getByRole('tab', { name: '自定义' }).click()
  const tomorrow = page.getByRole('button', { name: '2027-03-06', exact: true })
  await expect(tomorrow).toBeDisabled()
  await chooseDays(page, '2027-03-02', '2027-03-04')
  await expect(top(page).getByText('时间范围 : 2027.03.02~2027.03.04')).toBeVisible()
  await expect(page.getByRole('tab', { name: '自定义' })).toHaveAttribute('aria-selected', 'true')

  // The page shows no figures for a type that it doesn't know.
  await expect(page.getByRole('button', { name: '离人报警 4 80%' })).toBeVisible()
  await page.getByRole('button', { name: '新型报警', exact: true }).click()
  await expectPage(page, '/pages/food-safety/alarm-census/alarm-detail/index')
  // The route lives behind the # of the address, so its query has to be cut from the hash; the
  // URL's own search part doesn't hold it.
  const query = new URLSearchParams(new URL(page.url()).hash.split('?')[1])
  expect(Object.fromEntries(query)).toMatchObject({
    alarmType: '77',
    titleName: '新型报警',
    beginTime: '2027.03.02',
    endTime: '2027.03.04',
    dateType: '5',
  })
})

test('figures of another period don’t stay under a new one that was refused', async ({ app, page }) => {
  await app.open(PAGE)
  const counted = page.getByRole('button', { name: /^AI行为分析报警 \d+ [\d.]+%$/ })
  await expect(counted).toBeVisible()
  await app.answer(`${statistics}/overview`, { code: 500, msg: '统计服务维护中' })
  await page.getByRole('tab', { name: '30天' }).click()
  await expect(toast(page)).toHaveText('统计服务维护中')
  // The refused period must take the old figures away, or they would be read as those of the 30
  // days.
  await expect(counted).toBeHidden()

  await page.unrouteAll()
  await page.getByRole('button', { name: '点击重试' }).click()
  await expect(counted).toBeVisible()
})

test('the list of a type has as many alarms as were counted', async ({ app, page }) => {
  await app.open(PAGE)
  const counted = page.getByRole('button', { name: /^AI行为分析报警 \d+ [\d.]+%$/ })
  // The first run of digits is the number of alarms, the second belongs to the percentage:
  // "AI行为分析报警 12 40%" gives 12.
  const count = Number((await counted.innerText()).match(/\d+/)![0])
  await counted.click()
  await expect(top(page).getByRole('button', { name: '查看图片' })).toHaveCount(count)
})

test('statistics without anything to tell are empty, not failed', async ({ app, page }) => {
  // The rule fits by the beginning of the path, so it covers the overview and all other calls
  // below it.
  await app.answer('/data/statistics', { code: 200, data: {} })
  await app.answer('/videos/app/env', { code: 200, data: {} })
  for (const address of [
    PAGE,
    '/pages/intelligent-monitor/ai-analyse/first-page/index',
    '/pages/intelligent-monitor/ambient-watch/first-page/index',
  ]) {
    await app.open(address, 'zhoumin')
    await expectPage(page, address)
    await expect(top(page).getByRole('heading', { name: /报警/ }).first()).toBeVisible()
    // A count of 0 is true at once while replies are still under way, so the page has to come to
    // rest first.
    await rest(page)
    await expect(button(page, '点击重试')).toHaveCount(0)
  }
})
