import { isSame, type Value } from '@/services/codes'
import type { Id } from '@/services/http'
import type { Faults } from '@/ui/forms/form'
import type { StallForm, StallNature } from './api'

export const natureChoicesOf = (natures: StallNature[] = []) =>
  natures.map(({ stallNatureId, stallNatureName }) => ({ text: stallNatureName, value: stallNatureId }))

interface Named {
  text: string
  value: Value
}

/** The cooks of a stall by their ids and names, which stand in two texts in the same order. */
export function cooksOf({ makeUser, makeName }: Pick<StallForm, 'makeUser' | 'makeName'>): Named[] {
  const ids = makeUser ? String(makeUser).split(',') : []
  const names = makeName?.split('、') ?? []
  // Somebody who has left the store may have no name there any more: then nobody knows whose is whose.
  return ids.map((value, i) => ({ text: names.length === ids.length ? names[i] : value, value }))
}

/** The names of those that were chosen, in the order of the choice. */
export const namesOf = (choices: Named[], ids: Id[]) =>
  ids
    .map((id) => choices.find(({ value }) => isSame(value, id))?.text)
    .filter(Boolean)
    .join('、')

/** What is wrong with a stall before it is saved. A name that is too long is told of first. */
export const faultsOfStall = ({ stallName, stallNo, stallNature }: StallForm): Faults<StallForm> => [
  stallName.length > 7 && ['stallName', '档口名称最长7个字符'],
  /\s/.test(stallName) && ['stallName', '档口名称不允许输入空字符'],
  !stallName && ['stallName', '请输入档口名称'],
  !stallNo && ['stallNo', '请选择档口编号'],
  !stallNature && ['stallNature', '请选择档口性质'],
]
