import { uRequest, type PageReply, type PageRequest } from '@/services/http'

/** A rat, a cockroach or the like that a camera has seen. */
export interface Organism {
  alarmPlatformId: number
  capturePicture?: string
  captureVideo?: string
  channelName?: string
  deviceName?: string
  deviceSn?: string
  shopName?: string
  alarmTime?: string
  /** 1 handled, 0 not yet. */
  handleStatus: number | string
  handleBy?: string
  handleTime?: string
  handleRemark?: string
}

interface OrganismQuery extends PageRequest {
  shopId: number
  handleStatus: 0 | 1
  channelName?: string
  /** Days as "YYYY-MM-DD": when it was seen, or when it was handled. */
  beginTime?: string
  endTime?: string
  handleBeginTime?: string
  handleEndTime?: string
}
export const recordPage = (query: OrganismQuery) =>
  uRequest.get<PageReply<Organism> | null>('/organism/risk/record/page', query)

export const recordDetail = (recordId: string) =>
  uRequest.get<Organism | null>('/organism/risk/record/detail', { recordId })

export const recordHandle = (handling: { recordId: string; handleRemark: string }) =>
  uRequest.post('/organism/risk/record/handle', handling)
