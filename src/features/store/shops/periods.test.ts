/*
 * Checks which periods of a day conflict and which picked times are refused, including those that
 * run past midnight.
 */
import { expect, test } from 'vitest'
import { faultOfPick, haveConflict } from './periods'

// Periods in the same hour conflict even with a gap: 08:00 lies in the hour in which 08:30-08:50
// ends, and its minute 00 is before 50.
test.each([
  ['touching', ['07:00-09:00', '09:00-11:00'], false],
  ['a later end in the same hour', ['07:00-09:30', '09:00-11:00'], true],
  ['one after the other in the same hour', ['08:00-08:20', '08:30-08:50'], true],
  ['one within the other', ['07:00-12:00', '09:00-10:00'], true],
  ['the same end', ['07:10-07:50', '07:20-07:50'], true],
  ['past midnight into breakfast', ['00:30-02:00', '-', '', '22:00-01:30'], true],
  ['past midnight', ['06:00-08:00', '-', '17:00-19:00', '22:00-01:30'], false],
  ['a single one', ['06:00-08:00', '-'], false],
])('periods: %s', (_, periods, conflict) => expect(haveConflict(periods)).toBe(conflict))

// The flags are `end` and `overnight`. Overnight, 22:00-01:30 passes because noon lies between the
// hours; 21:00 is on the same side as 22:00.
test.each([
  ['09:00-09:00', false, false, undefined],
  ['09:01-09:00', false, false, '开始时间需要小于结束时间'],
  ['22:00-01:30', true, true, undefined],
  ['22:00-21:00', true, true, '结束时间需要大于开始时间'],
  ['22:00-01:30', true, false, '结束时间需要大于开始时间'],
])('a time is picked: %s', (period, end, overnight, fault) =>
  expect(faultOfPick(period, end, overnight)).toBe(fault),
)
