import { byId, numberOf, type World } from '../api.ts'
import { daysAgo, stamp } from '../days.ts'

export interface Category {
  id: number
  shopId: number
  typeName: string
  typeSort: number
  /** One or two letters or digits, written in front of its materials' numbers. */
  typeNo: string
  ticketRequire: string
  isActive: number
}

export interface Material {
  id: number
  shopId: number
  /** One to four digits. */
  rawNo: string
  rawName: string
  /** The id of its category. */
  rawType: number
  rawPicture: string
  rawBrand: string
  /** Joined by "、". */
  unit: string
  remark: string
  updateTime: string
  /** Its id in the standard library, from which it was copied. */
  rawMaterialId?: number
  /** "2": it was deleted. Records that name it still show it. */
  delFlag?: string
}

/** Each category's number and required tickets, and its materials: name, units, price, brand, remark. */
const library: Record<string, [typeNo: string, ticketRequire: string, materials: string]> = {
  蔬菜类: [
    'A1',
    '配送单、农药残留检测报告',
    `土豆 斤、箱 2.4
     番茄 斤、箱 4.8
     西兰花 斤 6.5
     上海青 斤 3.6 - 当天采摘，无黄叶
     黄瓜 斤 4.2
     冬瓜 斤、个 1.8
     莲藕 斤 6.8
     四季豆 斤 7.2
     大蒜 斤、袋 5.5
     生姜 斤 8`,
  ],
  肉禽类: [
    'B1',
    '动物检疫合格证明、肉品品质检验合格证',
    `猪五花肉 斤、kg 17.5 双汇
     猪里脊 斤、kg 19.8 双汇
     牛腩 斤 36 - 须附清真证明
     羊腿肉 斤 42 - 须附清真证明
     三黄鸡 只、斤 28
     排骨 斤 29.5`,
  ],
  水产类: ['C1', '配送单', '鲈鱼 条、斤 24\n草鱼 斤 11.5\n基围虾 斤 38 - 鲜活'],
  粮油类: [
    'D1',
    '出厂检验报告、生产许可证',
    `东北五常长粒香大米 袋、斤 168.5 北大荒 25kg一袋
     高筋面粉 袋、kg 96 五得利 25kg一袋
     非转基因压榨菜籽油 桶、L 218 鲁花 20L一桶
     玉米淀粉 袋 6.2
     小米 斤 7.5`,
  ],
  调味品类: [
    'E1',
    '出厂检验报告',
    `生抽 瓶、箱 9.9 海天
     香醋 瓶 7.8 恒顺
     食盐 袋 2.5 中盐
     白砂糖 袋、斤 4.6
     番茄酱 罐 12.8
     八角 两`,
  ],
  蛋奶类: ['F1', '检验报告', '鲜鸡蛋 箱、斤 186 - 30枚一板，12板一箱\n纯牛奶 箱、盒 58.8 光明'],
  豆制品类: ['G1', '', '嫩豆腐 盒、斤 3.2 - 当天生产\n豆腐干 斤 8.6\n紫菜'],
}
const lines = Object.values(library).flatMap(([, , materials], type) =>
  materials.split('\n').map((line) => ({ rawType: type + 1, parts: line.trim().split(' ') })),
)

/** What a material's first unit costs. */
export const priceOf = (id: number) => lines[numberOf(id) - 1001]?.parts[2] ?? ''

/** The store's categories of raw materials, one of them out of use. */
export const categoriesOf = (world: World) =>
  world.store.keep('material categories', (): Category[] => [
    ...Object.entries(library).map(([typeName, [typeNo, ticketRequire]], i) => ({
      id: world.id(i + 1),
      shopId: world.shopId,
      typeName,
      typeSort: i + 1,
      typeNo,
      ticketRequire,
      isActive: 1,
    })),
    {
      id: world.id(8),
      shopId: world.shopId,
      typeName: '野生菌类',
      typeSort: 8,
      typeNo: 'H1',
      ticketRequire: '',
      isActive: 0,
    },
  ])

/** The store's library of raw materials. Every page that shows a material reads it here. */
export const materialsOf = (world: World) => allMaterials(world).filter(({ delFlag }) => delFlag !== '2')

/** The same, deleted materials included; new ones are added here. */
export const allMaterials = (world: World) =>
  world.store.keep('materials', (): Material[] => [
    ...lines.map(({ rawType, parts: [rawName, unit = '', , rawBrand = '', remark = ''] }, i) => ({
      id: world.id(1001 + i),
      shopId: world.shopId,
      rawNo: String(i + 1).padStart(4, '0'),
      rawName,
      rawType: world.id(rawType),
      rawPicture: i % 8 === 7 ? '' : `/demo/goods/${rawName}.svg`,
      rawBrand: rawBrand.replace('-', ''),
      unit,
      remark,
      updateTime: stamp(daysAgo(40 - i, 9, i)),
    })),
    {
      id: world.id(1001 + lines.length),
      shopId: world.shopId,
      rawNo: String(lines.length + 1).padStart(4, '0'),
      rawName: '冷冻去骨琵琶鸡腿肉（清真认证，单只独立包装，每箱十公斤）',
      rawType: world.id(2),
      rawPicture: '/demo/goods/鸡腿肉.svg',
      rawBrand: '圣农',
      unit: '箱、袋、kg',
      remark: '解冻后当天使用',
      updateTime: stamp(daysAgo(3, 15)),
      rawMaterialId: 88012,
    },
  ])

/** A material's record with what its category adds. */
export function describeMaterial(world: World, material: Material) {
  const category = byId(categoriesOf(world), 'id', material.rawType)
  return { ...material, rawTypeName: category?.typeName, rawTypeNo: category?.typeNo }
}

export const materialOf = (world: World, id: unknown) => {
  const material = byId(allMaterials(world), 'id', id)
  return material && describeMaterial(world, material)
}
