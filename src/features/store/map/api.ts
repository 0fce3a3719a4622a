import type { ShopRecord } from '@/features/store/shops/api'
import { send } from '@/platform/http'
import type { Position } from '@/platform/location'
import { appRequest, pathTo, type Id, type Reply } from '@/services/http'

/** The two map pages speak to the back end through different clients. */
export type Get = <T>(path: string) => Promise<Reply<T>>

export interface NearbyShop {
  shopId: number | string
  shopName: string
  shopAddress?: string
  lat: number | string
  lng: number | string
}

export const getNearbyShopList = ({ latitude, longitude }: Position, get: Get) =>
  get<NearbyShop[] | null>(`/business/shop/nearby?lat=${latitude}&lng=${longitude}`)

export const getShopDetailApp = (shopId: Id) =>
  appRequest<ShopRecord | null>(pathTo`/business/shop/${shopId}`)

/** Whether the user may check a store. */
export const checkUserShopMapApp = (shopId: NearbyShop['shopId']) =>
  appRequest<boolean>('/videos/shop/device/check/match', 'GET', { shopId })

/** The check tables for patrols of a store. */
export const getCheckTableListApp = (shopId: NearbyShop['shopId']) =>
  appRequest<{ children?: unknown[] } | null>(pathTo`/business/shop/${shopId}/1`)

const { VITE_TENCENT_MAP_HOST: host, VITE_TENCENT_MAP_KEY: key } = import.meta.env

/** Without a key the map service tells no addresses. */
export const canFindAddress = !!key

/** The address of a position, or undefined. The map service is no part of the back end: no signature, no token. */
export async function getAddress({ latitude, longitude }: Position): Promise<string | undefined> {
  const query = new URLSearchParams({ location: `${latitude},${longitude}`, get_poi: '0', key })
  const url = `${host}/ws/geocoder/v1/?${query}`
  const reply = await send({ method: 'GET', url, headers: {} }).catch(() => undefined)
  const body = reply?.body as { status?: number; result?: { address?: string } } | undefined
  return body?.status === 0 ? body.result?.address : undefined
}
