/** Puts the cursor into a field when its page opens. Without scrolling: the page is still sliding in. */
export const vFocus = {
  mounted: (element: HTMLElement) => element.querySelector('input')?.focus({ preventScroll: true }),
}
