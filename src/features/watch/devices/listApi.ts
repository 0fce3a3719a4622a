import type { Value } from '@/services/codes'
import { uRequest, type PageReply, type PageRequest } from '@/services/http'

type Text = string | null

/** A device's outlet: what it is called, whether it is on, and what hangs on it. */
interface Outlet {
  switchName: string
  /** 1 on. */
  switchStatus: Value
  /** In kWh. */
  powerConsumption?: Value
  /** The device's name; 0 if there is none. */
  bindDevice?: Value | null
}

/** A device that hangs on a gateway; its name is that of the port. */
interface Port {
  dudizDeviceId: string
  deviceName: string
  typeName: string
  /** 1 connected. */
  deviceStatus: Value
}

/** Each kind of devices fills its own part of these. */
export interface Device {
  deviceId: Value
  deviceName: string
  /** 1 online. */
  deviceStatus?: Value
  typeId?: Value
  /** What the device is; of a screen, a code. */
  deviceType?: Value
  deviceTypeName?: string
  typeName?: string
  deviceModel?: Text
  deviceSn?: string
  dudizDeviceId?: string
  updateTime?: Text
  createTime?: Text
  /** Per cent. */
  electricQuantity?: Value | null

  channelMount?: Value
  linkageType?: Value | null
  linkageMode?: Value | null

  sceneName?: Text
  channelCnt?: Value
  linkageTypeName?: string
  showServiceLife?: Value | boolean | null
  /** In hours. */
  serviceLife?: Value
  version?: Text
  /** 1 somebody is signed in. */
  loginStatus?: Value
  nearLoginPerson?: Text
  foodCharacteristic?: Text
  /** Through which a sensor is connected. */
  accessDevice?: Partial<
    Record<'deviceName' | 'deviceSn' | 'deviceTypeName' | 'deviceModel' | 'updateTime', Text>
  > | null
  airSwitchItems?: Outlet[] | null
  depenceDeviceList?: Port[] | null

  /** Of a screen. */
  uuid?: string
  shopSceneName?: string
  userStatus?: string
  dashboardId?: Value
}

export interface DeviceFilter {
  shopId: number
  keyWords?: string
  /** "YYYY.MM.DD" */
  beginTime?: string
  endTime?: string
  deviceType?: Value
  deviceTypeName?: string
}

const pageOf = (path: string) => (query: DeviceFilter & PageRequest) =>
  uRequest.get<PageReply<Device>>(path, query)
export const monitPage = pageOf('/videos/shop/device/page/new')
export const accessPage = pageOf('/videos/shop/access/device/page')
export const iotPage = pageOf('/videos/dudiz/device/page')
export const antiPage = pageOf('/videos/antiepidemic/device/page')
export const devicePage = pageOf('/shop/dashboard/device/page')

export interface DeviceType {
  typeId: Value
  typeName: string
}
export const deviceTypeList = (query: { shopId: number; categoryId: number }) =>
  uRequest.get<DeviceType[] | null>('/shop/scene/device/device/type/list', query)

/** How many of the screens are in use and bound, each as "3/5". */
export const deviceNum = (shopId: number) =>
  uRequest.get<{ useStatus?: Text; bindStatus?: Text } | null>('/shop/dashboard/device/app/device/status', {
    shopId,
  })

/** Lets a screen's dashboard be opened: JSON text with the token in it. */
export const getUuid = (uuId: string) =>
  uRequest.get<string | null>('/shop/dashboard/device/getUUIdToken', { uuId })
