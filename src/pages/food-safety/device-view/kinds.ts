/*
 * Describes the five kinds of devices as tabs: each has a title, an icon, the request that loads
 * its page, a category and a function that turns a device into labelled facts. The facts start
 * from `common` where they can, and each kind adds its own before or after. A tab's key in
 * `deviceTabs` is also its `KindName`, so a kind added there widens the type as well.
 */
import type { Component } from 'vue'
import IconSensor from '~icons/tabler/broadcast'
import IconCamera from '~icons/tabler/device-cctv'
import IconScreen from '~icons/tabler/device-tv'
import IconDoor from '~icons/tabler/door'
import IconGuests from '~icons/tabler/users-group'
import { deviceKinds } from '@/features/watch/devices/kinds'
import {
  accessPage,
  antiPage,
  devicePage,
  iotPage,
  monitPage,
  type Device,
} from '@/features/watch/devices/listApi'
import { isSame } from '@/services/codes'

interface Fact {
  label: string
  value?: string | number | null
}

interface Kind {
  title: string
  icon: Component
  /**
   * The other kinds' requests have to fit the signature of `monitPage`, so that the tabs can be
   * loaded alike.
   */
  load: typeof monitPage
  /** What its types are listed under. */
  categoryId: number
  facts: (device: Device) => Fact[]
}

const AIR_SWITCH = '智能空开网关'
const SCENE_SCREEN = 58

/**
 * One table for two fields: `linkageMode` uses only the first three names, `linkageType` may use
 * all five.
 */
const linkages: Record<string, string | undefined> = {
  1: '监管',
  2: '断气',
  3: '断电',
  4: '客流检测',
  5: '密度检测',
}

/**
 * Compared by `isSame`, because the type may come as the text '58'.
 */
export const belongsToScene = ({ deviceType }: Device) => isSame(deviceType, SCENE_SCREEN)

/**
 * Only a stove camera's type is extended: with mode '3' AI摄像头 becomes AI摄像头-断电, without a mode
 * AI摄像头-.
 */
function typeOf({ typeId, deviceType, linkageMode }: Device) {
  if (!isSame(typeId, deviceKinds.stoveCamera)) return deviceType
  // Mode 4 is left out here although the table has a name for it. A missing mode gives NaN, which
  // fails the comparison, and null finds no name.
  const mode = Number(linkageMode) <= 3 ? linkages[linkageMode!] : undefined
  return `${deviceType ?? ''}-${mode ?? ''}`
}

/**
 * The serial number is passed in because kinds keep it in different fields: `deviceSn`,
 * `dudizDeviceId` or `uuid`.
 */
const common = (serial: Fact['value'], type: Fact['value'], model: Fact['value']) => [
  { label: '设备序列号', value: serial },
  { label: '设备类型', value: type },
  { label: '设备型号', value: model },
]

const cameras: Kind = {
  title: '监控设备',
  icon: IconCamera,
  load: monitPage,
  categoryId: 1,
  facts(device) {
    const { deviceSn, deviceModel, deviceType, channelMount, linkageType } = device
    const facts: Fact[] = [
      ...common(deviceSn, typeOf(device), deviceModel),
      { label: '路数', value: channelMount },
    ]
    // `Number` turns away 0, null and a missing linkage, so the fact is left out rather than shown
    // empty. With linkage 5 a 客流摄像机 reads 密度检测.
    if (Number(linkageType) && ['动火热成像摄像机', '客流摄像机'].includes(String(deviceType)))
      facts.push({ label: '联动模式', value: linkages[linkageType!] })
    return facts
  },
}

const doors: Kind = {
  title: '门禁设备',
  icon: IconDoor,
  load: accessPage,
  categoryId: 3,
  facts: (device) => common(device.deviceSn, typeOf(device), device.deviceModel),
}

const sensors: Kind = {
  title: '物联传感',
  icon: IconSensor,
  load: iotPage,
  categoryId: 2,
  facts(device) {
    const facts: Fact[] = [
      { label: '场景空间', value: device.sceneName || '--' },
      ...common(device.dudizDeviceId, typeOf(device), device.deviceModel),
    ]
    // These two facts exist for air switches alone, and come before the update time, which stays
    // last.
    if (device.deviceType === AIR_SWITCH)
      facts.push(
        { label: '通电开关', value: device.channelCnt },
        { label: '绑定类型', value: device.linkageTypeName },
      )
    // An empty text counts as missing too, so a sensor that hasn't been updated shows when it was
    // created.
    return [...facts, { label: '更新时间', value: device.updateTime || device.createTime }]
  },
}

const entrances: Kind = {
  title: '客流防疫',
  icon: IconGuests,
  load: antiPage,
  categoryId: 4,
  // Takes the type's name as it is, without the linkage that `typeOf` may add.
  facts: ({ deviceSn, deviceTypeName, deviceModel }) => common(deviceSn, deviceTypeName, deviceModel),
}

const screens: Kind = {
  title: '显示设备',
  icon: IconScreen,
  load: devicePage,
  categoryId: 5,
  facts(device) {
    const facts: Fact[] = common(device.uuid, device.typeName, device.deviceModel)
    // The scene is told even when its name is missing; other screens don't have the line at all.
    return belongsToScene(device) ? [...facts, { label: '所属场景', value: device.shopSceneName }] : facts
  },
}

export const deviceTabs = { cameras, doors, sensors, entrances, screens }
export type KindName = keyof typeof deviceTabs
