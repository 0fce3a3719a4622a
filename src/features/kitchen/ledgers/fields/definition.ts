import { isSame, isSet, type Value } from '@/services/codes'
import type { Id } from '@/services/http'
import { parseJson } from '@/services/json'

/** Each type of field, in the order of its ids, which begin with 1. */
const kinds = [
  'text',
  'longText',
  'number',
  'counter',
  'date',
  'dateRange',
  'buttons',
  'checkButtons',
  'select',
  'multiSelect',
  'title',
  'divider',
  'files',
  'photos',
  'signature',
  'creator',
  'createTime',
  'canteen',
  'serialNumber',
] as const
export type FieldKind = (typeof kinds)[number]

/** On or off: it comes as true, as a number or as text. */
type Flag = boolean | Id | null

/** The earliest or latest date of a field. */
export interface DateBound {
  /** 1: `value` is a code that counts from today, else a date. */
  type?: Value
  value?: Value | null
}

/** What a template says of one of its fields. Most options belong to some types only. */
export interface FieldDefinition {
  /** Its type. */
  id: Id
  title?: string | null
  isShowTitle?: Flag
  remarksCom?: string | null
  isRequired?: Flag
  /** The placeholder. */
  tips?: string | null
  /** What the field holds; in a template what it begins with. */
  originValue?: unknown
  /** Whether a field that the back end fills is shown. */
  isShow?: Value

  /** The most characters, photos or files. */
  maxSize?: Value | null
  /** Of a text what it may consist of, of a number 2 for a percentage. */
  format?: Value | null
  prefix?: string | null
  suffix?: string | null
  showLimit?: Value

  min?: Value | null
  max?: Value | null
  /** Whether a number's decimals are limited, and to how many. */
  decimals?: Flag
  decimalsCnt?: Value | null
  displayMillennials?: Flag
  /** The decimals of a counter, and what one tap adds. */
  precision?: Value | null
  isShowStep?: Value
  stepValue?: Value | null

  /** Of a date 1 a day, 2 a month, 3 a year, 4 a time; of a range 1 days, 2 months, 3 times. */
  dateType?: Value
  /** How dates are compared and saved, "YYYY-MM-DD" say. */
  dateFormat?: string
  isShowWeek?: Flag
  /** The weekdays that may be chosen, Monday is 1. */
  weekList?: Value[] | null
  isBegin?: Flag
  beginRange?: DateBound | null
  isEnd?: Flag
  endRange?: DateBound | null
  tipsBeging?: string | null
  tipsEnd?: string | null

  radioList?: { label: string; value: string }[] | null

  /** In MB. */
  fileSize?: Value | null
  fileType?: Value[] | null
  istip?: Value
  onlyCamera?: Flag
  compress?: Flag

  fontSize?: Value | null
  color?: string | null
  /** 1 left, 2 in the middle, else right. */
  alignType?: Value
  /** How a divider is drawn. */
  type?: Value
}

/** None where the app doesn't know the type. */
export const fieldKind = ({ id }: FieldDefinition): FieldKind | undefined => kinds[Number(id) - 1]

/** The back end fills these. */
export const isAutomatic = (definition: FieldDefinition) =>
  ['creator', 'createTime', 'canteen', 'serialNumber'].includes(fieldKind(definition) ?? '')

export const isShown = (definition: FieldDefinition) =>
  !!fieldKind(definition) && (!isAutomatic(definition) || isSame(definition.isShow, 1))

export const isRequired = (definition: FieldDefinition) => isSet(definition.isRequired)

/** How long a text may be. Some templates have a word there, "不限" say: then there is no limit. */
export function limitOf({ maxSize }: FieldDefinition) {
  const most = Number(maxSize || NaN)
  return isNaN(most) ? undefined : most
}

/** What a field with choices offers. */
export const choicesOf = ({ radioList }: FieldDefinition) =>
  (radioList ?? []).map(({ label, value }) => ({ text: label, value }))

/** A list, which templates also write as JSON text, or as text divided by commas. */
export function listOf<Item>(value: unknown): Item[] {
  if (typeof value === 'object') return Array.isArray(value) ? value : []
  const text = String(value ?? '')
  const list = parseJson<unknown>(text, undefined)
  return Array.isArray(list) ? list : (text.split(',').filter(Boolean) as Item[])
}

type Option = { label?: Value | null; value?: Value | null } | Value | null

/** A field's settings, its lists as such. What can't be read is as if it weren't set. */
export function readDefinition(text: string): FieldDefinition {
  const settings = parseJson<Partial<Record<keyof FieldDefinition, unknown>>>(text, {})
  const options = listOf<Option>(settings.radioList).flatMap((option) => {
    const { label, value } = typeof option === 'object' ? (option ?? {}) : { label: option, value: option }
    const stored = value ?? label
    return stored == null ? [] : { label: String(label ?? stored), value: String(stored) }
  })
  return {
    ...(settings as FieldDefinition),
    radioList: options,
    weekList: listOf<Id>(settings.weekList).filter(Number),
    fileType: listOf(settings.fileType),
  }
}
