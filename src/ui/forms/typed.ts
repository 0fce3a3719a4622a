import { refuseEntry } from '@/ui/focus'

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

/** The digits of a phone number or a code, without what was copied around them. */
export const digitsOf = (text: string, limit = Infinity) =>
  toHalfWidth(text)
    .replace(/\D/g, '')
    // Numbers from the phone's contacts may begin with the code of the country.
    .replace(/^(00)?86(?=1\d{10}$)/, '')
    .slice(0, limit)

function rewrite(input: HTMLInputElement, text: string) {
  if (input.value === text) return
  const cursor = input.selectionEnd
  input.value = text
  input.setSelectionRange(cursor, cursor)
}

interface Rules {
  /** How many characters are allowed. */
  limit: () => number
  /** The page says itself what is wrong with a number. */
  checked: () => boolean
}

/**
 * Reads what is typed, pasted or composed in the number and phone fields of an area, before the fields do. A text that
 * isn't a number is refused as a whole: without its wrong characters it might be another number.
 */
export function readNumbers(area: HTMLElement, { limit, checked }: Partial<Rules> = {}) {
  let before = ''
  const remember = (event: Event) => {
    if (!(event as InputEvent).isComposing) before = (event.target as HTMLInputElement).value
  }
  function read(event: Event) {
    const input = event.target as HTMLInputElement
    const { isComposing, inputType } = event as InputEvent
    if (isComposing || inputType?.startsWith('delete')) return
    if (!input.inputMode) return input.type === 'tel' && rewrite(input, digitsOf(input.value, limit?.()))

    const whole = input.type === 'tel'
    const number = typedNumber(input.value, whole) ?? (checked?.() ? input.value : undefined)
    const room = Math.max(limit?.() ?? Infinity, before.length)
    if (number !== undefined && number.length <= room) return rewrite(input, number)
    event.stopImmediatePropagation()
    input.value = before
    refuseEntry(number ? `最多输入${room}位` : whole ? '只能输入整数' : '只能输入数字')
  }
  /** Empties a field that holds only a point or a sign. */
  function leave({ target }: Event) {
    const input = target as HTMLInputElement
    if (!input.inputMode || !/^[-.]+$/.test(input.value)) return
    input.value = ''
    input.dispatchEvent(new Event('input'))
  }
  for (const type of ['beforeinput', 'compositionstart']) area.addEventListener(type, remember, true)
  area.addEventListener('input', read, true)
  area.addEventListener('blur', leave, true)
}
