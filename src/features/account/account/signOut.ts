import { dropParked, relaunch } from '@/services/navigation'
import { SIGN_IN } from '@/services/routes'
import { removeToken } from '@/services/session'
import { trackEvent } from '@/services/track'

/** Ends the session, from where its user is still known to the usage event. */
export function signOut() {
  dropParked()
  relaunch(SIGN_IN)
  trackEvent('logout')
  removeToken()
}
