import type { Value } from '@/services/codes'
import {
  appRequest,
  fieldsOf,
  listed,
  uRequest,
  type Id,
  type PageReply,
  type PageRequest,
} from '@/services/http'
import type { DeviceRow } from './device'
import type { DayTrend, DeviceEvent } from './reportApi'
import type { AirSwitch, Flow, Region } from './deviceRows'

type Text = string | null

/** One device as its own page shows it. Each kind fills its own part. */
export interface DeviceDetail extends DeviceRow {
  deviceSn?: string
  /** The number that users know it by. */
  dudizDeviceId?: string
  deviceTypeName?: Text
  deviceModel?: Text
  sceneName?: Text
  createTime?: Text
  updateTime?: Text
  sceneConfiguration?: Text

  tempValue?: Value | null
  humiValue?: Value | null
  gasConcentration?: Value | null
  todayEventNumber?: Value | null
  /** 1 somebody is there, 0 nobody. */
  userLegacyStatus?: Value | null
  /** Of an AI camera: 1 watches, 2 cuts the gas, else the power. Of a camera that counts: 4 people, 5 a region's. */
  linkageMode?: Value | null
  linkageTypeName?: Text
  authorizePeople?: Value | null
  passengerFlowMap?: Flow | null
  passengerDensityList?: Region[] | null

  version?: Text
  /** 1 somebody is signed in. */
  loginStatus?: Value | null
  nearLoginPerson?: Text
  foodCharacteristic?: Value | null
  inventoryNum?: Value | null
  pickingNum?: Value | null

  /** Of a lamp: 1 burning; today's minutes; the hours that are left. */
  mgStatus?: Value | null
  disinfectTime?: Value | null
  serviceLife?: Value | null

  /** Of a gateway; whoever saves them sends all their fields back. */
  airSwitchItems?: AirSwitch[] | null
}
export const deviceDetail = (deviceSn: string) =>
  uRequest.get<DeviceDetail | null>('/shop/scene/device/device/info/app', { deviceSn })
/** The same of lamps, gateways and traceability terminals. */
export const kkDetail = (deviceSn: string) =>
  uRequest.get<DeviceDetail | null>('/videos/dudiz/device/info', { deviceSn })

// ---- Alarms

/** Today's alarms of a device. */
export const todayAlarm = (query: { deviceSn: string; shopSceneId: Id }) =>
  listed(uRequest.get<(DeviceEvent & { id: Id })[] | null>('/videos/alarm/today/alarm/app', query))

/** What stands open now; nothing if all is shut. */
export const topData = (deviceSn: string) =>
  uRequest.get<{ eventName?: string; continueTime?: Value | null } | null>(
    '/videos/alarm/door/concat/open/time',
    {
      deviceSn,
    },
  )

// ---- Today's trends, and the last 15 days

const trendOf =
  <Query extends object>(path: string) =>
  (query: Query) =>
    uRequest.get<DayTrend | null>(path, query)

/** Type 1 humidity, 2 temperature. */
export const tempHumiTrend = trendOf<{ deviceSn: string; type: 1 | 2 }>('/videos/alarm/today/temp/humi/trend')
export const gasTrend = trendOf<{ deviceSn: string; shopId: number }>('/videos/alarm/today/gas/trend')
/** Of a sample fridge. */
export const scatter = trendOf<{ deviceSn: string }>('/videos/alarm/liuyang/ice/box/line')
/** Of an AI camera, between two times: "YYYY-MM-DD HH:mm". */
export const aiLine = trendOf<{ deviceSn: string; beginTime: string; endTime: string }>(
  '/videos/dudiz/device/today/temp',
)
/** Of a meter; its series is the list of values itself. */
export const waterEleLine = (deviceId: string) =>
  uRequest.get<{ categories?: string[] | null; series?: Id[] | null } | null>(
    '/shop/scene/device/today/powerOrWater/trend',
    { deviceId },
  )

/** What a sensor measured on a day, or a meter counted. */
export type DayReading = { createTime: string } & Partial<
  Record<'high' | 'low' | 'avg' | 'consumeEnergy', Value | null>
>
/** Type "1" humidity, "2" temperature, "3" gas, "4" a fridge's temperature. */
export const tempHumiList = (query: { type: string; shopId: number; deviceSn: string }) =>
  listed(uRequest.get<DayReading[] | null>('/videos/alarm/fifty/temp/humi/total', query))
export const waterElefifteen = (deviceId: string) =>
  listed(uRequest.get<DayReading[] | null>('/shop/scene/device/days/powerOrWater', { deviceId }))

// ---- Remote switches

/** A switch with what it did last. */
export interface SwitchDetail {
  id: Id
  switchName: string
  customSwitchName: string
  /** 1 on. */
  switchStatus: Value | null
  deviceSn: string
  /** For so many minutes by now. */
  continueMinute?: Value | null
  switchOnTime?: Text
  switchOffTime?: Text
  /** It turns itself off after so many minutes. */
  autoOffMinute?: Value | null
}
export const switchData = (shopSceneId: Id) =>
  listed(uRequest.get<SwitchDetail[] | null>('/shop/scene/device/switch/number/app', { shopSceneId }))
export const editTime = (setting: { switchName: string; deviceSn: string; autoMinute: number }) =>
  uRequest.post('/iot/device/switch/auto/minute/edit', setting)

export interface SwitchEvent {
  id: Id
  switchCustomName: string
  /** 1 on and 2 off from afar, 3 on and 4 off by hand. */
  switchMethod: Value
  createTime: string
}
/** Without a device, of all switches of the store. */
export const switchlogList = (query: PageRequest & { shopId: number; deviceSn?: string }) =>
  uRequest.get<PageReply<SwitchEvent> | null>('/videos/alarm/record/page', query)

// ---- Air switches

export interface AirSwitchEvent {
  logId: Id
  createBy?: Text
  /** 0 cut the power. */
  operateStatus: Value
  /** 1 at the device, 2 from afar, 3 by another device. */
  operateMode: Value
  createTime: string
}
export const switchDetail = (query: PageRequest & { switchId: Id }) =>
  uRequest.get<PageReply<AirSwitchEvent> | null>('/switch/operator/log', query)
/** Takes the place of all air switches of a gateway. */
export const changeKkName = (switches: AirSwitch[]) => appRequest('/update/switch/item', 'POST', switches)

// ---- Terminals

export interface WorkEvent {
  id?: Id
  createBy?: Text
  content: string
  title?: Text
  /** 1 and 3 stand out. */
  eventType?: Value | null
  createTime: string
}
/** Of a terminal for samples. */
export const sampleLog = (query: PageRequest & { shopId: number; deviceSn: string }) =>
  uRequest.get<PageReply<WorkEvent> | null>('/liuyang/log/page', query)
/** Of a terminal for goods, days as "YYYY-MM-DD". */
export const getSycLog = (query: { shopId: number; deviceSn: string; startTime: string; endTime: string }) =>
  listed(uRequest.post<WorkEvent[] | null>('/traceability/log/logList', query))

// ---- Cameras that count people

export interface FlowRegion {
  regionId: Id
  regionName: string
}
export const getFlowRegion = (deviceSn: string) =>
  listed(uRequest.post<FlowRegion[] | null>('/shop/scene/device/passengerFlow/device/region', { deviceSn }))
/** The guests of each day, days as "YYYY-MM-DD". */
export const getFlowInfo = (query: {
  deviceSn: string
  shopId: number
  startTime: string
  endTime: string
}) =>
  listed(
    uRequest.post<(Flow & { dateTime: string })[] | null>(
      '/shop/scene/device/passengerFlow/device/info',
      query,
    ),
  )
/** How many people stand in a region, or in all of them. */
export const getFlowDensity = (query: { deviceSn: string; shopId: number; regionId?: Id }) =>
  fieldsOf(
    uRequest.post<{ categories?: string[] | null; series?: Id[] | null } | null>(
      '/shop/scene/device/passengerFlow/device/density',
      query,
    ),
  )
