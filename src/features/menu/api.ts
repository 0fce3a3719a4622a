import { uRequest } from '@/services/http'

/** An application that the back end grants the user. */
export interface MenuEntry {
  menuId: number | string
  /** The address that it opens. */
  component?: string
  meta?: { title?: string; menuImg?: string }
}

export interface MenuGroup {
  menuId: number | string
  path?: string
  hidden?: boolean | number | string
  meta?: { title?: string }
  children?: MenuEntry[] | null
}

export const getMenus = () => uRequest.get<MenuGroup[] | null>('/system/user/get/application/routers')

/** Whether a store has a device of one of the given types. */
export const hasDevice = (shopId: number, deviceType: string | number) =>
  uRequest.get<boolean | null>('/common/bind/temp/humi/devices', { shopId, deviceType })

/** How many devices a store has that screen people at its entrance. */
export const antiepidemicShopDeviceInfo = (shopId: number) =>
  uRequest.get<{ total?: number } | null>(
    `/videos/antiepidemic/device/app/shop/antiepidemic/device/info?shopId=${shopId}`,
  )
