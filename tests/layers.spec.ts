/*
 * Checks how things that lie over a page, such as dialogs, previews and a signature pad, behave
 * when the user leaves, turns the phone or interrupts them. A table of four layers is turned into
 * one test per row, and all rows run through the same sequence of exits. The tests after it stand
 * alone and share the routes and the address helper. History matters in several of them, so the
 * order in which pages are opened decides where a step back must land.
 */
import type { Page } from '@playwright/test'
import { beAndroid, pressBack } from './android.ts'
import { button, dialog, expect, expectPage, test, top } from './app.ts'
import { sign } from './signature.ts'

const WORK = '/pages/tabbar/work/index'
const SHIFTS = '/pages/food-safety/workforce-management/management/index'
const REPORTS = '/pages/shop/day/list/index'
/**
 * Setting the hash moves inside the running app without loading the document again, so the history
 * built so far stays and a later goBack has somewhere to go.
 */
const typeAddress = (page: Page, address: string) =>
  page.evaluate((hash) => void (location.hash = hash), address)

/**
 * The locators are wrapped in functions because the table is read while tests are being declared,
 * when no page exists yet.
 */
const layers = [
  {
    what: 'a question',
    address: SHIFTS,
    open: (page: Page) => top(page).getByRole('switch', { name: '启用早班' }).click(),
    layer: (page: Page) => dialog(page, '取消'),
  },
  {
    what: 'a notice',
    address: '/pages/Intelligent/pesticide-residue/index',
    open: (page: Page) => button(page, '检测合格标准说明').click(),
    layer: (page: Page) => dialog(page, '检测值≤50%'),
  },
  {
    what: 'a picture',
    address: '/pages/notice/out-people/index?alarmId=7002&from=0',
    open: (page: Page) => button(page, '查看图片').first().click(),
    layer: (page: Page) => page.locator('.van-image-preview'),
  },
  {
    what: 'a film',
    address: '/pages/notice/detail-alarm/index?alarmId=9005',
    open: (page: Page) => button(page, '播放视频').click(),
    layer: (page: Page) => page.getByRole('dialog', { name: '视频' }),
  },
]

for (const { what, address, open, layer } of layers)
  test(`${what} goes however the user leaves it, and can be opened again`, async ({ app, page }) => {
    await beAndroid(page)
    await app.open(WORK)
    await expectPage(page, WORK)
    await typeAddress(page, address)
    // The visible check comes first because a layer that failed to open would pass the hidden
    // check at once. Running several rounds on one page also proves that each exit leaves the
    // layer able to open again.
    const leave = async (way: () => Promise<unknown>) => {
      await open(page)
      await expect(layer(page)).toBeVisible()
      await way()
      await expect(layer(page)).toBeHidden()
    }

    await leave(() => pressBack(page))
    await leave(() => page.keyboard.press('Escape'))
    await leave(() => typeAddress(page, '/pages/center/about/index'))
    await page.goBack()
    // One step back must both hide the layer and land on WORK, so an open layer may not cost the
    // user an extra step.
    await leave(() => page.goBack())
    await expectPage(page, WORK)
    await typeAddress(page, address)
    await open(page)
    await expect(layer(page)).toBeVisible()
  })

test('Android’s back closes the invitation to WeChat, then the app', async ({ app, page }) => {
  await beAndroid(page)
  await app.open('/pages/tabbar/center/index')
  const invitation = dialog(page, '一键绑定')
  // No click opens this one: it appears by itself once the page is there.
  await expect(invitation).toBeVisible()
  await pressBack(page)
  await expect(invitation).toBeHidden()
  await expectPage(page, '/pages/tabbar/center/index')
})

test('turning the phone cuts nothing off a signature', async ({ app, page }) => {
  // The upright size has to be read before the viewport is changed, or it would already be the
  // sideways one.
  const [upright, sideways] = [page.viewportSize()!, { width: 812, height: 375 }]
  const ink = () =>
    page.locator('canvas').evaluate((canvas: HTMLCanvasElement) => {
      // Pixels come as four bytes, red first, so every fourth byte below 128 counts one dark
      // pixel: black (0, 0, 0, 255) adds 1, white adds 0. A clear pixel also reads 0, so the count
      // presumes an opaque light ground.
      const { data } = canvas.getContext('2d')!.getImageData(0, 0, canvas.width, canvas.height)
      return data.filter((value, i) => i % 4 === 0 && value < 128).length
    })
  await page.setViewportSize(sideways)
  await app.open(REPORTS)
  await button(page, '日管控上报').click()
  await sign(page)
  const drawn = await ink()
  // Without this bound an empty canvas would pass the last comparison as 0 against 0.
  expect(drawn).toBeGreaterThan(100)
  await page.setViewportSize(upright)
  // Counting before the page has taken its new width would only measure the old state again.
  await expect.poll(() => page.evaluate(() => innerWidth)).toBe(upright.width)
  expect(await ink()).toBe(drawn)
})

test('whoever closes the pad while the signature is on its way hasn’t signed', async ({ app, page }) => {
  await app.open(REPORTS)
  // The request stays pending until arrive is called, which leaves time to close the pad in
  // between.
  const arrive = await app.hold('/common/picture/cos/new')
  const pad = dialog(page, '检查人签名')
  const submit = async () => {
    await button(page, '日管控上报').click()
    await sign(page)
    await pad.getByRole('button', { name: '确认提交' }).click()
  }
  await submit()
  const waiting = page.getByRole('status')
  await expect(waiting).toBeVisible()
  await page.keyboard.press('Escape')
  await expect(pad).toBeHidden()
  arrive()
  // The late answer must have been dealt with before the address is checked, or the check would
  // pass simply by being early.
  await expect(waiting).toBeHidden()
  await expectPage(page, REPORTS)

  // The same steps without closing the pad do lead on, so the first run stayed on the list because
  // of the Escape.
  await submit()
  await expectPage(page, '/pages/shop/day/add/index')
})

test('links followed inside a framed page don’t stand in the way back', async ({ app, page }) => {
  // Stands in for the framed site; its relative link resolves against the frame's own address.
  await page.route(/\/view\//, (route) =>
    route.fulfill({ contentType: 'text/html; charset=utf-8', body: '<a href="other">更多</a>' }),
  )
  await app.open(WORK)
  await expectPage(page, WORK)
  await typeAddress(page, '/pages/center/about/index')
  await expectPage(page, '/pages/center/about/index')
  await typeAddress(page, '/pages/food-safety/dashboard-show/index?dashboardId=7&token=t')
  const link = page.frameLocator('iframe').getByText('更多')
  await link.click()
  // Frame 0 is the page itself and frame 1 the iframe. The followed link adds an entry to the
  // shared history, which the app's own back button must step over to reach the about page.
  await expect.poll(() => page.frames()[1].url()).toContain('other')
  await button(page, 'Zorvane数据驾驶舱').click()
  await expect(page).toHaveURL(/center\/about/)
  await page.goBack()
  await expectPage(page, WORK)
})

test('a camera is steered on a phone held sideways, too', async ({ app, page }) => {
  await page.setViewportSize({ width: 812, height: 375 })
  await app.open('/pages/shop-overview/video-look/video-look-app/index')
  await button(page, '云台').click()
  // Height is scarce at 375 pixels; the ratio just below 1 leaves room for fractions of a pixel.
  for (const way of ['上', '下', '左', '右']) await expect(button(page, way)).toBeInViewport({ ratio: 0.99 })
})
