/*
 * These browser tests drive the pages for morning checks and attendance from the outside: they tap
 * what a user sees, and judge both the screen and the requests sent for it. The usual order is to
 * set the clock and the canned replies first, then open a page, since its first requests go out on
 * opening. Requests gathered by `app.watch` are read afterwards, mostly by polling, because a
 * request may leave a moment after the tap that causes it. Dates go out with dots, as in
 * 2027.05.18, while the screen shows them with dashes or Chinese units.
 */
import { readFile } from 'node:fs/promises'
import { chooseDays, expect, test } from './app.ts'

const DAY_VIEW = '/pages/food-safety/morning-check/index/index'
const CHECK_REPORT = '/pages/food-safety/morning-check/enter/index'
const ATTENDANCE = '/pages/food-safety/attendance-management/index/index'
const ATTENDANCE_REPORT = '/pages/food-safety/attendance-management/enter/index'
const DETAIL = '/pages/food-safety/morning-check/detail/index'
const checkRows = '/shop/morning/check/detail/attendance'
const profile = '/business/shop/shop/message/'

/**
 * The least that a list of checks needs: one record for each name, and a single page, so that
 * there is no second page to ask for.
 */
const records = (...names: string[]) => ({
  code: 200,
  data: { records: names.map((staffName) => ({ staffName })), pages: 1 },
})

test('a late reply never puts the checks of one day under another', async ({ app, page }) => {
  // Holds the unsent replies in the order of their requests, so that the test can give them in the
  // opposite order.
  const replies: (() => Promise<void>)[] = []
  await page.route(`**/api${checkRows}*`, async (route) => {
    // The name in the row repeats the day that was asked for, which shows later whose reply is on
    // the screen.
    const day = new URL(route.request().url()).searchParams.get('beginTime')!
    replies.push(() => route.fulfill({ json: records(`员工 ${day}`) }))
  })
  await page.clock.setFixedTime('2027-05-18T09:00:00+08:00')
  await app.open(DAY_VIEW)
  await page.getByRole('button', { name: /\d年/ }).tap()
  await chooseDays(page, '2027-04-09')
  // Both requests must be waiting before one is answered: index 0 is for today, 2027.05.18, and
  // index 1 for the chosen 2027.04.09.
  await expect.poll(() => replies.length).toBe(2)

  await replies[1]()
  await expect(page.getByText(/员工 .*\.09/)).toBeVisible()
  // The wait begins before the old reply is let go; begun afterwards, it could miss the response
  // and hang.
  const late = page.waitForResponse((response) => response.url().includes(checkRows))
  await replies[0]()
  await (await late).finished()
  // One frame and one timer give the page time to draw the late reply. Without this, the checks
  // below could pass just because the wrong row wasn't there yet.
  await page.evaluate(() => new Promise((drawn) => requestAnimationFrame(() => setTimeout(drawn))))
  await expect(page.getByText(/员工/)).toHaveCount(1)
  await expect(page.getByText(/员工 .*\.09/)).toBeVisible()
})

test('a chosen day can be given up for today', async ({ app, page }) => {
  await page.clock.install({ time: '2027-05-18T09:00:00+08:00' })
  const calls = app.watch(checkRows)
  await app.open(DAY_VIEW)
  const day = page.getByRole('button', { name: /\d年/ })
  await day.tap()
  await chooseDays(page, '2027-04-09')
  await expect(day).toHaveText('2027年04月09日')
  await day.tap()
  await page.getByRole('button', { name: '重置' }).tap()
  await expect(day).toHaveText('2027年05月18日')
  await expect(page.getByRole('dialog')).toBeHidden()
  // The whole list is compared, so a change of day that asks twice, or a reset that doesn't ask at
  // all, fails here.
  await expect
    .poll(() => calls.map(({ query }) => query.beginTime))
    .toEqual(['2027.05.18', '2027.04.09', '2027.05.18'])
})

test('a store that only checks at noon starts with the noon check', async ({ app, page }) => {
  // '2' is the noon check. The store has no other, so the page can't begin with the morning check,
  // '1'.
  await app.answer(profile, { code: 200, data: { checkModel: '2' } })
  const calls = app.watch(checkRows)
  await app.open(DAY_VIEW)
  await expect(page.getByText('午检数据导出')).toBeVisible()
  await expect(page.getByRole('tab', { name: '未午检' })).toBeVisible()
  await expect.poll(() => calls.at(-1)?.query.checkModel).toBe('2')
})

test('the checks of a store are listed in its own order, beginning with the morning check', async ({
  app,
  page,
}) => {
  // The order in the setting is the order of the choices: '3;1' gives 夜检, then 晨检. The page still
  // begins with 晨检, although it comes second.
  await app.answer(profile, { code: 200, data: { checkModel: '3;1' } })
  const calls = app.watch(checkRows)
  await app.open(DAY_VIEW)
  // Without `exact`, the name would also match longer ones that contain 晨检.
  await page.getByRole('button', { name: '晨检', exact: true }).tap()
  await expect(page.getByRole('radio')).toHaveText(['夜检', '晨检'])
  await page.getByRole('radio', { name: '夜检' }).tap()
  await expect(page.getByText('夜检数据导出')).toBeVisible()
  await expect.poll(() => calls.at(-1)?.query.checkModel).toBe('3')

  // The detail page gets no kind of check in its address, so it has to pick the morning check by
  // itself, again from second place.
  await app.open(`${DETAIL}?time=2024.05.01`)
  await expect(page.getByText('2024-05-01 晨检详情')).toBeVisible()
  await expect(page.getByRole('tab', { name: '晨检', exact: true })).toHaveAttribute('aria-selected', 'true')
  await page.getByRole('tab', { name: '夜检', exact: true }).tap()
  await expect(page.getByRole('tab', { name: '已夜检' })).toBeVisible()
  await expect.poll(() => calls.at(-1)?.query).toMatchObject({ checkModel: '3', beginTime: '2024.05.01' })
})

test('fever, photos and the time of a check can be seen at a glance', async ({ app, page }) => {
  const face = '/demo/face/陈慧.svg'
  const palm = '/demo/palm/陈慧.svg'
  const day = '2027-05-03 07:05:10'
  // The three records cover the border between normal and fever, 37.2 against 37.3, a temperature
  // that arrives as text instead of a number, and somebody without any check.
  await app.answer(checkRows, {
    code: 200,
    data: {
      pages: 1,
      records: [
        { staffName: '陈慧', temperature: 37.2, staffFace: face, palmPic: palm, checkTime: day },
        { staffName: '李建平', temperature: '37.3', staffFace: face },
        { staffName: '许新', staffDept: '厨务部', staffPost: '厨师' },
      ],
    },
  })
  await app.open(DAY_VIEW)
  const rows = page.locator('.person-row')
  await expect(rows.nth(0)).toContainText(/陈慧\s*37\.2℃\s*正常.*07:05/)
  await expect(rows.nth(1)).toContainText(/37\.3℃\s*发热/)
  await expect(rows.nth(2)).toContainText('厨务部 · 厨师')
  // A missing temperature must leave out the unit as well, and a missing photo must leave no empty
  // image behind.
  await expect(rows.nth(2)).not.toContainText('℃')
  await expect(rows.nth(2).locator('img')).toHaveCount(0)

  await rows.nth(0).getByRole('button', { name: '查看照片' }).tap()
  // The two pictures are the face and the palm of the first record.
  await expect(page.getByText('1 / 2')).toBeVisible()
})

test('a day and a month show their figures and rates, the calendar those of each day', async ({
  app,
  page,
}) => {
  await page.clock.install({ time: '2027-05-18T09:00:00+08:00' })
  await app.answer('/shop/morning/check/month/statistics', {
    code: 200,
    data: [
      { date: '2027-05-03', info: '0%', attendanceCount: 0, normalCount: 0, abnormalCount: 0 },
      { date: '2027-05-04', info: '100%', attendanceCount: 7, normalCount: 6, abnormalCount: 1 },
      { date: '2027-05-05', info: '57.1%', attendanceCount: 4, normalCount: 3, abnormalCount: 1 },
    ],
  })
  // The rates follow from these: 4 of 7 checked is 57.1%, and 3 of the 4 checked being normal is
  // 75.0%.
  const figures = { attendanceCount: 4, shouldAttendanceCount: 7, normalCount: 3, abnormalCount: 1 }
  await app.answer('/shop/morning/check/today', { code: 200, data: { ...figures, checkPersons: 7 } })
  // Spreading the text gives one person for each character, eight in all, which makes the list
  // long enough to scroll.
  await app.answer(checkRows, records(...'赵钱孙李周吴郑王'))
  const months = app.watch('/shop/morning/check/month')
  const days = app.watch('/shop/morning/check/today')
  await app.open(DAY_VIEW)
  await expect(page.locator('.rate-gauge')).toHaveText(/应检人数 7\s*3\s*\/\s*4\s*体温正常 \/ 晨检人数/)
  await expect(page.locator('.figure-row')).toHaveText(
    /3\s*体温正常\s*1\s*体温异常\s*57.1%\s*晨检率\s*75.0%\s*正常率/,
  )
  // Somebody far down the day's list sees the month from its top.
  await page.locator('.person-row').last().scrollIntoViewIfNeeded()
  await page.getByRole('tab', { name: '月统计' }).tap()
  await expect(page.getByText('月数据汇总')).toBeInViewport()

  // The reply says 0% for this day, but with an attendance count of 0 the calendar shows 未晨检
  // instead of a rate.
  await expect(page.getByRole('button', { name: '2027-05-03 未晨检' })).toBeVisible()
  await expect(page.getByRole('button', { name: '2027-05-04 100%' })).toBeVisible()
  // The month's figures are sums over its days: 0 + 7 + 4 = 11 checked, 0 + 6 + 3 = 9 normal and 0
  // + 1 + 1 = 2 abnormal. A dash stands for the unchecked, whom the reply doesn't count.
  await expect(page.locator('.figure-row').first()).toHaveText(
    /11\s*已晨检\s*-\s*未晨检\s*9\s*体温正常\s*2\s*体温异常/,
  )
  // This is 3 out of 7, or 42.86%, rounded to one decimal.
  await expect(page.getByText('42.9%')).toBeVisible()
  // The clock stands in May 2027, and months that haven't begun can't be opened.
  await expect(page.getByRole('button', { name: '下个月' })).toBeDisabled()

  await page.getByRole('button', { name: '2027-05-05' }).tap()
  await expect(page.getByText('2027-05-05 晨检统计')).toBeVisible()
  await expect.poll(() => days.at(-1)!.query.date).toBe('2027.05.05')
  // Another day of the same month needs new figures for that day only; the calendar isn't read
  // again.
  expect(months).toHaveLength(1)

  await page.getByRole('button', { name: '上个月' }).tap()
  await expect(page.getByText('2027-04-01 晨检统计')).toBeVisible()
  await expect.poll(() => months.length).toBe(2)
  // Another month selects its first day, and is asked for up to its real last day, here the 30th.
  expect(months[1].query).toMatchObject({ beginTime: '2027.04.01', endTime: '2027.04.30' })
  await expect.poll(() => days.at(-1)!.query.date).toBe('2027.04.01')
})

test('attendance is filtered by what is ticked, and all states at once', async ({ app, page }) => {
  const rows = '/shop/attendance/detail/attendanceStatisticsDetail'
  // The states are numbered from 1 to 6 in this order. The sixth, a dash, gets no tag, which is
  // why five tags are expected for six people.
  await app.answer(rows, {
    code: 200,
    data: {
      pages: 1,
      records: ['正常', '异常', '缺勤', '休息', '请假', '-'].map((state, i) => ({
        staffName: `${state}的人`,
        attendanceStatus: i + 1,
      })),
    },
  })
  const calls = app.watch(rows)
  await app.open(ATTENDANCE)
  const tags = page.locator('.person-row .status-tag')
  await expect(tags).toHaveText(['正常', '异常', '缺勤', '休息', '请假'])

  const filter = page.getByRole('button', { name: '全部' })
  await filter.tap()
  await page.getByRole('checkbox', { name: '请假' }).tap()
  // Left without a confirmation, the list shows everybody, and its filter says so.
  await page.getByRole('button', { name: '关闭' }).tap()
  await expect(filter).not.toHaveClass(/lit/)
  // Closing the filter asks for nothing, so the request from opening the page is still the only
  // one.
  expect(calls).toHaveLength(1)

  // With a mouse: the close button lay over the filter, where a quick second tap of a finger is ignored.
  await filter.click()
  // The tick outlives the closing, although it hasn't been applied. It therefore counts in the
  // next confirmation.
  await expect(page.getByRole('checkbox', { name: '请假' })).toBeChecked()
  await page.getByRole('checkbox', { name: '出勤' }).tap()
  await page.getByRole('button', { name: '确认' }).tap()
  // 出勤 stands for two states, 1 and 2; with 请假, which is 5, this makes '1,2,5'.
  await expect.poll(() => calls.at(-1)!.query.attendanceStatus).toBe('1,2,5')
  await expect(filter).toHaveClass(/lit/)

  await filter.tap()
  await page.getByRole('checkbox', { name: '全部' }).tap()
  // Ticking 全部 takes effect at once, without the confirm button.
  await expect.poll(() => calls.at(-1)!.query.attendanceStatus).toBe('1,2,3,4,5')
  await page.getByRole('button', { name: '重置' }).tap()
  // The four requests come from opening, confirming, ticking 全部 and resetting. The last one leaves
  // the filter out altogether instead of naming all states.
  await expect.poll(() => calls.length).toBe(4)
  expect(calls[3].query).not.toHaveProperty('attendanceStatus')
})

test('a calendar whose rates could not be read asks for them again', async ({ app, page }) => {
  const rates = '/shop/attendance/detail/todayAttendanceMonth'
  await page.clock.install({ time: '2027-05-18T09:00:00+08:00' })
  await app.answer(rates, { status: 502 })
  await app.open(ATTENDANCE)
  await page.getByRole('tab', { name: '月统计' }).tap()
  const retry = page.getByRole('button', { name: '点击重试' })
  await expect(retry).toBeVisible()
  // This reply replaces the 502 given before, so that the same request succeeds on the second try.
  await app.answer(rates, { code: 200, data: [{ date: '2027-05-04', info: '94.1%' }] })
  await retry.tap()
  await expect(page.getByRole('button', { name: '2027-05-04 94.1%' })).toBeVisible()
  await expect(retry).toBeHidden()
})

test('a report of more than 32 days is refused before it is asked for', async ({ app, page }) => {
  await page.clock.install({ time: '2027-05-18T09:00:00+08:00' })
  const calls = app.watch('/shop/morning/check/web')
  await app.open(`${CHECK_REPORT}?time=2027.05.18&type=month&checkModel=1`)
  await page.getByText('开始日期').tap()
  // Both ends count: 21 days from April 10 to 30 and 12 in May make 33, one more than allowed.
  await chooseDays(page, '2027-04-10', '2027-05-12')
  await page.getByRole('button', { name: '导出报表' }).tap()
  await expect(page.getByText('只允许导出32天的数据')).toBeVisible()
  expect(calls).toHaveLength(0)
})

test('a monthly report is written, downloaded, and is a workbook', async ({ app, page }) => {
  // 35 days is more than the longest month, so the date lies in an earlier month than today,
  // whenever the test runs.
  const weeksAgo = new Date(Date.now() - 35 * 86_400_000).toISOString().slice(0, 10)
  await app.open(`${ATTENDANCE_REPORT}?time=${weeksAgo.replaceAll('-', '.')}&type=month`)
  const calls = app.watch('/shop/attendance/detail/app')
  // The wait for the download is set up before the tap, which may start it at once.
  const download = page.waitForEvent('download')
  await page.getByRole('button', { name: '导出报表' }).tap()
  const file = await download
  expect(file.suggestedFilename()).toBe('考勤报表.xlsx')
  const content = await readFile(await file.path())
  // A workbook in the xlsx format is a ZIP archive, and these are the first four bytes of one. An
  // error page saved under the right name would fail here.
  expect(content.subarray(0, 4).toString()).toBe('PK\x03\x04')

  // A monthly report begins on the first, whichever day was in the address: 2027-04-13 becomes
  // 2027.04.01. The same date goes out under three names.
  const first = `${weeksAgo.slice(0, 7).replace('-', '.')}.01`
  expect(calls[0].query).toMatchObject({
    isWeb: '0',
    beginTime: first,
    startTime: first,
    attendanceDate: first,
  })
})

test('days without records give no report, and a failed export can be tried again', async ({ app, page }) => {
  await app.open(`${CHECK_REPORT}?time=2020.05.01`)
  await page.getByRole('button', { name: '导出报表' }).tap()
  await expect(page.getByText('所选时间段暂无数据，导出失败')).toBeVisible()

  await app.answer('/shop/morning/check/web', { status: 502 })
  await page.getByRole('button', { name: '导出报表' }).tap()
  await expect(page.getByText('无法获取数据，请稍后再试')).toBeVisible()
  // The progress message has to go after a failure too, or it would stay over the button needed
  // for another try.
  await expect(page.getByText('正在为您导出报表')).toBeHidden()
})

test('an export is asked for once, however often the user taps, and is given up by leaving', async ({
  app,
  page,
}) => {
  const calls = app.watch('/shop/morning/check/web')
  // The export stays unanswered until `answer` is called, which keeps the progress message up for
  // the taps below.
  const answer = await app.hold('/shop/morning/check/web')
  let downloads = 0
  page.on('download', () => downloads++)

  await app.open(DAY_VIEW)
  await page.getByText('晨检数据导出').tap()
  const send = page.getByRole('button', { name: '导出报表' })
  await send.tap()
  await expect(page.getByText('正在为您导出报表，请勿退出')).toBeVisible()
  // A bare click beside the message tries to dismiss it, and the forced tap skips Playwright's
  // check that the button can be reached.
  await page.mouse.click(180, 100)
  await send.tap({ force: true })
  await expect(page.getByText('正在为您导出报表，请勿退出')).toBeVisible()
  expect(calls).toHaveLength(1)

  await page.goBack()
  await expect(send).toBeHidden()
  // The file still arrives after the user has left. Waiting for it, and then for a drawn frame,
  // makes the count of 0 downloads mean something.
  const file = page.waitForResponse('**/files/export/**')
  answer()
  await (await file).finished()
  await page.evaluate(() => new Promise((drawn) => requestAnimationFrame(() => setTimeout(drawn))))
  expect(downloads).toBe(0)
})

test('somebody checked with a fever is shown with it; "未出勤" stands beside those who weren’t checked', async ({
  page,
  app,
}) => {
  const records = [
    { staffName: '孙志强', temperature: '38.1', checkTime: '2027-01-01 06:48:00', deptName: '前厅' },
    { staffName: '周敏', deptName: '厨务部' },
  ]
  await app.answer('/shop/morning/check/detail/attendance', { code: 200, data: { records, pages: 1 } })
  await app.open('/pages/food-safety/morning-check/index/index')
  // The filter may be a tab or a button, and whichever exists is used.
  await page
    .getByRole('tab', { name: '异常' })
    .or(page.getByRole('button', { name: '异常', exact: true }))
    .click()
  await expect(page.locator('.person-row').first()).toContainText(/孙志强\s*38.1℃\s*发热.*06:48/)
  // Somebody without a check appears under 异常 too, after the one with a fever.
  await expect(page.locator('.person-row').last()).toContainText(/周敏.*未出勤/)
})
