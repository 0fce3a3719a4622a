/*
 * Makes up 90 soaking records per store, three a day over 30 days, and serves them in pages.
 * Record 4, for example, lies one day back at 9:33.
 */
import { fits, paged, type Api, type World } from '../api.ts'
import { chance } from '../chance.ts'
import { daysAgo, isBetween, stamp } from '../days.ts'
import { shopOf } from '../store/shops.ts'

/** Every morning and noon something is soaked; now and then not for long enough. */
const soakedBy = (world: World) =>
  world.store.keep('soaked', () =>
    Array.from({ length: 90 }, (_, i) => ({
      recordId: world.id(7001 + i),
      shopName: shopOf(world).shopName,
      type: i % 3 ? 0 : 1,
      soakStatus: chance(world.shopId, i) < 0.15 ? 0 : 1,
      receiveStart: stamp(daysAgo(Math.floor(i / 3), [14, 9, 8][i % 3], 5 + ((i * 7) % 50))),
    })),
  )

export default function soaking(api: Api) {
  // Records are made for whole days, so today's may still lie ahead; they stay hidden until their
  // time has come.
  api.get('/videos/alarm/soak/record/page', ({ world, query }) =>
    paged(
      soakedBy(world).filter(
        (row) =>
          row.receiveStart <= stamp(new Date()) &&
          fits(row, query, 'type') &&
          isBetween(row.receiveStart, query.beginTime, query.endTime),
      ),
      query,
    ),
  )
}
