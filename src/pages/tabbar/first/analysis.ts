import { useRafFn, useTimeoutFn } from '@vueuse/core'
import { computed, reactive, ref } from 'vue'
import type { shopRectify } from '@/features/watch/risks/countsApi'
import {
  counted,
  find,
  keepFound,
  latest,
  reads,
  rectifyRead,
  withChanges,
} from '@/features/watch/risks/reads'
import { baseRisks } from '@/features/watch/risks/risks'
import { whileLoading } from '@/services/feedback'
import { beginReading, usePage } from '@/services/page'
import { countRisks, scoreOf } from './score'

const STEP = 25

/**
 * Collects a store's open risks and ends in its score. The analysis takes its time, so that the counters can
 * answer; whatever answers later still counts as a risk, but no longer in the score. It goes on while no risk was
 * found and a counter is still to answer: then there is nothing to say yet. From the user's next return on, the score
 * follows what was found since, here or on the page of the risks.
 */
export function useAnalysis() {
  const state = ref<'collecting' | 'failed' | 'analysing' | 'scored' | 'done'>('collecting')
  const riskData = computed(() => countRisks(withChanges(latest.found, baseRisks())))
  /** Per cent. */
  const step = ref(0)
  const given = ref(100)
  const follows = ref(false)
  const score = computed(() => (follows.value ? scoreOf(riskData.value) : given.value))
  const noRisk = computed(() => scoreOf(riskData.value) === 100)
  /** Not everything could be looked at: there may be more risks. */
  const incomplete = computed(
    () =>
      (state.value === 'scored' || state.value === 'done') && reads.some((_, place) => !latest.found[place]),
  )
  /** No risk was found among what could be looked at: that is no good result. */
  const unknown = computed(() => state.value === 'failed' || (incomplete.value && noRisk.value))

  /** The user has done something since: the figures may be others. */
  const isOutdated = () => latest.reading.isOvertaken()

  let shopId = 0
  /** How many sources are still to answer. */
  let awaited = 0
  let collection = 0
  let elapsed = 0

  const page = usePage({
    show() {
      const running = state.value === 'analysing' || state.value === 'scored'
      if (unknown.value || (running && (isOutdated() || incomplete.value))) getSpaceList()
      else if (running) analyse()
      else if (state.value === 'done') follows.value = true
    },
    refresh() {
      if (isOutdated() || incomplete.value) follow()
    },
    hide() {
      progress.pause()
    },
  })

  async function getSpaceList(ofShop = shopId, rectifyRecords?: ReturnType<typeof shopRectify>) {
    shopId = ofShop
    const mine = ++collection
    progress.pause()
    ending.stop()
    latest.found = []
    latest.reading = beginReading()
    step.value = 0
    given.value = 100
    follows.value = false
    state.value = 'collecting'

    const first = () => Promise.all([add(0), add(1)])
    const answered = await whileLoading('加载中', first, { mask: false, delay: 300 })
    if (mine !== collection) return
    if (!answered.every(Boolean)) return void (state.value = 'failed')
    const others = reads.map((_, place) => place).slice(2)
    awaited = others.length
    others.forEach(async (place) => {
      // A card has asked for these already.
      const isKnown = rectifyRecords && reads[place] === rectifyRead
      await add(place, isKnown ? counted('rectify', () => rectifyRecords) : undefined)
      if (mine !== collection) return
      awaited--
      conclude()
    })
    analyse()
  }

  /** Takes over what a counter found. The answer to an earlier collection is dropped. */
  async function add(place: number, read = reads[place]) {
    const mine = collection
    const change = await find(read, shopId)
    if (mine !== collection) return false
    if (change) keepFound(shopId, Object.assign([...latest.found], { [place]: change }))
    return Boolean(change)
  }

  /** Counts anew without a word: what was found before stands until all have answered. */
  async function follow() {
    if (!follows.value) return
    const mine = ++collection
    latest.reading = beginReading()
    const found = await Promise.all(reads.map((read) => find(read, shopId)))
    if (mine !== collection) return
    keepFound(
      shopId,
      found.map((change, place) => change ?? latest.found[place]),
    )
  }

  function analyse() {
    ending.stop()
    elapsed = 0
    step.value = 0
    given.value = 100
    state.value = 'analysing'
    if (page.isTop()) progress.resume()
  }

  const progress = useRafFn(
    ({ delta }) => {
      elapsed += delta
      step.value = Math.min(Math.floor(elapsed / STEP), 100)
      if (step.value < 100) return
      progress.pause()
      conclude()
    },
    { immediate: false },
  )

  function conclude() {
    if (state.value !== 'analysing' || step.value < 100 || (awaited && noRisk.value)) return
    given.value = scoreOf(riskData.value)
    state.value = 'scored'
    ending.start()
  }
  const ending = useTimeoutFn(() => (state.value = 'done'), 1000, { immediate: false })

  return reactive({ state, riskData, step, score, incomplete, unknown, getSpaceList, follow })
}

export type Analysis = ReturnType<typeof useAnalysis>
