import { listed, uRequest, type Id, type PageReply, type PageRequest } from '@/services/http'

/** What devices report by themselves is asked for like this, statistics included. */
export interface DeviceQuery extends PageRequest {
  shopId: Id
  /** "YYYY.MM.DD" */
  beginTime: string
  endTime: string
  /** Only what met the standard, or only what didn't. */
  isStandard?: boolean
}

/** How many times the standard was met, and behind it how many times it wasn't. */
export type StandardShares = { name: string; value: number | string }[]

interface DeviceRun {
  shopName?: string
  /** "达标" or "不达标" */
  result?: string
}

/** One time that a lamp has disinfected a room. */
export interface LampRun extends DeviceRun {
  /** In minutes. */
  cost?: number | string
  warnTime?: string
  begin?: string
}

/** One time that a cabinet has disinfected tableware. */
export interface CabinetRun extends DeviceRun {
  roomNo?: number | string
  /** The highest temperature, in degrees. */
  fcurTemp?: number | string
  /** In minutes. */
  ftimeCost?: number | string
  createTime?: string
}

/** How the store uses its cabinets, on average. */
export interface CabinetUsage {
  devices?: number | string
  avgTemperature?: number | string
  avgNum?: number | string
  avgTime?: number | string
}

const path = '/videos/disinfect'

export const pantryPage = (query: DeviceQuery) =>
  uRequest.get<PageReply<LampRun> | null>(`${path}/pantry/page`, query)

export const pantrPie = (query: DeviceQuery) =>
  listed(uRequest.post<StandardShares | null>(`${path}/pantry/pie`, query, { as: 'form' }))

export const disfinfectPage = (query: DeviceQuery) =>
  uRequest.get<PageReply<CabinetRun> | null>(`${path}/buffet/page`, query)

export const disfinfectPie = (query: DeviceQuery) =>
  listed(uRequest.post<StandardShares | null>(`${path}/buffet/pie`, query, { as: 'form' }))

export const disfinfectDetail = (query: DeviceQuery) =>
  uRequest.post<CabinetUsage | null>(`${path}/buffet/detail`, query, { as: 'form' })
