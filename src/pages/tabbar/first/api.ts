import { aboutShop } from '@/features/store/shops/api'
import { uRequest } from '@/services/http'

/** What waits to be handled, behind the four cards. */
export const staffManagement = aboutShop('/home/page/un/handle/staff/health')
export const wisdomAlarmNum = aboutShop('/home/page/un/handle/event/num')
export const complaintLog = aboutShop('/home/page/un/handle/complaint/log')
export const complaintLogNew = aboutShop<{ complaintRisk?: number | string }>(
  '/home/page/un/handle/complaint/log/new',
)

export interface MorningCheck {
  personNum?: number | string
  rate?: number | string
}
export const morningCheck = aboutShop<MorningCheck>('/home/page/check/morning')

export interface Acceptance {
  total?: number | string
  rate?: number | string
}
export const getYs = aboutShop<Acceptance>('/home/page/acceptance/schedule')

export interface Samples {
  total?: number | string
  /** The meal that was sampled last. */
  name?: string
  /** Done and due, as "2/3". */
  rate?: string
  /** Per cent. */
  liuyangRate?: number | string
}
export const liuyang = aboutShop<Samples>('/home/page/liuyang')

/** Today's figure and how it differs from yesterday's. */
export interface DailyFigure {
  today?: number | string
  rate?: number | string
  /** 1 up, 0 down, -1 unchanged. */
  isPlus?: number | string
}
export const complaintData = aboutShop<DailyFigure>('/home/page/customer/complaint/handle')
export const stoveFire = aboutShop<DailyFigure>('/home/page/stove/fire')
export const aiAction = aboutShop<DailyFigure>('/home/page/ai/action')

export interface LedgerSummary {
  /** Done and all, as "3/5". */
  taskTodo?: string
  templateTodo?: string
  /** With its "%". */
  rate?: string
}
export const taskData = aboutShop<LedgerSummary>('/ledger/task/record/today/todo')

export interface LedgerTemplate {
  templateId: number | string
  taskId: number | string
  templateName: string | null
  applicationIcon?: string
  isSelfUpload?: number | string
  isMain?: number | string
  tempSubmitCnt?: number | string
  /** 1: at any time of the day. */
  timeLimit?: number | string
  /** "HH:mm:ss". */
  submitBeginTime?: string | null
  submitEndTime?: string | null
}
export const templateData = aboutShop<LedgerTemplate[]>('/ledger/task/template/today/todo')

/** Which quotas of water and power are used up, today and this month, and in which regions. */
export interface QuotaAlarm {
  dayRemindWater?: boolean
  dayRemindPower?: boolean
  monthRemindWater?: boolean
  monthRemindPower?: boolean
  dayRemindRegionWater?: string
  dayRemindRegionPower?: string
  monthRemindRegionWater?: string
  monthRemindRegionPower?: string
}
export const alarmWaterEle = (shopId: number) =>
  uRequest.post<QuotaAlarm | null>('/region/water/quota/remind', { shopId })
