import type { Value } from '@/services/codes'
import { isAmong, creates } from '@/services/creates'
import {
  listed,
  pathTo,
  rowsOf,
  uRequest,
  wordsOf,
  type Id,
  type PageReply,
  type PageRequest,
  type Reply,
} from '@/services/http'

/** A stall of a store. */
export interface Stall {
  stallId: Id
  stallName: string
  stallNo?: string
  /** The id and the name of its nature. */
  stallNature?: Value
  stallNatureName?: string
  /** 1: open. */
  stallStatus?: Value
  /** Staff ids of its cooks, joined by commas, and their names, joined by "、". A single id may be a number. */
  makeUser?: Id
  makeUserName?: string
  /** Who declares and picks goods for it. */
  pickingUser?: Id
  pickingUserName?: string
  /** How many dishes its library has. */
  foodCnt?: Value
}

/** All stalls, closed ones included. */
export const stallNameListNew = (shopId: Id) =>
  listed(uRequest.get<Stall[] | null>('/shop/stall/all/list', { shopId }))

/** The stalls that are open. */
export const getStallList = (shopId: number) =>
  listed(uRequest.get<Stall[] | null>('/shop/stall/active', { shopId, stallStatus: 1 }))

export interface StallFilter {
  shopId: Id
  stallNature?: Value
  stallNatureLabel?: string
  stallStatus?: string
  stallStatusLabel?: string
}
export const stallList = (query: StallFilter & PageRequest) =>
  uRequest.get<PageReply<Stall> | null>('/shop/stall/page', query)

export const stallDetail = (stallId: Id) =>
  uRequest.get<Stall | null>(pathTo`/shop/stall/detail?stallId=${stallId}`)

/** A stall as it is saved: a new one has no id yet, and the names of its cooks go out in a field of their own. */
export interface StallForm extends Omit<Stall, 'stallId'> {
  stallId?: Id
  shopId?: Id
  makeName?: string
}
export const stallAdd = creates((stall: StallForm) => uRequest.post<Id>('/shop/stall/add', stall), {
  find: ({ shopId = 0, stallName, stallNo, stallNature, makeUser, pickingUser }) =>
    isAmong(
      stallNameListNew(shopId),
      { stallName, stallNo, stallNature, makeUser, pickingUser },
      ({ stallId }) => stallId,
    ),
})
export const stallUpdate = (stall: StallForm) => uRequest.post('/shop/stall/update', stall)

/** Opens (1) or closes (0) a stall. Here and below, the back end expects its id under this name. */
export const updateStatus = (stallId: Id, status: 0 | 1) =>
  uRequest.post('/shop/stall/update/stauts', { staffId: stallId, status }, { as: 'form' })
/** Somebody else has deleted the stall. */
export const isGone = (reply: Reply) => wordsOf(reply) === '该档口已被删除'
export const stallDel = (stallId: Id) => uRequest.post(pathTo`/shop/stall/delete?staffId=${stallId}`)

/** The store's stall numbers that no stall has. */
export const noList = (shopId: Id) =>
  listed(uRequest.get<string[] | null>(pathTo`/shop/stall/no/list?shopId=${shopId}`))

export interface StallNature {
  stallNatureId: Id
  stallNatureName: string
}
export const stallNatureList = (shopId: Id) =>
  listed(uRequest.post<StallNature[] | null>('/shop/stall/nature/stallNatureList', { shopId }))

/** Somebody who may cook or pick goods for a stall. */
export interface StallWorker {
  staffId: Id
  staffName: string
}
/** Everybody who is at work. */
export const staffAuthorityPage = (shopId: Id) =>
  rowsOf(
    uRequest.get<PageReply<StallWorker> | null>('/business/staff/page', {
      current: 1,
      size: 10_000,
      shopId,
      staffStatus: 1,
    }),
  )
/** Who picks goods for no other stall; `staffId` is the stall's picker. */
export const pickingSelectStaff = (shopId: Id, staffId?: Id) =>
  listed(uRequest.get<StallWorker[] | null>('business/staff/pickingSelectStaff', { staffId, shopId }))
