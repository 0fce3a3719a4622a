import { isOneOf, isSame, type Value } from '@/services/codes'

export interface Choice<Value> {
  text: string
  /** A shorter text for a filter's button. */
  short?: string
  value: Value
}

export const yesNo = [
  { text: '是', value: '1' },
  { text: '否', value: '0' },
]

/** Ticks without a confirmation are forgotten, shown again at the next opening, or count as chosen. */
export type Unconfirmed = 'dropped' | 'kept' | 'counted'

/** The result of a choice: a list with `multiple`, else one value, or undefined. */
export type Chosen<Value, Multiple> = Multiple extends true ? Value[] : Value | undefined

export const choiceOf = <Found extends Choice<string | number>>(
  choices: Found[],
  code: Value | null | undefined,
) => choices.find(({ value }) => isSame(value, code))

/** The chosen values after a tap, which adds a value or takes it out. */
export const toggled = <Value extends string | number>(chosen: Value[], tapped: Value) =>
  isOneOf(tapped, ...chosen) ? chosen.filter((one) => !isSame(one, tapped)) : [...chosen, tapped]

/** The chosen values in the order of their list, joined by commas: several values travel as one text. */
export const joinChosen = <Value extends string | number>(choices: Choice<Value>[], chosen: Value[]) =>
  choices
    .map(({ value }) => value)
    .filter((value) => chosen.some((one) => isSame(one, value)))
    .join(',')
