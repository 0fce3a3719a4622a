import type { Api, World } from '../api.ts'
import { dayOf, daysAgo } from '../days.ts'

interface LedgerPhotos {
  shopAccountId: number
  childType: string
  moduleType: string
  picture: string
  shopId: number
  time: string
}

/** What each kind's photos show; kinds without a name here have none. */
const papers: Record<string, string[]> = {
  1: ['验货单'],
  2: ['入库单一', '入库单二', '入库单三'],
  3: ['检疫证', '合格证'],
  4: ['出库单'],
  6: ['添加剂台账'],
  7: ['熟食记录', '中心温度'],
  9: ['清洗记录'],
  12: ['晨检表'],
}
const moduleOf = (kind: number) => (kind < 6 ? 1 : kind < 9 ? 2 : kind < 12 ? 3 : 4)

/** The photos of the last days; today's are still to come in part. */
const ledgerOf = (world: World) =>
  world.store.keep('ledger', (): LedgerPhotos[] =>
    Array.from({ length: 10 }, (_, ago) =>
      Object.entries(papers)
        .filter(([kind]) => ago || Number(kind) < 4)
        .map(([kind, names]) => ({
          shopAccountId: world.id(ago * 100 + Number(kind)),
          childType: kind,
          moduleType: String(moduleOf(Number(kind))),
          picture: names.map((name) => `/demo/paper/${name}.svg`).join(','),
          shopId: world.shopId,
          time: dayOf(daysAgo(ago)),
        })),
    ).flat(),
  )

export default function photoLedger(api: Api) {
  api.get('/shop/account/info', ({ world, query }) =>
    ledgerOf(world).filter((one) => one.time === query.date && one.moduleType === query.moduleType),
  )

  // One record for each day and kind. An emptied list of photos doesn't travel.
  api.post('/shop/account/add/or/update', ({ world, body }) => {
    const { childType, moduleType, picture = '', shopId, time } = body
    const all = ledgerOf(world)
    const existing = all.find((one) => one.time === time && one.childType === childType)
    if (existing) existing.picture = picture
    else
      all.push({ shopAccountId: world.id(5000 + all.length), childType, moduleType, picture, shopId, time })
  })
}
