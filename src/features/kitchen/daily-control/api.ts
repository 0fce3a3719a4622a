import type { Value } from '@/services/codes'
import { creates } from '@/services/creates'
import { uRequest, type PageReply, type PageRequest } from '@/services/http'
import type { TopicEntry } from './topics'

/** One point of the daily checklist. */
export interface DailyTopic {
  topicId: number | string
  topicName: string
  topicType: Value | null
  topicTypeName: string
  isImportant?: Value | null | boolean
  /** What the back end compares it with: 1 the store's devices, 2 its suppliers, 3 its staff; else nothing. */
  isConfigure?: Value | null
  /** Whether it may be left out for a good reason. */
  isReasonable?: Value | null | boolean
  /** The figures of that comparison, as JSON. */
  questionInfo?: string | null
  /** 0 not judged, 1 passed, 2 failed, 3 left out for a good reason. */
  status: Value | null
  problemRemakes?: string | null
  measure?: string | null
}

export interface DailyReport {
  dailyControlRecordId: number | string
  shopName: string
  /** 0 until it is submitted. */
  status: number | string
  submitTime?: string | null
  createTime: string
  checkTopics: number
  pass: number
  unqualify: number
  passMiss: number
  shopManager?: string
  submitPerson?: string
}

export interface DailyReportDetail extends DailyReport {
  topics?: DailyTopic[] | null
  /** Signatures are pictures as data addresses. */
  checkPersonSign?: string
  shopManagerSign?: string
}

export interface DailyReportBody {
  /** Only of a report that was saved before. */
  dailyControlRecordId?: string
  shopId: number
  topics: TopicEntry[]
  checkPersonSign: string
  shopManagerSign: string
}

export const dayList = (query: PageRequest & { shopId: number }) =>
  uRequest.get<PageReply<DailyReport>>('/daily/control/page', query)

/** The checklist of a new report. */
export const dayTopicList = (shopId: number) =>
  uRequest.get<DailyTopic[] | null>('/daily/control/topic/list/new', { shopId })

export const dayDetail = (id: string) =>
  uRequest.get<DailyReportDetail | null>('/daily/control/detail', { id })

// A new report is made by whichever comes first, and must not be made by both.
const send = creates((path: string, report: DailyReportBody) => uRequest.post(path, report), {
  when: (_, { dailyControlRecordId }) => !dailyControlRecordId,
})

export const daySave = (report: DailyReportBody) => send('/daily/control/save', report)
export const dayEdit = (report: DailyReportBody) => send('/daily/control/edit', report)
export const daySubmit = (report: DailyReportBody) => send('/daily/control/submit', report)
