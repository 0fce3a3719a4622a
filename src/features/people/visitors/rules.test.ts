import { afterEach, expect, test, vi } from 'vitest'
import { isBackwards, withYear } from './rules'

afterEach(() => void vi.useRealTimers())

test.each([
  ['2026-12-30', '01-02 08:00', '01-02 18:00', 2027, 2027],
  ['2026-12-31', '01-01 08:00', '02-28 18:00', 2027, 2027],
  ['2026-12-31', '12-31 20:00', '01-01 06:00', 2026, 2027],
  ['2027-01-01', '12-31 20:00', '01-01 10:00', 2026, 2027],
  ['2026-12-30', '12-30 08:00', '12-31 18:00', 2026, 2026],
  ['2027-01-01', '01-02 08:00', '01-31 18:00', 2027, 2027],
  ['2027-01-02', '01-02 06:00', '01-02 08:30', 2027, 2027],
  ['2026-08-15', '09-15 08:00', '02-28 18:00', 2026, 2027],
])('on %s a visit from %s to %s goes from %i to %i', (now, start, stop, startYear, stopYear) => {
  vi.useFakeTimers({ now: new Date(`${now}T09:00:00`) })
  expect(isBackwards(start, stop)).toBe(false)
  expect(withYear(start, stop)).toEqual({
    accessStartTime: `${startYear}-${start}:00`,
    accessStopTime: `${stopYear}-${stop}:00`,
  })
})

test.each([
  ['08-05 18:00', '08-05 08:00'],
  ['08-04 10:00', '08-03 18:00'],
])('a visit from %s can’t end at %s', (start, stop) => {
  vi.useFakeTimers({ now: new Date('2026-08-04T09:00:00') })
  expect(isBackwards(start, stop)).toBe(true)
})
