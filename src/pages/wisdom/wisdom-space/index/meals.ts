import type { SampledMeals } from '@/features/watch/scenes/api'
import { isSet } from '@/services/codes'
import { timeformat } from '@/services/dates'

const names = [
  ['breakfast', '早餐'],
  ['lunch', '午餐'],
  ['dinner', '晚餐'],
  ['night', '夜宵'],
] as const

export interface Meal {
  /** Its number, from 1. */
  value: number
  text: string
  /** "06:30-08:30" */
  hours: string
  /** All its samples were taken. */
  done: boolean
}

/** The meals that a store samples. */
export const mealsOf = (store: SampledMeals): Meal[] =>
  names.flatMap(([name, text], i) => {
    const hours = store[`${name}MealTime`]
    return hours ? [{ value: i + 1, text, hours: String(hours), done: isSet(store[name]) }] : []
  })

/** The meal that is sampled now, else the first one. */
export function mealAt(meals: Meal[], now: Date) {
  const time = timeformat(now.getTime(), 'HH:mm')
  const isNow = ({ hours }: Meal) => {
    const [begin, end] = hours.split('-')
    return time >= begin && time <= end
  }
  return meals.find(isNow) ?? meals[0]
}
