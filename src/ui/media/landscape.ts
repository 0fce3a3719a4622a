import { ref, watch } from 'vue'
import { turnScreen } from '@/platform/orientation'
import { usePage } from '@/services/page'

/** A switch for a page that is better seen wide. The phone turns with it, and back whenever the page is left. */
export function useLandscape() {
  const wide = ref(false)
  const turn = () => turnScreen(wide.value ? 'landscape' : 'portrait')
  // At once ('sync'), since a later watcher no longer runs when the page is being closed.
  watch(wide, turn, { flush: 'sync' })
  usePage({
    show: () => void (wide.value && turn()),
    hide: () => void (wide.value && turnScreen('portrait')),
  })
  return wide
}
