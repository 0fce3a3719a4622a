import type { World } from '../api.ts'
import { chance } from '../chance.ts'
import { daysAgo, stamp, timeOf } from '../days.ts'
import { isBurning, lampsOf, type Lamp } from './lamps.ts'
import { devicesOf } from './rooms.ts'

export const BY_LAMP = 1
export const IN_CABINET = 2

/** One time that a lamp or a cabinet has disinfected. */
export interface Disinfection {
  id: number
  disinfectType: number
  eventTime: string
  updateTime: string
  /** In minutes. */
  continueTime: number
  customSwitchName: string
  shopSceneName: string
  /** The cabinet's number, if a cabinet has reported it. */
  roomNo?: number
  /** A cabinet's temperature in degrees; a text if a person has reported it. */
  curTemp?: number | string
  /** 1 told by the device, 2 reported by hand. */
  recordMode: number
}

/** Whether something was disinfected long enough, and tableware hot enough. */
export const isStandard = ({ disinfectType, continueTime, curTemp }: Disinfection) =>
  disinfectType === BY_LAMP ? continueTime >= 30 : continueTime >= 20 && Number(curTemp) >= 70

function run(begin: string, end: string) {
  const continueTime = Math.round((timeOf(end).getTime() - timeOf(begin).getTime()) / 60_000)
  return { eventTime: begin, updateTime: end, continueTime, recordMode: 1 }
}

/** The disinfections in a lamp's log: each start with the stop that follows it. */
function lampRuns(world: World, lamp: Lamp, place: number): Disinfection[] {
  const device = devicesOf(world).find(({ deviceId }) => deviceId === lamp.deviceId)!
  return lamp.log.flatMap(({ eventType, createTime }, i) => {
    if (eventType !== 1 && eventType !== 3) return []
    const stop = i ? lamp.log[i - 1] : undefined
    // Without a stop in the log, the lamp has gone out by itself.
    const end = stop?.createTime ?? (isBurning(lamp) ? undefined : stamp(lamp.burnsUntil))
    if (!end) return []
    return {
      id: world.id(20001 + place * 1000 + lamp.log.length - i),
      disinfectType: BY_LAMP,
      ...run(createTime, end),
      customSwitchName: device.deviceName,
      shopSceneName: device.shopSceneName,
    }
  })
}

const CABINETS = 3
/** After lunch and after dinner each cabinet is on, for forty days back. */
const cabinetRuns = (world: World) =>
  world.store.keep('cabinets', () =>
    (devicesOf(world).length ? Array.from({ length: 40 * 2 * CABINETS }, (_, i) => i) : []).map(
      (i): Disinfection => {
        const roomNo = 1 + (i % CABINETS)
        const isLunch = Math.floor(i / CABINETS) % 2 === 1
        const luck = chance(world.shopId, i)
        const begin = daysAgo(Math.floor(i / CABINETS / 2), isLunch ? 13 : 19, 10 + roomNo * 5)
        const minutes = luck < 0.1 ? 12 : 20 + Math.floor(luck * 20)
        return {
          id: world.id(30001 + i),
          disinfectType: IN_CABINET,
          ...run(stamp(begin), stamp(new Date(begin.getTime() + minutes * 60_000))),
          customSwitchName: `${roomNo}号消毒柜`,
          shopSceneName: '洗消间',
          roomNo,
          curTemp: luck > 0.93 ? 64 : 78 + Math.floor(luck * 45),
        }
      },
    ),
  )

/** What somebody has reported by hand. */
export const reportedOf = (world: World) =>
  world.store.keep('reported disinfections', (): Disinfection[] => [])

/** All disinfections of the store's rooms and tableware that are over, newest first. */
export const disinfectionsOf = (world: World) =>
  [
    ...reportedOf(world),
    ...lampsOf(world).flatMap((lamp, place) => lampRuns(world, lamp, place)),
    ...cabinetRuns(world),
  ]
    .filter(({ updateTime }) => updateTime <= stamp(new Date()))
    .sort((one, other) => other.eventTime.localeCompare(one.eventTime))
