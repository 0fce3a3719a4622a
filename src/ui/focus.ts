import { showToast } from '@/services/feedback'

/** Puts the cursor into a field when its page opens. Without scrolling: the page is still sliding in. */
export const vFocus = {
  mounted: (element: HTMLElement) => element.querySelector('input')?.focus({ preventScroll: true }),
}

/** When the user last read that a field didn't take what he had entered. */
export let refusedAt = 0

/** Says what a field didn't take. A tap that has begun before, on "save" say, doesn't count: he hasn't read it yet. */
export function tellRefusal(reason: string) {
  refusedAt = performance.now()
  showToast(reason)
}

/** The same for a whole entry; takes the cursor out of the field, as the next keys would make a wrong number. */
export function refuseEntry(reason: string) {
  ;(document.activeElement as HTMLElement | null)?.blur()
  tellRefusal(reason)
}
