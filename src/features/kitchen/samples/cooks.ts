import { isSame } from '@/services/codes'
import { choiceOf, type Choice } from '@/ui/forms/choices'
import type { SampleRecord, SampleStall } from './api'
import type { SampleDish, SampleDraft, StallCook } from './draft'
import { stallsOf } from './pick'

/** What a stall has made for a sample, and who of its cooks did. */
export interface StallWork extends SampleStall {
  dishes: SampleDish[]
  cooks: Choice<string>[]
  /** Staff id of the chosen cook, who may have left the stall. */
  cook: string
}

/** The stalls of a sample, in the order of their first dishes. */
export const workOf = (dishes: SampleDish[]): StallWork[] =>
  stallsOf(dishes).map(({ stallId, stallNo, stallName, stallData }) => {
    const [{ makeUser, makeUserName, lastMakeUser }] = stallData
    const names = makeUserName?.split('、') ?? []
    const cooks = makeUser
      ? String(makeUser)
          .split(',')
          .map((value, i) => ({ value, text: names[i] ?? '' }))
      : []
    return { stallId, stallNo, stallName, dishes: stallData, cooks, cook: String(lastMakeUser ?? '') }
  })

export const cookName = ({ cooks, cook }: StallWork) => choiceOf(cooks, cook)?.text ?? ''

/** The chosen cooks, as the dishes take them over when they are chosen anew. */
export const chosenCooks = (stalls: StallWork[]): StallCook[] =>
  stalls
    .filter(({ cook }) => cook)
    .map((stall) => ({
      stallId: stall.stallId,
      lastMakeUser: stall.cook,
      lastMakeUserName: cookName(stall),
    }))

/** Why a sample of this weight can't be sent. */
export function weightFlaw(weight: number | string) {
  if (!/^(\d+|\d*\.\d+)$/.test(String(weight))) return '菜品克重必须是数字'
  if (Number(weight) < 125) return '菜品克重不得小于125g'
}

/** The draft as it is sent, each dish with its cook. */
export function recordOf(draft: SampleDraft, stalls: StallWork[]): SampleRecord {
  const dishes = draft.itemArray.map((dish) => {
    const cook = stalls.find(({ stallId }) => isSame(stallId, dish.stallId))?.cook
    return cook ? { ...dish, makeUserId: cook } : dish
  })
  const itemArray = JSON.stringify(dishes)
  return { ...draft, itemArray, itemName: itemArray, picture: draft.picture.join(',') }
}
