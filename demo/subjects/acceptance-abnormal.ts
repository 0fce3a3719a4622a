/*
 * Answers two lists of the accepted items with status 2, read afresh from the acceptances at each
 * request. The first sums the items up by day, and the second shows the items of a single day.
 */
import { isAmong, paged, type Api, type World } from '../api.ts'
import { isBetween } from '../days.ts'
import { acceptancesOf, describeItem } from '../store/acceptances.ts'

/** Everything that was accepted with something wrong, the latest first. */
const abnormalItems = (world: World) =>
  acceptancesOf(world)
    .flatMap((acceptance) => acceptance.items.map((item) => describeItem(world, acceptance, item)))
    .filter(({ status }) => status === 2)
    .sort((a, b) => b.updateTime.localeCompare(a.updateTime))

/** The abnormal records: what was wrong with deliveries, day by day. */
export default function abnormal(api: Api) {
  api.get('/exceptional/app/statistics/list', ({ world, query }) => {
    const { createBy = '', createTimeStart, createTimeEnd } = query
    // Filters before grouping, so the counts below cover only matching items. An empty createBy
    // matches everybody.
    const items = abnormalItems(world).filter(
      ({ updateTime, updateBy }) =>
        isBetween(updateTime, createTimeStart, createTimeEnd) && updateBy.includes(createBy),
    )
    // Keeps an item only if it is the first of its day, which is the latest because of the
    // sorting. With items of the 3rd, the 3rd and the 2nd, indexes 0 and 2 stay, and their counts
    // are 2 and 1.
    const latest = items.filter(
      ({ updateTime }, i) =>
        items.findIndex((one) => isBetween(one.updateTime, updateTime, updateTime)) === i,
    )
    return paged(
      latest.map(({ updateTime, updateBy }) => ({
        createTime: updateTime,
        createBy: updateBy,
        updateTime,
        updateBy,
        exceptionalNum: items.filter((one) => isBetween(one.updateTime, updateTime, updateTime)).length,
      })),
      query,
    )
  })
  api.get('/exceptional/app/detail/list', ({ world, query }) => {
    const { createTimeStart, rawName = '', rawType } = query
    // The start serves as both bounds, which limits the list to that day.
    return paged(
      abnormalItems(world).filter(
        (item) =>
          isBetween(item.updateTime, createTimeStart, createTimeStart) &&
          `${item.rawName}${item.rawNo}`.includes(rawName) &&
          isAmong(rawType, item.rawType),
      ),
      query,
    )
  })
}
