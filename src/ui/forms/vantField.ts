import VantField from 'vant/es/field'
import { getCurrentInstance, onMounted } from 'vue'
import { leaveField } from '@/ui/focus'

type Setup = NonNullable<typeof VantField.setup>
type Props = Parameters<Setup>[0]

/**
 * Every `van-field` is this one. Vant's own cuts a text to its `maxlength` as soon as it shows it, and the next save
 * would store that. Here a stored text that is longer stays whole; who edits it can only make it shorter.
 */
function withRoom(props: Props): Props {
  const limit = () =>
    props.maxlength && Math.max(Number(props.maxlength), [...String(props.modelValue ?? '')].length)
  return new Proxy(props, {
    get: (target, name) => (name === 'maxlength' ? limit() : target[name as keyof Props]),
  })
}

const isInput = (target: EventTarget | null) => target instanceof HTMLInputElement && !target.readOnly

/**
 * The tap that begins an entry lands beside a short text at the right, and would put the cursor before it: it goes to
 * the end. A number is selected, so that the next one takes its place. Further taps put the cursor where they land.
 */
function beginAtEnd(field: HTMLElement, isNumber: () => boolean) {
  let begins = false
  field.addEventListener('mousedown', ({ target }) => (begins = target !== document.activeElement))
  field.addEventListener('click', ({ target }) => {
    if (!begins || !isInput(target)) return
    begins = false
    const input = target as HTMLInputElement
    if (isNumber()) input.select()
    else if (input.selectionEnd === 0) input.setSelectionRange(input.value.length, input.value.length)
  })
}

/** Vant drops what can't stand in a number, and 1.5 would become 15: the rest of the entry goes nowhere. */
function stopAtRefused(field: HTMLElement, isStrict: () => boolean) {
  let typed = ''
  field.addEventListener('input', ({ target }) => (typed = (target as HTMLInputElement).value), true)
  field.addEventListener('input', ({ target }) => {
    if (isStrict() && (target as HTMLInputElement).value !== typed) leaveField()
  })
}

const setup: Setup = (props, context) => {
  const field = getCurrentInstance()!
  const isStrict = () => props.type === 'number' || props.type === 'digit'
  const isNumber = () =>
    isStrict() || (props.type !== 'tel' && ['decimal', 'numeric'].includes(props.inputmode ?? ''))
  onMounted(() => {
    const element = field.proxy!.$el as HTMLElement
    beginAtEnd(element, isNumber)
    stopAtRefused(element, isStrict)
  })
  return VantField.setup!(withRoom(props), context)
}
export default { ...VantField, setup }
