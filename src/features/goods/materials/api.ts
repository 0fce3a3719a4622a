import type { Supplier } from '@/features/goods/suppliers/api'
import { creates, isAmong } from '@/services/creates'
import { listed, pathTo, uRequest, type Id, type PageReply, type PageRequest } from '@/services/http'

/** What every record that names a raw material tells of it. */
export interface MaterialFacts {
  rawName: string
  rawNo?: string
  /** The category's id, name and number; the number stands in front of the material's own. */
  rawType?: Id
  rawTypeName?: string
  rawTypeNo?: string
  /** Object key. */
  rawPicture?: string
  rawBrand?: string
  remark?: string
  /** Units, joined by "、"; the first one is the usual one. */
  unit?: string
}

/** A material of the store's library. */
export interface RawMaterial extends MaterialFacts {
  id: Id
  shopId: number
  createTime?: string
  updateTime?: string
  /** Set on what came from the standard library: it can't be edited. */
  rawMaterialId?: Id
}

export interface MaterialType {
  id: Id
  typeName: string
  typeNo?: string
  typeSort?: number | string
  ticketRequire?: string
  rawMaterialTotal?: number | string
  isActive?: number | string
}

/** The categories of the store's library; with `isActive` 1 those in use. */
export const getMaterialTypeList = (query: { shopId: number; isActive?: 1 }) =>
  listed(uRequest.get<MaterialType[] | null>('/raw/material/type/select/list', query))

interface NewType {
  shopId: number
  typeName: string
  typeSort: string
  typeNo: string
  ticketRequire?: string
}
export const addMaterialType = creates((type: NewType) => uRequest.post('/raw/material/type/add', type), {
  find: ({ shopId, typeName, typeNo, typeSort, ticketRequire }) =>
    isAmong(getMaterialTypeList({ shopId }), { typeName, typeNo, typeSort, ticketRequire }),
})

/** The place that a new category would take. */
export const getTypeSort = (shopId: number) =>
  uRequest.get<number | string | null>('/raw/material/type/get/typeSort', { shopId })

interface MaterialQuery extends PageRequest {
  shopId: number
  rawType?: Id
  rawName?: string
}
export const getMaterialList = (query: MaterialQuery) =>
  uRequest.get<PageReply<RawMaterial>>('/raw/material/list', { ...query, isApp: true })

/** All materials of a category. */
export const rawList = (shopId: Id, rawTypeId: Id) =>
  listed(
    uRequest.get<RawMaterial[] | null>(
      pathTo`/raw/material/list/new?shopId=${shopId}&rawTypeId=${rawTypeId}`,
    ),
  )

/** Every material of the store at once. */
export const getMaterialListAll = (shopId: number) =>
  listed(uRequest.post<RawMaterial[] | null>('/raw/material/listAll', { shopId }))

export const getMaterial = (id: Id) =>
  uRequest.get<(RawMaterial & { shopSupplierList?: Supplier[] | null }) | null>(
    '/raw/material/rawMaterialById',
    { id },
  )

/** The number that a new material would get. */
export const getRawNo = (shopId: number) => uRequest.get<string | null>('/raw/material/get/rawNo', { shopId })

export const addMaterial = creates(
  (material: Omit<RawMaterial, 'id'>) => uRequest.post('/raw/material/add', material),
  {
    find: ({ shopId, rawName, rawNo, rawType, unit, rawBrand, remark, rawPicture }) =>
      isAmong(getMaterialListAll(shopId), { rawName, rawNo, rawType, unit, rawBrand, remark, rawPicture }),
  },
)

const update = (material: RawMaterial | { id: Id; delFlag: '2' }) =>
  uRequest.post('/raw/material/update', material)
export const updateMaterial = (material: RawMaterial) => update(material)
export const deleteMaterial = (id: Id) => update({ id, delFlag: '2' })
