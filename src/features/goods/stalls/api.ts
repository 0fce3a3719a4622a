import { listed, uRequest, type Id } from '@/services/http'

/** A stall of a store, as far as other subjects read it. */
export interface Stall {
  stallId: number | string
  stallName: string
  stallNo?: string
  /** Who declares and picks goods for it. */
  pickingUserName?: string
  /** 1: open. */
  stallStatus?: number | string
  /** How many dishes its library has. */
  foodCnt?: number | string
}

/** All stalls, closed ones included. */
export const stallNameListNew = (shopId: Id) =>
  listed(uRequest.get<Stall[] | null>('/shop/stall/all/list', { shopId }))

/** The stalls that are open. */
export const getStallList = (shopId: number) =>
  listed(uRequest.get<Stall[] | null>('/shop/stall/active', { shopId, stallStatus: 1 }))
