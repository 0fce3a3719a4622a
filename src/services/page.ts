import { tryOnScopeDispose } from '@vueuse/core'
import {
  hasInjectionContext,
  inject,
  nextTick,
  onBeforeUnmount,
  onMounted,
  ref,
  watch,
  type InjectionKey,
} from 'vue'
import { messages, showToast } from './feedback'
import { CallFailed, calls, FAILURE } from './http'
import { goBack, pageBelow, topPage, type OpenPage, type Renewal } from './navigation'

export const pageKey: InjectionKey<OpenPage> = Symbol('page')
/** Handlers that the page's frame calls. */
export const pullDownHandlers = new WeakMap<OpenPage, () => Promise<unknown> | void>()

/** The page whose code calls this; undefined outside of pages. */
const ownPage = () => (hasInjectionContext() ? inject(pageKey, undefined) : undefined)
/** The user is on this page, and no other one covers it. */
const isOpen = (page: OpenPage) => page.key === topPage.value?.key

/** Shows messages that concern only this page, and none after the user has left it. */
export function usePageToast(say: (text: string) => unknown = showToast) {
  const isHere = usePageState()
  return (text: string) => {
    if (isHere()) say(text)
  }
}

/** Tells whether the page that calls this is open, and not covered or closed. */
export function usePageState() {
  const page = ownPage()
  return () => !page || isOpen(page)
}

// Steps of the user are numbered, and a reading notes the `newest` number as it begins: so it can tell which steps came
// later. An example:
// - A list is being read, at 0, when the user deletes rice, step 1. That has `ended` by the time of the list's answer,
//   which may still have the rice: the list is read again, at 1.
// - He deletes salt, step 2, and gets no answer. That is `doubtful`, the salt may be gone: the list is read again, at 2.
// - He saves the price of flour, step 3, and goes back before the answer. The list is read on his return, at 3. The save
//   was `late`: it counts once more when it ends, as 4, and the list is read again.

/** The number of the newest step. */
let newest = 0
/** The highest number of a step that has ended. */
let ended = 0
/**
 * The highest number of a step after which pages may show outdated data: the back end refused something or didn't
 * answer, or the dialog that saved something was closed before the answer.
 */
let doubtful = 0
/** The highest number of a save that ended only after its page was left. */
let late = 0
/** Rises when a step has ended, and when the user asks again for what couldn't be read. */
const looks = ref(0)
export const askAgain = () => void looks.value++

/** Runs a step of the user. */
export async function asStep<Result>(step: () => Promise<Result>) {
  const page = topPage.value
  const { sent, failed } = calls
  const said = messages
  let number = ++newest
  try {
    return await step()
  } catch (error) {
    // An older message stood in the way, but the user waits for this one.
    if (error instanceof CallFailed && error.untold && said === messages) showToast(FAILURE)
    throw error
  } finally {
    if (calls.sent !== sent) {
      if (calls.failed !== failed) {
        // If the user has left meanwhile, the page that is open now may have read before the answer.
        if (page !== topPage.value) number = ++newest
        doubtful = Math.max(doubtful, number)
      }
      ended = Math.max(ended, number)
      looks.value++
    }
  }
}

/** Called when a page begins to read something; tells later what has happened since. */
export function beginReading() {
  const number = newest
  return {
    /** A step that began later has ended: the answer may be from before. */
    isOvertaken: () => ended > number,
    /** After such a step, what was read may no longer hold. */
    isInDoubt: () => doubtful > number,
  }
}

/**
 * Has the open page look whether it has to read something: after every step, at every return, and when the user asks
 * again. What the page reads by itself on return then comes first.
 */
export function useLook(look: () => unknown) {
  const page = ownPage()
  if (page) watch([looks, topPage], () => isOpen(page) && nextTick(look), { flush: 'post' })
}

/** Has the page say that something on it is still being read anew, or couldn't be: `renewal` tells which. */
export function useRenewal(renewal: () => Renewal) {
  const page = ownPage()
  if (!page) return
  page.renewals.add(renewal)
  tryOnScopeDispose(() => page.renewals.delete(renewal))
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
 * Tells a page when it opens and closes, and lets it lead on. While the user is on another page, going back and delayed
 * steps wait for his return: they must not move that one, but a form that is done closes as soon as he is back.
 */
export function usePage(events: PageEvents = {}) {
  const page = inject(pageKey)!
  const isTop = () => isOpen(page)
  const timers = new Set<ReturnType<typeof setTimeout>>()
  const due: (() => void)[] = []
  const onceTop = (step: () => void) => void (isTop() ? step() : due.push(step))
  let shown = false
  /** The dialog, or whatever else of the page called this, is no longer there. */
  let closed = false
  /** The newest step when the page was refreshed last. */
  let refreshed = 0

  function refresh() {
    refreshed = newest
    events.refresh?.()
  }
  function arrive() {
    if (shown || !isTop()) return
    due.splice(0).forEach(onceTop)
    // One of these steps may have left the page.
    if (!isTop()) return
    shown = true
    events.show?.()
    refresh()
  }
  function leave() {
    if (!shown) return
    shown = false
    events.hide?.()
  }

  onMounted(arrive)
  watch(
    [topPage, looks],
    () => {
      if (!isTop()) leave()
      else if (!shown) arrive()
      else if (late > refreshed) refresh()
    },
    { flush: 'post' },
  )
  onBeforeUnmount(() => {
    closed = true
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
      ended = ++newest
      if (!isTop()) {
        late = newest
        looks.value++
      }
      // A dialog that was closed before the answer can't tell the page: it reads everything again.
      else if (closed) doubtful = newest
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
