import type { Value } from '@/services/codes'
import { storageItem } from '@/services/storage'
import type { ReadingKind, Trend } from './api'

/** The two kinds of readings, with their units and the colours of their curves. */
export const units: Record<ReadingKind, string> = { 温度: '℃', 湿度: '%' }

/** A value with its unit; "--" where a device has none, which it may say with a dash. */
export const reading = (value: Value | null | undefined, unit: string) =>
  value === undefined || value === null || value === '' || value === '-' ? '--' : `${value}${unit}`

/** The device that a store's page hands to the page that watches it. */
export interface WatchedDevice {
  shopId: number | string
  shopName: string
  deviceSn: string
  channelNo: number | string
}
export const watchedDevice = storageItem<WatchedDevice>('humitureWatchParams')

/** A trend's series, each with the unit of what it measures. */
export const withUnits = (series: Trend['series']) =>
  (series ?? []).map((part) => ({ ...part, unit: part.name === '温度' ? '℃' : '%' }))
