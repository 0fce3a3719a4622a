import { pathTo, uRequest, type Id, type PageReply, type PageRequest } from '@/services/http'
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

export const shopRecord = (shopId: Id) => uRequest.get<ShopRecord | null>(pathTo`/business/shop/${shopId}`)

export const modifyShop = (shop: ShopRecord) => uRequest.put('/business/shop/update/address', shop)

/** The settings of a store. */
export interface ShopProfile {
  shopId?: number
  shopName?: string
  shopNo?: string
  shopTypeName?: string
  shopAddress?: string
  /** In square metres. */
  shopArea?: number | string
  stallNum?: number | string
  seatNum?: number | string
  /** The company's logo. Pictures are object keys; a lone blank is one that was taken away. */
  watermarkLogo?: string
  /** The store's stalls, which no page of the profile shows. */
  shopStallList?: unknown[]

  shopManager?: string
  contacts?: string
  shopManagerPicture?: string
  /** Periods are written as "06:30-08:30"; "-" or empty for one that isn't set. */
  breakfastBusinessHours?: string
  lunchBusinessHours?: string
  dinnerBusinessMinutes?: string
  nightBusinessHours?: string
  businessPicture?: string
  businessScope?: string
  licenseNo?: string
  businessLicense?: string
  licenseValidityBeginTime?: string
  licenseValidityEndTime?: string
  /** The logo of the project point. */
  shopLogo?: string

  complaintContact?: string
  complaintContactPhone?: string
  complaintContactPicture?: string
  /** When each meal is sampled. */
  breakfastMealHours?: string
  lunchMealHours?: string
  dinnerMealHours?: string
  nightMealHours?: string
  /** For how many hours samples are kept: "48" or "72". */
  sampleTime?: number | string
  /** What the box of a sample weighs, and the sample itself, in grams. */
  setItemWeight?: number | string
  standardItemWeight?: number | string
  /** 1: samples count as destroyed when their time is over. */
  autoPinSample?: number | string

  /** States of health certificates that open doors, joined by ",". */
  staffAuthSet?: string
  /** "1" staff over age may be hired, "0" they may not; empty: the store has no age limits. */
  recruitmentSet?: string
  /** From these ages on staff count as older, and above those as over age. */
  manAgeMin?: number | string
  manAgeMax?: number | string
  womanAgeMin?: number | string
  womanAgeMax?: number | string
  /** Within how many days older staff report a new health examination. */
  healthReport?: number | string
  /** Codes of the store's health checks, joined by ";", in the order that the store chose; and their periods. */
  checkModel?: string | null
  checkTimeInterval?: string

  /** Pictures of two mini-program codes. */
  complaintQcode?: string
  visitorQrcode?: string
}

export const shopDetail = (shopId: number) =>
  uRequest.get<ShopProfile | null>(pathTo`/business/shop/shop/message/${shopId}`)

/** Both store the whole profile: fields that are missing in it are emptied. */
export const updateBaseInfo = (profile: ShopProfile) =>
  uRequest.get('/business/shop/add/shop/message', { ...profile })

export const updateShop = (profile: ShopProfile) => uRequest.post('/home/page/add/update/shop', profile)

/** What a user may do, as far as the app asks: the first role's flag 1 allows changing store addresses. */
export const systemUser = (userId: number | string) =>
  uRequest.get<{ user?: { roles?: { appAddressFlag?: number | string }[] } } | null>(
    pathTo`/system/user/app/${userId}`,
  )
