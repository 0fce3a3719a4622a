import { ref, watch, type Ref } from 'vue'

/**
 * The open state of a calendar behind a text button, which the page may also steer: it is reported at once when
 * the calendar opens, and 250 ms after it has closed.
 */
export function useCalendarButton(steered: Ref<boolean>, report: (open: boolean) => void) {
  const visible = ref(steered.value)
  watch(steered, (open) => (visible.value = open))
  watch(visible, (open) => {
    const tell = () => {
      report(visible.value)
      steered.value = visible.value
    }
    if (open) tell()
    else setTimeout(tell, 250)
  })
  return { visible, clickBtn: () => (visible.value = !visible.value) }
}
