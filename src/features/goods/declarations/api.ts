import type { MaterialFacts } from '@/features/goods/materials/api'
import { isOneOf, isSame } from '@/services/codes'
import { creates } from '@/services/creates'
import { listed, uRequest, type Id, type PageReply, type PageRequest } from '@/services/http'
import { storageItem } from '@/services/storage'

/** What a canteen or a stall is going to buy on a day. */
export interface Declaration {
  id: Id
  /** 1 of the canteen, 2 of a stall. */
  declarationType: number | string
  /** Its states: `states.ts` names them. */
  status?: number | string | null
  stallDeclarationStatus?: number | string | null
  declarationNo?: string
  /** With dashes, or with 年, 月 and 日. */
  declarationDate: string
  stallName?: string
  rawTypeNum?: number | string
  rawNum?: number | string
  createTime: string
  createBy: string
  updateTime?: string
  updateBy?: string
}

/** One material of a declaration. What else the back end sends with it goes back unchanged. */
export interface DeclarationLine extends MaterialFacts {
  id: Id
  rawMaterialId: Id
  shopId?: number
  /** The quantity, as text; the back end may send a number. */
  number: string | number
  /** Its unit. */
  specs: string
  supplierId?: Id
  supplierName?: string
}

/** Lines on their way to the declaration writer: of an earlier one that is imported, … */
export const importedLines = storageItem<DeclarationLine[]>('HistoryList')
/** … and new ones. */
export const addedLines = storageItem<DeclarationLine[]>('addMaterialList')

export interface DeclarationQuery extends PageRequest {
  shopId: number
  /** Part of the declarer's name. */
  createBy?: string
  /** Part of its number. */
  declarationNo?: string
  status?: number | string
  stallDeclarationStatus?: number | string
  stallId?: Id
  createTimeStart?: string
  createTimeEnd?: string
  declarationType?: number | string
  /** The declaration that something is imported into. */
  customsDeclarationId?: Id
}
export const getDeclarationList = (query: DeclarationQuery) =>
  uRequest.get<PageReply<Declaration>>('/customs/declaration/list', query)

export const getDeclarationInfo = (customsDeclarationId: Id) =>
  uRequest.get<Declaration | null>('/customs/declaration/getById', { customsDeclarationId })

/** All lines of a declaration. */
export const getDeclarationDetail = (query: { shopId: number; customsDeclarationId: Id }) =>
  listed(uRequest.post<DeclarationLine[] | null>('/customs/declaration/detail/list', query))

interface DeclarationSave {
  shopId: number
  declarationDetailList: DeclarationLine[]
  declarationType: '1' | '2'
  /** Names an existing declaration; a new one has its date instead. */
  customsDeclarationId?: Id
  createTime?: string
}
export const declarationAppSave = creates(
  (declaration: DeclarationSave) => uRequest.post('/customs/declaration/detail/appSave', declaration),
  { when: ({ customsDeclarationId }) => !customsDeclarationId },
)

/** Submits a declaration: a canteen's by `status` 4, a stall's by `stallDeclarationStatus` 1. */
export const changeBdStatus = (
  change: { shopId: number; id: Id } & ({ status: 4 } | { stallDeclarationStatus: 1 }),
) => uRequest.post('/customs/declaration/update', change)

interface StallReview {
  shopId: number
  customsDeclarationIds: Id
  /** 1 passed, 2 returned. */
  status: number
  /** 1 submits it as it is, 2 takes its lines into the canteen's declaration. */
  type: number
}
export const stallExamine = creates(
  (review: StallReview) => uRequest.get('/customs/declaration/stallExamine', review),
  {
    async find({ customsDeclarationIds, status, type }) {
      const reply = await getDeclarationInfo(customsDeclarationIds)
      const state = reply.data?.stallDeclarationStatus
      // Returned; or submitted or imported, and perhaps accepted since then.
      const isDone = status === 2 ? isSame(state, 4) : isOneOf(state, type === 2 ? 3 : 2, 5)
      return { ...reply, data: isDone }
    },
  },
)

/** Whether the store's declarations are reviewed before the acceptance. */
export const showShBtn = (shopId: number) =>
  uRequest.get<boolean | null>('allocation/manager/checkIsAudit', { shopId, type: 3 })
