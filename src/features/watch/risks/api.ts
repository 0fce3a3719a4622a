import { uRequest, type PageReply, type PageRequest } from '@/services/http'

/** Replies of diners' feedback that are overdue, by how much: 1, 2 or 3. */
interface OverdueFeedback {
  eventGrade?: number | string
}
export const feedbackRiskList = (shopId: number) =>
  uRequest.get<PageReply<OverdueFeedback> | null>('/feedback/risk/feedbackRiskList', {
    shopId,
    current: 1,
    size: 10000,
    replyStatus: 0,
  })

/** Feedback that nobody has replied to, and that isn't overdue yet. */
export const tableList = (shopId: number) =>
  uRequest.get<PageReply<unknown> | null>('/complain/log/shopId', {
    shopId,
    replyStatus: 0,
    overtimeStatus: 0,
    current: 1,
    size: 10000,
  })

/** Something that a camera has seen. */
export interface SeenEvent {
  eventName?: string
  eventTime?: string
  /** Object keys, joined by commas. */
  capturePicture?: string | null
}

/** The last hundred times that somebody stayed behind. */
export const shopPersonnelLegacy = (shopId: number) =>
  uRequest.get<PageReply<SeenEvent> | null>('/videos/alarm/iot/device/event/page', {
    eventType: 16,
    current: 1,
    size: 100,
    shopId,
  })

export const strangerDetailList = (query: PageRequest & { shopId: number }) =>
  uRequest.get<PageReply<SeenEvent> | null>('/videos/alarm/hq/stranger/alarm', query)
