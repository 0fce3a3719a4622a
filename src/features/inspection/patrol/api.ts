import { listed, pathTo, uRequest, type Id, type PageReply, type PageRequest } from '@/services/http'
import type { UploadKind } from '@/services/files'
import { pictureTarget, type PictureOptions } from '@/services/upload'

/** One patrol of a store. */
export interface GradeRecord {
  gradeRecordId?: Id
  shopName?: string
  shopPhone?: string
  /** Who patrolled. */
  userName?: string
  gradeEndTime?: string
  /** 10 on site, 20 by video. */
  checkWay?: number | string
  /** What kind of patrol it is within its way. */
  checkType?: number | string
  getScore?: number
  unskipTotalScore?: number
  gradeTableCount?: number
  problemCount?: number
  gradeTopicCount?: number
  redProblemCount?: number
  yellowProblemCount?: number
  blueProblemCount?: number
  normalProblemCount?: number
  autographImgSrc?: string
  /** What the supervisor advises the store, with photos. */
  evaluationSuggestions?: string | null
  evaluationPicture?: string | null
  /** "HH:mm:ss" */
  videoCheckTime?: string
  /** 0 while the supervisor may still change the remarks, 1 after that. */
  remarkModify?: number | string
}

/** One check table of a patrol. */
export interface GradeTable {
  tableId: Id
  tableName: string
  /** "1" when the supervisor left the table out. */
  isSkip?: string
  getScore?: number
  totalScore?: number
  problemCount?: number
  gradeTopicCount?: number
  redCount?: number
  redTotalCount?: number
  yellowCount?: number
  yellowTotalCount?: number
  blueCount?: number
  blueTotalCount?: number
  generalCount?: number
  generalTotalCount?: number
}

export interface GradeCategory {
  tableCategoryId: Id
  categoryName: string
  problemCount?: number
  totalCount?: number
}

/** One check item. Photos are object keys joined by commas. */
export interface GradeTopic {
  gradeTableTopicId?: Id
  tableTopicId?: Id
  /** The card: "1" normal, "2" yellow, "3" red, "4" blue. */
  topicType?: string
  isProblemTopic?: string
  tableTopicName: string
  resultText?: string
  totalScore?: number
  /** How often the problem was marked. */
  markCnt?: number
  /** Places where the problem was seen, joined by commas. */
  points?: string
  /** "1" when a penalty stands on it. */
  isExaminePunish?: string | number
  /** The rule behind the penalty, as JSON text. */
  regulationsDetail?: string | null
  /** What a penalty ticket says. */
  reasonText?: string
  remarks?: string
  remarksImgs?: string
  remarksThumbs?: string
  exampleText?: string
}

interface TopicQuery extends PageRequest {
  gradeRecordId: Id
  tableId?: Id
  /** Cards joined by commas; empty for all. */
  topicType?: string
}

export type ThumbField = 'remarksThumbs' | 'remarksImgsThumb'

interface RemarkEdit {
  gradeRecordId: Id
  topicUpdateList: ({
    gradeTableTopicId?: Id
    remarks: string
    remarksImgs: string
  } & { [field in ThumbField]?: string })[]
}

interface TableAddress {
  gradeRecordId: Id
  tableId: Id
}

export const getCheckLogDetail = (id: Id) =>
  uRequest.get<GradeRecord | null>(pathTo`/checks/grade/record/detail/${id}`)
export const getCheckTableList = (id: Id) =>
  listed(uRequest.get<GradeTable[] | null>(pathTo`/checks/grade/table/list/${id}`))
/** The tables in which points were lost, and their topics. */
export const pointsDeductedList = (id: Id) =>
  listed(uRequest.get<GradeTable[] | null>(pathTo`/checks/grade/table/app/points/deducted/list/${id}`))
export const pointsDeductedPage = (query: TopicQuery) =>
  uRequest.get<PageReply<GradeTopic> | null>('/checks/grade/table/topic/app/points/deducted/page', query)

export const gradeTableDetail = (table: TableAddress) =>
  uRequest.post<GradeTable | null>('/checks/grade/table/detail', table)
export const gradeTableCategoryList = (table: TableAddress) =>
  listed(uRequest.post<GradeCategory[] | null>('/checks/grade/table/category/list', table))
export const gradeTableTopicPage = (query: TopicQuery & { tableCategoryId?: Id; isProblem?: 1 }) =>
  uRequest.get<PageReply<GradeTopic> | null>('/checks/grade/table/topic/page', query)

export const updateRecordRemark = (edit: RemarkEdit) =>
  uRequest.put('/business/grade/record/update/remarks', edit)
/** Closes the remarks of a record: by the supervisor with `remarkModify` 1, without it because their time is over. */
export const updateRemarkModifyStatus = (status: { gradeRecordId: Id; remarkModify?: 1 }) =>
  uRequest.put('/business/grade/record/update/remarks/status', status)

/** Where the photos of patrols and rectifications go. */
export const patrolPhoto = (kind: UploadKind, options: PictureOptions) =>
  pictureTarget(kind, { path: '/common/picture/cos/new', needWatermark: undefined, ...options })
