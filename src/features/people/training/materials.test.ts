/*
 * Checks which materials count as readable, how study records are grouped by day, and which
 * attachments open as a document or a picture. The helper below fills in the fields that a case
 * leaves out.
 */
import { expect, test } from 'vitest'
import type { StudyRecord } from './api'
import { byDay, fileKind, isDocument, isPicture, isReadable } from './materials'

/**
 * No delFlag by default: a material without one must count as current.
 */
const record = (fields: Partial<StudyRecord>): StudyRecord => ({
  meansId: 1,
  meansName: '资料',
  createTime: '2027-01-01 08:00:00',
  ...fields,
})

// Numbers also come as text: '0' attachments with some content is readable, while delFlag '2'
// outweighs both attachments and content.
test.each([
  [{ appendixNum: 1, delFlag: 0 }, true],
  [{ appendixNum: '0', meansContent: '<p>内容</p>', delFlag: '0' }, true],
  [{ appendixNum: 0, meansContent: '' }, false],
  [{ appendixNum: 2, meansContent: '内容', delFlag: '2' }, false],
])('a material is read if it holds something and isn’t deleted: %o', (fields, readable) => {
  expect(isReadable(record(fields))).toBe(readable)
})

test('a day that comes back on a later page joins its records', () => {
  const days = ['2027-01-02 09:00:00', '2027-01-01 10:00:00', '2027-01-02 08:00:00']
  // The index serves as meansId, so [0, 2] below means the first and third dates.
  const groups = byDay(days.map((createTime, meansId) => record({ meansId, createTime })))
  expect(groups.map(([day, records]) => [day, records.map(({ meansId }) => meansId)])).toEqual([
    ['2027年01月02日', [0, 2]],
    ['2027年01月01日', [1]],
  ])
})

test.each([
  ['洗手.jpeg', 'picture', false],
  ['制度.pdf', 'document', false],
  ['签到.xlsx', 'nothing', true],
  ['清单.doc', 'nothing', true],
  ['录音.mp3', 'nothing', false],
])('%s opens as %s', (fileName, opens, onlyComputer) => {
  const file = { fileName, path: '/a' }
  expect(isDocument(file) ? 'document' : isPicture(file) ? 'picture' : 'nothing').toBe(opens)
  // A kind without the flag gives undefined, which !! turns into false.
  expect(!!fileKind(file).onlyComputer).toBe(onlyComputer)
})
