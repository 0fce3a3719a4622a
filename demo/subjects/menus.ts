/*
 * Lets a store submit menus, look them up and withdraw them until they are reviewed. The routes
 * share the list from `menusOf`: a new menu goes to its front, and a withdrawn one is cut out of
 * it. Wherever a single menu is needed, `menuOf` finds it or refuses, and the code after a
 * `refuse` relies on the request having ended there.
 */
import { byId, done, isAmong, nextId, paged, refuse, type Api, type World } from '../api.ts'
import { isBetween, stamp } from '../days.ts'
import { dishesOf } from '../store/dishes.ts'
import { asMenuDish, menusOf, type Menu, type MenuDish } from '../store/menus.ts'

/**
 * Puts the number of dishes in place of the dishes themselves; the app gets those from the food
 * list route.
 */
const describe = ({ dishes, ...menu }: Menu) => ({ ...menu, foodNum: dishes.length })

/** Price bands by their codes: each ends where the next one begins. */
const isInBand = (price: number, bands?: string) =>
  !bands ||
  bands
    .split(',')
    .some((code) => price >= Number(code) * 5 - 5 && (code === '5' || price <= Number(code) * 5))

/** The store's menus as it submits them for review. */
export default function menus(api: Api) {
  const menuOf = (world: World, id: unknown) =>
    byId(menusOf(world), 'submitId', id) ?? refuse('该菜单已被撤回')

  // The filters need whole menus, so `describe` comes last: it removes the dishes that the search
  // by `foodName` looks through.
  api.get('/food/submit/api/record/page', ({ world, query }) =>
    paged(
      menusOf(world)
        .filter(
          (menu) =>
            isAmong(query.verifyStatus, menu.verifyStatus) &&
            menu.dishes.some(({ foodName }) => foodName.includes(query.foodName ?? '')) &&
            isBetween(menu.createTime, query.beginTime, query.endTime) &&
            isBetween(menu.createTime, query.submitPeriodStart, query.submitPeriodEnd),
        )
        .map(describe),
      query,
    ),
  )
  api.get('/food/submit/api/detail', ({ world, query }) => ({
    ...describe(menuOf(world, query.submitId)),
    shopType: '学校食堂',
  }))
  // `price` may hold several codes with commas between them. Code 2 covers 5 to 10 and code 5
  // everything from 20 up; a price of exactly 10 fits both 2 and 3.
  api.get('/food/submit/api/record/food/list', ({ world, query }) =>
    menuOf(world, query.submitId).dishes.filter(
      (dish) => isAmong(query.stallIds, dish.stallId) && isInBand(Number(dish.foodPrice), query.price),
    ),
  )
  api.get('/food/submit/api/delete/submit', ({ world, query }) => {
    const menu = menuOf(world, query.submitId)
    // Only a menu with status 0, as new ones have, can be withdrawn.
    if (menu.verifyStatus) refuse('该菜单已审核，无法撤回')
    // `menuOf` has to return the list's own object. For a copy, `indexOf` would give -1 and
    // `splice` would remove the last menu instead.
    menusOf(world).splice(menusOf(world).indexOf(menu), 1)
    return done('撤回成功')
  })

  api.post('/food/submit/api/add/submit', ({ world, body, account }) => {
    const stalls = (body.stallFoodList ?? []) as { stallId: number; foodList: { libraryId: number }[] }[]
    const dishes = stalls.flatMap(({ foodList }) =>
      foodList.flatMap(({ libraryId }): MenuDish[] => {
        // Ids that match no dish of the store are skipped, so a submission with nothing but such
        // ids is refused below as empty.
        const dish = byId(dishesOf(world), 'libraryId', libraryId)
        return dish ? [asMenuDish(dish)] : []
      }),
    )
    if (!body.submitTitle || !dishes.length) refuse('请选择提报菜品')
    const rows = menusOf(world)
    rows.unshift({
      submitId: nextId(world, rows, 'submitId'),
      ...{ shopId: world.shopId, submitTitle: body.submitTitle, submitUser: account.nickName },
      ...{ submitPeriodStart: body.submitPeriodStart ?? '', submitPeriodEnd: body.submitPeriodEnd ?? '' },
      ...{ verifyStatus: 0, verifyTime: '', verifyUser: '', failRemark: '' },
      createTime: stamp(new Date()),
      dishes,
    })
    return done('提报成功')
  })
}
