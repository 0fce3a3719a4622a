import { computed, reactive, ref, shallowReactive } from 'vue'
import { whileLoading } from '@/services/feedback'
import { usePage } from '@/services/page'
import { allKinds, reads, type Change } from './reads'

/**
 * A store's open risks, collected anew at every arrival. What was found before stays until its own answer has come;
 * what can't be read is no risk.
 */
export function useOpenRisks(shopId: number) {
  const changes = shallowReactive<(Change | undefined)[]>([])
  const awaited = ref(reads.length)
  let collection = 0

  async function collect() {
    const mine = ++collection
    awaited.value = reads.length
    const answers = reads.map(async (read, place) => {
      const change = await read(shopId).catch(() => undefined)
      if (mine !== collection) return
      changes[place] = change
      awaited.value--
    })
    await whileLoading('加载中', () => Promise.all(answers), { mask: false, delay: 300 })
  }
  usePage({ show: collect })

  const open = computed(() =>
    changes.reduce((list, change) => change?.(list) ?? list, allKinds()).filter(({ num }) => Number(num) > 0),
  )
  return reactive({
    open,
    collecting: computed(() => awaited.value > 0),
    /** Some can't be read. */
    incomplete: computed(() => !awaited.value && reads.some((_, place) => !changes[place])),
    collect,
  })
}
