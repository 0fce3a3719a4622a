import { uRequest, type Id, type PageReply, type PageRequest } from '@/services/http'
import type { Value } from '@/services/codes'

export interface IotShop {
  shopId: Id
  shopName: string
  deviceNum?: Value | null
}
/** Both ids are parts of the stores' organisation: the one that the page was opened for, and the one chosen there. */
export const shop = (query: PageRequest & { name?: string; shopStructureId?: string; structureId?: Id }) =>
  uRequest.get<PageReply<IotShop> | null>('/business/shop/list/of/iot', query)

/** A sensor or a machine; each type fills its own part of these. */
export interface StatusDevice {
  id: Id
  warnType?: Value | null
  warnStatus?: Value | null
  /** Of a disinfection cabinet. */
  fchannel?: string | null
  fstatus?: Value | null
  /** Of a soaking tank. */
  sensorNo?: Value | null
  sensorStatus?: Value | null
}

/** What a fridge or a tester for pesticides tells. */
export type StatusReading = Partial<
  Record<'tmp' | 'humidity' | 'workMode' | 'cnt' | 'time', string | number | null>
>

export interface StatusGroup {
  type: Value | null | undefined
  /** The group's title. */
  device: string
  id?: Id
  items?: StatusDevice[] | StatusReading | null
}

/** A store's devices in groups, each with its state or its reading. */
export const deviceStatus = (shopId: Id) =>
  uRequest.get<StatusGroup[] | null>('/videos/dudiz/device/status/by/shop', { shopId })
