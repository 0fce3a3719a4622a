/*
 * Checks the pages for the use of power and water: the figures of a region, the quotas that
 * trigger a reminder, and the chart of a day. Quotas are typed into a dialog, and what it sends is
 * compared with the region of the figures shown. Forced answers separate a refusal by the back end
 * from no usable answer at all, and give the chart days of different length.
 */
import { button, dayIn, dialog, expect, test, toast, top } from './app.ts'

const POWER = '/pages/intelligent-monitor/elec-use/index'

test('a region’s use on a day, and quotas that are kept for it alone', async ({ app, page }) => {
  const asked = app.watch('/videos/dudiz/device/consumeEnergy/contrast')
  const saved = app.watch('/region/power/quota/setup')
  await app.open(POWER)
  await expect(top(page).locator('.figure-row')).toContainText(/\d+\.\d\dkw·h/)
  await top(page).getByRole('tab', { name: '冷库' }).click()
  await expect.poll(() => asked.at(-1)!.json).toMatchObject({ selectType: 3, type: 54 })
  // The region is taken from the request for the figures, so the quota saved below is held against
  // what the page really showed.
  const { regionId } = asked.at(-1)!.json

  await button(page, '设置提醒值').click()
  const quotas = dialog(page, '用电超限提醒设置')
  const field = (name: string) => quotas.getByLabel(name)
  // Each row holds the daily and the monthly quota and the message they lead to. The last two
  // messages differ by one character, 的, and so tell which of the two fields was refused.
  for (const [day, month, fault] of [
    ['', '', '请填写日、月用电额度值'],
    ['1.5', '', '请输入大于等于0的整数'],
    ['', '05', '请输入大于等于0整数'],
  ]) {
    await field('日用电').fill(day)
    await field('月用电').fill(month)
    await button(page, '确定').click()
    await expect(toast(page)).toHaveText(fault)
  }
  await field('月用电').fill('9000')
  await button(page, '确定').click()
  await expect(quotas).toBeHidden()
  // One quota is enough, and the empty one is left out. The single entry also shows that none of
  // the three refused attempts was sent.
  expect(saved.map(({ json }) => json)).toEqual([{ monthQuota: '9000', shopId: 1, regionId }])

  await button(page, '设置提醒值').click()
  await expect(field('月用电')).toHaveValue('9000')
})

test('a region whose quotas the back end refuses to tell gets some; figures come back with another try', async ({
  app,
  page,
}) => {
  const saved = app.watch('/region/water/quota/setup')
  // A refusal with a code in its body lets the dialog open without values, so that first quotas
  // can be set. The failed HTTP status further down keeps it closed.
  await app.answer('/region/water/quota/info', { code: 500, message: '未设置额度' })
  await app.answer('/videos/dudiz/device/consumeEnergy/contrast', { code: 500, message: '统计读取失败' })
  await app.open('/pages/intelligent-monitor/water-use/index')
  await button(page, '设置提醒值').click()
  const quotas = dialog(page, '用水超限提醒设置')
  await quotas.getByLabel('日用水').fill('30')
  await button(page, '确定').click()
  await expect(toast(page)).toHaveText('设置成功')
  await expect(quotas).toBeHidden()
  expect(saved.map(({ json }) => json)).toEqual([{ dayQuota: '30', shopId: 1, regionId: '0' }])

  // Without an answer, nobody knows whether there are any.
  await app.answer('/region/water/quota/info', { status: 500 })
  await button(page, '设置提醒值').click()
  await expect(toast(page)).toHaveText('无法获取数据，请稍后再试')
  await expect(quotas).toHaveCount(0)
  await app.answer('/videos/dudiz/device/consumeEnergy/contrast', {
    code: 200,
    data: { monthNum: 12.5, todayNum: '1.4' },
  })
  await button(page, '点击重试').click()
  // Figures are rounded to whole cubic metres, whether they come as numbers or as text: 12.5
  // becomes 13 and '1.4' becomes 1. The missing figure for yesterday shows as 0.
  await expect(top(page).locator('.figure-row')).toHaveText('13m³本月用水1m³今日用水0m³昨日用水')
})

test('an hour that the day hasn’t reached shows only the day before', async ({ app, page }) => {
  const today = dayIn(0)
  await page.route('**/day/consumeEnergy/trend', (route) => {
    // Today has a value for the first hour alone, the day before for both, though the hours listed
    // are the same.
    const series = route.request().postDataJSON().startDate === today ? [1] : [2, 3]
    return route.fulfill({ json: { code: 200, data: { categories: ['00:00', '01:00'], series } } })
  })
  await app.open(POWER)
  const chart = top(page).getByRole('img', { name: '日用电趋势' })
  await expect(chart.locator('canvas')).toBeVisible()
  await expect(top(page).locator('.figure-row')).toBeVisible()
  // The second hover, a few pixels further, makes the pointer move within the chart and not just
  // arrive there.
  const touch = async (x: number) => {
    await chart.hover({ position: { x, y: 90 } })
    await chart.hover({ position: { x: x + 3, y: 100 } })
  }
  await touch(100)
  await expect(chart).toHaveText('00:00 今日用电:1.00kw·h(度)00:00 昨日用电:2.00kw·h(度)')
  await touch(250)
  // Today's line is left out for this hour; a 0.00 would pass off an hour without data as one
  // without use.
  await expect(chart).toHaveText('01:00 昨日用电:3.00kw·h(度)')
})
