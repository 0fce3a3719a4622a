/*
 * Keeps a store's dish library: listing, reading, adding, editing and deleting dishes. Reading
 * joins a dish with its stall and its samples in describe, and nothing of that is written back.
 * Adding and editing share save, which makes all its checks before the first write, so a refused
 * form leaves the dish as it was.
 */
import { byId, done, isAmong, nextId, overwrite, paged, refuse, type Api, type World } from '../api.ts'
import { dishesOf, type Dish } from '../store/dishes.ts'
import { mealNames, samplesOf } from '../store/samples.ts'
import { stallsOf } from '../store/stalls.ts'

/** A dish with what the back end adds: its stall, its samples, and what diners think of it. */
function describe(world: World, dish: Dish) {
  // The stall may be gone; the name is then missing and the dish has no active status, because the
  // stall's status counts before the dish's own.
  const stall = byId(stallsOf(world), 'stallId', dish.stallId)
  // foodMeal is a comma-separated list of positions counted from 1: "1,3" gives the first and the
  // third meal name.
  const names = mealNames.filter((_, i) => dish.foodMeal.split(',').includes(String(i + 1))).join()
  // Samples are tied to a dish by name and stall, not by id, so a renamed dish no longer finds its
  // earlier samples.
  const samples = samplesOf(world).filter(({ items }) =>
    items.some(({ itemName, stallId }) => itemName === dish.foodName && stallId === dish.stallId),
  )
  const pictures = samples.flatMap((sample) => sample.pictures)
  // The rating follows from the id: with samples, a dish with id 7 gets 3 + 1 = 4; without samples
  // it gets 0. The picture is the last one that bears the dish's name.
  return {
    ...dish,
    stallName: stall?.stallName,
    foodStatus: stall?.stallStatus && dish.foodStatus,
    foodMealName: names,
    foodMealTypeName: names,
    foodImages: pictures.findLast(({ itemName }) => itemName === dish.foodName)?.key ?? '',
    foodFrequency: samples.length,
    foodEvaluate: samples.length ? 3 + (dish.libraryId % 3) : 0,
  }
}

/** Stores the fields of a dish's form. Missing fields were emptied. */
function save(world: World, dish: Dish, body: Partial<Dish>) {
  const stall = byId(stallsOf(world), 'stallId', body.stallId)
  if (!body.foodName) refuse('请填写菜品名称')
  if (!stall?.stallStatus) refuse('该档口已停用或删除，请重新选择档口', 202)
  // The dish itself is left out by its id, so an edit may keep the name. Other stalls may use the
  // same name.
  const isTaken = dishesOf(world).some(
    ({ libraryId, foodName, stallId }) =>
      libraryId !== dish.libraryId && foodName === body.foodName && stallId === stall.stallId,
  )
  if (isTaken) refuse('该档口已有同名菜品')
  overwrite(dish, body, 'foodName', 'foodUnit', 'dishAttribute', 'foodMeal', 'nutrientComposition')
  overwrite(dish, body, 'foodPrice', 'costSum', 'interestRate', 'singleWeight', 'foodShowImages', 'foodRaw')
  // Flags and lists that weren't sent are stored as 0 and as empty lists, not left at their old
  // values.
  Object.assign(dish, {
    stallId: stall.stallId,
    isSample: Number(body.isSample ?? 0),
    isPublic: Number(body.isPublic ?? 0),
    foodConstituteList: body.foodConstituteList ?? [],
    foodRawList: body.foodRawList ?? [],
  })
}

/** The store's dish library. */
export default function dishes(api: Api) {
  const find = (world: World, id: unknown) =>
    byId(dishesOf(world), 'libraryId', id) ?? refuse('该菜品已被删除')

  api.get('/shop/food/library/xcx/page', ({ world, query }) => {
    const { keyword = '', stallId, dishAttribute, foodMeal } = query
    const rows = dishesOf(world)
      .map((dish) => describe(world, dish))
      .filter(
        (dish) =>
          `${dish.foodName} ${dish.stallName}`.includes(keyword) &&
          isAmong(stallId, dish.stallId) &&
          isAmong(dishAttribute, dish.dishAttribute) &&
          (!foodMeal || dish.foodMeal.split(',').some((meal) => isAmong(foodMeal, meal))),
      )
    return paged(rows, query)
  })
  api.post('/shop/food/library/info', ({ world, query }) => describe(world, find(world, query.libraryId)))
  api.post('/shop/food/library/xcx/save', ({ world, body }) => {
    const all = dishesOf(world)
    // The id must exist before save, whose search for namesakes compares ids. The dish joins the
    // library only after save has accepted it.
    const dish = { libraryId: nextId(world, all, 'libraryId'), shopId: world.shopId, foodStatus: 1 } as Dish
    // "留样登记" adds dishes by little more than their names.
    save(world, dish, { foodUnit: '份', dishAttribute: '热菜', isPublic: 1, ...body })
    all.unshift(dish)
    return done('添加成功')
  })
  api.post('/shop/food/library/xcx/edit', ({ world, body }) => {
    save(world, find(world, body.libraryId), body)
    return done('修改成功')
  })
  api.post('/shop/food/library/delete', ({ world, query }) => {
    const all = dishesOf(world)
    // find refuses an unknown id first; otherwise indexOf would give -1 and splice would remove
    // the last dish.
    all.splice(all.indexOf(find(world, query.libraryId)), 1)
    return done('删除成功')
  })
}
