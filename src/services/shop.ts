import { getStored, removeStored, setStored } from './storage'

/** One of the user's bound stores, as the back end lists it. */
export interface ShopInfo {
  shopId: number
  shopName: string
  shopAddress?: string
  shopNo?: string
  customerId?: number
  createTime?: string
}

const KEY = 'choose-shop'

export const storedShop = () => getStored<ShopInfo>(KEY)

/** The store that the user works in; without one, id 0 and an empty name. */
export const chosenShop = (): ShopInfo => storedShop() ?? { shopId: 0, shopName: '' }

export const chooseShop = (shop: ShopInfo) => setStored(KEY, shop)

export const forgetShop = () => removeStored(KEY)
