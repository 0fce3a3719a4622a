import { writeDay } from '@/services/dates'

export type Fields = Record<string, unknown>

export const isRecord = (value: unknown): value is Fields =>
  typeof value === 'object' && value !== null && !Array.isArray(value)
export const asList = (value: unknown): unknown[] => (Array.isArray(value) ? value : [])
export const isPresent = (value: unknown) => value !== undefined && value !== null && value !== ''

const asText = (value: unknown) => String(value ?? '')

/**
 * A value in one form, to compare it: "1.50" as "1.5", "08:30:00" as "08:30", "2024.5.1" as "2024-05-01", and
 * without blanks around it. Fields that allow only so many decimals begin with it, too.
 */
export function plainText(value: unknown) {
  const text = asText(value).trim()
  if (/^-?\d+\.\d+$/.test(text)) return text.replace(/\.?0+$/, '')
  if (/^\d\d:\d\d:00$/.test(text)) return text.slice(0, 5)
  return /^\d{4}[年./-]\d{1,2}[月./-]\d{1,2}日?( 00:00:00)?$/.test(text) ? writeDay(text) : text
}

function compare(a: unknown, b: unknown, write: (value: unknown) => string): boolean {
  if (typeof a !== 'object' || typeof b !== 'object' || !a || !b) return write(a) === write(b)
  const [one, other] = [a as Fields, b as Fields]
  return Object.keys({ ...one, ...other }).every((name) => compare(one[name], other[name], write))
}

/** Whether two values mean the same. It tells whether somebody else has changed a field. */
export const isAlike = (a: unknown, b: unknown) => compare(a, b, plainText)

/** Whether the user has left a value alone: fields only turn numbers into text, and null into an empty text. */
export const isUntouched = (a: unknown, b: unknown) => compare(a, b, asText)
