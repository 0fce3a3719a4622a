/*
 * Runs four counts at once for the current filter and keeps the results together in one array,
 * which is empty until the first answers are in. Nothing is asked before `count` is called.
 */
import { shallowRef } from 'vue'
import { adviceNum, complaintNum, type FeedbackFilter } from '@/features/store/feedback/api'
import type { Reply } from '@/services/http'

/** How much feedback there is: all, complaints, advice, praise. What couldn't be counted counts as nothing. */
export function useCounts(filter: () => FeedbackFilter) {
  const counts = shallowRef<number[]>([])
  let question = 0

  async function count() {
    const mine = ++question
    const query = { ...filter(), current: 1, size: 10 }
    // A failed request becomes 0 here, since one rejection would otherwise lose all four counts.
    const read = (call: Promise<Reply<{ complaintCount?: unknown; adviceCount?: unknown } | null>>) =>
      call.then(
        ({ code, data }) => (code === 200 && Number(data?.complaintCount ?? data?.adviceCount)) || 0,
        () => 0,
      )
    const found = await Promise.all(
      [complaintNum(query), complaintNum(query, 1), adviceNum(query), complaintNum(query, 3)].map(read),
    )
    // If the filter changed and question 2 was asked meanwhile, the answers to question 1 are
    // dropped.
    if (mine === question) counts.value = found
  }

  return { counts, count }
}
