/** A figure or a code of the back end: it comes as text here and as a number there. */
export type Value = number | string
type Code = Value | null | undefined

/** Whether two codes mean the same. */
export const isSame = (one: Code, other: Code) => String(one ?? '') === String(other ?? '')

export const isOneOf = (code: Code, ...others: Code[]) => others.some((other) => isSame(code, other))

/** Whether a flag of the back end is set, which may arrive as true, as a number or as text. */
export const isSet = (flag: Code | boolean) => !!flag && flag !== '0'
