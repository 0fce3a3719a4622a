import { isSame, type Value } from '@/services/codes'
import { wordsOf, type Reply } from '@/services/http'
import { choiceOf } from '@/ui/forms/choices'

export const grades = ['A', 'B', 'C', 'D'].map((grade) => ({ text: grade, value: grade }))

/** Whether a supplier's record and his prices count. */
const effects = [
  { text: '未生效', value: 0, tone: 'serious' },
  { text: '待生效', value: 1, tone: 'deep' },
  { text: '已生效', value: 2, tone: 'neutral' },
] as const
export const effectOf = (status: Value | null | undefined) => choiceOf([...effects], status)

/** Asked before a supplier is disabled. */
export const disabling = (name: string, mark: '?' | '？') =>
  `确认停用供货商（${name}）${mark}，停用后该供货商无法在“报单管理”“验收管理”中被选择，若需恢复，再次启用即可。`

/** More than three categories are only counted. */
export function categoriesText(supplierCategory?: string | null) {
  const names = supplierCategory?.split('、') ?? []
  return names.length > 3 ? `${names.slice(0, 3).join('、')}等${names.length}类` : supplierCategory
}

/** In lists, a missing status means that the supplier is enabled; an empty text doesn't. */
export const isEnabled = (status: Value | null | undefined) => !isSame(status, 0) && status !== ''

/** Another supplier of the store may have the name: a form says so under it. */
export const refusedField = (reply: Reply) =>
  wordsOf(reply) === '供货商名字重复' ? 'supplierName' : undefined
