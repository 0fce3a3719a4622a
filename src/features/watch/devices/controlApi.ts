import { listed, uRequest, withQuery, type Id } from '@/services/http'
import type { Region } from './deviceRows'

// What a user does to a device from afar.

/** Turns one switch of a remote switch on (1) or off (0). */
export const switchStatusOperate = (operation: {
  switchName: string
  switchStatus: 0 | 1
  deviceSn: string
}) => uRequest.post('/iot/device/switch/operate', operation)

/** The seconds for which an air switch can't be operated again; 0 when it is free. */
export const isRepeatClick = (switchId: Id) =>
  uRequest.post<Id | null>(withQuery('/near/one/mintue/record', { switchId }))
/** Cuts the power behind an air switch (0) or restores it (1). */
export const changeOpenStatus = (operation: { switchId: Id; type: 0 | 1 }) =>
  uRequest.post(withQuery('/prower/close/or/open', operation))

/** Sets a fridge to so many degrees. */
export const changeTemT = (setting: { deviceSn: string; tempture: string }) =>
  uRequest.post(withQuery('/videos/dudiz/device/update/temp', setting))
export const iceOpenDoor = (deviceSn: string) => uRequest.get('/device/remote/open/door', { deviceSn })

/** A stall that a camera's region can belong to. */
export interface RegionStall {
  stallId: Id
  stallName: string
}
export const getStallList = (query: { shopId: number; deviceSn: string }) =>
  listed(uRequest.get<RegionStall[] | null>('/videos/shop/device/stall/passengerFlow', query))
/** Takes the place of all regions of a camera. */
export const saveFlowArea = (camera: { shopId: number; deviceId: string; passengerFlowInfoList: Region[] }) =>
  uRequest.post('/videos/shop/device/update/passengerFlow', camera)
