import { computed, reactive, ref, shallowRef } from 'vue'
import { whileLoading } from '@/services/feedback'
import { usePage } from '@/services/page'
import { allKinds, reads, type Change } from './reads'

/** How many ms the list waits for all answers, so that its rows come together. */
const PATIENCE = 1000

/**
 * A store's open risks, collected anew at every arrival. What was found before stays until the new answers are shown;
 * what can't be read is no risk.
 */
export function useOpenRisks(shopId: number) {
  const changes = shallowRef<(Change | undefined)[]>([])
  const awaited = ref(reads.length)
  let collection = 0

  async function collect() {
    const mine = ++collection
    const found = [...changes.value]
    const show = () => {
      if (mine === collection) changes.value = [...found]
    }
    let isLate = false
    setTimeout(() => {
      isLate = true
      show()
    }, PATIENCE)

    awaited.value = reads.length
    const answers = reads.map(async (read, place) => {
      found[place] = await read(shopId).catch(() => undefined)
      if (mine !== collection) return
      awaited.value--
      if (isLate || !awaited.value) show()
    })
    await whileLoading('加载中', () => Promise.all(answers), { mask: false, delay: 300 })
  }
  usePage({ show: collect })

  const open = computed(() =>
    changes.value
      .reduce((list, change) => change?.(list) ?? list, allKinds())
      .filter(({ num }) => Number(num) > 0),
  )
  return reactive({
    open,
    collecting: computed(() => awaited.value > 0),
    /** Some can't be read. */
    incomplete: computed(() => !awaited.value && reads.some((_, place) => !changes.value[place])),
    collect,
  })
}
