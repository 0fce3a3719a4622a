/*
 * Carries out what is operated from afar and records it in the store's state. Remote switches are
 * found by the serial number of their device plus their name, air switches by an id of their own,
 * with a gateway as their device. Calls that operate something first make sure that the device
 * exists and is online, and refuse before any state changes. Each remote operation of an air
 * switch also leaves an entry in a log.
 */
import { byId, done, fits, paged, refuse, type Api, type Call, type World } from '../api.ts'
import { stamp } from '../days.ts'
import { devicesOf } from '../store/rooms.ts'
import { stallsOf } from '../store/stalls.ts'
import {
  airSwitchEventsOf,
  airSwitchesOf,
  lockedFor,
  remoteSwitchesOf,
  switchEventsOf,
  turnSwitch,
  type RemoteSwitch,
} from '../store/switches.ts'
import { fridgeSettings, isFridge, regionsOf } from './scenes.ts'

/** An online device of the store by its serial number, or a refusal. */
function onlineDevice(world: World, serial: string) {
  const device = byId(devicesOf(world), 'deviceId', serial) ?? refuse('设备不存在')
  if (!device.deviceStatus) refuse('设备已离线，操作失败')
  return device
}

/**
 * One device can carry several switches, so both serial number and name have to match. As the
 * device must be online, this also keeps an offline switch from being set.
 */
function switchOf({ world, body }: Call): RemoteSwitch {
  onlineDevice(world, body.deviceSn)
  return (
    remoteSwitchesOf(world).find((one) => fits(one, body, 'deviceSn', 'switchName')) ?? refuse('开关不存在')
  )
}

/** Minutes since a time. */
const since = (time?: Date) => time && Math.floor((Date.now() - time.getTime()) / 60_000)

/** What somebody operates from afar: switches, fridges, cameras' regions. */
export default function switches(api: Api) {
  api.post('/iot/device/switch/operate', (call) => {
    turnSwitch(call.world, switchOf(call), Number(call.body.switchStatus) === 1)
  })
  api.post('/iot/device/switch/auto/minute/edit', (call) => {
    const minutes = Number(call.body.autoMinute)
    // The negated range also refuses a missing or unreadable number, as comparisons with NaN are
    // false. 10 and 180 themselves are allowed.
    if (!(minutes >= 10 && minutes <= 180)) refuse('自动关停时长仅支持10-180分钟')
    switchOf(call).autoOffMinute = minutes
    return done('设置成功')
  })
  api.get('/shop/scene/device/switch/number/app', ({ world, query }) => {
    const here = devicesOf(world).filter((device) => fits(device, query, 'shopSceneId'))
    const rows = remoteSwitchesOf(world).filter((one) =>
      here.some(({ deviceId }) => deviceId === one.deviceSn),
    )
    // A store or room without switches answers null, not an empty list. For a switch that is on,
    // the off time is the planned one: on since 10:00 with 30 minutes gives 10:30. For one that is
    // off, it is when it went off, if known.
    return rows.length
      ? rows.map(({ onSince, offSince, ...one }) => ({
          ...one,
          switchStatus: onSince ? 1 : 0,
          continueMinute: since(onSince),
          switchOnTime: onSince && stamp(onSince),
          switchOffTime: onSince
            ? stamp(new Date(onSince.getTime() + one.autoOffMinute * 60_000))
            : offSince && stamp(offSince),
        }))
      : null
  })
  api.get('/videos/alarm/record/page', ({ world, query }) => paged(switchEventsOf(world), query))

  const airSwitchOf = (world: World, id: unknown) =>
    byId(airSwitchesOf(world), 'switchId', id) ?? refuse('开关不存在')
  api.post('/near/one/mintue/record', ({ world, query }) => lockedFor(airSwitchOf(world, query.switchId)))
  api.post('/prower/close/or/open', ({ world, query, account }) => {
    const one = airSwitchOf(world, query.switchId)
    // An air switch has no connection of its own, so its gateway has to be online.
    onlineDevice(world, one.gateway)
    if (account.roleKey === 'shop_picking') refuse('您没有远程操作的权限')
    if (lockedFor(one)) refuse('当前子开关在1分钟内已被远程操作')
    one.switchStatus = Number(query.type)
    // The same moment is used for the log entry below, so switch and log agree.
    one.operated = new Date()
    const events = airSwitchEventsOf(world)
    // The newest entry stands first, so the next id is one above that of the first entry. Adding
    // at the end instead would break both the order and the ids.
    events.unshift({
      logId: events[0].logId + 1,
      switchId: one.switchId,
      createBy: account.nickName,
      operateStatus: one.switchStatus,
      operateMode: 2,
      createTime: stamp(one.operated),
    })
    return done(one.switchStatus ? '通电成功' : '断电成功')
  })
  api.get('/switch/operator/log', ({ world, query }) =>
    paged(
      airSwitchEventsOf(world).filter((event) => fits(event, query, 'switchId')),
      query,
    ),
  )
  api.post('/update/switch/item', ({ world, body }) => {
    for (const { switchId, switchName } of body) airSwitchOf(world, switchId).switchName = switchName
    return done('修改成功')
  })

  api.get('/device/remote/open/door', ({ world, query }) => {
    // An unknown or offline device is refused before its kind is looked at.
    if (!isFridge(onlineDevice(world, query.deviceSn))) refuse('该设备不支持远程开门')
    return done('开门成功')
  })
  api.post('/videos/dudiz/device/update/temp', ({ world, query }) => {
    const { deviceId } = onlineDevice(world, query.deviceSn)
    // Kept under the device's own id, apart from the device itself.
    fridgeSettings(world).set(deviceId, Number(query.tempture))
    return done('温度设置成功')
  })

  api.get('/videos/shop/device/stall/passengerFlow', ({ world }) =>
    stallsOf(world).map(({ stallId, stallName }) => ({ stallId, stallName })),
  )
  api.post('/videos/shop/device/update/passengerFlow', ({ world, body }) => {
    const regions = regionsOf(world, onlineDevice(world, body.deviceId))
    // Empties and refills the same array, so whoever holds it sees the new regions. Assigning a
    // new array to the variable would change nothing outside this handler.
    regions.splice(0, regions.length, ...body.passengerFlowInfoList)
  })
}
