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

export const storedShop = shop.read

/** The store that the user works in; without one, id 0 and an empty name. */
export const chosenShop = (): ShopInfo => storedShop() ?? { shopId: 0, shopName: '' }

export const chooseShop = shop.write

export const forgetShop = shop.remove

/** Whether the user has one store only, as the last sign-in found. */
export const hasOneShop = storageItem<boolean>(SESSION_KEYS.hasOneShop)
