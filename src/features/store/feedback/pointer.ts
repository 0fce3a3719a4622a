import type { FeedbackLog } from './api'

/** Which record of a list a detail page opens, and what the list was filtered by. */
export interface Pointer {
  /** Its place among the rows. */
  index: number
  logId: FeedbackLog['logId']
  shopId: number
  /** 0 for all. */
  complaintCategory: number
  handleStatus?: number
}
