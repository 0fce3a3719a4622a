import { useIntervalFn } from '@vueuse/core'
import { computed, ref } from 'vue'

const SECONDS = 60

interface Texts {
  /** What the button says until a code was sent. */
  first?: string
  /** What follows the seconds while they run. */
  running: string
}

/** The wait before another SMS code can be asked for, and the text of the button that asks. */
export function useSmsCountdown({ first = '重新获取', running }: Texts) {
  const end = ref(0)
  const seconds = ref(0)
  const label = computed(() => (seconds.value ? seconds.value + running : end.value ? '重新获取' : first))

  // Counted by the clock: the phone may hold timers back while the user looks the code up in another app.
  const { pause, resume } = useIntervalFn(
    () => {
      seconds.value = Math.max(0, Math.round((end.value - Date.now()) / 1000))
      if (!seconds.value) pause()
    },
    1000,
    { immediate: false, immediateCallback: true },
  )

  function start() {
    end.value = Date.now() + SECONDS * 1000
    resume()
  }
  return { seconds, label, start }
}
