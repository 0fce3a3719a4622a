import { Answer, byId, fits, paged, refuse, type Api, type Call, type World } from '../api.ts'
import { daysAgo, isBetween, stamp, timeOf } from '../days.ts'
import { staffOf } from '../people.ts'
import { saveWorkbook } from '../workbook.ts'

interface Item {
  itemId: number
  itemName: string
  liuyangNo: string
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

const stalls = [
  { stallNo: '1', stallName: '大众餐档口' },
  { stallNo: '2', stallName: '面点档口' },
  { stallNo: '10', stallName: '清真风味档口' },
]

const menus: Record<number, string[][]> = {
  1: [
    ['白粥', '水煮鸡蛋', '酱黄瓜'],
    ['鲜肉包', '豆沙包', '小米糕'],
    ['牛肉拌面', '奶茶'],
  ],
  2: [
    ['红烧肉', '番茄炒蛋', '蒜蓉西兰花', '紫菜蛋花汤'],
    ['雪菜肉丝面', '葱油拌面'],
    ['大盘鸡', '手抓饭'],
  ],
  3: [['清蒸鲈鱼', '麻婆豆腐', '炒青菜'], ['鲜肉馄饨'], ['孜然羊肉']],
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

const samplesOf = (world: World) =>
  world.store.keep('samples', () => {
    const samplers = staffOf(world)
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
          const items = stalls.flatMap((stall, i) =>
            (i === 0) === (part === 0)
              ? menus[mealType][i].map((itemName) => ({
                  itemId: ++itemId,
                  itemName,
                  liuyangNo: itemId % 5 ? `LY${itemId}` : '',
                  ...stall,
                  itemWeight: 125 + (itemId % 4) * 5,
                  createBy: sampler.staffName,
                  createTime,
                  makeUserName: itemId % 7 ? samplers[itemId % samplers.length].staffName : '',
                }))
              : [],
          )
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

const dishNames = {
  热菜: '红烧肉 番茄炒蛋 清蒸鲈鱼 麻婆豆腐 宫保鸡丁 土豆烧牛肉 鱼香肉丝 干煸四季豆 糖醋里脊 梅干菜扣肉 可乐鸡翅 葱爆羊肉',
  素菜: '蒜蓉西兰花 炒青菜 清炒藕片 手撕包菜 地三鲜 凉拌黄瓜',
  汤羹: '紫菜蛋花汤 番茄蛋汤 冬瓜排骨汤 酸辣汤',
  主食: '米饭 白粥 馒头 鲜肉包 豆沙包 葱油拌面 雪菜肉丝面 鲜肉馄饨',
  水果: '苹果 香蕉 橙子',
}
const libraryRows = Object.entries(dishNames).flatMap(([libraryType, names], type) =>
  names.split(' ').map((foodName, i) => ({ libraryId: type * 100 + i + 1, foodName, libraryType })),
)

const dishPicture = (itemName: string) => ({ key: `/demo/dish/${itemName}.svg`, itemName })

/** The submissions of one day and meal, oldest first. */
function submissionsOf({ world, query }: Call) {
  const { date, mealType } = query
  return samplesOf(world).filter(
    (one) => isBetween(one.createTime, date, date) && String(one.mealType) === mealType,
  )
}

/** One row for each day and meal, newest first. */
function summaries(world: World) {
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
  const posts = new Map(staffOf(world).map(({ staffName, postName }) => [staffName, postName]))
  return samplesOf(world)
    .map(({ recordId, createBy, createTime, mealType }) => {
      const opened = timeOf(createTime).getTime() + 120_000
      return {
        deviceName: recordId % 3 ? '留样冰箱（1号）' : '留样冰箱（2号）',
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

  api.get('/liuyang/food/library/type/option', () => Object.keys(dishNames))
  api.get('/liuyang/food/library/page', ({ query }) => {
    const { foodName = '', libraryType } = query
    const rows = libraryRows.filter(
      (dish) => dish.foodName.includes(foodName) && (!libraryType || dish.libraryType === libraryType),
    )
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
        ...stalls[itemType === 1 ? 0 : 1],
        itemWeight,
        createBy,
        createTime,
        makeUserName: '',
      }))
    const pictures = picture ? [{ key: picture, itemName: items[0].itemName }] : []
    all.push({ recordId: 700 + all.length, mealType, createTime, createBy, items, pictures })
  })
}
