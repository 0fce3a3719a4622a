import { onBeforeUnmount } from 'vue'

/** What pages tell one another across the stack, with what they hand over. */
interface Events {
  /** The id of a diner's feedback whose reply or publication was changed. */
  'global-event': number | string
}
type Listener<Name extends keyof Events> = (value: Events[Name]) => void

const listeners: { [Name in keyof Events]: Set<Listener<Name>> } = { 'global-event': new Set() }

/** Reaches pages that stay alive behind others; each stops listening when it closes. */
export const EventBus = {
  $emit<Name extends keyof Events>(name: Name, value: Events[Name]) {
    listeners[name].forEach((listener) => listener(value))
  },
  $on<Name extends keyof Events>(name: Name, listener: Listener<Name>) {
    listeners[name].add(listener)
  },
  $off<Name extends keyof Events>(name: Name, listener: Listener<Name>) {
    listeners[name].delete(listener)
  },
}

/** Listens until the page closes. */
export function useEvent<Name extends keyof Events>(name: Name, listener: Listener<Name>) {
  EventBus.$on(name, listener)
  onBeforeUnmount(() => EventBus.$off(name, listener))
}
