/*
 * Checks the air and the cameras of a single store: its overview, its alarms and the page where
 * one device is watched live. Most tests turn on the difference between a refused call, an empty
 * reply and a true zero, which have to look different to the user. Replies are set before the page
 * opens, and page.unrouteAll takes them away again so that a retry can succeed. Where one device
 * follows another, the second reply is held back, to see that nothing of the first device stays
 * meanwhile.
 */
import { button, dialog, expect, expectPage, test, toast, top } from './app.ts'

const folder = '/pages/intelligent-monitor/ambient-watch'
const path = '/videos/app/env/monitor'
const refused = { code: 500, msg: '监测服务维护中' }
const ok = (data: unknown) => ({ code: 200, data })

test('a store’s camera is watched beside its readings, on the whole screen too, and another one is chosen', async ({
  app,
  page,
}) => {
  await app.open('/pages/tabbar/work/index')
  await button(page, '温湿度监控').click()
  await expectPage(page, `${folder}/shop-detail/index`)
  await expect(top(page).getByText('滨江第一中学食堂')).toBeVisible()
  // The cards turn by themselves: the one that gets the focus comes into sight.
  const camera = top(page).locator('.van-swipe-item', { hasText: '热厨间' })
  await camera.getByRole('button', { name: '查看详情' }).focus()
  // Nearly the whole card has to be in view; without a ratio, a card whose edge just shows would
  // pass.
  await expect(camera).toBeInViewport({ ratio: 0.95 })
  await page.keyboard.press('Enter')

  await expectPage(page, `${folder}/humiture-watch-app/index`)
  await expect(top(page).getByText('演示画面，非实时')).toBeVisible()
  const card = top(page).locator('.card', { hasText: '今日实时温度趋势' })
  await expect(card.getByText('℃').first()).toBeVisible()
  // The curve is drawn in a document of its own, which locators of the page don't reach into.
  const frame = page.frameLocator('iframe[title="今日温度曲线"]')
  await expect(frame.locator('polyline')).toBeAttached()

  const full = top(page).getByRole('button', { name: '全屏', exact: true })
  // A browser may want a tap before it plays.
  await expect(full.or(button(page, '播放'))).toBeVisible()
  // isVisible answers at once without waiting, so the line above must first wait until one of the
  // two buttons is there.
  if (!(await full.isVisible())) await button(page, '播放').click()
  await full.click()
  await expect(top(page).locator('.live-player')).toHaveClass(/wide/)
  await page.keyboard.press('Escape')
  await expect(top(page).locator('.live-player')).not.toHaveClass(/wide/)

  // The values of the first camera disappear before the second one has answered.
  const asked = app.watch(`${path}/real`)
  const release = await app.hold(`${path}/real`)
  await button(page, '切换设备').click()
  await dialog(page, '请选择设备').getByRole('radio', { checked: false }).click()
  // The same device may be asked for more than once, and the Set counts it once. Size 1 means that
  // no request for the first camera is mixed in.
  await expect.poll(() => new Set(asked.map(({ query }) => query.deviceSn)).size).toBe(1)
  await expect(card.getByText('今日最高')).toBeHidden()
  release()
  await expect(card.getByText('今日最高')).toBeVisible()
})

test('what was refused is no zero, and one tap brings all of it back', async ({ app, page }) => {
  // This is the common start of the monitor calls, so the parts of the page fail together.
  await app.answer(path, refused)
  await app.open(`${folder}/shop-detail/index`)
  await expect(top(page).getByRole('button', { name: '点击重试' })).toHaveCount(5)
  // 暂无数据 would say that there are no data, which nobody can know after a refusal.
  await expect(top(page).getByText('暂无数据')).toBeHidden()

  // From here on the calls get their usual replies. Only the first of the five buttons is tapped,
  // yet the other parts must come back as well.
  await page.unrouteAll()
  await button(page, '点击重试').first().click()
  await expect(top(page).getByText('在线率')).toBeVisible()
  await expect(top(page).locator('.grade strong')).toHaveText(/^[A-D]$/)
})

test('a store that nothing has measured yet says so, and offers no vain second try', async ({
  app,
  page,
}) => {
  // A success without data is not a failure: it gives -- and 暂无数据, but no retry, as asking again
  // would bring the same.
  await app.answer(path, ok(null))
  await app.open(`${folder}/shop-detail/index`)
  await expect(top(page).getByText('暂无数据')).toHaveCount(2)
  await expect(top(page).locator('.grade strong')).toHaveText('--')
  await expect(top(page).locator('.figure-row').getByText('--')).toHaveCount(3)
  await expect(button(page, '点击重试')).toHaveCount(0)
})

test('a store that a list has opened shows its own air, odd figures included', async ({ app, page }) => {
  // The count comes as text and still has to be reckoned with: 1 of 8 is 12.5%, shown as 13%.
  await app.answer(`${path}/deviceinfo`, ok({ total: 8, onlines: '1', alarms: 0 }))
  const card = { deviceStatus: 1, deviceSn: 'X', channelNo: 1, alarms: 0 }
  await app.answer(
    `${path}/device/card`,
    ok([
      { ...card, deviceId: 1, deviceName: '冷库探头', deviceType: '56', tem: '-', humi: 50 },
      { ...card, deviceId: 2, deviceName: '旧探头', deviceType: 999, tem: 0 },
    ]),
  )
  const asked = app.watch(path)
  await app.open(`${folder}/shop-detail/index?shopId=7&shopName=`, 'zhoumin')
  await expect(top(page).getByText('13%')).toBeVisible()
  // The Set joins the requests by store, so a single one for the user's own store would make it
  // differ.
  expect(new Set(asked.map(({ query }) => query.shopId))).toEqual(new Set(['7']))

  // A temperature of - is no number and shows as --. The humidity of 50 is left out, because this
  // type of device has none to show.
  const thermometer = top(page).locator('.van-swipe-item', { hasText: '冷库探头' })
  await expect(thermometer).toContainText('--')
  await expect(thermometer).not.toContainText('湿度')
  // Here 0 is a measured value and keeps its unit, while the humidity missing from the reply
  // becomes --. A device of the unknown type 999 can't be opened.
  const old = top(page).locator('.van-swipe-item', { hasText: '旧探头' })
  await expect(old).toContainText('0℃')
  await expect(old).toContainText('--')
  await expect(old.getByText('查看详情')).toHaveCount(0)
})

test('alarms of the other kind begin anew, with their own unit, and end with the last page', async ({
  app,
  page,
}) => {
  // The remainder keeps the day to one digit: i = 8 gives 01-09, and i = 9 starts again with
  // 01-01.
  const rows = (event: string) =>
    Array.from({ length: 10 }, (_, i) => ({
      alarmTime: `2027-01-0${1 + (i % 9)} 10:31:05`,
      deviceName: `探头${i}`,
      event,
      temperature: 31,
      humidity: 88,
    }))
  await app.open(`${folder}/shop-detail/index`)
  const table = top(page).locator('.card', { hasText: '近15天报警事件' })
  // The alarms of the first kind have to be there before the reply is replaced, or they would be
  // answered with the humidity rows, too.
  await expect(table.getByRole('row').nth(1)).toBeVisible()
  await app.answer(`${path}/alarm/page`, ok({ records: rows('湿度过高'), pages: 2, total: 20 }))
  const asked = app.watch(`${path}/alarm/page`)
  await table.getByRole('tab', { name: '湿度' }).click()
  // Each row has both a temperature of 31 and a humidity of 88; the chosen kind decides that 88%
  // is shown. The date is cut down to month and day.
  await expect(table.getByRole('row', { name: '01-01 探头0 湿度过高 88%' })).toBeVisible()
  expect(asked[0].query).toMatchObject({ type: '湿度', current: '1', size: '10' })

  await table.getByText(/上拉加载更多|没有更多记录/).scrollIntoViewIfNeeded()
  await expect(table.getByText('没有更多记录')).toBeVisible()
  // The reply names 2 pages, so reaching the end of the second one must not ask for a third.
  expect(asked.map(({ query }) => query.current)).toEqual(['1', '2'])
})

const watched = `${folder}/humiture-watch/index?shopId=1&shopName=A%5Cu0026B&deviceSn=WK-50105&channelNo=1`
const stream = '/videos/shop/device/get/video/url'

test('a stream without an address, and one that breaks off, can be tried again', async ({ app, page }) => {
  await app.answer(stream, refused)
  await app.open(watched)
  await expect(top(page).getByText('A&B')).toBeVisible()
  await expect(toast(page)).toHaveText('获取设备播放地址失败，请稍后再试')
  await expect(top(page).getByText('视频安全传输中...0%')).toBeVisible()

  await page.unrouteAll()
  // Now the address is handed out but the stream behind it is missing, which is the second way to
  // fail and has its own message.
  await page.route('**/demo/live/**', (route) => route.fulfill({ status: 404 }))
  await button(page, '重试').click()
  await expect(top(page).getByText('设备不在线')).toBeVisible()

  await page.unrouteAll()
  await button(page, '重试').click()
  await expect(top(page).getByText('设备不在线')).toBeHidden()
  await expect(button(page, '停止')).toBeVisible()

  const asked = app.watch(stream)
  await button(page, '高清').click()
  await button(page, '标清').click()
  await expect(button(page, '标清')).toBeVisible()
  // Opening the choice of qualities asks for nothing; only the choice itself fetches a new
  // address, once, with quality 2.
  expect(asked.map(({ query }) => query.quality)).toEqual(['2'])
  await button(page, '停止').click()
  await expect(button(page, '播放')).toBeVisible()
})

test('a cold room at freezing point says so', async ({ app, page }) => {
  // Zero comes as a number and as text. Both have to show as 0℃, where a plain test for truth
  // would take the number for a missing value.
  await app.answer(`${path}/real`, ok({ cur: 0, max: '0', min: -1.5 }))
  await app.open(watched)
  const card = top(page).locator('.card', { hasText: '今日实时温度趋势' })
  await expect(card.locator('.values')).toHaveText(/^\s*0℃\s*今日最高0℃今日最低-1.5℃$/)
})

test('a device that has measured nothing says so', async ({ app, page }) => {
  await app.answer(`${path}/real`, ok(null))
  await app.answer(`${path}/schedule/list`, ok({ records: [], pages: 0 }))
  await app.open(watched)
  const card = top(page).locator('.card', { hasText: '今日实时湿度趋势' })
  // The three are the current, the highest and the lowest value.
  await expect(card.getByText('--')).toHaveCount(3)
  await expect(card.getByText('暂无数据')).toBeVisible()
  await expect(top(page).locator('.card', { hasText: '近15天设备温湿度数据' })).toContainText('暂无数据')
})

test('with another device the picture of the one before goes at once', async ({ app, page }) => {
  // A day may come without its date.
  await app.answer(`${path}/schedule/list`, ok({ records: [{ temMax: '12' }], pages: 1 }))
  await app.open(watched)
  await expect(top(page).getByRole('cell', { name: '12℃' })).toBeVisible()
  // Above 1, readyState means that the film has data for the current position, so there is a
  // picture to see.
  const hasPicture = () =>
    top(page)
      .locator('video')
      .evaluate((film: HTMLVideoElement) => film.readyState > 1)
  await expect.poll(hasPicture).toBe(true)

  // With the new address held back, the picture can only vanish because the switch itself removed
  // it, not because another one took its place.
  const release = await app.hold(stream)
  await button(page, '切换设备').click()
  await dialog(page, '请选择设备').getByRole('radio', { checked: false }).click()
  await expect(top(page).getByText('视频安全传输中...0%')).toBeVisible()
  await expect.poll(hasPicture).toBe(false)
  release()
  await expect.poll(hasPicture).toBe(true)
})
