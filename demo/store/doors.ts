/*
 * Turns the store's face terminals into a log of who passed them. Staff arrivals, fever alarms and
 * visits each go through passDoor, which looks up the door and fills in an event; doorEventsOf
 * then merges them, drops those still to come and keeps the sorted list in world.store. Fevers are
 * counted from the alarms themselves, not from this log.
 */
import type { World } from '../api.ts'
import { daysAgo, stamp, timeOf } from '../days.ts'
import { alarmsOf, handledAlarms } from './alarms.ts'
import { FACE_TERMINAL, devicesOf } from './rooms.ts'
import { mayBeAway, nameOf, workersOf } from './staff.ts'
import { visitorsOf } from './visitors.ts'

const measures = ({ deviceName }: { deviceName: string }) => deviceName.includes('测温')

/** The store's doors that know faces. */
export const doorsOf = (world: World) =>
  devicesOf(world)
    .filter(({ deviceType }) => deviceType === FACE_TERMINAL)
    .map(({ deviceId, deviceName, deviceStatus }) => ({
      deviceId,
      deviceName,
      deviceSn: deviceId,
      deviceStatus: String(deviceStatus),
      deviceType: measures({ deviceName }) ? 2 : 1,
    }))

export interface DoorEvent {
  personName: string
  /** 0 staff, 1 a visitor. */
  isVisitor: number
  /** 1 measured the temperature, 2 opened from afar, 3 looked at the face. */
  openType: number
  deviceMold: number
  deviceName: string
  deviceSn: string
  temperature?: number
  isAbnomalTemperature: number
  capturePicture: string
  createTime: string
}

/** Somebody passes a door, or opens it from afar. */
export function passDoor(
  world: World,
  personName: string,
  time: Date,
  { door = 0, isVisitor = 0, remote = false, temperature = 36.2 } = {},
): DoorEvent {
  // The door is a position in doorsOf, not a device id. A position without a door throws here, so
  // a store without terminals must be ruled out before the call.
  const { deviceName, deviceSn } = doorsOf(world)[door]
  // Opening from afar measures nobody, even at a measuring door: the temperature stays undefined
  // and the event can't be abnormal.
  const isWarm = measures({ deviceName }) && !remote
  return {
    personName,
    isVisitor,
    openType: remote ? 2 : isWarm ? 1 : 3,
    deviceMold: isWarm ? 7 : 6,
    deviceName,
    deviceSn,
    temperature: isWarm ? temperature : undefined,
    isAbnomalTemperature: Number(isWarm && temperature >= 37.3),
    capturePicture: remote ? '' : `/demo/face/${personName}.svg`,
    createTime: stamp(time),
  }
}

const FEVER = 8

/** Who passed the store's doors in the last days, the latest first. The fevers are the same as in the alarms. */
export const doorEventsOf = (world: World) =>
  world.store.keep('door events', () => {
    if (!doorsOf(world).length) return []
    // Not every store measures temperatures there.
    const entrance = Math.max(
      0,
      doorsOf(world).findIndex(({ deviceName }) => deviceName.includes('员工通道')),
    )
    const people = workersOf(world).filter((person) => !mayBeAway(person))
    // Eight people arrive per hour from five o'clock. Person 9 two days ago: hour 5 + 1, minute
    // (63 + 2) % 60 = 5, so 06:05, at the entrance, with 36.5 degrees. The highest value is 36.7,
    // below the limit of 37.3, so no arrival counts as a fever.
    const arrivals = Array.from({ length: 20 }, (_, day) =>
      people.map(({ staffName }, i) =>
        passDoor(world, staffName, daysAgo(day, 5 + Math.floor(i / 8), (i * 7 + day) % 60), {
          door: i % 5 ? entrance : 0,
          temperature: 36 + ((i * 3 + day) % 8) / 10,
        }),
      ),
    ).flat()
    // The alarm's own time replaces the one given to passDoor, so that log and alarm agree.
    const fevers = alarmsOf(world, FEVER).map((alarm) => ({
      ...passDoor(world, nameOf(world, '买买提江'), new Date(), {
        door: entrance,
        temperature: 38,
      }),
      createTime: alarm.alarmTime,
    }))
    const visits = visitorsOf(world)
      .filter(({ checkStatus }) => checkStatus === 1 || checkStatus === 4)
      .map(({ visitorName, accessStartTime }, i) => {
        // Spreads visitors who start at the same time: the third one in shop 2 comes 26 + 2 = 28
        // minutes after the start.
        const minutesLater = i * 13 + world.shopId
        const time = new Date(timeOf(accessStartTime).getTime() + minutesLater * 60_000)
        return passDoor(world, visitorName, time, {
          ...{ door: i % 2 ? entrance : 0, isVisitor: 1, temperature: 36.4 },
        })
      })
    return [...arrivals, ...fevers, ...visits]
      .filter(({ createTime }) => createTime <= stamp(new Date()))
      .sort((one, other) => other.createTime.localeCompare(one.createTime))
  })

/** Fevers of the last week that nobody has looked at. */
export const openFevers = (world: World) =>
  alarmsOf(world, FEVER).filter(
    ({ alarmPlatformId, alarmTime }) =>
      !handledAlarms(world).has(alarmPlatformId) && alarmTime > stamp(daysAgo(7)),
  ).length
