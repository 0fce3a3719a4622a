import { whenever } from '@vueuse/core'
import { onBeforeUnmount, ref } from 'vue'
import { usePage } from '@/services/page'
import type { PagedList } from '@/ui/lists/pagedList'

/**
 * Tells the back end that the alarms of a list have been seen: when the page is closed, if there were any.
 * The risks below, which have just been counted, are counted again then.
 */
export function useSeenAlarms(alarms: Pick<PagedList<unknown>, 'rows'>, tell: () => Promise<unknown>) {
  const { saved } = usePage()
  const seen = ref(false)
  whenever(
    () => alarms.rows.length,
    () => (seen.value = true),
    { once: true },
  )
  onBeforeUnmount(() => {
    // If the answer got lost, the back end may still have heard.
    if (seen.value) tell().then(saved, saved)
  })
}
