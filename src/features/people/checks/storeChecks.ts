import { ref, shallowRef } from 'vue'
import { shopDetail } from '@/features/store/shops/api'
import { storedShop } from '@/services/shop'
import type { Choice } from '@/ui/forms/choices'
import { checksOf, MORNING_CHECK } from './rules'

/**
 * The health checks that the store does, and the one that is looked at: the morning check, as in nearly every store,
 * until the store turns out to do others only.
 */
export function useStoreChecks() {
  const checks = shallowRef<Choice<number>[]>([])
  const check = ref(MORNING_CHECK)

  async function read(shopId: number) {
    const { code, data } = await shopDetail(shopId)
    if (code !== 200) return
    checks.value = checksOf(data?.checkModel)
    const known = checks.value.some(({ value }) => value === check.value)
    if (!known && checks.value.length) check.value = checks.value[0].value
  }
  const shop = storedShop()
  if (shop) read(shop.shopId)

  return { checks, check }
}
