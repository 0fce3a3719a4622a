import { uRequest, type Id } from '@/services/http'

/** The address of a camera's live picture. */
export const getDeviceVideoUrl = (query: {
  deviceSerial: string
  /** 1 high, 2 standard definition. */
  quality: '1' | '2'
  channelNo: Id
  /** 1 live. */
  type: '1'
}) => uRequest.get<{ url?: string } | null>('/videos/shop/device/get/video/url', query)
