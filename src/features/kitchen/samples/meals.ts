import dayjs from 'dayjs'
import type { ShopProfile } from '@/features/store/shops/api'
import type { Value } from '@/services/codes'
import { timeformat } from '@/services/dates'
import { storageItem } from '@/services/storage'
import { choiceOf, type Choice } from '@/ui/forms/choices'

export const meals: Choice<number>[] = [
  { text: '早餐', value: 1 },
  { text: '午餐', value: 2 },
  { text: '晚餐', value: 3 },
  { text: '夜宵', value: 4 },
]

export const sampleStates: Choice<number>[] = [
  { text: '已留样', value: 1 },
  { text: '待销样', value: 2 },
  { text: '已销样', value: 3 },
]

export const mealName = (meal: Value | undefined) => choiceOf(meals, meal)?.text ?? ''

export const sampleState = (state: Value | undefined) => choiceOf(sampleStates, state)

/** "5月1日·午餐" */
export const dayAndMeal = (time: string, meal: Value | undefined) =>
  `${timeformat(time, 'M月D日')}·${mealName(meal)}`

/** "2023年" for another year than this one. */
export const otherYear = (time: string) =>
  dayjs(time).isSame(dayjs(), 'year') ? '' : timeformat(time, 'YYYY年')

/** The meal that is sampled at an hour of the day. */
export function mealByClock(hour = new Date().getHours()) {
  if (hour >= 1 && hour <= 7) return 1
  if (hour >= 8 && hour <= 13) return 2
  if (hour >= 14 && hour <= 19) return 3
  return 4
}

/** A meal at which the store takes samples. */
export interface OfferedMeal {
  id: number
  label: string
  time: { beginTime: string; endTime: string }
}

/** The meals at which a store takes samples, in the order of the day. */
export const offeredMeals = (shop: ShopProfile): OfferedMeal[] =>
  [shop.breakfastMealHours, shop.lunchMealHours, shop.dinnerMealHours, shop.nightMealHours].flatMap(
    (hours, i) => {
      if (!hours || hours === '-') return []
      const [beginTime, endTime] = hours.split('-')
      return [{ id: i + 1, label: mealName(i + 1), time: { beginTime, endTime } }]
    },
  )

/** Those of the chosen store, for the pages that enter a sample. */
export const mealList = storageItem<OfferedMeal[]>('meal-list')
