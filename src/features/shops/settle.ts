import { showToast } from '@/services/feedback'
import { refusalOf } from '@/services/http'
import { relaunch } from '@/services/navigation'
import { HOME, SHOP_CHOOSER, SIGN_IN } from '@/services/routes'
import { getToken, removeToken } from '@/services/session'
import { chooseShop, forgetShop, storedShop } from '@/services/shop'
import { setStored } from '@/services/storage'
import { trackEvent } from '@/services/track'
import { storageUserInfo } from '@/services/user'
import { getMyShop } from './api'

interface Settlement {
  /** How the user signed in, for the usage event; without it none is sent. */
  loginType?: '账号密码登录' | '微信授权登录'
  /** Forgets a chosen store that is no longer bound before another one is chosen. */
  forgetUnbound?: boolean
}

/** After a sign-in: decides which store the user works in, and opens the page that follows from it. */
export async function settleShop({ loginType, forgetUnbound }: Settlement) {
  await storageUserInfo()
  if (!getToken()) return
  if (loginType) trackEvent('login', { type: loginType })

  const reply = await getMyShop({ current: 1, size: 9999 })
  if (!getToken()) return
  if (reply.code !== 200) return showToast(refusalOf(reply))
  const shops = reply.data?.records ?? []
  const chosen = storedShop()
  const stillBound = shops.some(
    (shop) => String(shop.shopId) === String(chosen?.shopId) && shop.shopName === chosen?.shopName,
  )

  if (shops.length > 1) setStored('is-one', false)
  if (stillBound) {
    relaunch(HOME)
  } else if (shops.length > 1) {
    if (forgetUnbound) forgetShop()
    relaunch(SHOP_CHOOSER)
  } else if (shops.length === 1) {
    setStored('is-one', true)
    chooseShop(shops[0])
    relaunch(HOME)
  } else {
    relaunch(SIGN_IN)
    removeToken()
    showToast('暂未关联门店')
  }
}
