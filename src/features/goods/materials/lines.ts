import type { RawMaterial } from './api'

/** What is entered of a material that is declared or accepted. */
export interface LineInput {
  number: string
  specs: string
  supplierId?: number | string
  supplierName?: string
  price?: string
}

/** A quantity in its shortest form, when its field is left: "05" is 5; what is no number goes. */
export function tidyNumber(text: string) {
  const value = Number(text)
  return text.trim() === '' || !Number.isFinite(value) ? '' : String(value)
}

export const isQuantity = (text: string) => /^\d+(\.\d+)?$/.test(text) && Number(text) > 0

/** Declared lines need a supplier; accepted ones have two decimals at most, and a price if it is known. */
export const lineKinds = {
  declare: {
    number: '采购数量',
    unit: '采购单位',
    noUnit: '请输入采购单位',
    isRight: isQuantity,
    wrong: '只能输入正数',
  },
  accept: {
    number: '验收数量',
    unit: '验收单位',
    noUnit: '选择验收单位',
    isRight: (number: string) => isQuantity(number) && !/\.\d{3}/.test(number),
    wrong: '只能输入正数且保留两位小数',
  },
}

export const isPrice = (text: string) => /^\d+(\.\d{1,2})?$/.test(text)

/** A new line of a declaration or of an acceptance: what it tells of its material, and what was entered. */
export function newLine(material: RawMaterial, input: LineInput) {
  const { id, rawName, rawNo, rawType, rawTypeName, rawPicture, rawBrand, remark } = material
  return { rawMaterialId: id, rawName, rawNo, rawType, rawTypeName, rawPicture, rawBrand, remark, ...input }
}
