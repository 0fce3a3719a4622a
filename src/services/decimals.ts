import Big from 'big.js'
import type { Value } from './codes'

/** Amounts arrive as numbers or as text. */
type Figure = Value | null | undefined

function read(value: Figure) {
  try {
    return new Big(value ?? '')
  } catch {
    return undefined
  }
}

/** The exact product; undefined if a factor is empty or no number. */
export function times(one: Figure, other: Figure) {
  const [a, b] = [read(one), read(other)]
  return a && b && a.times(b).toFixed()
}

/** The exact sum of those that are numbers. */
export const sum = (values: Figure[]) =>
  values.reduce((total, value) => total.plus(read(value) ?? 0), new Big(0)).toFixed()

/** With so many decimals, a half going up; undefined if the value is empty or no number. */
export const rounded = (value: Figure, decimals: number) => read(value)?.toFixed(decimals, Big.roundHalfUp)

/** An amount without the rounding errors of machines: 0.30000000000000004 is 0.3. A missing one is 0. */
export const exactNumber = (value: Figure) => Number(rounded(value, 6) ?? 0)

/** With two decimals, half a cent going up. */
export const money = (value: Figure) => rounded(value, 2)

/** A part in per cent of the whole, a half going up; undefined if the whole is 0 or one of the two is no number. */
export function percent(part: Figure, whole: Figure, decimals = 2) {
  const [a, b] = [read(part), read(whole)]
  return a && b && !b.eq(0) ? a.times(100).div(b).toFixed(decimals, Big.roundHalfUp) : undefined
}
