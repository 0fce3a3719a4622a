import { aboutShop } from '@/features/store/shops/api'
import { deviceKinds, isOfKind } from '@/features/watch/devices/kinds'
import { isOneOf } from '@/services/codes'

/** A scene space with what its devices are and do. */
export interface SceneOverview {
  sceneName: string
  typeName?: string
  deviceType?: number | string
  typeId?: number | string
  deviceCount?: number | string
  deviceTypeCount?: number | string
  alarmTotal?: number | string
  eventTypeCount?: number | string
  /** Per cent. */
  deviceUnOnlineRate?: number | string
  deviceAlarmRate?: number | string
}
export const spaceStatictics = aboutShop<SceneOverview[]>('/shop/scene/device/scene/overview/app')

/** Some devices report no alarms, some have no battery. */
export const hasAlarms = (scene: SceneOverview) =>
  !isOfKind(scene, deviceKinds.goodsTerminal, deviceKinds.guestCamera)
export const hasBattery = (scene: SceneOverview) =>
  !isOfKind(
    scene,
    deviceKinds.gasDetector,
    deviceKinds.sampleFridge,
    deviceKinds.sampleTerminal,
    deviceKinds.goodsTerminal,
    deviceKinds.guestCamera,
  ) && !isOneOf(scene.typeId, 41, 42)
