import { money } from '@/services/decimals'
import { fieldsOf, uRequest } from '@/services/http'

/** Whose inspections are counted, and on which days. */
export interface InspectionFilter {
  /** A department with all below it. */
  deptIds?: number | string
  /** An inspector's name. */
  userName?: string
  /** "YYYY.MM.DD" */
  beginTime: string
  endTime: string
  dateType: number
}

export interface InspectionFigures {
  totalUser?: number | string
  checkedNum?: number | string
  /** How many of the inspectors did their work, with its "%". */
  userPercent?: string | null
}
export const overview = (filter: InspectionFilter & { type: number }) =>
  fieldsOf(uRequest.get<InspectionFigures | null>('/data/statistics/work/app/overview', filter))

/** A rate to two decimals, without its "%"; 0 if it is missing. */
export const rateOf = (percent: InspectionFigures['userPercent']) =>
  Number(money(String(percent ?? '').split('%')[0]) ?? 0)
