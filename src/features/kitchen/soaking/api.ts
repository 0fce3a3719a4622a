import { uRequest, type Id, type PageReply, type PageRequest } from '@/services/http'

/** Vegetables or fruit that lay in water. */
export interface SoakRecord {
  recordId: Id
  shopName?: string
  /** 0 leafy vegetables, any other fruit and melons. */
  type?: number | string | null
  /** 1: long enough. */
  soakStatus?: number | string | null
  receiveStart?: string
}

interface SoakQuery extends PageRequest {
  shopId: number
  /** "YYYY.MM.DD" */
  beginTime: string
  endTime: string
  type?: 0 | 1
}

export const soakList = (query: SoakQuery) =>
  uRequest.get<PageReply<SoakRecord> | null>('/videos/alarm/soak/record/page', query)
