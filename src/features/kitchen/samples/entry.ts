import type { SampleEntry } from './api'

const INCOMPLETE = '您存在未填写完成的内容，暂无法提交'

/** Why an entry can't be sent; undefined when it can. A picture is not required. */
export function flawOf(entry: SampleEntry): string | undefined {
  const { itemType, mealType, itemWeight, itemName, createBy, shopId } = entry
  if (!itemType || !mealType || !itemWeight) return INCOMPLETE
  if (!/^(\d+|\d*\.\d+)$/.test(String(itemWeight))) return '菜品克重必须是数字'
  if (!itemName || !createBy || !shopId) return INCOMPLETE
}
