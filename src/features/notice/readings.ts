import { parseJson } from '@/services/json'
import type { AlarmDetail } from './api'

/** A temperature measured during an alarm. */
export interface Reading {
  temp: number
  time: string
}

/** The temperatures of an alarm: a series, else a single one, else none. */
export function readingsOf({ alarmTemps, temperature, createTime = '' }: AlarmDetail): Reading[] {
  if (alarmTemps) return parseJson<Reading[]>(alarmTemps, [])
  return (temperature ?? '') === '' ? [] : [{ temp: Number(temperature), time: createTime }]
}
