import type { Value } from '@/services/codes'
import { percent } from '@/services/decimals'
import type { DayMark } from '@/ui/filters/MonthCalendar.vue'
import type { Choice } from '@/ui/forms/choices'

/** A day's health checks of the staff. */
export const MORNING_CHECK = 1
const checkNames = ['', '晨检', '午检', '夜检']

export const checkName = (code: number) => checkNames[code]

/** The checks that a store does, in its own order, from codes joined by ";". */
export const checksOf = (codes?: Value | null): Choice<number>[] =>
  String(codes ?? '')
    .split(';')
    .map(Number)
    .filter((code) => checkNames[code])
    .map((value) => ({ text: checkNames[value], value }))

/** Per cent with one decimal; 0 of 0 is "0.0". */
export const percentOrZero = (part: number, whole: number) => percent(part, whole, 1) ?? '0.0'

/** How many per cent of those who have to be checked were checked; "100" without decimals. */
export const checkRate = (checked: number, due: number) =>
  Number(checked) >= Number(due) ? '100' : percentOrZero(checked, due)

export const hasFever = (temperature: number | string) => Number(temperature) > 37.2

/** A month's days as the calendar marks them; `none` stands for a rate of zero. */
export const markDays = (days: { date: string; info?: string | null }[], none: string): DayMark[] =>
  days.map(({ date, info }) =>
    info && Number(info.replace('%', '')) ? { date, info } : { date, info: none, tone: 'neutral' },
  )

export const attendanceStates: Record<string, string> = {
  1: '正常',
  2: '异常',
  3: '缺勤',
  4: '休息',
  5: '请假',
}

/** The filters for attendance: "出勤" holds the states normal and abnormal. */
export const attendanceFilters: Choice<string>[] = [
  { text: '出勤', value: '1,2' },
  { text: '缺勤', value: '3' },
  { text: '休息', value: '4' },
  { text: '请假', value: '5' },
]

/** In the lists of single days, an unknown code is shown as it came. */
export const attendanceDetail = (code?: number | string | null) =>
  attendanceStates[code ?? ''] ?? String(code ?? '--')
