import { appRequest, JSON_TYPE, uRequest, type Reply } from './http'
import { storedUser } from './session'
import { getStored, removeStored, setStored } from './storage'

/** The patrols whose check tables can be left unfinished. */
export enum DraftKind {
  spotCheck = 1,
  selfCheck = 2,
  missionCheck = 3,
}
const names = { 1: 'spot-check', 2: 'self-check', 3: 'mission-check' } as const
export type DraftName = (typeof names)[DraftKind] | 'journal'

const shopFields = [
  'shopAddress',
  'shopName',
  'shopCity',
  'shopRegion',
  'shopProvince',
  'shopStructureId',
  'shopNo',
  'shopPhone',
  'shopId',
  'distance',
  'img',
] as const

interface TableRecord extends Partial<Record<(typeof shopFields)[number], unknown>> {
  children?: unknown[]
  tableList?: unknown[]
  signInInfo?: unknown
  taskId?: unknown
}

export interface TableDraft {
  tableList: unknown
  shopInfo: Record<string, unknown>
  signIn: unknown
  taskId?: number
}

function tableDraft(record: TableRecord, tableList: unknown, kind: DraftKind): TableDraft {
  return {
    tableList,
    shopInfo: Object.fromEntries(shopFields.map((field) => [field, record[field]])),
    signIn: record.signInInfo,
    ...(kind === DraftKind.missionCheck && { taskId: Number(record.taskId) }),
  }
}

// Drafts that the back end keeps, for a time it counts itself.
const saveTo = (path: string) => (redisKey: DraftName, redisData: unknown) =>
  uRequest.post(path, { redisKey, redisData, expired: 7 }, JSON_TYPE)

export const storageDataToRedis = saveTo('/common/storage/check/data')
export const storageRectifyToRedis = saveTo('/common/storage/rectify/data')
export const getDataFromRedis = <T>(name: DraftName) => uRequest.get<T>(`/common/storage/get/${name}`)
export const getDataFromRedisApp = <T>(name: DraftName) => appRequest<T>(`/common/storage/get/${name}`)
export const delDataFromRedis = (name: DraftName) =>
  uRequest.post(`/common/storage/del/${name}`, {}, JSON_TYPE)
export const delDataFromRedisApp = (name: DraftName) => appRequest(`/common/storage/del/${name}`, 'POST')

// Saving and deleting report nothing: the client has told the user of a failure.
const quietly = (call: Promise<Reply>) => void call.catch(() => {})

export const storageTableList = (record: TableRecord, kind = DraftKind.spotCheck) =>
  quietly(storageDataToRedis(names[kind], tableDraft(record, record.children, kind)))
export const updateStorageInfo = (data: unknown, kind = DraftKind.selfCheck) =>
  quietly(storageDataToRedis(names[kind], data))
export const getStorageInfo = <T>(kind = DraftKind.selfCheck) => getDataFromRedis<T>(names[kind])
export const getStorageInfoApp = <T>(kind = DraftKind.selfCheck) => getDataFromRedisApp<T>(names[kind])
export const delStorageInfo = (kind = DraftKind.selfCheck) => quietly(delDataFromRedis(names[kind]))
export const delStorageInfoApp = (kind = DraftKind.selfCheck) => quietly(delDataFromRedisApp(names[kind]))
export const setJournalStorage = (data: unknown) => quietly(storageDataToRedis('journal', data))
export const getJournalStorage = <T>() => getDataFromRedis<T>('journal')
export const delJournalStorage = () => delDataFromRedis('journal')

// Drafts that the phone keeps, one for each kind and user.
const localKey = (kind: DraftKind) => `zorvane:checktable:${names[kind]}:${storedUser()?.userId ?? ''}`

export const getLocalstorageZorvane = (kind = DraftKind.spotCheck) => getStored<TableDraft>(localKey(kind))
export const setLocalstorageZorvane = (draft: TableDraft, kind = DraftKind.spotCheck) =>
  setStored(localKey(kind), draft)
export const setLocalstorageZorvaneTableList = (record: TableRecord, kind = DraftKind.spotCheck) =>
  setLocalstorageZorvane(tableDraft(record, record.tableList, kind), kind)
export const removeLocalstorageZorvane = (kind = DraftKind.spotCheck) => removeStored(localKey(kind))
