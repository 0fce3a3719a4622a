import { uRequest } from '@/services/http'
import type { PageReply, PageRequest } from '@/ui/pagedList'

/** Everything sampled for one day and one meal. */
export interface MealSample {
  /** The time of the latest sample. */
  createTime: string
  mealType: number | string
  varietyOfDishes: number
  liuyangPicture: number
  allPicture?: string
  recordStatus?: number | string
  createBy?: string
}

/** Somebody opened a sample fridge. */
export interface FridgeEvent {
  deviceName: string
  operatorName: string
  postName: string
  openTime: string
  closeTime?: string
  openImage?: string
  closeImage?: string
}

export interface SampleFilter {
  shopId: number
  mealType?: number
  recordStatus?: number
  beginTime?: string
  endTime?: string
}

export interface FridgeEventQuery extends Partial<PageRequest> {
  shopId: number
  operatorName?: string
  /** The meal's number, from 0. */
  mealPeriod?: number
  beginTime?: string
  endTime?: string
}

export const sampleRecord = (query: SampleFilter & PageRequest) =>
  uRequest.get<PageReply<MealSample>>('/liuyang/record/record/page/new', query)

export const eventList = (query: FridgeEventQuery) =>
  uRequest.get<PageReply<FridgeEvent>>('/sample/fridge/event/page', query)

/** Has the back end write the sample ledger as a workbook; answers with the file's path. */
export const exportLY = (filter: SampleFilter) =>
  uRequest.get<string | null>('/liuyang/record/app/xcx/liuyang/export', filter)
