import { afterEach, expect, test, vi } from 'vitest'
import { withYear } from './rules'

afterEach(() => void vi.useRealTimers())

test.each([
  ['2026-12-30', '01-02 08:00', '01-02 18:00', 2027],
  ['2026-12-30', '12-30 08:00', '12-31 18:00', 2026],
  ['2026-11-30', '01-02 08:00', '01-02 18:00', 2026],
  ['2027-01-01', '01-02 08:00', '01-31 18:00', 2027],
])('on %s a visit from %s to %s is in %i', (now, start, stop, year) => {
  vi.useFakeTimers({ now: new Date(`${now}T09:00:00`) })
  expect(withYear(start, stop)).toEqual({
    accessStartTime: `${year}-${start}:00`,
    accessStopTime: `${year}-${stop}:00`,
  })
})
