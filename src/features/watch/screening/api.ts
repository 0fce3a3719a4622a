import type { DeviceStore, Share, Trend } from '@/features/watch/environment/api'
import type { Value } from '@/services/codes'
import { fieldsOf, pathTo, uRequest, type Id, type PageReply, type PageRequest } from '@/services/http'

/** One store, or all below a node of their organisation. */
export type Place = { shopId: Id } | { structureId: Id }

/** The devices at the entrances below a node; the rate comes as "98%". */
export const antiepidemicDeviceInfo = (structureId: Id) =>
  uRequest.get<{
    shops?: Value | null
    devices?: Value | null
    rate?: string | null
    unOnline?: Value | null
  } | null>(pathTo`/videos/antiepidemic/device/app/shop/device/info?structureId=${structureId}`)

const STATISTICS = '/antiepidemic/device/statistical'

/** How many people came in, with what temperature, and with or without a mask. */
export interface FlowCounts {
  shopTotalNumber?: Value | null
  shopNormalNumber?: Value | null
  shopAbnormalNumber?: Value | null
  shopMaskNumber?: Value | null
  shopUnmaskNumber?: Value | null
}
/** Those of today. */
export const customerFlowStatistics = (place: Place) =>
  uRequest.get<FlowCounts | null>(`${STATISTICS}/today`, place)

/** Masked, then unmasked people. */
export const maskPie = (place: Place) => uRequest.get<Share[] | null>(`${STATISTICS}/mask/ppie`, place)

/** People with a normal temperature, then the others. */
export const tempPie = (place: Place) => uRequest.get<Share[] | null>(`${STATISTICS}/temperature/pie`, place)

/** The last seven days. */
export const sevenTrend = (place: Place) =>
  fieldsOf(uRequest.get<Trend | null>(`${STATISTICS}/nearly/seven/days/line`, place))

export interface FlowDay extends FlowCounts {
  statisticalDateSimple: string
}
export const fifteenList = (query: { shopId: Id }) =>
  uRequest.get<FlowDay[] | null>(`${STATISTICS}/nearly/fifteen/days/list`, query)

/** Somebody came in with a raised temperature. */
export interface OvertempEvent {
  id: number
  shopId: number
  shopName: string
  temperature: string
  createTime: string
  /** Object key of the face. */
  faceImage?: string | null
}
interface Period {
  beginTime?: string
  endTime?: string
  /** Lists of all stores send 0. */
  deviceType?: 0
}
export const overTempEvent = (query: Place & Period & PageRequest) =>
  uRequest.get<PageReply<OvertempEvent> | null>(`${STATISTICS}/temperature/event`, query)

export interface FlowStore {
  shopId: number
  shopName: string
  totalNumber: Value | null
  abnormalNumber: Value | null
}
export const shopRank = (query: { structureId: Id } & Period & PageRequest) =>
  uRequest.get<PageReply<FlowStore> | null>(`${STATISTICS}/shop/list`, query)

export const deviceShop = (query: { structureId?: Id; shopName?: string } & PageRequest) =>
  uRequest.get<PageReply<DeviceStore> | null>('/antiepidemic/device/app/antiepidemic/shop/page', query)

/** 1: the user may not see the store; 2: it has no such devices. */
export const shopIsBindDevice = (shopId: Id, structureId: Id) =>
  uRequest.get<Value | null>(
    pathTo`/antiepidemic/device/app/shop/isbind/device?shopId=${shopId}&structureId=${structureId}`,
  )

/** All such events of a store count as seen from now on. */
export const eventBatchHandle = (shopId: Id) =>
  uRequest.get(pathTo`/home/page/anti/batch/handle?shopId=${shopId}`, undefined, { quiet: true })
