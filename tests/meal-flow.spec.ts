/*
 * Checks the page that counts guests: the steps from day to day, and the queue at one stall beside
 * that of all. Made-up counts are followed into the number shown and the request for the trend.
 */
import { button, dialog, expect, test, toast, top } from './app.ts'

const PAGE = '/pages/intelligent-monitor/meal-flow/index'

test('guests are counted day by day, but not in the future', async ({ app, page }) => {
  const asked = app.watch('/videos/shop/device/passengerFlow/analysis')
  await app.open(PAGE)
  await expect(top(page).getByText('实时人数')).toBeVisible()
  await button(page, '后一天').click()
  await expect(toast(page)).toHaveText('不能选择未来时间')
  await button(page, '前一天').click()
  // Two requests mean that the refused step into the future sent none.
  await expect.poll(() => asked.length).toBe(2)
  expect(asked[1].json.endTime < asked[0].json.endTime).toBe(true)
})

test('a stall’s queue, beside that of all', async ({ app, page }) => {
  const people = { stallId: 1, stallName: '一号档口', regionPeopleNumber: 7 }
  await app.answer('/videos/shop/device/stall/passengerFlow/info', {
    code: 200,
    data: [people, { stallId: 2, stallName: '面点档口' }, { ...people, stallId: 3, regionPeopleNumber: '5' }],
  })
  const asked = app.watch('/videos/shop/device/stall/passengerFlow/trend')
  await app.open(PAGE)
  await top(page).getByRole('tab', { name: '档口热度' }).click()
  const waiting = top(page).locator('p', { hasText: '近半小时候餐人数' }).locator('strong')
  await expect(waiting).toHaveText('12')
  await button(page, '全部档口').click()
  await dialog(page, '请选择筛选档口').getByText('面点档口').click()
  await expect(waiting).toHaveText('0')
  await expect.poll(() => asked.at(-1)!.json).toEqual({ shopId: 1, stallId: 2 })
})
