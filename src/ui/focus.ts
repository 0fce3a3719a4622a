import { showToast } from '@/services/feedback'

/** Puts the cursor into a field when its page opens. Without scrolling: the page is still sliding in. */
export const vFocus = {
  mounted: (element: HTMLElement) => element.querySelector('input')?.focus({ preventScroll: true }),
}

/** Says why an entry isn't taken, and ends the typing: whatever is typed after that would pass for a new entry. */
export function refuseEntry(reason: string) {
  ;(document.activeElement as HTMLElement | null)?.blur()
  showToast(reason)
}
