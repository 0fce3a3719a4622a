import VantField from 'vant/es/field'
import { getCurrentInstance, onMounted, watch } from 'vue'
import { readNumbers } from './typed'

type Setup = NonNullable<typeof VantField.setup>
type Props = Parameters<Setup>[0]

/**
 * Every `van-field` is this one. Vant's own cuts a text to its `maxlength` as soon as it shows it, and the next save
 * would store that. Here a stored text that is longer stays whole; who edits it can only make it shorter.
 */
const roomOf = ({ maxlength, modelValue }: Props) =>
  maxlength ? Math.max(Number(maxlength), [...String(modelValue ?? '')].length) : undefined

/**
 * With `v-model.trim` the page gets a text without the blanks around it. While somebody types, the field keeps them:
 * without the blank, the next word would be joined to the last one.
 */
function keepBlanks(field: HTMLElement) {
  let typed = ''
  field.addEventListener('input', ({ target }) => (typed = (target as HTMLInputElement).value), true)
  field.addEventListener('blur', () => (typed = ''), true)
  return (text: Props['modelValue']) => (typed.trim() === text ? typed : text)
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
  const own = new Proxy(props, {
    get(target, name: keyof Props) {
      if (name === 'maxlength') return roomOf(target)
      return name === 'modelValue' ? shown(target.modelValue) : target[name]
    },
  })
  // Vant puts the text into the field in its own `onMounted`: this one is registered after it, and finds the text.
  const render = VantField.setup!(own, context)
  onMounted(() => {
    const element = field.proxy!.$el as HTMLElement
    beginAtEnd(element)
    const box = element.querySelector('textarea')
    if (box) growWithText(box, () => [props.modelValue, props.placeholder])
    readNumbers(element, {
      limit: () => Number(props.maxlength ?? Infinity),
      checked: () => !!props.formatter,
    })
    if ((context.attrs.modelModifiers as { trim?: boolean })?.trim) shown = keepBlanks(element)
  })
  return render
}
export default { ...VantField, setup }
