import { until } from '@vueuse/core'
import { storageKeys } from '@/platform/storage'
import { isLasting, LAST_CHANNEL, SESSION_KEYS } from '@/platform/storageKeys'
import { isSame } from './codes'
import { showToast } from './feedback'
import { holdsEntries, isSignInOpen, parkPages, relaunch, restart, topPage } from './navigation'
import { SIGN_IN, type Address } from './routes'
import { chooseShop, hasOneShop, isChoosing, type ShopInfo } from './shop'
import { storageItem } from './storage'
import { forgetUser, latestUser, storeUser, type UserInfo } from './user'

/** Who works here, and in which store. Nobody is let in before all of it is known. */
export interface Session {
  token: string
  user: UserInfo
  /** Undefined while the user has yet to choose a store. */
  shop?: ShopInfo
  hasOneShop: boolean
}

const token = storageItem<string>(SESSION_KEYS.token)

/** The token of somebody who isn't let in yet, while calls are made for them. */
let newcomer: string | undefined
export const getToken = () => newcomer ?? token.read() ?? ''
export const setToken = token.write

/** Makes calls for somebody who isn't let in yet. All other calls keep the token of the session. */
export function callAs<Result>(tokenOfCalls: string, makeCalls: () => Result) {
  newcomer = tokenOfCalls
  try {
    // A call is signed at once; only its answer comes later.
    return makeCalls()
  } finally {
    newcomer = undefined
  }
}

export function isBack({ userId, roleKey }: UserInfo) {
  const last = latestUser()
  return isSame(last?.userId, userId) && last?.roleKey === roleKey
}

export function openSession(session: Session) {
  if (session.shop) chooseShop(session.shop)
  else isChoosing.write(true)
  hasOneShop.write(session.hasOneShop)
  storeUser(session.user)
  setToken(session.token)
}

/**
 * Starts the app anew for somebody else, or for the same user in another role: nothing of the user before is sent,
 * shown or stored any more.
 */
export function beginAnew(session: Session, address: Address) {
  restart(address, session)
}

/**
 * At the app's start: takes over the session that `beginAnew` has handed over, and tells whether there was one. What
 * pages have left on the phone for the user before is removed.
 */
export function takeUpSession() {
  const next = history.state?.handedOver as Session | undefined
  if (!next) return false
  for (const key of storageKeys()) if (!isLasting(key)) storageItem(key).remove()
  openSession(next)
  return true
}

/** Ends the session on this phone. The chosen store and the remembered account stay. */
export function removeToken() {
  forgetUser()
  token.remove()
  storageItem(LAST_CHANNEL).remove()
}

/** Waits until the user has signed in again. For somebody else the app starts anew, without what waits here. */
export const signedIn = () => until(() => !!topPage.value && !!getToken()).toBe(true)

let relaunching = false

/**
 * The back end refused a call's session. That ends only the session that the call was sent with: a late refusal
 * of an earlier one throws nobody out, several lead to one relaunch, and an open sign-in page stays as it is,
 * since somebody may be typing there. Where something was typed, the open pages wait for their user's return.
 */
export function endSession(tokenOfCall: string, message: string, delay: number) {
  if (tokenOfCall !== getToken()) return
  removeToken()
  if (isSignInOpen() || relaunching) return
  relaunching = true
  const leave = () => {
    relaunching = false
    if (getToken() || isSignInOpen()) return
    if (holdsEntries()) parkPages()
    else relaunch(SIGN_IN)
    // Calls that were refused for it would put their own words in its place.
    showToast(message, { firm: true })
  }
  if (delay) setTimeout(leave, delay)
  else leave()
}
