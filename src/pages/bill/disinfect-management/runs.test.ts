/*
 * Fixes the beginning on 31 December, so that a few hours already turn the day, month and year.
 */
import { expect, test } from 'vitest'
import { endText } from './runs'

test.each([
  ['2026-12-31 21:30:00', '21:30'],
  ['2027-01-01 00:10:00', '次日 00:10'],
  ['2027-01-02 06:00:00', '01月02日 06:00'],
  ['', ''],
])('what began on New Year’s Eve and ended at %o reads %o', (updateTime, text) =>
  expect(endText({ id: 1, eventTime: '2026-12-31 21:00:00', updateTime })).toBe(text),
)
