import { uRequest, type PageRequest } from '@/services/http'

export interface LedgerQuery {
  shopId: number
  shopName?: string
  moduleType: number
  /** "YYYY-MM-DD" */
  date: string
}

/** The photos of one kind that a store took on one day. */
export interface LedgerPhotos {
  shopAccountId?: number | string
  childType: number | string
  /** Object keys, joined by commas. */
  picture?: string
}

export const accountInfo = (query: LedgerQuery) =>
  uRequest.get<LedgerPhotos[] | null>('/shop/account/info', query)

/** The same for a look at the figures; the back end wants a page named. */
export const pageList = (query: LedgerQuery & PageRequest) => accountInfo(query)

interface LedgerCard extends LedgerPhotos {
  moduleType: string
  childLable: string
  picArr: string[]
  shopId: number
  time: string
}

export const addOrUpdate = (card: LedgerCard) => uRequest.post('/shop/account/add/or/update', card)
