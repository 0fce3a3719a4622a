import { fieldsOf, uRequest } from '@/services/http'
import { chartColors } from '@/ui/charts/chartColors'

/** Whose alarms are counted, and on which days. */
export interface AlarmFilter {
  shopId: number
  /** "YYYY.MM.DD" */
  beginTime: string
  endTime: string
  dateType: number
}

/** How many of the alarms are of a type. */
export interface AlarmShare {
  name: string
  value: number | string
}
export const alarmPie = (filter: AlarmFilter) =>
  uRequest.get<AlarmShare[] | null>('/data/statistics/alarm/pie', filter)

export interface AlarmCount {
  alarmType: number | string
  label: string
  num: number | string
  /** With its "%". */
  percent: string
}
export const alarmTotal = (filter: AlarmFilter) =>
  uRequest.get<AlarmCount[] | null>('/data/statistics/alarm/overview', filter)

export interface AlarmTrend {
  categories?: string[] | null
  /** One for each type, with a figure for each category. */
  series?: { name: string; data: (number | string)[] }[] | null
}
/** Without any alarm there may be no trend at all. */
export const alarmLine = (filter: AlarmFilter) =>
  fieldsOf(uRequest.get<AlarmTrend | null>('/data/statistics/alarm/trend', filter))

/** The colours of the known types, by what charts call them and by their codes. */
export const colorsByName: Record<string, string | undefined> = {
  AI行为分析报警: chartColors.red,
  离人报警: chartColors.orange,
  温度过高预警: chartColors.blue,
  温湿度超限报警: chartColors.violet,
  测温异常报警: chartColors.yellow,
  防疫超温预警: chartColors.lemon,
  生人报警: chartColors.lemon,
}
export const colorsByCode: Record<string, string | undefined> = {
  1: chartColors.red,
  2: chartColors.blue,
  3: chartColors.orange,
  4: chartColors.violet,
  8: chartColors.yellow,
  9: chartColors.lemon,
}
