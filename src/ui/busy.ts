import { ref } from 'vue'

/** Guards a sending button: while its step runs, further taps do nothing. Failures the client reports end it. */
export function useBusy() {
  const busy = ref(false)
  async function once(step: () => Promise<unknown>) {
    if (busy.value) return
    busy.value = true
    try {
      await step()
    } finally {
      busy.value = false
    }
  }
  return { busy, once }
}
