import { parseJson } from '@/services/json'

/** The grades that a store can get. */
export const grades = ['优秀', '良好', '合格', '较差', '严重'].map((grade) => ({ text: grade, value: grade }))

/** A remark of a paper, with its photos. */
interface PaperItem {
  remarks?: string
  remarksImgs?: string[] | null
  remarksThumbs?: string[] | string | null
}

/** The remarks of a paper, without empty ones; undefined when they can't be read. */
export function itemsOf(checkContent: string | null | undefined) {
  const items = parseJson<PaperItem[] | undefined>(checkContent || '[]', undefined)
  if (!Array.isArray(items)) return undefined
  return items.filter(({ remarks, remarksImgs }) => remarks || remarksImgs?.length)
}
