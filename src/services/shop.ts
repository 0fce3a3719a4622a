import { SESSION_KEYS } from '@/platform/storageKeys'
import { storageItem } from './storage'

/** One of the user's bound stores, as the back end lists it. */
export interface ShopInfo {
  shopId: number
  shopName: string
  shopAddress?: string
  shopNo?: string
  customerId?: number
  createTime?: string
}

const shop = storageItem<ShopInfo>(SESSION_KEYS.shop)

/** Set from a sign-in on until the user has chosen a store: no page works in the one before. */
export const isChoosing = storageItem<boolean>(SESSION_KEYS.isChoosing)

/** The store that was chosen last, also before the last sign-in. */
export const lastShop = shop.read

export const storedShop = () => (isChoosing.read() ? undefined : lastShop())

/** The store that the user works in; without one, id 0 and an empty name. */
export const chosenShop = (): ShopInfo => storedShop() ?? { shopId: 0, shopName: '' }

export function chooseShop(chosen: ShopInfo) {
  shop.write(chosen)
  isChoosing.remove()
}

export const forgetShop = shop.remove

/** Whether the user has one store only, as the last sign-in found. */
export const hasOneShop = storageItem<boolean>(SESSION_KEYS.hasOneShop)
