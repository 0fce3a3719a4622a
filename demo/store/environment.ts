import type { World } from '../api.ts'
import { dayOf, daysAgo, isBetween, timeOf } from '../days.ts'
import { aiAlarms } from './alarms.ts'
import { measure } from './readings.ts'
import { devicesOf, type Device } from './rooms.ts'

/** A camera that measures. */
export const WATCHING_CAMERA = 5
const SENSOR = 29
/** Measures no humidity. */
const THERMOMETER = 56

/** The store's devices that measure its air. */
export const sensorsOf = (world: World) =>
  devicesOf(world).filter(({ deviceType }) => [WATCHING_CAMERA, SENSOR, THERMOMETER].includes(deviceType))

/** Those that show their room, too. */
export const watchingCamerasOf = (world: World) =>
  devicesOf(world).filter(({ deviceType }) => deviceType === WATCHING_CAMERA)

/** The readings of a day, hour by hour, as far as it has come; the last one is the current one. */
export function readingsOn(device: Device, day: string) {
  const hours = Array.from({ length: 24 }, (_, hour) =>
    timeOf(`${day} ${String(hour).padStart(2, '0')}:00:00`),
  )
  return hours.filter((time) => time.getTime() <= Date.now()).map((time) => measure(device, time))
}

/** The average, the highest and the lowest of some values; undefined without values. */
export function summaryOf(values: number[]) {
  if (!values.length) return undefined
  const average = values.reduce((sum, value) => sum + value, 0) / values.length
  return { avg: Number(average.toFixed(1)), max: Math.max(...values), min: Math.min(...values) }
}

export const environmentEvents = ['温度过高', '温度过低', '湿度过高', '湿度过低']

/** The alarms about a store's air in a period, the latest first. */
export const environmentAlarms = (world: World, begin?: string, end?: string) =>
  aiAlarms(world).flatMap(({ alarmType, event = '', ...alarm }) =>
    alarmType === 4 && isBetween(alarm.alarmTime, begin, end) ? { ...alarm, event } : [],
  )

const today = () => dayOf(daysAgo(0))

/** Today's score: 100, less some points for each sensor that is offline and each of the day's alarms. */
export function scoreOf(world: World) {
  const offline = sensorsOf(world).filter(({ deviceStatus }) => !deviceStatus).length
  return Math.max(0, 100 - 4 * offline - 10 * environmentAlarms(world, today(), today()).length)
}
export const gradeOf = (score: number) => (score >= 95 ? 'A' : score >= 85 ? 'B' : score >= 75 ? 'C' : 'D')
