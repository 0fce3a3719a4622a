import { refuseEntry, tellRefusal } from '@/ui/focus'

/** What a Chinese keyboard types, in the signs of a number: "１２。５" is "12.5". */
const toHalfWidth = (text: string) =>
  text
    .replace(/[！-～]/g, (sign) => String.fromCharCode(sign.charCodeAt(0) - 0xfee0))
    .replaceAll('。', '.')
    .trim()

/** A number as it was typed, also while it isn't complete; undefined for any other text. */
export function typedNumber(text: string, whole = false) {
  const number = toHalfWidth(text)
  return (whole ? /^\d*$/ : /^-?\d*\.?\d*$/).test(number) ? number : undefined
}

/** The digits of a mobile number. From the phone's contacts, it may begin with the code of the country. */
export const phoneIn = (text: string) =>
  toHalfWidth(text)
    .replace(/\D/g, '')
    .replace(/^(00)?86(?=1)/, '')

/** A code of so many digits, also out of the message that it came in. */
export function codeIn(text: string, length = Infinity) {
  const numbers = toHalfWidth(text).match(/\d+/g) ?? []
  return numbers.find((digits) => digits.length === length) ?? numbers.join('')
}

/** The number of a card, without blanks and other signs between its parts. */
export const cardIn = (text: string) => toHalfWidth(text).replace(/[^\p{L}\d]/gu, '')

type Field = HTMLInputElement | HTMLTextAreaElement
interface Rules {
  /** How many characters fit. */
  limit?: number
  /** It is the number of a card. */
  card?: boolean
  /** The page says itself what is wrong with a number. */
  checked?: boolean
  /** What was typed isn't tidied. */
  asTyped?: boolean
}

const lengthOf = (text: string) => [...text].length
/** A long name may wrap, but is one line of text. */
const isWrapped = (field: Field) => field instanceof HTMLTextAreaElement && field.rows === 1

/** What is typed as it goes out: "5." is 5, and only blanks are nothing. */
export function finished(text: string, field: Field, { asTyped }: Rules) {
  if (field.inputMode && /^[-.]+$/.test(text)) return ''
  if (asTyped || field.autocomplete.includes('password')) return text
  if (field.inputMode)
    return text
      .trim()
      .replace(/\.$/, '')
      .replace(/^-?(?=\.)/, '$&0')
  if (field instanceof HTMLTextAreaElement && !isWrapped(field)) return text.trim() && text
  return text.replaceAll('\n', '').trim()
}

/** The number that was meant, in a field for one; undefined if it was none. */
function numberIn({ value, type, inputMode, autocomplete }: Field, { limit, card, checked }: Rules) {
  if (card) return cardIn(value)
  if (autocomplete === 'one-time-code') return codeIn(value, limit)
  if (!inputMode) return phoneIn(value)
  return typedNumber(value, type === 'tel') ?? (checked ? value : undefined)
}

/** Changes the text before the cursor, which stays where it is in front of the rest. */
function rewrite(field: Field, text: string) {
  if (field.value === text) return
  const cursor = Math.max(0, text.length - (field.value.length - field.selectionEnd!))
  field.value = text
  field.setSelectionRange(cursor, cursor)
}

/** Of what was put into a text, the beginning stays, as much of it as there is room for. */
function fit(field: Field, room: number, rules: Rules) {
  if (lengthOf(field.value) <= room) return
  const text = finished(field.value, field, rules)
  const end = text.length - (field.value.length - field.selectionEnd!)
  const rest = text.slice(end)
  const begun = [...text.slice(0, end)].slice(0, Math.max(0, room - lengthOf(rest)))
  const kept = [...begun, ...rest].slice(0, room).join('')
  rewrite(field, kept)
  if (kept !== text) tellRefusal(`最多输入${rules.limit}个字`)
}

/**
 * Reads what is typed, pasted or composed in the fields of an area, before the fields do. A text keeps what fits. What
 * isn't a number, or is too long for one, is refused as a whole: a part of it might be another number.
 */
export function readTyped(area: HTMLElement, rules: () => Rules) {
  let before = ''
  function remember(event: Event) {
    const field = event.target as Field
    const { isComposing, inputType } = event as InputEvent
    if (!isComposing) before = field.value
    if (inputType === 'insertLineBreak' && isWrapped(field)) event.preventDefault()
  }
  function read(event: Event) {
    const field = event.target as Field
    const { isComposing, inputType } = event as InputEvent
    if (isComposing || inputType?.startsWith('delete')) return
    const { limit = Infinity, card } = rules()
    const room = Math.max(limit, lengthOf(before))
    if (!card && !field.inputMode && field.type !== 'tel') return fit(field, room, rules())

    const number = numberIn(field, rules())
    if (number !== undefined && number.length <= room) return rewrite(field, number)
    event.stopImmediatePropagation()
    field.value = before
    refuseEntry(number ? `最多输入${limit}位` : field.type === 'tel' ? '只能输入整数' : '只能输入数字')
  }
  function leave({ target }: Event) {
    const field = target as Field
    const number = field.inputMode ? finished(field.value, field, rules()) : field.value
    if (number === field.value) return
    field.value = number
    field.dispatchEvent(new Event('input'))
  }
  for (const type of ['beforeinput', 'compositionstart']) area.addEventListener(type, remember, true)
  area.addEventListener('input', read, true)
  area.addEventListener('blur', leave, true)
}

/** The same for fields that aren't `van-field`s. */
export const vTyped = {
  mounted: (area: HTMLElement, { value }: { value?: Rules }) => readTyped(area, () => value ?? {}),
}
