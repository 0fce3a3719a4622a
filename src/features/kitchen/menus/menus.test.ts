/*
 * Checks how menus are named, how dishes are read and how a draft is filled and changed, on plain
 * objects without any requests. Ids are deliberately mixed as text and numbers, since both occur
 * for the same stall or dish.
 */
import { expect, test } from 'vitest'
import type { Dish as LibraryDish } from '@/features/kitchen/dishes/api'
import type { Menu, MenuDish } from './api'
import { choicesOfMenu, fromLibrary, toggledDish, withChoices } from './draft'
import { openStalls, partsOf, titleOf } from './menus'

test('a menu without a title is called by its period', () => {
  const period = { submitPeriodStart: '2023-06-07 00:00:00', submitPeriodEnd: '2023-06-13' }
  // Only the start carries the year, and its time of day is dropped.
  expect(titleOf({ submitTitle: '', ...period } as Menu)).toBe('23年6月7日-6月13日菜单')
  expect(titleOf({ submitTitle: '第一周', ...period } as Menu)).toBe('第一周')
})

test('what a dish is made of is read from either field, and nothing from what is no list', () => {
  const parts = [{ rawType: '主料', rawDetail: '牛肉' }]
  const dish = { foodName: '牛肉面' }
  expect(partsOf({ ...dish, foodConstituteList: JSON.stringify(parts) })).toEqual(parts)
  // An empty list counts as missing, so the other field is read.
  expect(partsOf({ ...dish, foodConstituteList: [], foodConstituteDetail: JSON.stringify(parts) })).toEqual(
    parts,
  )
  expect(partsOf({ ...dish, foodConstituteList: parts })).toEqual(parts)
  for (const text of [null, '', '{}', '牛肉'])
    expect(partsOf({ ...dish, foodConstituteList: text })).toEqual([])
})

/**
 * The numbers are text and out of order, and the last stall is closed: sorting and filtering both
 * show.
 */
const stalls = [
  { stallId: 1, stallName: '面点', stallNo: '10', stallStatus: 1 },
  { stallId: 2, stallName: '轻食', stallNo: '2', stallStatus: 1 },
  { stallId: 3, stallName: '水果', stallNo: '1', stallStatus: 0 },
]

test('an earlier menu fills the stalls that are still there', () => {
  // The stall id "1" finds stall 1, because both make the same object key. Stall 9 isn't among the
  // stalls, so its dish is dropped.
  const dishes = [
    { foodId: 7, stallId: '1', foodName: '包子', foodPicture: 'a.jpg', foodAttribute: '早点' },
    { foodId: 8, stallId: 9, foodName: '饺子' },
  ] as MenuDish[]
  const [first, second] = withChoices(stalls, choicesOfMenu(dishes))
  expect(first).toMatchObject({ stallStatus: 1, chooseFoodNum: 1 })
  expect(first.foodList).toMatchObject([
    { libraryId: 7, stallId: 1, stallNo: '10', foodImages: 'a.jpg', dishAttribute: '早点' },
  ])
  expect(second.chooseFoodNum).toBe(0)
})

test('a tap changes one dish; what the library lacks goes', () => {
  const [one, two] = [1, 2].map((libraryId) => ({ libraryId, foodName: '' })) as LibraryDish[]
  // Dish 1 stays as chosen and dish 2 joins it. 99 goes because the result is filtered from the
  // library's dishes, not from the chosen ones.
  expect(toggledDish([one, two], [{ libraryId: '1' }, { libraryId: 99 }], two)).toEqual([one, two])
  expect(toggledDish([one, two], [one, two], one)).toEqual([two])
  expect(fromLibrary({ ...one, foodMeal: '3,1' }).mealArr).toEqual(['晚餐', '早餐'])
  expect(fromLibrary({ ...one, foodMeal: 2 }).mealArr).toEqual(['午餐'])
  expect(fromLibrary(one).mealArr).toEqual([])
})

test('open stalls are offered by their numbers', () => {
  // By number 2 comes before 10; as text "10" would be first.
  expect(openStalls(stalls).map(({ text }) => text)).toEqual(['轻食', '面点'])
})
