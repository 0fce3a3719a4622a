import { ref, shallowRef } from 'vue'
import { getMyShop, judgeShop } from '@/features/store/shops/api'
import { isSame } from '@/services/codes'
import { showToast } from '@/services/feedback'
import { noAnswer, refusalOf, type CallFailed } from '@/services/http'
import { openPage, relaunch } from '@/services/navigation'
import { useLook, usePage, usePageToast } from '@/services/page'
import { HOME, SHOP_CHOOSER } from '@/services/routes'
import { removeToken } from '@/services/session'
import { chooseShop, chosenShop, forgetShop, hasOneShop, type ShopInfo } from '@/services/shop'

export const NO_RIGHT = '暂无Plenvora权限'

/** Asks whether the chosen store may still use the app; where it may not, leads to another one. */
export function useAccessCheck(onConfirmed: (shopId: number) => void) {
  const { later } = usePage()
  const say = usePageToast()
  const shop = shallowRef(chosenShop())
  /** How many stores the user may choose from. Until they are counted, the last sign-in tells whether one or several. */
  const shopCount = ref(hasOneShop.read() === false ? 2 : 0)
  const state = ref<'checking' | 'confirmed' | 'refused' | 'failed'>('checking')
  let latest = 0

  async function boundShops() {
    const { data } = await getMyShop({ size: 9999, current: 1 })
    const shops = data?.records
    if (shops) shopCount.value = shops.length
    return shops
  }

  async function checkStore() {
    const mine = ++latest
    shop.value = chosenShop()
    const { shopId } = shop.value
    if (state.value !== 'confirmed') state.value = 'checking'
    if (!shopId) return settle(shopId)

    const reply = await judgeShop(shopId).catch((failure: CallFailed) => failure)
    if (mine !== latest) return
    if (reply instanceof Error) {
      noAnswer(reply)
      // The user knows already. That says nothing about the store, which stays.
      if (state.value !== 'confirmed' && !reply.sessionLost) state.value = 'failed'
      return
    }
    if (reply.code !== 200) {
      say(refusalOf(reply))
      if (state.value !== 'confirmed') state.value = 'failed'
    } else if (reply.data === true) {
      state.value = 'confirmed'
      boundShops()
      onConfirmed(shopId)
    } else await settle(shopId)
  }
  useLook(() => state.value === 'failed' && checkStore())

  /** The user may not work in the store, or has yet to choose one: finds out where else. */
  async function settle(refused: number) {
    const mine = latest
    const shops = await boundShops().catch(noAnswer)
    if (mine !== latest) return
    state.value = shops ? 'refused' : 'failed'
    if (!shops) return
    // Whoever has gone on to another page is led away on the return.
    later(0, () => leaveStore(refused, shops))
  }

  function leaveStore(refused: number, shops: ShopInfo[]) {
    if (refused) forgetShop()
    const [only] = shops
    if (shops.length > 1) {
      if (refused) openPage(SHOP_CHOOSER)
      else relaunch(SHOP_CHOOSER)
    } else if (only && !isSame(only.shopId, refused)) {
      chooseShop(only)
      relaunch(HOME)
    } else {
      showToast(NO_RIGHT)
      if (!only) removeToken()
    }
  }

  return { shop, shopCount, state, checkStore }
}
