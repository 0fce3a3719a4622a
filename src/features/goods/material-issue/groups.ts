import type { CategoryTotal } from '@/features/goods/stock/api'
import { isSame } from '@/services/codes'
import { money, sum } from '@/services/decimals'
import type { Group } from '@/ui/lists/GroupColumns.vue'
import type { IssueLine } from './api'

const noteOf = (taken: number | undefined, all: number | string, cost?: string) =>
  `${taken ?? '-'}/${all}${cost ? `\n￥${cost}` : ''}`

/**
 * The categories in stock for `GroupColumns`: how many of their lines an issue takes, and what that costs. Until they
 * are read, "全部" stands alone.
 */
export function issueGroups(
  types: CategoryTotal[] | undefined,
  lines: IssueLine[] | undefined,
  costs?: CategoryTotal[],
): Group[] {
  if (!types) return [{ id: 0, name: '全部' }]
  const groups = types.map(({ id, typeName, rawMaterialTotal }) => {
    const taken = lines?.filter(({ rawTypeName }) => rawTypeName === typeName).length
    const cost = costs?.find((one) => isSame(one.id, id))?.amountTotal
    return { id, name: typeName, note: noteOf(taken, rawMaterialTotal ?? 0, money(cost)), marked: !!taken }
  })
  const all = sum(types.map(({ rawMaterialTotal }) => rawMaterialTotal))
  const cost = costs && money(sum(costs.map(({ amountTotal }) => amountTotal)))
  return [{ id: 0, name: '全部', note: noteOf(lines?.length, all, cost), marked: !!lines?.length }, ...groups]
}
