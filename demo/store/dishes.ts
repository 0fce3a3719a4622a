import type { World } from '../api.ts'
import { materialsOf } from './materials.ts'

/** An ingredient group of a dish, with its weight in grams and its cost in yuan. */
interface DishPart {
  rawType: string
  rawDetail: string
  weight: string
  cost: string
}

export interface Dish {
  libraryId: number
  shopId: number
  foodName: string
  foodUnit: string
  /** The name of its kind. */
  dishAttribute: string
  stallId: number
  /** 1: a portion is kept as a sample. */
  isSample: number
  /** Numbers of the meals at which it is sampled, joined by commas. */
  foodMeal: string
  isPublic: number
  nutrientComposition: string
  foodConstituteList: DishPart[]
  costSum: number | string
  foodPrice: string
  /** The profit in per cent of the price. */
  interestRate: number | string
  /** Grams of one portion. */
  singleWeight: string
  /** 0: it isn't made any more. */
  foodStatus: number
  foodShowImages: string
  /** Numbers of its raw materials, joined by commas, for each of their categories; and their names. */
  foodRawList: { rawTypeId: number; rawNo: string }[]
  foodRaw: string
}

/** Stall, kind, meals, price, names. */
const menu: [stallId: number, dishAttribute: string, foodMeal: string, price: number, names: string][] = [
  [1, '热菜', '2', 6, '红烧肉 番茄炒蛋 宫保鸡丁 土豆烧牛肉 可乐鸡翅'],
  [1, '热菜', '3', 6, '清蒸鲈鱼 麻婆豆腐 鱼香肉丝 梅干菜扣肉'],
  [1, '热菜', '2,3', 3.5, '蒜蓉西兰花 炒青菜 干煸四季豆 地三鲜'],
  [1, '凉菜', '2', 3, '凉拌黄瓜 酱黄瓜'],
  [1, '早点', '1', 1.5, '白粥 水煮鸡蛋 小米糕'],
  [1, '主食', '', 1, '米饭 馒头'],
  [1, '汤类', '2,3', 2, '紫菜蛋花汤 冬瓜排骨汤'],
  [2, '早点', '1', 2, '鲜肉包 豆沙包 葱花卷'],
  [2, '主食', '2,3', 9, '雪菜肉丝面 葱油拌面 鲜肉馄饨'],
  [3, '主食', '1', 10, '牛肉拌面'],
  [3, '热菜', '2,3', 12, '大盘鸡 孜然羊肉 葱爆羊肉'],
  [3, '主食', '2', 8, '手抓饭'],
  [4, '小吃', '2', 11, '鸡胸肉沙拉 玉米杯'],
  [4, '水果饮料', '1,2', 4, '奶茶 苹果 香蕉 橙子'],
]

/** Dish, its main ingredients, and the others. Dishes without a recipe are made of what their name says. */
const recipes = `
红烧肉 猪五花肉 白砂糖、生姜、八角
番茄炒蛋 番茄 鸡蛋、葱
宫保鸡丁 鸡胸肉 花生、黄瓜、干辣椒
土豆烧牛肉 牛腩 土豆、生姜
可乐鸡翅 鸡翅 可乐、生姜
清蒸鲈鱼 鲈鱼 葱、生姜
麻婆豆腐 豆腐 猪肉末、豆瓣酱
鱼香肉丝 猪里脊 木耳、胡萝卜、泡椒
梅干菜扣肉 猪五花肉 梅干菜、生抽
蒜蓉西兰花 西兰花 大蒜
炒青菜 上海青 大蒜
干煸四季豆 四季豆 猪肉末、干辣椒
地三鲜 茄子 土豆、青椒
凉拌黄瓜 黄瓜 大蒜、香醋
酱黄瓜 黄瓜 生抽、白砂糖
白粥 大米
水煮鸡蛋 鸡蛋
小米糕 小米 面粉、白砂糖
米饭 大米
馒头 面粉 酵母
紫菜蛋花汤 紫菜 鸡蛋、葱
冬瓜排骨汤 排骨 冬瓜、生姜
鲜肉包 面粉 猪肉末、葱
豆沙包 面粉 红豆沙
葱花卷 面粉 葱
雪菜肉丝面 面条 雪菜、猪里脊
葱油拌面 面条 葱、生抽
鲜肉馄饨 馄饨皮 猪肉末、葱
牛肉拌面 面条 牛腩、葱
大盘鸡 三黄鸡 土豆、青椒、洋葱
孜然羊肉 羊腿肉 洋葱、孜然
葱爆羊肉 羊腿肉 大葱
手抓饭 大米 羊腿肉、胡萝卜、洋葱
鸡胸肉沙拉 鸡胸肉 生菜、黄瓜
玉米杯 玉米 黄油
奶茶 牛奶 红茶、白砂糖`
  .trim()
  .split('\n')
  .map((line) => line.split(' '))

/** What a dish is made of, and what that costs the store. */
function calculate(foodName: string, price: number) {
  const [, main, others] = recipes.find(([name]) => name === foodName) ?? ['', foodName]
  const foodConstituteList = [
    { rawType: '主料', rawDetail: main, weight: '120', cost: (price * 0.5).toFixed(2) },
    ...(others ? [{ rawType: '辅料', rawDetail: others, weight: '30', cost: '0.40' }] : []),
  ]
  const costSum = Number(foodConstituteList.reduce((sum, { cost }) => sum + Number(cost), 0).toFixed(2))
  return { foodConstituteList, costSum, interestRate: (100 - (costSum / price) * 100).toFixed(2) }
}

/** The raw materials that a dish is named after. */
function materialsIn(world: World, foodName: string) {
  const used = materialsOf(world).filter(({ rawName }) => foodName.includes(rawName))
  const types = [...new Set(used.map(({ rawType }) => rawType))]
  return {
    foodRawList: types.map((rawTypeId) => ({
      rawTypeId,
      rawNo: used.flatMap(({ rawType, rawNo }) => (rawType === rawTypeId ? rawNo : [])).join(),
    })),
    foodRaw: used.map(({ rawName }) => rawName).join(),
  }
}

/** The store's dish library. */
export const dishesOf = (world: World) =>
  world.store.keep('dishes', () =>
    menu
      .flatMap(([stallId, dishAttribute, foodMeal, price, names]) =>
        names.split(' ').map((foodName, i) => ({
          stallId: world.id(stallId),
          dishAttribute,
          foodMeal,
          foodName,
          foodPrice: (price + i * 0.5).toFixed(2),
        })),
      )
      .map((dish, i): Dish => ({
        libraryId: world.id(401 + i),
        shopId: world.shopId,
        foodUnit: '份',
        isSample: dish.foodMeal ? 1 : 0,
        isPublic: i % 6 === 5 ? 0 : 1,
        nutrientComposition: i % 3 ? '' : '蛋白质、膳食纤维、维生素C',
        singleWeight: i % 4 === 3 ? '' : '150',
        foodStatus: 1,
        foodShowImages: i % 7 === 6 ? '' : `/demo/dish/${dish.foodName}.svg`,
        ...calculate(dish.foodName, Number(dish.foodPrice)),
        ...materialsIn(world, dish.foodName),
        ...dish,
      })),
  )

export function deleteDishes(world: World, isGone: (dish: Dish) => boolean) {
  const dishes = dishesOf(world)
  dishes.splice(0, Infinity, ...dishes.filter((dish) => !isGone(dish)))
}
