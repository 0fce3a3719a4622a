import { expect, test } from 'vitest'
import { merge, sentWith } from './merge'

type Case = [what: string, before: object, mine: object, now: object, value: object, clash?: boolean]

const a = { id: 1, name: 'a' }
const b = { id: 2, name: 'b' }
const c = { id: 3, name: 'c' }

test.each<Case>([
  ['what others changed stays', { x: 1, y: 1 }, { x: 1, y: 2 }, { x: 5, y: 1 }, { x: 5, y: 2 }],
  ['both changed one field', { x: 1 }, { x: 2 }, { x: 3 }, { x: 2 }, true],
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
    true,
  ],
  [
    'a row deleted here, changed elsewhere',
    { l: [a, b] },
    { l: [a] },
    { l: [a, { ...b, name: 'x' }] },
    { l: [a] },
    true,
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
    true,
  ],
  [
    'rows without ids',
    { l: [{ t: 1, n: 5 }] },
    { l: [{ t: 2, n: '5' }] },
    { l: [{ t: 1, n: 5 }] },
    { l: [{ t: 2, n: 5 }] },
  ],
])('%s', (_, before, mine, now, value, clash = false) => {
  expect(merge<object>(before, mine, now)).toEqual({ value, clash })
})

test('new rows of a save that arrived unanswered get their ids, whatever was typed since; equal ones stay two', () => {
  const before = { l: [a] }
  // One of them still has the id of the row that it was copied from.
  const form = { l: [a, { name: 'new' }, { id: 70, name: 'new' }] }
  const sent = sentWith(form, form)
  form.l[2].name = 'edited'
  const now = { l: [a, { id: 8, name: 'new' }, { id: 9, name: 'new' }] }
  const value = { l: [a, { id: 8, name: 'new' }, { id: 9, name: 'edited' }] }
  expect(merge(before, form, now, sent)).toEqual({ value, clash: false })
  // It didn't arrive, and a colleague has added a row.
  expect(merge(before, form, { l: [a, b] }, sent).clash).toBe(true)
})

test('what the user himself has saved without an answer is no change of somebody else', () => {
  const form = { x: 2, l: [{ ...a, name: 'x' }] }
  const sent = sentWith(form, form)
  const now = structuredClone(form)
  Object.assign(form, { x: 3 })
  form.l[0].name = 'y'
  expect(merge({ x: 1, l: [a] }, form, now, sent)).toEqual({
    value: { x: 3, l: [{ id: 1, name: 'y' }] },
    clash: false,
  })
  expect(merge({ x: 1, l: [a] }, form, { ...now, x: 5 }, sent).clash).toBe(true)
})
