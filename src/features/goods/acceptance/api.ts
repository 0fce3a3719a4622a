import {
  getDeclarationDetail,
  getDeclarationInfo,
  type DeclarationLine,
} from '@/features/goods/declarations/api'
import type { MaterialFacts, RawMaterial } from '@/features/goods/materials/api'
import type { SupplierChoice } from '@/features/goods/suppliers/api'
import { isSame } from '@/services/codes'
import { creates } from '@/services/creates'
import { lastDays } from '@/services/dates'
import { firstOf, listed, rowsOf, uRequest, type Id, type PageReply, type PageRequest } from '@/services/http'
import { storageItem } from '@/services/storage'

/** What a store received of its suppliers on a day. */
export interface Acceptance {
  id: Id
  acceptanceNo?: string
  /** With dashes, or with 年, 月 and 日. */
  acceptanceDate: string
  /** 0 in progress, 1 accepted, 2 under review. */
  status: number | string
  /** 1 of the canteen, 2 of a stall. */
  acceptanceType?: number | string
  /** 1: it started from a declaration. */
  isDeclaration?: number | string
  amountTotal?: number | string
  rawTypeNum?: number | string
  /** How many items wait, are accepted, and had something wrong. */
  noAcceptance: number | string
  onAcceptance: number | string
  exceptionAcceptance?: number | string
  stallName?: string
  createTime: string
  createBy: string
  updateTime?: string
  updateBy?: string
}

/** One material of an acceptance. It is saved whole, with all that came with it. */
export interface AcceptanceItem extends MaterialFacts {
  id: Id
  acceptanceId: Id
  rawMaterialId: Id
  shopId?: number
  shopName?: string
  /** What was declared; empty without a declaration. */
  oldNumber?: number | string
  oldSpecs?: string
  oldSupplierId?: Id
  oldSupplierName?: string
  /** What came: quantity, unit, and price of a unit. */
  supplierId?: Id
  supplierName?: string
  number?: number | string
  specs?: string
  price?: number | string
  totalMoney?: string
  /** Object keys, joined by commas: pictures of the goods, certificates and tickets. */
  acceptancePicture?: string
  certificateTicket?: string
  /** What was wrong, with pictures. */
  exceptionalReason?: string
  exceptionalPicture?: string
  /** 0 waiting, 1 accepted, 2 accepted with something wrong. */
  status?: number | string
  /** Set once it was saved. */
  updateTime?: string
}

/** An item on its way from an acceptance to the page that edits or shows it. */
export const openedItem = storageItem<AcceptanceItem>('material-acceptance')

interface AcceptanceQuery extends PageRequest {
  shopId: number
  /** Part of the acceptor's name. */
  createBy?: string
  status?: number | string
  createTimeStart?: string
  createTimeEnd?: string
  acceptanceType?: number | string
}
/** A page of acceptances, or with `acceptanceId` that one alone. */
export const getAcceptanceList = (query: AcceptanceQuery | { shopId: number; acceptanceId: Id }) =>
  uRequest.get<PageReply<Acceptance>>('/acceptance/list', query)

/** One acceptance with its counts and its state. */
export const getAcceptance = (query: { shopId: number; acceptanceId: Id }) =>
  firstOf(getAcceptanceList(query))

/** Which items are wanted: those that wait, or those that are accepted. */
type ItemStatus = 0 | '1,2'
/** Which upload groups are wanted: those without files, or the others. */
export type UploadType = '1' | '2'

/** A category of an acceptance with the number of its items, or of its upload groups. */
export interface AcceptanceType {
  id: Id
  typeName: string
  rawMaterialTotal?: number | string
  supplierNum?: number | string
}
interface TypeQuery {
  acceptanceId: Id
  rawName?: string
  status?: ItemStatus
  type?: UploadType
}
export const getAcceptanceMaterialType = (query: TypeQuery) =>
  listed(uRequest.get<AcceptanceType[] | null>('/acceptance/detail/rawType/list', query))

interface ItemQuery {
  acceptanceId: Id
  current?: number
  size?: number
  shopId?: number
  status?: ItemStatus
  rawType?: Id
  rawName?: string
  supplierId?: Id
}
export const getAcceptanceMaterialList = (query: ItemQuery) =>
  uRequest.get<PageReply<AcceptanceItem>>('/acceptance/detail/list', query)

/** One item as it is stored now: its files, and mostly the rest. */
export const getYsDetail = (acceptanceDetailId: Id) =>
  uRequest.get<Partial<AcceptanceItem> | null>('/acceptance/detail/getById', { acceptanceDetailId })

/** The photos and tickets of accepted goods; none where the item is gone. */
export async function getAcceptedFiles(acceptanceDetailId: Id) {
  const reply = await getYsDetail(acceptanceDetailId)
  const { acceptancePicture, certificateTicket } = reply.data ?? {}
  return { ...reply, data: { acceptancePicture, certificateTicket } }
}

/** Accepts a declaration's goods: answers with the id of the new acceptance. */
export const startAcceptance = creates(
  (query: { shopId: number; customsDeclarationId: Id }) =>
    uRequest.get<Id | null>('/acceptance/detail/declaration/acceptance', query),
  { entry: ({ customsDeclarationId }) => customsDeclarationId, find: findStarted },
)

/** The acceptance that a declaration was started as, if no other one holds the same. */
async function findStarted(query: { shopId: number; customsDeclarationId: Id }) {
  const declaration = await getDeclarationInfo(query.customsDeclarationId)
  // It still waits for its acceptance.
  if (declaration.code !== 200 || isSame(declaration.data?.status, 0)) return { ...declaration, data: null }
  const wanted = (await getDeclarationDetail(query)).data
  // A colleague may have gone on with it, and even submitted it.
  const { startDate: createTimeStart, endDate: createTimeEnd } = lastDays(2)
  const latest = { shopId: query.shopId, createTimeStart, createTimeEnd, current: 1, size: 1000 }
  const acceptances = await rowsOf(getAcceptanceList(latest))
  const alike = acceptances.data.filter(
    ({ isDeclaration, noAcceptance, onAcceptance }) =>
      isSame(isDeclaration, 1) && Number(noAcceptance) + Number(onAcceptance) === wanted.length,
  )
  const found: Id[] = []
  for (const { id } of alike) {
    const items = await rowsOf(getAcceptanceMaterialList({ acceptanceId: id, size: 1000 }))
    const holds = ({ rawMaterialId, number }: DeclarationLine) =>
      items.data.some(
        (item) => isSame(item.rawMaterialId, rawMaterialId) && Number(item.oldNumber) === Number(number),
      )
    if (wanted.every(holds)) found.push(id)
  }
  return { ...acceptances, code: found.length === 1 ? acceptances.code : 0, data: found[0] }
}

export const addOrUpdataAcceptance = (item: AcceptanceItem) =>
  uRequest.post('/acceptance/detail/update', item)

/** Adds materials of the library, whose ids are joined by commas; answers with the acceptance's id. */
export const addMaterial = creates((query: { shopId: number; rawIds: string; acceptanceId?: Id }) =>
  uRequest.get<Id | null>('/acceptance/detail/appRawIdSave/acceptanceDetail', query),
)

export const deleteMaterial = (acceptanceDetailIds: Id) =>
  uRequest.get('/acceptance/detail/delete', { acceptanceDetailIds })

/** Dates an acceptance, or submits it in the name of the user's role. */
export const ledgerSubmission = (
  change: { id: Id } & ({ shopId: number; createTime?: string } | { status: 1; roleCode?: string }),
) => uRequest.post('/acceptance/update', change)

// Goods without a declaration: one category of one supplier at a time.

export interface TypeSupplier extends SupplierChoice {
  /** Object keys of what was uploaded for this supplier and category: pictures of the goods, and tickets. */
  submitAcceptancePrice?: string
  submitRequestTiticks?: string
}
export const noSupplierList = (query: { shopId: number; acceptanceId?: Id; rawTypeId: Id }) =>
  listed(uRequest.get<TypeSupplier[] | null>('/acceptance/detail/no/type/supplier/list', query))

export const selectRawBySupplier = (query: { shopId: number; supplierId: Id; rawTypeId: Id }) =>
  listed(uRequest.get<RawMaterial[] | null>('/acceptance/detail/selectRawBySupplier', query))

/** A supplier's test reports on a material. */
export const getTestingInfo = (query: { supplierId: Id; rawId: Id }) =>
  listed(uRequest.get<{ reportFile?: string }[] | null>('/acceptance/detail/getTestingInfo', query))

/** Files of one supplier and category: object keys, joined by commas. */
interface GroupFiles {
  rawType: Id
  supplierId: Id
  acceptancePictures: string
  requestTiticks: string
}
interface DirectAcceptance extends GroupFiles {
  shopId: number
  acceptanceId?: Id
  /** New items have no id yet. */
  acceptanceDetailList: Partial<AcceptanceItem>[]
}
/** Stores what a supplier delivered; answers with the acceptance's id. */
export const saveDetail = creates(
  (acceptance: DirectAcceptance) =>
    uRequest.post<Id | null>('/acceptance/detail/appSave/acceptanceDetail', acceptance),
  // An open one tells itself whether its new items are there.
  { when: ({ acceptanceId }) => acceptanceId === undefined },
)

// Files are uploaded for all that one supplier delivered of a category.

export interface UploadGroup extends TypeSupplier {
  amountTotal?: number | string
  /** The names of its materials. */
  rawNames?: string
  rawTypeName?: string
  deliveryName?: string
  deliveryPhone?: string
  /** Which tickets it needs. */
  pictureRemark?: string
  /** Object keys of the documents that the supplier sent along. */
  requestTiticks?: string
}
interface GroupQuery {
  acceptanceId: Id
  rawTypeId?: Id
  supplierId?: Id
  shopId?: number
  rawName?: string
  current?: number
  status?: 0
  type?: UploadType
}
export const typeSupplierList = (query: GroupQuery) =>
  listed(uRequest.get<UploadGroup[] | null>('/acceptance/detail/type/supplier/list', query))

/** How many groups wait for their files, and how many have them. */
export const listNum = (query: { acceptanceId: Id; shopId: number }) =>
  uRequest.get<{ totalCount1: number | string; totalCount2: number | string } | null>(
    '/acceptance/detail/rawType/list/num',
    query,
  )

export const batchUpdate = (
  group: GroupFiles & { acceptanceId: Id; acceptanceDetailList: AcceptanceItem[] },
) => uRequest.post('/acceptance/detail/batchUpdate', group)
