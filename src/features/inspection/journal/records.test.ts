/*
 * Checks how journal times are worded in lists and in searches, when a journal counts as reviewed,
 * and which journal follows another. The clock is held at 15:00 on 20 March 2027, because "今天" and
 * a left-out year depend on the current date.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { dayAndTime, idAfter, isReviewed, momentOf, readIds, spokenMoment } from './records'

beforeEach(() => void vi.useFakeTimers({ now: new Date(2027, 2, 20, 15) }))
afterEach(() => void vi.useRealTimers())

test.each([
  ['2027-03-20 09:05:07', '今天 09:05:07', '今天09:05'],
  ['2027-03-12 15:14:00', '2027-03-12 15:14:00', '3月12日 15:14'],
  ['2026-03-20 09:05:07', '2026-03-20 09:05:07', '2026年3月20日 09:05'],
  [undefined, '--', ''],
])('%s reads "%s" in lists and "%s" in a search', (time, listed, found) => {
  expect(momentOf(time)).toBe(listed)
  expect(spokenMoment(time)).toBe(found)
})

test('where today has no name it is a day like others', () => {
  expect(dayAndTime('2027-03-20 09:05:07')).toBe('3月20日 09:05')
})

test.each([
  [{ needVerify: 1 }, false],
  [{ needVerify: 1, verifyStatus: 0 }, false],
  [{ needVerify: '1', verifyStatus: '2' }, true],
  [{ needVerify: 0, verifyStatus: 1 }, false],
])('%o: reviewed is %s', (journal, reviewed) => {
  expect(isReviewed({ logRecordId: 1, ...journal })).toBe(reviewed)
})

test('journals follow one another as the list showed them', () => {
  const ids = readIds('[7,"5",3]')
  // Ids are compared as text, so '7' finds the number 7 at index 0, and its successor '5' keeps
  // its own type. For 99 the search gives -1, and -1 + 1 picks the first id.
  expect([idAfter(ids, '7'), idAfter(ids, 5), idAfter(ids, 3), idAfter(ids, 99)]).toEqual([
    '5',
    3,
    undefined,
    7,
  ])
  for (const none of [undefined, '', '{"a":1}', '[1']) expect(idAfter(readIds(none), 7)).toBeUndefined()
})
