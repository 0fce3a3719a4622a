import { isPrice, isQuantity } from '@/features/goods/materials/lines'
import { plainText } from '@/ui/forms/alike'
import type { Faults } from '@/ui/forms/form'
import type { RegistrationLine, StockEntry, StockLine } from './api'
import { dayFaults, type Storage } from './storage'

/** Goods that are put into stock, or changed there; new ones have no id. */
export type EditedGoods = Omit<StockLine, 'id'> & Pick<StockEntry, 'id'> & { rawSpecs?: string }

/** One part of them, as a form holds it: each lies in a warehouse of its own. */
export type Part = Omit<EditedGoods, keyof Storage> &
  Storage & {
    number: string
    specs: string
    price: string
    /** What tells it apart in the form, also once it has come into stock. */
    key?: StockLine['id']
  }

/** What an accepted item is, or becomes, in stock. */
export const goodsOf = (line: RegistrationLine): EditedGoods => ({
  ...line,
  id: line.inventoryId,
  rawId: line.rawMaterialId,
})

const written = (value?: number | string | null) => String(value ?? '')

export const partOf = (goods: EditedGoods): Part => ({
  ...goods,
  number: plainText(goods.number),
  specs: written(goods.specs),
  price: plainText(goods.price),
  warehouseName: written(goods.warehouseName),
  remark: written(goods.remark),
})

/** Another part of the same goods, still without anything that was entered. */
export const nextPart = (part: Part): Part => ({
  ...part,
  ...{ id: undefined, inventoryId: undefined, key: undefined, isSplit: 1 },
  ...{ number: '', specs: '', price: '', remark: '' },
  ...{ warehouseId: undefined, warehouseName: '' },
  ...{ prodTime: undefined, shelfLifeTime: undefined, storageTime: undefined },
})

/** What is wrong with the part at this place, in the order of its fields. */
export function partFaults(part: Part, place: number): Faults {
  const { number, specs, price, warehouseName } = part
  const at = `parts.${place}.` as const
  return [
    !number && [`${at}number`, '请输入数量'],
    !isQuantity(number) && [`${at}number`, '数量请输入>0的数字'],
    price && !isPrice(price) && [`${at}price`, '单价仅支持输入正数并且小数点后两位'],
    !specs && [`${at}specs`, '请输入单位'],
    !warehouseName && [`${at}warehouseName`, '请选择存储仓库'],
    ...dayFaults(part),
  ]
}
