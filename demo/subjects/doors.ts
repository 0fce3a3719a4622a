/*
 * Answers for the doors with face recognition: which stores have them, their state, who passed and
 * which strangers were seen. Opening a door from afar looks it up by serial number, checks that it
 * is online and then adds a passing event, which the event page reads back. The lists are filtered
 * before they are paged.
 */
import { byId, done, fits, paged, refuse, type Api } from '../api.ts'
import { isBetween } from '../days.ts'
import { strangersOf } from '../store/alarms.ts'
import { doorEventsOf, doorsOf, passDoor } from '../store/doors.ts'
import { devicesOf } from '../store/rooms.ts'
import { shopsOf } from '../store/shops.ts'
import { shopsBelow } from './organisation.ts'

/** The store whose user may see the doors but not open them. */
const FOREIGN = 5

/** Doors that know faces: who passed them, whom they didn't know, and opening them from afar. */
export default function doors(api: Api) {
  // Doors are counted in each store's own world, reached by its id, not in the caller's.
  api.get('/business/shop/list/of/entrance', ({ world, query }) =>
    paged(
      shopsBelow(world, query.structureId)
        .filter(({ shopName }) => shopName.includes(query.name ?? ''))
        .map(({ shopId, shopName }) => ({
          shopId,
          shopName,
          deviceNum: doorsOf(world.at(shopId)).length,
        })),
      query,
    ),
  )
  // Answers false both for the foreign store and for an id that belongs to no store.
  api.get('/system/user/bind/shop/check', ({ world, query }) =>
    shopsOf(world).some(({ shopId }) => shopId !== FOREIGN && String(shopId) === query.shopId),
  )
  api.get('/videos/shop/access/device/list/of/shop', ({ world }) => doorsOf(world))
  api.get('/videos/shop/access/device/info', ({ world, query }) => {
    // This check comes first so that an unknown id is refused before its name is read. The status
    // is changed on the device itself, not on a copy, and before the doors are read for the reply.
    const device = byId(devicesOf(world), 'deviceId', query.deviceId) ?? refuse('设备不存在')
    // Somebody has pulled its plug since the list was read.
    if (device.deviceName.includes('仓库')) device.deviceStatus = 0
    return byId(doorsOf(world), 'deviceId', query.deviceId)
  })
  api.get('/videos/shop/access/device/remote/open', ({ world, query, account }) => {
    // The position is kept instead of the door, because passDoor is given a door's index.
    const door = doorsOf(world).findIndex(({ deviceSn }) => deviceSn === query.deviceSn)
    if (door < 0) refuse('设备不存在')
    // A door's status is text here, so comparing it with the number 1 would refuse every door.
    if (doorsOf(world)[door].deviceStatus !== '1') refuse('远程开门失败')
    // Only an opened door leaves an event. It goes to the front under the name of the account that
    // opened it, marked as remote.
    doorEventsOf(world).unshift(passDoor(world, account.nickName, new Date(), { door, remote: true }))
    return done('开门成功')
  })

  api.get('/videos/alarm/access/page', ({ world, query }) =>
    paged(
      doorEventsOf(world).filter(
        (event) =>
          event.personName.includes(query.personName ?? '') &&
          isBetween(event.createTime, query.beginTime, query.endTime) &&
          fits(event, query, 'isVisitor', 'isAbnomalTemperature', 'openType', 'deviceMold', 'deviceSn'),
      ),
      query,
    ),
  )

  api.get('/videos/alarm/stranger/alarm', ({ world, query }) =>
    paged(
      strangersOf(world).filter(
        (alarm) =>
          isBetween(alarm.alarmTime, query.beginTime, query.endTime) &&
          fits(alarm, query, 'deviceName', 'pointName'),
      ),
      query,
    ),
  )
  // The set keeps each device name once, in the order in which the alarms first mention it.
  api.get('/videos/alarm/stranger/alarm/device', ({ world }) =>
    [...new Set(strangersOf(world).map(({ deviceName }) => deviceName))].map((deviceName) => ({
      deviceName,
    })),
  )
  api.get('/videos/shop/device/customer/point', () =>
    ['出入口', '后厨', '仓库'].map((pointName) => ({ pointName })),
  )
}
