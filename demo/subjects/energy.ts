/*
 * Serves the use of power and water by region, the quotas for it and a reminder of what exceeds
 * them. The usage endpoints pick their regions through asked and sum them for a day, an hour or a
 * month. Quotas set here are stored by region and kind, and the reminder reports the regions over
 * them.
 */
import { done, refuse, type Api, type Call } from '../api.ts'
import { dayOf } from '../days.ts'
import {
  POWER,
  WATER,
  dailyUse,
  dayBefore,
  hourlyUse,
  monthlyUse,
  overQuota,
  quotaOf,
  regionsOf,
  setQuota,
} from '../store/energy.ts'

/**
 * Gives a number, so trailing zeros vanish: 12.50 becomes 12.5. Where toFixed is used alone, the
 * reply holds text with two decimals.
 */
const rounded = (value: number) => Number(value.toFixed(2))

/** The regions that a query asks about: one of them, or all. */
function asked({ world, body }: Call) {
  const regions = regionsOf(world, Number(body.type))
  // Both ids are compared as text, so a number and its written form match. An unknown region gives
  // an empty list, not all regions.
  return Number(body.selectType) === 3
    ? regions.filter(({ regionId }) => String(regionId) === String(body.regionId))
    : regions
}

/** What a store uses of power and water, and how much it may. */
export default function energy(api: Api) {
  const paths = { power: POWER, water: WATER }
  // The key becomes part of the address, and the type is fixed for each pair of routes.
  for (const [path, type] of Object.entries(paths)) {
    api.post(`/region/${path}/list`, ({ world }) =>
      regionsOf(world, type).map(({ regionId, regionName }) => ({ regionId, regionName })),
    )
    api.post(`/region/${path}/quota/setup`, ({ world, body }) => {
      const { dayQuota = '', monthQuota = '', regionId } = body
      // Empty text means no quota and passes. The negated comparison refuses "-1" as well as
      // "abc", which becomes NaN; "0" is allowed.
      if ([dayQuota, monthQuota].some((quota) => quota !== '' && !(Number(quota) >= 0)))
        refuse('额度值不正确')
      // The app doesn't send empty fields, so a missing quota was emptied.
      setQuota(world, type, regionId, { dayQuota, monthQuota })
      return done('设置成功')
    })
  }
  api.get(
    '/region/water/quota/info',
    ({ world, query }) => quotaOf(world, Number(query.type), query.regionId) ?? null,
  )

  api.post('/videos/dudiz/device/consumeEnergy/contrast', (call) => {
    // Must be a full date, year first: its first seven characters name the month to sum.
    const day = call.body.startDate as string
    const regions = asked(call)
    return {
      monthNum: monthlyUse(regions, day.slice(0, 7)).toFixed(2),
      todayNum: rounded(dailyUse(regions, day)),
      yestDayNum: rounded(dailyUse(regions, dayBefore(day))),
    }
  })
  api.post('/videos/dudiz/device/day/consumeEnergy/trend', (call) => {
    // The hours to come have no values yet.
    return {
      categories: Array.from({ length: 24 }, (_, hour) => `${String(hour).padStart(2, '0')}:00`),
      series: hourlyUse(asked(call), call.body.startDate).map((value) => value.toFixed(2)),
    }
  })
  // The months of the year that have begun.
  api.post('/videos/dudiz/device/month/consumeEnergy/trend', (call) => {
    const year = String(call.body.startDate).slice(0, 4)
    // The padded month makes text order the same as time order. A past year keeps all twelve
    // months, a future year none.
    const months = Array.from({ length: 12 }, (_, i) => `${year}-${String(i + 1).padStart(2, '0')}`).filter(
      (month) => month <= dayOf(new Date()).slice(0, 7),
    )
    return {
      categories: months,
      series: months.map((month) => rounded(monthlyUse(asked(call), month))),
    }
  })

  /** The home tab's reminder. */
  api.post('/region/water/quota/remind', ({ world }) =>
    Object.fromEntries(
      (['day', 'month'] as const).flatMap((period) =>
        Object.entries({ Power: POWER, Water: WATER }).flatMap(([name, type]) => {
          // Keys appear only for what is over its quota, such as dayRemindPower and
          // dayRemindRegionPower. If nothing is, the reply is an empty object.
          const regions = overQuota(world, type, period)
          return regions.length
            ? [
                [`${period}Remind${name}`, true],
                [`${period}RemindRegion${name}`, regions.join('、')],
              ]
            : []
        }),
      ),
    ),
  )
}
