import { listed, uRequest } from '@/services/http'

/** Somebody who delivers a material, as it is chosen. */
export interface SupplierChoice {
  supplierId: number | string
  supplierName: string
}

/** Who can deliver the material with this number. */
export const getMaSupplierList = (query: { shopId: number; rawNo: string }) =>
  listed(uRequest.get<SupplierChoice[] | null>('/shop/supplier/raw/supplier', query))

/** A supplier's record, as far as a material's page shows it. */
export interface Supplier extends SupplierChoice {
  supplierPerson?: string
  supplierMobile?: string
  supplierAddress?: string
  /** Object keys, and the last days that the licences are good for. */
  businessLicenseImage?: string
  businessLicenseEndTime?: string
  foodLicenseImage?: string
  foodLicenseEndTime?: string
}

/** Nothing is known of a supplier who is gone. */
export async function supplierDetail(supplierId: number | string) {
  const reply = await uRequest.get<Supplier | null>('/shop/supplier/detail', { supplierId })
  return { ...reply, data: reply.data ?? ({} as Partial<Supplier>) }
}
