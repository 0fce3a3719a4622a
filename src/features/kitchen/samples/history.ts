import { isSame } from '@/services/codes'
import { writeDay } from '@/services/dates'
import type { HistoryItem } from './api'
import type { SampleDraft } from './draft'
import { stallsOf, type StallPick } from './pick'

/** What was sampled earlier for one day and meal. */
export interface EarlierMeal {
  /** Tells it from the others. */
  id: string
  liuyangTime: string
  mealType: number
  items: HistoryItem[]
  stalls: StallPick<HistoryItem>[]
}

/** Days and, within them, meals and stalls in the order of their first dishes. */
export function earlierMeals(items: HistoryItem[]): EarlierMeal[] {
  const dayOf = (item: HistoryItem) => writeDay(item.createTime)
  return [...new Set(items.map(dayOf))].flatMap((day) => {
    const ofDay = items.filter((item) => dayOf(item) === day)
    return [...new Set(ofDay.map(({ mealType }) => mealType))].map((mealType) => {
      const ofMeal = ofDay.filter((item) => item.mealType === mealType)
      const { liuyangTime } = ofDay[0]
      return { id: `${day} ${mealType}`, liuyangTime, mealType, items: ofMeal, stalls: stallsOf(ofMeal) }
    })
  })
}

/** The draft's dishes and, behind them, those of an earlier meal that it doesn't hold yet. */
export const withImported = ({ itemArray }: SampleDraft, { stalls }: EarlierMeal) => [
  ...itemArray,
  ...stalls
    .flatMap(({ stallData }) => stallData)
    .filter(({ itemId }) => !itemArray.some(({ libraryId }) => isSame(libraryId, itemId)))
    .map(({ stallId, stallName, itemId, itemName }) => ({
      stallId,
      stallName,
      libraryId: itemId,
      foodName: itemName,
    })),
]
