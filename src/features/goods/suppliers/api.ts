import type { MaterialFacts, RawMaterial } from '@/features/goods/materials/api'
import { allRows, creates, isAmong } from '@/services/creates'
import { listed, pathTo, uRequest, type Id, type PageReply, type PageRequest } from '@/services/http'

/** Somebody who delivers a material, as it is chosen. */
export interface SupplierChoice {
  supplierId: number | string
  supplierName: string
}

/** Who can deliver the material with this number. */
export const getMaSupplierList = (query: { shopId: number; rawNo: string }) =>
  listed(uRequest.get<SupplierChoice[] | null>('/shop/supplier/raw/supplier', query))

/** The materials of one category that a supplier supplies; `id` and `typeName` are the category's. */
export interface SuppliedCategory {
  id: Id
  typeName: string
  raws: RawMaterial[]
}

/** A supplier's record. Files are object keys. */
export interface Supplier extends SupplierChoice {
  shopId?: number
  /** 1: the store keeps the record itself. Others can only be read. */
  type?: number | string
  supplierPerson?: string
  supplierMobile?: string
  supplierAddress?: string
  /** "A" to "D" */
  supplierGrade?: string
  /** 0: it can't be chosen any more. */
  supplierStatus?: number | string
  /** 0 not in effect, 1 soon, 2 now. */
  effectuateStatus?: number | string
  /** The names of the categories that it supplies, joined by "、". */
  supplierCategory?: string | null
  inventories?: SuppliedCategory[] | null

  deliveryName?: string
  deliveryPhone?: string
  /** The number of the identity card. */
  deliveryCard?: string

  businessLicenseImage?: string
  businessLicenseBeginTime?: string
  businessLicenseEndTime?: string
  foodLicenseImage?: string
  foodLicenseBeginTime?: string
  foodLicenseEndTime?: string

  supplierContract?: string
  supplierContractName?: string
  supplierContractStartTime?: string
  supplierContractEndTime?: string
  /** "未上传" without a contract. */
  supplierContractStatus?: string
  /** Other files and their names, joined by commas. */
  supplierFile?: string
  supplierFileName?: string
  /** How its test reports stand, in words. */
  supplierTesting?: string
}

export const supplierDetail = (supplierId: Id) =>
  uRequest.get<Supplier | null>('/shop/supplier/detail', { supplierId })

/** The names of what was chosen in the filters below. */
export type SupplierLabels = Partial<
  Record<'suppilerGradeLabel' | 'suppilerStatusLabel' | 'licenseLabel' | 'permitLabel', string>
>
interface SupplierQuery extends PageRequest, SupplierLabels {
  shopId: number
  /** Part of a supplier's or a category's name. */
  keyword?: string
  /** This one only. */
  supplierId?: Id
  // The back end's own spelling.
  suppilerGrade?: string
  suppilerStatus?: string
  /** The states of business licence and food permit: 1 good, 0 missing, 2 running out, 3 expired. */
  licenseStatus?: string
  permitStatus?: string
}
export const supplierList = (query: SupplierQuery) =>
  uRequest.get<PageReply<Supplier> | null>('/shop/supplier/page', query)

export type NewSupplier = Omit<Supplier, 'supplierId' | 'inventories'> & {
  shopId: number
  inventories: {
    categoryId: Id
    categoryName: string
    rawName: string[]
    raws: { rawId: Id; rawNo?: string }[]
  }[]
}
export const supplierAdd = creates((supplier: NewSupplier) => uRequest.post('/shop/supplier/add', supplier), {
  find: ({ shopId, supplierName, supplierPerson, supplierMobile, supplierAddress, supplierGrade }) =>
    isAmong(
      allRows((page) => supplierList({ shopId, keyword: supplierName, ...page })),
      { supplierName, supplierPerson, supplierMobile, supplierAddress, supplierGrade },
    ),
})

export const supplierUpdate = (supplier: Supplier) => uRequest.post('/shop/supplier/update', supplier)

/** 1 enables a supplier, 0 disables it. */
export const updateStatus = (change: { supplierId: Id; status: 0 | 1; shopId: number }) =>
  uRequest.post('/shop/supplier/change/status', change, { as: 'form' })

export const supplierDel = (supplierId: Id) =>
  uRequest.post(pathTo`/shop/supplier/delete?supplierId=${supplierId}`)

/** A material that a supplier supplies, with its test report. */
export interface TestedMaterial extends MaterialFacts {
  id?: Id
  rawId: Id
  /** Object keys, joined by commas. */
  reportFile?: string
  effectiveTime?: string
  /** "1" good, "2" expired, "0" missing. */
  status?: string | number
}

interface TestQuery {
  shopId: number
  supplierId: Id
  /** This material only. */
  rawId?: Id
  /** Part of a material's name or number. */
  keyWord?: string
  status?: string
  /** Ids of categories, joined by commas. */
  rawType?: string
}
/** All of them at once. */
export const supplierMaterialList = (query: TestQuery) =>
  listed(uRequest.get<TestedMaterial[] | null>('/shop/supplier/supplier/testing', query))

export const supplierMaterialUpdate = (material: TestedMaterial & { supplierId: Id }) =>
  uRequest.post('/shop/supplier/updateTesting', material)
