import type { MaterialFacts, RawMaterial } from '@/features/goods/materials/api'
import { creates, isAmong } from '@/services/creates'
import { firstOf, listed, rowsOf, uRequest, type Id, type PageReply, type PageRequest } from '@/services/http'
import { storageItem } from '@/services/storage'

/** The material that was picked to be put into stock without an acceptance. */
export const pickedMaterial = storageItem<RawMaterial>('raw-meaasge')

export interface Warehouse {
  id: Id
  shopId?: number
  /** Up to ten Chinese characters, letters and digits; the number has up to two letters and digits. */
  warehouseName: string
  warehouseNo: string
  /** The names of the categories that it holds, joined by commas. */
  rawTypeName: string
  /** 1 in use, 0 switched off: then it is offered no more. */
  status: number | string
  rawTypeNum?: number | string
  rawNum?: number | string
  exceptionalNum?: number | string
}

/** All warehouses of the store; with `status` 1 and a category's name those that can take such a material. */
export const getWarehouseList = (query: { shopId: number; rawTypeName?: string; status?: 1 }) =>
  listed(uRequest.post<Warehouse[] | null>('/warehouse/list', query))

type NewWarehouse = Pick<Warehouse, 'warehouseName' | 'warehouseNo' | 'rawTypeName' | 'status'> & {
  shopId: number
}
export const addWarehouse = creates((warehouse: NewWarehouse) => uRequest.post('/warehouse/add', warehouse), {
  find: ({ shopId, ...warehouse }) => isAmong(getWarehouseList({ shopId }), warehouse),
})
export const editWarehouse = (warehouse: NewWarehouse & { id: Id }) =>
  uRequest.post('/warehouse/update', warehouse)

/** What a quantity of a material is told by, wherever it lies. */
interface Goods extends MaterialFacts {
  shopId?: number
  supplierId?: Id
  supplierName?: string
  /** Quantity, unit, and price of a unit. */
  number?: number | string
  specs?: string
  price?: number | string
  /** 2: it was accepted with something wrong. */
  status?: number | string
  /** The material's own remark; `remark` is that of its registration. */
  rawRemark?: string
  warehouseId?: Id
  warehouseName?: string
  /** Days with dashes: when it was made, how long it is good, and how long it may be stored. */
  prodTime?: string
  shelfLifeTime?: string
  storageTime?: string
  /** 1: it was split off another line of the same delivery. */
  isSplit?: number | string
}

/** One quantity of one material in one warehouse. */
export interface StockLine extends Goods {
  /** Its stock number. */
  id: Id
  shopName?: string
  /** The accepted item that it came from; stock can be registered without one. */
  acceptanceDetailId?: Id | null
  rawId?: Id
  /** When it came into stock. */
  createTime?: string
  /** 1 normal, 2 expired, 3 expiring soon, 4 missing. */
  rawStatus?: number | string
}

interface StockQuery extends PageRequest {
  shopId: number
  warehouseId?: Id
  rawType?: Id
  /** Codes, joined by commas. */
  rawStatus?: string
  /** Part of the name or the number. */
  rawName?: string
}
/** What can be issued: `pickingId` names the issue that it is for, once there is one. */
interface IssuableQuery extends PageRequest {
  shopId: number
  pickingId?: Id
  rawType?: Id
  keyword?: string
}
export const getInventoryList = (query: StockQuery | IssuableQuery) =>
  uRequest.get<PageReply<StockLine>>('/inventory/inventoryList', query)

export const getStockLine = (query: { shopId: number; inventoryId: Id }) =>
  firstOf(uRequest.get<PageReply<StockLine>>('/inventory/inventoryList', query))

/** A category with the number of its lines, and with what they cost where money is shown. */
export interface CategoryTotal {
  id: Id
  typeName: string
  rawMaterialTotal?: number | string
  amountTotal?: number | string
}
type StockFilter = Pick<StockQuery, 'shopId' | 'warehouseId' | 'rawStatus' | 'rawName'>
export const getAcceptanceMaterialType = (query: StockFilter | { shopId: number; pickingId?: Id }) =>
  listed(uRequest.post<CategoryTotal[] | null>('/inventory/inventory/rawType/list', query))

/** How many categories and materials the store has, and how many lines aren't as they should be. */
export const materialStatis = (shopId: number) =>
  uRequest.get<{
    rawTypeNum?: number | string
    rawNum?: number | string
    exceptionAcceptance?: number | string
  } | null>('/inventory/rawStatistics', { shopId })

/** What a direct registration or the editor of a stock line saves. */
export interface StockEntry extends Partial<Omit<StockLine, 'id'>> {
  /** Of the line that is changed; a new one has none. */
  id?: Id | null
  totalMoney?: string
}
export const editRkDetail = creates(
  (entry: StockEntry) => uRequest.post('/inventory/addOrUpdate', entry, { as: 'form' }),
  // What an acceptance has brought has a place of its own, which tells whether it arrived.
  { when: ({ id, acceptanceDetailId }) => !id && !acceptanceDetailId },
)

/** Takes a line out of stock, with the reason and the object keys of photos. */
export const inventoryDelete = (query: {
  inventoryId: Id
  shopId: number
  remark: string
  picture: string
}) => uRequest.get('/inventory/inventory/delete', query)

// Every accepted delivery is registered: its lines get a warehouse, then it is submitted.

export interface Registration {
  /** The acceptance's own id. */
  id: Id
  acceptanceNo?: string
  acceptanceTime: string
  /** 0 nothing registered, 1 in progress, 2 submitted. */
  inventoryStatus: number | string
  /** The day that it comes into stock, once it was chosen. */
  tempInventoryTime?: string
  rawTypeNum?: number | string
  rawNum?: number | string
  registerNum?: number | string
  amountTotal?: number | string
  updateTime?: string
  inventoryBy?: string
}

interface RegistrationQuery extends Partial<PageRequest> {
  shopId: number
  /** Codes, joined by commas. */
  inventoryStatus?: string
  startTime?: string
  endTime?: string
}
export const getNventoryList = (query: RegistrationQuery) =>
  uRequest.get<PageReply<Registration>>('/inventory/registerList', query)

/** One accepted item, or one part of it, as it is registered. */
export interface RegistrationLine extends Goods {
  id: Id
  acceptanceDetailId: Id
  /** The stock line that it became; none before. */
  inventoryId?: Id | null
  rawMaterialId: Id
  /** The material's units, joined by "、". */
  rawSpecs?: string
}

/** Which lines are wanted: 1 the registered ones, 2 the others. */
export type RegisterStatus = 1 | 2

export const getInventoryType = (query: {
  acceptanceId: Id
  registerStatus?: RegisterStatus
  rawName?: string
}) => listed(uRequest.post<CategoryTotal[] | null>('/inventory/registerDetail/rawType/list', query))

interface LineQuery extends Partial<PageRequest> {
  acceptanceId: Id
  shopId: number
  /** Those of one item, … */
  acceptanceDetailId?: Id
  /** … or one part of it. */
  inventoryId?: Id
  registerStatus?: RegisterStatus
  rawType?: Id
  rawName?: string
}
export const getInventoryDetailList = (query: LineQuery) =>
  uRequest.get<PageReply<RegistrationLine>>('/inventory/registerDetailList', query)

/** One line; `inventoryId` tells which part of an item that was split. */
export const getRegistrationLine = (query: {
  acceptanceId: Id
  acceptanceDetailId: Id
  shopId: number
  inventoryId?: Id
}) => firstOf(uRequest.get<PageReply<RegistrationLine>>('/inventory/registerDetailList', query))

/** The parts that an item was registered in, or the item itself while it waits; with `inventoryId` one part. */
export const getItemLines = (query: LineQuery & { acceptanceDetailId: Id }) =>
  rowsOf(getInventoryDetailList({ ...query, current: 1, size: 1000 }))

/** Saves the parts of an item; the `id` of each is that of its stock line, if it has one. */
export const batchAddOrUpdate = (inventoryList: StockEntry[]) =>
  uRequest.post('/inventory/batchAddOrUpdate', { inventoryList })

/** Keeps the day, with dashes, that a delivery comes into stock. */
export const updateInventoryTime = (change: { acceptanceId: Id; inventoryTime: string }) =>
  uRequest.post('/inventory/updateInventoryTime', change)

/** Takes a registered line back, so that it has to be registered again. */
export const warehousDelete = (inventoryId: Id) => uRequest.get('/inventory/delete', { inventoryId })

export const subRegis = (acceptanceId: Id) =>
  uRequest.get('/inventory/registerDetailSubmit', { acceptanceId, status: 1 })

interface QuickIssue {
  shopId: number
  acceptanceId: Id
  /** With dashes. */
  pickingDate: string
  /** Both name the same stall. */
  pickingStallId: Id
  stallId: Id
  stallName: string
  pickingUser: string
}
/** Hands all that was registered of a delivery to one stall. */
export const quickOutbound = creates((issue: QuickIssue) =>
  uRequest.post('/picking/detail/quick/picking', issue),
)
