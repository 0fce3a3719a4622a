import type { World } from '../api.ts'

export interface Warehouse {
  id: number
  shopId: number
  warehouseName: string
  warehouseNo: string
  /** The names of its categories, joined by commas. */
  rawTypeName: string
  /** 1 in use, 0 switched off. */
  status: number
}

export const warehousesOf = (world: World) =>
  world.store.keep('warehouses', (): Warehouse[] =>
    [
      ['蔬菜冷藏间', '01', '蔬菜类,豆制品类,蛋奶类'],
      ['肉类冷冻库', '02', '肉禽类,水产类'],
      ['干货仓库', '03', '粮油类,调味品类'],
      ['周转仓库', 'A4', '蔬菜类,肉禽类,粮油类,调味品类,蛋奶类,豆制品类'],
      ['旧调料间', '05', '调味品类'],
    ].map(([warehouseName, warehouseNo, rawTypeName], i, all) => ({
      id: world.id(401 + i),
      shopId: world.shopId,
      warehouseName,
      warehouseNo,
      rawTypeName,
      status: i === all.length - 1 ? 0 : 1,
    })),
  )

/** The warehouses in use that can take a category. */
export const warehousesFor = (world: World, typeName?: string) =>
  warehousesOf(world).filter(
    ({ status, rawTypeName }) => status === 1 && rawTypeName.split(',').includes(typeName ?? ''),
  )
