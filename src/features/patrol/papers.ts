import { parseJson } from '@/services/json'
import type { Tone } from '@/ui/StatusTag.vue'

/** The grades that a store can get, and how they look. */
export const grades: { text: string; value: string; tone: Tone }[] = [
  { text: '优秀', value: '优秀', tone: 'deep' },
  { text: '良好', value: '良好', tone: 'deep' },
  { text: '合格', value: '合格', tone: 'neutral' },
  { text: '较差', value: '较差', tone: 'serious' },
  { text: '严重', value: '严重', tone: 'serious' },
]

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
