/*
 * Checks how times from the back end are read and rewritten, and how rows are gathered under days
 * and months. Tables send many spellings of the same moment through one expectation, while the
 * tests that depend on today set a fake clock first and give the real one back at their end.
 */
import { expect, test, vi } from 'vitest'
import { computed } from 'vue'
import {
  followDays,
  groupByDay,
  groupByMonth,
  lastDays,
  nameOfDay,
  plainDay,
  timeformat,
  today,
  writeDay,
} from './dates'

test.each([
  ['2027年01月05日', '1月5日'],
  ['2027-01-05', '1月5日'],
  ['2027.1.5', '1月5日'],
  ['2027/01/05 08:30:00', '1月5日'],
  ['', ''],
  [undefined, ''],
  [new Date(2027, 0, 5, 8, 30).getTime(), '1月5日'],
  [String(new Date(2027, 0, 5, 8, 30).getTime()), '1月5日'],
  ['0000-00-00 00:00:00', ''],
])('the day %s reads %s', (text, expected) => {
  expect(writeDay(text, 'M月D日')).toBe(expected)
  // An expected empty text passes through the && unchanged, so "0000-00-00" has to be empty here
  // too.
  expect(plainDay(text)).toBe(expected && '2027-01-05')
})

// Neither text begins with a four-digit year, so readDay finds no day in it.
test.each(['长期', '01-05'])('%s is no day, and stays what it is', (text) => {
  expect(writeDay(text, 'YYYY.MM.DD')).toBe(text)
  expect(plainDay(text)).toBe('')
})

// A space is put in after the day, so "2027年01月05日08:30" is parsed as "2027-01-05 08:30".
test.each([
  ['2027-01-05 08:30:00', '01-05 08:30'],
  ['2027年1月5日 08:30:00', '01-05 08:30'],
  ['2027年01月05日08:30', '01-05 08:30'],
  ['2027.01.05 08:30:00', '01-05 08:30'],
  ['2027.1.5', '01-05 00:00'],
  [new Date(2027, 0, 5, 8, 30).getTime(), '01-05 08:30'],
  [String(new Date(2027, 0, 5, 8, 30).getTime()), '01-05 08:30'],
  ['', ''],
  [null, ''],
])('the time %s reads %s', (time, expected) => {
  expect(timeformat(time, 'MM-DD HH:mm')).toBe(expected)
})

test('today is the last of the last seven days', () => {
  vi.useFakeTimers({ now: new Date(2027, 2, 5, 0, 10) })
  expect(lastDays(7)).toEqual({ startDate: '2027.02.27', endDate: '2027.03.05' })
  expect(['2027.03.05', '2027-03-04', '2027-03-03', '2027-03-07'].map(nameOfDay)).toEqual([
    '今天',
    '昨天',
    '星期三',
    '星期日',
  ])
  vi.useRealTimers()
})

test('what is computed from today follows a new day', () => {
  vi.useFakeTimers({ now: new Date(2027, 2, 5, 23, 59, 50) })
  followDays()
  const week = computed(() => lastDays(7))
  const limit = computed(() => today())
  // This first reading makes both keep their result. Twelve seconds later it is 00:00:02, and they
  // compute anew only because the interval has changed the day they read.
  expect([week.value.endDate, limit.value]).toEqual(['2027.03.05', '2027-03-05'])
  vi.advanceTimersByTime(12_000)
  expect([week.value.endDate, limit.value]).toEqual(['2027.03.06', '2027-03-06'])
  vi.useRealTimers()
})

test('rows stand under their days, all of them or neighbours only, and days under their months', () => {
  const rows = ['2027-03-02 08:00:00', '2027.03.01', '2027-03-02 07:00:00', '2027-02-28'].map((time) => ({
    time,
  }))
  const timeOf = (row: { time: string }) => row.time
  const [a, b, c, d] = rows
  expect(groupByDay(rows, timeOf)).toEqual([
    { key: '2027-03-02', rows: [a, c] },
    { key: '2027-03-01', rows: [b] },
    { key: '2027-02-28', rows: [d] },
  ])
  expect(groupByDay(rows, timeOf, true).map(({ rows }) => rows)).toEqual([[a], [b], [c], [d]])
  // The 3 counts groups of days, not rows: March 2, March 1 and March 2 again.
  expect(groupByMonth(rows, timeOf, true).map(({ key, rows }) => [key, rows.length])).toEqual([
    ['2027-03', 3],
    ['2027-02', 1],
  ])
})
