import type { Value } from '@/services/codes'
import { isAbnormal, isOnline, readingOf, type DeviceRow, type Limits } from './device'
import type { Flow, Region } from './deviceRows'

/** One thing that a device tells, as cards and pages draw it. */
export interface Reading {
  label: string
  value: string
  unit?: string
  icon: keyof typeof import('./readingIcons').icons
  /** Something is wrong, asks for attention, or isn't known. */
  tone?: 'serious' | 'warning' | 'quiet'
}

type Device = Pick<DeviceRow, 'deviceStatus'>
type Named = Pick<Reading, 'label' | 'icon'>

/** A value that only an online device has. */
export const told = (
  device: Device,
  value: Value | null | undefined,
  named: Named,
  unit?: string,
): Reading =>
  isOnline(device) && value !== undefined && value !== null && value !== ''
    ? { ...named, value: String(value), unit }
    : { ...named, value: '--', tone: 'quiet' }

/** What a sensor measures, red outside its limits. */
function measured(
  device: Device,
  value: Value | null | undefined,
  limits: Limits,
  named: Named,
  unit: string,
): Reading {
  const reading = readingOf(value)
  return {
    ...told(device, reading, named, unit),
    ...(isAbnormal(device, reading, limits) && { tone: 'serious' }),
  }
}
export const temperature = (device: Device, value: Value | null | undefined, limits: Limits = {}) =>
  measured(device, value, limits, { label: '当前温度', icon: 'temperature' }, '℃')
export const humidity = (device: Device, value: Value | null | undefined, limits: Limits = {}) =>
  measured(device, value, limits, { label: '当前湿度', icon: 'humidity' }, '%RH')
export const gas = (
  device: Device,
  value: Value | null | undefined,
  limits: Limits,
  label: string,
): Reading => {
  const known = told(device, value, { label, icon: 'gas' }, '%')
  return isAbnormal(device, readingOf(value), limits) ? { ...known, tone: 'serious' } : known
}

/** Today's alarms, amber above zero. */
export function alarmsToday(device: Device, count?: Value | null): Reading {
  const known = told(device, Number(count) || 0, { label: '今日报警', icon: 'alarm' })
  return isOnline(device) && Number(count) ? { ...known, tone: 'warning' } : known
}

/** Who passed a camera today. */
export const guests = (flow?: Flow | null): Reading[] => [
  { label: '进入人次', value: String(flow?.enterNum ?? '--'), icon: 'person' },
  { label: '离开人次', value: String(flow?.leaveNum ?? '--'), icon: 'person' },
  { label: '经过人次', value: String(flow?.passNum ?? '--'), icon: 'person' },
]
/** Who stands in each region that a camera watches. */
export const peopleIn = (regions?: Region[] | null) =>
  (regions ?? []).map(({ regionName, regionPeopleNumber }): Reading => ({
    label: regionName,
    value: String(regionPeopleNumber ?? '--'),
    icon: 'person',
  }))

const periods = { year: '年', month: '月', day: '日' }
/** What a meter has counted. */
export const used = (
  device: Device,
  use: Partial<Record<keyof typeof periods, Value | null>> | null | undefined,
  kind: 'power' | 'water',
) =>
  Object.entries(periods).map(([period, name]) =>
    told(
      device,
      use?.[period as keyof typeof periods],
      { label: `${name}用${kind === 'power' ? '电' : '水'}量`, icon: kind },
      kind === 'power' ? 'kw·h' : 'm³',
    ),
  )
