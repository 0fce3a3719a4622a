import { watch } from 'vue'
import { openPages, topPage } from '@/services/navigation'

/**
 * For a page that has done its part of a sign-in: the result runs the step that moves the screen on. Whoever has
 * opened another page meanwhile isn't disturbed there, but led on once they are back, on this page or on one below it.
 */
export function prepareToLeadOn() {
  const done = new Set(openPages.value.map(({ key }) => key))
  const isFree = () => !!topPage.value && done.has(topPage.value.key)

  return (step: () => void) => {
    if (isFree()) return step()
    const stop = watch(isFree, () => {
      stop()
      step()
    })
  }
}
