import type { DishPart } from '@/features/kitchen/dishes/api'
import { type Value } from '@/services/codes'
import { creates } from '@/services/creates'
import { listed, uRequest, type Id, type PageReply, type PageRequest } from '@/services/http'

type Text = string | null

/** A menu that a store has submitted for review. */
export interface Menu {
  submitId: Id
  shopId: Id
  submitTitle?: Text
  /** The menu's period, each with or without a time. */
  submitPeriodStart?: Text
  submitPeriodEnd?: Text
  /** 0 waits, 1 passed, 2 rejected. */
  verifyStatus: Value
  createTime: string
  submitUser?: Text
  verifyTime?: Text
  verifyUser?: Text
  foodNum?: Value | null
  passNum?: Value | null
  noPassNum?: Value | null
  shopType?: Text
  failRemark?: Text
}

export interface MenuFilter {
  shopId: Id
  /** Several are joined by commas. */
  verifyStatus?: string
  foodName?: string
  /** When it was submitted, "YYYY.MM.DD". */
  beginTime?: string
  endTime?: string
  /** The menu's own period. */
  submitPeriodStart?: string
  submitPeriodEnd?: string
}
export const foodSubPage = (query: MenuFilter & PageRequest) =>
  uRequest.get<PageReply<Menu> | null>('/food/submit/api/record/page', query)
export const foodMenuDetail = (submitId: Id) =>
  uRequest.get<Menu | null>('/food/submit/api/detail', { submitId })
export const withdrawMenu = (submitId: Id) => uRequest.get('/food/submit/api/delete/submit', { submitId })

/** What dishes of the library and of a menu have in common. */
export interface DishFacts {
  foodName: string
  foodImages?: Text
  foodPicture?: Text
  /** In yuan; the profit in per cent. */
  foodPrice?: Value | null
  costSum?: Value | null
  interestRate?: Value | null
  dishAttribute?: Text
  foodAttribute?: Text
  /** What it is made of, in either field, mostly as JSON text. */
  foodConstituteList?: Text | DishPart[]
  foodConstituteDetail?: Text
}
export interface MenuDish extends DishFacts {
  foodId: Id
  stallId: Id
}
export interface MenuDishFilter extends Partial<PageRequest> {
  submitId: Id
  shopId?: Id
  /** Several are joined by commas. */
  stallIds?: string
  price?: string
}
export const foodDetailPage = (query: MenuDishFilter) =>
  listed(uRequest.get<MenuDish[] | null>('/food/submit/api/record/food/list', query))

/** A stall as the back end lists it, with the dishes that were chosen for it. */
export interface MenuStall {
  stallId: Id
  stallName: string
  stallNo?: Value
  chooseFoodNum: number
  foodList: { libraryId: Id }[]
}
export interface NewMenu {
  shopId: Id
  submitTitle: string
  stallFoodList: MenuStall[]
  /** The reviewed menu that it was made from. */
  submitId?: Id
  submitPeriodStart?: string
  submitPeriodEnd?: string
}
export const foodSubmit = creates((menu: NewMenu) => uRequest.post('/food/submit/api/add/submit', menu))
