import { JSON_TYPE, pathTo, uRequest, type PageReply, type PageRequest } from '@/services/http'
import type { ShopInfo } from '@/services/shop'

/** An operation that asks about one store, usually for a count. */
export const aboutShop =
  <Data = number | string>(path: string) =>
  (shopId: number) =>
    uRequest.get<Data | null>(path, { shopId })

interface ShopQuery extends PageRequest {
  shopName?: string
  shopId?: number
}

/** The stores that the user is bound to. */
export const getMyShop = (query: ShopQuery) =>
  uRequest.get<PageReply<ShopInfo>>('/shop/user/user/bind/shop/num', query)

/** Whether a store may use the app. */
export const judgeShop = (shopId: number) =>
  uRequest.get<boolean>(pathTo`/business/shop/is/wisdom/shop?shopId=${shopId}`)

/** A store's address record. It may hold more; whoever saves it sends everything back. */
export interface ShopRecord {
  shopId: number
  shopName: string
  shopNo?: string
  shopType?: string
  shopPhone?: string
  shopAddress?: string
  shopProvince?: string
  shopCity?: string
  shopRegion?: string
  lat?: number | string
  lng?: number | string
}

export const shopRecord = (shopId: string) =>
  uRequest.get<ShopRecord | null>(pathTo`/business/shop/${shopId}`)

export const modifyShop = (shop: ShopRecord) => uRequest.put('/business/shop/update/address', shop, JSON_TYPE)

/** A store's settings, as far as the app reads them. */
export interface ShopProfile {
  /** Codes of the store's health checks, joined by ";", in the order that the store chose. */
  checkModel?: string | null
  /** Object keys of the pictures of two mini-program codes. */
  complaintQcode?: string
  visitorQrcode?: string
  shopName?: string
  /** When each meal is sampled, as "06:30-08:30"; a lone "-" or nothing for a meal that isn't served. */
  breakfastMealHours?: string
  lunchMealHours?: string
  dinnerMealHours?: string
  nightMealHours?: string
  /** What a sample weighs, in grams. */
  standardItemWeight?: number | string
  /** "1" staff over age may be hired, "0" they may not; nothing: the store has no age limits. */
  recruitmentSet?: string
  /** From these ages on staff count as older, and above those as over age. */
  manAgeMin?: number | string
  manAgeMax?: number | string
  womanAgeMin?: number | string
  womanAgeMax?: number | string
}

export const shopDetail = (shopId: number) =>
  uRequest.get<ShopProfile | null>(pathTo`/business/shop/shop/message/${shopId}`)

/** What a user may do, as far as the app asks: the first role's flag 1 allows changing store addresses. */
export const systemUser = (userId: number | string) =>
  uRequest.get<{ user?: { roles?: { appAddressFlag?: number | string }[] } } | null>(
    pathTo`/system/user/app/${userId}`,
  )
