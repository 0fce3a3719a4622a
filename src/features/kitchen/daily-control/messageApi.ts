import { aboutShop } from '@/features/store/shops/api'
import { pathTo, uRequest } from '@/services/http'

/** Reminds a store of the report that it owes today. */
export interface DailyMessage {
  shopMessageId: number | string
  messageTitle?: string
  messageContent?: string
}

export const dailyNoRead = aboutShop<DailyMessage>('/home/page/get/daily/un/read/message')

export const dailyRead = (id: number | string) => uRequest.post(pathTo`/videos/alarm/read/message?id=${id}`)
