import { useRafFn, useTimeoutFn } from '@vueuse/core'
import { computed, reactive, ref, shallowRef } from 'vue'
import type { shopRectify } from '@/features/watch/risks/counts'
import { baseRisks } from '@/features/watch/risks/risks'
import { whileLoading } from '@/services/feedback'
import { usePage } from '@/services/page'
import { firstRisks, furtherRisks, type RiskSource } from './riskSources'
import { countRisks, scoreOf } from './score'

const STEP = 25

/**
 * Collects a store's open risks and ends in its score. The analysis takes its time, so that the counters can
 * answer; whatever answers later still counts as a risk, but no longer in the score. It goes on while no risk was
 * found and a counter is still to answer: then there is nothing to say yet.
 */
export function useAnalysis() {
  const state = ref<'collecting' | 'failed' | 'analysing' | 'scored' | 'done'>('collecting')
  const riskList = shallowRef(baseRisks())
  const riskData = computed(() => countRisks(riskList.value))
  /** Per cent. */
  const step = ref(0)
  const score = ref(100)
  const noRisk = computed(() => scoreOf(riskData.value) === 100)
  /** A source couldn't be reached. */
  const incomplete = ref(false)
  /** No risk was found, but not everything could be looked at: that is no good result. */
  const unknown = computed(() => {
    const scored = state.value === 'scored' || state.value === 'done'
    return state.value === 'failed' || (scored && incomplete.value && noRisk.value)
  })

  let shopId = 0
  /** How many sources are still to answer. */
  let awaited = 0
  let collection = 0
  let elapsed = 0

  const page = usePage({
    show() {
      if (unknown.value) getSpaceList()
      else if (state.value === 'analysing' || state.value === 'scored') analyse()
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
    riskList.value = baseRisks()
    incomplete.value = false
    step.value = 0
    score.value = 100
    state.value = 'collecting'

    const answered = await whileLoading('加载中', () => add(firstRisks), { mask: false, delay: 300 })
    if (mine !== collection) return
    if (!answered) return void (state.value = 'failed')
    const sources = furtherRisks(rectifyRecords)
    awaited = sources.length
    sources.forEach(async (source) => {
      await add(source)
      if (mine !== collection) return
      awaited--
      conclude()
    })
    analyse()
  }

  /** Takes over what a source found. The answer to an earlier collection is dropped. */
  async function add(source: RiskSource) {
    const mine = collection
    const change = await source(shopId).catch(() => undefined)
    if (mine !== collection) return false
    if (change) riskList.value = change(riskList.value)
    else incomplete.value = true
    return Boolean(change)
  }

  function analyse() {
    ending.stop()
    elapsed = 0
    step.value = 0
    score.value = 100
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
    score.value = scoreOf(riskData.value)
    state.value = 'scored'
    ending.start()
  }
  const ending = useTimeoutFn(() => (state.value = 'done'), 1000, { immediate: false })

  return reactive({ state, riskData, step, score, unknown, getSpaceList })
}

export type Analysis = ReturnType<typeof useAnalysis>
