import { showToast } from '@/services/feedback'

/** Puts the cursor into a field when its page opens. Without scrolling: the page is still sliding in. */
export const vFocus = {
  mounted: (element: HTMLElement) => element.querySelector('input')?.focus({ preventScroll: true }),
}

/** Takes the cursor out of the field that has it: further keys go nowhere. */
export const leaveField = () => (document.activeElement as HTMLElement | null)?.blur()

/** Tells why an entry was emptied. What is still typed of it would otherwise stand as another one. */
export function refuseEntry(reason: string) {
  leaveField()
  showToast(reason)
}
