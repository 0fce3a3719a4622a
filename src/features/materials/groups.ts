import type { Group } from '@/ui/GroupColumns.vue'
import type { Id, MaterialFacts } from './api'

interface CountedType {
  id: Id
  typeName: string
  typeNo?: string
  rawMaterialTotal?: number | string
}

/**
 * Categories with their numbers of rows, as the back end counts them, for `GroupColumns`: "全部" comes first. Until
 * they are read it stands alone, without a number.
 */
export function typeGroups(types?: CountedType[]): Group[] {
  if (!types) return [{ id: 0, name: '全部' }]
  const groups = types.map(({ id, typeName, typeNo, rawMaterialTotal }) => ({
    id,
    name: typeName,
    note: Number(rawMaterialTotal ?? 0),
    code: typeNo,
  }))
  return [{ id: 0, name: '全部', note: groups.reduce((sum, { note }) => sum + note, 0) }, ...groups]
}

/** Tells `useGroups` the categories of rows that name a material, and where a search looks. */
export const byType = {
  groupOf: ({ rawType, rawTypeName }: MaterialFacts) => ({ id: rawType, name: rawTypeName }),
  textsOf: ({ rawName, rawNo }: MaterialFacts) => [rawName, rawNo],
}
