import { showToast } from '@/services/feedback'

/** Puts the cursor into a field when its page opens. Without scrolling: the page is still sliding in. */
export const vFocus = {
  mounted: (element: HTMLElement) => element.querySelector('input')?.focus({ preventScroll: true }),
}

/** Says why an entry is refused, and takes the cursor out of the field: the next keys would make a wrong number. */
export function refuseEntry(reason: string) {
  ;(document.activeElement as HTMLElement | null)?.blur()
  showToast(reason)
}
