import type { ShopRecord } from '@/features/store/shops/api'
import { send } from '@/platform/http'
import type { Position } from '@/platform/location'
import type { Reply } from '@/services/http'
import { storageItem } from '@/services/storage'

/** A place as the map service lists it. */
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
export const chosenAddress = storageItem<string>('choose-address')

const { VITE_AMAP_HOST: host, VITE_AMAP_KEY: key } = import.meta.env

/** Without a key the map service answers nothing; addresses are typed then. */
export const canFindPlaces = !!host && !!key

/** What the map service doesn't know of a place comes as an empty list. */
const known = (text: unknown) => (typeof text === 'string' ? text : '')

/** The map service is no part of the back end: no signature, no token. */
async function ask(path: 'around' | 'text', query: Record<string, string>): Promise<Reply<Place[] | null>> {
  const url = `${host}/v3/place/${path}?${new URLSearchParams({ ...query, key, page: '1' })}`
  const reply = await send({ method: 'GET', url, headers: {} }).catch(() => undefined)
  const places = (reply?.body as { pois?: Place[] } | undefined)?.pois
  if (!Array.isArray(places)) return { code: 0, message: '暂时无法查找位置', data: null }
  return {
    code: 200,
    data: places.map((place) => ({
      ...place,
      pname: known(place.pname),
      cityname: known(place.cityname),
      adname: known(place.adname),
      address: known(place.address) || place.name,
    })),
  }
}

/** The three places nearest to a position. */
export const placesAround = ({ longitude, latitude }: Position) =>
  ask('around', { location: `${longitude},${latitude}`, offset: '3' })

/** Places anywhere by their name or address. */
export const placesNamed = (keywords: string) => ask('text', { keywords, offset: '20' })

/** Where a place is, with its province and city; some cities are provinces themselves. */
export const wholeAddress = ({ pname, cityname, address }: Place) =>
  [...new Set([pname, cityname])].join('') + address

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
