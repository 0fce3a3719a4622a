import type { Value } from '@/services/codes'
import { allRows, creates, isAmong } from '@/services/creates'
import { listed, pathTo, rowsOf, uRequest, type Id, type PageReply, type PageRequest } from '@/services/http'

/** One kind of what a dish is made of: "主料", say, and its ingredients. */
export interface DishPart {
  /** Its place among the others, from 1, when it was last changed. */
  id?: number
  rawType: string
  rawDetail: string
  /** In grams, and in yuan. */
  weight?: Value
  cost?: Value
}

/** The raw materials of one category that a dish uses: their numbers, joined by commas; a single one may be a number. */
export interface DishMaterials {
  rawTypeId: Id
  rawNo: Value
}

/** A dish of the store's library. Whoever saves it sends everything back. */
export interface Dish {
  libraryId: Id
  shopId: Id
  foodName: string
  foodUnit?: string
  dishAttribute?: string
  stallId: Id
  stallName?: string
  /** 1 snacks, 2 staples, else pastry. */
  stallCategory?: Value
  stallCategoryLabel?: string
  /** 1: a portion is kept as a sample. */
  isSample?: Value
  /** Numbers of the meals at which it is sampled, joined by commas; a single one may come as a number. */
  foodMeal?: Value
  /** 1: diners can look it up. */
  isPublic?: Value
  nutrientComposition?: string
  /** May come as JSON text. */
  foodConstituteList?: string | DishPart[]
  /** In yuan; the profit in per cent of the price. */
  costSum?: Value
  foodPrice?: Value
  interestRate?: Value
  /** Grams of one portion. */
  singleWeight?: Value
  /** Its photo, and the one of its latest sample. */
  foodShowImages?: string
  foodImages?: string
  foodRawList?: DishMaterials[]
  /** The names of these materials, joined by commas. */
  foodRaw?: string

  /** 0: it isn't made any more. */
  foodStatus?: Value
  /** The names of its meals, in lists and in its own record. */
  foodMealTypeName?: string
  foodMealName?: string
  /** 0 to 5 stars. */
  foodEvaluate?: Value
  foodFrequency?: Value
}

interface DishFilter {
  shopId: Id
  stallId?: Id
  /** Part of the name of the dish or its stall. */
  keyword?: string
  /** Several meals are joined by commas. */
  foodMeal?: string
  /** The back end reads the kind under both names. */
  dishAttribute?: string
  foodSx?: string
}
export const libraryPage = (query: DishFilter & PageRequest) =>
  uRequest.get<PageReply<Dish> | null>('/shop/food/library/xcx/page', query)
/** All dishes of the store, or of one stall. */
export const allDishes = (filter: { shopId: Id; stallId?: Id }) =>
  rowsOf(libraryPage({ ...filter, current: 1, size: 1_000_000 }))

export const libraryInfo = (libraryId: Id) =>
  uRequest.post<Dish | null>(pathTo`/shop/food/library/info?libraryId=${libraryId}`)

/** "留样登记" adds a dish with little more than its name. */
export const addLibrary = creates(
  (dish: Omit<Dish, 'libraryId'>) => uRequest.post('/shop/food/library/xcx/save', dish),
  {
    find: ({
      shopId,
      stallId,
      foodName,
      foodMeal,
      foodPrice,
      foodShowImages,
      dishAttribute,
      isSample,
      isPublic,
    }) =>
      isAmong(
        allRows((page) => libraryPage({ shopId, stallId, keyword: foodName, ...page })),
        { stallId, foodName, foodMeal, foodPrice, foodShowImages, dishAttribute, isSample, isPublic },
      ),
  },
)
export const updateLibrary = (dish: Dish) => uRequest.post('/shop/food/library/xcx/edit', dish)

export const libraryDel = (libraryId: Id) =>
  uRequest.post(pathTo`/shop/food/library/delete?libraryId=${libraryId}`)

/** Deletes several dishes. */
export const batchDel = (ids: Id[]) =>
  uRequest.post('/shop/food/library/batch/delete', { ids: ids.join() }, { as: 'form' })

/** The stalls that may get dishes. */
export const stallList = (shopId: Id) =>
  listed(uRequest.get<{ stallId: Id; stallName: string }[] | null>('/shop/stall/stall/name', { shopId }))
