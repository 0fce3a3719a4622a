import type { Value } from '@/services/codes'
import { isAmong, allRows, creates } from '@/services/creates'
import { listed, pathTo, uRequest, type Id, type PageReply, type PageRequest } from '@/services/http'

/** One of the store's posts. */
export interface Post {
  postId: Id
  postName: string
  /** "shop_staff" marks the ordinary post, "shop_picking" a stall picker's. */
  postCode: string
}

/** A stall that somebody may pick goods for. */
export interface PickingStall {
  stallId: Id
  stallName: string
}

/** What the forms ask of everybody. */
export interface StaffBasics {
  staffName: string
  /** "男" or "女" */
  staffGender: string
  /** One to four digits. */
  staffNo: string
  staffPhone: string
  staffIdCard: string
  postId: Id
  postName: string
  postCode: string
  deptId: Id
  deptName: string
  /** Only for a stall picker. */
  stallId: Id
  stallName: string
  /** "1" takes part, "0" doesn't. */
  morningCheck: string
  attendance: string
  shopId: Id
}

/** The period of a certificate: its first and its last day. Without one, both may be dates of zeros. */
export interface Certificate {
  /** Object key of its photo. */
  healthImg: string
  healthStartTime: string
  healthStopTime: string
}

/** Somebody in the store's register. */
export interface StaffRecord extends StaffBasics, Certificate {
  staffId: Id
  staffAge?: Value
  /** 1 at work, 0 disabled: then the store's doors no longer open to this face. */
  staffStatus: Value
  /** Object key of the face photo. */
  faceImg: string
  /** 0 none, 1 accepted, 2 not recognised. */
  faceVerifyStatus: Value
  /** Object keys of the identity card's front and back, joined by a comma. */
  idCardPicture: string
}

/** What a list says of somebody. */
export type StaffRow = Pick<
  StaffRecord,
  | 'staffId'
  | 'staffName'
  | 'staffNo'
  | 'staffPhone'
  | 'staffStatus'
  | 'postName'
  | 'deptName'
  | 'faceImg'
  | 'faceVerifyStatus'
  | 'healthStopTime'
> & {
  /** The whole days that the certificate is still good for; negative once it has expired. */
  day?: Value
}

export interface StaffFilter {
  shopId?: Id
  staffName?: string
  /** The days on which somebody was added, "YYYY.MM.DD". */
  beginTime?: string
  endTime?: string
  faceVerifyStatus?: Value
  staffStatus?: Value
  /** States of the certificate, joined by commas: 0 expired, 1 expiring soon, 2 valid, 3 missing. */
  healthStatus?: string
}

export const staffAuthorityPage = (query: StaffFilter & PageRequest) =>
  uRequest.get<PageReply<StaffRow> | null>('/business/staff/page', query)

/** How many of them are at work; asked with the same filter as the list. */
export const getActiveStaffCount = (query: StaffFilter & PageRequest) =>
  uRequest.get<Id | null>('/business/staff/start/count', query)

export const staffDetail = (staffId: Id) =>
  uRequest.get<StaffRecord | null>('/business/staff/info', { staffId })

/** Enables (1) or disables (0); code 201 when somebody else has deleted the person. */
export const staffStatus = (staffId: Id, status: 0 | 1) =>
  uRequest.put('/business/staff/status/switch', { staffId, status }, { as: 'form' })

/** Code 201 when the person is gone already, 202 when enabled meanwhile, and so kept. */
export const delStaff = (staffId: Id) => uRequest.delete(pathTo`/business/staff/delete?staffIds=${staffId}`)

const save =
  <Fields extends object, Answer = unknown>(path: string) =>
  (fields: Fields) =>
    uRequest.post<Answer>('/business/staff/' + path, fields)

type WithId<Fields> = Fields & { staffId?: Id }
interface CardNumbers {
  idCardPicture: string
  /** The number in the person's record, and the one on the card. */
  staffIdCard: string
  idCard: string
}

/** Answers with the new person's id, which every further step carries. */
export const addStaffBasic = creates(
  save<Omit<StaffBasics, 'deptName'> & { deptLabel: string }, Id>('basic/add'),
  {
    // The list shows only some fields, and two people may have the same name: the record tells for certain.
    async find({ shopId, stallName: _, deptLabel: __, ...person }) {
      const { staffName, staffNo, staffPhone } = person
      const rows = allRows((page) => staffAuthorityPage({ shopId, staffName, ...page }))
      const { data: id, ...reply } = await isAmong(
        rows,
        { staffName, staffNo, staffPhone },
        (row) => row.staffId,
      )
      if (!id) return { ...reply, data: id }
      const record = staffDetail(id).then((reply) => ({ ...reply, data: reply.data ? [reply.data] : [] }))
      return isAmong(record, person, () => id)
    },
  },
)
export const addStaffHealth = save<WithId<Certificate>>('health/add')
export const addStaffFace = save<WithId<{ faceImg: string }>>('face/add')
export const addStaffCard = save<WithId<CardNumbers & { oneCard: string; twoCard: string }>>('idCard/add')

export const editBasic = save<WithId<StaffBasics>>('basic/edit')
export const editHealth = save<WithId<Certificate>>('health/edit')
export const editFace = save<WithId<{ faceImg: string }>>('face/edit')
export const editCard =
  save<WithId<CardNumbers & { idCardOne: string; idCardTwo: string }>>('idCard/picture/edit')

/** Proposes a number for somebody new. */
export const autoGetStaffNo = (shopId: Id) =>
  uRequest.get<Id | null>(pathTo`/business/staff/get/staffNo?shopId=${shopId}`)

export const postList = (shopId: Id) =>
  listed(uRequest.get<Post[] | null>(pathTo`/shop/user/user/posts/${shopId}`))

export const pickingSelectStall = (query: { shopId: Id; staffId?: Id }) =>
  listed(uRequest.get<PickingStall[] | null>('/shop/stall/pickingSelectStall', query))

/** A door device that opens to somebody's face. */
export interface DoorDevice {
  shopId: Id
  shopName: string
  deviceName: string
  deviceSn: string
}

export const bindDevice = (staffId: Id) =>
  uRequest.get<PageReply<DoorDevice> | null>('/business/staff/bind/device', { staffId })
