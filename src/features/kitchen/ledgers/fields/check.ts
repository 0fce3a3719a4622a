import { isSet } from '@/services/codes'
import { isAllowed } from './dates'
import { isRequired, kindOf, type FieldDefinition, type FieldKind } from './definition'

const telephone = /^\d{3}|^\d{2}[-_－—]\d{3}|1[35]\d9/
const mobile = /^(?:(?:\+|00)86)?1(?:3\d|4[5-79]|5[0-35-9]|6[5-7]|7[0-8]|8\d|9[1589])\d{8}$/

/** What a short text may consist of, by the code of its format. */
const formats: Record<string, (text: string) => boolean> = {
  1: (text) => /^\d+$/.test(text),
  2: (text) => /^[a-z\d]+$/i.test(text),
  3: (text) => /^[a-z]+$/i.test(text),
  4: (text) => /^[\u4e00-\u9fa5]+$/.test(text),
  5: (text) => /^[\w-]+@[\w-]+(\.[\w-]+)+$/.test(text),
  6: (text) => telephone.test(text),
  7: (text) => mobile.test(text),
  8: (text) => telephone.test(text) || mobile.test(text),
  9: (text) => /^[1-9]\d{5}$/.test(text),
  10: (text) => /^(\d{15}|\d{17}[\dx])$/i.test(text),
}

const missing: Partial<Record<FieldKind, string>> = {
  text: '请填写默认值',
  longText: '请填写默认值',
  number: '请填写默认值',
  counter: '请填写默认值',
  date: '请选择',
  dateRange: '请选择',
  buttons: '请选择',
  checkButtons: '请选择',
  select: '请选择',
  multiSelect: '请选择',
  files: '请上传文件',
  photos: '请上传图片',
  signature: '请上传签名',
}

const isEmpty = (value: unknown) => !String(value ?? '')

/** A limit of the number 0 is none; one of the text "0" is. */
const isTooLong = (text: string, { maxSize }: FieldDefinition) => !!maxSize && text.length > Number(maxSize)
const isOver = (value: unknown, { max }: FieldDefinition) => !!max && Number(value) > Number(max)
const isUnder = (value: unknown, { min }: FieldDefinition) => !!min && Number(value) < Number(min)

/** What is wrong with the value of a field; an empty text if nothing is. */
export function faultOf(definition: FieldDefinition, value: unknown): string {
  const kind = kindOf(definition)
  if (kind && isRequired(definition) && isEmpty(value)) return missing[kind] ?? ''
  const text = String(value ?? '')

  // Even an empty counter counts, as 0.
  if (kind === 'counter' && isUnder(text, definition)) return '默认值不在限定范围内'
  if (isEmpty(value)) return ''

  if (kind === 'text') {
    const fits = formats[String(definition.format)] ?? (() => true)
    return fits(text) && !isTooLong(text, definition) ? '' : '默认值不符合规则'
  }
  if (kind === 'longText' && isTooLong(text, definition)) return '默认值大于设定长度'
  if (kind === 'number') {
    const { decimals, decimalsCnt } = definition
    if (isSet(decimals ?? false) && decimalsCnt && (text.split('.')[1] ?? '').length > Number(decimalsCnt))
      return `支持小数点后${decimalsCnt}位数字`
  }
  if (kind === 'number' || kind === 'counter')
    return isOver(text, definition) || isUnder(text, definition) ? '默认值不在限定范围内' : ''
  if (kind === 'date' && !isAllowed(value, definition)) return '日期不在限定范围内'
  return ''
}
