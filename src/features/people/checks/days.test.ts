/*
 * Checks the spans of month views and monthly reports against a clock that stands still. The
 * current month ends today, and a past one at its end or at the report's limit.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { fitsReport, monthSpan, reportSpan } from './days'

beforeEach(() => {
  // Months count from 0 here, so 4 is May.
  vi.useFakeTimers({ now: new Date(2027, 4, 18, 9, 30) })
})
afterEach(() => {
  vi.useRealTimers()
})

const span = (beginTime: string, endTime: string) => ({ beginTime, endTime })

test.each([
  ['2027.05.01', span('2027.05.01', '2027.05.18')],
  ['2027.02.01', span('2027.02.01', '2027.02.28')],
  // The same month of another year is over.
  ['2026.05.01', span('2026.05.01', '2026.05.31')],
])('the month view of %s', (day, expected) => {
  expect(monthSpan(day)).toEqual(expected)
})

// A past month's report ends 31 days after its first: from 1 February 2024, a leap year, that is 3
// March.
test.each([
  ['2027.05.11', span('2027.05.01', '2027.05.18')],
  ['2024.02.10', span('2024.02.01', '2024.03.03')],
  ['2027.04.30', span('2027.04.01', '2027.05.02')],
])('a monthly report opened for %s', (day, expected) => {
  expect(reportSpan(day)).toEqual(expected)
  expect(fitsReport(reportSpan(day))).toBe(true)
})

test.each([
  ['2024.01.01', '2024.01.01', true],
  ['2024.01.01', '2024.02.01', true],
  ['2024.01.01', '2024.02.02', false],
])('a report from %s to %s may be written: %s', (begin, end, allowed) => {
  expect(fitsReport(span(begin, end))).toBe(allowed)
})
