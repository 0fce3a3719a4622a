import { usePage } from '@/services/page'

/** Waits until the back end has heard that alarms are handled. Whoever has gone back by then sees the risks counted anew. */
export function useHandled(told: Promise<unknown>) {
  const { isTop, saved } = usePage()
  const count = () => {
    if (!isTop()) saved()
  }
  // If the answer got lost, the back end may still have heard.
  told.then(count, count)
}
