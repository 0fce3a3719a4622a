/*
 * Asks for one day's attendance of the chosen shop, and turns the reply into labelled figures and
 * a rate. The day goes out three times, as beginning, end and attendance date, and these have to
 * agree.
 */
import { todayAttendance, type AttendanceFigures } from '@/features/people/checks/api'
import { percentOrZero } from '@/features/people/checks/rules'
import { chosenShop } from '@/services/shop'

/** A day's figures; `month` is the one that the calendar was turned to. */
export const readFigures = (day: string, month?: string) =>
  todayAttendance({
    current: 1,
    size: 10,
    shopId: chosenShop().shopId,
    beginTime: day,
    endTime: day,
    attendanceDate: day,
    month,
  })

/**
 * Absence is the only figure marked serious.
 */
export const describe = (data: AttendanceFigures) => [
  { label: '应出勤', value: data.shouldAttendanceCount },
  { label: '出勤', value: data.attendanceCount },
  { label: '缺勤', value: data.unAttendanceCount, serious: true },
  { label: '休息/请假', value: data.leaveCount },
]

/**
 * The part goes first, the whole second.
 */
export const rateOf = ({ attendanceCount, shouldAttendanceCount }: AttendanceFigures) =>
  percentOrZero(attendanceCount, shouldAttendanceCount)
