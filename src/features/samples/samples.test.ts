/*
 * Checks which meal an hour falls into, and how samples are grouped by stall.
 */
import { expect, test } from 'vitest'
import type { SampleItem } from './api'
import { mealByClock, mealName } from './meals'
import { byStall } from './stalls'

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
  // The index becomes the itemId, so the result shows input order; '10' after '2' rules out
  // sorting the numbers as text.
  const items = ['2', '10', '1', '2'].map((stallNo, itemId) => ({ stallNo, itemId }) as SampleItem)
  const order = byStall(items).map(({ stallNo, items }) => [stallNo, items.map(({ itemId }) => itemId)])
  expect(order).toEqual([
    ['1', [2]],
    ['2', [0, 3]],
    ['10', [1]],
  ])
})
