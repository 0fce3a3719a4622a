import dayjs, { type Dayjs } from 'dayjs'
import { lastDays, readDay, writeDay } from '@/services/dates'
import type { Span } from './api'

const dots = (day: Dayjs) => day.format('YYYY.MM.DD')
const read = (day: string) => readDay(day)!

export const todayWithDots = () => lastDays(1).endDate
export const withDots = (day: string) => writeDay(day, 'YYYY.MM.DD')

export const isThisMonth = (day: string) => read(day).isSame(dayjs(), 'month')

/** What there is to show of a month that begins with the given day; of the current one, up to today. */
export const monthSpan = (day: string): Span =>
  isThisMonth(day)
    ? { beginTime: dots(dayjs().startOf('month')), endTime: todayWithDots() }
    : { beginTime: day, endTime: dots(read(day).endOf('month')) }

/** The days that a monthly report begins with: the current month up to today, else as much as one report may hold. */
export function reportSpan(day: string): Span {
  if (isThisMonth(day)) return monthSpan(day)
  const first = read(day).startOf('month')
  return { beginTime: dots(first), endTime: dots(first.add(MOST_DAYS, 'day')) }
}

const MOST_DAYS = 31
export const fitsReport = ({ beginTime, endTime }: Span) =>
  read(endTime).diff(read(beginTime), 'day') <= MOST_DAYS
