/*
 * Opens two entry pages while the app's own script is held back, and measures from the browser's
 * resource timings how many files and how much script they fetch.
 */
import type { Page } from '@playwright/test'
import { expect, rest, test, top } from './app.ts'

const files = (page: Page) =>
  page.evaluate(() =>
    (performance.getEntriesByType('resource') as PerformanceResourceTiming[])
      .filter(({ name }) => /\/assets\/.*\.(js|css)$/.test(name))
      .map(({ name, startTime, responseEnd, encodedBodySize }) => ({
        name: name.split('/').pop()!,
        asked: startTime,
        there: responseEnd,
        size: encodedBodySize,
      })),
  )

for (const [what, file, sign] of [
  ['the sign-in page', 'security', '登录'],
  ['the home tab', 'tabbar', '首页'],
] as const)
  test(`${what} starts with few files, less than 100 kB of code, and nothing waits for the app’s own file`, async ({
    page,
    app,
  }) => {
    // The app's own file comes late, as on a slow network.
    const release = await app.hold(/assets\/index-.*\.js$/)
    // The wait is set up before the page opens, or the response could be missed.
    const asked = page.waitForResponse(new RegExp(`assets/${file}-.*\\.js$`))
    const open = file === 'tabbar' ? app.open('') : page.goto('/')
    // The held file is released once the page's own script has come. If that script waited for the
    // held one, neither would arrive and the test would time out.
    await Promise.all([open, asked.then(release)])
    await expect(top(page).getByText(sign, { exact: true }).first()).toBeVisible()
    await rest(page)
    const fetched = await files(page)
    expect(fetched.length).toBeLessThan(12)
    const code = fetched.filter(({ name }) => name.endsWith('.js'))
    expect(code.reduce((sum, { size }) => sum + size, 0)).toBeLessThan(100_000)
  })
