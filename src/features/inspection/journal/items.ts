import { keysInPlace, type Keys } from '@/services/files'
import { parseJson } from '@/services/json'

/** What an item asks for. */
export const itemKinds = {
  text: 1,
  pictures: 2,
  number: 3,
  date: 4,
  choice: 5,
  choices: 6,
  pictureText: 7,
}

/** One item of a journal: its question and, once filled in, the answer. */
export interface JournalItem {
  /** One of `itemKinds`. */
  id: number | string
  /** Address of its picture. */
  icon?: string
  data: {
    /** The question. */
    title?: string
    /** The answer; with pictures, a remark. Several choices are joined by commas. */
    text?: string
    /** Its card: "红牌", "黄牌", "蓝牌" or "普通". */
    type?: string
    required?: boolean
    /** The least number of pictures. */
    min?: number | string
    /** Texts; while several can be chosen, each with its tick. */
    options?: (string | { name: string; checked: boolean })[]
    /** Stands in an empty field. */
    tips?: string
    /** Whole addresses of pictures that show how it should look. */
    standardImgs?: string[] | null
    /** "年-月-日" asks for a day, "时:分" for a time, anything else for both. */
    dateType?: string
    /** Keys of the pictures, and of smaller ones in the same order. */
    imageList?: Keys
    imageThumbList?: Keys
  }
  /** What the review found: 1 passed, 2 failed. */
  verifiedStatus?: number | string
  verifyRemark?: string
}

/** A template, empty or filled in. Other fields that the back end has put there are sent back with it. */
export interface JournalTemplate {
  title?: string
  component: JournalItem[]
}

/** Templates and submitted journals come as JSON text. */
export function readTemplate(text: string | null | undefined): JournalTemplate | undefined {
  const template = parseJson<JournalTemplate | undefined>(text, undefined)
  if (!Array.isArray(template?.component)) return undefined
  return { ...template, component: template.component.map((item) => ({ ...item, data: item.data ?? {} })) }
}

export const isKind = ({ id }: JournalItem, ...some: (keyof typeof itemKinds)[]) =>
  some.some((name) => itemKinds[name] === Number(id))
export const hasPictures = (item: JournalItem) => isKind(item, 'pictures', 'pictureText')

/** The least number of pictures: one, unless the template says something else. Only items with a text may need none. */
export function leastPictures(item: JournalItem) {
  const { min } = item.data
  const least = Number((min === '' ? undefined : min) ?? 1) || 0
  return isKind(item, 'pictures') ? Math.max(least, 1) : least
}

/** The note how many pictures a required item needs; empty if a text is enough. */
export function picturesNote(item: JournalItem) {
  const least = item.data.required && hasPictures(item) && leastPictures(item)
  return least ? `（最少上传${least}张）` : ''
}

/** The pictures of a submitted item. Some have no thumbnail: an empty text stands in its place. */
export function picturesOf({ data }: JournalItem) {
  const [files, thumbs] = [keysInPlace(data.imageList), keysInPlace(data.imageThumbList)]
  return { files: files.length ? files : thumbs, thumbs }
}
