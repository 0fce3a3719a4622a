import type { Value } from '@/services/codes'
import { uRequest, type Id, type PageReply, type PageRequest } from '@/services/http'

/** A form that a task asks for. */
export interface LedgerTemplate {
  ledgerTemplateId: Id
  ledgerTemplateName: string | null
  applicationIcon?: string | null
  isSelfUpload?: Value
  /** 1: a key one. */
  isMain?: Value
}

/** When a task's records may be handed in. */
export interface DailyWindow {
  /** 1: at any time of the day. */
  timeLimit?: Value
  /** "HH:mm:ss" */
  submitBeginTime?: string | null
  submitEndTime?: string | null
}

export interface TaskTemplate extends LedgerTemplate {
  /** In lists what was handed in, on the task's own page "done/needed". */
  submitCnt?: Value | null
  /** The latest one. */
  ledgerTaskRecord?: { createBy: string; createTime: string } | null
}

export interface LedgerTask extends DailyWindow {
  ledgerTaskId: Id
  ledgerTaskName: string
  /** Of the day asked for: 1 in progress, 2 nothing that day, 3 done, 4 not done, 5 nothing in this period, else yet to begin. */
  status: Value
  /** 1 goes on, 2 ends with its limits. */
  taskType: Value
  limitBeginTime?: string
  limitEndTime?: string
  /** 1 by day, 2 by week, 3 by month, 4 once. */
  submitPeriodType: Value
  submitBeginPeriod?: Value | null
  submitEndPeriod?: Value | null
  /** How many records each template needs in a period. */
  submitCnt?: Value
  remarks?: string | null
  ledgerTemplate?: TaskTemplate[] | null
}

interface DayQuery {
  shopId: Id
  /** "YYYY-MM-DD" */
  time: string
}
type DayPage = DayQuery & PageRequest

export interface TaskSummary {
  taskTotal?: Value
  templateCnt?: Value
  ongoing?: Value
  finish?: Value
}
export const getTaskTopData = (query: DayPage) =>
  uRequest.get<TaskSummary | null>('/ledger/task/record/top', query)
export const taskList = (query: DayPage) =>
  uRequest.get<PageReply<LedgerTask> | null>('/ledger/task/page', query)

export interface TemplateSummary {
  templateTotal?: Value
  completed?: Value
  toDo?: Value
}
export const getTemplateTop = (query: DayPage) =>
  uRequest.get<TemplateSummary | null>('/ledger/task/template/top', query)

/** A template with the task that owes it. */
export interface OwedTemplate extends LedgerTemplate, DailyWindow {
  taskId: Id
  /** "done/needed" */
  submitCnt?: string | null
}
export const templateList = (query: DayPage) =>
  uRequest.get<PageReply<OwedTemplate> | null>('/ledger/task/template/page', query)

interface TaskQuery {
  shopId: Id
  taskId: Id
  time?: string
  templateId?: Id
}
export const taskDetail = (query: TaskQuery & Partial<PageRequest>) =>
  uRequest.get<LedgerTask | null>('/ledger/task/detail', query)

export interface LedgerRecord {
  taskRecordId: Id
  /** 0 is a draft. */
  status: Value
  periodBeginTime: string
  periodEndTime: string
  createBy: string | null
  createTime: string
}
interface RecordQuery extends PageRequest {
  shopId: Id
  taskId: Id
  templateId: Id
  beginTime?: string
  endTime?: string
}
/** What was written in a template for a task. */
export const templateDetail = (query: RecordQuery) =>
  uRequest.get<PageReply<LedgerRecord> | null>('/ledger/task/records', query)
