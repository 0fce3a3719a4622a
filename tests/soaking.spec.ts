/*
 * Opens the soaking records, picks one kind of vegetable by its tab and reads the explanation of
 * the limits.
 */
import { button, dialog, expect, test, top } from './app.ts'

test('soaked vegetables are listed by kind, with what is long enough', async ({ app, page }) => {
  const asked = app.watch('/videos/alarm/soak/record/page')
  await app.open('/pages/bill/soak/index')
  await top(page).getByRole('tab', { name: '叶菜' }).click()
  const rows = top(page).locator('article')
  await expect(rows.first()).toContainText('叶菜')
  await expect(rows.filter({ hasText: '瓜果' })).toHaveCount(0)
  // Opening asks for records without a type; the tab adds a request with type 0.
  expect(asked.map(({ query }) => query.type)).toEqual([undefined, '0'])
  await button(page, '浸泡达标说明').first().click()
  await expect(dialog(page, '浸泡达标')).toContainText('瓜果≥20分钟，叶菜≥30分钟')
})
