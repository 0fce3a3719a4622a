import { type Value } from '@/services/codes'
import { allRows, creates, isAmong } from '@/services/creates'
import { listed, uRequest, type Id, type PageReply, type PageRequest } from '@/services/http'

/** What the user enters for a facility or a piece of equipment. */
export interface FacilityEntry {
  shopId: Id
  /** Chosen by the user; its maintenance records go by it. */
  deviceNo: string
  deviceName: string
  /** The department that uses it, as it was typed. */
  useDept: string
  /** The id of the person who is liable for it. */
  liableUser: Id
  /** How it is maintained. */
  maintainContent: string
  /** "1" in use, "0" out of use. */
  state: Value
}

export interface Facility extends FacilityEntry {
  id: Id
  liableUserName: string
  /** "0" in order, "1" awaiting repair; empty before its first maintenance. */
  isMaintain?: Value | null
  /** The day of the latest maintenance. */
  maintainTime?: string | null
  remark?: string | null
}

/** One maintenance of a facility. */
export interface MaintenanceEntry {
  shopId: Id
  /** The number of the facility, not its id. */
  deviceMaintainId: string
  /** "YYYY-MM-DD" */
  maintainTime: string
  /** The id of the person who registers it. */
  registerUser: Id
  /** "1" the facility needs repair, "0" it doesn't. */
  isMaintain: Value
  remark?: string
}

export interface Maintenance extends MaintenanceEntry {
  id: Id
  registerUserName: string
}

interface FacilityQuery extends PageRequest {
  shopId: Id
  deviceName?: string
  isMaintain?: '0' | '1'
}

export const maintainList = (query: FacilityQuery) =>
  uRequest.get<PageReply<Facility> | null>('/device/maintain/page', query)

export const maintainInfo = (id: Id) => uRequest.get<Facility | null>('/device/maintain/info', { id })

export const maintainAdd = creates(
  (facility: FacilityEntry) => uRequest.post('/device/maintain/add', facility),
  {
    find: ({ shopId, ...facility }) =>
      isAmong(
        allRows((page) => maintainList({ shopId, deviceName: facility.deviceName, ...page })),
        facility,
      ),
  },
)

export const maintainUpdate = (facility: FacilityEntry & { id: Id }) =>
  uRequest.put('/device/maintain/update', facility)

interface MaintenanceQuery extends PageRequest {
  shopId: Id
  /** The number of the facility, under both names. */
  deviceNo: string
  deviceMaintainId: string
  /** "YYYY.MM.DD" */
  startTime: string
  endTime: string
}

export const maintainDetail = (query: MaintenanceQuery) =>
  uRequest.get<PageReply<Maintenance> | null>('/device/maintain/detail/page', query)

export const maintainDetailInfo = (id: Id) =>
  uRequest.get<Maintenance | null>('/device/maintain/detail/info', { id })

/** Without `find`: two equal records of the same day may both be meant. */
export const deviceAdd = creates((record: MaintenanceEntry) =>
  uRequest.post('/device/maintain/detail/add', record),
)

export const deviceUpdate = (record: Omit<Maintenance, 'deviceMaintainId' | 'registerUserName'>) =>
  uRequest.put('/device/maintain/detail/update', record)

export const deviceDelete = (ids: Id) => uRequest.get('/device/maintain/detail/delete', { ids })

/** Somebody who works in the store now. */
export interface ActiveStaff {
  staffId: Id
  staffName: string
}

export const staffAuthorityPage = (shopId: Id) =>
  listed(
    uRequest.get<ActiveStaff[] | null>('/business/staff/activate/list', {
      shopId,
      staffStatus: 1,
      current: 1,
      size: 10000,
    }),
  )
