import { watch } from 'vue'
import { openPages, topPage } from '@/services/navigation'
import { SIGN_IN } from '@/services/routes'
import { getToken } from '@/services/session'

/**
 * For a page that has done its part of a sign-in: the result runs the step that moves the screen on. Whoever has
 * opened another page meanwhile isn't disturbed there, but led on once they are back, on this page or on one below
 * it; who is signed in, also on a new sign-in page.
 */
export function prepareToLeadOn() {
  const done = new Set(openPages.value.map(({ key }) => key))

  function isFree() {
    const page = topPage.value
    return !!page && (done.has(page.key) || (page.route.path === SIGN_IN && getToken() !== ''))
  }

  return (step: () => void) => {
    if (isFree()) return step()
    const session = getToken()
    const stop = watch(isFree, () => {
      stop()
      if (getToken() === session) step()
    })
  }
}
