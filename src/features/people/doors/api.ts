import { aboutShop } from '@/features/store/shops/api'
import type { Value } from '@/services/codes'
import { listed, uRequest, type Id, type PageReply, type PageRequest } from '@/services/http'

/** A device that opens a door to the faces it knows. */
export interface Door {
  deviceId: Id
  deviceName: string
  deviceSn: string
  /** "1" online, "0" offline. */
  deviceStatus: string
  /** 1 checks only the face, any other type also the temperature. */
  deviceType: Value
}

interface DoorQuery {
  shopId: Id
  isAll?: boolean
}
export const deviceList = (query: DoorQuery) =>
  listed(uRequest.get<Door[] | null>('/videos/shop/access/device/list/of/shop', query))
export const deviceInfo = (deviceId: Id) =>
  uRequest.get<Door | null>('/videos/shop/access/device/info', { deviceId })
export const remoteOpen = (deviceSn: string) =>
  uRequest.get('/videos/shop/access/device/remote/open', { deviceSn })

/** A store with such doors. */
export interface DoorShop {
  shopId: Id
  shopName: string
  deviceNum?: Value
}
/** `structureId` is a part of the stores' organisation. */
export const shop = (query: PageRequest & { name?: string; structureId?: Id }) =>
  uRequest.get<PageReply<DoorShop> | null>('/business/shop/list/of/entrance', query)
/** Whether the user is bound to a store. */
export const shopCheck = (shopId: Id) =>
  uRequest.get<boolean | null>('/system/user/bind/shop/check', { shopId })

/** Somebody passed a door, or opened it from afar. */
export interface DoorEvent {
  /** A whole address or an object key. */
  capturePicture?: string | null
  personName?: string
  /** 1 measured the temperature, 2 opened by a user from afar, 3 looked at the face. */
  openType?: Value
  /** 7 measures the temperature, any other looks at the face. */
  deviceMold?: Value
  /** 0 staff. */
  isVisitor?: Value
  temperature?: Value | null
  /** 0 normal. */
  isAbnomalTemperature?: Value
  createTime: string
  deviceName: string
  deviceSn: string
}
/** Events have no id: these values tell them apart. */
export const keyOfEvent = ({ createTime, deviceSn, personName, capturePicture }: DoorEvent) =>
  [createTime, deviceSn, personName, capturePicture].join()

export interface DoorEventFilter {
  shopId: Id
  /** Days as "YYYY.MM.DD". */
  beginTime?: string
  endTime?: string
  personName?: string
  isVisitor?: Value
  isAbnomalTemperature?: Value
  openType?: Value
  isApp?: true
  /** Of visitors only. */
  deviceMold?: Value
  deviceSn?: string
}
export const accessPage = (query: DoorEventFilter & PageRequest) =>
  uRequest.get<PageReply<DoorEvent> | null>('/videos/alarm/access/page', query)

/** A camera has seen a face that nobody knows. */
export interface StrangerAlarm {
  alarmPlatformId: Id
  deviceName: string
  deviceSn: string
  pointName?: string | null
  faceImage: string
  alarmTime: string
}
export interface StrangerFilter {
  shopId: Id
  beginTime?: string
  endTime?: string
  deviceName?: string
  pointName?: string
}
export const strangerList = (query: StrangerFilter & PageRequest) =>
  uRequest.get<PageReply<StrangerAlarm> | null>('/videos/alarm/stranger/alarm', query)
const cameras = aboutShop<{ deviceName: string }[]>('/videos/alarm/stranger/alarm/device')
const points = aboutShop<{ pointName: string }[]>('/videos/shop/device/customer/point')
export const deviceListStranger = (shopId: number) => listed(cameras(shopId))
export const pointList = (shopId: number) => listed(points(shopId))
