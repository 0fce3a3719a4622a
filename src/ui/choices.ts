export interface Choice<Value> {
  text: string
  /** Where a filter's button shows it. */
  short?: string
  value: Value
}

/** What a choice results in: one value or none; of several, a list. */
export type Chosen<Value, Multiple> = Multiple extends true ? Value[] : Value | undefined

type Code = string | number | null | undefined

/** Whether two codes mean the same: a back end may send as text what is a number elsewhere. */
export const isSame = (one: Code, other: Code) => String(one ?? '') === String(other ?? '')

export const choiceOf = <Found extends Choice<string | number>>(choices: Found[], code: Code) =>
  choices.find(({ value }) => isSame(value, code))

/** The chosen values in the order of their list, joined by commas: several values travel as one text. */
export const joinChosen = <Value extends string | number>(choices: Choice<Value>[], chosen: Value[]) =>
  choices
    .map(({ value }) => value)
    .filter((value) => chosen.some((one) => isSame(one, value)))
    .join(',')

/** Whether a flag of the back end is set, which may arrive as true, as a number or as text. */
export const isSet = (flag: Code | boolean) => !!flag && flag !== '0'
