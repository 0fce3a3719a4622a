import { onPhone } from '@/platform/device'
import { noAnswer } from '@/services/http'
import { holdsEntries, leadsHome, relaunch, topPage } from '@/services/navigation'
import { HOME } from '@/services/routes'
import { storageUserInfo } from './user'

const MINUTE = 60_000
/** A user who only takes a photo or answers a message is back before that. */
const QUIET_MINUTES = 5

const dayNow = () => new Date().toDateString()
const isWatching = () => [...document.querySelectorAll('video')].some(({ paused }) => !paused)
/** A phone shows a camera in a view of its own, over its place on the page. Who comes back to it hasn't watched. */
const hasCameraOpen = () => onPhone && !!document.querySelector('.page:not(.covered) .live-player')

/**
 * On a new day the app begins anew, so that yesterday's figures don't pass for today's; not while there are unsaved
 * entries or a camera plays. It waits until nobody has used it for some minutes, open or in the background.
 */
export function beginAnewOvernight() {
  let day = dayNow()
  let left = Date.now()
  let quiet = 0
  function beginAnew() {
    if (day === dayNow() || holdsEntries() || isWatching()) return
    day = dayNow()
    const page = topPage.value!
    if (page.route.tab || leadsHome(page)) relaunch(HOME)
    storageUserInfo().catch(noAnswer)
  }

  document.addEventListener('visibilitychange', () => {
    if (document.hidden) left = Date.now()
    else if (Date.now() - left > QUIET_MINUTES * MINUTE) beginAnew()
  })
  for (const type of ['pointerdown', 'keydown']) window.addEventListener(type, () => (quiet = 0), true)
  setInterval(() => ++quiet >= QUIET_MINUTES && !hasCameraOpen() && beginAnew(), MINUTE)
}
