import type { Value } from '@/services/codes'
import { fieldsOf, listed, uRequest, type Id, type PageReply, type PageRequest } from '@/services/http'
import { address } from '@/services/navigation'

/** What the store wrote to a diner, and who did. Photos are object keys joined by commas. */
interface StoreReply {
  replyUser?: string
  replyPost?: string
  replyTime?: string
  replyContent?: string
  replyImage?: string
}

/** What a diner wrote about the store, and what became of it. */
export interface FeedbackLog {
  logId: Id
  shopId?: Id
  shopName?: string
  /** 1 complaint, 2 advice, 3 praise. */
  complaintCategory: Value
  /** 1 online, else on site. */
  complaintSource?: Value
  complaintUserName?: string
  complaintPhone?: string
  complaintTime?: string
  complaintContent?: string
  complaintImage?: string
  /** What it is about in the diner's words. */
  complaintTarget?: string
  feedbackStallName?: string
  /** Names of the types that a diner chose for a complaint. */
  feedbackList?: string[] | null
  /** 0 to handle, 1 handled. */
  handleStatus?: Value
  handleContent?: string
  handleImage?: string
  handleUser?: string
  handleUserName?: string
  handleTime?: string
  /** 0 not replied, 1 replied, 2 finished. */
  replyStatus?: Value
  /** "0" the latest reply awaits review, "2" it was rejected. */
  examineStatus?: Value | null
  /** 1 overdue. */
  overtimeStatus?: Value
  /** 0 not published. */
  isPublicize?: Value
  /** 1 to 5; empty while unrated. */
  evaluateStar?: Value | null
  /** 1: the rating was given automatically. */
  isAutomaticEvaluate?: Value
  /** Replies to a complaint, the latest last. */
  replyList?: StoreReply[] | null
}

export interface FeedbackFilter {
  shopId: number
  complaintCategory?: Value
  handleStatus?: Value
  /** 1: only what the app can handle. */
  isAppHandle?: 1
  /** "YYYY-MM-DD" */
  complaintBeginTime?: string
  complaintEndTime?: string
  complaintSource?: Value
  overtimeStatus?: Value
  isPublicize?: Value
  /** The type of feedback as the user typed it. */
  feedbackId?: string
}

export const logList = (query: FeedbackFilter & PageRequest) =>
  uRequest.get<PageReply<FeedbackLog> | null>('/complain/log/shopId', query)

export const logDetail = ({ logId, shopId }: Pick<FeedbackLog, 'logId' | 'shopId'>) =>
  uRequest.get<FeedbackLog | null>('/complain/log/shop/log/info', { logId, shopId })

/** Counts complaints (1), praise (3), or all feedback. */
export const complaintNum = (query: FeedbackFilter & PageRequest, complaintCate?: 1 | 3) =>
  uRequest.get<{ complaintCount?: Value } | null>('/complain/log/complaint/num', { ...query, complaintCate })

export const adviceNum = (query: FeedbackFilter & PageRequest) =>
  uRequest.get<{ adviceCount?: Value } | null>('/complain/log/advice/num', query)

/** Sends the store's reply, with the whole record. */
const replyTo = (path: string) => (log: FeedbackLog) => uRequest.post(path, log)
/** The first reply, and a further one. */
export const handleComplaint = replyTo('/complain/log/handle')
export const handleComplaintAsk = replyTo('/complain/log/handle/ask')

/** Settles advice or praise without a reply. */
export const handleSuggestion = (logId: Id) =>
  uRequest.post(address('/complain/log/advice/handle', { adviseStatus: 0, logId }))

/** Publishes a diner's feedback, or withdraws it. */
export const isPublicize = (logId: Id, published: boolean) =>
  uRequest.post(address('/complain/log/isPublicize', { isPublicize: Number(published), logId }))

/** Whose feedback the figures count, and on which days. */
export interface FigureFilter {
  shopId: number
  complaintBeginTime: string
  complaintEndTime: string
  complaintCategory: number
}

/** How far the store has come with its feedback. Rates are percentages. */
export interface Progress {
  reply?: Value
  noReply?: Value
  endReply?: Value
  replyRate?: Value
  noReplyRate?: Value
  endReplyRate?: Value
}
export const feedbackReply = (filter: FigureFilter) =>
  fieldsOf(uRequest.get<Progress | null>('/complain/log/feedback/reply', filter))

type Star = 'one' | 'two' | 'three' | 'four' | 'five'
export type Ratings = { [Name in `${Star}Star` | `${Star}StarRate` | 'avgScore' | 'totalNum']?: Value }
export const handlingQuality = (filter: FigureFilter) =>
  fieldsOf(uRequest.get<Ratings | null>('/complain/log/handling/quality', filter))

export interface TypeRank {
  feedbackTypeName: string
  feedbackNum: Value
  feedbackRate: Value
}
export const getFeedbackRank = (filter: FigureFilter) =>
  listed(uRequest.get<TypeRank[] | null>('/complain/log/feedback/rank', filter))

export interface StallRank {
  stallName: string
  feedbackNum: Value
}
/** The stall with most feedback first. */
export const getStallRank = (filter: FigureFilter) =>
  listed(uRequest.get<StallRank[] | null>('/complain/log/feedback/stall/rank', filter))
