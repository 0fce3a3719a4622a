import VantField from 'vant/es/field'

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

const setup: Setup = (props, context) => VantField.setup!(withRoom(props), context)
export default { ...VantField, setup }
