import type { World } from '../api.ts'
import { dishesOf } from './dishes.ts'
import { settingsOf } from './shops.ts'
import { nameOf, staffOf } from './staff.ts'

export const stallNatures = [
  { stallNatureId: 1, stallNatureName: '大众快餐' },
  { stallNatureId: 2, stallNatureName: '面点小吃' },
  { stallNatureId: 3, stallNatureName: '民族风味' },
]
/** The store's profile says how many numbers there are. */
export const stallNumbersOf = (world: World) =>
  Array.from({ length: settingsOf(world).stallNum }, (_, i) => String(i + 1))

export interface Stall {
  stallId: number
  shopId: number
  stallName: string
  stallNo: string
  /** The id of its nature. */
  stallNature: number
  /** 1 open, 0 closed. */
  stallStatus: number
  /** Staff ids of its cooks, joined by commas. */
  makeUser: string
  /** "2": it was deleted. Records that name it still show it. */
  delFlag?: string
}

/** The store's stalls. The staff register tells who picks goods for each. */
export const stallsOf = (world: World) => allStalls(world).filter(({ delFlag }) => delFlag !== '2')

/** The same, deleted stalls included; new ones are added here. */
export const allStalls = (world: World) =>
  world.store.keep('stalls', (): Stall[] =>
    [
      { stallName: '大众餐档口', stallNo: '1', stallNature: 1, makeUser: '504,506,510' },
      { stallName: '面点档口', stallNo: '2', stallNature: 2, makeUser: '508,513' },
      { stallName: '清真风味档口', stallNo: '10', stallNature: 3, makeUser: '512,516' },
      { stallName: '轻食档口', stallNo: '11', stallNature: 1, makeUser: '' },
      { stallName: '水果捞档口', stallNo: '12', stallNature: 2, stallStatus: 0, makeUser: '' },
    ].map(({ makeUser, ...stall }, i) => ({
      stallId: world.id(i + 1),
      shopId: world.shopId,
      stallStatus: 1,
      ...stall,
      makeUser:
        makeUser &&
        makeUser
          .split(',')
          .map((id) => world.id(Number(id)))
          .join(','),
    })),
  )

/** A stall's record with the names of its people and the number of its dishes. */
export function describeStall(world: World, stall: Stall) {
  const staff = staffOf(world)
  const cooks = stall.makeUser.split(',').map((id) => staff.find(({ staffId }) => String(staffId) === id))
  const picker = staff.find(({ stallId }) => stallId === stall.stallId)
  return {
    ...stall,
    stallNatureName: stallNatures.find(({ stallNatureId }) => stallNatureId === stall.stallNature)
      ?.stallNatureName,
    makeUserName: cooks.flatMap((cook) => cook?.staffName ?? []).join('、'),
    pickingUser: picker?.staffId,
    pickingUserName: picker?.staffName,
    foodCnt: dishesOf(world).filter(({ stallId }) => stallId === stall.stallId).length,
  }
}

/** The dishes of which samples can be kept: those of open stalls. */
export function dishesToSample(world: World) {
  const open = new Set(stallsOf(world).flatMap(({ stallId, stallStatus }) => (stallStatus ? stallId : [])))
  return dishesOf(world).filter(({ foodStatus, stallId }) => foodStatus && open.has(stallId))
}

/** The stall for which the signed-in stall picker picks goods. */
export const ownStall = (world: World) => {
  const picker = staffOf(world).find(({ staffName }) => staffName === nameOf(world, world.account.nickName))
  return stallsOf(world).find(({ stallId }) => stallId === picker?.stallId)
}
