import { creates } from '@/services/creates'
import { pathTo, uRequest, type PageReply, type PageRequest } from '@/services/http'

/** Days travel as "YYYY.MM.DD". */
export interface Span {
  beginTime: string
  endTime: string
}

interface Person {
  staffName: string
  /** Object keys: the photo of this check, and the registered face. */
  staffFace?: string
  faceImg?: string
  staffDept?: string
  staffPost?: string
  deptName?: string
  postName?: string
  temperature?: number | string
}

/** One person's health check. */
export interface Check extends Person {
  palmPic?: string
  checkTime?: string
  attendanceTime?: string
}

export interface CheckQuery extends Span {
  shopId: number
  /** Which of the day's checks: morning, noon or night. */
  checkModel: number
  /** 1 normal, 2 abnormal */
  isHealth: number
}

export interface CheckFigures {
  shouldAttendanceCount: number
  attendanceCount: number
  normalCount: number
  abnormalCount: number
  /** 0 on a day without any check. */
  checkPersons: number
}

/** One day of a month; `info` is its rate, with a "%". */
export interface CheckDay {
  date: string
  info?: string | null
  attendanceCount: number
  normalCount: number
  abnormalCount: number
}

export const morningStatistics = (query: CheckQuery & PageRequest & { date: string }) =>
  uRequest.get<CheckFigures>('/shop/morning/check/today/statistic', query)

export const morningDetail = (query: CheckQuery & PageRequest) =>
  uRequest.get<PageReply<Check>>('/shop/morning/check/detail/attendance', query)

export const monthDetail = (query: Span & { shopId: number }) =>
  uRequest.get<CheckDay[]>('/shop/morning/check/month/statistics', query)

/** One person's attendance on one day. */
export interface Attendance extends Person {
  id: number | string
  staffNo?: string
  arrangeId?: number | string
  arrangeName?: string
  attendanceDate: string
  attendanceStatus: number | string
  /** Clocked in and out, "HH:mm". */
  startTime?: string
  endTime?: string
}

export interface AttendanceQuery extends Partial<Span> {
  shopId: number
  attendanceDate?: string
  /** Codes, joined by commas. */
  attendanceStatus?: string
  staffName?: string
  /** Names of shifts, joined by commas. */
  attendanceName?: string
  startTime?: string
  endTime?: string
  month?: string
}

export interface AttendanceFigures {
  shouldAttendanceCount: number
  attendanceCount: number
  unAttendanceCount: number
  leaveCount: number
}

/** The sums of a month, in person-days. */
export interface AttendanceOverview {
  shouldAttendanceCount: number
  attendanceCount: number
  attendanceRate: number | string
}

interface MonthQuery extends Span {
  shopId: number
  month: string
}

export const todayAttendance = (query: AttendanceQuery & PageRequest) =>
  uRequest.get<AttendanceFigures>('/shop/attendance/detail/todayAttendance', query)

export const attendanceStatisticsDetail = (query: AttendanceQuery & PageRequest) =>
  uRequest.get<PageReply<Attendance>>('/shop/attendance/detail/attendanceStatisticsDetail', query)

export const morningMonth = (query: MonthQuery) =>
  uRequest.get<{ date: string; info?: string | null }[]>(
    '/shop/attendance/detail/todayAttendanceMonth',
    query,
  )

export const morningMonthStatic = (query: MonthQuery) =>
  uRequest.get<AttendanceOverview>('/shop/attendance/detail/month/statistic/overview', query)

export const attendanceById = (id: string) =>
  uRequest.get<Attendance>(pathTo`/shop/attendance/detail/attendanceById?id=${id}`)

interface Correction {
  id: number | string
  arrangeId?: number | string
  attendanceStatus: number
  startTime?: string
  endTime?: string
}

export const detailUpdate = (correction: Correction) =>
  uRequest.post('/shop/attendance/detail/update', correction)

// The back end writes these reports as workbooks and answers with the file's path, without one when the days hold
// nothing.
interface CheckReport extends Span {
  isWeb: 0
  shopId: number
  checkModel?: string
}

export const morningDayExport = (report: CheckReport) =>
  uRequest.get<string | null>('/shop/morning/check/web/log/day/statistics/export', report)

export const morningMonthExport = (report: CheckReport) =>
  uRequest.get<string | null>('/shop/morning/check/web/log/statistics/export', report)

interface AttendanceReport {
  isWeb: 0
  shopId: number
  startTime: string
  endTime: string
  attendanceDate: string
}

export const morningExport = (report: AttendanceReport) =>
  uRequest.get<string | null>('/shop/attendance/detail/app/day/statistics/export', report)

export const monthExport = (report: AttendanceReport & { beginTime: string }) =>
  uRequest.get<string | null>('/shop/attendance/detail/app/month/statistics/export', report)

/** Who was present at the morning check of a half day; names are joined by commas. */
export const morningCheckInsert = creates(
  (attendance: { attendanceShift: string; attendanceStaff: string }) =>
    uRequest.post('/shop/qualification/morningCheck/attendance/insert', attendance, { as: 'form' }),
)
