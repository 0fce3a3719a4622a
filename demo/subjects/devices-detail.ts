/*
 * Answers questions about a single device, such as its state, trends and daily totals, and about
 * the events of the whole store. Calls about one device start with deviceOf, which accepts several
 * ways of naming it, and then pass the device on to the readings, events or regions. The handlers
 * only look things up and reshape them; none of them assigns to stored data. Histories by day
 * share one list of 15 days, and the event list and its count share one filter.
 */
import { byId, fits, paged, refuse, type Api, type Call, type World } from '../api.ts'
import { dayOf, daysAgo, hoursAgo, isBetween, stamp, timeOf } from '../days.ts'
import { eventsOf, isOver } from '../store/deviceEvents.ts'
import { lampsOf } from '../store/lamps.ts'
import { consumedOn, dayOfReadings, measure, rulesOf, trendOf, type Measured } from '../store/readings.ts'
import { devicesOf, roomsOf, STOVE_CAMERA } from '../store/rooms.ts'
import { samplesOf } from '../store/samples.ts'
import { airSwitchesOf } from '../store/switches.ts'
import { crowdsOf, eventsToday, flowOn, goodsMoved, regionsOf, stateOf } from './scenes.ts'

/** The device that a call names by any of its serial numbers. */
const deviceOf = ({ world, query, body }: Pick<Call, 'world' | 'query' | 'body'>) => {
  // A serial number in the query goes before one in the body. If no device has it, it may be the
  // number bound to a lamp, which then leads to the lamp's device.
  const serial = query.deviceSn ?? query.deviceId ?? body.deviceSn
  return (
    byId(devicesOf(world), 'deviceId', serial) ??
    byId(devicesOf(world), 'deviceId', byId(lampsOf(world), 'bindDeviceSn', serial)?.deviceId) ??
    refuse('设备不存在')
  )
}

/** All that is known of a device. */
function describe(call: Call) {
  const { world } = call
  const device = deviceOf(call)
  const { temperature, humidity, gas } = measure(device)
  // Air switches belong to the device that is their gateway. For other devices the list is empty,
  // and the switch fields are left out of the answer.
  const switches = airSwitchesOf(world).filter(({ gateway }) => gateway === device.deviceId)
  const state: { linkageType?: number } = stateOf(world, device)
  // Later fields win: the state overrides the device, and the fields written out here override
  // both. The model is only filled for odd types: type 7 with an id starting with AB gives AB-207,
  // type 8 gives an empty text.
  return {
    ...device,
    ...state,
    deviceSn: device.deviceId,
    // The app opens fridges by this number, too.
    dudizDeviceId: device.deviceId,
    deviceTypeName: device.typeName,
    deviceModel: device.deviceType % 2 ? `${device.deviceId.slice(0, 2)}-${200 + device.deviceType}` : '',
    sceneName: byId(roomsOf(world), 'shopSceneId', device.shopSceneId)?.sceneName,
    createTime: '2026-08-18 09:00:00',
    updateTime: stamp(hoursAgo(0.2)),
    sceneConfiguration: JSON.stringify(rulesOf(device)),
    tempValue: temperature,
    humiValue: String(humidity),
    gasConcentration: gas,
    todayEventNumber: eventsToday(world, device).length,
    linkageMode: state.linkageType ?? (device.deviceType === STOVE_CAMERA ? 2 : undefined),
    ...(switches.length && {
      linkageTypeName: '手动控制',
      airSwitchItems: switches.map((one) => ({ ...one, powerStatus: one.switchStatus })),
    }),
  }
}

/**
 * The reading that a trend's type asks for. Types 2 and 4 both mean temperature.
 */
const what: Record<string, Measured> = { 1: 'humidity', 2: 'temperature', 3: 'gas', 4: 'temperature' }

/** What the terminals wrote down: who sampled what. */
const sampleEvents = (world: World) =>
  samplesOf(world)
    .flatMap(({ recordId, createBy, createTime, items }) => [
      { id: recordId * 10, createBy, content: `完成留样${items.length}道`, title: '留样登记', createTime },
      { id: recordId * 10 + 1, createBy, content: '登录设备', title: '', createTime },
    ])
    .reverse()

/**
 * The device types that may answer the open time call below. Others get null there even while an
 * event is going on.
 */
const opens = [25, 30, 32, 65]

/** One device: its readings, its rules, its trends and its logs; and the alarms of all of them. */
export default function deviceDetails(api: Api) {
  api.get('/shop/scene/device/device/info/app', describe)
  api.get('/videos/dudiz/device/info', describe)

  api.get('/videos/alarm/today/alarm/app', (call) => eventsToday(call.world, deviceOf(call)))
  api.get('/videos/alarm/door/concat/open/time', (call) => {
    const device = deviceOf(call)
    // The first event of today that isn't over yet; without one the answer is null.
    const event = eventsToday(call.world, device).find((one) => !isOver(one))
    return event && opens.includes(device.deviceType) ? event : null
  })

  api.get('/videos/alarm/today/temp/humi/trend', (call) => trendOf(deviceOf(call), what[call.query.type]))
  api.get('/videos/alarm/today/gas/trend', (call) => trendOf(deviceOf(call), 'gas'))
  api.get('/videos/alarm/liuyang/ice/box/line', (call) => trendOf(deviceOf(call), 'temperature'))
  api.get('/videos/dudiz/device/today/temp', (call) => {
    // Both a missing and an empty time end up as undefined, so the trend is asked for without that
    // limit.
    const [from, to] = [call.query.beginTime, call.query.endTime].map((time) => time && timeOf(time))
    return trendOf(deviceOf(call), 'temperature', from || undefined, to || undefined, 10)
  })
  api.get('/shop/scene/device/today/powerOrWater/trend', (call) => {
    // Today's values, one for each hour: the position in the array is the hour, so the third value
    // is labelled 02:00.
    const { values } = consumedOn(deviceOf(call), 0)
    return { categories: values.map((_, hour) => `${String(hour).padStart(2, '0')}:00`), series: values }
  })

  // Days counted back from today: 0 is today, 14 the oldest. Answers built from it therefore run
  // from the newest day to the oldest.
  const lastDays = Array.from({ length: 15 }, (_, ago) => ago)
  api.get('/videos/alarm/fifty/temp/humi/total', (call) => {
    const device = deviceOf(call)
    return lastDays.map((ago) => ({
      createTime: stamp(daysAgo(ago)),
      ...dayOfReadings(device, what[call.query.type], ago),
    }))
  })
  api.get('/shop/scene/device/days/powerOrWater', (call) => {
    const device = deviceOf(call)
    return lastDays.map((ago) => ({
      createTime: stamp(daysAgo(ago)),
      consumeEnergy: consumedOn(device, ago).total,
    }))
  })

  // Each sample record gives two events with ids derived from its own, 120 and 121 for record 12.
  // The finished list is reversed, so within a record the login comes before the sampling.
  api.get('/liuyang/log/page', ({ world, query }) => paged(sampleEvents(world), query))
  // The stall's id is taken out of each event before it is sent.
  api.post('/traceability/log/logList', ({ world, body }) =>
    goodsMoved(world)
      .filter(({ createTime }) => isBetween(createTime, body.startTime, body.endTime))
      .map(({ stallId: _, ...event }) => event),
  )

  api.post('/shop/scene/device/passengerFlow/device/region', (call) => crowdsOf(call.world, deviceOf(call)))
  // The range only selects among the last 15 days; earlier days are not answered even if asked
  // for.
  api.post('/shop/scene/device/passengerFlow/device/info', ({ world, body }) =>
    lastDays
      .map((ago) => dayOf(daysAgo(ago)))
      .filter((day) => isBetween(day, body.startTime, body.endTime))
      .map((day) => ({ dateTime: day, ...flowOn(world, day) })),
  )
  api.post('/shop/scene/device/passengerFlow/device/density', (call) => {
    const regions = regionsOf(call.world, deviceOf(call))
    // -1 if the call names no known region, which means all regions together.
    const place = regions.findIndex(({ regionId }) => String(regionId) === String(call.body.regionId))
    // Ends with the current hour: at 14:20 there are 15 entries, from 0 to 14.
    const hours = Array.from({ length: new Date().getHours() + 1 }, (_, hour) => hour)
    // One region counts 1, 1.4, 1.8 and so on by its place; all together count as many as there
    // are regions. The curve below peaks at 9 at noon and loses 3 per hour, down to 0 at 9 and 15.
    // For the second region, noon gives 12.6, rounded to 13, and 11 o'clock 8.4, rounded to 8.
    const share = place < 0 ? regions.length : 1 + place * 0.4
    return {
      categories: hours.map((hour) => `${String(hour).padStart(2, '0')}:00`),
      series: hours.map((hour) => Math.round(Math.max(0, 9 - Math.abs(hour - 12) * 3) * share)),
    }
  })

  // Used for both the page and the total, so the count fits the list under the same query.
  const asked = ({ world, query }: Call) =>
    eventsOf(world).filter(
      (event) =>
        isBetween(event.eventTime, query.beginTime, query.endTime) &&
        fits(event, query, 'sceneName', 'deviceType', 'deviceName', 'eventType'),
    )
  api.get('/videos/alarm/history/alarm/page', (call) => paged(asked(call), call.query))
  api.get('/videos/alarm/history/alarm/total', (call) => asked(call).length)
  api.get('/shop/scene/list', ({ world }) => roomsOf(world))
  api.get('/shop/scene/device/device/type/list/by/shopId', ({ world }) => {
    const devices = devicesOf(world)
    // Keeps a device only if it is the first of its type, so each type appears once, in the order
    // of the devices.
    return devices
      .filter((device, i) => devices.findIndex(({ deviceType }) => deviceType === device.deviceType) === i)
      .map(({ deviceType, typeName }) => ({ typeId: deviceType, typeName }))
  })
  api.get('/shop/scene/device/device/list', ({ world }) =>
    devicesOf(world).map(({ deviceName }) => deviceName),
  )
}
