import { uRequest } from '@/services/http'
import type { ShopInfo } from '@/services/shop'
import type { PageReply } from '@/ui/pagedList'

interface ShopQuery {
  current: number
  size: number
  shopName?: string
  shopId?: number
}

/** The stores that the user is bound to. */
export const getMyShop = (query: ShopQuery) =>
  uRequest.get<PageReply<ShopInfo>>('/shop/user/user/bind/shop/num', query)

/** Whether a store may use the app. */
export const judgeShop = (shopId: number) =>
  uRequest.get<boolean>(`/business/shop/is/wisdom/shop?shopId=${shopId}`)

/** A store's settings. */
export interface ShopProfile {
  /** Codes of the store's health checks, joined by ";", in the order that the store chose. */
  checkModel?: string
}

export const shopDetail = (shopId: number) =>
  uRequest.get<ShopProfile>(`/business/shop/shop/message/${shopId}`)
