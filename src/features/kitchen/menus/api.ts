import type { DishPart } from '@/features/kitchen/dishes/api'
import { isSame } from '@/services/codes'
import { creates } from '@/services/creates'
import {
  JSON_TYPE,
  listed,
  rowsOf,
  uRequest,
  type Id,
  type PageReply,
  type PageRequest,
} from '@/services/http'

type Text = string | null
type Figure = Id | null

/** A menu that a store has submitted for review. */
export interface Menu {
  submitId: Id
  shopId: Id
  submitTitle?: Text
  /** The menu's period, each with or without a time. */
  submitPeriodStart?: Text
  submitPeriodEnd?: Text
  /** 0 waits, 1 passed, 2 rejected. */
  verifyStatus: Id
  createTime: string
  submitUser?: Text
  verifyTime?: Text
  verifyUser?: Text
  foodNum?: Figure
  passNum?: Figure
  noPassNum?: Figure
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
const withdrawFoodSubmit = (submitId: Id) => uRequest.get('/food/submit/api/delete/submit', { submitId })

/** A menu that is gone was withdrawn by a try whose reply got lost: that is no refusal. */
export async function withdrawMenu({ submitId, shopId }: Pick<Menu, 'submitId' | 'shopId'>) {
  const reply = await withdrawFoodSubmit(submitId)
  if (reply.code === 200) return reply
  const menus = await rowsOf(foodSubPage({ shopId, current: 1, size: 1_000_000 }))
  const isGone = menus.code === 200 && !menus.data.some((menu) => isSame(menu.submitId, submitId))
  return isGone ? menus : reply
}

/** What dishes of the library and of a menu have in common. */
export interface Dish {
  foodName: string
  foodImages?: Text
  foodPicture?: Text
  /** In yuan; the profit in per cent. */
  foodPrice?: Figure
  costSum?: Figure
  interestRate?: Figure
  dishAttribute?: Text
  foodAttribute?: Text
  /** What it is made of, in either field, mostly as JSON text. */
  foodConstituteList?: Text | DishPart[]
  foodConstituteDetail?: Text
}
export interface MenuDish extends Dish {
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
  stallNo?: Id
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
/** The same menu needn't be reviewed twice; another one may well have its title. */
export const foodSubmit = creates(
  (menu: NewMenu) => uRequest.post('/food/submit/api/add/submit', menu, JSON_TYPE),
  {
    async find({ shopId, submitTitle, stallFoodList }) {
      const chosen = stallFoodList.flatMap(({ foodList }) => foodList)
      const waiting = await rowsOf(foodSubPage({ shopId, verifyStatus: '0', current: 1, size: 1000 }))
      for (const { submitId, submitTitle: title, foodNum } of waiting.data) {
        if (title !== submitTitle || Number(foodNum) !== chosen.length) continue
        const dishes = await foodDetailPage({ submitId })
        const isIt = chosen.every(({ libraryId }) =>
          dishes.data.some(({ foodId }) => isSame(foodId, libraryId)),
        )
        if (isIt || dishes.code !== 200) return { ...dishes, data: isIt }
      }
      return { ...waiting, data: false }
    },
  },
)
