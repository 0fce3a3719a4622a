import {
  gasTrend,
  scatter,
  tempHumiTrend,
  waterEleLine,
  type DeviceDetail,
} from '@/features/watch/devices/api'
import type { DeviceRow } from '@/features/watch/devices/device'
import { deviceKinds, isOfKind } from '@/features/watch/devices/kinds'
import type { DayTrend } from '@/features/watch/devices/reportApi'
import type { Reply } from '@/services/http'

/** What a device has measured or counted today. */
export interface DayCurve {
  title: string
  /** What is measured, as a touch names it. */
  name: string
  unit: string
  /** Said over the chart. */
  unitText?: string
  /** Behind the figures of the axis, if anything is. */
  axisUnit?: string
  /** Counted, not measured: small differences matter. */
  counted?: boolean
  load: () => Promise<Reply<DayTrend | null>>
}

export const warmth = { name: '温度', unit: '℃', unitText: '单位：℃' }

/** Today's curves of each kind; a fridge needs its own number, which only its record has. */
export function curvesOf(card: DeviceRow, device: DeviceDetail | undefined, shopId: number): DayCurve[] {
  const deviceSn = card.deviceId
  if (isOfKind(card, deviceKinds.powerMeter, deviceKinds.waterMeter)) {
    const load = async () => {
      const reply = await waterEleLine(deviceSn)
      const { categories, series } = reply.data ?? {}
      return { ...reply, data: { categories, series: [{ data: series ?? [] }] } }
    }
    return isOfKind(card, deviceKinds.powerMeter)
      ? [{ title: '今日用电趋势', name: '用电量', unit: 'kw·h', unitText: '单位：kw·h', counted: true, load }]
      : [{ title: '今日用水趋势', name: '用水量', unit: 'm³', unitText: '单位：m³', counted: true, load }]
  }
  if (!device) return []
  const measured = { ...warmth, axisUnit: '℃' }
  if (isOfKind(device, deviceKinds.sampleFridge, deviceKinds.smartFridge)) {
    const load = () => scatter({ deviceSn: device.dudizDeviceId ?? deviceSn })
    return [{ ...measured, title: '今日冰箱温度趋势', load }]
  }
  if (isOfKind(device, deviceKinds.gasDetector)) {
    const load = () => gasTrend({ shopId, deviceSn })
    return [{ title: '今日可燃气浓度趋势', name: '浓度', unit: '%', axisUnit: '%', load }]
  }
  const temperature = {
    ...measured,
    title: '今日温度趋势',
    load: () => tempHumiTrend({ deviceSn, type: 2 }),
  }
  if (isOfKind(device, deviceKinds.thermometer)) return [temperature]
  if (!isOfKind(device, deviceKinds.climateSensor)) return []
  const load = () => tempHumiTrend({ deviceSn, type: 1 })
  return [
    temperature,
    { title: '今日湿度趋势', name: '湿度', unit: '%', unitText: '单位：RH', axisUnit: '%RH', load },
  ]
}
