import { computed, reactive, ref, shallowRef } from 'vue'
import { whileLoading } from '@/services/feedback'
import { usePage } from '@/services/page'
import { allKinds, reads, type Change } from './reads'

/** While answers are missing, the list takes in the others only so often (ms): its rows come together. */
const INTERVAL = 1000

/**
 * A store's open risks, collected anew at every arrival. What was found before stays until the new answers are shown;
 * what can't be read is no risk.
 */
export function useOpenRisks(shopId: number) {
  const changes = shallowRef<(Change | undefined)[]>([])
  const collecting = ref(true)
  let collection = 0

  async function collect() {
    const mine = ++collection
    collecting.value = true
    const found = [...changes.value]
    const show = () => {
      if (mine === collection) changes.value = [...found]
    }
    const timer = setInterval(show, INTERVAL)
    const answers = reads.map(async (read, place) => {
      found[place] = await read(shopId).catch(() => undefined)
    })
    await whileLoading('加载中', () => Promise.all(answers), { mask: false, delay: 300 })
    clearInterval(timer)
    show()
    if (mine === collection) collecting.value = false
  }
  usePage({ show: collect })

  const open = computed(() =>
    changes.value
      .reduce((list, change) => change?.(list) ?? list, allKinds())
      .filter(({ num }) => Number(num) > 0),
  )
  return reactive({
    open,
    collecting,
    /** Some can't be read. */
    incomplete: computed(() => !collecting.value && reads.some((_, place) => !changes.value[place])),
    collect,
  })
}
