import { until } from '@vueuse/core'
import {
  hasInjectionContext,
  inject,
  nextTick,
  onBeforeUnmount,
  onMounted,
  onScopeDispose,
  ref,
  watch,
  type InjectionKey,
} from 'vue'
import { messages, showToast } from './feedback'
import { CallFailed, FAILURE } from './http'
import { goBack, pageBelow, topPage, type OpenPage } from './navigation'
import { steps } from './steps'

export const pageKey: InjectionKey<OpenPage> = Symbol('page')
/** Handlers that the page's frame calls. */
export const pullDownHandlers = new WeakMap<OpenPage, () => Promise<unknown> | void>()

/** The page that asks; none outside of pages. */
const ownPage = () => (hasInjectionContext() ? inject(pageKey, undefined) : undefined)
/** The user is on this page, and no other one covers it. */
const isOpen = (page: OpenPage) => page.key === topPage.value?.key

/** A way to say what concerns this page alone: whoever has gone on to another one isn't disturbed there. */
export function usePageToast(say: (text: string) => unknown = showToast) {
  const page = ownPage()
  return (text: string) => {
    if (!page || isOpen(page)) say(text)
  }
}

/**
 * A way to wait for the user's return to this page: what only it shows doesn't hold up the page above. Tells whether he
 * has come; a page that was closed needs nothing more.
 */
export function usePageTurn() {
  const page = ownPage()
  const closed = ref(false)
  onScopeDispose(() => (closed.value = true), true)
  return async () => {
    if (page) await until(() => closed.value || isOpen(page)).toBe(true)
    return !closed.value
  }
}

/** Rises when something is saved whose page the user has left meanwhile. */
const lateSaves = ref(0)

/** Rise when a step has ended, and when the open page was refused one. */
const endings = ref(0)
const refusals = ref(0)

/** How many steps the user has taken that may have changed what the back end counts. */
export let stepsTaken = 0

/** Runs a step of the open page: what may no longer hold after it is read anew. */
export async function asStep<Result>(step: () => Promise<Result>) {
  const page = topPage.value
  const { refused } = steps
  const said = messages
  steps.running++
  try {
    return await step()
  } catch (error) {
    if (error instanceof CallFailed && !error.sessionLost) {
      steps.lost++
      // An older message stood in the way, but the user waits for this one.
      if (error.untold && said === messages) showToast(FAILURE)
    }
    throw error
  } finally {
    steps.running--
    stepsTaken++
    endings.value++
    if (steps.refused !== refused && page === topPage.value) refusals.value++
  }
}

/**
 * Has something read again that may no longer hold: after a step that got no answer, be it of a page above, and if it
 * is told so after one that was refused, too. The result is to be called when a reading has come: until then it is made
 * again after every step and on return. What the page itself reads then comes first.
 */
export function useSecondLook(read: () => unknown, afterRefusals = true) {
  const page = ownPage()
  let known = steps.lost
  if (page)
    watch(
      [refusals, endings, topPage],
      ([refused], [before]) => {
        const isDue = known !== steps.lost || (afterRefusals && refused !== before)
        if (isDue && isOpen(page)) nextTick(read)
      },
      { flush: 'post' },
    )
  return () => void (known = steps.lost)
}

/** Rises when the user asks again for something that couldn't be read. */
const retries = ref(0)
export const askAgain = () => void retries.value++

/** Has something that the open page lacks read again with whatever else it lacks: one tap brings the page back. */
export function useRetry(read: () => unknown) {
  const page = ownPage()
  if (page) watch(retries, () => isOpen(page) && read())
}

interface PageEvents {
  /** Every arrival by navigation, the first included; not the return from a camera, a picker or another app. */
  show?: () => void
  /** Reads what the page shows: at every arrival, and when a save has ended only after its page was left. */
  refresh?: () => unknown
  /** Another page covers this one, or it is closed. */
  hide?: () => void
  /** The user pulled the page down; the indicator stays until the promise settles. */
  pullDown?: () => Promise<unknown> | void
}

/**
 * What a page knows of its own life. Its steps belong to it: while the user is on another page, going back or a
 * delayed step must not move that one. It waits for the user's return, so that nobody finds a form that is done.
 */
export function usePage(events: PageEvents = {}) {
  const page = inject(pageKey)!
  const isTop = () => isOpen(page)
  const timers = new Set<ReturnType<typeof setTimeout>>()
  const due: (() => void)[] = []
  const onceTop = (step: () => void) => void (isTop() ? step() : due.push(step))
  let shown = false

  function arrive() {
    if (shown || !isTop()) return
    due.splice(0).forEach(onceTop)
    // One of these steps may have left the page.
    if (!isTop()) return
    shown = true
    events.show?.()
    events.refresh?.()
  }
  function leave() {
    if (!shown) return
    shown = false
    events.hide?.()
  }

  onMounted(arrive)
  watch(
    [topPage, lateSaves],
    () => {
      if (!isTop()) leave()
      else if (!shown) arrive()
      else events.refresh?.()
    },
    { flush: 'post' },
  )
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
    /** Has the arrow beside the title return to an earlier step; without one it leaves the page. */
    setStepBack(step?: () => void) {
      page.stepBack = step
    },
    /** Something was saved here. If the user has gone on meanwhile, the page that is open now reads it. */
    saved() {
      page.entries = 0
      stepsTaken++
      if (!isTop()) lateSaves.value++
    },
    /** Leaves this page, at once or as soon as the user comes back to it. */
    back(steps = 1) {
      onceTop(() => goBack(steps))
    },
    /** Runs a step later, or as soon as the user is then back on this page. */
    later(ms: number, step: () => void) {
      const timer = setTimeout(() => {
        timers.delete(timer)
        onceTop(step)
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
