import type { World } from '../api.ts'
import { chance } from '../chance.ts'
import { daysAgo, stamp } from '../days.ts'

export const roomTypes: Record<number, string | undefined> = {
  1: '主食仓库',
  2: '副食仓库',
  3: '烹饪区',
  4: '留样区',
}

/** The readings that somebody reports from a room; each type of room has its own. */
export interface Readings {
  temp?: number | string
  humity?: number | string
  /** 1: the board that keeps rats out has been moved away. */
  rat?: number
  /** 1: food stands on the floor or at the wall. */
  moistureProof?: number
  liuyangTemp?: number | string
  gas?: number | string
}

export interface OperationRoom {
  operationRoomId: number
  operationRoomName: string
  operationRoomTypeId: number
  /** The smart scene that it belongs to. */
  sceneSpaceId?: number | string
}

export interface RoomReport {
  recordId: number
  operationRoomId: number
  operationRoomName: string
  operationRoomTypeId: number
  createTime: string
  readings: Readings
  /** Object keys, joined by commas. */
  picture: string
}

/** What counts as normal. */
export const thresholds = {
  tempLow: 0,
  tempHigh: 20,
  humiLow: 0,
  humiHigh: 80,
  liuyangTempLow: 0,
  liuyangTempHigh: 20,
  gas: 0,
}

const isSet = (value: unknown) => value !== undefined && value !== null && value !== ''
const outside = (value: unknown, low: number, high: number) =>
  isSet(value) && (Number(value) < low || Number(value) > high)

/** Which of the readings aren't normal. */
export const abnormal = ({ temp, humity, rat, moistureProof, liuyangTemp, gas }: Readings) => ({
  temp: outside(temp, thresholds.tempLow, thresholds.tempHigh),
  humity: outside(humity, thresholds.humiLow, thresholds.humiHigh),
  liuyangTemp: outside(liuyangTemp, thresholds.liuyangTempLow, thresholds.liuyangTempHigh),
  gas: outside(gas, 0, thresholds.gas),
  rat: Number(rat) === 1,
  moistureProof: Number(moistureProof) === 1,
})
export const isNormal = (readings: Readings) => !Object.values(abnormal(readings)).includes(true)

export const operationRoomsOf = (world: World) =>
  world.store.keep('operation rooms', (): OperationRoom[] =>
    [
      { operationRoomName: '米面粮油库', operationRoomTypeId: 1, sceneSpaceId: world.id(38) },
      { operationRoomName: '调料副食库', operationRoomTypeId: 2 },
      { operationRoomName: '热厨间', operationRoomTypeId: 3, sceneSpaceId: world.id(32) },
      { operationRoomName: '二楼留样间（靠近员工通道）', operationRoomTypeId: 4 },
      // Nobody has reported on it yet.
      { operationRoomName: '新冷库前室', operationRoomTypeId: 2 },
    ].map((room, i) => ({ operationRoomId: world.id(801 + i), ...room })),
  )

/** The readings of a day, now and then an abnormal one. */
function readingsOn(world: World, type: number, days: number): Readings {
  const some = (from: number, to: number, of: number) =>
    Math.round(from + (to - from) * chance(world.shopId, type, days, of))
  const odd = (of: number) => Number(chance(world.shopId, type, days, of) > 0.85)
  const store = { temp: some(140, 220, 1) / 10, humity: some(48, 84, 2), rat: odd(3) }
  if (type === 1) return { ...store, moistureProof: odd(4) }
  if (type === 2) return store
  return type === 3 ? { gas: odd(5) * 2 } : { liuyangTemp: some(2, 6, 6) }
}

/** The reports, the latest first. */
export const roomReportsOf = (world: World) =>
  world.store.keep('room reports', () =>
    Array.from({ length: 9 }, (_, i) => i + 1).flatMap((days) =>
      operationRoomsOf(world)
        .slice(0, 4)
        .map((room, i): RoomReport => ({
          ...room,
          recordId: world.id(85_000 - days * 10 - i),
          createTime: stamp(daysAgo(days, 16 - i * 2, 12 + i)),
          readings: readingsOn(world, room.operationRoomTypeId, days),
          picture: days % 4 === 1 ? `/demo/room/${room.operationRoomName}.svg,/demo/room/温湿度计.svg` : '',
        })),
    ),
  )
