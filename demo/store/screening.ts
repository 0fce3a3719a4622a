import type { World } from '../api.ts'
import { chance } from '../chance.ts'
import { dayOf, daysAgo, isBetween, stamp } from '../days.ts'
import { countGuests } from './guests.ts'
import { devicesOf } from './rooms.ts'
import { shopOf } from './shops.ts'
import { workersOf } from './staff.ts'

const numberOfDay = (day: string) => Number(day.replaceAll('-', ''))

/** The devices at the store's entrances that take the temperature of whoever comes in. */
export const gatesOf = (world: World) =>
  devicesOf(world).filter(({ deviceName }) => deviceName.includes('测温门禁'))

export interface OvertempEvent {
  id: number
  shopId: number
  shopName: string
  deviceName: string
  temperature: string
  createTime: string
  faceImage: string
  /** Somebody has looked at it. */
  seen: boolean
}

const DAYS = 30

/** People who came in with a raised temperature, the latest first. Every third store has one that nobody has seen. */
export const overtempEvents = (world: World) =>
  world.store.keep('overtemp events', (): OvertempEvent[] => {
    const gates = gatesOf(world)
    if (!gates.length) return []
    const { shopId, shopName } = shopOf(world)
    const waits = shopId % 3 === 0
    return Array.from({ length: DAYS }, (_, ago) => {
      const count = Math.floor(chance(shopId, ago, 38) * 3) + (ago ? 0 : 1)
      return Array.from({ length: count }, (_, i) => {
        // Today's events lie in the part of the day that is over, at any time of the day.
        const begin = daysAgo(ago).getTime()
        const length = ago ? 13 * 3_600_000 : Date.now() - begin
        const morning = ago ? 6 * 3_600_000 : 0
        return {
          id: world.id(380_000 - ago * 10 - i),
          shopId,
          shopName,
          deviceName: gates[(ago + i) % gates.length].deviceName,
          temperature: (37.4 + 1.4 * chance(shopId, ago, i)).toFixed(2),
          createTime: stamp(new Date(begin + morning + (length * (count - i)) / (count + 1))),
          faceImage: `/demo/face/访客${1 + ((ago + i) % 9)}.svg`,
          seen: !waits || ago + i > 0,
        }
      })
    }).flat()
  })

export const overtempIn = (world: World, begin?: string, end?: string) =>
  overtempEvents(world).filter(({ createTime }) => isBetween(createTime, begin, end))

/** Who came in on a day, as far as it has come: the guests, and the staff, who are there before them. */
export function entranceOn(world: World, day: string) {
  const abnormal = overtempIn(world, day, day).length
  const isOpen = gatesOf(world).length && day <= dayOf(new Date())
  const all = isOpen ? workersOf(world).length + abnormal + countGuests(world, day) : 0
  const unmasked = Math.round(all * 0.12 * chance(world.shopId, numberOfDay(day), 2))
  return {
    shopTotalNumber: all,
    shopNormalNumber: all - abnormal,
    shopAbnormalNumber: abnormal,
    shopMaskNumber: all - unmasked,
    shopUnmaskNumber: unmasked,
  }
}
export type EntranceCounts = ReturnType<typeof entranceOn>

export function addUp(counts: EntranceCounts[]): EntranceCounts {
  const sum = (name: keyof EntranceCounts) => counts.reduce((total, count) => total + count[name], 0)
  return {
    shopTotalNumber: sum('shopTotalNumber'),
    shopNormalNumber: sum('shopNormalNumber'),
    shopAbnormalNumber: sum('shopAbnormalNumber'),
    shopMaskNumber: sum('shopMaskNumber'),
    shopUnmaskNumber: sum('shopUnmaskNumber'),
  }
}
