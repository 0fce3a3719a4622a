import { aboutShop } from '@/features/store/shops/api'
import { isSame } from '@/services/codes'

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

export const isOfType = ({ deviceType }: SceneOverview, ...types: number[]) =>
  types.some((type) => isSame(type, deviceType))

/** Some devices report no alarms, some have no battery. */
export const hasAlarms = (scene: SceneOverview) => !isOfType(scene, 63, 15)
export const hasBattery = (scene: SceneOverview) =>
  !isOfType(scene, 33, 34, 42, 63, 15) && !isSame(scene.typeId, 41) && !isSame(scene.typeId, 42)
