import { allRows, creates, isAmong } from '@/services/creates'
import { uRequest, type PageReply, type PageRequest } from '@/services/http'

/** Somebody who works in a shift, or could. */
export interface ShiftStaff {
  staffId: number | string
  staffName: string
  faceImg?: string
  staffPhone?: string
  postName?: string
  staffGender?: string
}

export interface ShiftForm {
  arrangeName: string
  /** "HH:mm" */
  startTime?: string
  endTime?: string
}

export interface Shift extends ShiftForm {
  id: number | string
  /** 0: switched off. */
  status: number | string
  /** How many people work in it. */
  arrangeNum?: number
  staffList?: ShiftStaff[]
}

/** The ids, joined by commas, replace all staff of the shift. */
type ShiftChange = { id: number | string } & (
  { status: number } | (ShiftForm & { shopId: number }) | { staffIds: string }
)

export const manageList = (query: { shopId: number } & Partial<PageRequest>) =>
  uRequest.get<PageReply<Shift> | null>('/arrange/manage/arrangePage', query)

export const manageAdd = creates(
  (shift: ShiftForm & { shopId: number }) => uRequest.post('/arrange/manage/add', shift),
  {
    entry: (shift) => shift,
    find: ({ shopId, ...shift }) =>
      isAmong(
        allRows((page) => manageList({ shopId, ...page })),
        shift,
      ),
  },
)

export const manageUpdate = (change: ShiftChange) => uRequest.post('/arrange/manage/update', change)

/** Who can work in a shift: staff on duty who clock in and have their health checked. */
export const staffList = (arrangeId: string, shopId: number) =>
  uRequest.post<ShiftStaff[] | null>('/business/staff/arrange/staff', {
    arrangeId,
    shopId,
    attendance: 1,
    morningCheck: 1,
    staffStatus: 1,
  })
