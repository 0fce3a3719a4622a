import { ref } from 'vue'
import { asStep } from '@/services/page'

/**
 * Guards a sending button: while its step runs, further taps do nothing. After a step that returns 'leaving' they never
 * do again, since the page is about to close. After one that was refused or got no answer, the page reads anew what may
 * no longer hold; not so where it only `opens` something.
 */
export function useBusy({ opens = false } = {}) {
  const busy = ref(false)
  async function once(step: () => Promise<unknown>) {
    if (busy.value) return
    busy.value = true
    let leaving = false
    try {
      leaving = (await (opens ? step() : asStep(step))) === 'leaving'
    } finally {
      busy.value = leaving
    }
  }
  return { busy, once }
}
