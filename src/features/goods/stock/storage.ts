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
export const dayFaults = ({ prodTime, shelfLifeTime, storageTime }: Storage): Faults => [
  prodTime && shelfLifeTime && shelfLifeTime < prodTime && ['', '保质期不能早于生产日期'],
  storageTime && shelfLifeTime && storageTime > shelfLifeTime && ['', '存储期限不能晚于保质期'],
]
