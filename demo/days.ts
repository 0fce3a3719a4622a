import { plainDay } from '../src/services/dates.ts'

export { plainDay }

/** Times of the demo's records, relative to today, as the back end writes them. */
const two = (value: number) => String(value).padStart(2, '0')

/** "YYYY-MM-DD HH:mm:ss" */
export const stamp = (time: Date) =>
  `${dayOf(time)} ${two(time.getHours())}:${two(time.getMinutes())}:${two(time.getSeconds())}`

/** "YYYY-MM-DD" */
export const dayOf = (time: Date) =>
  `${time.getFullYear()}-${two(time.getMonth() + 1)}-${two(time.getDate())}`

/** The time that a stamp stands for, or the beginning of a day, in any form that pages write. */
export const timeOf = (text: string) =>
  new Date(`${plainDay(text)}T${text.match(/\d\d:\d\d(:\d\d)?$/)?.[0] ?? '00:00'}`)

/** So many days ago, at a time of the day. */
export function daysAgo(days: number, hour = 0, minute = 0) {
  const time = new Date()
  time.setDate(time.getDate() - days)
  time.setHours(hour, minute, 0, 0)
  return time
}

/** The same for something that has happened already: now, if that time is still to come. */
export const pastTime = (days: number, hour: number, minute = 0) =>
  new Date(Math.min(Date.now(), daysAgo(days, hour, minute).getTime()))

/** Whether a time lies between two days; filters may leave either out. */
export const isBetween = (time: string, begin?: string, end?: string) =>
  (!begin || plainDay(time) >= plainDay(begin)) && (!end || plainDay(time) <= plainDay(end))

/** Whether a time lies in a month, written "YYYYMM". */
export const isInMonth = (time: string, month: string) => time.slice(0, 7).replace('-', '') === month

/** How many days are left until the beginning of a day; 0 or less once it has come. */
export const daysLeft = (day: string) =>
  Math.round((timeOf(day).getTime() - daysAgo(0).getTime()) / 86_400_000)

export const hoursAgo = (hours: number) => new Date(Date.now() - hours * 3_600_000)

/** So many days, today the last, as "YYYY-MM-DD". */
export const lastDays = (count: number) =>
  Array.from({ length: count }, (_, i) => dayOf(daysAgo(count - 1 - i)))
