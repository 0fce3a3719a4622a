import { isSet } from '@/services/codes'
import { isAllowed } from './dates'
import { fieldKind, isRequired, type FieldDefinition, type FieldKind } from './definition'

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

/** Here and below, the number 0 means that there is no limit, and the text "0" is a limit. */
const isTooLong = (text: string, { maxSize }: FieldDefinition) =>
  !!maxSize && [...text].length > Number(maxSize)
const isOutside = (text: string, { min, max }: FieldDefinition) =>
  (!!min && Number(text) < Number(min)) || (!!max && !!text && Number(text) > Number(max))
const hasMoreDecimals = (text: string, { decimals, decimalsCnt }: FieldDefinition) =>
  isSet(decimals) && !!decimalsCnt && (text.split('.')[1] ?? '').length > Number(decimalsCnt)

/** What is wrong with the value of a field; an empty text if nothing is. */
export function faultOf(definition: FieldDefinition, value: unknown): string {
  const kind = fieldKind(definition)
  // That of an empty list is empty, too.
  const text = String(value ?? '')
  if (!kind) return ''
  if (!text && isRequired(definition)) return missing[kind] ?? ''
  // An empty counter counts as 0.
  if (!text && kind !== 'counter') return ''

  switch (kind) {
    case 'text': {
      const fits = formats[String(definition.format)]?.(text) ?? true
      return fits && !isTooLong(text, definition) ? '' : '默认值不符合规则'
    }
    case 'longText':
      return isTooLong(text, definition) ? '默认值大于设定长度' : ''
    case 'number':
      if (hasMoreDecimals(text, definition)) return `支持小数点后${definition.decimalsCnt}位数字`
      return isOutside(text, definition) ? '默认值不在限定范围内' : ''
    case 'counter':
      return isOutside(text, definition) ? '默认值不在限定范围内' : ''
    case 'date':
      return isAllowed(text, definition) ? '' : '日期不在限定范围内'
    default:
      return ''
  }
}
