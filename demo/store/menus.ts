/*
 * Makes a store's 18 weekly menus, where the index i counts weeks back from the latest and settles
 * dates, dishes and review result. Each menu holds its own converted copies of the chosen dishes,
 * whose ingredients are text and must be parsed before use.
 */
import type { World } from '../api.ts'
import { dayOf, daysAgo, stamp } from '../days.ts'
import { dishesOf, type Dish } from './dishes.ts'
import { nameOf } from './staff.ts'

/** A dish as a menu holds it, with its ingredients as JSON text. */
export const asMenuDish = ({ foodConstituteList, ...dish }: Dish) => ({
  ...dish,
  foodId: dish.libraryId,
  foodImages: dish.foodShowImages,
  foodConstituteList: JSON.stringify(foodConstituteList),
})
export type MenuDish = ReturnType<typeof asMenuDish>

export interface Menu {
  submitId: number
  shopId: number
  submitTitle: string
  submitPeriodStart: string
  submitPeriodEnd: string
  /** 0 waits, 1 passed, 2 rejected. */
  verifyStatus: number
  createTime: string
  submitUser: string
  verifyTime: string
  verifyUser: string
  passNum?: number
  noPassNum?: number
  failRemark: string
  dishes: MenuDish[]
}

/** The menus that the store has submitted for review, the latest first. */
export const menusOf = (world: World) =>
  world.store.keep('menus', () =>
    Array.from({ length: 18 }, (_, i): Menu => {
      // Every third dish is left out, shifting with i: places 0, 3, 6 for the latest menu, 2, 5, 8
      // for the one before.
      const dishes = dishesOf(world)
        .filter((_, place) => (place + i) % 3 !== 0)
        .map(asMenuDish)
      // The latest waits; i = 3, 8 and 13 are rejected.
      const verifyStatus = i === 0 ? 0 : i % 5 === 3 ? 2 : 1
      // The remark on a rejected menu also speaks of three dishes, so the two must change
      // together.
      const noPassNum = verifyStatus === 2 ? 3 : 0
      // Negative days lie ahead: i = 0 runs from 3 to 9 days ahead, i = 1 from 4 days ago to 2
      // ahead, so weeks adjoin without overlapping.
      const [from, to] = [i * 7 - 3, i * 7 - 9].map((days) => dayOf(daysAgo(days)))
      return {
        submitId: world.id(8018 - i),
        shopId: world.shopId,
        submitTitle: i % 4 === 2 ? '' : `第${18 - i}周营养午餐`,
        submitPeriodStart: from,
        submitPeriodEnd: to,
        verifyStatus,
        createTime: stamp(daysAgo(i * 7 + 1, 15, 20)),
        submitUser: nameOf(world, '陈慧'),
        verifyTime: verifyStatus ? stamp(daysAgo(i * 7, 9, 40)) : '',
        verifyUser: verifyStatus ? nameOf(world, '周敏') : '',
        passNum: verifyStatus ? dishes.length - noPassNum : undefined,
        noPassNum: verifyStatus ? noPassNum : undefined,
        failRemark: noPassNum ? '三道菜的辅料不明，请补充' : '',
        dishes,
      }
    }),
  )
