import dayjs from 'dayjs'
import { parseJson } from '@/services/json'
import type { SavedField } from '@/features/kitchen/ledgers/recordsApi'
import { readTime, writeTime } from './dates'
import { choicesOf, fieldKind, isAutomatic, listOf, readDefinition } from './definition'

/** What the template says of a field, and what it holds, which travel as one text. */
export const definitionOf = ({ assemblySet }: SavedField) => readDefinition(assemblySet)

/** What a field holds. Left out are dates that can't be read and choices that aren't offered: no field shows them. */
export function valueOf(field: SavedField) {
  const definition = definitionOf(field)
  const value = definition.originValue
  const isOffered = (one: string) => choicesOf(definition).some((choice) => choice.value === one)
  switch (fieldKind(definition)) {
    case 'text':
    case 'longText':
    case 'number':
    case 'counter':
    case 'date':
    case 'signature':
      return typeof value === 'object' ? '' : String(value ?? '')
    case 'files':
    case 'photos':
      return listOf(value)
    case 'dateRange': {
      const dates = listOf(value)
      return dates.length === 2 && dates.every((date) => readTime(date, definition)) ? dates : []
    }
    case 'buttons':
    case 'select':
      return [String(value ?? '')].find(isOffered) ?? ''
    case 'checkButtons':
    case 'multiSelect':
      return (isOffered(String(value)) ? [value] : listOf(value)).map(String).filter(isOffered)
    default:
      return value
  }
}

/** What a field of a new record begins with. */
export function firstValue(field: SavedField) {
  const definition = definitionOf(field)
  const { originValue, precision } = definition
  if (isAutomatic(definition)) return field.ledgerFieldValue
  switch (fieldKind(definition)) {
    case 'files':
    case 'photos':
      return []
    case 'counter':
      return (Number(originValue) || 0).toFixed(Number(precision) || 0)
    case 'date':
      return originValue ? writeTime(dayjs(), definition) : ''
    case 'dateRange':
      return listOf(valueOf(field)).map((date) => writeTime(date, definition))
    default:
      return valueOf(field)
  }
}

/** A field with its new value, also in the plain form in which others read it. */
export function withValue(field: SavedField, value: unknown): SavedField {
  const definition = definitionOf(field)
  // The app doesn't know this type, and hasn't shown the field: its value stays.
  if (!fieldKind(definition)) return { ...field, errorMsg: '' }
  const settings = parseJson(field.assemblySet, {})
  const saved = { ...field, assemblySet: JSON.stringify({ ...settings, originValue: value }), errorMsg: '' }
  switch (fieldKind(definition)) {
    case 'date':
      return { ...saved, ledgerFieldValue: writeTime(value, definition) }
    case 'dateRange': {
      const [begin = '', end = ''] = listOf(value).map((date) => writeTime(date, definition))
      return { ...saved, ledgerFieldValue: begin, ledgerFieldValue1: end }
    }
    case 'checkButtons':
    case 'multiSelect':
      return { ...saved, ledgerFieldValue: listOf(value).join() }
    case 'files':
    case 'photos':
      return { ...saved, ledgerFieldValue: JSON.stringify(value) ?? '' }
    default:
      return { ...saved, ledgerFieldValue: String(value ?? '') }
  }
}
