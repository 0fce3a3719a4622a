import dayjs from 'dayjs'
import { ref } from 'vue'
import type { Value } from './codes'

/** A time as the back end writes it: in words, or as a number of milliseconds. */
type Time = Value | null | undefined
const inMilliseconds = (time: Time) => (/^\d{12,}$/.test(String(time)) ? Number(time) : undefined)

/** A date and time from the back end in another form; an empty text if there is none. */
export function timeformat(value: Time, pattern = 'YYYY-MM-DD hh:mm:ss') {
  const text = String(value ?? '').replace(/^(\d{4})[年.](\d{1,2})[月.](\d{1,2})日?/, '$1-$2-$3 ')
  const time = dayjs(inMilliseconds(value) ?? (text || null))
  return time.isValid() ? time.format(pattern) : ''
}

/** A day that the back end writes with dots, dashes, slashes or "年月日"; undefined for "0000-00-00". */
export function readDay(time: Time) {
  const moment = inMilliseconds(time)
  if (moment) return dayjs(moment).startOf('day')
  const parts = String(time ?? '')
    .match(/^(?!0000)(\d{4})[年./-](\d{1,2})[月./-](\d{1,2})/)
    ?.slice(1)
    .map(Number)
  return parts && dayjs(new Date(parts[0], parts[1] - 1, parts[2]))
}

/** A day in another form, to show or to keep. A text that isn't a day, "长期" say, stays as it is. */
export const writeDay = (time: Time, pattern = 'YYYY-MM-DD') =>
  readDay(time)?.format(pattern) ?? String(time ?? '').replace(/^0000.*/, '')

/** A day as "YYYY-MM-DD", to compare or to ask with; an empty text for anything else. */
export const plainDay = (time: Time) => readDay(time)?.format('YYYY-MM-DD') ?? ''

const dayNow = () => dayjs().format('YYYY-MM-DD')
const knownDay = ref(dayNow())
/** Has pages compute anew what depends on today when a new day begins: they may be open overnight. */
export const followDays = () => setInterval(() => (knownDay.value = dayNow()), 1000)
// Only in the app: the demo back end uses this file, too, but has no pages.
if ('document' in globalThis) followDays()

export const today = (pattern = 'YYYY-MM-DD') => lastDays(1, pattern).endDate

/** So many days, today the last. */
export function lastDays(count: number, pattern = 'YYYY.MM.DD') {
  // Read here so that what is computed from it changes with the day.
  void knownDay.value
  const last = dayjs()
  return { startDate: last.subtract(count - 1, 'day').format(pattern), endDate: last.format(pattern) }
}

/** "今天", "昨天", or the weekday. */
export function nameOfDay(text: string) {
  const day = readDay(text)
  const ago = day && dayjs().startOf('day').diff(day, 'day')
  if (ago === 0) return '今天'
  if (ago === 1) return '昨天'
  return day ? `星期${'日一二三四五六'[day.day()]}` : ''
}

export interface DateGroup<Row> {
  key: string
  rows: Row[]
}

/** Rows with the same key stand together: all of them, or only those that follow one another. */
export function groupBy<Row>(rows: Row[], keyOf: (row: Row) => string, onlyNeighbours = false) {
  const groups: DateGroup<Row>[] = []
  for (const row of rows) {
    const key = keyOf(row)
    const group = onlyNeighbours ? groups.at(-1) : groups.find((one) => one.key === key)
    if (group?.key === key) group.rows.push(row)
    else groups.push({ key, rows: [row] })
  }
  return groups
}

type TimeOf<Row> = (row: Row) => Time

/** Rows under their days, "YYYY-MM-DD". */
export const groupByDay = <Row>(rows: Row[], timeOf: TimeOf<Row>, onlyNeighbours = false) =>
  groupBy(rows, (row) => writeDay(timeOf(row)), onlyNeighbours)

/** The same under their months, "YYYY-MM". */
export const groupByMonth = <Row>(rows: Row[], timeOf: TimeOf<Row>, onlyNeighbours = false) =>
  groupBy(groupByDay(rows, timeOf, onlyNeighbours), ({ key }) => key.slice(0, 7), onlyNeighbours)
