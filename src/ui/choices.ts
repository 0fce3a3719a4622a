export interface Choice<Value> {
  text: string
  value: Value
}

type Code = string | number | null | undefined

/** Whether two codes mean the same: a back end may send as text what is a number elsewhere. */
export const isSame = (one: Code, other: Code) => String(one ?? '') === String(other ?? '')

export const choiceOf = <Value extends Code, Found extends Choice<Value>>(choices: Found[], code: Code) =>
  choices.find(({ value }) => isSame(value, code))
