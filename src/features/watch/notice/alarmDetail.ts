import { parseJson } from '@/services/json'
import type { AlarmDetail } from './api'

/** A temperature measured during an alarm. */
export interface AlarmTemperature {
  temp: number
  time: string
}

/** The temperatures of an alarm: a series, else a single one, else none. */
export function readingsOf({ alarmTemps, temperature, createTime = '' }: AlarmDetail): AlarmTemperature[] {
  if (alarmTemps) return parseJson<AlarmTemperature[]>(alarmTemps, [])
  return (temperature ?? '') === '' ? [] : [{ temp: Number(temperature), time: createTime }]
}

/** The colour of what an alarm has detected; the first word that fits wins. */
const colours: [fits: (event: string) => boolean, colour: string][] = [
  [(event) => event === '温度过低', '#33A0A4'],
  [(event) => event === '温度过高', '#EF421E'],
  [(event) => event === '湿度过低', '#95E2DA'],
  [(event) => event === '湿度过高', '#762EB7'],
  [(event) => event.includes('帽子'), '#1890FF'],
  [(event) => event.includes('口罩'), '#B292FF'],
  [(event) => event.includes('工服'), '#FFC95E'],
  [(event) => event.includes('垃圾桶'), '#FF8040'],
  [(event) => event === '玩手机', '#42CC8B'],
  [(event) => event === '有害生物', '#FE5A5A'],
]

export const eventColour = (event = '') => colours.find(([fits]) => fits(event))?.[1]
