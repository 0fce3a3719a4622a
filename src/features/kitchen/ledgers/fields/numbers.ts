import { isSame, isSet } from '@/services/codes'
import type { FieldDefinition } from './definition'

/**
 * A number as a record shows it: with all its decimals and, if the template says so, in groups of thousands. What was
 * entered is never rounded, and what is no number stays as it is.
 */
export function shownNumber(value: string | number | null | undefined, definition: FieldDefinition) {
  const { decimals, decimalsCnt, format, displayMillennials } = definition
  const text = String(value ?? '')
  const [, sign, whole, entered = ''] = text.match(/^(-?)(\d+)(?:\.(\d*))?$/) ?? []
  if (!whole) return text
  const fraction = isSet(decimals) ? entered.padEnd(Number(decimalsCnt) || 0, '0') : entered
  const isGrouped = isSame(format, 1) && isSet(displayMillennials)
  const groups = isGrouped ? whole.replace(/\B(?=(\d{3})+$)/g, ',') : whole
  return sign + groups + (fraction && `.${fraction}`)
}
