import type { Value } from '@/services/codes'
import {
  appRequest,
  fieldsOf,
  pathTo,
  uRequest,
  type Id,
  type PageReply,
  type PageRequest,
} from '@/services/http'

// ---- One store

export interface DeviceSummary {
  total: Value | null
  onlines: Value | null
  alarms: Value | null
}
export const deviceInfoDetailEnv = (shopId: Id) =>
  uRequest.get<DeviceSummary | null>(pathTo`/videos/app/env/monitor/deviceinfo?shopId=${shopId}`)

export interface ClimateDevice {
  deviceId: Id
  deviceName: string
  /** 5 is a camera that measures, 56 measures no humidity. */
  deviceType: Value
  /** 1 online. */
  deviceStatus: Value | null
  /** What it measures now; "-" for nothing. */
  tem?: Value | null
  humi?: Value | null
  alarms: Value | null
  deviceSn: string
  channelNo: Id
}
export const deviceCard = (shopId: Id) =>
  uRequest.get<ClimateDevice[] | null>(pathTo`/videos/app/env/monitor/device/card?shopId=${shopId}`)

/** "A" to "D". */
export const shopGrade = (shopId: Id) =>
  uRequest.get<{ grade?: string | null } | null>(pathTo`/videos/app/env/monitor/grade?shopId=${shopId}`)

/** Figures over days or hours, ready for a chart. */
export interface Trend {
  categories?: string[] | null
  series?: { name: string; data: (number | string | null)[] }[] | null
}
/** The averages of the last 15 days. */
export const aroundLineChart = (shopId: Id) =>
  fieldsOf(uRequest.get<Trend | null>(pathTo`/videos/app/env/monitor/avg/linechart?shopId=${shopId}`))

export type ReadingKind = '温度' | '湿度'

export interface EnvironmentAlarm {
  /** "YYYY-MM-DD HH:mm:ss" */
  alarmTime?: string | null
  deviceName: string
  event: string
  temperature?: Value | null
  humidity?: Value | null
}
/** The alarms of the last 15 days, of one kind. */
export const alarmPage = (query: PageRequest & { shopId: Id; shopName: string; type: ReadingKind }) =>
  uRequest.get<PageReply<EnvironmentAlarm> | null>('/videos/app/env/monitor/alarm/page', query)

// ---- The stores below a node of their organisation

/** In the order in which every page lists them. */
export const environmentEvents = ['温度过高', '温度过低', '湿度过高', '湿度过低']

export interface Share {
  name: string
  value: Value | null
}
/** How many devices give alarm. */
export const alarmNum = (structureId: Id) =>
  uRequest.get<Value | null>(pathTo`/videos/app/env/monitor/alarm/device/num?structureId=${structureId}`)

/** How many stores have each grade, from A to D. */
export const pieChart = (structureId: Id) =>
  uRequest.get<Share[] | null>(pathTo`/videos/app/env/monitor/grade/piechart?structureId=${structureId}`)

/** How often each event occurred today. The body is the id alone. */
export const todayPieChart = (structureId: Id) =>
  uRequest.post<Share[] | null>('/videos/app/env/monitor/event/piechart', structureId)

/** What a list of stores is asked for, here and of cameras. */
export interface StoreFilter {
  structureId?: Id
  shopName?: string
  /** "YYYY.MM.DD" */
  beginTime?: string
  endTime?: string
  deviceType?: Value
  event?: string
}
export interface RankedStore {
  shopId: number
  shopName: string
  /** How many of its devices gave alarm, and how often. */
  devices: Value | null
  alarms: Value | null
}
export interface DeviceStore {
  shopId: number
  shopName: string
  /** How many devices it has. */
  num: Value | null
}

const paging = ({ current, size }: PageRequest) => `current=${current}&size=${size}`

export const shopRankEnv = (query: StoreFilter & PageRequest) =>
  uRequest.post<PageReply<RankedStore> | null>('/videos/app/env/monitor/shop/rank?' + paging(query), query)

export const envDeviceShop = (query: StoreFilter & PageRequest) =>
  uRequest.post<PageReply<DeviceStore> | null>(
    '/data/statistics/ai/alarm/app/temp/shop/page?' + paging(query),
    query,
  )

export interface GradedStore {
  shopId: number
  shopName: string
  score: Value | null
}
/** All stores of a grade, "A" to "D"; they don't come in pages. */
export const gradeList = (query: StoreFilter & PageRequest & { grade: string }) =>
  uRequest.post<GradedStore[] | null>('/videos/app/env/monitor/grade/list', query)

export interface AbnormalDevice {
  shopName: string
  deviceName: string
  deviceSn: string
  alarms: Value | null
  /** Where it hangs. */
  points?: string | null
  /** The names of its events, joined by commas. */
  event?: string | null
}
export const errorDevice = (query: StoreFilter & PageRequest & { pointId?: Id }) =>
  uRequest.post<PageReply<AbnormalDevice> | null>('/videos/app/env/monitor/alarm/device/page', query)

/** Whether a store is bound to the environment service. */
export const isBind = (shopId: Id) =>
  uRequest.get<boolean | null>(pathTo`/nat/bind/shop/check?shopId=${shopId}`)

// ---- One device of a store

export interface DeviceOption {
  deviceId: Id
  deviceSn: string
  deviceName: string
  channelNo: Id
  /** Lets the player open the camera. */
  deviceCode?: string | null
}
export interface ClimateReading {
  cur?: Value | null
  /** Of today. */
  max?: Value | null
  min?: Value | null
}
export const TEMPERATURE = 1
export const HUMIDITY = 2
type ReadingQuery = { deviceSn: string; type: typeof TEMPERATURE | typeof HUMIDITY }

/** A day of a device: averages, highest and lowest values. */
export interface ScheduleRow {
  date?: string | null
  temAvg?: Value | null
  temMax?: Value | null
  temMin?: Value | null
  humiAvg?: Value | null
  humiMax?: Value | null
  humiMin?: Value | null
}

const optionPath = (shopId: Id) => pathTo`/videos/app/env/monitor/device/option?shopId=${shopId}`
export const deviceOption = (shopId: Id) => uRequest.get<DeviceOption[] | null>(optionPath(shopId))
export const deviceOptionApp = (shopId: Id) => appRequest<DeviceOption[] | null>(optionPath(shopId))

const REAL = '/videos/app/env/monitor/real'
export const realHUmi = (query: ReadingQuery) => uRequest.get<ClimateReading | null>(REAL, query)
export const realHUmiApp = (query: ReadingQuery) => appRequest<ClimateReading | null>(REAL, 'GET', query)

/** Today's readings. */
export const realTrend = (query: ReadingQuery) => fieldsOf(uRequest.get<Trend | null>(`${REAL}/trend`, query))

const SCHEDULE = '/videos/app/env/monitor/schedule/list'
export interface ScheduleQuery {
  shopId: Id
  shopName: string
  deviceType: ReadingKind
  deviceSn: string
  channelNo: Id
}
/** The last 15 days, the newest first. */
export const deviceSchedule = (query: ScheduleQuery & PageRequest) =>
  uRequest.get<PageReply<ScheduleRow> | null>(SCHEDULE, query)
export const deviceScheduleApp = (shopId: Id, deviceSn: string) =>
  appRequest<PageReply<ScheduleRow> | null>(
    SCHEDULE + pathTo`?shopId=${shopId}&deviceSn=${deviceSn}&size=20&current=1`,
  )
