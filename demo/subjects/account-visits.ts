/*
 * Derives a user's attendance from the patrols of the stores, without storing visits of its own.
 * visitsOf collects them over all stores, and the three routes narrow them to a month or a day by
 * comparing date text.
 */
import type { Api, World } from '../api.ts'
import { stamp, timeOf } from '../days.ts'
import { patrolsOf } from '../store/patrols.ts'
import { shopsOf } from '../store/shops.ts'

const MINUTES = 84
const ON_SITE = 10

/** The user's visits to stores: those of the patrols that were made there. */
const visitsOf = (world: World) =>
  shopsOf(world).flatMap(({ shopId, shopName, shopAddress }) =>
    patrolsOf(world.at(shopId))
      .filter(({ userName, checkWay }) => userName === world.account.nickName && checkWay === ON_SITE)
      .map(({ checkType, gradeEndTime }, i) => {
        // Patrols give only their end here, so the start is counted back: an end at 10:00 means a
        // start at 08:36.
        const begin = new Date(timeOf(gradeEndTime).getTime() - MINUTES * 60_000)
        // The index counts the user's patrols within one store, so the first, sixth and so on have
        // no signature picture.
        return {
          date: gradeEndTime.slice(0, 10),
          shopName,
          checkType,
          gradeStartTime: stamp(begin),
          gradeStartAddress: shopAddress,
          signImg: i % 5 ? `/demo/room/${shopName}.svg` : null,
          gradeEndTime,
          gradeEndAddress: shopAddress,
        }
      }),
  )

/**
 * Turns "2027-1-4" into "2027-01-04". Unpadded, the month "2027-1" would match October to
 * December.
 */
const padded = (date: string) =>
  date
    .split('-')
    .map((part) => part.padStart(2, '0'))
    .join('-')

/** The signed-in user's own attendance. */
export default function ownVisits(api: Api) {
  const ofMonth = (world: World, yearMonth: string) =>
    visitsOf(world).filter(({ date }) => date.startsWith(padded(yearMonth)))

  api.get('/business/work/attendance/calendar', ({ world, query }) =>
    [...new Set(ofMonth(world, query.yearMonth).map(({ date }) => date))].map((date) => ({ date })),
  )
  api.get('/business/work/attendance/detail', ({ world, query }) =>
    visitsOf(world).filter(({ date }) => date === padded(query.date)),
  )
  api.get('/business/work/attendance/month', ({ world, query }) =>
    [1, 2, 3].map((checkType) => ({
      checkType,
      num: ofMonth(world, query.yearMonth).filter((visit) => visit.checkType === checkType).length,
    })),
  )
}
