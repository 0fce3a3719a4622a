/*
 * Checks how a visit's ends, chosen without a year, get one, and when an end counts as lying
 * before its start. The year depends on today's date, so each case first sets the clock to 9:00 on
 * its own day.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { isBackwards, withYear } from './rules'

// Without this, the faked clock would stay in place for later tests.
afterEach(() => void vi.useRealTimers())

// On 2027-08-15 the limit is 2027-02-15 09:00. A visit that ended on 02-14 lies before it and
// moves to 2028, while one that ended on 06-30 stays in 2027.
test.each([
  ['2027-01-03', '01-03 08:00', '03-05 18:00', '2027-01-03 08:00:00', '2027-03-05 18:00:00'],
  ['2027-01-03', '10-05 08:00', '12-31 18:00', '2027-10-05 08:00:00', '2027-12-31 18:00:00'],
  ['2027-08-15', '08-15 08:00', '08-15 08:00', '2027-08-15 08:00:00', '2027-08-15 08:00:00'],
  ['2027-08-15', '06-01 08:00', '06-30 18:00', '2027-06-01 08:00:00', '2027-06-30 18:00:00'],
  ['2027-08-15', '02-01 08:00', '02-14 18:00', '2028-02-01 08:00:00', '2028-02-14 18:00:00'],
  ['2027-12-30', '12-30 08:00', '12-31 18:00', '2027-12-30 08:00:00', '2027-12-31 18:00:00'],
  ['2027-12-30', '01-05 08:00', '01-06 18:00', '2028-01-05 08:00:00', '2028-01-06 18:00:00'],
  // Next year has no such day.
  ['2028-12-30', '02-29 08:00', '02-29 18:00', '2029-03-01 08:00:00', '2029-03-01 18:00:00'],
])('on %s a visit from %s to %s goes from %s to %s', (now, start, stop, accessStartTime, accessStopTime) => {
  // A time without a zone is read as local time, as dayjs does with the visit's ends.
  vi.useFakeTimers({ now: new Date(`${now}T09:00:00`) })
  expect(isBackwards(start, stop)).toBe(false)
  expect(withYear(start, stop)).toEqual({ accessStartTime, accessStopTime })
})

// The ends are compared as text: '12-30 08:00' is greater than '01-02 18:00', so a visit over New
// Year is refused.
test.each([
  ['2027-01-03', '10-05 08:00', '03-05 18:00'],
  ['2027-08-15', '08-15 18:00', '08-15 08:00'],
  ['2027-12-30', '12-30 08:00', '01-02 18:00'],
])('on %s a visit from %s can’t end at %s', (now, start, stop) => {
  vi.useFakeTimers({ now: new Date(`${now}T09:00:00`) })
  expect(isBackwards(start, stop)).toBe(true)
})
