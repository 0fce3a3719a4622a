import type { Params } from '@/services/navigation'
import type { Address } from '@/services/routes'
import { chosenShop } from '@/services/shop'
import type { MealSample } from './api'

/** Where a meal's samples are destroyed once they are due. Reminders know only their day and meal. */
export const dueSample = (sample: Partial<MealSample>): [path: Address, params: Params] => [
  '/pages/shop/sample/detail/index',
  { query: JSON.stringify({ shopName: chosenShop().shopName, ...sample, recordStatus: 2 }) },
]
