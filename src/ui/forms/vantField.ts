import VantField from 'vant/es/field'
import { getCurrentInstance, onMounted, watch } from 'vue'
import { finished, readTyped } from './typed'

type Setup = NonNullable<typeof VantField.setup>
type Props = Parameters<Setup>[0]
/** What Vant's field doesn't know: see the `Rules` of `typed.ts`. */
const ours = { card: Boolean, checked: Boolean, asTyped: Boolean }

/**
 * Every `van-field` is this one. Vant's own cuts a text to its `maxlength` as soon as it shows it, and the next save
 * would store that. Here a stored text that is longer stays whole; who edits it can only make it shorter.
 */
const roomOf = ({ maxlength, modelValue }: Props) =>
  maxlength ? Math.max(Number(maxlength), [...String(modelValue ?? '')].length) : undefined

/**
 * The page gets a text as it goes out, whenever that is. While somebody types, the field keeps what he typed: without
 * the blank, the next word would be joined to the last one.
 */
function keepTyped(field: HTMLElement, finish: (text: string) => string) {
  let typed = ''
  field.addEventListener('input', ({ target }) => (typed = (target as HTMLInputElement).value), true)
  field.addEventListener('blur', () => (typed = ''), true)
  return (text: Props['modelValue']) => (typed && finish(typed) === String(text ?? '') ? typed : text)
}

const isInput = (target: EventTarget | null) => target instanceof HTMLInputElement && !target.readOnly

/**
 * The first tap on a field may land left of its short text, and would put the cursor before it: the cursor goes to the
 * end. A number is selected, so that typing replaces it. Further taps put the cursor where they land.
 */
function beginAtEnd(field: HTMLElement) {
  let begins = false
  field.addEventListener('mousedown', ({ target }) => (begins = target !== document.activeElement))
  field.addEventListener('click', ({ target }) => {
    if (!begins || !isInput(target)) return
    begins = false
    const input = target as HTMLInputElement
    if (input.inputMode) input.select()
    else if (input.selectionEnd === 0) input.setSelectionRange(input.value.length, input.value.length)
  })
}

/**
 * A long text grows its field: the text stands there a second time, unseen, and takes the room (`src/app/style.css`).
 * Vant's `autosize` shrinks the field at each letter to measure it, and whatever scrolls around it jumps.
 */
function growWithText(box: HTMLTextAreaElement, text: () => unknown) {
  const grow = () => (box.parentElement!.dataset.text = box.value || box.placeholder)
  box.addEventListener('input', grow)
  watch(text, grow, { immediate: true, flush: 'post' })
}

const setup: Setup = (props, context) => {
  const field = getCurrentInstance()!
  let shown = (text: Props['modelValue']) => text
  let finish = (text: string) => text
  const own = new Proxy(props, {
    get(target, name: keyof Props) {
      if (name === 'maxlength') return roomOf(target)
      return name === 'modelValue' ? shown(target.modelValue) : target[name]
    },
  })
  const emit: typeof context.emit = (name, ...values) =>
    context.emit(name, ...(name === 'update:modelValue' ? [finish(values[0])] : values))
  // Vant puts the text into the field in its own `onMounted`: this one is registered after it, and finds the text.
  const render = VantField.setup!(own, { ...context, emit })
  onMounted(() => {
    const element = field.proxy!.$el as HTMLElement
    beginAtEnd(element)
    const box = element.querySelector('textarea')
    if (box) growWithText(box, () => [props.modelValue, props.placeholder])
    const rules = () => {
      const { maxlength, formatter, card, checked, asTyped } = props as Props &
        Record<keyof typeof ours, boolean>
      return { limit: Number(maxlength || Infinity), card, checked: checked || !!formatter, asTyped }
    }
    readTyped(element, rules)
    const text = box ?? element.querySelector('input')
    if (!text) return
    finish = (typed) => finished(typed, text, rules())
    shown = keepTyped(element, finish)
  })
  return render
}
export default { ...VantField, props: { ...VantField.props, ...ours }, setup }
