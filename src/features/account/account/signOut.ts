import { dropParked, relaunch } from '@/services/navigation'
import { SIGN_IN } from '@/services/routes'
import { removeToken } from '@/services/session'
import { trackEvent } from '@/services/track'

/** Ends the session. The usage event goes first, while its user is still known. */
export function signOut() {
  dropParked()
  relaunch(SIGN_IN)
  trackEvent('logout')
  removeToken()
}
