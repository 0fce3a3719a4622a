import { uRequest, type Id, type PageReply, type PageRequest } from '@/services/http'

/** When a journal is due. */
export interface JournalRule {
  logRuleId: Id
  logRuleName?: string
  /** 1: on chosen weekdays, 2 every week, 3 every month. */
  submitPeriodType?: number | string
  /** Weekdays from 1, Monday, joined by commas; one weekday; or a day of the month. */
  submitBeginPeriod?: number | string
  /** The hour at which a period begins. */
  submitBeginTime?: number | string
  /** A weekday, 11 to 17 for those of the following week; or a day of the month. */
  submitEndPeriod?: number | string
  submitEndTime?: number | string
  createBy?: string
  createTime?: string
  userName?: string
  userPost?: string
  userDept?: string
}

/** How many journals of a rule's period came in time, came late, or are missing. */
export interface PeriodRow extends JournalRule {
  /** The period in words; a past one begins with its first day, "YYYY.MM.DD". */
  period?: string
  normal?: number
  delay?: number
  undo?: number
}

export const statisticsPage = (page: PageRequest) =>
  uRequest.get<PageReply<PeriodRow> | null>('/logs/statistics/page', page)

export const historyPage = (query: PageRequest & { ruleId: Id }) =>
  uRequest.get<PageReply<PeriodRow> | null>('/logs/statistics/history/page', query)

export const logsRule = (ruleId: Id) => uRequest.get<JournalRule | null>('/logs/rule/app', { ruleId })

/** One period of a rule. Its times are written "YYYY.MM.DD HH:mm:ss". */
export interface PeriodQuery extends PageRequest {
  logRuleId: Id
  /** 0 in time, 1 late, 2 not submitted. */
  submitStatus: number
  /** 1 in time, 2 late. */
  tab?: number
  periodBeginTime: string
  periodEndTime: string
  nextBeginTime: string
  structureId?: Id
  /** How many pages the list has, as far as is known. */
  pages: number
}

/** Somebody who submitted a journal, or a store that didn't. */
export interface SubmitterRow {
  shopName?: string
  createBy?: string
  userPost?: string
  createTime?: string
  /** The part of the organisation that a missing journal belongs to. */
  structureName?: string
  /** More than one journal came in the period. */
  duplicated?: boolean
}

export const statisticsSubmit = (query: PeriodQuery) =>
  uRequest.get<PageReply<SubmitterRow> | null>('/logs/statistics/record/page', query)

export const statisticsNotsubmit = (query: PeriodQuery) =>
  uRequest.get<PageReply<SubmitterRow> | null>('/logs/statistics/notsubmit/page', query)
