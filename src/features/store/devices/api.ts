import type { Value } from '@/services/codes'
import { pathTo, uRequest, type Id } from '@/services/http'

/** Whether a store has a device of one of the given types. */
export const hasDevice = (shopId: Id, deviceType: string | number) =>
  uRequest.get<boolean | null>('/common/bind/temp/humi/devices', { shopId, deviceType })

/** The devices that screen people at a store's entrance; the rate of those online comes as "98%". */
export const antiepidemicShopDeviceInfo = (shopId: Id) =>
  uRequest.get<{ total?: Value | null; rate?: string | null; unOnline?: Value | null } | null>(
    pathTo`/videos/antiepidemic/device/app/shop/antiepidemic/device/info?shopId=${shopId}`,
  )
