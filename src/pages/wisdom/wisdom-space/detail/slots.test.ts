/*
 * Checks that a full hour closes the slot before it, and that the end of today is written with
 * tomorrow's date.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { slotAt, slots, timesOf } from './slots'

afterEach(() => void vi.useRealTimers())

test.each([
  ['00:00', '00:00~02:00'],
  ['00:01', '00:00~02:00'],
  ['02:00', '00:00~02:00'],
  ['02:01', '02:00~04:00'],
  ['23:59', '22:00~24:00'],
])('%s belongs to %s', (time, text) => {
  // The 30 seconds don't count: 02:00:30 is still 120 minutes, and ceil(120 / 120) - 1 gives slot
  // 0.
  expect(slots[slotAt(new Date(`2027-03-05T${time}:30`))].text).toBe(text)
})

test('the last part of a day ends with the next one, and without a part the whole day is meant', () => {
  vi.useFakeTimers({ now: new Date('2027-02-28T15:00') })
  expect(timesOf(11)).toEqual({ beginTime: '2027-02-28 22:00', endTime: '2027-03-01 00:00' })
  expect(timesOf()).toEqual({ beginTime: '2027-02-28 00:00', endTime: '2027-03-01 00:00' })
})
