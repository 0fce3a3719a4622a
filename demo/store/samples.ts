import { byId, numberOf, type World } from '../api.ts'
import { daysAgo, stamp, timeOf } from '../days.ts'
import { dishesOf } from './dishes.ts'
import { settingsOf } from './shops.ts'
import { mayBeAway, staffOf, workersOf } from './staff.ts'
import { allStalls, stallsOf } from './stalls.ts'

export interface SampledDish {
  itemId: number
  itemName: string
  liuyangNo: string
  stallId: number
  stallNo: string
  stallName: string
  itemWeight: number | string
  createBy: string
  createTime: string
  makeUserId: string
  makeUserName: string
}

/** What somebody sampled at one time. */
export interface Submission {
  recordId: number
  mealType: number
  createTime: string
  createBy: string
  items: SampledDish[]
  pictures: { key: string; itemName: string }[]
  destroyed?: boolean
}

const times: Record<number, [number, number][]> = {
  1: [
    [6, 35],
    [6, 50],
  ],
  2: [
    [10, 48],
    [11, 20],
  ],
  3: [
    [16, 52],
    [17, 15],
  ],
}

/** Meals by their type, which begins at 1. */
export const mealNames = ['早餐', '午餐', '晚餐', '夜宵']

/**
 * Samples are kept for as long as the store has settled. Then they wait for a day until somebody destroys them, if the
 * store doesn't have them counted as destroyed at once.
 */
export function statusOf(world: World, { createTime, destroyed }: Submission) {
  const { sampleTime, autoPinSample } = settingsOf(world)
  const hours = (Date.now() - timeOf(createTime).getTime()) / 3_600_000 - Number(sampleTime || 48)
  if (destroyed || hours >= (autoPinSample ? 0 : 24)) return 3
  return hours < 0 ? 1 : 2
}

/** What the stalls cooked on a day, up to four dishes each. */
const menuOf = (world: World, mealType: number, day: number) =>
  stallsOf(world).flatMap(({ stallId }) =>
    dishesOf(world)
      .filter((dish) => dish.stallId === stallId && dish.foodMeal.split(',').includes(String(mealType)))
      .filter((_, i, all) => (i + day) % all.length < 4)
      .map(({ foodName }) => ({ itemName: foodName, stallId })),
  )

export function stallNames(world: World, id: number) {
  const { stallId, stallNo, stallName } = byId(allStalls(world), 'stallId', id) ?? allStalls(world)[0]
  return { stallId, stallNo, stallName }
}

/** One of a stall's cooks; sometimes the cook wasn't recorded. */
function cookOf(world: World, stallId: number, turn: number) {
  const cooks = byId(allStalls(world), 'stallId', stallId)?.makeUser.split(',') ?? []
  return namedCook(world, turn % 7 ? cooks[turn % cooks.length] : '')
}

export const namedCook = (world: World, makeUserId = '') => ({
  makeUserId,
  makeUserName: byId(staffOf(world), 'staffId', makeUserId)?.staffName ?? '',
})

export const samplesOf = (world: World) =>
  world.store.keep('samples', () => {
    const samplers = workersOf(world).filter((person) => !mayBeAway(person))
    const submissions: Submission[] = []
    let itemId = world.id(9000)
    for (let day = 12; day >= 0; day--)
      // Today's lunch and dinner are left to whoever tries the demo.
      for (const mealType of day ? [1, 2, 3] : [1])
        times[mealType].forEach(([hour, minute], part) => {
          const time = daysAgo(day, hour, minute)
          if (time > new Date()) return
          const createTime = stamp(time)
          const sampler = samplers[(day + mealType) % samplers.length]
          // The first sampler takes the first stall, the second one the others.
          const items = menuOf(world, mealType, day)
            .filter(({ stallId }) => (numberOf(stallId) === 1) === (part === 0))
            .map(({ itemName, stallId }) => ({
              itemId: ++itemId,
              itemName,
              liuyangNo: itemId % 5 ? `LY${itemId}` : '',
              ...stallNames(world, stallId),
              itemWeight: 125 + (itemId % 4) * 5,
              createBy: sampler.staffName,
              createTime,
              ...cookOf(world, stallId, itemId),
            }))
          submissions.push({
            recordId: world.id(700 + submissions.length),
            mealType,
            createTime,
            createBy: sampler.staffName,
            items,
            pictures: day % 5 === 4 ? [] : items.slice(0, 2).map(({ itemName }) => dishPicture(itemName)),
          })
        })
    return submissions
  })

const dishPicture = (itemName: string) => ({ key: `/demo/dish/${itemName}.svg`, itemName })
