import { reactive, readonly } from 'vue'

/**
 * The loading indicator and the toast are two layers: hiding the one never swallows the other, and a message
 * about a failure takes the place of the indicator, so that nobody is left under a mask.
 */
const state = reactive({
  loading: undefined as { title: string; mask: boolean } | undefined,
  toast: undefined as { text: string; icon?: 'success' | 'fail'; mask: boolean } | undefined,
})
export const feedback = readonly(state)

let loadingTimer: ReturnType<typeof setTimeout> | undefined
let toastTimer: ReturnType<typeof setTimeout> | undefined

/** Shows the loading indicator after `delay` ms, and for `hideAfter` ms at most. */
export function showLoading(title = '加载中', delay = 0, mask = true, hideAfter = 600_000) {
  clearTimeout(loadingTimer)
  const show = () => {
    state.loading = { title, mask }
    loadingTimer = setTimeout(hideLoading, hideAfter)
  }
  if (delay) loadingTimer = setTimeout(show, delay)
  else show()
}

export function hideLoading() {
  clearTimeout(loadingTimer)
  state.loading = undefined
}

interface ToastOptions {
  icon?: 'success' | 'fail'
  duration?: number
  delay?: number
  /** Blocks touches while the toast shows. */
  mask?: boolean
}

/** Shows a short message, in place of the one before. */
export function showToast(text: string | undefined | null, options: ToastOptions = {}) {
  clearTimeout(toastTimer)
  const { icon, duration = 2000, delay = 0, mask = false } = options
  const show = () => {
    state.toast = text ? { text, icon, mask } : undefined
    toastTimer = setTimeout(hideToast, duration)
  }
  if (delay) toastTimer = setTimeout(show, delay)
  else show()
}

export function hideToast() {
  clearTimeout(toastTimer)
  state.toast = undefined
}

export interface Question {
  title?: string
  message: string
  confirmText?: string
  cancelText?: string
  /** Red confirm text, for what can't be undone. */
  danger?: boolean
}

async function ask(question: Question, cancellable: boolean): Promise<boolean> {
  const [{ showDialog }] = await Promise.all([import('vant/es/dialog'), import('vant/es/dialog/style/index')])
  return showDialog({
    title: question.title,
    message: question.message,
    showCancelButton: cancellable,
    confirmButtonText: question.confirmText ?? '确定',
    cancelButtonText: question.cancelText ?? '取消',
    confirmButtonColor: question.danger ? 'var(--serious)' : 'var(--deep)',
    messageAlign: 'center',
  }).then(
    () => true,
    () => false,
  )
}

/** Asks and tells whether the user agreed. */
export const askUser = (question: Question) => ask(question, true)

/** A notice with one button; done once it was closed. */
export const tellUser = (message: string, title = '提示', confirmText = '确定') =>
  ask({ title, message, confirmText }, false)
