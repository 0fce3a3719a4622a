import { watch } from 'vue'
import { openPages, topPage } from '@/services/navigation'

/**
 * For a page that signs the user in: returns a function for the step to the next page. If the user has opened another
 * page meanwhile, the step waits until he is back on this page, or on one below it.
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
