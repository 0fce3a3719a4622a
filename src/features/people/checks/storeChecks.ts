import { computed, ref, watch } from 'vue'
import { shopDetail } from '@/features/store/shops/api'
import { chosenShop } from '@/services/shop'
import { createRecord } from '@/ui/records/record'
import { checksOf, MORNING_CHECK } from './rules'

/**
 * The health checks that the store does, and the one that is shown: the morning check, or the store's first one if it
 * has no morning check.
 */
export function useStoreChecks() {
  const { shopId } = chosenShop()
  const profile = createRecord(() => shopDetail(shopId), '')
  profile.read()
  const checks = computed(() => checksOf(profile.data?.checkModel))
  const check = ref(MORNING_CHECK)
  watch(checks, (known) => {
    if (known.length && !known.some(({ value }) => value === check.value)) check.value = known[0].value
  })
  return { checks, check }
}
