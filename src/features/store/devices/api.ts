import { pathTo, uRequest, type Id } from '@/services/http'

type Figure = number | string | null

/** Whether a store has a device of one of the given types. */
export const hasDevice = (shopId: Id, deviceType: string | number) =>
  uRequest.get<boolean | null>('/common/bind/temp/humi/devices', { shopId, deviceType })

/** The devices that screen people at a store's entrance; the rate of those online comes as "98%". */
export const antiepidemicShopDeviceInfo = (shopId: Id) =>
  uRequest.get<{ total?: Figure; rate?: string | null; unOnline?: Figure } | null>(
    pathTo`/videos/antiepidemic/device/app/shop/antiepidemic/device/info?shopId=${shopId}`,
  )
