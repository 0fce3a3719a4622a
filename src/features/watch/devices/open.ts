import type { Id } from '@/services/http'
import { openPage } from '@/services/navigation'
import type { DeviceRow } from './device'
import type { StatusRow } from './deviceRows'
import { deviceKinds } from './kinds'

/** Which card the page of a device was opened from. */
export const cardKinds = { sensor: 1, state: 2, switch: 3 }

/** What the page of a device and its alarm history are opened with. */
export interface DeviceParams {
  device: DeviceRow & { sceneName?: string; shopSceneName?: string }
  type: number
  /** The id of its room. */
  sceneTypeId: Id
}
export const openDevice = (params: DeviceParams) =>
  openPage('/pages/wisdom/wisdom-space/detail/index', { params: JSON.stringify(params) })

/** What the page of a lamp, a camera or a terminal is opened with: its card's row, and the room. */
export type OwnPageParams = Partial<StatusRow & { shopSceneId: Id }>

const ownPages = {
  [deviceKinds.guestCamera]: '/pages/wisdom/wisdom-space/camera-detail/index',
  [deviceKinds.lamp]: '/pages/wisdom/wisdom-space/wireless-switch/index',
  [deviceKinds.goodsTerminal]: '/pages/wisdom/wisdom-space/device-detail/tracing/index',
} as const
/** Opens the page that only this kind of devices has, and tells whether there is one. */
export function openOwnPage(device: DeviceRow, shopSceneId: Id) {
  const page = (ownPages as Partial<typeof ownPages>)[Number(device.deviceType) as keyof typeof ownPages]
  return page && openPage(page, { params: JSON.stringify({ ...device, shopSceneId }) })
}
