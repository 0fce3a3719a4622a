import { useRafFn, useTimeoutFn } from '@vueuse/core'
import { computed, reactive, ref, shallowRef } from 'vue'
import { baseRisks } from '@/features/risks/risks'
import { firstRisks, furtherRisks, type RiskSource } from '@/features/risks/sources'
import { hideLoading, showLoading } from '@/services/feedback'
import { usePage } from '@/services/page'
import { countRisks, scoreOf } from './score'

const STEP = 25

/**
 * Collects a store's open risks and ends in its score. The analysis takes its time, so that the counters can
 * answer; whatever answers later still counts as a risk, but no longer in the score.
 */
export function useAnalysis() {
  const state = ref<'collecting' | 'failed' | 'analysing' | 'scored' | 'done'>('collecting')
  const riskList = shallowRef(baseRisks())
  const riskData = computed(() => countRisks(riskList.value))
  /** Per cent. */
  const step = ref(0)
  const score = ref(100)
  /** How many sources have not told everything: they failed, or are still to answer. */
  const unread = ref(0)
  /** No risk was found, but not everything could be looked at: that is no good result. */
  const unknown = computed(() => {
    const scored = state.value === 'scored' || state.value === 'done'
    return state.value === 'failed' || (scored && unread.value > 0 && scoreOf(riskData.value) === 100)
  })

  let shopId = 0
  let collection = 0
  let elapsed = 0

  const page = usePage({
    show() {
      if (unknown.value) getSpaceList()
      else if (state.value === 'analysing' || state.value === 'scored') analyse()
    },
    hide() {
      if (state.value === 'collecting') hideLoading()
      progress.pause()
    },
  })

  async function getSpaceList(ofShop = shopId) {
    shopId = ofShop
    const mine = ++collection
    progress.pause()
    ending.stop()
    riskList.value = baseRisks()
    unread.value = 1 + furtherRisks.length
    step.value = 0
    score.value = 100
    state.value = 'collecting'

    if (page.isTop()) showLoading('加载中', 300, false)
    const answered = await add(firstRisks)
    if (mine !== collection) return
    if (page.isTop()) hideLoading()
    if (!answered) return void (state.value = 'failed')
    furtherRisks.forEach(add)
    analyse()
  }

  /** Takes over what a source found. The answer to an earlier collection is dropped. */
  async function add(source: RiskSource) {
    const mine = collection
    const answer = await source(shopId).catch(() => undefined)
    if (mine !== collection) return false
    const unscored = unknown.value
    if (answer) riskList.value = answer.change(riskList.value)
    if (answer?.complete) unread.value--
    if (unscored) score.value = scoreOf(riskData.value)
    return Boolean(answer)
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
      score.value = scoreOf(riskData.value)
      state.value = 'scored'
      ending.start()
    },
    { immediate: false },
  )
  const ending = useTimeoutFn(() => (state.value = 'done'), 1000, { immediate: false })

  return reactive({ state, riskData, step, score, unknown, getSpaceList })
}

export type Analysis = ReturnType<typeof useAnalysis>
