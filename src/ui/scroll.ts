import { onActivated, onBeforeUnmount, onDeactivated, onMounted, type ShallowRef } from 'vue'

/** The nearest part around an element that scrolls: its page, or the sheet or column in which it stands. */
export function scrollerOf(element: Element) {
  let part = element.parentElement
  while (part && !/auto|scroll/.test(getComputedStyle(part).overflowY)) part = part.parentElement
  return part
}

/** When other rows take the place of these, a user who was far down sees them from the top. */
export function scrollToStart(rows: Element) {
  const above = rows.getBoundingClientRect().top - (scrollerOf(rows)?.getBoundingClientRect().top ?? 0)
  if (above < parseFloat(getComputedStyle(rows).scrollMarginTop)) rows.scrollIntoView()
}

/**
 * Tells a page's styles the height of a bar that stays in view at its top (`--above`) or bottom (`--below`), so that
 * nothing ends up behind it.
 */
export function useBarHeight(name: '--above' | '--below', bar: Readonly<ShallowRef<HTMLElement | null>>) {
  let page: HTMLElement | null = null
  const watcher = new ResizeObserver(() => page?.style.setProperty(name, `${bar.value?.offsetHeight}px`))
  function appear() {
    page = bar.value!.closest('.page')
    watcher.observe(bar.value!)
  }
  function leave() {
    watcher.disconnect()
    page?.style.removeProperty(name)
  }
  onMounted(appear)
  onBeforeUnmount(leave)
  // A part of a page that is kept alive while hidden has no bar in view.
  onActivated(appear)
  onDeactivated(leave)
}
