import { computed, markRaw, reactive, shallowReactive } from 'vue'
import { HOME, routes, SHOP_CHOOSER, SIGN_IN, WORK, type Address, type Route } from './routes'
import { storedShop } from './shop'
import { isPicker } from './user'

/** Whether data on a page is being read anew, or couldn't be; undefined if neither. */
export type Renewal = 'loading' | 'failed' | undefined

/** One open page. It stays alive, with its rows, its scroll position and its typed text, until it is closed. */
export interface OpenPage {
  key: number
  route: Route
  query: Record<string, string>
  title: string
  /** Its distance from the start of the browser's history. */
  depth: number
  /** Called by the arrow beside the title, where it leads to an earlier step instead of out of the page. */
  stepBack?: () => void
  /** What the page lets the page above it call. */
  offers: Record<string, (...args: never[]) => unknown>
  /** How much the user has entered here that isn't saved yet. */
  entries: number
  /** Each tells of a record or a list here whether it is being read anew, or couldn't be. */
  renewals: Set<() => Renewal>
}

export type Params = Record<string, string | number | boolean | null | undefined>

const byPath = new Map<string, Route>(routes.map((route) => [route.path, route]))
/** The tab pages that were opened so far; they stay alive while the user moves between tabs. */
const tabs = shallowReactive<OpenPage[]>([])
/** The pages above one another; the lowest may be a tab. */
const stack = shallowReactive<OpenPage[]>([])
/** Pages with unsaved entries whose session has ended. They are hidden until the same user signs in again. */
const parked = shallowReactive<OpenPage[]>([])

const aboveTabs = () => stack.filter((page) => !page.route.tab)
export const openPages = computed(() => [...tabs, ...parked, ...aboveTabs()])
export const topPage = computed<OpenPage | undefined>(() => stack[stack.length - 1])
export const canGoBack = computed(() => stack.length > 1)
export const isLowest = (page: OpenPage) => page.route.tab || page === stack[0]
/** Whether a page without one below leads back to the home tab: not before a user has signed in and chosen a store. */
export const leadsHome = ({ route }: OpenPage) => !route.tab && ![SIGN_IN, SHOP_CHOOSER].includes(route.path)

/** Stall pickers may see nothing on the home tab: another page opens for them in its place. */
const homeOf = (path: string) => (path !== HOME || !isPicker() ? path : storedShop() ? WORK : SHOP_CHOOSER)

/** Pages that work without a store; all others would work in none. */
const STORELESS =
  /^\/pages\/(security|tabbar|center\/(about|attendance|detail|feedback|my-shop|reset-password|shop-edit|version))/

/** The address of a page: its route and its parameters, encoded once, here. */
export function address(path: string, params: Params = {}) {
  const pairs = Object.entries(params)
    .filter(([, value]) => value !== undefined && value !== null)
    .map(([name, value]) => `${encodeURIComponent(name)}=${encodeURIComponent(String(value))}`)
  if (!pairs.length) return path
  return path + (path.includes('?') ? '&' : '?') + pairs.join('&')
}

/** Reads an address with its query, of a link or of the back end's, say; undefined if it isn't a page. */
export function parseAddress(text: string): { route: Route; query: Record<string, string> } | undefined {
  const [path, ...rest] = text.split('?')
  const route = byPath.get(path)
  if (!route) return undefined
  return { route, query: Object.fromEntries(new URLSearchParams(rest.join('?'))) }
}

let lastKey = Date.now()

function createPage(where: string, depth: number, key = ++lastKey): OpenPage | undefined {
  const target = parseAddress(where)
  if (!target) return undefined
  // A user without a store chooses one first.
  if (!storedShop() && !STORELESS.test(where)) return createPage(SHOP_CHOOSER, depth, key)
  const existing = target.route.tab && tabs.find((page) => page.route === target.route)
  if (existing) {
    existing.depth = depth
    return existing
  }
  const page: OpenPage = reactive({
    key,
    route: markRaw(target.route),
    query: markRaw(target.query),
    title: target.route.title,
    depth,
    offers: markRaw({}),
    entries: 0,
    renewals: new Set(),
  })
  if (page.route.tab) tabs.push(page)
  return page
}

// The stack is the truth and the browser's history follows it, one step after another: going back takes the
// browser a moment, and a new address must not be written before it has arrived.
let followed: Promise<void> = Promise.resolve()
let arrived: (() => void) | undefined

function follow(step: () => void) {
  followed = followed.then(step)
}

const travelBack = (steps: number) =>
  new Promise<void>((resolve) => {
    const done = () => {
      clearTimeout(timer)
      arrived = undefined
      resolve()
    }
    // Some browsers swallow the event when the page is being closed.
    const timer = setTimeout(done, 1000)
    arrived = done
    history.go(-steps)
  })

function rewind(steps: number) {
  followed = followed.then(async () => {
    const target = history.state?.depth - steps
    let left = steps
    // Each link that was followed inside a framed page takes a step of its own.
    for (let tries = 0; left > 0 && tries < 9; tries++) {
      await travelBack(left)
      left = history.state?.depth - target
    }
  })
}

function write({ key, depth, route, query }: OpenPage, how: 'pushState' | 'replaceState') {
  follow(() => history[how]({ key, depth }, '', '#' + address(route.path, query)))
}

/** Opens a page on top. Nothing opens for an unknown address, or for a tab: that takes `switchTab`. */
export function openPage(path: Address, params?: Params): boolean {
  const page = parseAddress(path)?.route.tab
    ? undefined
    : createPage(address(path, params), (topPage.value?.depth ?? -1) + 1)
  if (!page) return false
  stack.push(page)
  write(page, 'pushState')
  return true
}

/** Opens a page in place of the top one. */
export function replacePage(path: Address, params?: Params): boolean {
  const page = parseAddress(path)?.route.tab
    ? undefined
    : createPage(address(path, params), topPage.value?.depth ?? 0)
  if (!page) return false
  stack.splice(Math.max(stack.length - 1, 0), 1, page)
  write(page, 'replaceState')
  return true
}

/** Closes the pages above the given tab and shows it. */
export function switchTab(path: Address): boolean {
  if (!parseAddress(path)?.route.tab) return false
  const depth = topPage.value?.depth ?? 0
  const page = createPage(path, 0)!
  stack.splice(0, stack.length, page)
  rewind(depth)
  write(page, 'replaceState')
  return true
}

/** Opens the page that an address of the back end names, if there is one. */
export function openAddress(text: string, params?: Params): boolean {
  const target = parseAddress(text)
  return !!target && openPage(target.route.path, { ...target.query, ...params })
}

/** Closes every page, the tabs too, and opens the given one anew. */
export function relaunch(path: Address, params?: Params): boolean {
  if (!parseAddress(path)) return false
  const depth = topPage.value?.depth ?? 0
  tabs.splice(0)
  const page = createPage(address(homeOf(path), params), 0)!
  stack.splice(0, stack.length, page)
  rewind(depth)
  if (leadsHome(page)) {
    // The browser's back button leads to the home tab, too.
    const key = ++lastKey
    follow(() => history.replaceState({ key, depth: 0 }, '', '#' + homeOf(HOME)))
    page.depth = 1
    write(page, 'pushState')
  } else write(page, 'replaceState')
  return true
}

/** Starts the app anew at the given page: of all that is in its memory, only `handedOver` is kept. */
export function restart(path: Address, handedOver: unknown) {
  rewind(topPage.value?.depth ?? 0)
  follow(() => {
    // The history stays in memory. Storage would leave a phone's session on its disk.
    history.replaceState({ handedOver }, '', '#' + path)
    location.reload()
  })
}

/** The user has typed, chosen, signed or photographed something on the open page. */
export function noteEntry() {
  if (topPage.value) topPage.value.entries++
}
export const holdsEntries = () => aboveTabs().some(({ entries }) => entries)

/** Shows sign-in alone; the open pages wait for `reopenParked` or `dropParked`. */
export function parkPages() {
  parked.splice(0, parked.length, ...aboveTabs())
  relaunch(SIGN_IN)
}
export const hasParked = () => parked.length > 0
export const dropParked = () => void parked.splice(0)
export function reopenParked() {
  for (const page of parked.splice(0)) {
    page.depth = topPage.value!.depth + 1
    stack.push(page)
    write(page, 'pushState')
  }
}

/** Returns by so many pages; with nothing below, to the home tab. */
export function goBack(steps = 1) {
  if (stack.length <= 1) return void relaunch(HOME)
  const from = topPage.value!.depth
  stack.splice(Math.max(stack.length - steps, 1))
  rewind(from - topPage.value!.depth)
}

/** The page under the given one, for pages that hand a result to it. */
export const pageBelow = (page: OpenPage): OpenPage | undefined => stack[stack.indexOf(page) - 1]

/** The user moved through the browser's history: by its buttons, by a swipe, or by typing an address. */
function onHistoryMove() {
  if (arrived) return arrived()
  const state = history.state as { key: number; depth: number } | null
  const where = location.hash.slice(1)
  const known = stack.findIndex((page) => page.key === state?.key)
  if (known >= 0) return void stack.splice(known + 1)
  const depth = state?.depth ?? (topPage.value?.depth ?? -1) + 1
  // A parked page stays hidden: its address is opened as a new page.
  const page = createPage(where, depth, parked.some(({ key }) => key === state?.key) ? undefined : state?.key)
  // Not an address of the app: the browser returns to the page that is open.
  if (!page) return rewind(1)
  if (page.route.tab || depth <= (topPage.value?.depth ?? -1)) stack.splice(0, stack.length, page)
  else stack.push(page)
  if (!state) write(page, 'replaceState')
}

/** Opens the page that the address names, else the `first` one. */
export function startNavigation(first: Address) {
  const state = history.state as { key: number; depth: number } | null
  const where = homeOf(location.hash.slice(1))
  const page = createPage(where, state?.depth ?? 0) ?? createPage(homeOf(first), 0)!
  stack.push(page)
  write(page, 'replaceState')
  window.addEventListener('popstate', onHistoryMove)
}

export const isSignInOpen = () => stack.some((page) => page.route.path === SIGN_IN)
