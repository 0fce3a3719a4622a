import { storageItem } from '@/services/storage'

// The dishes of the sample that is being entered. They are kept on the phone: the entry and the dish store hand them
// to one another, and a phone that closes the app behind its camera loses none.
/** What was picked of one dish type. */
export interface TypeChoice {
  type: string
  data: string[]
}

const keptNames = storageItem<string[]>('dishesName')
export const storedNames = () => keptNames.read() ?? []
export const storeNames = keptNames.write

const keptChoice = storageItem<TypeChoice[]>('dishes')
export const storedChoice = () => keptChoice.read() ?? []
export const storeChoice = keptChoice.write

export function forgetDishes() {
  keptNames.remove()
  keptChoice.remove()
}

/** The dishes picked of a type. */
export const pickedOf = (choice: TypeChoice[], type: string) =>
  choice.find((one) => one.type === type)?.data ?? []

/** Whether two choices hold other dishes; their order doesn't count. */
export function differs(before: TypeChoice[], now: TypeChoice[]) {
  const used = (choice: TypeChoice[]) => choice.filter(({ data }) => data.length).length
  return (
    used(before) !== used(now) ||
    before.some(({ type, data }) => {
      const picked = pickedOf(now, type)
      return picked.length !== data.length || data.some((name) => !picked.includes(name))
    })
  )
}
