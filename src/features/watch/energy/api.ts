import type { Value } from '@/services/codes'
import { fieldsOf, listed, uRequest, type Id } from '@/services/http'

/** A part of the store with a meter of its own. */
export interface MeteringRegion {
  regionId: Id
  regionName: string
}

export interface EnergyQuery {
  startDate: string
  shopId: number
  regionId?: Id
  /** 1 the whole store, 3 one region. */
  selectType: 1 | 3
  /** 54 power, 55 water. */
  type: 54 | 55
}

const post = <Data>(path: string, fields: object) => uRequest.post<Data>(path, fields)

export const eleTab = (shopId: number) =>
  listed(post<MeteringRegion[] | null>('/region/power/list', { shopId }))
export const waterTab = (shopId: number) =>
  listed(post<MeteringRegion[] | null>('/region/water/list', { shopId }))

/** What was used this month, on the day, and on the day before. */
export const deviceDb = (query: EnergyQuery) =>
  fieldsOf(
    post<{ monthNum?: Value; todayNum?: Value; yestDayNum?: Value } | null>(
      '/videos/dudiz/device/consumeEnergy/contrast',
      query,
    ),
  )

interface Trend {
  categories?: string[] | null
  series?: Value[] | null
}
export const deviceDayTrend = (query: EnergyQuery) =>
  post<Trend | null>('/videos/dudiz/device/day/consumeEnergy/trend', query)
export const deviceMonthTrend = (query: EnergyQuery) =>
  post<Trend | null>('/videos/dudiz/device/month/consumeEnergy/trend', query)

/** How much may be used before the home tab says that it is too much. */
export interface Quotas {
  dayQuota?: Value
  monthQuota?: Value
}

/** `regionId` "0" is the whole store. */
export const setInfo = (query: { shopId: number; type: 54 | 55; regionId: Id }) =>
  uRequest.get<Quotas | null>('/region/water/quota/info', query)

export type QuotaForm = Quotas & { shopId: number; regionId: Id }
export const alarmEleSet = (form: QuotaForm) => post('/region/power/quota/setup', form)
export const alarmWaterSet = (form: QuotaForm) => post('/region/water/quota/setup', form)
