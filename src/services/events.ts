import { onBeforeUnmount } from 'vue'

/** What pages tell one another across the stack, with what they hand over. */
interface Events {
  /** The id of a diner's feedback whose reply or publication was changed. */
  'global-event': number | string
  /** The id of an acceptance that was stored only after its form had been left. */
  'late-acceptance': number | string
  /** What became of a self-check journal only after its page had been left. */
  'late-journal': 'submitted' | 'reviewed'
  /** Goods were put into stock, or changed there, only after their editor had been left. */
  'late-stock': true
  /** Data, photos or the health archive of a member of the staff were saved. */
  'staff-saved': undefined
}
type Listener<Name extends keyof Events> = (value: Events[Name]) => void

const listeners: { [Name in keyof Events]: Set<Listener<Name>> } = {
  'global-event': new Set(),
  'late-acceptance': new Set(),
  'late-journal': new Set(),
  'late-stock': new Set(),
  'staff-saved': new Set(),
}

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
