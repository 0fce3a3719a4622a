import type { ShopRecord } from '@/features/store/shops/api'
import { send } from '@/platform/http'
import type { Position } from '@/platform/location'
import { stored } from '@/services/storage'

/** A place near a position, as the map service lists it. */
export interface Place {
  id: string
  name: string
  address: string
  pname: string
  cityname: string
  adname: string
  /** Longitude, a comma, latitude. */
  location: string
}

/** The address that was last chosen on the page for it; it goes when the store's own information is closed. */
export const chosenAddress = stored<string>('choose-address')

const { VITE_AMAP_HOST: host, VITE_AMAP_KEY: key } = import.meta.env

/** Without a key the map service answers nothing. */
export const canFindPlaces = !!host && !!key

/** The three places nearest to a position. The map service is no part of the back end: no signature, no token. */
export async function placesAround({ longitude, latitude }: Position): Promise<Place[]> {
  if (!canFindPlaces) return []
  const query = new URLSearchParams({ location: `${longitude},${latitude}`, key, page: '1', offset: '3' })
  const { body } = await send({ method: 'GET', url: `${host}/v3/place/around?${query}`, headers: {} })
  return (body as { pois?: Place[] } | undefined)?.pois ?? []
}

/** A place as the address of a store. */
export function addressOf(place: Place): Partial<ShopRecord> & { shopAddress: string } {
  const [lng, lat] = place.location.split(',')
  return {
    shopAddress: place.address,
    shopProvince: place.pname,
    shopCity: place.cityname,
    shopRegion: place.adname,
    lng,
    lat,
  }
}
