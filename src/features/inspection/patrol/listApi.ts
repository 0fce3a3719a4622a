import { uRequest, type Id, type PageReply, type PageRequest } from '@/services/http'
import type { GradeRecord } from './api'

/** A patrol as lists show it. A spot-check by video comes with its id, its time and its number of problems only. */
export interface ListedPatrol extends GradeRecord {
  /** Of a spot-check. */
  recordId?: Id
  createTime?: string
  /** "0" while the record is being made, "3" when that has failed. */
  mqStatus?: number | string
}

export interface PatrolQuery {
  shopId: Id
  checkWay: number
  checkType: number
  /** Part of the name of the person who patrolled. */
  userName: string
  /** "1" by score, "2" by the number of problems; else the newest come first. */
  orderBy?: string
  /** "YYYY.MM.DD" */
  startTime?: string
  beginTime?: string
  endTime?: string
}

/** The patrols of a month, "YYYYMM", where the list has come to this time. */
type MonthQuery = PatrolQuery & PageRequest & { yearMonth: string; createTime?: string }

export const toolOfflineLogPage = (query: PatrolQuery & PageRequest) =>
  uRequest.get<PageReply<ListedPatrol> | null>('/checks/grade/record/shop/app/page', query)
export const toolOfflineLogNum = (query: MonthQuery) =>
  uRequest.get<number | null>('/checks/grade/record/shop/app/num', query)

/** Spot-checks by video. */
export const getCheckList = (query: PatrolQuery & PageRequest) =>
  uRequest.get<PageReply<ListedPatrol> | null>('/video/spot/check/record/app/page', query)
export const getLogListNum2 = (query: MonthQuery) =>
  uRequest.get<number | null>('/video/spot/check/record/app/num', query)
