import { stored } from '@/services/storage'
import { isSame } from '@/ui/choices'
import type { SampleItem, SampleStall } from './api'

/** A stall with its dishes, and those of them that are picked, in the order in which they were. */
export interface StallPick<Dish> extends SampleStall {
  stallData: Dish[]
  chooseList: Dish[]
}

/** "#03" */
export const stallNumber = (stallNo: number | string | undefined, sign = '#') =>
  sign + String(stallNo ?? '').padStart(2, '0')

/** Sorts dishes into stalls; those of a stall that isn't listed are left out. */
export const withDishes = <Dish extends { stallId: number | string }>(
  stalls: SampleStall[],
  dishes: Dish[],
): StallPick<Dish>[] =>
  stalls.map(({ stallId, stallNo, stallName }) => ({
    stallId,
    stallNo,
    stallName,
    stallData: dishes.filter((dish) => isSame(dish.stallId, stallId)),
    chooseList: [],
  }))

export const countPicked = (stalls: StallPick<unknown>[]) =>
  stalls.reduce((sum, { chooseList }) => sum + chooseList.length, 0)

/** Dishes under their stalls, in the order in which these first appear. */
export const stallsOf = <Dish extends SampleStall>(dishes: Dish[]) =>
  withDishes(
    dishes.filter((dish, i) => dishes.findIndex(({ stallId }) => isSame(stallId, dish.stallId)) === i),
    dishes,
  )

/** The dishes whose labels are wanted, while the user connects a printer. */
export const printChoice = stored<StallPick<SampleItem>[]>('dayin-param')
