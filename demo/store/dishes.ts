import type { World } from '../api.ts'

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
  foodPrice: string
  /** 0: it isn't made any more. */
  foodStatus: number
  foodShowImages: string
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
        isPublic: 1,
        foodStatus: 1,
        foodShowImages: i % 7 === 6 ? '' : `/demo/dish/${dish.foodName}.svg`,
        ...dish,
      })),
  )

export function deleteDishes(world: World, isGone: (dish: Dish) => boolean) {
  const dishes = dishesOf(world)
  dishes.splice(0, Infinity, ...dishes.filter((dish) => !isGone(dish)))
}
