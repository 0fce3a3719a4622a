import { isSame, type Value } from './codes'
import { holdsEntries, isSignInOpen, parkPages, relaunch } from './navigation'
import { SIGN_IN } from './routes'
import { chosenShop } from './shop'
import { stored } from './storage'
import { showToast } from './feedback'

/** The signed-in user's summary. Absent fields are those the back end left out. */
export interface UserInfo {
  userId: number | string
  roleId: number | string
  customerName: string
  userName: string
  nickName: string
  is_dudao: string | number
  customerId: number | string
  /** "shop_picking" marks a stall picker. */
  roleKey: string
}

const token = stored<string>('token')
const user = stored<UserInfo>('userInfo')

export const getToken = () => token.read() ?? ''
export const setToken = token.write

/** Ends the session on this phone. The chosen store and the remembered account stay. */
export function removeToken() {
  user.remove()
  token.remove()
  // A camera's code, and where in the organisation the user was.
  for (const key of ['channelInfo', 'video/video-look/all-shop:datas']) stored(key).remove()
}

export const storedUser = user.read

export function storeUser(summary: UserInfo) {
  user.write(summary)
  // What somebody else has signed here and not sent.
  if (!isSame(stored<Value>('check-sign-user').read(), summary.userId))
    for (const key of ['check-sign', 'check-sign-user']) stored(key).remove()
}

/** Who works, and in which store: what was typed is given back to them alone. */
export const worker = () => `${storedUser()?.userId} ${chosenShop().shopId}`
/** Who worked when the parked pages' session ended. */
export let parkedBy = ''

let relaunching = false

/**
 * The back end refused a call's session. That ends only the session that the call was sent with: a late refusal
 * of an earlier one throws nobody out, several lead to one relaunch, and an open sign-in page stays as it is,
 * since somebody may be typing there. Where something was typed, the open pages wait for their user's return.
 */
export function endSession(tokenOfCall: string, message: string, delay: number) {
  if (tokenOfCall !== getToken()) return
  const last = worker()
  removeToken()
  if (isSignInOpen()) return showToast(message)
  if (relaunching) return
  relaunching = true
  const leave = () => {
    relaunching = false
    if (getToken() || isSignInOpen()) return
    if (holdsEntries()) {
      parkedBy = last
      parkPages()
    } else relaunch(SIGN_IN)
    showToast(message)
  }
  if (delay) setTimeout(leave, delay)
  else leave()
}
