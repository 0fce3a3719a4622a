/*
 * Checks the live pictures and recordings of a store's cameras: choosing a store and a camera,
 * playing, taking a picture, steering and finding a recording. Replies are replaced to bring about
 * refusals, empty lists and streams that fail, and the outcome is read from the toasts, the
 * pressed buttons and the requests. Two helpers serve several tests: one plays whether or not the
 * browser starts by itself, the other records the fields of an upload inside the page.
 */
import type { Page } from '@playwright/test'
import { button, dialog, expect, expectPage, test, toast, top } from './app.ts'

/** Collects the form fields of uploads, which a browser doesn't tell. */
async function uploadedFields(page: Page) {
  // The handle keeps the object alive in the page, so that it can be read after later uploads.
  // It's lost when the page loads anew, so this has to be called once the page is open and before
  // the picture is taken.
  const fields = await page.evaluateHandle(() => {
    const collected: Record<string, unknown> = {}
    // The cast joins the overloads of append into one signature, which the call with the spread
    // arguments needs.
    const append = FormData.prototype.append as (name: string, value: string | Blob, file?: string) => void
    FormData.prototype.append = function (name: string, value: string | Blob, ...file: string[]) {
      // If a name is appended twice, its last value stays.
      collected[name] = value
      append.call(this, name, value, ...file)
    }
    return collected
  })
  // The picture itself is left out, because a Blob can't be handed from the page to the test like
  // a plain value.
  return () => fields.evaluate((collected) => ({ ...collected, pictureFile: undefined }))
}

/** A browser may want a tap before it plays. */
async function play(page: Page) {
  await expect(button(page, '播放').or(button(page, '停止'))).toBeVisible()
  // isVisible answers at once without waiting. The line above makes sure that one of the two
  // buttons is there by then.
  if (await button(page, '播放').isVisible()) await button(page, '播放').click()
  await expect(button(page, '停止')).toBeVisible()
}

const folder = '/pages/shop-overview/video-look'

test('a supervisor opens one of a store’s points, and a picture of it reaches the gallery under that store', async ({
  app,
  page,
}) => {
  await app.open(`${folder}/select-shop/index`, 'zhoumin')
  // Used again after the return from the camera, to show that the list still has this store.
  const store = top(page).locator('.card', { hasText: '江南实验小学食堂' })
  await store.getByRole('button', { name: '切配间' }).click()

  await expectPage(page, `${folder}/video-look-app/index`)
  await expect(top(page).getByText('江南实验小学食堂')).toBeVisible()
  await expect(button(page, '切配间摄像头')).toHaveAttribute('aria-pressed', 'true')

  await play(page)
  const sent = await uploadedFields(page)
  await button(page, '抓图').click()
  await expect(toast(page)).toHaveText('抓图上传成功，请到巡查图库中查看')
  // The key must have one folder, the fixed folder, a part of digits and hyphens, and a number as
  // file name: /a/video_inspection/2026-12-10/17.jpg would match.
  expect(await sent()).toMatchObject({
    shopId: '2',
    shopName: '江南实验小学食堂',
    checkType: '15',
    objKey: expect.stringMatching(/^\/[^/]+\/video_inspection\/[\d-]+\/\d+\.jpg$/),
  })
  await app.answer('/check/gallery/upload', { status: 502 })
  await button(page, '抓图').click()
  await expect(toast(page)).toHaveText('抓图上传失败，请稍后再试')

  // The list was left as it is, and the workbench opens the chosen store again.
  await button(page, '返回').click()
  await expect(store).toBeVisible()
  await app.open(`${folder}/video-look-app/index`, 'zhoumin')
  await expect(top(page).getByText('滨江第一中学食堂')).toBeVisible()

  // The code that opens a camera goes with the session.
  const lastCamera = () => page.evaluate(() => localStorage.getItem('channelInfo'))
  // The entry must have been there first, or finding it gone at the end would prove nothing.
  await expect.poll(lastCamera).toContain('deviceCode')
  await app.answer('/videos/shop/device', { code: 401, data: null })
  await page.reload()
  await expectPage(page, '/pages/security/login/index')
  expect(await lastCamera()).toBeNull()
})

test('stores that nobody may or can watch say so', async ({ app, page }) => {
  await app.open(`${folder}/select-shop/index`, 'zhoumin')
  await top(page).getByRole('button', { name: '滨江职业高中食堂' }).click()
  await expect(dialog(page, '您暂无权限对该门店进行检查')).toBeVisible()
  const asked = app.watch('/videos/shop/device/video/page')
  await page.getByRole('button', { name: '确认' }).click()
  // Exactly one request, for store 5, once the warning has been confirmed.
  await expect.poll(() => asked.map(({ query }) => query.shopId)).toEqual(['5'])

  // A point opens without that question.
  const refused = top(page).locator('.card', { hasText: '滨江职业高中食堂' })
  await refused.getByRole('button', { name: '切配间' }).click()
  await expectPage(page, `${folder}/video-look-app/index`)
  await button(page, '返回').click()

  // The switch limits the list to stores with devices. The store tapped next has no camera points.
  await top(page).getByRole('switch', { name: '仅查看设备门店' }).click()
  await top(page).getByRole('button', { name: '星光&阳光幼儿园' }).click()
  await expect(toast(page)).toHaveText('该门店暂无视频点位，无法查看')
  await expectPage(page, `${folder}/select-shop/index`)
})

test('a store without cameras is left again', async ({ app, page }) => {
  await app.open('/pages/tabbar/work/index')
  await app.answer('/videos/shop/device/point/page', { code: 200, data: { records: [], total: 0 } })
  await button(page, '视频查看').click()
  await expect(toast(page)).toHaveText('门店暂无监控设备')
  await expectPage(page, '/pages/tabbar/work/index')
})

test('a store’s further points come at the end of the first twenty', async ({ app, page }) => {
  // Point and channel share one number, so the name of a camera tells its place in the list.
  const point = (pointId: number) => ({
    ...{ pointId, pointName: `第${pointId}处` },
    channels: [
      {
        channelId: pointId,
        channelName: `${pointId}号摄像头`,
        channelStatus: 1,
        deviceSn: 'A',
        channelNo: 1,
      },
    ],
  })
  const points = Array.from({ length: 45 }, (_, i) => point(i + 1))
  await page.route('**/videos/shop/device/point/page*', (route) => {
    const current = Number(new URL(route.request().url()).searchParams.get('current'))
    // Serves the 45 points in twenties as a back end would: page 1 holds 1 to 20, page 2 holds 21
    // to 40, and page 3, slice(40, 60), the remaining 5.
    const records = points.slice((current - 1) * 20, current * 20)
    return route.fulfill({ json: { code: 200, data: { records, total: 45, pages: 3, current } } })
  })
  const asked = app.watch('/videos/shop/device/point/page')
  await app.open(`${folder}/video-look-app/index`)
  await expect(button(page, '1号摄像头')).toHaveAttribute('aria-pressed', 'true')
  await expect(button(page, '21号摄像头')).toHaveCount(0)
  await button(page, '20号摄像头').click()
  // Each scroll to the end brings one more page, whose last camera is 40 and then 45.
  for (const last of [40, 45]) {
    await top(page)
      .locator('.load-more')
      .evaluate((end) => end.scrollIntoView())
    await expect(button(page, `${last}号摄像头`)).toBeVisible()
  }
  // The camera chosen on the first page stays chosen while the list grows.
  await expect(button(page, '20号摄像头')).toHaveAttribute('aria-pressed', 'true')
  // Each page is asked for once and in order, and nothing is asked for beyond the third.
  expect(asked.map(({ query }) => [query.current, query.size])).toEqual([
    ['1', '20'],
    ['2', '20'],
    ['3', '20'],
  ])

  // A camera that was tapped in the list of stores is chosen at once.
  await app.open('/pages/tabbar/work/index')
  // Point 33 is on the second page, so the app has to find it without anybody scrolling there.
  await page.evaluate(() => sessionStorage.setItem('point', '{"pointId":33}'))
  await app.open(`${folder}/video-look-app/index`)
  await expect(button(page, '33号摄像头')).toHaveAttribute('aria-pressed', 'true')
})

test('cameras that can’t be read again are still there, and can be chosen', async ({ app, page }) => {
  await app.open(`${folder}/video-look-app/index`)
  await button(page, '回放').click()
  await expectPage(page, `${folder}/video-playback-app/index`)
  // Both replies fail only after the first visit has succeeded. What the page shows on the return
  // must come from what the app has kept.
  await app.answer('/videos/shop/device/point/page', { code: 500, msg: '系统繁忙' })
  await app.answer('/business/shop/1', { code: 500, msg: '系统繁忙' })
  await button(page, '返回').click()
  await expect(top(page).getByText('请在下方选择摄像头')).toBeVisible()
  await expect(top(page).getByText('滨江第一中学食堂')).toBeVisible()
  await button(page, '切配间摄像头').click()
  await play(page)
})

const stream = '/videos/shop/device/get/video/url'

test('a camera without a stream can’t be steered, the next one can', async ({ app, page }) => {
  await app.answer(stream, { code: 500, msg: '设备忙' })
  await app.open(`${folder}/video-look/index?pointId=32`)
  await expect(toast(page)).toHaveText('获取设备播放地址失败，请稍后再试')
  await expect(button(page, '热厨间摄像头')).toHaveAttribute('aria-pressed', 'true')
  // Filled until the end of the test. The tap on a camera without a stream must leave nothing
  // here, which the last check proves by finding a single request.
  const steered = app.watch('/videos/shop/device/action/ptz/start')
  await button(page, '云台').click()
  await button(page, '放大').click()
  await expect(toast(page)).toHaveText('该设备还未正常播放')
  await button(page, '关闭').click()
  await button(page, '抓图').click()
  await expect(toast(page)).toHaveText('视频未正常播放')

  // Takes away the failing reply, so that the next camera gets a real stream.
  await page.unrouteAll()
  const asked = app.watch(stream)
  await button(page, '切配间摄像头').click()
  await play(page)
  // An address may have expired: a tap on the camera that is on asks for the next one.
  await button(page, '切配间摄像头').click()
  await expect.poll(() => asked.length).toBe(2)
  await play(page)

  await app.answer(stream, { code: 500, msg: '设备忙' })
  await button(page, '高清').click()
  await button(page, '标清').click()
  await expect(toast(page)).toHaveText('获取设备播放地址失败，请稍后再试')
  // The new quality couldn't be loaded, so the button has to name the earlier one again.
  await expect(button(page, '高清')).toBeVisible()
  await button(page, '云台').click()
  await button(page, '左').click()
  await expect(toast(page)).toHaveText('云台操作成功')
  expect(steered.map(({ body }) => body)).toEqual([expect.stringMatching(/direction=2&speed=2$/)])
})

test('recordings are found by their source, day and time', async ({ app, page }) => {
  // A fixed start makes the days and times below predictable: a recording of today can reach to
  // 14:30 at most, one of a past day to 23:59.
  await page.clock.install({ time: '2026-12-10T14:30:00+08:00' })
  await app.open(`${folder}/video-look/index?pointId=32`)
  const asked = app.watch(stream)
  // Describes the latest request as source, start and stop. The stop is cut to 16 characters, its
  // minutes, because the clock runs on: 2026-12-10 14:30:07 becomes 2026-12-10 14:30. Before the
  // first request the result matches nothing, and the poll goes on.
  const window = () => {
    const { type, startTime, stopTime } = asked.at(-1)?.query ?? {}
    return [type, startTime, stopTime?.slice(0, 16)].join(' ')
  }
  await button(page, '回放').click()
  await expect(top(page).getByText('视频安全传输中...0%')).toBeVisible()
  const strip = top(page).getByRole('group', { name: '回放时间' })
  await button(page, '播放').click()
  await expect.poll(window).toBe('2 2026-12-10 00:00:00 2026-12-10 14:30')
  await expect(strip.locator('.recorded')).toHaveCount(3)
  await top(page).getByRole('tab', { name: '云端' }).click()
  await expect.poll(window).toBe('3 2026-12-10 00:00:00 2026-12-10 14:30')

  await button(page, '2026-12-09').click()
  await expect.poll(window).toBe('3 2026-12-09 00:00:00 2026-12-09 23:59')
  // The cloud has the recordings of this day until half past eleven.
  await expect(strip.locator('.recorded')).toHaveCount(2)
  // The strip has 160 pixels for an hour, as the checks below show: 1360 is 08:30 and 1440 is
  // 09:00. Half past eleven is 1840, so 1841 lies just past the last recording.
  await strip.evaluate((element) => (element.scrollLeft = 1841))
  await expect(toast(page)).toHaveText('请在标明颜色时间段内查看')
  await strip.evaluate((element) => (element.scrollLeft = 1360))
  await expect.poll(window).toBe('3 2026-12-09 08:30:00 2026-12-09 23:59')
  // If the strip is moved on past the last recording at once, it plays from the last possible time.
  await strip.evaluate(async (element) => {
    element.scrollLeft = 1440
    // Without this wait both positions would be set before the browser reports any scrolling, and
    // the app would see just the second one.
    await new Promise((seen) => element.addEventListener('scroll', seen, { once: true }))
    element.scrollLeft = 1841
  })
  await expect.poll(window).toBe('3 2026-12-09 09:00:00 2026-12-09 23:59')

  await button(page, '2026-12-08').click()
  // The time of day goes along to the other day: still 09:00, where the strip last found a
  // recording.
  await expect.poll(window).toBe('3 2026-12-08 09:00:00 2026-12-08 23:59')
  const before = asked.length
  await button(page, '2026-12-11').click()
  await expect(toast(page)).toHaveText('请选择当天之前的日期')
  // The day after today is refused before anything is asked for, so the number of requests stays
  // the same.
  expect(asked).toHaveLength(before)
})

test('a stream of another host plays, also one that lets nobody take pictures of it', async ({
  app,
  page,
}) => {
  // Read anew for each request to the camera host, so a change applies to the next clip that is
  // loaded. It names a foreign origin at first, so the browser won't let this page read pictures
  // out of the video.
  let sharesWith = 'https://another.example.com'
  await page.route('https://cameras.example.com/**', (route) =>
    route.fulfill({
      path: 'demo/clip.mp4',
      headers: { 'content-type': 'video/mp4', 'access-control-allow-origin': sharesWith },
    }),
  )
  await app.answer(stream, { code: 200, data: { url: 'https://cameras.example.com/kitchen.mp4' } })
  await app.open(`${folder}/video-look/index`)
  await play(page)
  await button(page, '抓图').click()
  await expect(toast(page)).toContainText('图片保存失败,失败原因：')

  sharesWith = '*'
  // The tap makes the app fetch the stream again, now with the header that lets any origin read
  // it.
  await button(page, '切配间摄像头').click()
  await play(page)
  await button(page, '抓图').click()
  await expect(toast(page)).toHaveText('抓图上传成功，请到巡查图库中查看')
})
