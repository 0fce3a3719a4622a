import type { Value } from '@/services/codes'
import { creates } from '@/services/creates'
import { listed, uRequest, type Id } from '@/services/http'

/** When a lamp disinfects by itself. The back end may know more of it; whoever changes a plan sends it all back. */
export interface Plan {
  planId: Id
  /** 1 every day, 2 on the days of `period`, 0 once. */
  planType: Value
  /** "HH:mm" */
  beginTime: string
  endTime?: string
  /** In minutes. */
  continueTime: Value
  /** Numbers of weekdays, joined by commas; 1 is Monday. */
  period?: string | null
  deviceSn?: string
  shopSceneId?: Id
}

const devices = '/shop/scene/device'

/** Starts a lamp for so many minutes, or stops it. False: it is in another state than the page thought. */
export const conSwitch = (query: { deviceSn: string; status: 0 | 1; continueTime?: string }) =>
  uRequest.get<boolean | null>(`${devices}/update/device/status`, query)

/** When a burning lamp stops by itself; nothing if nobody knows. */
export const planCountDown = (deviceSn: string) =>
  uRequest.get<{ endTime?: string } | null>(`${devices}/device/countdown`, { deviceSn })

export const updateServiceLifeApi = (life: { deviceId: string; serviceLife: string }) =>
  uRequest.post('/videos/dudiz/device/update/service/life', life)

export const getPlanList = (deviceSn: string) =>
  listed(uRequest.post<Plan[] | null>('/disinfect/plan/list', { deviceSn }))
export const addPlan = creates((plan: Omit<Plan, 'planId'>) => uRequest.post('/disinfect/plan/add', plan), {
  entry: (plan) => plan,
})
export const editPlan = (plan: Plan) => uRequest.post('/disinfect/plan/update', plan)
export const delPlan = (planId: Id) => uRequest.get('/disinfect/plan/delete', { planId })

export interface LampEvent {
  /** The day, and the whole time. */
  dateTime?: string | null
  createTime?: string | null
  /** 0 and 2 stopped, 1 and 3 started; the second of each from afar. */
  eventType: Value
}
export const getLog = (deviceSn: string) =>
  listed(uRequest.post<LampEvent[] | null>(`${devices}/wir/switch/log/list`, { deviceSn }))
