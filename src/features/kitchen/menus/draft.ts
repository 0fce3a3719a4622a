import type { Dish as LibraryDish } from '@/features/kitchen/dishes/api'
import { mealName } from '@/features/kitchen/samples/meals'
import { isSame } from '@/services/codes'
import type { Id } from '@/services/http'
import type { DishFacts, MenuDish, MenuStall } from './api'
import { dishPicture, partsOf } from './menus'

/** The dishes chosen for each stall, by its id. */
export type Choices = Record<Id, (DishFacts & { libraryId: Id })[]>

/** A dish of the library as a menu holds it, with the names of its meals. */
export const fromLibrary = (dish: LibraryDish) => ({
  ...dish,
  isChoose: true,
  mealArr: String(dish.foodMeal ?? '')
    .split(',')
    .flatMap((code) => mealName(code) || []),
})

/** The choices of an earlier menu. */
export function choicesOfMenu(dishes: MenuDish[]) {
  const choices: Choices = {}
  for (const dish of dishes)
    (choices[dish.stallId] ??= []).push({
      ...dish,
      libraryId: dish.foodId,
      foodConstituteList: partsOf(dish),
    })
  return choices
}

/** The stalls with what was chosen for them. Dishes of a stall that isn't there any more are left out. */
export const withChoices = <Stall extends Pick<MenuStall, 'stallId' | 'stallName' | 'stallNo'>>(
  stalls: Stall[],
  choices: Choices,
) =>
  stalls.map((stall) => {
    const { stallId, stallName, stallNo } = stall
    const foodList = (choices[stallId] ?? []).map((dish) => ({
      ...dish,
      ...{ stallId, stallName, stallNo },
      dishAttribute: dish.dishAttribute || dish.foodAttribute,
      foodImages: dishPicture(dish),
    }))
    return { ...stall, chooseFoodNum: foodList.length, foodList }
  })

/** What the library lists of a stall after a tap on one dish: chosen ones stay, and this one changes. */
export const toggledDish = (dishes: LibraryDish[], chosen: { libraryId: Id }[], tapped: LibraryDish) =>
  dishes.filter((dish) => isChosen(dish, chosen) !== (dish === tapped))

export const isChosen = ({ libraryId }: LibraryDish, chosen: { libraryId: Id }[]) =>
  chosen.some((one) => isSame(one.libraryId, libraryId))
