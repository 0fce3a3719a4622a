import { plainDay } from '@/services/dates'
import type { Faults } from '@/ui/forms/form'

/** Where and how long a quantity is stored, as a form holds it. */
export interface Storage {
  warehouseId?: number | string
  warehouseName: string
  /** Days with dashes. */
  prodTime?: string
  shelfLifeTime?: string
  storageTime?: string
  remark: string
}

/** Days that contradict each other; none of them has to be known. */
export function dayFaults(storage: Storage): Faults {
  const [made, good, stored] = [storage.prodTime, storage.shelfLifeTime, storage.storageTime].map(plainDay)
  return [
    made && good && good < made && ['', '保质期不能早于生产日期'],
    stored && good && stored > good && ['', '存储期限不能晚于保质期'],
  ]
}
