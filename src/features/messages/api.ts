import { uRequest } from '@/services/http'

export type NoticePrefix = 'sys' | 'pla' | 'ai' | 'iot' | 'vqk' | 'antiepidemic'
type Subscription = 'subscribeAI' | 'subscribeIot' | 'subscribeVqk'

/** The last message and the number of unread ones of each kind, and which warnings are subscribed to. */
export type NoticeIndex = Partial<
  Record<`${NoticePrefix}${'LastTime' | 'LastTitle'}`, string | null> &
    Record<`${NoticePrefix}Unread`, number | null> &
    Record<Subscription, boolean>
>

/** The notice index of one store. */
export const businessAppNoticeIndex = (shopId: number) =>
  uRequest.get<NoticeIndex | null>(`/home/page/message/index?shopId=${shopId}`)

/** The notice index of the user, whatever store is chosen. */
export const userNoticeIndex = () => uRequest.get<NoticeIndex | null>('/business/app/notice/index')
