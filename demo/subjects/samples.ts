import { Answer, byId, fits, paged, refuse, type Api, type Call, type World } from '../api.ts'
import { daysAgo, isBetween, stamp, timeOf } from '../days.ts'
import { dishesOf } from '../store/dishes.ts'
import { workersOf } from '../store/staff.ts'
import { stallsOf } from '../store/stalls.ts'
import { saveWorkbook } from '../workbook.ts'

interface Item {
  itemId: number
  itemName: string
  liuyangNo: string
  stallId: number
  stallNo: string
  stallName: string
  itemWeight: number | string
  createBy: string
  createTime: string
  makeUserName: string
}

/** What somebody sampled at one time. */
interface Submission {
  recordId: number
  mealType: number
  createTime: string
  createBy: string
  items: Item[]
  pictures: { key: string; itemName: string }[]
}

const times: Record<number, [number, number][]> = {
  1: [
    [6, 35],
    [6, 50],
  ],
  2: [
    [10, 48],
    [11, 20],
  ],
  3: [
    [16, 52],
    [17, 15],
  ],
}

/** Samples are kept for 48 hours, then wait for their destruction. */
function statusOf(createTime: string) {
  const hours = (Date.now() - timeOf(createTime).getTime()) / 3_600_000
  return hours < 48 ? 1 : hours < 72 ? 2 : 3
}

/** What the stalls cooked on a day, up to four dishes each. */
const menuOf = (world: World, mealType: number, day: number) =>
  stallsOf(world).flatMap(({ stallId }) =>
    dishesOf(world)
      .filter((dish) => dish.stallId === stallId && dish.foodMeal.split(',').includes(String(mealType)))
      .filter((_, i, all) => (i + day) % all.length < 4)
      .map(({ foodName }) => ({ itemName: foodName, stallId })),
  )

function stallNames(world: World, id: number) {
  const { stallId, stallNo, stallName } = byId(stallsOf(world), 'stallId', id) ?? stallsOf(world)[0]
  return { stallId, stallNo, stallName }
}

const samplesOf = (world: World) =>
  world.store.keep('samples', () => {
    const samplers = workersOf(world)
    const submissions: Submission[] = []
    let itemId = 9000
    for (let day = 12; day >= 0; day--)
      for (const mealType of [1, 2, 3])
        times[mealType].forEach(([hour, minute], part) => {
          const time = daysAgo(day, hour, minute)
          if (time > new Date()) return
          const createTime = stamp(time)
          const sampler = samplers[(day + mealType) % samplers.length]
          // The first sampler takes the first stall, the second one the others.
          const items = menuOf(world, mealType, day)
            .filter(({ stallId }) => (stallId === 1) === (part === 0))
            .map(({ itemName, stallId }) => ({
              itemId: ++itemId,
              itemName,
              liuyangNo: itemId % 5 ? `LY${itemId}` : '',
              ...stallNames(world, stallId),
              itemWeight: 125 + (itemId % 4) * 5,
              createBy: sampler.staffName,
              createTime,
              makeUserName: itemId % 7 ? samplers[itemId % samplers.length].staffName : '',
            }))
          submissions.push({
            recordId: 700 + submissions.length,
            mealType,
            createTime,
            createBy: sampler.staffName,
            items,
            pictures: day % 5 === 4 ? [] : items.slice(0, 2).map(({ itemName }) => dishPicture(itemName)),
          })
        })
    return submissions
  })

const dishPicture = (itemName: string) => ({ key: `/demo/dish/${itemName}.svg`, itemName })

/** The submissions of one day and meal, oldest first. */
function submissionsOf({ world, query }: Call) {
  const { date, mealType } = query
  return samplesOf(world).filter(
    (one) => isBetween(one.createTime, date, date) && String(one.mealType) === mealType,
  )
}

/** One row for each day and meal, newest first. */
export function summaries(world: World) {
  const mealOf = (one: Submission) => one.createTime.slice(0, 10) + one.mealType
  const all = samplesOf(world)
  return [...new Set(all.map(mealOf))]
    .map((meal) => {
      const group = all.filter((one) => mealOf(one) === meal)
      const latest = group.at(-1)!
      const pictures = group.flatMap((one) => one.pictures.map(({ key }) => key))
      return {
        createTime: latest.createTime,
        mealType: latest.mealType,
        varietyOfDishes: group.flatMap(({ items }) => items).length,
        liuyangPicture: pictures.length,
        allPicture: pictures.join(','),
        recordStatus: statusOf(latest.createTime),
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
      const opened = timeOf(createTime).getTime() + 120_000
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

const pictureRows = (one: Submission) =>
  one.pictures.length === 0
    ? [{ recordId: one.recordId, picture: '', createTime: one.createTime, itemName: '' }]
    : one.pictures.map(({ key, itemName }) => ({
        recordId: one.recordId,
        picture: key,
        createTime: one.createTime,
        itemName,
      }))

export default function samples(api: Api) {
  api.get('/liuyang/record/record/page/new', (call) => paged(wantedSummaries(call), call.query))

  api.get('/liuyang/record/app/xcx/liuyang/export', (call) =>
    saveWorkbook('留样台账', [
      ['留样日期', '餐次', '菜品数量', '留样图片', '留样状态', '留样员'],
      ...wantedSummaries(call).map((row) => [
        row.createTime,
        ['早餐', '午餐', '晚餐', '夜宵'][row.mealType - 1],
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
    const isWanted = (item: Item) => String(item.itemId) === query.itemId
    const submission = samplesOf(world).find(({ items }) => items.some(isWanted))
    if (!submission) refuse('该留样记录不存在')
    submission.items = submission.items.filter((item) => !isWanted(item))
    return new Answer({ code: 200, message: '删除成功' })
  })
  api.post('/liuyang/record/delete/picture', ({ world, query }) => {
    const submission = byId(samplesOf(world), 'recordId', query.recordId)
    if (!submission?.pictures.some(({ key }) => key === query.picture)) refuse('该图片不存在')
    submission.pictures = submission.pictures.filter(({ key }) => key !== query.picture)
    return new Answer({ code: 200, message: '删除成功' })
  })

  api.get('/liuyang/food/library/type/option', ({ world }) => [
    ...new Set(dishesOf(world).map(({ dishAttribute }) => dishAttribute)),
  ])
  api.get('/liuyang/food/library/page', ({ world, query }) => {
    const { foodName = '', libraryType } = query
    const rows = dishesOf(world)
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
    const items = String(itemName)
      .split(',')
      .map((name, i) => ({
        itemId: 90_000 + all.length * 100 + i,
        itemName: name,
        liuyangNo: '',
        ...stallNames(world, itemType === 1 ? 1 : 2),
        itemWeight,
        createBy,
        createTime,
        makeUserName: '',
      }))
    const pictures = picture ? [{ key: picture, itemName: items[0].itemName }] : []
    all.push({ recordId: 700 + all.length, mealType, createTime, createBy, items, pictures })
  })
}
