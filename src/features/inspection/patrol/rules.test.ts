/*
 * Checks the wording of a patrol's kind, duration and score, the day in which remarks may change,
 * and the choice of files and covers for a remark. Codes come as numbers or as text and must give
 * the same result.
 */
import dayjs from 'dayjs'
import { afterEach, expect, test, vi } from 'vitest'
import { coverOf } from '@/ui/media/media'
import { durationText, patrolKind, remarkFiles, remarksExpired, scoreText } from './rules'

afterEach(() => vi.useRealTimers())

test.each([
  [10, 1, '督导巡店'],
  ['10', '3', '任务巡店'],
  [10, 4, ''],
  [20, 1, '视频巡检'],
  [20, 2, '视频自检'],
  [20, 3, ''],
])('a patrol of way %s and type %s is called "%s"', (checkWay, checkType, text) => {
  expect(patrolKind({ checkWay, checkType })).toBe(text)
})

// Hours are turned into minutes: 1 * 60 + 23 gives 83:45. Text without a seconds part, such as
// '0', is shown as it came.
test.each([
  ['00:05:07', '05:07'],
  ['01:23:45', '83:45'],
  ['12:00:30', '720:30'],
  ['00:00:00', '00:00'],
  ['', '-'],
  [undefined, '-'],
  ['0', '0'],
])('a video patrol of %s took %s', (time, text) => {
  expect(durationText(time)).toBe(text)
})

test.each([
  [85, '85.0'],
  [0, '0'],
  [undefined, '0'],
])('a score of %s reads %s', (score, text) => {
  expect(scoreText(score)).toBe(text)
})

test.each([
  [23, false],
  [24, true],
  [25, true],
])('%i hours after the patrol the time for remarks is over: %s', (hours, over) => {
  // The clock must stand still, because the case of exactly 24 hours compares two equal moments;
  // that isn't "after", so the time is over.
  vi.useFakeTimers({ now: new Date('2027-01-02T08:00:00') })
  const gradeEndTime = dayjs().subtract(hours, 'hour').format('YYYY-MM-DD HH:mm:ss')
  expect(remarksExpired({ gradeEndTime })).toBe(over)
})

test('a remark shows its photos, or their thumbnails where there is nothing else; one picture stands for videos', () => {
  expect(remarkFiles({ remarksImgs: '/a.jpeg,/b c.mp4', remarksThumbs: '/a_thumb.jpeg' })).toEqual([
    '/a.jpeg',
    '/b c.mp4',
  ])
  expect(remarkFiles({ remarksImgs: '', remarksThumbs: '/a_thumb.jpeg' })).toEqual(['/a_thumb.jpeg'])
  expect(coverOf('/b c.mp4')).toBe(import.meta.env.VITE_VIDEO_PICTURE)
  expect(coverOf('https://example.com/a.jpeg')).toBe('https://example.com/a.jpeg')
})
