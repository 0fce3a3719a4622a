import { creates } from '@/services/creates'
import { listed, uRequest, type Id, type PageReply, type PageRequest } from '@/services/http'

/** A template as lists offer it. */
export interface TemplateRow {
  logTemplateId: Id
  logTemplateTitle?: string
  /** How often its rule asks for it: 1 every day, 2 every week, 3 every month. */
  periodType?: number | string
}

/** The templates that the user filled in last. */
export const templateLast = () => listed(uRequest.get<TemplateRow[] | null>('/logs/record/last'))

/** The templates that the user has to submit. */
export const templateNeed = () => listed(uRequest.get<TemplateRow[] | null>('/logs/template/need'))

/** Every template that journals can be filtered by. */
export const logsTemplateOption = () => listed(uRequest.get<TemplateRow[] | null>('/logs/template/option'))

/** Whether a rule is open now, under which the user may submit this template. */
export const templatePrecheck = (temId: Id) =>
  uRequest.get<boolean | null>('/logs/template/precheck', { temId })

interface TemplateDetail {
  /** The template as JSON text: see `readTemplate`. */
  logTemplate?: string
  /** 1: photos come from the camera only. */
  imgUploadType?: number | string
}

export const logsUpdateDetail = (templateId: Id) =>
  uRequest.get<TemplateDetail | null>('/logs/template', { templateId })

interface Submission {
  logTemplateId: Id
  /** The filled template as JSON text. */
  logContent: string
  shopId: Id
  submitStatus: 0
}

export const recordPost = creates((journal: Submission) => uRequest.post('/logs/record/add', journal))

/** A submitted journal. */
export interface JournalRecord {
  logRecordId: Id
  logRecordName?: string
  /** "YYYY-MM-DD HH:mm:ss" */
  createTime?: string
  /** Who submitted it; lists give the name as `userName`. */
  createBy?: string
  userName?: string
  userPost?: string
  /** 1: it has to be reviewed. */
  needVerify?: number | string
  /** 0 awaits its review, 1 passed, 2 failed. */
  verifyStatus?: number | string
  /** The user may review it. */
  permissionFlag?: boolean
  verifyUserName?: string
  verifyTime?: string
  /** What the reviewer says to it. */
  verifyRemark?: string
  /** 0 until the user has opened it. */
  isRead?: number | string
  /** The filled template as JSON text: see `readTemplate`. Lists leave it out. */
  logContent?: string
}

export interface RecordQuery extends PageRequest {
  /** 1 all, 2 those that await a review, 3 reviewed ones, 4 those that the user may review. */
  tab: number
  verifyStatus?: number
  onlyUnread?: boolean
  shopId?: Id
  /** Where `key` is looked for: 1 everywhere, 2 in titles, 3 in the submitters' names. */
  searchType?: number
  key?: string
  templateId?: Id
  beginTime?: string
  endTime?: string
  /** How many pages a search has found; 1 before the first answer. */
  pages?: number
  /** How many pages the list has, as far as it is known. */
  page?: number
}

export const recordAppPage = (query: RecordQuery) =>
  uRequest.get<PageReply<JournalRecord> | null>('/logs/record/app/page', query)

/** How many journals a month has. `createTime`: that of the last record shown before it. */
export const recordAppNum = (query: RecordQuery & { yearMonth: string; createTime?: string }) =>
  uRequest.get<number | null>('/logs/record/app/num', query)

export const recordDetail = (recordId: Id) => uRequest.get<JournalRecord | null>('/logs/record', { recordId })

/** The record as it was served, with the results in its content. `flag`: 1 every item passed, 2 some failed. */
export const approval = (record: JournalRecord & { flag: 1 | 2 }) =>
  uRequest.post('/logs/record/approval', record)
