import { creates } from '@/services/creates'
import { listed, uRequest, withQuery, type PageReply, type PageRequest } from '@/services/http'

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

/** Names one day and meal of a store; `date` is a time of that day. */
export interface MealQuery {
  date: string
  mealType: number | string
  shopId: number
}

/** What somebody sampled at one time. */
export interface SampleSubmission {
  createBy: string
  foodCount: number
  createTime: string
}

export interface SamplePictures {
  recordId: number | string
  /** Several keys are joined by commas. */
  picture?: string
  createTime: string
  itemName?: string
}

export interface SampleItem {
  itemId: number | string
  itemName: string
  liuyangNo?: string
  stallId: number | string
  stallNo: string
  stallName: string
  itemWeight: number | string
  createBy: string
  createTime: string
  makeUserName?: string
}

// These calls carry their fields in the address and have no body.
const post = <T>(path: string, fields: object) => uRequest.post<T>(withQuery(path, fields))

export const sampleDetailRecord = (meal: MealQuery) =>
  post<SampleSubmission[] | null>('/liuyang/record/liuyang/info', meal)

export const sampleDetailImg = (meal: MealQuery) =>
  post<SamplePictures[] | null>('/liuyang/record/liuyang/info/picture', meal)

export const sampleDetailMeal = (meal: MealQuery) =>
  post<SampleItem[] | null>('/liuyang/record/liuyang/info/item/info', meal)

export const deleteMeal = (itemId: number | string) => uRequest.get('/liuyang/item/delete', { itemId })

export const picDelete = (recordId: number | string, picture: string) =>
  post('/liuyang/record/delete/picture', { recordId, picture })

/** Confirms that a meal's samples were destroyed. */
export const pinSample = (meal: MealQuery) => post('/liuyang/record/pin/sample', meal)

/** One sample as somebody enters it by hand. */
export interface SampleEntry {
  itemType?: number
  itemTypeName: string
  mealType: number
  mealTypeName: string
  /** Grams; what was typed is text. */
  itemWeight: number | string
  /** Dish names, joined by commas. */
  itemName: string
  createBy: string
  /** Key of the picture, if there is one. */
  picture?: string
  shopId: number
}

export interface LibraryDish {
  libraryId: number | string
  foodName: string
  /** The name of its type. */
  libraryType: string
}

interface LibraryQuery extends PageRequest {
  customerId?: string
  libraryType?: string
  foodName?: string
}

export const addRecord = creates((entry: SampleEntry) => uRequest.post('/liuyang/record', entry))

/** The names of the customer's dish types. */
export const libraryTypes = (cid?: string) =>
  uRequest.get<string[] | null>('/liuyang/food/library/type/option', { cid })

export const libraryPages = (query: LibraryQuery) =>
  uRequest.get<PageReply<LibraryDish> | null>('/liuyang/food/library/page', query)

/** A stall that cooks. */
export interface SampleStall {
  stallId: number | string
  stallNo?: number | string
  stallName: string
}

/** A dish that a stall serves at a meal, and who cooks it. */
export interface StallDish extends SampleStall {
  libraryId: number | string
  foodName: string
  /** Staff ids of the stall's cooks, joined by ",", and their names, joined by "、". */
  makeUser?: string
  makeUserName?: string
  /** Staff id of its last cook. */
  lastMakeUser?: number | string
}

export const foodList = (shopId: number, mealType: number) =>
  listed(uRequest.get<StallDish[] | null>('/shop/food/library/list/by/shopId', { shopId, mealType }))

/** A meal's samples as they are sent: one weight and one set of pictures for all dishes. */
export interface SampleRecord {
  /** The dishes as JSON text, twice. */
  itemArray: string
  itemName: string
  itemWeight: number | string
  mealType: number
  mealLabel: string
  picture: string
  shopId: number
  shopName: string
  createTime: string
}

export const addRecordNew = (record: SampleRecord) =>
  uRequest.post('/liuyang/record/add/liuyang/record', record)

/** A dish that was sampled earlier. */
export interface HistoryItem extends SampleStall {
  createTime: string
  /** Its day as it is shown. */
  liuyangTime: string
  mealType: number
  /** The dish's id in the library. */
  itemId: number | string
  itemName: string
}

interface HistoryQuery extends PageRequest {
  shopId: number
  mealType?: number
  mealLabel?: string
  beginTime?: string
  endTime?: string
}

export const historyRecord = (query: HistoryQuery) =>
  listed(uRequest.get<HistoryItem[] | null>('/liuyang/record/history/record', query))
