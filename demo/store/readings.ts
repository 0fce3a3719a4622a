import { daysAgo } from '../days.ts'
import type { Device } from './rooms.ts'

/** How warm and how humid it is around a device, and by how much that changes in a day. */
interface Climate {
  temperature: [mean: number, swing: number]
  humidity: [mean: number, swing: number]
}
const climates: [part: string, Climate][] = [
  ['冷冻', { temperature: [-18.5, 1.2], humidity: [46, 4] }],
  ['冷藏', { temperature: [3.8, 1.1], humidity: [62, 6] }],
  ['冰箱', { temperature: [4.6, 0.9], humidity: [60, 5] }],
  ['热厨间温湿度', { temperature: [28, 4], humidity: [58, 9] }],
  ['热厨', { temperature: [46, 21], humidity: [58, 9] }],
  ['灶台', { temperature: [58, 26], humidity: [58, 9] }],
]
const indoors: Climate = { temperature: [23.4, 2.8], humidity: [56, 9] }

const climateOf = ({ deviceName }: Device) =>
  climates.find(([part]) => deviceName.includes(part))?.[1] ?? indoors

/** It is warmest in the afternoon; each device has its own small ups and downs. */
function wave({ deviceId }: Device, time: Date) {
  const hour = time.getHours() + time.getMinutes() / 60
  const own = Number(deviceId.match(/\d+$/)?.[0]) + time.getDate()
  return 0.75 * Math.sin(((hour - 9) / 12) * Math.PI) + 0.25 * Math.sin(own + hour * 1.7)
}
const round = (value: number) => Math.round(value * 10) / 10

/** What a sensor measures at a time. */
export function measure(device: Device, time = new Date()) {
  const { temperature, humidity } = climateOf(device)
  const now = wave(device, time)
  return {
    temperature: round(temperature[0] + temperature[1] * now),
    humidity: round(humidity[0] - humidity[1] * now),
    /** Combustible gas in percent: a trace at most. */
    gas: Math.max(0, round(now * 1.4 - 0.8)),
  }
}
export type Measured = keyof ReturnType<typeof measure>

/** The settings by which the back end judges a device: its limits lie just beyond a calm day. */
export function rulesOf(device: Device) {
  const { temperature, humidity } = climateOf(device)
  const [warm, humid] = [temperature, humidity].map(([mean, swing]) => [
    mean + swing * 1.6,
    mean - swing * 1.6,
  ])
  const limit = (value: number, label: string, event: string, eventGrade: number, radio = 1) => ({
    ...{ value: String(Math.round(value)), label, event, eventGrade, radio },
  })
  const lasting = (duration: number, event: string, eventGrade: number) => ({
    ...{ duration, event, eventGrade, radio: 1 },
  })
  const rules: Record<number, object[]> = {
    16: [{ event: '陌生人报警', eventGrade: 1, radio: 1 }],
    25: [lasting(5, '门磁移开', 3)],
    30: [lasting(10, '挡鼠板未归位', 3)],
    32: [lasting(1, '地面积水', 2)],
    34: [lasting(5, '冰箱温度过高', 2)],
    38: [lasting(5, '冰箱温度过高', 2), lasting(3, '冰箱门超时未关', 2)],
    48: [{ event: '离人报警', eventGrade: 1, radio: 1 }],
    64: [{ event: '人员遗留风险', eventGrade: 1, radio: 1 }],
    65: [lasting(10, '冷库门未关闭', 1)],
  }
  return {
    tempHumiRules: [29, 56].includes(device.deviceType)
      ? [
          limit(warm[0], '温度上限', '温度过高', 1),
          limit(warm[1], '温度下限', '温度过低', 2),
          limit(humid[0], '湿度上限', '湿度过高', 2),
          limit(humid[1], '湿度下限', '湿度过低', 3, 0),
        ]
      : [],
    concentrationRules:
      device.deviceType === 33
        ? [
            { eventLabel: '高报', type: 'high', low: 20, event: '可燃气浓度高报', eventGrade: 1 },
            { eventLabel: '低报', type: 'low', low: 5, high: 20, event: '可燃气浓度低报', eventGrade: 2 },
          ]
        : [],
    rules: rules[device.deviceType] ?? [],
    commonConfig: { electric: 20, tempHigh: 8 },
  }
}

const two = (value: number) => String(value).padStart(2, '0')

/** A day's readings up to now, one for each step of so many minutes. */
export function trendOf(device: Device, what: Measured, from = daysAgo(0), to = new Date(), step = 60) {
  const times: Date[] = []
  for (let time = from.getTime(); time < to.getTime() && time <= Date.now(); time += step * 60_000)
    times.push(new Date(time))
  return {
    categories: times.map((time) => `${two(time.getHours())}:${two(time.getMinutes())}`),
    series: [{ data: times.map((time) => measure(device, time)[what]) }],
  }
}

/** The highest, the lowest and the mean reading of a day. */
export function dayOfReadings(device: Device, what: Measured, daysBack: number) {
  const values = Array.from({ length: 24 }, (_, hour) => measure(device, daysAgo(daysBack, hour))[what])
  const sum = values.reduce((total, value) => total + value, 0)
  return { high: Math.max(...values), low: Math.min(...values), avg: round(sum / values.length) }
}

/** What a meter has counted in an hour: much while there is cooking, little at night. */
export const consumed = (device: Device, time: Date) => {
  const hour = time.getHours()
  const busy = hour >= 6 && hour < 20 ? 1 : 0.12
  return (device.deviceType === 54 ? 14 : 1.9) * busy * (1 + 0.2 * wave(device, time))
}
export const consumedOn = (device: Device, daysBack: number) => {
  const hours = daysBack ? 24 : new Date().getHours() + 1
  const values = Array.from({ length: hours }, (_, hour) => round(consumed(device, daysAgo(daysBack, hour))))
  return { values, total: round(values.reduce((sum, value) => sum + value, 0)) }
}
