/*
 * Keeps the food samples of each day and meal, from entry to disposal, and derives the lists, the
 * export and the fridge events from them. The stored unit is a submission with its dishes and
 * pictures. summaries groups submissions by mealOf, and most lists build on it or on
 * submissionsOf. Both entry routes build their dishes, run checkNew and only then push. Deletions
 * empty a submission but never remove it, because new ids come from the number of submissions.
 */
import { Answer, byId, done, fits, paged, refuse, type Api, type Call, type World } from '../api.ts'
import { isBetween, stamp, timeOf } from '../days.ts'
import { pictures } from '../pictures.ts'
import { dishesOf, type Dish } from '../store/dishes.ts'
import {
  mealNames,
  namedCook,
  samplesOf,
  stallNames,
  statusOf,
  type SampledDish,
  type Submission,
} from '../store/samples.ts'
import { workersOf } from '../store/staff.ts'
import { describeStall, dishesToSample, stallsOf } from '../store/stalls.ts'
import { saveWorkbook } from '../workbook.ts'

/** The submissions of one day and meal, oldest first. */
function submissionsOf({ world, query }: Pick<Call, 'world' | 'query'>) {
  const { date, mealType } = query
  return samplesOf(world).filter(
    (one) => isBetween(one.createTime, date, date) && String(one.mealType) === mealType,
  )
}

/**
 * The key is the day, the first ten characters of createTime, followed by the meal. It fits
 * submissions, summary rows and history rows alike, since all of them have both fields.
 */
const mealOf = (one: Pick<Submission, 'createTime' | 'mealType'>) =>
  one.createTime.slice(0, 10) + one.mealType

/** A stall's dish is sampled once a meal. */
function checkNew(world: World, mealType: unknown, dishes: SampledDish[]) {
  // The day is read from the first dish, so the list must not be empty and all its dishes must
  // share one time. Both callers see to that. The meal becomes text because submissionsOf compares
  // it as text.
  const query = { date: dishes[0].createTime.slice(0, 10), mealType: String(mealType) }
  const sampled = submissionsOf({ world, query }).flatMap(({ items }) => items)
  // The same dish from another stall is allowed. The check looks at stored submissions, so it has
  // to run before the push, or every dish would find itself.
  const again = dishes.find((dish) =>
    sampled.some(({ itemName, stallId }) => itemName === dish.itemName && stallId === dish.stallId),
  )
  if (again) refuse(`${again.itemName}在该餐次已经留样`)
}

/** One row for each day and meal, newest first. */
export function summaries(world: World) {
  const all = samplesOf(world)
  return [...new Set(all.map(mealOf))]
    .map((meal) => {
      // A meal may have several submissions. Dishes and pictures are added up over all of them,
      // while time, status and creator come from the last one stored. Meals whose dishes were all
      // deleted are dropped at the end.
      const group = all.filter((one) => mealOf(one) === meal)
      const latest = group.at(-1)!
      const pictures = group.flatMap((one) => one.pictures.map(({ key }) => key))
      return {
        createTime: latest.createTime,
        mealType: latest.mealType,
        varietyOfDishes: group.flatMap(({ items }) => items).length,
        liuyangPicture: pictures.length,
        allPicture: pictures.join(','),
        recordStatus: statusOf(world, latest),
        createBy: latest.createBy,
      }
    })
    .filter(({ varietyOfDishes }) => varietyOfDishes)
    .sort((a, b) => b.createTime.localeCompare(a.createTime))
}

function wantedSummaries({ world, query }: Call) {
  return summaries(world).filter(
    (row) =>
      fits(row, query, 'mealType', 'recordStatus') &&
      isBetween(row.createTime, query.beginTime, query.endTime),
  )
}

/** Everybody who samples opens the fridge, and mostly closes it again. */
function fridgeEvents(world: World) {
  const posts = new Map(workersOf(world).map(({ staffName, postName }) => [staffName, postName]))
  return samplesOf(world)
    .map(({ recordId, createBy, createTime, mealType }) => {
      // The events are derived from the samples, not stored. A sample at 10:00:00 opens the fridge
      // at 10:02:00 and closes it at 10:03:15.
      const opened = timeOf(createTime).getTime() + 120_000
      // The recordId picks the variations, so they are the same on every request. Record 705
      // divides by 3 and by 5, which gives fridge B and no opening picture. A remainder of 5 by 6
      // leaves out both closing time and closing picture. mealPeriod counts from 0, mealType from
      // 1.
      return {
        deviceName: recordId % 3 ? '留样冰箱A' : '留样冰箱B',
        operatorName: createBy,
        postName: posts.get(createBy) ?? '厨师',
        mealPeriod: mealType - 1,
        openTime: stamp(new Date(opened)),
        closeTime: recordId % 6 === 5 ? '' : stamp(new Date(opened + 75_000)),
        openImage: recordId % 5 ? '/demo/room/开门.svg' : '',
        closeImage: recordId % 6 === 5 ? '' : '/demo/room/关门.svg',
      }
    })
    .sort((a, b) => b.openTime.localeCompare(a.openTime))
}

/**
 * A submission without pictures still gives one row, with an empty picture, so that it doesn't
 * vanish from the list.
 */
const pictureRows = (one: Submission) =>
  one.pictures.length === 0
    ? [{ recordId: one.recordId, picture: '', createTime: one.createTime, itemName: '' }]
    : one.pictures.map(({ key, itemName }) => ({
        recordId: one.recordId,
        picture: key,
        createTime: one.createTime,
        itemName,
      }))

/** A stall's dish as the sample is entered: who may cook it, and who did the last time. */
function describeDish(world: World, { libraryId, foodName, stallId }: Dish) {
  // The stall of the dish must exist among stallsOf, as the lookup has no fallback.
  const { stallName, stallNo, makeUser, makeUserName } = describeStall(
    world,
    byId(stallsOf(world), 'stallId', stallId)!,
  )
  // Searches from the end of the stored order for the same dish at the same stall. A dish never
  // sampled, or sampled without a cook's id, has an empty lastMakeUser.
  const last = samplesOf(world)
    .flatMap(({ items }) => items)
    .findLast((item) => item.itemName === foodName && item.stallId === stallId)
  const lastMakeUser = last?.makeUserId ?? ''
  return { libraryId, foodName, stallId, stallName, stallNo, makeUser, makeUserName, lastMakeUser }
}

/** Everything sampled, the newest first. Dishes that left the library keep the id of their sample. */
const history = (world: World) =>
  samplesOf(world)
    .toSorted((a, b) => b.createTime.localeCompare(a.createTime))
    .flatMap(({ createTime, mealType, items }) =>
      items.map(({ itemId, itemName, stallId, stallNo, stallName }) => ({
        createTime,
        liuyangTime: `${timeOf(createTime).getMonth() + 1}月${timeOf(createTime).getDate()}日`,
        mealType,
        stallId,
        stallNo,
        stallName,
        itemId:
          dishesOf(world).find((dish) => dish.foodName === itemName && dish.stallId === stallId)?.libraryId ??
          itemId,
        itemName,
      })),
    )

const sampleBack = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 375 90" preserveAspectRatio="none">
<radialGradient id="light"><stop stop-color="#fff" stop-opacity=".22"/><stop offset="1" stop-color="#fff" stop-opacity="0"/>
</radialGradient><rect width="375" height="90" fill="#0569fc"/>
<ellipse cx="250" cy="45" rx="125" ry="45" fill="url(#light)"/></svg>`

export default function samples(api: Api) {
  api.get('/liuyang/record/record/page/new', (call) => paged(wantedSummaries(call), call.query))

  // Exports every matching row, not just a page. Meals and statuses count from 1, hence the minus
  // one for both lists: status 2 reads 待销样.
  api.get('/liuyang/record/app/xcx/liuyang/export', (call) =>
    saveWorkbook('留样台账', [
      ['留样日期', '餐次', '菜品数量', '留样图片', '留样状态', '留样员'],
      ...wantedSummaries(call).map((row) => [
        row.createTime,
        mealNames[row.mealType - 1],
        row.varietyOfDishes,
        row.liuyangPicture,
        ['已留样', '待销样', '已销样'][row.recordStatus - 1],
        row.createBy,
      ]),
    ]),
  )

  api.get('/sample/fridge/event/page', ({ world, query }) => {
    const { operatorName = '', beginTime, endTime } = query
    const rows = fridgeEvents(world).filter(
      (row) =>
        row.operatorName.includes(operatorName) &&
        fits(row, query, 'mealPeriod') &&
        isBetween(row.openTime, beginTime, endTime),
    )
    return paged(rows, query)
  })

  api.post('/liuyang/record/liuyang/info', (call) =>
    submissionsOf(call).map(({ createBy, createTime, items }) => ({
      createBy,
      createTime,
      foodCount: items.length,
    })),
  )
  api.post('/liuyang/record/liuyang/info/picture', (call) => submissionsOf(call).flatMap(pictureRows))
  api.post('/liuyang/record/liuyang/info/item/info', (call) =>
    submissionsOf(call).flatMap(({ items }) => items),
  )

  api.get('/liuyang/item/delete', ({ world, query }) => {
    const isWanted = (item: SampledDish) => String(item.itemId) === query.itemId
    const submission = samplesOf(world).find(({ items }) => items.some(isWanted))
    if (!submission) refuse('该留样记录不存在')
    // Only the dish goes; the submission stays even when it is empty. Its place in the list is
    // still needed, since ids are counted from the list's length.
    submission.items = submission.items.filter((item) => !isWanted(item))
    return new Answer({ code: 200, message: '删除成功' })
  })
  api.post('/liuyang/record/delete/picture', ({ world, query }) => {
    const submission = byId(samplesOf(world), 'recordId', query.recordId)
    // The optional chaining covers an unknown record and an unknown picture with the same refusal.
    if (!submission?.pictures.some(({ key }) => key === query.picture)) refuse('该图片不存在')
    submission.pictures = submission.pictures.filter(({ key }) => key !== query.picture)
    return new Answer({ code: 200, message: '删除成功' })
  })

  api.post('/liuyang/record/pin/sample', (call) => {
    const submissions = submissionsOf(call)
    if (!submissions.length) refuse('该留样记录不存在')
    // The last submission decides for the whole meal, just as it gives the status in summaries.
    // Then all submissions of the meal are marked as destroyed together.
    if (statusOf(call.world, submissions.at(-1)!) !== 2) refuse('该留样未到销样时间或已销样')
    for (const one of submissions) one.destroyed = true
    return done('销样成功')
  })

  api.get('/shop/food/library/list/by/shopId', ({ world, query }) =>
    dishesToSample(world)
      .filter((dish) => dish.isSample && dish.foodMeal.split(',').includes(query.mealType))
      .map((dish) => describeDish(world, dish)),
  )
  // A page is so many meals, each with all its dishes.
  api.get('/liuyang/record/history/record', (call) => {
    // Paging runs over the summaries, and the dishes are then picked by meal key. A page of ten
    // meals can therefore return far more than ten dishes, as a plain list.
    const meals = paged(wantedSummaries(call), call.query).records.map(mealOf)
    return history(call.world).filter((dish) => meals.includes(mealOf(dish)))
  })
  api.post('/liuyang/record/add/liuyang/record', ({ world, account, body }) => {
    const { itemArray, itemWeight, mealType, picture, createTime } = body
    const dishes: (Dish & { makeUserId?: string })[] = JSON.parse(itemArray)
    if (!dishes.length) refuse('请选择留样菜品')
    // Written as a negation so that text that isn't a number is refused too: NaN >= 125 is false.
    // Exactly 125 passes.
    if (!(Number(itemWeight) >= 125)) refuse('菜品克重不得小于125g')
    const all = samplesOf(world)
    // The entered time ends at the minute, so seconds are added to give it the form of stamp. Only
    // then does comparing the two as text compare the times.
    const time = `${createTime}:00`
    if (time > stamp(new Date())) refuse('留样时间不能晚于现在')
    // Each submission has room for a hundred numbers. With three submissions stored, the second
    // dish gets 90,000 + 300 + 1, so its liuyangNo is LY90301. More than a hundred dishes would
    // run into the numbers of the next submission.
    const items = dishes.map(({ foodName, stallId, makeUserId }, i) => ({
      itemId: world.id(90_000) + all.length * 100 + i,
      itemName: foodName,
      liuyangNo: `LY${90_000 + all.length * 100 + i}`,
      ...stallNames(world, stallId),
      itemWeight,
      createBy: account.nickName,
      createTime: time,
      ...namedCook(world, makeUserId),
    }))
    checkNew(world, mealType, items)
    const keys: string[] = picture ? picture.split(',') : []
    all.push({
      recordId: world.id(700 + all.length),
      mealType,
      createTime: time,
      createBy: account.nickName,
      items,
      pictures: keys.map((key) => ({ key, itemName: '' })),
    })
  })
  // The path ends in .png but the bytes are SVG text, so the type has to name SVG for the picture
  // to be drawn.
  pictures.save('/images/sample-back.png', {
    bytes: new TextEncoder().encode(sampleBack),
    type: 'image/svg+xml',
  })

  api.get('/liuyang/food/library/type/option', ({ world }) => [
    ...new Set(dishesOf(world).map(({ dishAttribute }) => dishAttribute)),
  ])
  api.get('/liuyang/food/library/page', ({ world, query }) => {
    const { foodName = '', libraryType } = query
    // libraryType is the dish's own dishAttribute, the same values that the type option route
    // offers. The spread copies each dish, so the stored ones don't gain the field.
    const rows = dishesToSample(world)
      .filter((dish) => dish.foodName.includes(foodName))
      .map((dish) => ({ ...dish, libraryType: dish.dishAttribute }))
      .filter((dish) => !libraryType || dish.libraryType === libraryType)
    return paged(rows, query)
  })

  api.post('/liuyang/record', ({ world, body }) => {
    const { itemName, itemType, itemWeight, mealType, createBy, picture } = body
    if (!itemName || !itemType || !mealType || !createBy) refuse('留样信息不完整')
    const all = samplesOf(world)
    const createTime = stamp(new Date())
    // One entry may name several dishes, separated by commas, and each becomes an item of its own
    // with the same weight and creator. The stall isn't chosen by the user: itemType 1 leads to
    // the first stall id, everything else to the second.
    const items = String(itemName)
      .split(',')
      .map((name, i) => ({
        itemId: world.id(90_000) + all.length * 100 + i,
        itemName: name,
        liuyangNo: '',
        ...stallNames(world, world.id(itemType === 1 ? 1 : 2)),
        itemWeight,
        createBy,
        createTime,
        ...namedCook(world),
      }))
    checkNew(world, mealType, items)
    // The picture is kept as a single key and put under the first dish's name, even when several
    // dishes were entered.
    const pictures = picture ? [{ key: picture, itemName: items[0].itemName }] : []
    all.push({ recordId: world.id(700 + all.length), mealType, createTime, createBy, items, pictures })
  })
}
