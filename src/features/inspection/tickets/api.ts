import type { ExamineRegulation } from '@/features/inspection/patrol/regulations'
import { isSame, type Value } from '@/services/codes'
import { creates } from '@/services/creates'
import { uRequest, type Id, type PageReply, type PageRequest } from '@/services/http'
import type { MonthTotal } from '@/ui/lists/MonthRows.vue'

/** What the store still owes a ticket; the codes of `voucherStates`. */
interface Ticket {
  shopName?: string
  punishNum?: number
  deductPoints?: Value | null
  /** In yuan. */
  punishSum?: Value | null
  createTime?: string
  voucherStatus?: Value | null
}

export interface ListedTicket extends Ticket {
  id: Id
  /** Counts for the month until the back end has summed it up. */
  moneyAmount?: Value | null
  /** When the store was told last. */
  latelyExamineTime?: string | null
}

/** One rule that was broken, with its price. */
export interface PenaltyItem extends ExamineRegulation {
  /** Which time it was, where every further one costs more. */
  punishNum?: number | null
  punishSum?: Value | null
  deductPoints?: Value | null
  punishRemark?: string
  /** Object keys joined by commas. */
  punishPicture?: string | null
  /** 2: found at a patrol, which the next three fields tell of. */
  itemType?: Value
  /** Words with blanks between them. */
  topicInfo?: string | null
  topicTitle?: string | null
  remarksReasons?: string | null
  /** What a camera saw, on a ticket of `type` 2. */
  shopDeviceAlarmPlatform?: {
    createTime?: string
    deviceName?: string
    channelName?: string
    deviceSn?: string
    capturePicture?: string
  } | null
}

export interface PaymentVoucher {
  id?: Id
  /** Object keys joined by commas. */
  voucherPicture?: string | null
  voucherRemark?: string | null
  createBy?: string
  createTime?: string
  /** "1" waits for its review, "4" rejected, "5" passed. */
  voucherStatus?: Value | null
  examineUser?: string | null
  examineTime?: string | null
  status?: Value | null
  /** Why it was rejected. */
  remark?: string | null
}

export interface PenaltyTicket extends Ticket {
  shopManager?: string | null
  shopPhone?: string | null
  createBy?: string
  /** 2: raised by a camera. */
  type?: Value
  isHistory?: Value | boolean
  certificatePicture?: string | null
  examinePunishRegulationsList?: PenaltyItem[] | null
  paymentVoucher?: PaymentVoucher | null
}

interface TicketQuery extends PageRequest {
  shopId: number
  /** Who issued it. */
  createBy?: string
  /** Codes joined by commas. */
  voucherStatus?: string
  /** "YYYY.MM.DD" */
  examineStartTime?: string
  examineEndTime?: string
}

interface Certificate {
  id?: Id
  voucherPicture: string
  voucherRemark?: string
  certificateRemark?: string
  fineRecordId: 0
}

export const ticketRecordNew = (query: TicketQuery) =>
  uRequest.get<PageReply<ListedTicket> | null>('/examine/punish/punishPage', query)

/** All of a month's tickets, whatever the list is filtered by. */
export const ticketMonthsNew = (shopId: number, yearMonth: string) =>
  uRequest.get<MonthTotal | null>('/examine/punish/app/page/num', { shopId, yearMonth })

export const ticketRecordDetailNew = (examinePunishId: Id) =>
  uRequest.get<PenaltyTicket | null>('/examine/punish/getById', { examinePunishId })

/** Whether the store has to hand in a voucher, for the first time or again. */
export const isAwaited = ({ voucherStatus }: Ticket) => isSame(voucherStatus, 1) || isSame(voucherStatus, 4)

/** After a lost reply, the ticket tells whether it has the photos that were sent. */
const submitTo = (path: string) =>
  creates((certificate: Certificate, _ticketId: Id) => uRequest.post(path, certificate), {
    async find({ voucherPicture }, ticketId) {
      const reply = await ticketRecordDetailNew(ticketId)
      const { data } = reply
      const isStored = data && !isAwaited(data) && data.paymentVoucher?.voucherPicture === voucherPicture
      return { ...reply, data: isStored }
    },
  })
export const addCertificateNew = submitTo('/examine/punish/addPaymentVoucher')
/** Replaces a rejected voucher. */
export const updateCertificateNew = submitTo('/examine/punish/updatePaymentVoucher')
