/*
 * Tables of cases pin down when two values mean the same, how merge joins the changes of two
 * people, and how hasArrived recognises a save in the stored record. A merge case gives one record
 * in three versions, what the user began with, what he has now and what is stored, then the value
 * and the clashes that must come out. Some later tests also pass groups of fields or row keys.
 */
import { expect, test } from 'vitest'
import { isAlike } from './alike'
import { hasArrived, merge } from './merge'

test.each<[a: unknown, b: unknown, alike: boolean]>([
  ['12.50', 12.5, true],
  ['8.00', 8, true],
  ['2026/12/20', '2026.12.20', true],
  ['2026-12-20', '2026年12月20日', true],
  ['2026-12-20 00:00:00', '2026-12-20', true],
  [null, '', true],
  ['一号冷库 ', '一号冷库', true],
  ['01', '1', false],
  ['100', '10', false],
  ['08:00:00', '08:00', true],
  ['2026-12-20 08:00:00', '2026-12-20', false],
  ['9007199254740993', '9007199254740992', false],
  [0, '', false],
])('%s and %s mean the same: %s', (a, b, alike) => {
  // The pair is wrapped in a list inside a record, so the rule has to hold for nested values, too.
  expect(isAlike({ rows: [a] }, { rows: [b] })).toBe(alike)
})

type Case = [what: string, before: object, mine: object, now: object, value: object, clashes?: string[]]

const a = { id: 1, name: 'a' }
const b = { id: 2, name: 'b' }
const c = { id: 3, name: 'c' }

// A clash about a whole row bears the name of its list. If a row was changed here and deleted
// elsewhere, the user's copy differs from the old one, so joinRows reports l and keeps his row. In
// the opposite case it reports l as well, but the row stays deleted.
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
  ['a value that both have taken out', { l: ['a'] }, { l: ['b'] }, { l: [] }, { l: ['b'] }],
  [
    'rows without ids that others changed, too',
    { l: [{ t: 1 }] },
    { l: [{ t: 2 }] },
    { l: [{ t: 3 }] },
    { l: [{ t: 2 }] },
    ['l'],
  ],
  [
    'rows without ids',
    { l: [{ t: 1, n: 5 }] },
    { l: [{ t: 2, n: '5' }] },
    { l: [{ t: 1, n: 5 }] },
    { l: [{ t: 2, n: '5' }] },
  ],
  [
    'rows without ids that two people have only added',
    { l: ['old'] },
    { l: ['old', 'mine'] },
    { l: ['old', 'theirs'] },
    { l: ['old', 'mine', 'theirs'] },
  ],
])('%s', (_, before, mine, now, value, clashes = []) => {
  // Without row keys, pairRows has to find an id field by itself or fall back on the content of
  // the rows.
  const joined = merge<object>(before, mine, now)
  expect([joined.value, joined.clashes.map(({ name }) => name)]).toEqual([value, clashes])
})

test('fields that stand together go out as one of the two people has entered them', () => {
  const before = { isSample: 1, foodMeal: [1], name: 'a' }
  const join = (mine: object, now: object) =>
    merge<object>(before, { ...before, ...mine }, { ...before, ...now }, {}, [['isSample', 'foodMeal']])
  const none = { isSample: 0, foodMeal: [] }
  expect(join(none, { name: 'b' })).toEqual({ value: { ...none, name: 'b' }, clashes: [] })
  expect(join({ name: 'b' }, none)).toEqual({ value: { ...none, name: 'b' }, clashes: [] })
  // Field by field, foodMeal would lose 1 and gain the colleague's 3, which leaves [3] beside an
  // isSample of 0. The group puts the user's empty list back and reports the colleague's.
  expect(join(none, { foodMeal: [1, 3] })).toEqual({
    value: { ...none, name: 'a' },
    clashes: [{ name: 'foodMeal', now: [1, 3] }],
  })
  expect(join({ foodMeal: [1, 3] }, none).clashes).toHaveLength(2)
})

test.each<[what: string, mine: object, now: object, value: object, clashes?: object[]]>([
  [
    'another person',
    { cook: '王五', cookPhone: '3' },
    { guard: '赵六' },
    { cook: '王五', cookPhone: '3', guard: '赵六' },
  ],
  ['the same in the same way', { cook: '王五' }, { cook: '王五' }, { cook: '王五' }],
  [
    'the phone of somebody who is renamed here',
    { cook: '王五' },
    { cookPhone: '4' },
    { cook: '王五' },
    [{ name: 'cookPhone', now: '4' }],
  ],
  [
    'two people, one of whom is also changed here',
    { guardPhone: '5' },
    { cook: '王五', guard: '赵六' },
    { cook: '王五', guardPhone: '5' },
    [{ name: 'guard', now: '赵六' }],
  ],
])(
  'nobody gets somebody else’s phone when a colleague has changed %s',
  (_, mine, now, value, clashes = []) => {
    const before = { cook: '张三', cookPhone: '1', guard: '李四', guardPhone: '2' }
    // Name and phone count as one value. If the name is changed here and the phone elsewhere, the
    // user's pair goes out whole with phone '1', and the stored '4' is reported.
    const people = [
      ['cook', 'cookPhone'],
      ['guard', 'guardPhone'],
    ]
    expect(merge<object>(before, { ...before, ...mine }, { ...before, ...now }, {}, people)).toEqual({
      value: { ...before, ...value },
      clashes,
    })
  },
)

test('entries that say different things under the same name are kept apart', () => {
  // All four share one type. As soon as one list holds two of them, pairRows keys the rows by
  // content and pairs those left over by their type.
  const [one, two, three, four] = ['1', '2', '3', '4'].map((text) => ({ type: 'a', text }))
  const join = (before: object[], mine: object[], now: object[]) =>
    merge<object>({ l: before }, { l: mine }, { l: now }, { l: 'type' })
  expect(join([one], [one, two], [one, three])).toEqual({ value: { l: [one, two, three] }, clashes: [] })
  expect(join([one, two], [one], [two])).toEqual({ value: { l: [] }, clashes: [] })
  expect(join([one, two], [two], [one, two, three])).toEqual({ value: { l: [two, three] }, clashes: [] })
  // Neither list has the old text '2' any more, so '3' and '4' both take its key and are joined as
  // one row. The user's '3' wins, and the clash names the row by its place in his list.
  expect(join([one, two], [one, three], [one, four])).toEqual({
    value: { l: [one, three] },
    clashes: [{ name: 'l.1.text', now: '4' }],
  })
  // No list has more than one entry here, so the type does serve as the key: one entry, deleted
  // here and changed there, is a clash.
  expect(join([one], [], [two]).clashes).toHaveLength(1)
})

test('a colleague’s new row stays beside one that differs only in what tells them apart', () => {
  const [mine, theirs] = [1, 2].map((staffId) => ({ staffId, cost: 5 }))
  expect(merge<object>({ l: [] }, { l: [mine] }, { l: [theirs] })).toEqual({
    value: { l: [mine, theirs] },
    clashes: [],
  })
})

test('what was typed goes out as it was typed; signs alone are nobody’s change', () => {
  // The user's '5' says the same as the old 5 and counts as left alone, so the stored '5.0' is
  // kept. The step from '1.1' to '1.10' does count.
  expect(merge<object>({ name: '1.1', n: 5 }, { name: '1.10', n: '5' }, { name: '1.1', n: '5.0' })).toEqual({
    value: { name: '1.10', n: '5.0' },
    clashes: [],
  })
})

test.each<[what: string, now: object, arrived: boolean]>([
  ['all of it', { name: '1.10', n: 12.5, l: [a, { id: 9, name: 'new', at: 1 }] }, true],
  ['with a colleague’s change', { name: '1.10', n: 12.5, x: 2, l: [{ id: 9, name: 'new' }, b, a] }, true],
  ['only in other signs', { name: '1.1', n: 12.5, l: [a, { id: 9, name: 'new' }] }, false],
  ['without the new row', { name: '1.10', n: 12.5, l: [a, b] }, false],
  ['with the deleted row', { name: '1.10', n: 12.5, l: [a, c, { id: 9, name: 'new' }] }, false],
])('a save is there %s: %s', (_, now, arrived) => {
  // The save renames, sets n, deletes c and adds a row. The stored row 9 is taken for the sent row
  // 70, because holds skips the id. Row b and the field x tell nothing about this save.
  const before = { name: '1.1', n: 3, l: [a, c] }
  // The new row was copied from another one.
  expect(hasArrived(before, { name: '1.10', n: '12.50', l: [a, { id: 70, name: 'new' }] }, now)).toBe(arrived)
})

type KeyedCase = [what: string, key: string, before: object[], mine: object[], now: object[], value: object[]]
// With type as the key, the user's 'a' isn't paired with the colleague's 'c', though both have the
// id 1. In the last case no row has a regionId, so the place is the key, and the figure that the
// user left at 5 becomes the stored 6.
test.each<KeyedCase>([
  [
    'a colleague’s finding stays beside mine',
    'topicId',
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
    'type',
    [{ type: 'a', cost: 1 }, { type: 'b' }],
    [{ type: 'a', cost: 2, id: 1 }],
    [{ type: 'a', cost: 1 }, { type: 'b' }, { type: 'c', id: 1 }],
    [
      { type: 'a', cost: 2, id: 1 },
      { type: 'c', id: 1 },
    ],
  ],
  [
    'a row that waited and has got its id by now',
    'type',
    [{ type: 'a', n: 1 }],
    [{ type: 'a', n: 2 }],
    [{ type: 'a', n: 1, id: 7 }, { type: 'b' }],
    [{ type: 'a', n: 2, id: 7 }, { type: 'b' }],
  ],
  [
    'rows that lack even that keep their places, while their figures change by themselves',
    'regionId',
    [
      { name: 'a', people: 5 },
      { name: 'b', people: 5 },
    ],
    [
      { name: 'mine', people: 5 },
      { name: 'b', people: 5 },
    ],
    [
      { name: 'a', people: 6 },
      { name: 'theirs', people: 7 },
    ],
    [
      { name: 'mine', people: 6 },
      { name: 'theirs', people: 7 },
    ],
  ],
])('%s', (_, key, before, mine, now, value) => {
  expect(merge<object>({ l: before }, { l: mine }, { l: now }, { l: key })).toEqual({
    value: { l: value },
    clashes: [],
  })
})

test('two people who have put the same rows into another order are asked; a period stays a period', () => {
  // Rows 1, 2, 3 became 2, 1, 3 here and 1, 3, 2 there: both orders differ from the old one and
  // from each other.
  expect(merge({ l: [a, b, c] }, { l: [b, a, c] }, { l: [a, c, b] }).clashes).toMatchObject([{ name: 'l' }])
  expect(merge({ l: [a, b] }, { l: [a, b, c] }, { l: [b, a] })).toEqual({
    value: { l: [b, a, c] },
    clashes: [],
  })
  const [before, mine, now] = ['01', '02', '03'].map((day) => ({
    days: [`2026-12-${day}`, `2026-12-1${day[1]}`],
  }))
  // A list of two days is joined as one value. Row by row, the new days of both people would be
  // kept, four in all.
  expect(merge(before, mine, now)).toEqual({ value: mine, clashes: [{ name: 'days', now: now.days }] })
})
