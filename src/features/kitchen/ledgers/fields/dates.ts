import dayjs, { type Dayjs } from 'dayjs'
import customParseFormat from 'dayjs/plugin/customParseFormat.js'
import { isSame, isSet } from '@/services/codes'
import type { Id } from '@/services/http'
import { fieldKind, type DateBound, type FieldDefinition } from './definition'

dayjs.extend(customParseFormat)

/**
 * A date or time as it was chosen, as the template writes it ("202701", "08:30"), or in any other form with the year
 * first: "2027年1月", "2027.01.05 08:30:00".
 */
export function readTime(value: unknown, definition: FieldDefinition): Dayjs | undefined {
  const text = String(value ?? '')
  for (const form of [chosenForm(definition), definition.dateFormat]) {
    const time = form && dayjs(text, form, true)
    if (time && time.isValid()) return time
  }
  if (!/^\d{4}/.test(text)) return undefined
  // Times of the whole world name their zone.
  if (/T.*Z$/.test(text)) return dayjs(text)
  const [year, month = 1, day = 1, ...time] = text.match(/^\d{4}|\d{1,2}/g)!.map(Number)
  return dayjs(new Date(year, month - 1, day, ...time.slice(0, 3)))
}

/** As the field shows and saves it. What can't be read stays as it is. */
export function writeTime(value: unknown, definition: FieldDefinition) {
  const time = dayjs.isDayjs(value) ? value : readTime(value, definition)
  return time?.format(definition.dateFormat || chosenForm(definition)) ?? String(value ?? '')
}

/** What is chosen: months, years, or days, with the time or without. */
const unitOf = ({ dateType }: FieldDefinition) =>
  isSame(dateType, 2) ? 'month' : isSame(dateType, 3) ? 'year' : 'day'

/** How many days, months or years from today, by the code of a bound. */
const steps: Record<string, number> = { 1: 0, 2: -1, 3: 1 }
/** These codes are for days only. */
const days: Record<string, number> = { ...steps, 4: -7, 5: 7, 6: -30, 7: 30 }

/** The date of a bound; none for a code that means nothing. */
export function dateOf({ type, value }: DateBound, definition: FieldDefinition) {
  if (!isSame(type, 1)) return readTime(value, definition)
  const unit = unitOf(definition)
  const step = (unit === 'day' ? days : steps)[String(value)]
  return step === undefined ? undefined : dayjs().startOf('day').add(step, unit)
}

/** In which form a date is chosen: as a day, a month, a year, or a time to the second. */
export function chosenForm(definition: FieldDefinition) {
  const time = 'YYYY-MM-DD HH:mm:ss'
  const forms: Record<string, string> =
    fieldKind(definition) === 'date' ? { 2: 'YYYY-MM', 3: 'YYYY', 4: time } : { 2: 'YYYY-MM', 3: time }
  return forms[String(definition.dateType)] ?? 'YYYY-MM-DD'
}

/** From when to when dates are offered; ranges have no limits. A code that means nothing stands for today. */
export function offeredDates(definition: FieldDefinition) {
  const { isBegin, beginRange, isEnd, endRange } = definition
  const unit = unitOf(definition)
  const limitOf = (isOn: FieldDefinition['isEnd'], bound: FieldDefinition['endRange']) =>
    fieldKind(definition) === 'date' && isSet(isOn)
      ? ((bound && dateOf(bound, definition)) ?? dayjs())
      : undefined
  const first = limitOf(isBegin, beginRange)?.startOf(unit) ?? dayjs('1970-01-01')
  const last = limitOf(isEnd, endRange)?.endOf(unit) ?? dayjs().add(99, 'year').endOf('year')
  const write = (time: Dayjs) => time.format('YYYY-MM-DD HH:mm:ss')
  return { minDate: write(first), maxDate: write(last) }
}

/** Whether a field may hold a date: between its limits, and on one of its weekdays. */
export function isAllowed(value: unknown, definition: FieldDefinition) {
  const date = readTime(value, definition)
  if (!date) return false
  const { isShowWeek, weekList, isBegin, beginRange, isEnd, endRange } = definition
  const unit = unitOf(definition)
  const isWeekday = (day: Id) => isSame(day, date.day() || 7)
  if (unit === 'day' && isSet(isShowWeek) && weekList?.length && !weekList.some(isWeekday)) return false

  /** A limit counts whole, say a last day until its end, or the minute that it names. */
  function limitOf(range: DateBound, edge: 'startOf' | 'endOf') {
    const limit = dateOf(range, definition)
    return limit?.[edge](/\d:\d/.test(String(range.value)) ? 'minute' : unit)
  }
  const begin = isSet(isBegin) && beginRange && limitOf(beginRange, 'startOf')
  const end = isSet(isEnd) && endRange && limitOf(endRange, 'endOf')
  return !(begin && date.isBefore(begin)) && !(end && date.isAfter(end))
}
