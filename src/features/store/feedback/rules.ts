import { isSame } from '@/services/codes'
import { fileUrl, keysOf } from '@/services/files'
import type { FeedbackLog } from './api'

export const COMPLAINT = 1
export const ADVICE = 2
export const PRAISE = 3

export const sources = [
  { text: '线上反馈', value: 1 },
  { text: '现场反馈', value: 2 },
]
export const isSentOnline = ({ complaintSource }: FeedbackLog) => isSame(complaintSource, 1)
export const sourceOf = (log: FeedbackLog) => sources[isSentOnline(log) ? 0 : 1].text

/** What the review says of the latest reply. */
export const reviewOf = ({ examineStatus }: FeedbackLog) =>
  isSame(examineStatus, 0) ? '待审核' : isSame(examineStatus, 2) ? '驳回' : undefined

export const isUnhandled = ({ handleStatus }: FeedbackLog) => isSame(handleStatus, 0)
/** Nobody has dealt with it yet, and no reply waits for its review. */
export const isUnanswered = (log: FeedbackLog) => isUnhandled(log) && isSame(log.examineStatus, '')

export const isPublished = (log: FeedbackLog) => !isSame(log.isPublicize, 0)

export const REPLY_LENGTH = 500

/** A reply with a ready-made text added to it; undefined when there is no room for that. */
export function withTemplate(reply: string, template: string) {
  const joined = reply ? `${reply},${template}` : template
  return joined.length > REPLY_LENGTH ? undefined : joined
}

const urls = (keys?: string) => keysOf(keys).map(fileUrl)

/** A record as it travels back with the store's reply: whole, and with the addresses of its pictures. */
export const answered = (log: FeedbackLog, reply: Partial<FeedbackLog>) => ({
  ...log,
  cImgs: urls(log.complaintImage),
  hImgs: urls(log.handleImage),
  replyList: log.replyList?.map((one) => ({ ...one, rImgs: urls(one.replyImage) })),
  ...reply,
})
