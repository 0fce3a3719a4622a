import { money, sum } from '@/services/decimals'
import type { Id } from '@/services/http'
import type { Group } from '@/ui/lists/GroupColumns.vue'
import type { MaterialFacts } from './api'

export interface CountedType {
  id: Id
  typeName: string
  typeNo?: string
  rawMaterialTotal?: number | string
  amountTotal?: number | string
}

const countOf = (types: CountedType[]) =>
  types.reduce((all, { rawMaterialTotal }) => all + Number(rawMaterialTotal ?? 0), 0)
const costOf = (types: CountedType[]) => money(sum(types.map(({ amountTotal }) => amountTotal)))

/**
 * Categories with their numbers of rows, as the back end counts them, for `GroupColumns`: "全部" comes first. Until
 * they are read it stands alone, without a number. With `countLabel` before the number it tells what the rows cost, too.
 */
export function typeGroups(types?: CountedType[], countLabel?: string): Group[] {
  if (!types) return [{ id: 0, name: '全部' }]
  const noteOf = (own: CountedType[]) =>
    countLabel ? `${countLabel}${countOf(own)}\n￥${costOf(own)}` : countOf(own)
  const groups = types.map((type) => ({
    id: type.id,
    name: type.typeName,
    note: noteOf([type]),
    code: type.typeNo,
  }))
  return [{ id: 0, name: '全部', note: noteOf(types) }, ...groups]
}

/** Tells `useGroups` the categories of rows that name a material, and where a search looks. */
export const byType = {
  groupOf: ({ rawType, rawTypeName }: MaterialFacts) => ({ id: rawType, name: rawTypeName }),
  textsOf: ({ rawName, rawNo }: MaterialFacts) => [rawName, String(rawNo ?? '')],
}
