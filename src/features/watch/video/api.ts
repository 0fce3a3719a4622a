import type { Channel } from '@/platform/channelPlayer'
import type { Value } from '@/services/codes'
import { appRequest, pathTo, uRequest, type Id, type PageReply, type PageRequest } from '@/services/http'

/** One camera of a store. Its record goes from page to page whole, with whatever else the back end puts into it. */
export interface VideoChannel extends Channel {
  channelId: Id
  channelName: string
  /** 1 online. */
  channelStatus?: Value
}

/** A place in a store with its cameras. */
export interface VideoPoint {
  pointId: Id
  pointName: string
  channels?: VideoChannel[] | null
}

/** What a list of stores tells of a point. */
export interface PointSummary {
  pointId?: Id
  pointName: string
  channelCnt?: Value
  onlineNum?: Value
  unOnlineNum?: Value
}

export interface VideoStore {
  shopId: number
  shopName: string
  /** How many points it has. */
  pointCnt?: Value
  points?: PointSummary[] | null
}

/** Stores with their points. Without `getAll` only those that have devices. */
export const shopPageNew = (query: PageRequest & { shopId: Id; getAll?: 1 }) =>
  uRequest.get<PageReply<VideoStore> | null>('/videos/shop/device/video/page', query)

/** Whether the user may look into a store. */
export const checkUserShopMap = (shopId: Id) =>
  uRequest.get<boolean | null>('/videos/shop/device/check/match', { shopId })

export const shopPointPage = (query: PageRequest & { shopId: Id }) =>
  uRequest.get<PageReply<VideoPoint> | null>('/videos/shop/device/point/page', query)

export const getChannelPointApp = ({ current, size, shopId }: PageRequest & { shopId: Id }) =>
  appRequest<PageReply<VideoPoint> | null>(
    pathTo`/videos/shop/device/point/page?current=${current}&size=${size}&shopId=${shopId}`,
  )

/** The address of a camera's live picture, or of a recording. */
export const getDeviceVideoUrl = (query: {
  deviceSerial: string
  /** 1 high, 2 standard definition. */
  quality: '1' | '2'
  channelNo: Id
  /** 1 live, 2 recorded on the device, 3 in the cloud. */
  type: '1' | '2' | '3'
  /** What is played of a recording, each as "YYYY-MM-DD HH:mm:ss". */
  startTime?: string
  stopTime?: string
}) => uRequest.get<{ url?: string } | null>('/videos/shop/device/get/video/url', query)

/** A day of a camera, and where its recordings lie. */
export interface RecordedDay {
  deviceSerial: string
  channelNo: Id
  /** 1 in the cloud, 2 on the device. */
  recType: 1 | 2
  /** The day's first and last second, in ms; without them it is today. */
  startTime?: number
  endTime?: number
}

/** When the camera has recorded. */
export const getDeviceVideoTime = (query: RecordedDay) =>
  uRequest.get<{ startTime: string; endTime: string }[] | null>(
    'videos/shop/device/get/file/info/by/time',
    query,
  )

/** What a step of a camera's steering does. */
export const directions = { up: 0, down: 1, left: 2, right: 3, in: 8, out: 9 }

/** Turns or zooms a camera by one step. */
export const actionPtzStart = (channelId: Id, direction: number) =>
  uRequest.post('/videos/shop/device/action/ptz/start', { channelId, direction, speed: 2 }, { as: 'form' })
