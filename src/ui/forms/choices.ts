import { isOneOf, isSame, type Value } from '@/services/codes'

export interface Choice<Value> {
  text: string
  /** Where a filter's button shows it. */
  short?: string
  value: Value
}

export const yesNo = [
  { text: '是', value: '1' },
  { text: '否', value: '0' },
]

/** What becomes of ticks whose list is closed without a confirmation: they may count all the same. */
export type Unconfirmed = 'dropped' | 'kept' | 'counted'

/** What a choice results in: one value or none; of several, a list. */
export type Chosen<Value, Multiple> = Multiple extends true ? Value[] : Value | undefined

export const choiceOf = <Found extends Choice<string | number>>(
  choices: Found[],
  code: Value | null | undefined,
) => choices.find(({ value }) => isSame(value, code))

/** The chosen values after a tap on one of them, or on another one. */
export const toggled = <Value extends string | number>(chosen: Value[], tapped: Value) =>
  isOneOf(tapped, ...chosen) ? chosen.filter((one) => !isSame(one, tapped)) : [...chosen, tapped]

/** The chosen values in the order of their list, joined by commas: several values travel as one text. */
export const joinChosen = <Value extends string | number>(choices: Choice<Value>[], chosen: Value[]) =>
  choices
    .map(({ value }) => value)
    .filter((value) => chosen.some((one) => isSame(one, value)))
    .join(',')
