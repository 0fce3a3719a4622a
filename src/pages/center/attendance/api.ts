import { uRequest } from '@/services/http'

/** One visit of the signed-in user to a store. */
export interface Visit {
  shopName: string
  /** 1 task patrol, 2 self-check, 3 spot check. */
  checkType: number | string
  gradeStartTime?: string
  gradeStartAddress?: string
  signImg?: string | null
  gradeEndTime?: string
  gradeEndAddress?: string
}

// Months and days travel without leading zeros.
export const getAttendanceCalendar = (yearMonth: string) =>
  uRequest.get<{ date: string }[] | null>('/business/work/attendance/calendar', { yearMonth })

export const getAttendanceDetail = (date: string) =>
  uRequest.get<Visit[] | null>('/business/work/attendance/detail', { date })

export const getAttendanceMonth = (yearMonth: string) =>
  uRequest.get<{ checkType: number | string; num: number }[] | null>('/business/work/attendance/month', {
    yearMonth,
  })
