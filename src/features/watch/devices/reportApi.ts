import { aboutShop } from '@/features/store/shops/api'
import { fieldsOf, uRequest, type PageReply, type PageRequest } from '@/services/http'

type Figure = number | string

export interface ReportSummary {
  shopName?: string
  /** When the figures were counted last. */
  updateTime?: string | null
  shopSceneNumber?: Figure
  sceneTypeNumber?: Figure
  deviceNumber?: Figure
  todayAlarmNumber?: Figure
}
export const topData = aboutShop<ReportSummary>('/shop/scene/device/statistical/report/app')

interface OfDay {
  shopId: number
  /** "YYYY-MM-DD" */
  date: string
}

/** A day's alarms, and the changes in per cent. */
export interface DayAlarms {
  todayAlarms?: Figure
  compareYesterday?: Figure
  compareLastWeekday?: Figure
  compareLastMonthday?: Figure
}
export const alarmStatistic = (query: OfDay) =>
  uRequest.get<DayAlarms | null>('/videos/alarm/alarm/statistic', query)

export interface EventRank {
  eventName: string
  /** 1 is the gravest, then 2. */
  eventGrade?: Figure
  eventCount?: Figure
  /** Per cent. */
  eventRate?: Figure
}
export const alarmEventRank = (query: OfDay) =>
  uRequest.get<EventRank[] | null>('/videos/alarm/event/rank', query)

export interface DayTrend {
  categories?: string[] | null
  series?: { data: Figure[] }[] | null
}
/** Without any event there may be no trend at all. */
export const trend = (query: { shopId: number; eventType?: number; eventName?: string }) =>
  fieldsOf(uRequest.get<DayTrend | null>('/videos/alarm/alarm/line/chart', query))

export interface DeviceRank {
  deviceName: string
  eventTotal: Figure
}
export const deviceRank = (query: { shopId: number } & PageRequest) =>
  uRequest.get<PageReply<DeviceRank>>('/videos/alarm/device/rank', query)

export interface DeviceEvent {
  deviceType: Figure
  deviceName: string
  sceneName?: string
  eventType?: Figure
  eventName?: string | null
  eventGrade?: Figure
  /** 2 is over. */
  eventStatus?: Figure
  /** In minutes. */
  continueTime?: Figure | null
  curTemp?: Figure
  curHumi?: Figure
  curConcentration?: Figure
  capturePicture?: string
  eventTime: string
  updateTime?: string | null
}
export const eventLog = (query: { shopId: number } & PageRequest) =>
  uRequest.get<PageReply<DeviceEvent>>('/videos/alarm/event/log', query)
