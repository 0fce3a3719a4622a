import { aboutShop } from '@/features/store/shops/api'
import type { Value } from '@/services/codes'
import { fieldsOf, uRequest, type PageReply, type PageRequest } from '@/services/http'

export interface ReportSummary {
  shopName?: string
  /** When the figures were counted last. */
  updateTime?: string | null
  shopSceneNumber?: Value
  sceneTypeNumber?: Value
  deviceNumber?: Value
  todayAlarmNumber?: Value
}
export const topData = aboutShop<ReportSummary>('/shop/scene/device/statistical/report/app')

interface OfDay {
  shopId: number
  /** "YYYY-MM-DD" */
  date: string
}

/** A day's alarms, and the changes in per cent. */
export interface DayAlarms {
  todayAlarms?: Value
  compareYesterday?: Value
  compareLastWeekday?: Value
  compareLastMonthday?: Value
}
export const alarmStatistic = (query: OfDay) =>
  uRequest.get<DayAlarms | null>('/videos/alarm/alarm/statistic', query)

export interface EventRank {
  eventName: string
  /** 1 is the gravest, then 2. */
  eventGrade?: Value
  eventCount?: Value
  /** Per cent. */
  eventRate?: Value
}
export const alarmEventRank = (query: OfDay) =>
  uRequest.get<EventRank[] | null>('/videos/alarm/event/rank', query)

export interface DayTrend {
  categories?: string[] | null
  series?: { data: Value[] }[] | null
}
/** Without any event there may be no trend at all. */
export const trend = (query: { shopId: number; eventType?: number; eventName?: string }) =>
  fieldsOf(uRequest.get<DayTrend | null>('/videos/alarm/alarm/line/chart', query))

export interface DeviceRank {
  deviceName: string
  eventTotal: Value
}
export const deviceRank = (query: { shopId: number } & PageRequest) =>
  uRequest.get<PageReply<DeviceRank>>('/videos/alarm/device/rank', query)

export interface DeviceEvent {
  deviceType: Value
  deviceName: string
  sceneName?: string
  eventType?: Value
  eventName?: string | null
  eventGrade?: Value
  /** 2 is over. */
  eventStatus?: Value
  /** In minutes. */
  continueTime?: Value | null
  curTemp?: Value
  curHumi?: Value
  curConcentration?: Value
  capturePicture?: string
  eventTime: string
  updateTime?: string | null
}
/** Without an id, this tells an event from others. */
export const keyOfEvent = ({ eventTime, sceneName, deviceName, eventType, eventName }: DeviceEvent) =>
  [eventTime, sceneName, deviceName, eventType, eventName].join()

export const eventLog = (query: { shopId: number } & PageRequest) =>
  uRequest.get<PageReply<DeviceEvent>>('/videos/alarm/event/log', query)
