import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { recordingWindow, stretchesOf, timeOfDay } from './recordings'

beforeEach(() => void vi.useFakeTimers({ now: new Date(2027, 0, 10, 14, 30, 5) }))
afterEach(() => void vi.useRealTimers())

test.each([
  ['from its own start', '2027-01-09 09:15:00', '2027-01-09 10:45:00', 9.25, 10.75],
  ['until midnight', '2027-01-09 22:00:00', '2027-01-10 00:00:00', 22, 24],
  ['past midnight', '2027-01-09 23:30:00', '2027-01-10 00:05:00', 23.5, 24],
  ['since the evening before', '2027-01-08 23:30:00', '2027-01-09 00:30:00', 0, 0.5],
  ['from midnight, begun the morning before', '2027-01-08 10:00:00', '2027-01-09 12:00:00', 0, 12],
  ['as nothing where it has no length', '2027-01-09 09:15:00', '2027-01-09 09:15:00', 9.25, 9.25],
  ['the whole day', '2027-01-09 00:00:00', '2027-01-10 00:00:00', 0, 24],
])('a recording is drawn %s', (_, startTime, endTime, from, to) => {
  expect(stretchesOf([{ startTime, endTime }], '2027-01-09')).toEqual([{ from, to }])
})

test.each([
  [0, '00:00:00'],
  [22522.5, '06:15:22'],
  [86400, '23:59:59'],
])('%d seconds after midnight it is %s', (seconds, time) => {
  expect(timeOfDay(seconds)).toBe(time)
})

test('an earlier day is played to its end, today until now', () => {
  expect(recordingWindow('2027-01-09', '08:30:00')).toEqual({
    startTime: '2027-01-09 08:30:00',
    stopTime: '2027-01-09 23:59:59',
  })
  const today = { startTime: '2027-01-10 00:00:00', stopTime: '2027-01-10 14:30:05' }
  expect(recordingWindow('2027-01-10')).toEqual(today)
  expect(recordingWindow('2027-01-10', '18:00:00')).toEqual(today)
})
