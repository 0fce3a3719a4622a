import { inject, onBeforeUnmount, onMounted, watch, type InjectionKey } from 'vue'
import { goBack, pageBelow, topPage, type OpenPage } from './navigation'

export const pageKey: InjectionKey<OpenPage> = Symbol('page')
/** Handlers that the page's frame calls. */
export const pullDownHandlers = new WeakMap<OpenPage, () => Promise<unknown> | void>()

interface PageEvents {
  /** Every arrival by navigation, the first included; not the return from a camera, a picker or another app. */
  show?: () => void
  /** Another page covers this one, or it is closed. */
  hide?: () => void
  /** The user pulled the page down; the indicator stays until the promise settles. */
  pullDown?: () => Promise<unknown> | void
}

/**
 * What a page knows of its own life. Its steps belong to it: once the user has gone on, going back, a delayed
 * step or a late reply of this page must not move the page that is now on top.
 */
export function usePage(events: PageEvents = {}) {
  const page = inject(pageKey)!
  const isTop = () => topPage.value?.key === page.key
  const timers = new Set<ReturnType<typeof setTimeout>>()
  let shown = false

  function arrive() {
    if (shown || !isTop()) return
    shown = true
    events.show?.()
  }
  function leave() {
    if (!shown) return
    shown = false
    events.hide?.()
  }

  onMounted(arrive)
  watch(topPage, () => (isTop() ? arrive() : leave()), { flush: 'post' })
  onBeforeUnmount(() => {
    leave()
    timers.forEach(clearTimeout)
  })
  if (events.pullDown) pullDownHandlers.set(page, events.pullDown)

  return {
    isTop,
    setTitle(title: string) {
      page.title = title
    },
    /** Leaves this page; does nothing when it has been left already. */
    back(steps = 1) {
      if (isTop()) goBack(steps)
    },
    /** Runs a step later, if this page is then still on top. */
    later(ms: number, step: () => void) {
      const timer = setTimeout(() => {
        timers.delete(timer)
        if (isTop()) step()
      }, ms)
      timers.add(timer)
    },
    /** Lets the page above call these functions. */
    offer(functions: OpenPage['offers']) {
      Object.assign(page.offers, functions)
    },
    /** Calls a function that the page below offers, if there is one. */
    callBelow(name: string, ...args: unknown[]) {
      const offered = pageBelow(page)?.offers[name] as ((...args: unknown[]) => unknown) | undefined
      return offered?.(...args)
    },
  }
}
