import type { World } from '../api.ts'
import { dayOf, daysAgo, stamp } from '../days.ts'
import { LAMP, devicesOf } from './rooms.ts'

export interface Plan {
  planId: number
  shopSceneId: number
  deviceSn: string
  /** 1 every day, 2 on the weekdays of `period`, 0 once. */
  planType: number
  beginTime: string
  endTime: string
  continueTime: number
  period: string
}

export interface Lamp {
  /** The serial number of its switch, which is listed as a device, and the lamp's own. */
  deviceId: string
  bindDeviceSn: string
  shopSceneId: number
  /** When it goes out; in the past, it is out. */
  burnsUntil: Date
  burnsSince: Date
  /** The minutes that it burned today before that. */
  burned: number
  serviceLife: number
  plans: Plan[]
  /** 0 and 2 stopped, 1 and 3 started; the second of each from afar. */
  log: { eventType: number; dateTime: string; createTime: string }[]
}

/** The end of a plan, which the back end works out. */
export function endOf(beginTime: string, minutes: number) {
  const [hour, minute] = beginTime.split(':').map(Number)
  const end = (hour * 60 + minute + minutes) % 1440
  return [Math.floor(end / 60), end % 60].map((part) => String(part).padStart(2, '0')).join(':')
}

const event = (time: Date, eventType: number) => ({
  eventType,
  dateTime: dayOf(time).slice(5),
  createTime: stamp(time),
})

/** They burn from nine o'clock in the evening: by now, or yesterday for the last time. */
export const lampsOf = (world: World) =>
  world.store.keep('lamps', () => {
    const last = daysAgo(0, 21, 30) < new Date() ? 0 : 1
    return devicesOf(world)
      .filter(({ deviceType }) => deviceType === LAMP)
      .map(({ deviceId, shopSceneId }, i): Lamp => {
        const bindDeviceSn = deviceId.replace('ZW-', 'ZW+')
        const plan = (place: number, planType: number, beginTime: string, minutes: number, period = '') => ({
          planId: world.id(8201 + i * 10 + place),
          ...{ shopSceneId, deviceSn: bindDeviceSn, planType, beginTime, continueTime: minutes, period },
          endTime: endOf(beginTime, minutes),
        })
        return {
          deviceId,
          bindDeviceSn,
          shopSceneId,
          burnsSince: daysAgo(last, 21),
          burnsUntil: daysAgo(last, 21, 30),
          burned: 0,
          serviceLife: i ? 96 : 820,
          plans: i ? [] : [plan(0, 1, '21:00', 30), plan(1, 0, '22:30', 60)],
          log: Array.from({ length: 12 }, (_, day) => [
            event(daysAgo(last + day, 21, 30), day % 3 ? 2 : 0),
            event(daysAgo(last + day, 21, 0), day % 4 ? 3 : 1),
          ]).flat(),
        }
      })
  })

export const isBurning = ({ burnsUntil }: Lamp) => burnsUntil.getTime() > Date.now()

/** The minutes for which it has burned today. */
export function burnedToday(lamp: Lamp) {
  const end = Math.min(lamp.burnsUntil.getTime(), Date.now())
  const since = Math.max(lamp.burnsSince.getTime(), daysAgo(0).getTime())
  return lamp.burned + Math.max(0, Math.floor((end - since) / 60_000))
}

/** Starts a lamp for so many minutes, or stops it. */
export function turnLamp(lamp: Lamp, minutes: number) {
  lamp.burned = burnedToday(lamp)
  lamp.burnsSince = new Date()
  lamp.burnsUntil = new Date(Date.now() + minutes * 60_000)
  lamp.log.unshift(event(new Date(), minutes ? 3 : 2))
}
