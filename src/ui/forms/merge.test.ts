import { expect, test } from 'vitest'
import { isAlike } from './alike'
import { merge } from './merge'
import type { RowKeys } from './rows'
import { sentWith } from './sent'

test.each<[a: unknown, b: unknown, alike: boolean]>([
  ['12.50', 12.5, true],
  ['8.00', 8, true],
  ['2026/12/20', '2026.12.20', true],
  ['2026-12-20', '2026年12月20日', true],
  ['2026-12-20 00:00:00', '2026-12-20', true],
  [null, '', true],
  ['01', '1', false],
  ['100', '10', false],
  ['2026-12-20 08:00:00', '2026-12-20', false],
  ['9007199254740993', '9007199254740992', false],
  [0, '', false],
])('%s and %s mean the same: %s', (a, b, alike) => {
  expect(isAlike({ rows: [a] }, { rows: [b] })).toBe(alike)
})

type Case = [what: string, before: object, mine: object, now: object, value: object, clashes?: string[]]

const a = { id: 1, name: 'a' }
const b = { id: 2, name: 'b' }
const c = { id: 3, name: 'c' }

test.each<Case>([
  ['what others changed stays', { x: 1, y: 1 }, { x: 1, y: 2 }, { x: 5, y: 1 }, { x: 5, y: 2 }],
  ['both changed one field', { x: 1 }, { x: 2 }, { x: 3 }, { x: 2 }, ['x']],
  ['both wrote the same', { x: 1 }, { x: '2' }, { x: 2 }, { x: 2 }],
  [
    'a field made text of a number, and an empty one of nothing',
    { x: 1, y: null },
    { x: '1', y: '' },
    { x: 1, y: null },
    { x: 1, y: null },
  ],
  [
    'a new row stays beside another one',
    { l: [a] },
    { l: [a, { name: 'new' }] },
    { l: [a, b] },
    { l: [a, { name: 'new' }, b] },
  ],
  [
    'a deleted row stays away, others move up',
    { l: [a, b, c] },
    { l: [a, { ...c, name: 'x' }] },
    { l: [a, b, c] },
    { l: [a, { ...c, name: 'x' }] },
  ],
  [
    'a row that others deleted is gone',
    { l: [a, b, c], x: 1 },
    { l: [a, b, c], x: 2 },
    { l: [a, c], x: 1 },
    { l: [a, c], x: 2 },
  ],
  [
    'a row changed here, deleted elsewhere',
    { l: [a, b] },
    { l: [a, { ...b, name: 'x' }] },
    { l: [a] },
    { l: [a, { ...b, name: 'x' }] },
    ['l'],
  ],
  [
    'a row deleted here, changed elsewhere',
    { l: [a, b] },
    { l: [a] },
    { l: [a, { ...b, name: 'x' }] },
    { l: [a] },
    ['l'],
  ],
  [
    'rows in the order that others gave them',
    { l: [a, b] },
    { l: [a, { ...b, name: 'x' }] },
    { l: [b, a] },
    { l: [{ ...b, name: 'x' }, a] },
  ],
  [
    'picked values of two people',
    { l: ['a', 'b'] },
    { l: ['a', 'b', 'c'] },
    { l: ['b', 'd'] },
    { l: ['b', 'c', 'd'] },
  ],
  [
    'a waiting row that others have stored meanwhile',
    { l: [{ n: 1 }] },
    { l: [{ n: 2 }] },
    { l: [{ id: 7, n: 1 }] },
    { l: [{ id: 7, n: 1 }, { n: 2 }] },
  ],
  [
    'rows without ids that others changed, too',
    { l: [{ t: 1 }] },
    { l: [{ t: 2 }] },
    { l: [{ t: 1 }, { t: 3 }] },
    { l: [{ t: 2 }] },
    ['l'],
  ],
  [
    'rows without ids',
    { l: [{ t: 1, n: 5 }] },
    { l: [{ t: 2, n: '5' }] },
    { l: [{ t: 1, n: 5 }] },
    { l: [{ t: 2, n: 5 }] },
  ],
])('%s', (_, before, mine, now, value, clashes = []) => {
  const joined = merge<object>(before, mine, now)
  expect([joined.value, joined.clashes.map(({ name }) => name)]).toEqual([value, clashes])
})

test('new rows of a save that arrived unanswered get their ids, whatever was typed since; equal ones stay two', () => {
  const before = { l: [a] }
  // One of them still has the id of the row that it was copied from.
  const form = { l: [a, { name: 'new' }, { id: 70, name: 'new' }] }
  const sent = sentWith(form)
  form.l[2].name = 'edited'
  const now = { l: [a, { id: 8, name: 'new' }, { id: 9, name: 'new' }] }
  const value = { l: [a, { id: 8, name: 'new' }, { id: 9, name: 'edited' }] }
  expect(merge(before, form, now, {}, sent)).toEqual({ value, clashes: [] })
  // It didn't arrive, and a colleague has added a row.
  expect(merge(before, form, { l: [a, b] }, {}, sent).clashes[0].name).toBe('l')
})

test.each<[key: string, rowKeys: RowKeys]>([
  ['type', { l: ['type'] }],
  ['staffId', {}],
])('a new row that wasn’t stored stays beside a colleague’s that differs only in its %s', (key, rowKeys) => {
  const [mine, theirs] = [1, 2].map((value) => ({ [key]: value, cost: 5 }))
  const form = { l: [mine] }
  expect(merge<object>({ l: [] }, form, { l: [theirs] }, rowKeys, sentWith(form))).toEqual({
    value: { l: [mine, theirs] },
    clashes: [],
  })
})

test('what the user himself has saved without an answer is no change of somebody else', () => {
  const form = { x: 2, l: [{ ...a, name: 'x' }] }
  const sent = sentWith(form)
  const now = structuredClone(form)
  Object.assign(form, { x: 3 })
  form.l[0].name = 'y'
  expect(merge({ x: 1, l: [a] }, form, now, {}, sent)).toEqual({
    value: { x: 3, l: [{ id: 1, name: 'y' }] },
    clashes: [],
  })
  expect(merge({ x: 1, l: [a] }, form, { ...now, x: 5 }, {}, sent).clashes).toEqual([{ name: 'x', now: 5 }])
})

type KeyedCase = [
  what: string,
  keys: string[],
  before: object[],
  mine: object[],
  now: object[],
  value: object[],
]
test.each<KeyedCase>([
  [
    'a colleague’s finding stays beside mine',
    ['topicId'],
    [{ topicId: 1 }, { topicId: 2 }],
    [{ topicId: 1, status: 2 }, { topicId: 2 }],
    [{ topicId: 1 }, { topicId: 2, status: 1 }],
    [
      { topicId: 1, status: 2 },
      { topicId: 2, status: 1 },
    ],
  ],
  [
    'a row whose id is only its place isn’t doubled, and a deleted one doesn’t come back',
    ['type'],
    [{ type: 'a', cost: 1 }, { type: 'b' }],
    [{ type: 'a', cost: 2, id: 1 }],
    [{ type: 'a', cost: 1 }, { type: 'b' }, { type: 'c', id: 1 }],
    [
      { type: 'a', cost: 2, id: 1 },
      { type: 'c', id: 1 },
    ],
  ],
  [
    'entries that say different things under the same name all stay',
    ['type', 'text'],
    [{ type: 'a', text: '1' }],
    [
      { type: 'a', text: '1' },
      { type: 'a', text: '2' },
    ],
    [
      { type: 'a', text: '1' },
      { type: 'a', text: '3' },
    ],
    [
      { type: 'a', text: '1' },
      { type: 'a', text: '2' },
      { type: 'a', text: '3' },
    ],
  ],
  [
    'rows that only their places tell apart',
    [],
    [{ name: 'a' }, { name: 'b' }],
    [{ name: 'x' }, { name: 'b' }],
    [{ name: 'a' }, { name: 'y' }],
    [{ name: 'x' }, { name: 'y' }],
  ],
])('%s', (_, keys, before, mine, now, value) => {
  const rowKeys: RowKeys = { l: keys }
  expect(merge<object>({ l: before }, { l: mine }, { l: now }, rowKeys)).toEqual({
    value: { l: value },
    clashes: [],
  })
})

test('whoever describes the same named entry as a colleague is asked, and it doesn’t stay twice', () => {
  const [before, mine, now] = ['1', '2', '3'].map((text) => ({ l: [{ type: 'a', text }] }))
  expect(merge(before, mine, now, { l: ['type', 'text'] })).toEqual({
    value: mine,
    clashes: [{ name: 'l.0.text', now: '3' }],
  })
})

test('entries without any id that two people have only added all stay', () => {
  const [old, mine, theirs] = ['old', 'mine', 'theirs'].map((url) => ({ url }))
  expect(merge({ l: [old] }, { l: [old, mine] }, { l: [old, theirs] })).toEqual({
    value: { l: [old, theirs, mine] },
    clashes: [],
  })
})

test('two people who have put the same rows into another order are asked; a period stays a period', () => {
  expect(merge({ l: [a, b, c] }, { l: [b, a, c] }, { l: [a, c, b] }).clashes).toMatchObject([{ name: 'l' }])
  expect(merge({ l: [a, b] }, { l: [a, b, c] }, { l: [b, a] })).toEqual({
    value: { l: [b, a, c] },
    clashes: [],
  })
  const [before, mine, now] = ['01', '02', '03'].map((day) => ({
    days: [`2026-12-${day}`, `2026-12-1${day[1]}`],
  }))
  expect(merge(before, mine, now)).toEqual({ value: mine, clashes: [{ name: 'days', now: now.days }] })
})

test('whoever takes back what an unanswered save has stored has it taken back', () => {
  const before = { x: 1, l: [a], picked: [1, 2] }
  const form = { x: 2, l: [a, { name: 'new' }], picked: [1] }
  const sent = sentWith(form)
  const now = { x: 2, l: [a, { id: 8, name: 'new' }], picked: [1] }
  expect(merge<object>(before, structuredClone(before), now, {}, sent)).toEqual({
    value: before,
    clashes: [],
  })
})
