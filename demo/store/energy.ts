import type { World } from '../api.ts'
import { dayOf, daysAgo, timeOf } from '../days.ts'
import { consumed } from './readings.ts'
import { devicesOf } from './rooms.ts'

export const POWER = 54
export const WATER = 55

const meterOf = (world: World, type: number) => devicesOf(world).find(({ deviceType }) => deviceType === type)

/** The parts of a store whose use is counted separately. */
export const regionsOf = (world: World, type: number) =>
  world.store
    .keep('metered regions', () =>
      [
        { regionName: '厨务部', type: POWER, part: 1 },
        { regionName: '冷库', type: POWER, part: 0.6 },
        { regionName: '就餐大厅', type: POWER, part: 0.3 },
        { regionName: '洗消间', type: WATER, part: 1 },
        { regionName: '切配间', type: WATER, part: 0.4 },
      ].flatMap((region, i) => {
        const meter = meterOf(world, region.type)
        return meter ? { regionId: world.id(541 + i), meter, ...region } : []
      }),
    )
    .filter((region) => region.type === type)
type MeteredRegion = ReturnType<typeof regionsOf>[number]

const useIn = ({ meter, part }: MeteredRegion, day: string, hour: number) =>
  part * consumed(meter, timeOf(`${day} ${String(hour).padStart(2, '0')}:00:00`))

/** The hours of a day that have begun. */
function hoursOf(day: string) {
  const now = new Date()
  if (day > dayOf(now)) return []
  return Array.from({ length: day === dayOf(now) ? now.getHours() + 1 : 24 }, (_, hour) => hour)
}
const sum = (values: number[]) => values.reduce((total, value) => total + value, 0)

/** What the regions used on a day, hour by hour. */
export const hourlyUse = (regions: MeteredRegion[], day: string) =>
  hoursOf(day).map((hour) => sum(regions.map((region) => useIn(region, day, hour))))

export const dailyUse = (regions: MeteredRegion[], day: string) => sum(hourlyUse(regions, day))

/** What they used in a month, "YYYY-MM". */
export function monthlyUse(regions: MeteredRegion[], month: string) {
  const last = new Date(Number(month.slice(0, 4)), Number(month.slice(5)), 0).getDate()
  const days = Array.from({ length: last }, (_, i) => `${month}-${String(i + 1).padStart(2, '0')}`)
  return sum(days.map((day) => dailyUse(regions, day)))
}

/** The day before another one. */
export const dayBefore = (day: string) => dayOf(new Date(timeOf(`${day} 12:00:00`).getTime() - 86_400_000))

interface Quota {
  dayQuota?: number | string
  monthQuota?: number | string
}

/** The quotas of a store, by type and region; region 0 is the whole store. Every third store has set two too low. */
const quotasOf = (world: World) =>
  world.store.keep('energy quotas', () => {
    const quotas = new Map<string, Quota>()
    if (world.shopId % 3) return quotas
    for (const type of [POWER, WATER])
      quotas.set(`${type} ${regionsOf(world, type)[0].regionId}`, { dayQuota: 0, monthQuota: 90_000 })
    return quotas
  })

export const quotaOf = (world: World, type: number, regionId: unknown) =>
  quotasOf(world).get(`${type} ${regionId}`)
export const setQuota = (world: World, type: number, regionId: unknown, quota: Quota) =>
  void quotasOf(world).set(`${type} ${regionId}`, quota)

/** The regions that used more than they should, today or this month. */
export function overQuota(world: World, type: number, period: 'day' | 'month') {
  const regions = regionsOf(world, type)
  const today = dayOf(daysAgo(0))
  const isOver = (used: MeteredRegion[], regionId: number) => {
    const quota = quotaOf(world, type, regionId)?.[`${period}Quota`]
    if (quota === undefined || quota === '') return false
    return (period === 'day' ? dailyUse(used, today) : monthlyUse(used, today.slice(0, 7))) > Number(quota)
  }
  return [
    ...(isOver(regions, 0) ? ['全部区域'] : []),
    ...regions.filter((region) => isOver([region], region.regionId)).map(({ regionName }) => regionName),
  ]
}
