/*
 * Checks the quick periods at half past midnight on 1 March 2027, local time, so that each but
 * today's reaches back over the month's end.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { periodOf } from './periods'

afterEach(() => {
  vi.useRealTimers()
})

test.each([
  [1, '2027.03.01', '2027.03.01'],
  [2, '2027.02.28', '2027.02.28'],
  [3, '2027.02.23', '2027.03.01'],
  [4, '2027.01.31', '2027.03.01'],
])('period %i is from %s to %s', (dateType, startDate, endDate) => {
  vi.useFakeTimers({ now: new Date(2027, 2, 1, 0, 30) })
  expect(periodOf(dateType)).toEqual({ dateType, startDate, endDate })
})
