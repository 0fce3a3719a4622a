import { type Value } from '@/services/codes'
import { creates, isAmong } from '@/services/creates'
import { listed, uRequest, type Id, type PageReply, type PageRequest } from '@/services/http'

/** Set or not. */
export type Flag = Value | null | undefined | boolean

/** What staff have read off in a room; nothing where its type has no such reading. */
export interface RoomReadings {
  temp?: Value | null
  humity?: Value | null
  /** 1: the board against rats was moved away. */
  rat?: Value | null
  /** 0: food stands off wall and floor. */
  moistureProof?: Value | null
  liuyangTemp?: Value | null
  gas?: Value | null
}

/** A room whose condition is checked by hand, with its latest readings. */
export interface OperationRoom extends RoomReadings {
  operationRoomId: Id
  operationRoomName: string
  operationRoomTypeId: Id
  operationRoomTypeName?: string
  /** The smart scene that it belongs to. */
  sceneSpaceId?: Id | null
  tempAlarm?: Flag
  humityAlarm?: Flag
  liuyangTempAlarm?: Flag
  gasAlarm?: Flag
  updateTime?: string | null
}

/** What the page of reports is opened with, as JSON. */
export type ReportedRoom = Pick<
  OperationRoom,
  'operationRoomId' | 'operationRoomTypeId' | 'operationRoomName'
>

/** A report as it is read back: some readings have other names there. */
export interface RoomReport {
  recordId: Id
  operationRoomName: string
  operationRoomTypeId: Id
  createTime?: string | null
  temperature?: Value | null
  humidity?: Value | null
  rat?: Value | null
  moistureProof?: Value | null
  liuyangTemper?: Value | null
  gas?: Value | null
  /** What was normal then, as JSON. */
  operationRoomConfig?: string | null
  /** 1 normal. */
  recordStatus: Value
  submitItem?: string
  /** Object keys, joined by commas. */
  picture?: string | null
}

export const operationList = (shopId: number) =>
  listed(uRequest.get<OperationRoom[] | null>('/operation/room/list', { shopId }))

interface ReportFilter {
  shopId: number
  operationRoomName?: string
  beginTime?: string
  endTime?: string
  /** "1" normal, "0" abnormal. */
  recordStatus?: string
}
export const historyList = (query: ReportFilter & PageRequest) =>
  uRequest.get<PageReply<RoomReport> | null>('/record/escalation/page', query)

/** The latest readings of a room, and how many reports it has today. */
export const operationInfo = (query: { shopId: number; operationRoomId: Id }) =>
  uRequest.get<(RoomReadings & { count?: Value }) | null>('/operation/room/info', query)

interface NewReport {
  shopId: number
  operationRoomId: Id
  operationRoomTypeId: Id
  /** The readings of the room's type, as JSON. */
  info: string
}
export const escalationAdd = creates((report: NewReport) => uRequest.post('/record/escalation/add', report))

export interface NewRoom {
  operationRoomName: string
  operationRoomType?: Value
  sceneSpaceId?: Id | null
  shopId: number
}
export const czjjgShopAdd = creates((room: NewRoom) => uRequest.post('/operation/room/add', room), {
  find: ({ shopId, operationRoomName, operationRoomType, sceneSpaceId }) =>
    isAmong(operationList(shopId), {
      operationRoomName,
      operationRoomTypeId: operationRoomType,
      sceneSpaceId,
    }),
})

const update = (room: (OperationRoom & NewRoom) | { operationRoomId: Id; delFlag: 2 }) =>
  uRequest.post('/operation/room/update', room)
export const updateRoom = (room: OperationRoom & NewRoom) => update(room)
export const deleteRoom = (operationRoomId: Id) => update({ operationRoomId, delFlag: 2 })
