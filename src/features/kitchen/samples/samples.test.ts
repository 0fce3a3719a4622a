/*
 * Pins the rules behind the samples pages with tables of plain values: the meal of an hour, the
 * grouping by stall, the flaw of an entry and whether a dish choice has changed. Nothing is mocked
 * and no state is shared, so the tests can run in any order.
 */
import { expect, test } from 'vitest'
import type { SampleItem } from './api'
import { differs } from './dishes'
import { flawOf } from './entry'
import { mealByClock, mealName } from './meals'
import { byStall } from './stalls'

// The rows stand in pairs on both sides of a change of meal, such as 7 and 8. The last meal runs
// past midnight: 20 and 0 share a name.
test.each([
  [0, '夜宵'],
  [1, '早餐'],
  [7, '早餐'],
  [8, '午餐'],
  [13, '午餐'],
  [14, '晚餐'],
  [19, '晚餐'],
  [20, '夜宵'],
])('at %i o’clock the samples are those of %s', (hour, meal) => {
  expect(mealName(mealByClock(hour))).toBe(meal)
})

test('stalls stand in the order of their numbers, their dishes as they came', () => {
  // The index becomes the id, so the expected ids are positions in this list.
  const items = ['2', '10', '1', '2', null].map(
    (stallNo, itemId) => ({ stallNo, itemId }) as unknown as SampleItem,
  )
  const order = byStall(items).map(({ stallNo, items }) => [stallNo, items.map(({ itemId }) => itemId)])
  expect(order).toEqual([
    ['', [4]],
    ['1', [2]],
    ['2', [0, 3]],
    ['10', [1]],
  ])
})

const entry = {
  itemType: 1,
  itemTypeName: '大餐',
  mealType: 2,
  mealTypeName: '午餐',
  itemWeight: '125',
  itemName: '红烧肉',
  createBy: '陈慧',
  shopId: 1,
}
const incomplete = '您存在未填写完成的内容，暂无法提交'
const noNumber = '菜品克重必须是数字'

// The change is spread over a valid entry. A missing field outranks a bad weight, but an empty
// createBy isn't one.
test.each<[object, string | undefined]>([
  [{}, undefined],
  [{ itemWeight: '12.5' }, undefined],
  [{ itemWeight: '.5' }, undefined],
  [{ itemWeight: '0' }, undefined],
  [{ itemWeight: '12.' }, noNumber],
  [{ itemWeight: '-5' }, noNumber],
  [{ itemWeight: 'abc' }, noNumber],
  [{ itemWeight: 'abc', createBy: '' }, noNumber],
  [{ itemWeight: 'abc', itemType: undefined }, incomplete],
  [{ itemWeight: '' }, incomplete],
  [{ itemName: '' }, incomplete],
  [{ shopId: 0 }, incomplete],
])('an entry with %o is refused with %s', (change, flaw) => {
  expect(flawOf({ ...entry, ...change })).toBe(flaw)
})

// Order within a type and types without dishes make no difference.
test.each([
  ['nothing', [], [], false],
  ['an emptied type', [], [{ type: '热菜', data: [] }], false],
  ['another order', [{ type: '热菜', data: ['a', 'b'] }], [{ type: '热菜', data: ['b', 'a'] }], false],
  ['one more', [{ type: '热菜', data: ['a'] }], [{ type: '热菜', data: ['a', 'b'] }], true],
  ['one for another', [{ type: '热菜', data: ['a'] }], [{ type: '热菜', data: ['b'] }], true],
  ['another type', [{ type: '热菜', data: ['a'] }], [{ type: '汤羹', data: ['a'] }], true],
])('a dish choice that changed by %s', (_, before, now, changed) => {
  expect(differs(before, now)).toBe(changed)
})
