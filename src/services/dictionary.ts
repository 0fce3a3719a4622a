import { isSame, type Value } from './codes'
import { pathTo, uRequest } from './http'

export interface DictItem {
  dictLabel: string
  dictValue: string
}

export const getDictType = (type: string) =>
  uRequest.get<DictItem[] | null>(pathTo`/system/dict/data/dictType/${type}`)

/** The text of a coded value. Codes arrive as numbers or as text. */
export const labelOf = (items: DictItem[], code: Value | null | undefined) =>
  items.find((item) => isSame(item.dictValue, code))?.dictLabel ?? ''
