import { expect, test as base, type Page, type Request, type Route } from '@playwright/test'
import { newStore, signIn, type Person } from './sign-in.ts'

interface App {
  /**
   * Opens a page by its address, signed in as the person, with that person's first store chosen. The people of one
   * test work in the same store.
   */
  open(address: string, person?: Person): Promise<void>
  /** Opens a page on the phone of somebody else who works in the same store. */
  colleague(address: string, person?: Person): Promise<Page>
  /** Answers calls whose path begins with `path` with this reply instead of the demo's; the newest rule counts. */
  answer(path: string, reply: object | { status: number }): Promise<void>
  /** Holds the replies to calls whose path begins with `path`, or whose address fits, until the result is called. */
  hold(path: string | RegExp): Promise<() => void>
  /** The back end does what the next call whose path begins with `path` asks for, but the reply to it gets lost. */
  loseReply(path: string): Promise<void>
  /** The next call whose path begins with `path` fails, and reaches the back end only when the result is called. */
  delay(path: string): Promise<() => Promise<void>>
  /** Collects the calls whose path begins with `path`: their method, query and body. */
  watch(path: string): SentCall[]
}

interface SentCall {
  method: string
  path: string
  query: Record<string, string>
  body: string
  // eslint-disable-next-line @typescript-eslint/no-explicit-any
  json: any
}

/** The page on top, where several stay alive behind it. */
export const top = (page: Page) => page.locator('.page:not(.covered, .page-leave-active)')
export const expectPage = (page: Page, route: string | RegExp) =>
  expect(top(page)).toHaveAttribute('data-route', route)
export const button = (page: Page, name: string) => top(page).getByRole('button', { name, exact: true })
export const goBack = (page: Page) => button(page, '返回').click()
export const tab = (page: Page, name: string | RegExp) => top(page).getByRole('tab', { name })
export const card = (page: Page, text: string) => top(page).locator('.card', { hasText: text })
/** A text field by its label, or by what it says while it is empty. */
export const field = (page: Page, name: string) => top(page).getByRole('textbox', { name, exact: true })
export const fieldSaying = (page: Page, placeholder: string) =>
  top(page).getByPlaceholder(placeholder, { exact: true })
export const dialog = (page: Page, text: string) => page.getByRole('dialog').filter({ hasText: text })
/** The question before something is sent again whose first try got no answer. */
export const sentQuestion = (page: Page) => dialog(page, '刚才的提交没有收到回复')
export const toast = (page: Page) => page.getByRole('alert')

/** Chooses a day in the open calendar, or the first and the last day of a range, as "YYYY-MM-DD". */
export async function chooseDays(page: Page, ...days: string[]) {
  const calendar = page.getByRole('dialog').filter({ has: page.locator('.month-head') })
  for (const day of days) {
    const [year, month] = (await calendar.locator('.month-head strong').innerText())
      .match(/\d+/g)!
      .map(Number)
    const turns = Number(day.slice(0, 4)) * 12 + Number(day.slice(5, 7)) - year * 12 - month
    for (let i = 0; i < Math.abs(turns); i++)
      await calendar.getByRole('button', { name: turns > 0 ? '下个月' : '上个月' }).click()
    await calendar.getByRole('button', { name: day, exact: true }).click()
  }
  if (days.length > 1) await calendar.getByRole('button', { name: '确认' }).click()
}

/** The day so many days from today, as "YYYY-MM-DD". */
export const dayIn = (days: number) =>
  new Date(Date.now() + days * 86_400_000).toLocaleDateString('sv', { timeZone: 'Asia/Shanghai' })

/** What a page has asked for and not heard yet, and when it heard something last. */
const traffic = new WeakMap<Page, { unanswered: Set<Request>; heard: number }>()
function follow(page: Page) {
  const calls = { unanswered: new Set<Request>(), heard: Date.now() }
  traffic.set(page, calls)
  const end = (request: Request) => {
    calls.unanswered.delete(request)
    calls.heard = Date.now()
  }
  page.on('request', (request) => calls.unanswered.add(request))
  page.on('requestfinished', end)
  page.on('requestfailed', end)
}
/**
 * Waits until all that the page has asked for is answered, and it has asked for nothing more for half a second. The
 * browser's own "networkidle" is over for good once a document has loaded.
 */
export function rest(page: Page) {
  const calls = traffic.get(page)!
  // What the last step of the test asks for may not have gone out yet.
  calls.heard = Date.now()
  const isQuiet = () => !calls.unanswered.size && Date.now() - calls.heard > 500
  return expect.poll(isQuiet, { intervals: [100] }).toBe(true)
}

const isCall = (path: string) => (url: URL) => url.pathname.startsWith('/api' + path)

export const test = base.extend<{ app: App }>({
  app: async ({ page, browser }, use) => {
    const store = newStore()
    let signedIn: Person | undefined
    const phones: Page[] = []
    follow(page)
    await use({
      async open(address, person = 'chenhui') {
        if (person !== signedIn) {
          // The page has to load anew to take over another session.
          if (signedIn) await page.goto('about:blank')
          await signIn(page, person, store)
          signedIn = person
        }
        // Going to the address where the page is already doesn't load it anew. This can't be told afterwards: the
        // browser may still be busy with the step before, and name its address.
        const isThere = page.url().endsWith('/#' + address)
        await page.goto('/#' + address)
        if (isThere) await page.reload()
      },
      async colleague(address, person = 'chenhui') {
        const phone = await browser.newPage()
        phones.push(phone)
        await signIn(phone, person, store)
        await phone.goto('/#' + address)
        return phone
      },
      async answer(path, reply) {
        await page.route(isCall(path), (route) =>
          'status' in reply
            ? route.fulfill({ status: reply.status as number, body: 'Failed' })
            : route.fulfill({ json: reply }),
        )
      },
      async hold(path) {
        let release!: () => void
        const held = new Promise<void>((resolve) => (release = resolve))
        await page.route(typeof path === 'string' ? isCall(path) : path, async (route) => {
          await held
          await route.fallback()
        })
        return release
      },
      async loseReply(path) {
        const answer = async (route: Route) => {
          await route.fetch()
          await route.abort()
        }
        await page.route(isCall(path), answer, { times: 1 })
      },
      async delay(path) {
        let late: Request
        await page.route(isCall(path), (route) => ((late = route.request()), route.abort()), { times: 1 })
        return async () => {
          const data = late.postData() ?? undefined
          await page.request.fetch(late.url(), { method: late.method(), headers: late.headers(), data })
        }
      },
      watch(path) {
        const calls: SentCall[] = []
        page.on('request', (request) => {
          const url = new URL(request.url())
          if (!isCall(path)(url)) return
          const body = request.postData() ?? ''
          calls.push({
            method: request.method(),
            path: url.pathname.slice('/api'.length),
            query: Object.fromEntries(url.searchParams),
            body,
            get json() {
              return body && JSON.parse(body)
            },
          })
        })
        return calls
      },
    })
    // A test may end while the page still reads.
    await page.unrouteAll({ behavior: 'ignoreErrors' })
    for (const phone of phones) await phone.close()
  },
})

export { expect }
