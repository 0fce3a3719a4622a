import type { World } from '../api.ts'
import { chance } from '../chance.ts'
import { dayOf } from '../days.ts'
import { stallsOf } from './stalls.ts'

const numberOfDay = (day: string) => Number(day.replaceAll('-', ''))

/** How many of a day's guests come in each half hour from 06:00 on. */
const shares = [2, 5, 8, 6, 3, 1, 1, 1, 2, 6, 12, 16, 12, 5, 2, 1, 1, 1, 2, 3, 6, 9, 8, 5, 2, 1]
const halfHours = shares.map((_, i) => {
  const minutes = 360 + i * 30
  return `${String(Math.floor(minutes / 60)).padStart(2, '0')}:${minutes % 60 ? '30' : '00'}`
})

/** The guests of a day, half hour by half hour, as far as it has come. */
export function guestsOn(world: World, day: string) {
  const now = new Date()
  const time = now.toTimeString().slice(0, 5)
  const all = 300 + 500 * chance(world.shopId, numberOfDay(day))
  return halfHours
    .filter((begin) => day < dayOf(now) || (day === dayOf(now) && begin <= time))
    .map((begin, i) => ({
      time: begin,
      guests: Math.round((all * shares[i] * (0.7 + 0.6 * chance(world.shopId, numberOfDay(day), i))) / 120),
    }))
}
export const countGuests = (world: World, day: string) =>
  guestsOn(world, day).reduce((sum, { guests }) => sum + guests, 0)

const latest = (world: World, halfHours: number) =>
  guestsOn(world, dayOf(new Date()))
    .slice(-halfHours)
    .reduce((sum, { guests }) => sum + guests, 0)

/** How many guests are there now: those of the last hour. */
export const guestsNow = (world: World) => latest(world, 2)

/** How many people wait at each open stall, the last half hour by minutes of five; the latest stands last. */
export function queuesOf(world: World) {
  const open = stallsOf(world).filter(({ stallStatus }) => stallStatus === 1)
  const minutes = Math.floor(Date.now() / 300_000)
  return open.map(({ stallId, stallName }) => ({
    stallId,
    stallName,
    waiting: Array.from({ length: 7 }, (_, i) =>
      Math.floor((latest(world, 1) / open.length) * chance(stallId, minutes - 6 + i)),
    ),
  }))
}

/** The times that belong to a queue's figures. */
export const queueTimes = () =>
  Array.from({ length: 7 }, (_, i) =>
    new Date((Math.floor(Date.now() / 300_000) - 6 + i) * 300_000).toTimeString().slice(0, 5),
  )
