import { isSame } from '@/services/codes'
import { rowsOf } from '@/services/http'
import { chosenShop } from '@/services/shop'
import type { Faults, useForm } from '@/ui/forms/form'
import { manageList, type Shift, type ShiftForm, type ShiftStaff } from './api'

/** All shifts of the chosen store: no store has more than one page of them. */
export const allShifts = () => rowsOf(manageList({ shopId: chosenShop().shopId, current: 1, size: 500 }))

/** A shift as it is now, or null if it was deleted. */
export async function shiftNow(id: Shift['id']) {
  const reply = await allShifts()
  return { ...reply, data: reply.data.find((one) => isSame(one.id, id)) ?? null }
}

/** The people whose names contain a text. */
export const namedLike = (people: ShiftStaff[], text: string) =>
  people.filter(({ staffName }) => (staffName ?? '').includes(text))

export const noShift: Required<ShiftForm> = { arrangeName: '', startTime: '', endTime: '' }

/** Binds a field of the form, so that it shows what is wrong with it. */
export type ShiftField = ReturnType<typeof useForm<ShiftForm>>['field']

/** `incomplete` is the message for a missing name. */
export const shiftFaults =
  (incomplete: string) =>
  ({ arrangeName, startTime, endTime }: ShiftForm): Faults<ShiftForm> => [
    !arrangeName && ['arrangeName', incomplete],
    startTime && endTime && startTime > endTime && ['endTime', '下班时间不能早于上班时间'],
  ]

export const isEnabled = (shift: Shift) => !isSame(shift.status, 0)
