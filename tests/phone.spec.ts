import type { Page } from '@playwright/test'
import { expect, expectPage, test, top } from './app.ts'

/** Lets the app take the browser for an Android phone: what its plugins ask for is done here. */
const beAndroid = (page: Page) =>
  page.addInitScript(() => {
    const plugin = (name: string, ...methods: string[]) => ({
      name,
      methods: methods.map((method) => ({ name: method, rtype: 'promise' })),
    })
    const answers: Record<string, (options: Record<string, string>) => unknown> = {
      keys: () => ({ keys: Object.keys(localStorage) }),
      get: ({ key }) => ({ value: localStorage.getItem(key) }),
      set: ({ key, value }) => localStorage.setItem(key, value),
      remove: ({ key }) => localStorage.removeItem(key),
      getInfo: () => ({ version: '99.0.0' }),
      lock: ({ orientation }) => (document.documentElement.dataset.held = orientation),
      async request({ url, method, headers, data }) {
        const reply = await fetch(url, { method, headers: headers as never, body: data })
        return { status: reply.status, data: await reply.text() }
      },
    }
    Object.assign(window, {
      androidBridge: { postMessage() {} },
      Capacitor: {
        PluginHeaders: [
          {
            name: 'App',
            methods: [
              { name: 'addListener', rtype: 'callback' },
              { name: 'getInfo', rtype: 'promise' },
            ],
          },
          plugin('Preferences', 'keys', 'get', 'set', 'remove'),
          plugin('CapacitorHttp', 'request'),
          plugin('ScreenOrientation', 'lock'),
          plugin('SplashScreen', 'hide'),
        ],
        nativeCallback: (_plugin: string, _method: string, _options: unknown, pressBack: () => void) =>
          Object.assign(window, { pressBack }),
        nativePromise: async (_plugin: string, method: string, options = {}) => answers[method]?.(options),
      },
    })
  })

const pressBack = (page: Page) =>
  page.evaluate(() => (window as unknown as { pressBack(): void }).pressBack())

test('Android’s back button closes a film, then the page under it', async ({ page, app }) => {
  await beAndroid(page)
  await app.open('/pages/tabbar/work/index')
  await expectPage(page, '/pages/tabbar/work/index')
  await page.evaluate(() => void (location.hash = '/pages/notice/detail-alarm/index?alarmId=9005'))
  await top(page).getByRole('button', { name: '播放视频' }).click()
  const film = page.getByRole('dialog', { name: '视频' })
  await expect(film).toBeVisible()
  await pressBack(page)
  await expect(film).toBeHidden()
  await expectPage(page, '/pages/notice/detail-alarm/index')
  await pressBack(page)
  await expectPage(page, '/pages/tabbar/work/index')
})

test('the dashboard turns the phone, and leaving turns it back', async ({ page, app }) => {
  await beAndroid(page)
  await page.clock.install()
  await app.open('/pages/tabbar/work/index')
  const held = page.locator('html')
  await expect(held).toHaveAttribute('data-held', 'portrait-primary')
  const open = () =>
    page.evaluate(
      () => void (location.hash = '/pages/food-safety/dashboard-show/index?dashboardId=7&uuid=u&token=t'),
    )

  // Whoever leaves within the first second sees nothing turn.
  await open()
  await expectPage(page, /dashboard-show/)
  await pressBack(page)
  await expectPage(page, '/pages/tabbar/work/index')
  await page.clock.runFor(2000)
  await expect(held).toHaveAttribute('data-held', 'portrait-primary')

  await open()
  await expectPage(page, /dashboard-show/)
  await expect(top(page).getByRole('button')).toHaveCount(0)
  await page.clock.runFor(1000)
  await expect(held).toHaveAttribute('data-held', 'landscape-primary')
  await expect(top(page).locator('iframe')).toHaveAttribute('src', /\/view\/7\?token=t$/)
  await top(page).getByRole('button', { name: 'Zorvane数据驾驶舱' }).click()
  await expect(held).toHaveAttribute('data-held', 'portrait-primary')
})
