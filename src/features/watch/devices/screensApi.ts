import { pathTo, uRequest, type Id } from '@/services/http'

/** A screen that shows a dashboard to the store's guests. */
export interface Screen {
  uuid: string
  deviceName: string
  deviceSn?: string
  /** Of the screen's software. */
  appVersion?: string
  /** Nothing or 0 while no dashboard is bound. */
  dashboardId?: Id
  dashboardName?: string
  /** The running slogan. */
  propaganda?: string
  /** The whole address of the dashboard's picture. */
  backgroundUrl?: string
}

export const isBound = ({ dashboardId }: Screen) => !!Number(dashboardId)

export const getDeviceList = (shopId: number) =>
  uRequest.get<Screen[] | null>(pathTo`/shop/dashboard/device/list?shopId=${shopId}`)

export const editDp = (screen: Screen) => uRequest.get('/shop/dashboard/device/update', screen)
