import type { Value } from '@/services/codes'
import { fieldsOf, listed, uRequest, type Id } from '@/services/http'

const ask =
  <Fields extends object, Query extends { shopId: number } = { shopId: number }>(path: string) =>
  (query: Query) =>
    fieldsOf(uRequest.post<Fields | null>(path, query))
const list =
  <Row>(path: string) =>
  (shopId: number) =>
    listed(uRequest.post<Row[] | null>(path, { shopId }))

/** How many people at which times, or on which days. */
export interface Flow {
  categories?: string[] | null
  series?: (number | string)[] | null
}

/** Who is there now, who came today and yesterday, and all visits so far. */
export const flowStatistics = ask<Partial<Record<'realTime' | 'today' | 'yesterday' | 'total', Value>>>(
  '/videos/shop/device/passengerFlow/statistics',
)
export const sevenTrend = ask<Flow>('/videos/shop/device/passengerFlow/trend')
export const dayAnalysis = ask<Flow, { shopId: number; startTime: string; endTime: string }>(
  '/videos/shop/device/passengerFlow/analysis',
)

/** All stalls, those at which somebody waits, and how many wait. */
export const stallStatistics = ask<Partial<Record<'stallTotal' | 'waitStallNum' | 'waitPeopleNum', Value>>>(
  '/videos/shop/device/stall/passengerFlow/statistics',
)

/** The stalls by how many wait there. */
export interface RankedStall {
  stallName: string
  regionPeopleNumber?: Value
  /** Its share of all who wait, in per cent. */
  regionPeopleNumberRate?: Value
}
export const stallTop = list<RankedStall>('/videos/shop/device/stall/passengerFlow/top')

export interface WatchedStall {
  stallId: Id
  stallName: string
  regionPeopleNumber?: Value
}
export const getStallList = list<WatchedStall>('/videos/shop/device/stall/passengerFlow/info')

/** How many wait at a stall; without one, at all. */
export const stallListTrend = ask<Flow, { shopId: number; stallId?: Id }>(
  '/videos/shop/device/stall/passengerFlow/trend',
)
