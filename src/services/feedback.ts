import { until } from '@vueuse/core'
import { computed, reactive, readonly, shallowReactive } from 'vue'
import { topPage, type OpenPage } from './navigation'

interface LoadingStep {
  text: string
  mask: boolean
  page?: OpenPage
}
/** After so many ms without an answer, the user may look around and leave. The step goes on. */
export const PATIENCE = 10_000

/** The steps that run under a loading indicator, the newest last. */
const steps = shallowReactive<LoadingStep[]>([])
/** What the user is asked, one after another. */
const questions = shallowReactive<AskedQuestion[]>([])
export const openQuestion = computed<AskedQuestion | undefined>(() => questions[0])

/** The loading indicator and the toast are two layers: hiding the one never swallows the other. */
const state = reactive({
  loading: computed(() => {
    // Each page shows only its own steps, and none while a question is open: their mask would cover it.
    const shown = steps.filter(({ page }) => page === topPage.value)
    return shown.length && !openQuestion.value
      ? { text: shown[shown.length - 1].text, mask: shown.some(({ mask }) => mask) }
      : undefined
  }),
  toast: undefined as { text: string; icon?: 'success' | 'fail'; mask: boolean } | undefined,
})
export const feedback = readonly(state)

let toastTimer: ReturnType<typeof setTimeout> | undefined
/** A message is open, or opens in a moment, and the user has tapped or typed nothing since. */
let standing = false
/** No other message takes the place of this one while it stands. */
let firm = false
/** The user taps or types something: a new message may now take the place of the older one. */
export const moveOn = () => void (standing = false)
/** Counts the messages: a step sees from it whether there was one since it began. */
export let messages = 0

interface LoadingOptions {
  /** Whether touches are blocked meanwhile. */
  mask?: boolean
  /** A step that takes less ms than this shows no indicator. */
  delay?: number
  /** The page that the step belongs to, where the user may have left it. */
  page?: OpenPage
}

/** Shows the loading indicator while a step runs, however it ends; of several steps until the last one is done. */
export async function whileLoading<Result>(
  text: string,
  step: () => Promise<Result>,
  { mask = true, delay = 0, page = topPage.value }: LoadingOptions = {},
): Promise<Result> {
  const mine = shallowReactive({ text, mask, page })
  const timer = setTimeout(() => steps.push(mine), delay)
  const unmask = setTimeout(() => (mine.mask = false), PATIENCE)
  try {
    return await step()
  } finally {
    clearTimeout(timer)
    clearTimeout(unmask)
    if (steps.includes(mine)) steps.splice(steps.indexOf(mine), 1)
  }
}

interface ToastOptions {
  icon?: 'success' | 'fail'
  duration?: number
  delay?: number
  /** Blocks touches while the toast shows. */
  mask?: boolean
  /** Later messages don't take its place, until it ends or the user taps or types something. */
  firm?: boolean
}

/** Shows a short message, in place of the one before. */
export function showToast(text: string | undefined | null, options: ToastOptions = {}) {
  if (standing && firm) return
  clearTimeout(toastTimer)
  standing = !!text
  firm = !!options.firm
  messages++
  const { icon, duration = 2000, delay = 0, mask = false } = options
  const show = () => {
    state.toast = text ? { text, icon, mask } : undefined
    toastTimer = setTimeout(hideToast, duration)
  }
  if (delay) toastTimer = setTimeout(show, delay)
  else show()
}

/** How many steps run that tell the user themselves how they end. */
let quiet = 0
/** Runs a step during which `mention` says nothing. */
export async function quietly<Result>(step: () => Promise<Result>) {
  quiet++
  try {
    return await step()
  } finally {
    quiet--
  }
}

/**
 * Shows a message that the user doesn't wait for, say that a page couldn't read something, unless another message is
 * open. Tells whether it was shown.
 */
export function mention(text: string) {
  if (standing || quiet) return false
  showToast(text)
  return true
}

export function hideToast() {
  clearTimeout(toastTimer)
  standing = false
  state.toast = undefined
}

export interface Question {
  title?: string
  message: string
  confirmText?: string
  cancelText?: string
  /** Red confirm text, for what can't be undone. */
  danger?: boolean
  /** The page that the question belongs to, if the user may have left it meanwhile; null if it belongs to none. */
  page?: OpenPage | null
}

/** What the user chose; undefined if he closed the question, or left its page. */
type Answer = boolean | undefined

interface AskedQuestion extends Question {
  id: number
  /** It only tells something: there is nothing to choose. */
  notice: boolean
  answer: (choice?: boolean) => void
}

let lastId = 0
function ask(question: Question, notice = false) {
  const { page = topPage.value, message } = question
  // A double tap asks only once: the same question again gets undefined as its answer.
  if (questions.some((asked) => asked.page === page && asked.message === message))
    return Promise.resolve(undefined)
  return new Promise<Answer>((resolve) => {
    const asked: AskedQuestion = {
      ...question,
      page,
      id: ++lastId,
      notice,
      answer(choice) {
        if (questions.includes(asked)) questions.splice(questions.indexOf(asked), 1)
        resolve(choice)
      },
    }
    questions.push(asked)
    // The question closes when its page is left.
    if (page)
      until(topPage)
        .not.toBe(page)
        .then(() => asked.answer())
  })
}

/** Asks whether something is to happen. Without an answer nothing may be deleted, sent or thrown away. */
export const askUser = (question: Question) => ask(question)

/** A notice with one button; done once it was closed. */
export const tellUser = (message: string, title = '提示', confirmText = '确定') =>
  ask({ title, message, confirmText }, true)
