import type { AlarmDetail } from '@/features/watch/notice/api'
import { pathTo, uRequest, type PageReply, type PageRequest } from '@/services/http'

/** What a list of alarms was opened with, as text, and what the page knows besides. */
export interface AlarmQuery extends PageRequest {
  shopId: number
  alarmType?: string
  titleName?: string
  structureId?: string
  beginTime?: string
  endTime?: string
  dateType?: string
  isRead?: 0
  /** Of person-left alarms: 1 those of monitoring devices, 2 those of IoT sensors. */
  category?: number
}

export interface Alarm {
  alarmPlatformId: number
  event?: string
  createTime?: string
  /** Object keys, joined by commas. */
  capturePicture?: string | null
  temperature?: number | string | null
  personName?: string
  continueMinute?: number
}
export const alarmDetail = (query: AlarmQuery) =>
  uRequest.get<PageReply<Alarm> | null>('/data/statistics/alarm/overview/detail', query)

/** Guests whose temperature was too high. */
export const antiepidemicDetail = (query: AlarmQuery) =>
  uRequest.get<PageReply<Alarm & { faceImage?: string }> | null>(
    '/data/statistics/antiepidemic/temperature/event/detail',
    query,
  )

/** How many devices of each kind watch over a store's stoves. */
export const hasDevice = (shopId: number) =>
  uRequest.get<{ monitorDeviceCnt?: number | string; dudizDeviceCnt?: number | string } | null>(
    pathTo`/videos/shop/device/shop/of/device?shopId=${shopId}`,
  )

/** All alarms of a type count as handled from now on. */
export const alarmBatchHandle = (shopId: number, alarmType = '') =>
  uRequest.get('/home/page/alarm/batch/handle', { shopId, alarmType }, { quiet: true })

export const outPerpleDetail = (alarmId: string, category: string) =>
  uRequest.get<AlarmDetail | null>('/videos/alarm/event/detail', { alarmId, category })
