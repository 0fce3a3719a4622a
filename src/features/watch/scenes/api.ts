import type { SensorRow, StatusRow, SwitchRow } from '@/features/watch/devices/deviceRows'
import type { Value } from '@/services/codes'
import { fieldsOf, listed, uRequest, type Id } from '@/services/http'

// What a room shows.

const inSpace =
  <Data>(path: string) =>
  (shopSceneId: Id) =>
    uRequest.get<Data | null>(path, { shopSceneId })

/** Whether a room is in use. */
export const isOnline = inSpace<boolean>('/shop/scene/device/stop/shopScene')
/** Whether a device still belongs to a room. */
export const isBind = (shopSceneId: Id, deviceSn: string) =>
  uRequest.get<boolean | null>('/shop/scene/device/un/bind', { shopSceneId, deviceSn })

/** Today's alarms of its devices. */
export const getEvent = (shopId: number, shopSceneId: Id) =>
  listed(uRequest.get<{ content: string }[] | null>('/videos/alarm/horse/race/lamp', { shopId, shopSceneId }))

const sensors = inSpace<SensorRow[]>('/shop/scene/device/scene/env/list')
const states = inSpace<StatusRow[]>('/videos/alarm/device/status/event/number')
const switches = inSpace<SwitchRow[]>('/shop/scene/device/remote/switch/app')
export const envList = (shopSceneId: Id) => listed(sensors(shopSceneId))
export const deviceStatus = (shopSceneId: Id) => listed(states(shopSceneId))
export const switchList = (shopSceneId: Id) => listed(switches(shopSceneId))

/** The guests of a room; nothing where nobody counts them. */
export const getFlowStatic = inSpace<Partial<Record<'realTimeNum' | 'enterNum' | 'leaveNum', Value | null>>>(
  '/shop/scene/device/passengerFlow/app',
)

/** When each meal is sampled, as "06:30-08:30", and whether that is done. */
export type SampledMeals = Partial<
  Record<
    `${'breakfast' | 'lunch' | 'dinner' | 'night'}MealTime` | 'breakfast' | 'lunch' | 'dinner' | 'night',
    Value | null | boolean
  >
>
export const sampleMeal = (shopId: number) =>
  uRequest.get<SampledMeals | null>('/liuyang/record/rate', { shopId })
/** How many dishes of how many stalls were sampled for a meal. */
export const sampleMealData = (shopId: number, mealType: number) =>
  uRequest.get<{ foodCnt?: Value | null; stallCnt?: Value | null } | null>('/liuyang/record/mealType', {
    shopId,
    mealType,
  })

/** Goods that were accepted and stored, days as "YYYY-MM-DD". */
export const getYs = (query: { shopId: number; startTime: string; endTime: string }) =>
  fieldsOf(
    uRequest.get<Partial<
      Record<'acceptanceTotal' | 'inventoryTotal' | 'inventoryRate', Value | null>
    > | null>('/home/page/acceptance/schedule', query),
  )
