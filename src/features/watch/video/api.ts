import type { Channel } from '@/platform/channelPlayer'
import {
  appRequest,
  pathTo,
  rowsOf,
  uRequest,
  type Id,
  type PageReply,
  type PageRequest,
} from '@/services/http'

/** One camera of a store. Its record goes from page to page whole, with whatever else the back end puts into it. */
export interface VideoChannel extends Channel {
  channelId: Id
  channelName: string
  /** 1 online. */
  channelStatus?: Id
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
  channelCnt?: Id
  onlineNum?: Id
  unOnlineNum?: Id
}

export interface VideoStore {
  shopId: number
  shopName: string
  /** How many points it has. */
  pointCnt?: Id
  points?: PointSummary[] | null
}

/** Stores with their points. Without `getAll` only those that have devices. */
export const shopPageNew = (query: PageRequest & { shopId: Id; getAll?: 1 }) =>
  uRequest.get<PageReply<VideoStore> | null>('/videos/shop/device/video/page', query)

/** Whether the user may look into a store. */
export const checkUserShopMap = (shopId: Id) =>
  uRequest.get<boolean | null>('/videos/shop/device/check/match', { shopId })

/** The pages show a store's first twenty points. */
const firstPoints = { current: 1, size: 20 }

export const shopPointPage = (shopId: Id) =>
  rowsOf(
    uRequest.get<PageReply<VideoPoint> | null>('/videos/shop/device/point/page', { ...firstPoints, shopId }),
  )

export const getChannelPointApp = (shopId: Id) =>
  rowsOf(
    appRequest<PageReply<VideoPoint> | null>(
      pathTo`/videos/shop/device/point/page?current=${firstPoints.current}&size=${firstPoints.size}&shopId=${shopId}`,
    ),
  )

/** The address of a camera's live picture, or of a recording. */
export const getDeviceVideoUrl = (query: {
  deviceSerial: string
  /** 1 high, 2 standard definition. */
  quality: '1' | '2'
  channelNo: Id
  /** 1 live. */
  type: '1'
}) => uRequest.get<{ url?: string } | null>('/videos/shop/device/get/video/url', query)
