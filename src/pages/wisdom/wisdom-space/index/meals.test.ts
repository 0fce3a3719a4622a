/*
 * Checks which meals a store has and which one is picked for a time of day.
 */
import { expect, test } from 'vitest'
import { mealAt, mealsOf } from './meals'

const store = {
  breakfastMealTime: '06:00-09:00',
  breakfast: 2,
  lunchMealTime: '11:00-13:30',
  lunch: '0',
  dinnerMealTime: '',
}

test.each([
  ['12:10', '午餐'],
  ['13:30', '午餐'],
  ['15:00', '早餐'],
])('at %s the store samples %s', (time, meal) => {
  // Seconds are cut off, so 13:30:59 is still lunch; 15:00 lies in no range and gets the first
  // meal.
  expect(mealAt(mealsOf(store), new Date(`2027-03-05T${time}:59`))?.text).toBe(meal)
})

test('only what is served counts, and what was sampled is marked', () => {
  expect(mealsOf(store).map(({ text, done }) => [text, done])).toEqual([
    ['早餐', true],
    ['午餐', false],
  ])
  expect(mealAt(mealsOf({}), new Date())).toBeUndefined()
})
