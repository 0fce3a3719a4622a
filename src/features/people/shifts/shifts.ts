import { isSame } from '@/services/codes'
import { chosenShop } from '@/services/shop'
import { manageList, type Shift } from './api'

/** All shifts of the chosen store: no store has more than one page of them. */
export const allShifts = () => manageList({ shopId: chosenShop().shopId, current: 1, size: 500 })

/** One of them as it is now, or none if it is gone. */
export async function shiftNow(id: Shift['id']) {
  const reply = await allShifts()
  return { ...reply, data: reply.data?.records.find((one) => isSame(one.id, id)) ?? null }
}

export const isEnabled = (shift: Shift) => !isSame(shift.status, 0)
