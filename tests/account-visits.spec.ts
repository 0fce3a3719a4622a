/*
 * Drives the attendance page and checks that what it shows belongs to the day or month chosen
 * last. The first test takes single days through late, refused and repeated replies, the second
 * the names of the visits' kinds through a failure, the third the sums of a month. Each reply is
 * put in place before the step that asks for it, and the newest rule for a call wins.
 */
import { expect, rest, test, toast } from './app.ts'

const visit = (shopName: string) => ({
  code: 200,
  data: [{ shopName, checkType: 2, gradeStartTime: '09:12' }],
})

test('visits are shown for the tapped day, also when an earlier day answers late', async ({ page, app }) => {
  await page.clock.setFixedTime('2024-03-15T08:00:00')
  await app.answer('/business/work/attendance/calendar', { code: 200, data: [{ date: '2024-03-05' }] })
  await page.route('**/attendance/detail?date=*', async (route) => {
    const day = new URL(route.request().url()).searchParams.get('date')!
    // Today, the 15th, has no visits; another day gets one whose shop name carries the day as
    // asked. Days are sent without leading zeros, so the button 2024-03-05 leads to "食堂 2024-3-5".
    await route.fulfill({ json: day === '2024-3-15' ? { code: 200, data: [] } : visit(`食堂 ${day}`) })
  })
  await app.open('/pages/center/attendance/index', 'zhoumin')
  await expect(page.getByText('当天没有签到记录~')).toBeVisible()
  // This newer route runs first, holds the 4th back and then falls back to the route above, so the
  // 5th is tapped second but answered first.
  const release = await app.hold(/date=2024-3-4/)
  // Set up before the tap and awaited after the release: otherwise the check that follows could
  // pass before the late reply is in.
  const late = page.waitForResponse(/date=2024-3-4/)
  await page.getByRole('button', { name: '2024-03-04' }).click()
  await page.getByRole('button', { name: '2024-03-05' }).click()
  await expect(page.getByText('食堂 2024-3-5')).toBeVisible()
  await expect(page.getByText('自检巡店')).toBeVisible()
  release()
  await late
  await expect(page.getByText('食堂 2024-3-5')).toBeVisible()
  await expect(page.getByRole('button', { name: '2024-03-16' })).toBeDisabled()

  // The visits of one day never stand under another.
  await app.answer('/business/work/attendance/detail', { code: 500, msg: '考勤服务繁忙' })
  await page.getByRole('button', { name: '2024-03-06' }).click()
  await expect(toast(page)).toHaveText('考勤服务繁忙')
  await expect(page.getByText('食堂 2024-3-5')).toBeHidden()
  await app.answer('/business/work/attendance/detail', visit('食堂 2024-3-6'))
  await page.getByRole('button', { name: '点击重试' }).click()
  await expect(page.getByText('食堂 2024-3-6')).toBeVisible()

  // The months to come can be looked at; the visits of the chosen day stay.
  await page.getByRole('button', { name: '下个月' }).click()
  await expect(page.getByText('2024年4月')).toBeVisible()
  await expect(page.getByText('食堂 2024-3-6')).toBeVisible()
})

test('with the visits come the names of their kinds', async ({ page, app }) => {
  await app.answer('/system/dict/', { status: 500 })
  await app.answer('/business/work/attendance/detail', { status: 500 })
  await app.open('/pages/center/attendance/index', 'zhoumin')
  await expect(page.getByRole('button', { name: '点击重试' })).toBeVisible()
  // Both failed reads have to be over before their rules go, so that only the retry can bring the
  // names.
  await rest(page)
  await page.unrouteAll()
  await app.answer('/business/work/attendance/detail', visit('闻涛中学食堂'))
  await page.getByRole('button', { name: '点击重试' }).click()
  await expect(page.getByText('自检巡店')).toBeVisible()
})

test('the month’s count covers kinds that the chart doesn’t name', async ({ page, app }) => {
  await page.clock.setFixedTime('2024-03-15T08:00:00')
  const data = [
    { checkType: 1, num: 4 },
    { checkType: '3', num: 2 },
    { checkType: 9, num: 1 },
  ]
  await app.answer('/business/work/attendance/month', { code: 200, data })
  await app.open('/pages/center/attendance/index', 'zhoumin')
  await page.getByRole('tab', { name: '月度汇总' }).click()
  await expect(page.getByText('7次')).toBeVisible()
  // Kind 2 is missing from the reply and counts 0, and the text '3' counts like a number. The
  // chart names 4 + 0 + 2 = 6, while the total of 7 includes kind 9.
  await expect(page.getByRole('img', { name: '任务考勤 4次，自检考勤 0次，抽查考勤 2次' })).toBeVisible()

  // Each time the tab is opened, the sums are read again, for the month that was chosen last.
  await page.getByRole('button', { name: '上个月' }).click()
  const asked = app.watch('/business/work/attendance/month')
  await app.answer('/business/work/attendance/month', { code: 200, data: [{ checkType: 1, num: 5 }] })
  await page.getByRole('tab', { name: '考勤签到' }).click()
  await page.getByRole('tab', { name: '月度汇总' }).click()
  await expect(page.getByText('5次')).toBeVisible()
  // Exactly one read is expected for the reopened tab: February, one month before the fixed clock.
  expect(asked.map(({ query }) => query)).toEqual([{ yearMonth: '2024-2' }])
})
