import type { DeviceStore, RankedStore, Share, StoreFilter, Trend } from '@/features/watch/environment/api'
import type { Value } from '@/services/codes'
import { fieldsOf, pathTo, uRequest, type Id, type PageReply, type PageRequest } from '@/services/http'

/** What the alarms of cameras are asked for: a store's, or those of all stores below a node. */
export interface AlarmQuery extends StoreFilter {
  shopId?: Id
}

/** The events that the customer's cameras watch for. */
export const aiConfig = () => uRequest.get<string[] | null>('/system/customer/ai/config')

/** Whether a store is bound to the service that watches. */
export const isBind = (shopId: Id) =>
  uRequest.get<boolean | null>(pathTo`/nat/ai/bind/shop/check?shopId=${shopId}`)

const PATH = '/data/statistics/ai/alarm/app'

/** A store's cameras. */
export const deviceInfoDetail = (shopId: Id) =>
  uRequest.get<{ total?: Value | null; online?: Value | null } | null>(
    PATH + pathTo`/api/device/info?shopId=${shopId}`,
  )

/** The cameras below a node; the rate comes as "98%". */
export const deviceInfoFirst = (structureId: Id) =>
  uRequest.get<{ shops?: Value | null; devices?: Value | null; rate?: string | null } | null>(
    PATH + pathTo`/device/info?structureId=${structureId}`,
  )

export const alarmCount = (shopId: Id) =>
  uRequest.get<Value | null>(PATH + pathTo`/alarm/num?shopId=${shopId}`)

/** How many cameras gave alarm. */
export const alarmNum = (query: AlarmQuery) => uRequest.post<Value | null>(`${PATH}/alarm/device/num`, query)

export const alarmTrend = (query: AlarmQuery) => fieldsOf(uRequest.post<Trend | null>(`${PATH}/trend`, query))

export const alarmPie = (query: AlarmQuery) => uRequest.post<Share[] | null>(`${PATH}/type/piechart`, query)

export const shopRank = (query: AlarmQuery & PageRequest) =>
  uRequest.post<PageReply<RankedStore> | null>(
    PATH + pathTo`/shop/rank?current=${query.current}&size=${query.size}`,
    query,
  )

export const aiDeviceShop = (query: StoreFilter & PageRequest) =>
  uRequest.post<PageReply<DeviceStore> | null>(PATH + pathTo`/shop/page?current=${query.current}`, query)

/** A day's alarms, by their events; "-" where a store doesn't watch for one. */
export interface AlarmDay {
  date: string
  uncap?: Value | null
  unfacemask?: Value | null
  playPhone?: Value | null
  uncover?: Value | null
  ununiform?: Value | null
  rats?: Value | null
  smoke?: Value | null
}
export const alarmList = (query: AlarmQuery & PageRequest) =>
  uRequest.post<PageReply<AlarmDay> | null>(`${PATH}/page`, query)

export interface AlarmDevice {
  deviceName: string
  shopName: string
  deviceSn: string
  alarms: Value | null
  /** Where it hangs. */
  points?: string | null
}
export const alarmShopList = (query: AlarmQuery & PageRequest & { pointId?: Id }) =>
  uRequest.post<PageReply<AlarmDevice> | null>(`${PATH}/alarm/device`, query)

/** The places where devices hang. */
export interface Point {
  pointId: Id
  pointName: string
}
export const pointList = () => uRequest.get<Point[] | null>('/monitor/point/list')
