/*
 * Checks which span of dates a field offers and in which form its values are chosen and written.
 * The clock stands still at noon on 31 March 2027 in each test, because bounds given as codes
 * count from today.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { chosenForm, offeredDates, writeTime } from './dates'

beforeEach(() => void vi.useFakeTimers({ now: new Date(2027, 2, 31, 12) }))
afterEach(() => void vi.useRealTimers())

/**
 * With type 1 the value is a code that is added to today; with any other type, as in `fixed`, it
 * is read as a date.
 */
const code = (value: string) => ({ type: '1', value })
const fixed = (value: string) => ({ type: '2', value })

// Code 7 adds 30 days to 31 March and ends on 30 April. Code 9 has no step, and code 4 has none
// for years, so both fall back to today, widened to the whole day or year.
test.each([
  ['1', undefined, undefined, '1970-01-01 00:00:00', '2126-12-31 23:59:59'],
  ['1', code('2'), code('3'), '2027-03-30 00:00:00', '2027-04-01 23:59:59'],
  ['4', code('1'), code('9'), '2027-03-31 00:00:00', '2027-03-31 23:59:59'],
  ['1', fixed('2026-05-04'), code('7'), '2026-05-04 00:00:00', '2027-04-30 23:59:59'],
  // The month before has no 31st, and neither has the next one.
  ['2', code('2'), code('3'), '2027-02-01 00:00:00', '2027-04-30 23:59:59'],
  ['3', code('2'), code('4'), '2026-01-01 00:00:00', '2027-12-31 23:59:59'],
])('a date of type %s between %o and %o', (dateType, beginRange, endRange, minDate, maxDate) => {
  const limits = { isBegin: !!beginRange, beginRange, isEnd: !!endRange, endRange }
  expect(offeredDates({ id: 5, dateType, ...limits })).toEqual({ minDate, maxDate })
})

// "08:30" doesn't match the full form of type 4, so it is read by the field's own `dateFormat`,
// which also writes it.
test.each([
  ['2', undefined, '2027-01', '2027-01'],
  ['4', undefined, '2027-01-05 08:30:00', '2027-01-05 08:30:00'],
  ['2', 'YYYYMM', '202611', '202611'],
  ['4', 'HH:mm', '08:30', '08:30'],
])('a date of type %s in the form %s', (dateType, dateFormat, value, shown) => {
  expect(writeTime(value, { id: 5, dateType, dateFormat })).toBe(shown)
})

test('the third type of a date is a year, of a range a time', () => {
  expect(chosenForm({ id: 5, dateType: '3' })).toBe('YYYY')
  expect(chosenForm({ id: 6, dateType: 3 })).toBe('YYYY-MM-DD HH:mm:ss')
})
