import type { Value } from '@/services/codes'
import { creates } from '@/services/creates'
import { uRequest, type Id, type PageReply, type PageRequest } from '@/services/http'

/** Somebody who wants to enter a store, or may. */
export interface Visitor {
  id: Id
  visitorName: string
  visitorPhone: string
  faceImage: string
  /** The period of the visit. */
  accessStartTime?: string | null
  accessStopTime?: string | null
  createTime: string
  /** 0 waits, 1 passed, 2 refused, 4 expired, 5 stopped. */
  checkStatus: Value
  /** Who decided, and when. */
  checkUser?: string | null
  checkTime?: string | null
  remark?: string | null
  shopName?: string
  /** 1 applied for it, any other was registered by the store. */
  authType?: Value
}

export interface VisitorFilter {
  shopId: Id
  visitorName?: string
  checkStatus?: Value
  /** Days as "YYYY.MM.DD". */
  beginTime?: string
  endTime?: string
}
/** The applications. */
export const visitorList = (query: VisitorFilter & PageRequest) =>
  uRequest.get<PageReply<Visitor> | null>('/visitor/record/page', query)
/** Those who may enter, or could earlier. */
export const visitorListAuth = (query: VisitorFilter & PageRequest) =>
  uRequest.get<PageReply<Visitor> | null>('/visitor/record/authorize/page', query)
export const visitorDetail = (id: Id) => uRequest.get<Visitor | null>('/visitor/record/detail', { id })

/** Lets a visitor in (1) or refuses (2). */
export const visitorHandle = (decision: { id: Id; status: 1 | 2 }) =>
  uRequest.post('/visitor/record/handle', decision)
/** Stops an authorisation. */
export const changeAuth = (id: Id) => uRequest.post('/visitor/record/authorize/handel', { id })

export interface NewVisitor {
  shopId: Id
  visitorName: string
  visitorPhone: string
  faceImage: string
  /** "YYYY-MM-DD HH:mm:ss" */
  accessStartTime: string
  accessStopTime: string
}
/** Must not be stored twice: when one authorisation is stopped, the other one would still open the doors. */
export const visitorInsert = creates(
  (visitor: NewVisitor) => uRequest.post('/visitor/info/shop/insert', visitor),
  {
    // Without the photo of the face, which is another one at each try.
    entry: ({ visitorPhone, accessStartTime, accessStopTime }) => [
      visitorPhone,
      accessStartTime,
      accessStopTime,
    ],
  },
)
