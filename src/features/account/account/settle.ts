import { promiseTimeout } from '@vueuse/core'
import { getMyShop } from '@/features/store/shops/api'
import { isSame } from '@/services/codes'
import { showToast } from '@/services/feedback'
import { accepted, FAILURE } from '@/services/http'
import { dropParked, relaunch } from '@/services/navigation'
import { HOME, SHOP_CHOOSER, SIGN_IN } from '@/services/routes'
import { getToken, removeToken, setToken } from '@/services/session'
import { chooseShop, forgetShop, hasOneShop, storedShop } from '@/services/shop'
import { trackEvent } from '@/services/track'
import { storageUserInfo } from '@/services/user'
import { offerParked } from './goOn'
import { prepareToLeadOn } from './leadOn'

interface Entrance {
  greeting: string
  /** How the user signed in, for the usage event; without it none is sent. */
  loginType?: '账号密码登录' | '微信授权登录'
  /** Forgets a chosen store that is no longer bound before another one is chosen. */
  forgetUnbound?: boolean
}

/** The back end has let the user in: decides which store they work in, and leads to the page that follows from it. */
export async function enterApp(token: string | undefined, { greeting, loginType, forgetUnbound }: Entrance) {
  if (!token) return showToast(FAILURE)
  const leadOn = prepareToLeadOn()
  setToken(token)
  showToast(greeting)
  await promiseTimeout(1000)

  const user = storageUserInfo()
  if (loginType) {
    // The usage event names the user.
    await user
    if (!getToken()) return
    trackEvent('login', { type: loginType })
  }

  const reply = await getMyShop({ current: 1, size: 9999 })
  if (!getToken()) return
  if (!accepted(reply)) return
  const shops = reply.data?.records ?? []
  const chosen = storedShop()
  const stillBound = shops.some(
    (shop) => isSame(shop.shopId, chosen?.shopId) && shop.shopName === chosen?.shopName,
  )

  const enterHome = () => {
    relaunch(HOME)
    offerParked(user)
  }

  if (shops.length > 1) hasOneShop.write(false)
  if (stillBound) {
    leadOn(enterHome)
  } else if (shops.length > 1) {
    if (forgetUnbound) forgetShop()
    dropParked()
    leadOn(() => relaunch(SHOP_CHOOSER))
  } else if (shops.length === 1) {
    hasOneShop.write(true)
    chooseShop(shops[0])
    leadOn(enterHome)
  } else {
    removeToken()
    dropParked()
    showToast('暂未关联门店')
    leadOn(() => relaunch(SIGN_IN))
  }
}
