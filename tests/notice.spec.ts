/*
 * Follows messages and alarms from their lists to the pages they lead to. Most tests replace a
 * back-end answer or fix the clock first, then open a list, and compare the rows, the unread dots
 * and the requests that went out. Where an error is to pass, it is either taken away with
 * `unrouteAll` or given by a route that fails only once, so that the next try gets through. Rows
 * and dots are looked up on the top page, since others may lie beneath it.
 */
import type { Page } from '@playwright/test'
import { chooseDays, expect, expectPage, test, toast, top } from './app.ts'

const LIST = '/pages/notice/list/index'
const ALARMS = '/pages/notice/list-alarm/index'

const rows = (page: Page) => top(page).locator('.notice')
const dots = (page: Page) => top(page).getByRole('img', { name: '未读' })

/** A page of store messages, as the back end answers it. */
const messages = (...records: object[]) => ({
  code: 200,
  data: { records: records.map((record, i) => ({ shopMessageId: i + 1, isRead: 0, ...record })), pages: 1 },
})

test('a tapped message is marked read and leads to the page of its kind', async ({ app, page }) => {
  // The first message gives `isRead` as text, the second takes the number 0 from `messages`, and
  // both have to count as unread. Their ids are 1 and 2, by position.
  await app.answer(
    '/shop/message/page',
    messages(
      {
        messageType: 3,
        messageTitle: '整改',
        pathVariable: '{"rectifyRecordId":7,"status":"00"}',
        isRead: '0',
      },
      { messageType: 11, messageTitle: '维护' },
    ),
  )
  const marks = app.watch('/home/page/system/message/update/read')
  await app.open(LIST)
  await expect(dots(page)).toHaveCount(2)

  // This kind leads nowhere: the tap takes its dot away and the list stays open.
  await rows(page).filter({ hasText: '维护' }).click()
  await expect(dots(page)).toHaveCount(1)
  await expectPage(page, LIST)

  await rows(page).filter({ hasText: '整改' }).click()
  // The JSON text in `pathVariable` has become the query, with `status` still 00 and not shortened
  // to 0.
  await expect(page).toHaveURL(/notice\/rectify-detail\/index\?rectifyRecordId=7&status=00$/)
  await expect.poll(() => marks.map(({ query }) => query.id)).toEqual(['2', '1'])
})

test('everything can be marked read at once, also on pages that come later', async ({ app, page }) => {
  await app.open(LIST)
  // Dots have to be there at first, or their absence at the end would prove nothing.
  await expect(dots(page)).not.toHaveCount(0)
  await top(page).getByRole('button', { name: '一键已读' }).click()
  await expect(toast(page)).toHaveText('已清理所有未读消息红点')
  await expect(dots(page)).toHaveCount(0)
  await page.reload()
  // After the reload the rows are awaited before the dots are counted, because a list that is
  // still empty has no dots either.
  await expect(rows(page)).not.toHaveCount(0)
  await expect(dots(page)).toHaveCount(0)
})

test('a refused read-all says why', async ({ app, page }) => {
  // The reason comes in `message` here, while a refused list brings it in `msg`.
  await app.answer('/home/page/system/message/batch', { code: 500, message: '操作过于频繁' })
  await app.open(LIST)
  await top(page).getByRole('button', { name: '一键已读' }).click()
  await expect(toast(page)).toHaveText('操作过于频繁')
})

test('a refused list says why, and comes at the next try', async ({ app, page }) => {
  await app.answer('/shop/message/page', { code: 500, msg: '您没有权限查看该门店的消息' })
  await app.open(LIST)
  await expect(top(page).getByText('您没有权限查看该门店的消息')).toBeVisible()
  // Takes the refusal away, so the retry is answered with rows.
  await page.unrouteAll()
  await top(page).getByRole('button', { name: '点击重试' }).click()
  await expect(rows(page)).toHaveCount(10)
})

test('a failed further page keeps the rows and comes at the next try', async ({ app, page }) => {
  // `failures++` yields 0 for the first request of page 2, which gets the 500, and at least 1
  // afterwards, which lets the request through.
  let failures = 0
  await page.route(/shop\/message\/page.*current=2/, (route) =>
    failures++ ? route.fallback() : route.fulfill({ status: 500 }),
  )
  await app.open(LIST)
  await expect(rows(page)).toHaveCount(10)
  // Scrolling to the last row asks for page 2. Its failure leaves the ten rows in place, and the
  // line below them becomes the way to try again.
  await rows(page).last().scrollIntoViewIfNeeded()
  await expect(toast(page)).toHaveText('无法获取数据，请稍后再试')
  await expect(rows(page)).toHaveCount(10)
  await top(page).getByText('点击或上拉加载更多').click()
  await expect(rows(page)).toHaveCount(20)
})

test('coming back from an alarm, the list is where it was', async ({ app, page }) => {
  const asked = app.watch('/videos/alarm/app')
  await app.open(ALARMS)
  await expect(rows(page)).toHaveCount(10)
  await rows(page).last().scrollIntoViewIfNeeded()
  await expect(rows(page)).toHaveCount(20)
  // The 13th row belongs to the second page, so it can only be back in its place if both pages are
  // still there.
  const alarm = rows(page).nth(12)
  await alarm.scrollIntoViewIfNeeded()
  const place = await alarm.boundingBox()
  // Compares the whole path, so that a request for a single alarm, such as
  // `/videos/alarm/app/info`, isn't taken for a page of the list.
  const pages = () => asked.filter(({ path }) => path === '/videos/alarm/app').length
  const before = pages()
  await alarm.click()
  await expect(top(page)).not.toHaveAttribute('data-route', ALARMS)
  await top(page).getByRole('button', { name: '返回' }).click()
  await expectPage(page, ALARMS)
  // The same box on the screen means the same scroll position, and the unchanged count means that
  // no page was read again for it.
  expect(await alarm.boundingBox()).toEqual(place)
  expect(pages()).toBe(before)
})

test('alarms are filtered by type and day, and a reset returns to the last seven days', async ({
  app,
  page,
}) => {
  // With today held at 15 March, the last seven days run from the 9th to the 15th, both included.
  await page.clock.setFixedTime('2027-03-15T10:00:00+08:00')
  const asked = app.watch('/videos/alarm/app')
  await app.open(`${ALARMS}?type=40`)
  const head = top(page).locator('.page-head')
  await expect(head.getByRole('button', { name: '有害生物报警' })).toBeVisible()
  await expect(top(page)).toContainText('2027.03.09 ~ 2027.03.15')
  // The address says `type=40`, but the request carries `alarmType` 10: the two numberings differ.
  expect(asked.at(-1)!.query).toMatchObject({ alarmType: '10', beginTime: '2027.03.09', current: '1' })

  await head.getByRole('button', { name: '有害生物报警' }).click()
  await top(page).getByRole('button', { name: '重置' }).click()
  // A reset leaves the type out of the request altogether instead of sending an empty one.
  await expect.poll(() => asked.at(-1)!.query.alarmType).toBeUndefined()

  await head.getByRole('button', { name: '时间筛选' }).click()
  await chooseDays(page, '2027-03-03', '2027-03-05')
  await expect(top(page)).toContainText('2027.03.03 ~ 2027.03.05')
  await expect
    .poll(() => asked.at(-1)!.query)
    .toMatchObject({ beginTime: '2027.03.03', endTime: '2027.03.05' })

  await head.getByRole('button', { name: '时间筛选' }).click()
  await top(page).getByRole('button', { name: '重置' }).click()
  await expect(top(page)).toContainText('2027.03.09 ~ 2027.03.15')
})

test('an alarm that cannot be read says so and can be asked for again', async ({ app, page }) => {
  // The refusal arrives with a good HTTP status and a `code` of 500 in its body, and only for the
  // first request.
  let failures = 0
  await page.route('**/videos/alarm/app/info?*', (route) =>
    failures++ ? route.fallback() : route.fulfill({ json: { code: 500, msg: '报警记录不存在' } }),
  )
  await app.open('/pages/notice/detail-alarm/index?alarmId=9005')
  await expect(toast(page)).toHaveText('报警记录不存在')
  await top(page).getByRole('button', { name: '点击重试' }).click()
  await expect(top(page).getByRole('heading', { name: '有害生物报警' })).toBeVisible()

  await top(page).getByRole('button', { name: '播放视频' }).click()
  // A time above 0 shows that the video really plays and isn't merely on the page.
  await expect
    .poll(() => page.locator('video').evaluate((video: HTMLVideoElement) => video.currentTime))
    .toBeGreaterThan(0)
  await page.getByRole('button', { name: '关闭' }).click()
  await expect(page.locator('video')).toHaveCount(0)
})

test('more than three temperatures of a person-left alarm are a chart, fewer a table', async ({
  app,
  page,
}) => {
  // Gives the temperatures as JSON text, the form in which the alarm carries them. `i` is put
  // behind a fixed 0 of the minutes, so `count` may be 10 at most.
  const readings = (count: number) =>
    JSON.stringify(
      Array.from({ length: count }, (_, i) => ({ temp: 80 + i, time: `2027-01-01 10:0${i}:00` })),
    )
  // `updateTime` is empty, so the end time that is shown has to come from `alarmTime`.
  const alarm = { alarmTime: '2027-01-01 10:00:00', updateTime: '', deviceName: '灶台', linkageType: 2 }
  // Three and four readings lie on either side of the limit.
  for (const [count, seen] of [
    [3, 'table'],
    [4, 'canvas'],
  ] as const) {
    await app.answer('/videos/alarm/iot/user/warn/info', {
      code: 200,
      data: { ...alarm, alarmTemps: readings(count) },
    })
    await app.open('/pages/notice/out-people/index?alarmId=1')
    // Both rounds open the same address, so the reload makes sure that the second answer is read.
    await page.reload()
    await expect(top(page)).toContainText(`报警次数：${count}`)
    await expect(top(page)).toContainText('结束时间：2027-01-01 10:00:00')
    await top(page).getByRole('tab', { name: '报警温度详情' }).click()
    await expect(top(page).locator(seen)).toBeVisible()
  }
})

test('IoT warnings refuse a range of more than 31 days and keep the one before', async ({ app, page }) => {
  await page.clock.setFixedTime('2027-03-15T10:00:00+08:00')
  const asked = app.watch('/videos/alarm/user/page')
  await app.open('/pages/notice/list-union/index?type=45')
  await expect(top(page)).toContainText('2027.03.09 ~ 2027.03.15')
  // Type 45 of the address is asked for as `warnType` 5.
  await expect.poll(() => asked[0]?.query).toMatchObject({ warnType: '5', size: '15' })
  await top(page).getByRole('button', { name: '时间筛选' }).click()
  // From 1 February to 5 March are 28 + 5 = 33 days, two more than allowed.
  await chooseDays(page, '2027-02-01', '2027-03-05')
  await expect(toast(page)).toHaveText('选择时间请勿超过31天')
  await expect(top(page)).toContainText('2027.03.09 ~ 2027.03.15')
  // The refused range didn't lead to a second request.
  expect(asked).toHaveLength(1)
})

test('IoT warnings of one type never stand under another that was refused', async ({ app, page }) => {
  await app.open('/pages/notice/list-union/index')
  await expect(rows(page)).toHaveCount(15)
  await app.answer('/videos/alarm/user/page', { code: 500, msg: '预警服务维护中' })
  await top(page).getByRole('button', { name: '报警类型' }).click()
  await top(page).getByRole('radio', { name: '水浸预警' }).click()
  await expect(toast(page)).toHaveText('预警服务维护中')
  // The 15 rows shown before belong to another choice, so they have to go even though nothing
  // replaces them.
  await expect(rows(page)).toHaveCount(0)
  await page.unrouteAll()
  await top(page).getByRole('button', { name: '点击重试' }).click()
  await expect(rows(page).first()).toContainText('水浸预警')
})

test('overdue stock: seven days at most, names arrive whole, a settled warning says that it is over', async ({
  app,
  page,
}) => {
  await page.clock.install({ time: '2027-03-15T10:00:00+08:00' })
  const warning = { createTime: '2027-03-14 08:30:00', isRead: 0 }
  // A space, `&` and `#` have meanings of their own in an address. If the name were passed on
  // unescaped, it would end at the `&`.
  await app.answer('/business/vqk/warn/app/page', {
    code: 200,
    data: {
      records: [
        { ...warning, id: 1, shopname: '星光&阳光幼儿园 #1 食堂' },
        { ...warning, id: 2, shopname: '长河小学食堂' },
      ],
      pages: 1,
    },
  })
  // Playwright tries the route added last first. Warning 1 therefore gets its one row from the
  // route below, and warning 2 this empty list, which makes it a settled one.
  await app.answer('/business/vqk/warn/items', { code: 200, data: { records: [], pages: 0 } })
  await page.route(/vqk\/warn\/items\?id=1&/, (route) =>
    route.fulfill({ json: { code: 200, data: { records: [{ wlname: '菜籽油', fqty: 0 }], pages: 1 } } }),
  )
  await app.open('/pages/notice/list-vqk/index')

  await top(page).getByRole('button', { name: '时间范围' }).click()
  // From the 8th to the 16th are nine days, so the range before it stays.
  await chooseDays(page, '2027-03-08', '2027-03-16')
  await expect(toast(page)).toHaveText('请选择近七天时间')
  await expect(top(page)).toContainText('时间范围：2027.03.09~2027.03.15')

  await rows(page).first().click()
  await expect(top(page)).toContainText('星光&阳光幼儿园 #1 食堂')
  await expect(top(page)).toContainText('发布时间：2027-03-14 08:30:00')
  // A quantity of 0 is shown as a dash.
  await expect(top(page)).toContainText('进货数量-')
  await expect(top(page)).toContainText('超期库存浏览完毕')
  await top(page).getByRole('button', { name: '返回' }).click()
  // The opened warning has lost its dot; the other one is still unread.
  await expect(dots(page)).toHaveCount(1)
  await rows(page).last().click()
  await expect(top(page)).toContainText('该消息已过期~')
})

test('a message about new rules brings its own title and time, and keeps its whole text', async ({
  app,
  page,
}) => {
  // The semicolons between the parts may become breaks, but those in the `style` and at the end of
  // `&nbsp;` must not cut the text.
  await app.answer('/home/page/info', {
    code: 200,
    data: {
      messageTitle: '收到新的自检自清规则',
      messageContent:
        '餐具消毒规则;生效时间：2027-01-01;<p style="color: red; margin: 0">每餐&nbsp;检查一次</p>',
    },
  })
  await app.open('/pages/notice/detail/index?noticeId=2')
  // `\s` also matches the no-break space that `&nbsp;` stands for, and `$` makes sure that nothing
  // follows the last words.
  await expect(top(page).getByRole('article')).toHaveText(
    /餐具消毒规则\s*生效时间：2027-01-01\s*每餐\s检查一次$/,
  )
})
