import { writeDay } from '@/services/dates'

export type Fields = Record<string, unknown>

export const isRecord = (value: unknown): value is Fields =>
  typeof value === 'object' && value !== null && !Array.isArray(value)
export const rowsOf = (value: unknown): unknown[] => (Array.isArray(value) ? value : [])
export const isPresent = (value: unknown) => value !== undefined && value !== null && value !== ''

/**
 * A value as everybody would write it: the closing zeros of a decimal and the signs in a whole day say nothing. Fields
 * begin with it where they allow only so many decimals.
 */
export function plain(value: unknown) {
  const text = String(value ?? '')
  if (/^-?\d+\.\d+$/.test(text)) return text.replace(/\.?0+$/, '')
  return /^\d{4}[年./-]\d{1,2}[月./-]\d{1,2}日?( 00:00:00)?$/.test(text) ? writeDay(text) : text
}

/** Whether two values mean the same: fields turn numbers into text, and nothing into an empty one. */
export function isAlike(a: unknown, b: unknown): boolean {
  if (typeof a !== 'object' || typeof b !== 'object' || !a || !b) return plain(a) === plain(b)
  const [one, other] = [a as Fields, b as Fields]
  return Object.keys({ ...one, ...other }).every((name) => isAlike(one[name], other[name]))
}
