import type { MaterialFacts } from '@/features/goods/materials/api'
import { uRequest, type Id, type PageReply, type PageRequest } from '@/services/http'

interface Changed {
  createTime: string
  createBy: string
  updateTime?: string
  updateBy?: string
}

/** How many deliveries of a day had something wrong. */
export interface AbnormalDay extends Changed {
  exceptionalNum: number | string
}

/** What was wrong with one delivery. */
export interface AbnormalRecord extends Changed, MaterialFacts {
  id: Id
  supplierName?: string
  exceptionalReason?: string
  /** Object keys, joined by commas. */
  exceptionalPicture?: string
}

interface DaysQuery extends PageRequest {
  shopId: number
  createBy?: string
  createTimeStart?: string
  createTimeEnd?: string
}
export const getAbnormalList = (query: DaysQuery) =>
  uRequest.get<PageReply<AbnormalDay>>('/exceptional/app/statistics/list', query)

interface RecordsQuery extends PageRequest {
  shopId: number
  /** The day. */
  createTimeStart: string
  /** Part of the material's name or number. */
  rawName?: string
  /** Ids of categories, joined by commas. */
  rawType?: string
}
export const getAbnormalDetailList = (query: RecordsQuery) =>
  uRequest.get<PageReply<AbnormalRecord>>('/exceptional/app/detail/list', query)
