import { computed, reactive, ref, shallowRef } from 'vue'
import {
  find,
  keepFound,
  latest,
  reads,
  refused,
  withChanges,
  type Change,
} from '@/features/watch/risks/reads'
import { whileLoading } from '@/services/feedback'
import { beginReading, useLook, usePage } from '@/services/page'
import { allKinds, ownReads } from './reads'

/** While answers are missing, the list takes in the others only so often (ms): its rows come together. */
const INTERVAL = 1000

const isKnown = (change?: Change) => !!change && change !== refused

/**
 * A store's open risks, collected anew at every arrival, and again when alarms that were looked at count as handled.
 * What was found before stays until there is a new answer. The home tab below learns of it, too.
 */
export function useOpenRisks(shopId: number) {
  const own = shallowRef<(Change | undefined)[]>([])
  const collecting = ref(true)
  let collection = 0
  const found = () => [...reads.map((_, place) => latest.found[place]), ...own.value]

  async function collect() {
    const mine = ++collection
    collecting.value = true
    latest.reading = beginReading()
    const changes = found()
    const show = () => {
      if (mine !== collection) return
      keepFound(shopId, changes.slice(0, reads.length))
      own.value = changes.slice(reads.length)
    }
    const timer = setInterval(show, INTERVAL)
    const answers = [...reads, ...ownReads].map(async (read, place) => {
      changes[place] = (await find(read, shopId)) ?? changes[place]
    })
    await whileLoading('加载中', () => Promise.all(answers), { mask: false, delay: 300 })
    clearInterval(timer)
    show()
    if (mine !== collection) return
    collecting.value = false
  }
  usePage({ refresh: collect })
  useLook(() => collecting.value || !latest.reading.isInDoubt() || collect())

  return reactive({
    open: computed(() => withChanges(found(), allKinds()).filter(({ num }) => Number(num) > 0)),
    collecting,
    /** Some can't be read. */
    incomplete: computed(() => !collecting.value && !found().every(isKnown)),
    collect,
  })
}
