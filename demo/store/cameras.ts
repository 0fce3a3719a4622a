import type { World } from '../api.ts'
import { WATCHING_CAMERA } from './environment.ts'
import { CAMERA, devicesOf, roomsOf, STOVE_CAMERA, type Device } from './rooms.ts'

/** A room whose cameras are yet to come. */
const UNWATCHED = '干货库'

/** Opens a camera; the demo has no film of those that are offline. */
export const codeOf = ({ deviceId, deviceStatus }: Device) => (deviceStatus ? deviceId.slice(-5) : 'offline')

/** The places in a store that have cameras, each with its cameras. */
export function pointsOf(world: World) {
  const channels = devicesOf(world)
    .filter(({ deviceType }) => [CAMERA, WATCHING_CAMERA, STOVE_CAMERA].includes(deviceType))
    .map((camera, i) => ({
      room: camera.shopSceneId,
      channelId: world.id(i + 1),
      channelName: camera.deviceName,
      channelNo: 1,
      // Some recorders answer with text.
      channelStatus: i % 2 ? camera.deviceStatus : String(camera.deviceStatus),
      deviceSn: camera.deviceId,
      deviceCode: codeOf(camera),
    }))
  return roomsOf(world)
    .map(({ shopSceneId, sceneName }) => ({
      pointId: shopSceneId,
      pointName: sceneName,
      channels: channels.filter(({ room }) => room === shopSceneId),
    }))
    .filter(({ pointName, channels: own }) => own.length || pointName === UNWATCHED)
}
