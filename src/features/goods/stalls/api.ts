import { listed, uRequest } from '@/services/http'

/** A stall of a store, as far as other subjects read it. */
export interface Stall {
  stallId: number | string
  stallName: string
  stallNo?: string
  /** Who declares and picks goods for it. */
  pickingUserName?: string
}

/** All stalls, closed ones included. */
export const stallNameListNew = (shopId: number) =>
  listed(uRequest.get<Stall[] | null>('/shop/stall/all/list', { shopId }))

/** The stalls that are open. */
export const getStallList = (shopId: number) =>
  listed(uRequest.get<Stall[] | null>('/shop/stall/active', { shopId, stallStatus: 1 }))
