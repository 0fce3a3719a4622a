import type { MaterialFacts } from '@/features/goods/materials/api'
import type { CategoryTotal } from '@/features/goods/stock/api'
import { isSame } from '@/services/codes'
import { creates } from '@/services/creates'
import { keysOf } from '@/services/files'
import { firstOf, listed, rowsOf, uRequest, type Id, type PageReply, type PageRequest } from '@/services/http'
import { storageItem } from '@/services/storage'

/** Asks for a whole list at once. */
const ALL = { current: 1, size: 1000 }

/** Raw materials that a stall gets out of stock on a day. */
export interface Issue {
  id: Id
  pickingNo?: string
  /** Missing until a stall was chosen. */
  stallId?: Id
  stallNo?: string
  stallName?: string
  pickingUser?: string
  /** 0 not yet issued, 1 issued. */
  status: number | string
  createTime: string
  updateTime?: string
  rawTypeNum?: number | string
  rawNum?: number | string
  amountTotal?: number | string
}

/** An issue on its way to the page that shows it, or that goes on with it. */
export const openedIssue = storageItem<Issue>('picking-raw')

/** The record that was handed over with this id. */
export function takeOpened(pickingId: Id) {
  const issue = openedIssue.take()
  return isSame(issue?.id, pickingId) ? issue : undefined
}

interface IssueQuery extends PageRequest {
  shopId: number
  /** Part of a stall's or a picker's name. */
  keyword?: string
  startTime?: string
  endTime?: string
}
export const getRecordList = (query: IssueQuery) =>
  uRequest.get<PageReply<Issue>>('/picking/pickingList', query)

export const getIssue = (query: { shopId: number; pickingId: Id }) =>
  firstOf(uRequest.get<PageReply<Issue>>('/picking/pickingList', query))

interface Submission {
  pickingUser: string
  /** Object key. */
  pickingSignPicture: string
  /** With dashes. */
  createTime: string
  status: 1
}
/** Gives an issue to another stall, or submits it. */
export const subRecordList = (
  change: { shopId: number; id: Id; stallId: Id } | ({ shopId: number; id: Id; stallId: Id } & Submission),
) => uRequest.post('/picking/pickingUpdate', change)

/** What a stall got in the days that were asked for. */
export interface StallSummary {
  stallId: Id
  stallNo?: string
  stallName: string
  pickingUserName?: string
  /** 0 nothing issued. */
  status: number | string
  rawTypeNum?: number | string
  rawNum?: number | string
  amountTotal?: number | string
  updateTime?: string
}
interface StallQuery {
  shopId: number
  stallName?: string
  status?: string
  startTime: string
  endTime: string
}
/** All stalls that fit. */
export const getStallList = (query: StallQuery) =>
  rowsOf(uRequest.get<PageReply<StallSummary>>('/picking/stallList', { ...query, ...ALL }))

/** One material of an issue. */
export interface IssueLine extends MaterialFacts {
  id: Id
  /** The stock line that it is taken from, with its state and the day that it came into stock. */
  inventoryId: Id
  rawStatus?: number | string
  createTime?: string
  number: number | string
  specs?: string
  price?: number | string
  supplierId?: Id
  acceptanceDetailId?: Id | null
}

/** All lines of an issue, or those of one category. */
export const getDetailList = (query: { shopId: number; pickingId: Id; rawType?: Id }) =>
  rowsOf(uRequest.get<PageReply<IssueLine>>('/picking/detail/pickingDetailList', { ...query, ...ALL }))

export const getIssueLine = (query: { shopId: number; pickingId: Id; pickingDetailId: Id }) =>
  firstOf(uRequest.get<PageReply<IssueLine>>('/picking/detail/pickingDetailList', query))

interface NewLine {
  shopId: number
  /** None for the first line of a new issue. */
  pickingId?: Id
  /** The day of a new issue, with dashes. */
  createTime?: string
  inventoryId: Id
  number: string
  price?: number | string
  specs?: string
  stallId?: Id
  pickingUser?: string
}
/** Answers with the issue's id: the first line makes the issue. */
export const addCkDetail = creates(
  (line: NewLine) => uRequest.post<Id | null>('/picking/detail/pickingDetailAdd', line),
  // An issue that is there tells itself whether the line is, too.
  { when: ({ pickingId }) => !pickingId },
)
export const updateCkDetail = (line: NewLine & { id: Id }) =>
  uRequest.post('/picking/detail/pickingDetailUpdate', line)
export const deleteCkDetail = (pickingDetailIds: Id) =>
  uRequest.get('/picking/detail/pickingDetailDelete', { pickingDetailIds })

/** An issue's categories with their lines and what they cost. */
export const getRawType = (query: { shopId: number; pickingId?: Id }) =>
  listed(uRequest.post<CategoryTotal[] | null>('/picking/detail/pickingDetail/rawTypeList', query))

/** What proves an issue: the picker's signature and photos of the goods, as object keys. */
export async function pickingMaterials(pickingId: Id) {
  const reply = await uRequest.get<{ pickingSignPicture?: string; pickingDetailList?: string } | null>(
    '/picking/pickingMaterials',
    { pickingId },
  )
  const { pickingSignPicture: signature = '', pickingDetailList } = reply.data ?? {}
  return { ...reply, data: { signature, photos: keysOf(pickingDetailList) } }
}
export const updatePickingMa = (evidence: {
  pickingId: Id
  pickingSignPicture: string
  pickingPicture: string
}) => uRequest.get('/picking/update/pickingMaterials', evidence)

/** Makes an issue of what a declaration asked for; answers with its id, or with nothing if stock has none of it. */
export const declarationPicking = creates(
  (query: { shopId: number; declarationId: Id; pickingTime: string }) =>
    uRequest.get<Id | null>('/picking/detail/declarationPicking', query),
  { entry: ({ declarationId }) => declarationId },
)
