import { holdsEntries, leadsHome, relaunch, topPage } from '@/services/navigation'
import { HOME } from '@/services/routes'

const HOUR = 3_600_000

/** A phone lies on the shelf overnight: in the morning the app begins anew, unless it holds what was typed. */
export function beginAnewOvernight() {
  let left = new Date()
  document.addEventListener('visibilitychange', () => {
    const now = new Date()
    if (document.hidden) left = now
    else if (now.getTime() - left.getTime() > HOUR && now.toDateString() !== left.toDateString()) beginAnew()
  })
}

function beginAnew() {
  const page = topPage.value!
  if ((page.route.tab || leadsHome(page)) && !holdsEntries()) relaunch(HOME)
}
