import { showToast } from '@/services/feedback'

/** Puts the cursor into a field when its page opens. Without scrolling: the page is still sliding in. */
export const vFocus = {
  mounted: (element: HTMLElement) => element.querySelector('input')?.focus({ preventScroll: true }),
}

/** Tells why an entry wasn't taken. The cursor leaves its field: the rest of it would stand there as another one. */
export function refuseEntry(reason: string) {
  ;(document.activeElement as HTMLElement | null)?.blur()
  showToast(reason)
}
