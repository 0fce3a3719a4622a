/*
 * Answers the routes about a store's rooms and what the devices in them report. Most handlers
 * narrow the world's devices to one room with devicesIn, then add today's events and the values
 * that belong to the device's type. stateOf is the centre of this: it picks the fields by type
 * number and draws on helpers such as flowOn, crowdsOf, goodsMoved and lamps. Nearly everything is
 * worked out anew on each request; only the camera regions and the fridge settings are kept in the
 * world's store here. The last two routes count today's food samples by meal.
 */
import { sum } from '../../src/services/decimals.ts'
import { byId, type Api, type Call, type World } from '../api.ts'
import { dayOf, isBetween, stamp, timeOf } from '../days.ts'
import { eventsOf, isOver } from '../store/deviceEvents.ts'
import { countGuests, guestsNow, queuesOf } from '../store/guests.ts'
import { burnedToday, isBurning, lampsOf } from '../store/lamps.ts'
import { materialOf } from '../store/materials.ts'
import { consumedOn, measure, rulesOf } from '../store/readings.ts'
import { devicesOf, isSensor, isSwitch, roomsOf, type Device } from '../store/rooms.ts'
import { samplesOf } from '../store/samples.ts'
import { settingsOf } from '../store/shops.ts'
import { nameOf, workersOf } from '../store/staff.ts'
import { stallsOf } from '../store/stalls.ts'
import { allStock, issuesOf } from '../store/stock.ts'
import type { StockLine } from '../store/stockLines.ts'
import { airSwitchesOf, remoteSwitchesOf } from '../store/switches.ts'

/**
 * Worked out on each call instead of once at load, so a process that runs past midnight moves on
 * to the new day. The text also serves as a prefix: times are tested with startsWith against it.
 */
const today = () => dayOf(new Date())

/** What a device has reported today. */
export const eventsToday = (world: World, device: Pick<Device, 'deviceId'>) =>
  eventsOf(world).filter(
    ({ deviceId, eventTime }) => deviceId === device.deviceId && eventTime.startsWith(today()),
  )
/**
 * The first of today's events that isn't over, in the order of eventsOf, or undefined when there
 * is none. Callers must handle that case.
 */
const eventNow = (world: World, device: Device) => eventsToday(world, device).find((event) => !isOver(event))

/** How many guests the hall's camera has counted on a day. */
export function flowOn(world: World, day = today()) {
  // Guests still inside haven't left, so they are taken off for today only; on another day as many
  // leave as enter. With 200 counted and 50 inside now, 150 have left and passNum is 280.
  const enterNum = countGuests(world, day)
  const leaveNum = enterNum - (day === today() ? guestsNow(world) : 0)
  return { enterNum, leaveNum, passNum: Math.round(enterNum * 1.4) }
}

/** The parts of a hall that a camera tells apart; the last one belongs to no stall yet. */
export const regionsOf = (world: World, device: Device) =>
  world.store.keep(`regions of ${device.deviceId}`, () =>
    [...stallsOf(world).slice(0, 2), undefined].map((stall, i) => ({
      regionId: world.id(8301 + i),
      regionName: `排队区${i + 1}`,
      stallId: stall?.stallId ?? '',
      stallName: stall?.stallName ?? '',
    })),
  )

/** The same with the people who wait there. */
export const crowdsOf = (world: World, device: Device) =>
  regionsOf(world, device).map((region) => ({
    ...region,
    regionPeopleNumber: byId(queuesOf(world), 'stallId', region.stallId)?.waiting.at(-1) ?? 0,
  }))

/** What went into stock and out of it, the latest first. */
export function goodsMoved(world: World) {
  // Issues with another status neither show up as events nor count as taken out. Both uses below
  // must share this filter, or the quantities would not match the events.
  const issues = issuesOf(world).filter(({ status }) => status === 1)
  // The lines of all those issues in one list, for cameIn to search by inventoryId. A stock line
  // with 12 left, from which issues took 3 and 5, came in as 20.
  const issued = issues.flatMap(({ lines }) => lines)
  /** The quantity that came in: what is left, and what was taken out since. */
  const cameIn = ({ id, number }: StockLine) =>
    sum([number, ...issued.filter(({ inventoryId }) => inventoryId === id).map((line) => line.number)])
  return [
    ...allStock(world).map((line) => ({
      ...{ eventType: 1, title: '原料入库', createBy: nameOf(world, '周敏'), stallId: undefined },
      createTime: line.createTime,
      content: `入库${materialOf(world, line.rawId)?.rawName}${cameIn(line)}${line.specs}`,
    })),
    ...issues.map(({ lines, pickingUser, updateTime, stallId }) => ({
      ...{ eventType: 2, title: '领料出库', createBy: pickingUser, createTime: updateTime, stallId },
      content: `领取原料${lines.length}项`,
    })),
  ].sort((one, other) => other.createTime.localeCompare(one.createTime))
}

/**
 * A lamp belongs to a device here when both stand in the same room; the device's own id plays no
 * part.
 */
const lamps = (world: World, { shopSceneId }: Device) =>
  lampsOf(world).filter((lamp) => lamp.shopSceneId === shopSceneId)

/**
 * Temperatures that were set, by device id. The map is created once per world and then shared, so
 * a value put in by one request is what stateOf reads in the next. A fridge without an entry shows
 * 4.
 */
export const fridgeSettings = (world: World) =>
  world.store.keep('fridge settings', () => new Map<string, number>())
/**
 * Both types report a temperature in stateOf, but only 38 adds a door state and a set temperature.
 */
export const isFridge = ({ deviceType }: Device) => deviceType === 34 || deviceType === 38

/** The values that only this kind of device has. */
export function stateOf(world: World, device: Device): object {
  // The caller spreads the result over the device, so a field named here replaces the device's own
  // field of that name.
  const { deviceId, deviceType } = device
  // Shared by types 42 and 63. The latter spreads it first and then sets loginStatus to 0, so the
  // order of the spreads matters there.
  const terminal = { loginStatus: 1, nearLoginPerson: nameOf(world, '陈慧') }
  const event = eventNow(world, device)
  // A function, so that consumption is worked out only for the two types that have a meter.
  const meter = () => {
    const [day, before] = [consumedOn(device, 0).total, consumedOn(device, 1).total]
    const date = new Date().getDate()
    // An estimate: each earlier day of the month counts as much as the day before. On the 15th,
    // with 10 today and 20 the day before, it gives 10 + 20 × 14 = 290.
    const month = Math.round(day + before * (date - 1))
    // The year adds 30 such days for each month that is over. getMonth counts from 0, so January
    // adds nothing; in March the 290 from above becomes 290 + 20 × 30 × 2 = 1490.
    return {
      ...{ updateTime: stamp(new Date()), day, month },
      year: Math.round(month + before * 30 * new Date().getMonth()),
    }
  }
  switch (deviceType) {
    case 15: {
      // Cameras share one type number, so the device's name decides whether it reports crowds by
      // region or the flow of the whole hall. Renaming a camera can therefore change the shape of
      // its answer.
      const watches = device.deviceName.includes('密度')
      const regions = crowdsOf(world, device)
      return watches
        ? {
            linkageType: 5,
            passengerStallNum: regions.filter(({ stallId }) => stallId).length,
            passengerDensityList: regions,
          }
        : { linkageType: 4, passengerFlowMap: flowOn(world) }
    }
    case 16:
      return { authorizePeople: workersOf(world).length }
    case 34:
    case 38:
      // The door counts as open while the event in progress has 门 in its name; with no such event
      // it is 0. For type 34 the condition is false, and spreading false adds no fields.
      return {
        curTemp: measure(device).temperature,
        accessDevice: { deviceStatus: 1 },
        ...(deviceType === 38 && {
          doorState: event?.eventName.includes('门') ? 1 : 0,
          setTemp: fridgeSettings(world).get(deviceId) ?? 4,
        }),
      }
    case 42:
      return { ...terminal, version: '2.4.1', foodCharacteristic: 128 }
    case 48:
      return { curTemp: measure(device).temperature }
    case 50: {
      const here = lamps(world, device)
      // Minutes of all lamps in the room are added up, even when they burned at the same time:
      // lamps with 20 and 30 give 50. One burning lamp is enough for the status to say so.
      const minutes = here.reduce((sum, lamp) => sum + burnedToday(lamp), 0)
      return {
        disinfectStatus: here.some(isBurning) ? '消毒中' : '未消毒',
        disinfectTime: minutes,
        disinfectTimeTotal: minutes,
      }
    }
    case 54:
      return { powerUseMap: meter() }
    case 55:
      return { waterUseMap: meter() }
    case 56:
      return { curTemp: measure(device).temperature, date: stamp(new Date()) }
    case 60: {
      // A device of type 60 must have its lamp in lampsOf, because the fields below are read from
      // it directly.
      const lamp = byId(lampsOf(world), 'deviceId', deviceId)!
      return {
        bindDeviceSn: lamp.bindDeviceSn,
        mgStatus: Number(isBurning(lamp)),
        serviceLife: lamp.serviceLife,
        planList: lamp.plans,
        disinfectTime: burnedToday(lamp),
      }
    }
    case 63: {
      // Goods in and goods out together, for today. As there are just these two event types, what
      // isn't an issue came in: 7 movements with 3 issues give an inventoryNum of 4. If the issues
      // went to two stalls, pickingStall is 2, since the set drops repeats.
      const moved = goodsMoved(world).filter(({ createTime }) => createTime.startsWith(today()))
      const issued = moved.filter(({ eventType }) => eventType === 2)
      return {
        ...{ ...terminal, loginStatus: 0, version: '1.9.0' },
        inventoryNum: moved.length - issued.length,
        pickingNum: issued.length,
        pickingStall: new Set(issued.map(({ stallId }) => stallId)).size,
      }
    }
    case 64:
      // Changes with the clock: 0 in even hours, 1 in odd ones, so 14:30 gives 0 and 15:00 gives
      // 1.
      return { userLegacyStatus: new Date().getHours() % 2 }
    // Other types add nothing, and the caller's spread leaves the device as it is.
    default:
      return {}
  }
}

const roomOf = ({ world, query }: Call) => byId(roomsOf(world), 'shopSceneId', query.shopSceneId)
/**
 * Query values are text, hence the conversion of the id. Without a shopSceneId in the query
 * nothing matches and the list is empty.
 */
const devicesIn = ({ world, query }: Call) =>
  devicesOf(world).filter(({ shopSceneId }) => String(shopSceneId) === query.shopSceneId)

/**
 * The name builds the key into the store's settings and the keys of the answer; the number is the
 * mealType of a sample. The const assertion keeps the names literal, so the built keys can be
 * checked by type.
 */
const meals = [
  ['breakfast', 1],
  ['lunch', 2],
  ['dinner', 3],
  ['night', 4],
] as const
/**
 * A sample without items doesn't count: its length of 0 makes the filter drop it. Giving the same
 * day as both bounds limits the range to today.
 */
const sampledToday = (world: World, mealType: number) =>
  samplesOf(world).filter(
    (one) => one.mealType === mealType && isBetween(one.createTime, today(), today()) && one.items.length,
  )

/** A store's rooms with what their devices show now. */
export default function scenes(api: Api) {
  api.get('/shop/scene/device/list', ({ world, query }) =>
    // Nobody has chosen a store.
    (query.shopId === '0' ? [] : roomsOf(world)).map((room) => {
      // Both ids come from the store here, so they are compared without the conversion to text
      // that devicesIn needs.
      const devices = devicesOf(world).filter(({ shopSceneId }) => shopSceneId === room.shopSceneId)
      return {
        ...room,
        deviceNumber: `${devices.length}/${devices.length}`,
        eventNumber: devices.flatMap((device) => eventsToday(world, device)).length,
      }
    }),
  )
  // The double negation sends a plain yes or no instead of the room itself.
  api.get('/shop/scene/device/stop/shopScene', (call) => !!roomOf(call))
  // The device must stand in the room that the query names; one that is in another room gives
  // false. Its deviceSn is compared with the deviceId.
  api.get('/shop/scene/device/un/bind', (call) => !!byId(devicesIn(call), 'deviceId', call.query.deviceSn))

  // Events of all devices in the room are merged before sorting, so the latest comes first
  // whichever device sent it. The slice takes hours and minutes from the event's time, which
  // starts with ten characters for the day and a separator.
  api.get('/videos/alarm/horse/race/lamp', (call) =>
    devicesIn(call)
      .flatMap((device) => eventsToday(call.world, device))
      .sort((one, other) => other.eventTime.localeCompare(one.eventTime))
      .map((event) => ({
        ...event,
        content: `${event.eventTime.slice(11, 16)} ${event.deviceName}：${event.eventName}`,
      })),
  )

  // Sensors are listed here, switches by the remote switch route, and devices that are neither by
  // the status route. The rules go out as JSON text, not as an object.
  api.get('/shop/scene/device/scene/env/list', (call) =>
    devicesIn(call)
      .filter(isSensor)
      .map((device) => {
        const { temperature, humidity, gas } = measure(device)
        return {
          ...device,
          // Numbers come as text. Values that a sensor doesn't measure are missing.
          ...(device.deviceType === 33
            ? { gasConcentration: gas }
            : { temValue: String(temperature), humiValue: String(humidity) }),
          date: stamp(new Date()),
          eventCount: eventsToday(call.world, device).length,
          sceneConfiguration: JSON.stringify(rulesOf(device)),
        }
      }),
  )
  api.get('/videos/alarm/device/status/event/number', (call) =>
    devicesIn(call)
      .filter((device) => !isSensor(device) && !isSwitch(device))
      .map((device) => {
        // Without an event in progress the name is empty and continueTime is undefined, which JSON
        // leaves out. Otherwise it is the time since the start in whole minutes: 12 minutes 40
        // seconds round to 13.
        const event = eventNow(call.world, device)
        return {
          ...device,
          ...stateOf(call.world, device),
          todayEventNumber: eventsToday(call.world, device).length,
          event: event?.eventName ?? '',
          continueTime: event && Math.round((Date.now() - timeOf(event.eventTime).getTime()) / 60_000),
          sceneDeviceConfig: device.electricQuantity ? JSON.stringify(rulesOf(device)) : undefined,
        }
      }),
  )
  api.get('/shop/scene/device/remote/switch/app', (call) => {
    const rows = devicesIn(call).filter(isSwitch)
    // A room without switches brings no list at all.
    if (!rows.length) return null
    return rows.map((device) => {
      // Looked up in both stores, because a switch device may be a gateway with outlets of its
      // own. If it has outlets, they are what is shown and the plain switches are left out.
      const switches = remoteSwitchesOf(call.world).filter(({ deviceSn }) => deviceSn === device.deviceId)
      const outlets = airSwitchesOf(call.world).filter(({ gateway }) => gateway === device.deviceId)
      // Pickers see the outlets but get an operatePermission of 0. A plain switch stores no on/off
      // value for this list: it is on as long as onSince is set.
      return {
        ...device,
        deviceTypeName: device.typeName,
        ...(outlets.length
          ? {
              linkageTypeName: '手动控制',
              operatePermission: call.account.roleKey === 'shop_picking' ? 0 : 1,
              airSwitchItems: outlets.map((one) => ({ ...one, powerStatus: one.switchStatus })),
            }
          : {
              switchList: switches.map((one) => ({ ...one, switchStatus: one.onSince ? 1 : 0 })),
            }),
      }
    })
  })

  api.get('/shop/scene/device/passengerFlow/app', (call) => {
    // The camera is just a condition for answering. The numbers are those of the whole hall, as
    // flowOn doesn't take a device.
    const camera = devicesIn(call).find(({ deviceType }) => deviceType === 15)
    if (!camera) return null
    const { enterNum, leaveNum } = flowOn(call.world)
    // For today the difference gives back the guests who are inside now: 200 entered and 150 left
    // make 50.
    return { realTimeNum: enterNum - leaveNum, enterNum, leaveNum }
  })

  api.get('/liuyang/record/rate', ({ world }) => {
    const settings = settingsOf(world)
    return Object.fromEntries(
      meals.flatMap(([name, mealType]) => {
        // A dash stands for a meal without hours and is sent as null; a meal without samples gets
        // null too, not 0. Each meal yields two entries, such as breakfastMealTime and breakfast.
        const hours = settings[`${name}MealHours`]
        return [
          [`${name}MealTime`, hours === '-' ? null : hours],
          [name, sampledToday(world, mealType).length || null],
        ]
      }),
    )
  })
  api.get('/liuyang/record/mealType', ({ world, query }) => {
    // The meal number arrives as text and must become a number for the strict comparison in
    // sampledToday. Three items from two stalls give a foodCnt of 3 and a stallCnt of 2.
    const items = sampledToday(world, Number(query.mealType)).flatMap((one) => one.items)
    return { foodCnt: items.length, stallCnt: new Set(items.map(({ stallId }) => stallId)).size }
  })
}
