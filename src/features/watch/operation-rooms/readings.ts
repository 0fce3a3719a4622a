import { isSame, isSet } from '@/services/codes'
import { parseJson } from '@/services/json'
import type { Flag, OperationRoom, RoomReadings, RoomReport } from './api'

export const roomTypes = [
  { value: 1, text: '主食仓库' },
  { value: 2, text: '副食仓库' },
  { value: 4, text: '留样区' },
  { value: 3, text: '烹饪区' },
]

/** What a room of each type reports, in the order of the pages. */
const readingsByType: Record<string, (keyof RoomReadings)[] | undefined> = {
  1: ['temp', 'humity', 'rat', 'moistureProof'],
  2: ['temp', 'humity', 'rat'],
  3: ['gas'],
  4: ['liuyangTemp'],
}
export const readingsOf = (type: unknown) => readingsByType[String(type)] ?? []

type Thresholds = Partial<
  Record<
    'tempLow' | 'tempHigh' | 'humiLow' | 'humiHigh' | 'liuyangTempLow' | 'liuyangTempHigh' | 'gas',
    number | string
  >
>

/** What counts as normal when somebody reports. */
export const normal: Thresholds = {
  tempLow: 0,
  tempHigh: 20,
  humiLow: 0,
  humiHigh: 80,
  liuyangTempLow: 0,
  liuyangTempHigh: 20,
  gas: 0,
}

export const isRead = (value: unknown) => value !== undefined && value !== null && value !== ''

/** Whether a reading isn't normal; a missing bound makes none abnormal. */
export function isOutOfBounds(name: keyof RoomReadings, readings: RoomReadings, bounds: Thresholds = normal) {
  const value = readings[name]
  if (!isRead(value)) return false
  if (name === 'rat') return isSame(value, 1)
  if (name === 'moistureProof') return !isSame(value, 0)
  const [low, high] = {
    temp: [bounds.tempLow, bounds.tempHigh],
    humity: [bounds.humiLow, bounds.humiHigh],
    liuyangTemp: [bounds.liuyangTempLow, bounds.liuyangTempHigh],
    gas: [undefined, bounds.gas],
  }[name]
  return (isRead(low) && Number(value) < Number(low)) || (isRead(high) && Number(value) > Number(high))
}

/** To a whole number, halves away from zero. */
export const whole = (value: unknown) => Math.sign(Number(value)) * Math.round(Math.abs(Number(value)))

const board = (value: unknown) => (isSame(value as string, 1) ? '移开' : '闭合')

/** A reading as a page shows it; what the room doesn't have isn't shown. */
interface ShownReading {
  label: string
  value: string
  serious: boolean
}

/** The latest readings of a room. The back end says which of them aren't normal. */
export function latestOf(room: OperationRoom): ShownReading[] {
  const shown: Record<keyof RoomReadings, [label: string, value: string, serious: Flag]> = {
    temp: ['温度监管', `${whole(room.temp)}℃`, room.tempAlarm],
    humity: ['湿度监管', `${whole(room.humity)}%RH`, room.humityAlarm],
    moistureProof: [
      '食材摆放',
      isOutOfBounds('moistureProof', room) ? '异常' : '正常',
      isOutOfBounds('moistureProof', room),
    ],
    rat: ['防鼠监管', board(room.rat), isOutOfBounds('rat', room)],
    liuyangTemp: ['冰箱温度', `${whole(room.liuyangTemp)}℃`, room.liuyangTempAlarm],
    gas: ['燃气浓度', `${whole(room.gas)}%`, room.gasAlarm],
  }
  const names = readingsOf(room.operationRoomTypeId)
  return (Object.keys(shown) as (keyof RoomReadings)[])
    .filter((name) => names.includes(name) && isRead(room[name]))
    .map((name) => {
      const [label, value, serious] = shown[name]
      return { label, value, serious: isSet(serious) }
    })
}

/** A report's readings under the names that rooms give them. */
const readingsIn = ({ temperature, humidity, liuyangTemper, rat, moistureProof, gas }: RoomReport) =>
  ({
    temp: temperature,
    humity: humidity,
    liuyangTemp: liuyangTemper,
    rat,
    moistureProof,
    gas,
  }) as RoomReadings

/** A report in a line, for the log of a day. */
export function sayReport(report: RoomReport) {
  const readings = readingsIn(report)
  const amount = (name: keyof RoomReadings, unit: string) =>
    isRead(readings[name]) ? `${readings[name]}${unit}` : '-'
  const said: Record<keyof RoomReadings, string> = {
    temp: `温度：${amount('temp', '℃')}`,
    rat: `挡鼠板：${board(readings.rat)}`,
    humity: `湿度：${amount('humity', '%rh')}`,
    moistureProof: `食材摆放：${isSame(readings.moistureProof, 1) ? '异常' : '正常'}`,
    liuyangTemp: `冰箱温度：${amount('liuyangTemp', '℃')}`,
    gas: `燃气浓度：${amount('gas', '%')}`,
  }
  const names = readingsOf(report.operationRoomTypeId)
  return (Object.keys(said) as (keyof RoomReadings)[])
    .filter((name) => names.includes(name))
    .map((name) => said[name])
    .join('  ')
}

/** A report in detail, judged by what was normal when it was made. */
export function detailsOf(report: RoomReport): ShownReading[] {
  const readings = readingsIn(report)
  const bounds = parseJson<Thresholds>(report.operationRoomConfig, {})
  const shown: Record<keyof RoomReadings, [label: string, value: string]> = {
    temp: ['温度监管', `${readings.temp}℃`],
    humity: ['湿度监管', `${readings.humity}%RH`],
    moistureProof: ['防潮监管', isOutOfBounds('moistureProof', readings) ? '已靠墙' : '未靠墙'],
    rat: ['防鼠监管', board(readings.rat)],
    liuyangTemp: ['留样冰箱温度', `${readings.liuyangTemp}℃`],
    gas: ['燃气浓度', `${readings.gas}%`],
  }
  const names = readingsOf(report.operationRoomTypeId)
  return (Object.keys(shown) as (keyof RoomReadings)[])
    .filter((name) => names.includes(name) && isRead(readings[name]))
    .map((name) => ({
      label: shown[name][0],
      value: shown[name][1],
      serious: isOutOfBounds(name, readings, bounds),
    }))
}
