import { pathTo, uRequest, type Id, type PageReply, type PageRequest } from '@/services/http'

/** A look through a store's cameras. */
export interface SpotCheck {
  recordId?: Id
  shopName?: string
  shopPhone?: string
  userName?: string
  createTime?: string
  problemCount?: number | string
}

/** A problem that the cameras have shown. Keys of photos and videos are joined by commas. */
export interface SpotCheckTopic {
  /** The card: "1" normal, "2" yellow, "3" red, "4" blue. */
  problemType?: string
  problemName?: string
  /** The places where it was seen, joined by commas. */
  pointIds?: string
  remarks?: string
  topicImgs?: string
  topicThumbs?: string
}

export const checkDetail = (recordId: Id) =>
  uRequest.get<SpotCheck | null>('/video/spot/check/record/detail', { recordId })
export const checkItem = (query: { recordId: Id } & Partial<PageRequest>) =>
  uRequest.get<PageReply<SpotCheckTopic> | null>('/video/spot/check/topic/page', query)

/** What an inspector has written after a random check of a store. */
export interface Paper {
  dailyPaperId?: Id
  paperName?: string
  createBy?: string
  createTime?: string
  shopName?: string
  shopNo?: string
  shopType?: string
  shopAddress?: string
  /** In words, one of `grades`. */
  checkGrade?: string
  paperSummary?: string
  /** The remarks, as JSON text. */
  checkContent?: string | null
  readCount?: number
}

interface PaperQuery extends PageRequest {
  shopId: Id
  /** Part of the inspector's name. */
  userName?: string
  checkGrade?: string
  /** "YYYY.MM.DD" */
  startTime?: string
  endTime?: string
}

export const getDailyPaperShopPage = (query: PaperQuery) =>
  uRequest.get<PageReply<Paper> | null>('/papers/daily/paper/shop/page', query)
export const getDailyPaperDetail = (id: Id) =>
  uRequest.get<Paper | null>(pathTo`/papers/daily/paper/detail/${id}`)
