import type { Value } from '@/services/codes'
import { pathTo, uRequest, type Id, type PageReply, type PageRequest } from '@/services/http'

export type NoticePrefix = 'sys' | 'pla' | 'ai' | 'iot' | 'vqk' | 'antiepidemic'
type Subscription = 'subscribeAI' | 'subscribeIot' | 'subscribeVqk'

/** The last message and the number of unread ones of each kind, and which warnings are subscribed to. */
export type NoticeIndex = Partial<
  Record<`${NoticePrefix}${'LastTime' | 'LastTitle'}`, string | null> &
    Record<`${NoticePrefix}Unread`, number | null> &
    Record<Subscription, boolean>
>

/** The notice index of one store. */
export const businessAppNoticeIndex = (shopId: number) =>
  uRequest.get<NoticeIndex | null>(pathTo`/home/page/message/index?shopId=${shopId}`)

/** The notice index of the user, whatever store is chosen. */
export const userNoticeIndex = () => uRequest.get<NoticeIndex | null>('/business/app/notice/index')

/** How many messages of a store the user hasn't read. */
export const messageNum = (shopId: number) =>
  uRequest.get<number | null>(pathTo`/home/page/message/index/number?shopId=${shopId}`)

/** Rows that can be marked read. The mark comes as a number or as text. */
export interface Readable {
  isRead?: number | string
}
export const isUnread = (row: Readable) => !Number(row.isRead)

export interface ShopMessage extends Readable {
  shopMessageId: number
  messageType: number
  routerType?: number | string
  /** JSON text: the parameters of the page that the message leads to. */
  pathVariable?: string
  messageTitle: string
  messageContent: string
  createTime: string
}
export const getNoticeList = (query: PageRequest & { shopId: Id }) =>
  uRequest.get<PageReply<ShopMessage>>('/shop/message/page', query)
export const readSingle = (id: Id) => uRequest.post(pathTo`/home/page/system/message/update/read?id=${id}`)
export const platAndSysRead = (shopId: Id) =>
  uRequest.post(pathTo`/home/page/system/message/batch/update/read?shopId=${shopId}`)

/** A message to the user, not to a store. */
export interface UserMessage {
  messageTitle?: string
  /** HTML */
  messageContent?: string
  createTime?: string
}
export const getNoticeDetail = (noticeId: Id) => uRequest.get<UserMessage>(pathTo`home/page/info/${noticeId}`)

export interface OfflineShop {
  shopId: number
  shopName: string
  deviceNum: number
  offlineNum: number
  /** JSON text: the devices that are offline. */
  device?: string
}
export const offLineList = (query: PageRequest & { messageId: Id }) =>
  uRequest.get<PageReply<OfflineShop>>('/risk/offline/device/message/page', query)

/** A page of warnings of one store within a range of days. */
interface WarningQuery extends PageRequest {
  shopId: Id
  beginTime?: string
  endTime?: string
}

export interface AiAlarm extends Readable {
  alarmCustomerId: number
  alarmType: number
  linkageType?: number
  deviceName: string
  alarmTime: string
}
export const getAlarmList = (query: WarningQuery & { alarmType?: number; deviceMold?: number }) =>
  uRequest.get<PageReply<AiAlarm>>('/videos/alarm/app', query)
export const readSingleAlarm = (id: Id) => uRequest.post(pathTo`/home/page/ai/message/update/read?id=${id}`)
export const readAll = (shopId: Id) =>
  uRequest.post(pathTo`/home/page/ai/message/batch/update/read?shopId=${shopId}`)

export interface DeviceType {
  typeId: number
  typeName: string
}
export const bindStatusType = (categoryId: number, deviceKind?: number) =>
  uRequest.get<DeviceType[]>('/device/type/type/firmId/typeId/status', { categoryId, deviceKind })

/** One alarm of a camera, a sensor or a person-left watch. */
export interface AlarmDetail {
  alarmType: number
  linkageType?: number
  event?: string
  alarmTime: string
  updateTime?: string
  createTime?: string
  continueMinute?: number
  deviceName: string
  deviceSn?: string
  personName?: string
  temperature?: number
  humidity?: number
  /** JSON text: the temperatures measured during the alarm. */
  alarmTemps?: string
  /** Object keys or whole addresses, joined by commas. */
  capturePicture?: string
  captureVideo?: string
}
export const getAlarmDetail = (alarmId: Id) =>
  uRequest.get<AlarmDetail>(pathTo`/videos/alarm/app/info?alarmId=${alarmId}`)
export const getIotDetail = (eventId: Id) =>
  uRequest.get<AlarmDetail>(pathTo`/videos/alarm/iot/user/warn/info?eventId=${eventId}`)

export interface IotWarning extends Readable {
  id: number
  warnTypeName: string
  deviceType: number
  linkageMode?: number
  event?: string
  deviceName: string
  warnTime: string
}
export const getUnion = (query: WarningQuery & { warnType?: number; deviceType?: number }) =>
  uRequest.get<PageReply<IotWarning>>('/videos/alarm/user/page', query)
export const readSingleIot = (id: Id) => uRequest.post(pathTo`/home/page/iot/message/update/read?id=${id}`)
export const iotRead = (shopId: Id) =>
  uRequest.post(pathTo`/home/page/iot/message/batch/update/read?shopId=${shopId}`)

export interface EpidemicWarning extends Readable {
  alarmType: number
  shopName: string
  deviceName: string
  personName?: string
  alarmTime: string
}
export const getAntiepidemic = (
  query: WarningQuery & { alarmType?: number; deviceMold?: number; isRead?: number },
) => uRequest.get<PageReply<EpidemicWarning>>('/videos/alarm/user/message/page', query)
export const antiRead = (shopId: Id) =>
  uRequest.get(pathTo`/videos/alarm/batch/isRead/antie?shopId=${shopId}`)

export interface StockWarning extends Readable {
  id: number
  shopname: string
  createTime: string
}
export const overrunAlarm = (query: PageRequest & { beginTime: string; endTime: string }) =>
  uRequest.get<PageReply<StockWarning>>('/business/vqk/warn/app/page', query)

export interface StockItem {
  wlname?: Value | null
  bddate?: Value | null
  fqty?: Value | null
  gdqty?: Value | null
  sevensaleqty?: Value | null
  subtract?: Value | null
  safeday?: Value | null
  maxdate?: Value | null
}
export const alarmDetail = (query: PageRequest & { id: Id; requestFrom: number }) =>
  uRequest.get<PageReply<StockItem>>('/business/vqk/warn/items', query)

export interface StrangerAlarm {
  event?: string
  alarmTime: string
  deviceName: string
  pointName?: string
  deviceSn: string
  image?: string
  faceImage?: string
}
export const strangerDetail = (id: Id) =>
  uRequest.get<StrangerAlarm>(pathTo`/videos/alarm/stranger/alarm/detail?id=${id}`)
