import { pathTo, uRequest, type Id, type PageReply, type PageRequest } from '@/services/http'

/** What a store has to put right after a patrol. */
export interface RectifyRecord {
  rectifyRecordId?: Id
  /** "0" until somebody of the store has opened it. */
  isRead?: string | number
  shopName?: string
  checkWay?: number | string
  checkType?: number | string
  /** Who patrolled. */
  userName?: string
  checkTime?: string
  gradeGetScore?: number
  gradeProblemCount?: number
  finishedRectifiedCount?: number
  /** "00" to do, "11" to do again, "10" awaiting review, "30" accepted, "20" too many attempts, "21" overdue. */
  verifiedStatus?: string
  /** What the supervisor advises the store, with photos. */
  evaluationSuggestions?: string | null
  evaluationPicture?: string | null
  /** The kind of patrol; lists of work in progress show it. */
  typeLable?: string
}

/** A problem, what the supervisor asks for, and what the store has done. Keys of photos are joined by commas. */
export interface RectifyTopicReply {
  tableTopicId: Id
  tableTopicName: string
  tableTopicTotalScore?: number
  tableTopicGetScore?: number
  topicType?: string
  points?: string
  remarks?: string
  remarksImgs?: string
  remarksThumbs?: string
  /** "1" when a penalty stands on it. */
  isExaminePunish?: string | number
  /** The rule behind the penalty, as JSON text. */
  regulationsDetail?: string | null
  /** What a penalty ticket says. */
  reasons?: string
  /** The reviewer's answer, as HTML. */
  verifiedRemarks?: string | null
  rectifiedRemarks?: string
  rectifiedImgs?: string
  rectifiedThumbs?: string
  isRectify?: boolean
}

export interface RectifyQuery {
  /** 1: the store still has to answer; 2: the answers are with the reviewer, or the record is closed. */
  status: 1 | 2
  shopId: Id
  verifiedStatus?: string
  /** The way of the patrol plus its kind. */
  checkType?: number
  /** "YYYY.MM.DD" */
  beginTime?: string
  endTime?: string
}

export const getRectifyList = (query: RectifyQuery & PageRequest) =>
  uRequest.get<PageReply<RectifyRecord> | null>('/business/shop/rectify/list', query)
/** Without data, the record has no problems left. */
export const getRectifyDetail = (id: Id) =>
  uRequest.get<RectifyRecord | null>(pathTo`/business/shop/rectify/detail/${id}`, {}, { as: 'json' })
export const getRectifyTableList = (id: Id) =>
  uRequest.get<{ tableId: Id; tableName: string }[] | null>(pathTo`/business/rectify/table/list/${id}`)
export const getRectifyTopic = (id: Id, tableId: Id, page: PageRequest) =>
  uRequest.get<PageReply<RectifyTopicReply> | null>(
    pathTo`/business/rectify/table/topic/page/${id}/${tableId}`,
    page,
  )
export const rectifySubmission = (answers: {
  rectifyTableTopicList: RectifyTopicReply[]
  rectifyRecordId: string
}) => uRequest.post('/business/shop/rectify/submission', answers)
