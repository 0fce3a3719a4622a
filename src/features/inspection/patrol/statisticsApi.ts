import type { Value } from '@/services/codes'
import { uRequest, type Id } from '@/services/http'

/** Which patrols are counted. */
export interface PatrolFilter {
  /** 1 by supervisors, 2 by the stores themselves, 3 on a task, 4 by video. */
  checkType: number
  /** "YYYY.MM.DD" */
  beginTime: string
  endTime: string
  dateType: number
  /** The department of those who patrolled. */
  deptId?: Id
  userName?: string
  /** A part of the organisation of stores. */
  structureId?: Id
  shopName?: string
}

export interface PatrolCounts {
  shopNum?: Value
  userNum?: Value
  checkNum?: Value
  /** How many of the stores were patrolled, with its "%". */
  percent?: string
}
export const getFrequency = (filter: PatrolFilter) =>
  uRequest.get<PatrolCounts | null>('/data/statistics/check/detail', filter)

/** The colours of problems' cards, as the names of their figures begin. */
type Card = 'red' | 'yellow' | 'blue' | 'normal'

/** Of each colour, how often problems were found, how many different ones, and their share; and the number of all. */
export type ProblemCounts = { [name in `${Card}${'Num' | 'DistinctNum' | 'Percent'}`]?: Value } & {
  total?: Value
}
export const getImportant = (filter: PatrolFilter) =>
  uRequest.get<ProblemCounts | null>('/data/statistics/check/important', filter)
