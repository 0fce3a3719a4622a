import dayjs, { type Dayjs } from 'dayjs'
import { isSame, isSet } from '@/services/codes'
import type { DateBound, FieldDefinition } from './definition'

/** A date or time in whatever form a template writes it, the year first: "2027年1月", "2027.01.05 08:30:00". */
export function readTime(value: unknown): Dayjs | undefined {
  const text = String(value ?? '')
  // Times of the whole world name their zone.
  if (/T.*Z$/.test(text)) return dayjs(text)
  const [year, month = 1, ...rest] = (text.match(/^\d{4}|\d{1,2}/g) ?? []).map(Number)
  return year > 31 ? dayjs(new Date(year, month - 1, rest[0] ?? 1, ...rest.slice(1, 4))) : undefined
}

/** As the field saves it. What can't be read stays as it is. */
export function writeTime(value: unknown, { dateFormat }: FieldDefinition) {
  const time = dayjs.isDayjs(value) ? value : readTime(value)
  return time?.format(dateFormat || 'YYYY-MM-DD') ?? String(value ?? '')
}

const withDays = ({ dateType }: FieldDefinition) => isSame(dateType, 1) || isSame(dateType, 4)

/** Days, months or years from today, by code; the rest counts days, and only where days are chosen. */
const steps: Record<string, number> = { 1: 0, 2: -1, 3: 1 }
const days: Record<string, number> = { 4: -7, 5: 7, 6: -30, 7: 30 }

/** The date of a bound; none for a code that means nothing. */
export function dateOf({ type, value }: DateBound, definition: FieldDefinition) {
  if (!isSame(type, 1)) return readTime(value)
  const code = String(value)
  if (code in steps) {
    const unit = withDays(definition) ? 'day' : isSame(definition.dateType, 2) ? 'month' : 'year'
    return dayjs().add(steps[code], unit)
  }
  return withDays(definition) && code in days ? dayjs().add(days[code], 'day') : undefined
}

/** From when to when a date may lie; a day that is a limit counts whole. */
function limitsOf(definition: FieldDefinition) {
  const { isBegin, beginRange, isEnd, endRange } = definition
  const begin = isSet(isBegin ?? false) && beginRange ? dateOf(beginRange, definition) : undefined
  const end = isSet(isEnd ?? false) && endRange ? dateOf(endRange, definition) : undefined
  const isWhole = ({ type, value }: DateBound) => isSame(type, 1) || !/\d:\d/.test(String(value))
  return {
    begin: begin && isWhole(beginRange!) ? begin.startOf('day') : begin,
    end: end && isWhole(endRange!) ? end.endOf('day') : end,
  }
}

/** Whether a field may hold a date: dates are compared as they are saved. */
export function isAllowed(value: unknown, definition: FieldDefinition) {
  const date = readTime(value)
  if (!date) return false
  const { begin, end } = limitsOf(definition)
  const { isShowWeek, weekList } = definition
  const weekday = date.day() || 7
  if (withDays(definition) && isSet(isShowWeek ?? false) && !weekList?.some((one) => isSame(one, weekday)))
    return false
  const write = (time: Dayjs) => writeTime(time, definition)
  return !(begin && write(date) < write(begin)) && !(end && write(date) > write(end))
}
