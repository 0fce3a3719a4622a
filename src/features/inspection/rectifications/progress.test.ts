/*
 * Checks what drafts add to the records that the back end knows. One table of cases covers the
 * state and the finished count of a single record. The last test covers the list of records in
 * progress, which is built from the drafts alone.
 */
import { expect, test } from 'vitest'
import type { RectifyDraft } from './drafts'
import { progressOf, recordsBegun } from './progress'
import { openTable, openTopic } from './topics'

const topics = (count: number) =>
  Array.from({ length: count }, (_, i) => openTopic({ tableTopicId: i, tableTopicName: '' }))
/**
 * `answered` fills only rectifyList, which decides whether a draft counts as begun.
 */
const draft = (id: number, answered: number, info = {}): RectifyDraft => ({
  id,
  info: { rectifyRecordId: id, verifiedStatus: '00', ...info },
  tableList: [],
  rectifyList: topics(answered),
})
/** The store has taken back the only answer that the back end had counted. */
const takenBack = {
  ...draft(1, 0),
  tableList: [
    { ...openTable({ tableId: 1, tableName: '' }), children: [{ ...topics(1)[0], isCounted: true }] },
  ],
}

// The back end has counted 1: a new answer makes 2, a counted one taken back makes 0. A draft
// begun in "00" is ignored once the record is in "11", and the unknown "99" falls back to the
// first state.
test.each([
  ['answered on', '00', [draft(1, 1)], '整改中', 2],
  ['opened without an answer', '00', [draft(1, 0)], '待整改', 1],
  ['whose answer was taken back', '00', [takenBack], '待整改', 0],
  ['returned since it was answered', '11', [draft(1, 1)], '重新整改', 1],
  ['not begun', '11', [draft(2, 1)], '重新整改', 1],
  ['submitted', '10', [], '待审核', 1],
  ['in an unknown state', '99', [], '待整改', 1],
])('a record %s', (_, verifiedStatus, drafts, text, finished) => {
  const progress = progressOf({ rectifyRecordId: '1', verifiedStatus, finishedRectifiedCount: 1 }, drafts)
  expect([progress.state.text, progress.finished]).toEqual([text, finished])
})

test('records in progress are filtered by kind and by whole days, newest first', () => {
  // Draft 2 has its codes as text, so 20 and 1 must be added to 21, not joined to "201". Draft 4
  // has no answers and is never listed.
  const drafts = [
    draft(1, 1, { checkWay: 10, checkType: 1, checkTime: '2026-12-01 00:00:00' }),
    draft(2, 1, { checkWay: '20', checkType: '1', checkTime: '2026-12-31 23:59:59' }),
    draft(3, 1, { checkWay: 10, checkType: 1, checkTime: '2027-01-01 00:00:00' }),
    draft(4, 0, { checkWay: 10, checkType: 1, checkTime: '2026-12-15 12:00:00' }),
  ]
  const found = (filter: object) => recordsBegun(drafts, filter).map(({ rectifyRecordId }) => rectifyRecordId)
  expect(found({})).toEqual([3, 2, 1])
  expect(found({ checkType: 21 })).toEqual([2])
  expect(found({ beginTime: '2026.12.01', endTime: '2026.12.31' })).toEqual([2, 1])
})
