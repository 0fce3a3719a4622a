import { money } from '@/services/decimals'
import { alarmEleSet, alarmWaterSet, eleTab, waterTab } from './api'

type Point = number | string | null

/** Where the pages of power and water differ. */
export const power = {
  type: 54 as const,
  name: '用电',
  unit: 'kw·h',
  /** As the charts write it. */
  longUnit: 'kw·h(度)',
  /** Decimals of figures and axes. */
  digits: 2,
  /** A value of a chart, or the gap where there is none. */
  point: (value: Point): Point => money(value) ?? null,
  regions: eleTab,
  saveQuotas: alarmEleSet,
}
export type EnergyKind = Omit<typeof power, 'type'> & { type: 54 | 55 }

export const water: EnergyKind = {
  type: 55,
  name: '用水',
  unit: 'm³',
  longUnit: 'm³(吨)',
  digits: 0,
  point: (value) => value,
  regions: waterTab,
  saveQuotas: alarmWaterSet,
}
