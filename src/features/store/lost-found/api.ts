/*
 * Reads, adds, edits and deletes a store's lost items through the back end's `/lost/found` paths.
 * Adding is wrapped in `creates`, which also gets a way to look for the item in the list, because
 * a new item has no id to ask for.
 */
import { allRows, creates, isAmong } from '@/services/creates'
import { uRequest, type Id, type PageReply, type PageRequest } from '@/services/http'

/** Something that was found in the store. */
export interface LostItem {
  id: Id
  shopId: number
  lostName: string
  pickupPlace: string
  /** As the user wrote it. */
  pickupTime: string
  pickupUser?: string
  /** Object key of its photo. */
  lostPicture: string
  /** 1 claimed, 0 or nothing: still there. */
  status?: number | string
  receiveUser?: string
  receivePhone?: string
}

interface LostQuery extends PageRequest {
  shopId: number
  status?: number
  lostName?: string
}

export const getLostList = (query: LostQuery) =>
  uRequest.get<PageReply<LostItem> | null>('/lost/found/infoPage', query, { as: 'json' })

export const getLost = (id: Id) => uRequest.get<LostItem | null>('/lost/found/infoById', { id })

export const addLost = creates((item: Omit<LostItem, 'id'>) => uRequest.post('/lost/found/addInfo', item), {
  // Shop and name narrow the query, and the rows are then compared by what the user entered.
  // Status and receiver aren't compared.
  find: ({ shopId, lostName, pickupPlace, pickupTime, pickupUser, lostPicture }) =>
    isAmong(
      allRows((page) => getLostList({ shopId, lostName, ...page })),
      { lostName, pickupPlace, pickupTime, pickupUser, lostPicture },
    ),
})

export const editLost = (item: LostItem) => uRequest.post('/lost/found/updateInfo', item)

/**
 * A GET that changes data; the single id travels under the name `ids`.
 */
export const deleteLost = (ids: Id) => uRequest.get('/lost/found/deleteInfo', { ids })
