import { reactive, shallowRef } from 'vue'
import {
  statisticsNotsubmit,
  statisticsSubmit,
  type PeriodQuery,
} from '@/features/inspection/journal/statisticsApi'
import { usePagedList } from '@/ui/lists/pagedList'

export const IN_TIME = 0
const LATE = 1
export const MISSING = 2

type Period = Omit<PeriodQuery, 'submitStatus' | 'tab' | 'current' | 'size' | 'pages'>

/** The journals of a period in one state as a list, and how many there are in each. */
export function useJournals(period: () => Period, state: () => number) {
  /** Every search counts into a record of its own, so that late replies can't change the figures of the next one. */
  const totals = shallowRef<Record<number, number>>({})

  const queryOf = (submitStatus: number) => ({
    ...period(),
    submitStatus,
    tab: submitStatus === IN_TIME ? 1 : 2,
    pages: 1,
  })

  async function load(query: PeriodQuery) {
    const counted = totals.value
    const ask = query.submitStatus === MISSING ? statisticsNotsubmit : statisticsSubmit
    const reply = await ask(query)
    if (reply.code === 200 && query.current === 1) counted[query.submitStatus] = reply.data?.total ?? 0
    return reply
  }

  const journals = usePagedList({
    load,
    refusal: '服务器错误',
    filter: () => queryOf(state()),
    after: (_, pages) => ({ pages }),
    size: 20,
  })

  /** Another period, or another part of the organisation. */
  function search() {
    totals.value = reactive({})
    journals.refresh()
    for (const other of [IN_TIME, LATE, MISSING])
      if (other !== state()) load({ ...queryOf(other), current: 1, size: 0 })
  }

  return { journals, totals, search }
}
