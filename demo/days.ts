/** Times of the demo's records, relative to today, as the back end writes them. */
const two = (value: number) => String(value).padStart(2, '0')

/** "YYYY-MM-DD HH:mm:ss" */
export const stamp = (time: Date) =>
  `${dayOf(time)} ${two(time.getHours())}:${two(time.getMinutes())}:${two(time.getSeconds())}`

/** "YYYY-MM-DD" */
export const dayOf = (time: Date) =>
  `${time.getFullYear()}-${two(time.getMonth() + 1)}-${two(time.getDate())}`

/** The time that a stamp stands for. */
export const timeOf = (text: string) => new Date(text.replace(' ', 'T'))

/** So many days ago, at a time of the day. */
export function daysAgo(days: number, hour = 0, minute = 0) {
  const time = new Date()
  time.setDate(time.getDate() - days)
  time.setHours(hour, minute, 0, 0)
  return time
}

/** Whether a time lies between two days; filters write them with dots or dashes, and may leave either out. */
export function isBetween(time: string, begin?: string, end?: string) {
  const plain = (text = '') => text.slice(0, 10).replaceAll('.', '-')
  return (!begin || plain(time) >= plain(begin)) && (!end || plain(time) <= plain(end))
}

/** Whether a time lies in a month, written "YYYYMM". */
export const isInMonth = (time: string, month: string) => time.slice(0, 7).replace('-', '') === month

export const hoursAgo = (hours: number) => new Date(Date.now() - hours * 3_600_000)

/** So many days, today the last, as "YYYY-MM-DD". */
export const lastDays = (count: number) =>
  Array.from({ length: count }, (_, i) => dayOf(daysAgo(count - 1 - i)))
