import { promiseTimeout } from '@vueuse/core'
import { getMyShop } from '@/features/store/shops/api'
import { isSame } from '@/services/codes'
import { showToast } from '@/services/feedback'
import { accepted, CallFailed, FAILURE } from '@/services/http'
import { dropParked, hasParked, relaunch } from '@/services/navigation'
import { HOME, SHOP_CHOOSER, SIGN_IN } from '@/services/routes'
import { beginAnew, callAs, isBack, openSession } from '@/services/session'
import { lastShop, type ShopInfo } from '@/services/shop'
import { trackEvent } from '@/services/track'
import { isPicker, type UserInfo } from '@/services/user'
import { offerParked } from './goOn'
import { prepareToLeadOn } from './leadOn'
import { getAuthUserInfo, userInfoOf } from './profileApi'

interface Entrance {
  greeting: string
  /** How the user signed in, for the usage event; without it none is sent. */
  loginType?: '账号密码登录' | '微信授权登录'
}

/**
 * The back end has accepted a sign-in: finds out who it is and where they work, and leads to the page that follows from
 * that. Before both are known nothing is stored; who can't be let in reads why, and may try again. Tells whether the
 * user is led on.
 */
export async function enterApp(newToken: string | undefined, { greeting, loginType }: Entrance) {
  const leadOn = prepareToLeadOn()
  const found = await findWork(newToken)
  if (!found) return false
  const { token, user, shops } = found
  if (!shops.length) {
    showToast('暂未关联门店')
    leadOn(() => relaunch(SIGN_IN))
    return true
  }

  showToast(greeting)
  if (loginType) trackEvent('login', { type: loginType }, user)
  await promiseTimeout(1000)
  leadOn(() => {
    const last = lastShop()
    const shop = storeOf(user, shops, last)
    const session = { token, user, shop, hasOneShop: shops.length === 1 }
    const address = shop ? HOME : SHOP_CHOOSER
    if (!isBack(user)) return beginAnew(session, address)
    openSession(session)
    relaunch(address)
    if (shop === last) offerParked()
    else dropParked()
  })
  return true
}

/** The user's record and stores. Undefined when they can't be read, which the user is told. */
async function findWork(token?: string) {
  if (!token) return void showToast(FAILURE)
  const ask = () => Promise.all([getAuthUserInfo(), getMyShop({ current: 1, size: 9999 })])
  const [record, bound] = await callAs(token, ask).catch((error) => {
    if (error instanceof CallFailed && error.sessionLost) showToast('需要您的登录授权')
    throw error
  })
  if (!accepted(record) || !accepted(bound)) return undefined
  if (!record.data) return void showToast(FAILURE)
  return { token, user: userInfoOf(record.data), shops: bound.data?.records ?? [] }
}

/** The store that was chosen last on this phone, or else the only one. Undefined where the user has to choose. */
function storeOf(user: UserInfo, shops: ShopInfo[], last?: ShopInfo) {
  const isBound = shops.some(
    ({ shopId, shopName }) => isSame(shopId, last?.shopId) && shopName === last?.shopName,
  )
  // Stall pickers can change their store nowhere else. What they were typing belongs to the old one.
  const chooses = shops.length > 1 && isPicker(user) && !(hasParked() && isBack(user))
  if (isBound && !chooses) return last
  return shops.length === 1 ? shops[0] : undefined
}
