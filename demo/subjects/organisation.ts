import { refuse, type Api, type Call, type World } from '../api.ts'
import { shopsOf } from '../store/shops.ts'
import { deptsOf, type Dept } from '../store/staff.ts'

/** Those who inspect the stores. */
export const inspectors: Dept[] = [
  {
    id: 100,
    label: '餐饮集团',
    children: [
      {
        id: 110,
        label: '督导部',
        children: [
          {
            id: 111,
            label: '滨江督导组',
            children: [
              { id: 1111, label: '江南片区' },
              { id: 1112, label: '长河片区' },
            ],
          },
          { id: 112, label: '钱塘督导组' },
        ],
      },
      { id: 120, label: '品控部' },
      { id: 130, label: '食品安全与营养健康管理委员会办公室' },
    ],
  },
]

interface Structure {
  id: number
  name: string
  hasChild: boolean
}

/** The regions with their stores, by the node above; 0 is the top. */
function structureOf(world: World): Record<number, Structure[]> {
  const regions = ['中小学', '幼儿园'].map((name, i) => ({ id: 9001 + i, name, hasChild: true }))
  const stores = shopsOf(world).map(({ shopId, shopName }) => ({
    id: shopId,
    name: shopName,
    hasChild: false,
  }))
  return {
    0: [...regions, { id: 9003, name: '筹建中的门店', hasChild: true }],
    9001: stores.filter(({ name }) => !name.includes('幼儿园')),
    9002: stores.filter(({ name }) => name.includes('幼儿园')),
    9003: [],
  }
}

/** The stores below a part of their organisation, or the one that it is; without one, all. */
export function shopsBelow(world: World, structureId?: string) {
  const nodes = structureOf(world)[Number(structureId)] ?? []
  return shopsOf(world).filter(
    ({ shopId }) => !structureId || String(shopId) === structureId || nodes.some(({ id }) => id === shopId),
  )
}

/** The same as worlds at each store; a name narrows them down. */
export const storesBelow = (world: World, query: { structureId?: unknown; shopName?: string }) =>
  shopsBelow(world, query.structureId === undefined ? undefined : String(query.structureId))
    .filter(({ shopName }) => shopName.includes(query.shopName ?? ''))
    .map(({ shopId }) => world.at(shopId))

/** The region of a store. */
export const regionOf = (world: World, shopId: number) =>
  structureOf(world)[0].find(({ id }) => structureOf(world)[id].some((shop) => shop.id === shopId))?.name

export default function organisation(api: Api) {
  api.get('/system/dept/treeselect', ({ world, query }) => (query.shopId ? deptsOf(world) : inspectors))
  // One level at a time. For a node without stores, the back end sends null.
  const below = ({ world, query }: Call) => {
    const nodes = structureOf(world)[Number(query.structureId ?? 0)] ?? refuse('组织不存在')
    return nodes.length ? nodes : null
  }
  api.get('/business/shop/structure/sub', below)
  // Nobody is responsible for stores that aren't open yet.
  api.get('/business/shop/structure/auth/list', (call) => below(call)?.filter(({ id }) => id !== 9003))
}
