import { isSame } from '@/services/codes'
import { chosenShop } from '@/services/shop'
import { manageList, type Shift } from './api'

/** All shifts of the chosen store: no store has more than one page of them. */
export const allShifts = () => manageList({ shopId: chosenShop().shopId, current: 1, size: 500 })

export const isEnabled = (shift: Shift) => !isSame(shift.status, 0)
