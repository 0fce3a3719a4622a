import { isSame } from '@/services/codes'
import { storageItem } from '@/services/storage'
import type { SampleItem, SampleStall, StallDish } from './api'
import type { SampleDish, SampleDraft, StallCook } from './draft'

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

/** The dishes of each stall, and of them those that the draft holds: found by their names, each once. */
export function judgeFood(stalls: StallPick<StallDish>[], { itemArray }: SampleDraft) {
  for (const stall of stalls) {
    const names = new Set(
      itemArray.filter((dish) => isSame(dish.stallId, stall.stallId)).map(({ foodName }) => foodName),
    )
    stall.chooseList = [...names].flatMap(
      (name) => stall.stallData.find(({ foodName }) => foodName === name) ?? [],
    )
  }
}

/** What was picked, as the draft keeps it. Once the user has chosen a cook, only chosen ones count. */
export const pickedDishes = (stalls: StallPick<StallDish>[], cooks: StallCook[]): SampleDish[] =>
  stalls.flatMap(({ stallId, chooseList }) => {
    const cook = cooks.find((one) => isSame(one.stallId, stallId))
    return chooseList.map((dish) => ({
      foodName: dish.foodName,
      stallId: dish.stallId,
      makeUser: dish.makeUser,
      makeUserName: dish.makeUserName,
      lastMakeUser: cooks.length ? (cook?.lastMakeUser ?? '') : dish.lastMakeUser,
      stallName: dish.stallName,
      libraryId: dish.libraryId,
      stallNo: dish.stallNo,
    }))
  })

/** The dishes whose labels are wanted, while the user connects a printer. */
export const printChoice = storageItem<StallPick<SampleItem>[]>('dayin-param')
