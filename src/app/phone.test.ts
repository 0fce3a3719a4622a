/*
 * Runs the handler that settleOnPhone registers for the back button against a stack of one or two
 * pages. The plugins are mocked, so the handler is taken from the recorded call and invoked
 * directly. A row without a target expects the app to exit; the others expect the topmost route to
 * change and no exit.
 */
import { App as Phone } from '@capacitor/app'
import { expect, test, vi } from 'vitest'
import { openPage, relaunch, topPage } from '@/services/navigation'
import { HOME, SHOP_CHOOSER, SIGN_IN, type Address } from '@/services/routes'
import { settleOnPhone } from './phone'

vi.mock('@capacitor/app', () => ({ App: { addListener: vi.fn(), exitApp: vi.fn() } }))
vi.mock('@capacitor/splash-screen', () => ({ SplashScreen: { hide: vi.fn() } }))
vi.mock('@/features/account/versions/update', () => ({ checkForUpdate: vi.fn() }))
vi.mock('@/platform/orientation', () => ({ turnScreen: vi.fn() }))
vi.mock('@/platform/storage', () => ({
  readText: (key: string) => (key === 'choose-shop' ? '{"shopId":1}' : null),
}))
// No layer is ever open here, otherwise the handler would stop before it looks at the pages.
vi.mock('./layers', () => ({ closeLayer: () => false }))
vi.stubGlobal('history', { pushState() {}, replaceState() {}, go() {} })

const DETAIL = '/pages/shop/sample/detail/index'

test.each<[string, Address, Address | undefined, string | undefined]>([
  [
    'a page above another one leads to that one',
    '/pages/tabbar/work/index',
    DETAIL,
    '/pages/tabbar/work/index',
  ],
  ['a page with nothing below leads home', DETAIL, undefined, HOME],
  ['a tab leaves the app', HOME, undefined, undefined],
  ['sign-in leaves the app', SIGN_IN, undefined, undefined],
  ['so does the first choice of a store', SHOP_CHOOSER, undefined, undefined],
])('the phone’s back button: %s', async (_, lowest, above, leadsTo) => {
  await settleOnPhone()
  // Each row registers a handler anew, so the last call holds this row's; its second argument is
  // the handler.
  const goBack = vi.mocked(Phone.addListener).mock.lastCall![1] as () => void
  relaunch(lowest)
  if (above) openPage(above)
  // Exits counted in earlier rows would otherwise add to this one.
  vi.mocked(Phone.exitApp).mockClear()
  goBack()
  expect(Phone.exitApp).toHaveBeenCalledTimes(leadsTo ? 0 : 1)
  if (leadsTo) expect(topPage.value!.route.path).toBe(leadsTo)
})
