/*
 * Reports what the devices at store entrances count: visitors, masks, temperatures and how many
 * devices are online. Most routes first settle which stores are meant with asked, then add up the
 * daily counts of those stores or join their events, and sort before they cut out a page. A few
 * look at the current world alone and ignore any node in the query. The last route is the one that
 * changes something, by marking events as seen.
 */
import { paged, type Api, type Call, type World } from '../api.ts'
import { dayOf, daysAgo, lastDays } from '../days.ts'
import type { Device } from '../store/rooms.ts'
import { addUp, entranceOn, gatesOf, overtempEvents, overtempIn } from '../store/screening.ts'
import { shopOf, shopsOf } from '../store/shops.ts'
import { storesBelow } from './organisation.ts'

/**
 * Evaluated per call, so the day follows the clock.
 */
const today = () => dayOf(daysAgo(0))

/** The one store that is asked about, or all stores below a node that have such devices. */
const asked = ({ world, query }: Call): World[] =>
  query.shopId ? [world] : storesBelow(world, query).filter((store) => gatesOf(store).length)

/**
 * One day's counts of several stores, summed into a single record. The routes for today and for
 * the seven-day line both rest on it, so they agree on the current day.
 */
const countsOn = (stores: World[], day: string) => addUp(stores.map((store) => entranceOn(store, day)))

/**
 * The rate is the share of devices online: with 1 of 8 offline, 87.5 is rounded to 88%. Without
 * devices it is 0%, where a division by zero would give NaN.
 */
function describeGates(gates: Device[]) {
  const offline = gates.filter(({ deviceStatus }) => !deviceStatus).length
  const rate = gates.length ? Math.round(((gates.length - offline) / gates.length) * 100) : 0
  return { rate: `${rate}%`, unOnline: offline }
}

/** What the devices at the entrances find. */
export default function screening(api: Api) {
  api.get('/videos/antiepidemic/device/app/shop/device/info', (call) => {
    // A store named in the query counts as one shop even if it has no such devices; stores found
    // below a node have at least one.
    const stores = asked(call)
    const gates = stores.flatMap(gatesOf)
    return { shops: stores.length, devices: gates.length, ...describeGates(gates) }
  })
  // Describes the current store only; unlike the route above, it doesn't go through asked.
  api.get('/videos/antiepidemic/device/app/shop/antiepidemic/device/info', ({ world }) => {
    const gates = gatesOf(world)
    return { total: gates.length, ...describeGates(gates) }
  })

  const statistics = '/antiepidemic/device/statistical'
  api.get(`${statistics}/today`, (call) => countsOn(asked(call), today()))
  api.get(`${statistics}/mask/ppie`, (call) => {
    const { shopMaskNumber, shopUnmaskNumber } = countsOn(asked(call), today())
    return [
      { name: '佩戴口罩', value: shopMaskNumber },
      { name: '未戴口罩', value: shopUnmaskNumber },
    ]
  })
  api.get(`${statistics}/temperature/pie`, (call) => {
    const { shopNormalNumber, shopAbnormalNumber } = countsOn(asked(call), today())
    return [
      { name: '体温正常', value: shopNormalNumber },
      { name: '体温异常', value: shopAbnormalNumber },
    ]
  })
  api.get(`${statistics}/nearly/seven/days/line`, (call) => {
    // Counts and categories come from two calls of lastDays and are matched by position, so both
    // must keep the same order. Cutting five characters leaves month and day for the axis.
    const counts = lastDays(7).map((day) => countsOn(asked(call), day))
    return {
      categories: lastDays(7).map((day) => day.slice(5)),
      series: [
        { name: '客流总人次', data: counts.map(({ shopTotalNumber }) => shopTotalNumber) },
        { name: '体温异常', data: counts.map(({ shopAbnormalNumber }) => shopAbnormalNumber) },
      ],
    }
  })
  // Reversed, so the table runs through the days in the opposite direction to the line chart. The
  // day's counts of the current store are spread into each row.
  api.get(`${statistics}/nearly/fifteen/days/list`, ({ world }) =>
    lastDays(15)
      .reverse()
      .map((day) => ({ statisticalDateSimple: day.slice(5), ...entranceOn(world, day) })),
  )
  // The events of all stores are joined and sorted before paging; paging each store first would
  // break the order across pages.
  api.get(`${statistics}/temperature/event`, (call) =>
    paged(
      asked(call)
        .flatMap((store) => overtempIn(store, call.query.beginTime, call.query.endTime))
        .sort((one, other) => other.createTime.localeCompare(one.createTime)),
      call.query,
    ),
  )
  api.get(`${statistics}/shop/list`, (call) => {
    // The defaults apply to each bound separately, so a request without both asks about today.
    const { beginTime = today(), endTime = today() } = call.query
    // Bounds may be written with dots; they get dashes so that they compare as text with the days
    // of lastDays. Days further back than these 90 are not counted, and a begin after the end
    // leaves no days at all.
    const days = lastDays(90).filter(
      (day) => day >= beginTime.replaceAll('.', '-') && day <= endTime.replaceAll('.', '-'),
    )
    // Each store's counts are summed over the chosen days before the ranking, so the order
    // reflects the whole period and not one day.
    const ranked = asked(call).map((store) => {
      const counts = addUp(days.map((day) => entranceOn(store, day)))
      return {
        shopId: store.shopId,
        shopName: shopOf(store).shopName,
        totalNumber: counts.shopTotalNumber,
        abnormalNumber: counts.shopAbnormalNumber,
      }
    })
    // Busiest store first. Sorting has to come before paging, or each page would be ranked by
    // itself.
    return paged(
      ranked.sort((one, other) => other.totalNumber - one.totalNumber),
      call.query,
    )
  })

  api.get('/antiepidemic/device/app/antiepidemic/shop/page', (call) =>
    paged(
      asked(call).map((store) => ({
        shopId: store.shopId,
        shopName: shopOf(store).shopName,
        num: gatesOf(store).length,
      })),
      call.query,
    ),
  )
  // One store is bound, but may not be looked at.
  api.get('/antiepidemic/device/app/shop/isbind/device', ({ world }) => {
    // The order of the checks matters: a store that is barred or unknown gives 1 whether or not it
    // has devices. After that, 0 means there are devices and 2 means there are none.
    if (world.shopId === 5 || !shopsOf(world).some(({ shopId }) => shopId === world.shopId)) return 1
    return gatesOf(world).length ? 0 : 2
  })
  api.get('/home/page/anti/batch/handle', ({ world }) => {
    // Takes no ids: the whole list of events is marked, on the event objects themselves.
    for (const event of overtempEvents(world)) event.seen = true
  })
}
