/*
 * Asks for a shop's alarm history and for the lists of its scenes, device types and devices. The
 * page of events and their total take the same query, so pass both the same filter or the total
 * won't match the list.
 */
import { aboutShop } from '@/features/store/shops/api'
import type { Value } from '@/services/codes'
import { listed, uRequest, type Id, type PageReply, type PageRequest } from '@/services/http'
import type { DeviceEvent } from './reportApi'

/**
 * Only the shop and the two days are required; the other fields narrow the result.
 */
export interface HistoryFilter {
  shopId: number
  /** Days, with dots or dashes. */
  beginTime: string
  endTime: string
  sceneName?: string
  deviceType?: Value
  deviceTypeName?: string
  deviceName?: string
  eventType?: Value
  eventName?: string
}
/** What devices have reported. */
export const historyList = (query: HistoryFilter & PageRequest) =>
  uRequest.get<PageReply<DeviceEvent> | null>('/videos/alarm/history/alarm/page', query)
/** How much that was under the same filter. */
export const historyTotal = (query: HistoryFilter & PageRequest) =>
  uRequest.get<Id | null>('/videos/alarm/history/alarm/total', query)

/**
 * Scenes and types come as pairs of id and name, devices as bare names.
 */
const scenes = aboutShop<{ shopSceneId: Id; sceneName: string }[]>('/shop/scene/list')
const types = aboutShop<{ typeId: Id; typeName: string }[]>('/shop/scene/device/device/type/list/by/shopId')
const devices = aboutShop<string[]>('/shop/scene/device/device/list')
export const sceneList = (shopId: number) => listed(scenes(shopId))
export const deviceTypeListByShop = (shopId: number) => listed(types(shopId))
/** The devices' names. */
export const deviceList = (shopId: number) => listed(devices(shopId))
