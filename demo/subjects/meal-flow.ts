/*
 * Answers the app's questions about guest numbers and queues from the data of the demo world. One
 * group of routes counts guests by day or by time of day; the other reads the queues at the
 * stalls, where the last entry of `waiting` stands for the present. Charts get two parallel
 * arrays, `categories` and `series`, so both must come from the same list in the same order.
 */
import type { Api } from '../api.ts'
import { dayOf, daysAgo, lastDays } from '../days.ts'
import { countGuests, guestsNow, guestsOn, queueTimes, queuesOf } from '../store/guests.ts'
import { stallsOf } from '../store/stalls.ts'

/**
 * The `!` only satisfies the type checker: for an empty list this is undefined, and a sum over it
 * becomes NaN.
 */
const last = (values: number[]) => values.at(-1)!
const sum = (values: number[]) => values.reduce((total, value) => total + value, 0)

/** How many people eat in a store, and where they wait. */
export default function mealFlow(api: Api) {
  const guests = '/videos/shop/device/passengerFlow'
  api.post(`${guests}/statistics`, ({ world }) => {
    const [today, yesterday] = [0, 1].map((ago) => dayOf(daysAgo(ago)))
    return {
      realTime: guestsNow(world),
      today: countGuests(world, today),
      yesterday: countGuests(world, yesterday),
      total: String(sum(lastDays(90).map((day) => countGuests(world, day)))),
    }
  })
  api.post(`${guests}/trend`, ({ world }) => {
    const days = lastDays(7)
    return {
      categories: days.map((day) => day.slice(5)),
      series: days.map((day) => countGuests(world, day)),
    }
  })
  api.post(`${guests}/analysis`, ({ world, body }) => {
    const counted = guestsOn(world, body.startTime)
    return { categories: counted.map(({ time }) => time), series: counted.map(({ guests }) => guests) }
  })

  const stalls = '/videos/shop/device/stall/passengerFlow'
  api.post(`${stalls}/statistics`, ({ world }) => {
    // One number per queue. With 4, 0 and 3 people, `filter(Boolean)` drops the 0, so 2 stalls
    // have a queue and 7 people wait.
    const waiting = queuesOf(world).map((stall) => last(stall.waiting))
    return {
      stallTotal: stallsOf(world).length,
      waitStallNum: waiting.filter(Boolean).length,
      waitPeopleNum: sum(waiting),
    }
  })
  api.post(`${stalls}/top`, ({ world }) => {
    const queues = queuesOf(world).map((stall) => ({ ...stall, people: last(stall.waiting) }))
    // Shares are percentages with one decimal: 3 of 7 people give Math.round(428.57) / 10 = 42.9.
    // When nobody waits, the rate is 0, as 0 / 0 would give NaN.
    const all = sum(queues.map(({ people }) => people))
    return queues
      .sort((one, other) => other.people - one.people)
      .map(({ stallName, people }) => ({
        stallName,
        regionPeopleNumber: people,
        regionPeopleNumberRate: all ? Math.round((people / all) * 1000) / 10 : 0,
      }))
  })
  api.post(`${stalls}/info`, ({ world }) =>
    queuesOf(world).map(({ stallId, stallName, waiting }) => ({
      stallId,
      stallName,
      regionPeopleNumber: last(waiting),
    })),
  )
  api.post(`${stalls}/trend`, ({ world, body }) => {
    // Without a `stallId` the trend adds up all queues. Ids are compared as texts, so a number and
    // its text match.
    const asked = queuesOf(world).filter(
      ({ stallId }) => !body.stallId || String(stallId) === String(body.stallId),
    )
    return {
      categories: queueTimes(),
      series: queueTimes().map((_, i) => sum(asked.map(({ waiting }) => waiting[i]))),
    }
  })
}
