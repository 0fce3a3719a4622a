/*
 * Reports the air in stores' rooms at three levels: one store, one measuring device, and the
 * stores below a node of the organisation. Readings pass through valuesOf, which picks temperature
 * or humidity, and are then summarised or drawn as a curve; alarms are counted by device or by
 * event. The node level applies the same scores and alarms to every store below it that has
 * sensors. All of it only reads data.
 */
import { paged, refuse, type Api, type Call, type World } from '../api.ts'
import { readingsPage } from '../curvePage.ts'
import { dayOf, daysAgo, lastDays } from '../days.ts'
import { codeOf } from '../store/cameras.ts'
import {
  environmentAlarms,
  environmentEvents,
  gradeOf,
  readingsOn,
  scoreOf,
  sensorsOf,
  summaryOf,
  watchingCamerasOf,
} from '../store/environment.ts'
import { roomsOf, type Device } from '../store/rooms.ts'
import { shopOf } from '../store/shops.ts'
import { storesBelow } from './organisation.ts'

/**
 * A function rather than a constant, so the day moves on while the program keeps running.
 */
const today = () => dayOf(daysAgo(0))
const todaysAlarms = (world: World) => environmentAlarms(world, today(), today())
/**
 * Counts devices, not alarms: three alarms from two device names give 2.
 */
const devicesIn = (alarms: { deviceName: string }[]) =>
  new Set(alarms.map(({ deviceName }) => deviceName)).size

/**
 * The parameter is called deviceSn but is compared with deviceId, which the lists also send out as
 * deviceSn.
 */
const deviceOf = ({ world, query }: Call) =>
  sensorsOf(world).find(({ deviceId }) => deviceId === query.deviceSn) ?? refuse('设备不存在')

const isHumidity = ({ query }: Call) => query.type === '2'
/** A device's values of one kind; a thermometer knows no humidity. */
const valuesOf = (device: Device, day: string, humidity: boolean) =>
  humidity && device.deviceType === 56
    ? []
    : readingsOn(device, day).map((reading) => (humidity ? reading.humidity : reading.temperature))

/** The places where devices hang: a store's rooms. */
const pointOf = (world: World, deviceName: string) => {
  // Goes from the device's name to its room's position, counted from 0. A device that isn't found,
  // or has no matching room, gives -1.
  const device = sensorsOf(world).find((one) => one.deviceName === deviceName)
  return roomsOf(world).findIndex(({ shopSceneId }) => shopSceneId === device?.shopSceneId)
}

/** One store's air. */
function stores(api: Api) {
  api.get('/videos/app/env/monitor/deviceinfo', ({ world }) => {
    const sensors = sensorsOf(world)
    return {
      total: sensors.length,
      onlines: sensors.filter(({ deviceStatus }) => deviceStatus).length,
      alarms: devicesIn(todaysAlarms(world)),
    }
  })
  api.get('/videos/app/env/monitor/device/card', ({ world }) =>
    sensorsOf(world).map((device) => {
      // An offline device gets no reading, so its values show as "-" even if the day has some.
      const reading = device.deviceStatus ? readingsOn(device, today()).at(-1) : undefined
      // Type 56 leaves humidity undefined, which JSON drops, so the app can tell "doesn't measure"
      // from the "-" of an offline device.
      return {
        deviceId: device.deviceId,
        deviceName: device.deviceName,
        deviceType: String(device.deviceType),
        deviceStatus: device.deviceStatus,
        tem: reading?.temperature ?? '-',
        humi: device.deviceType === 56 ? undefined : (reading?.humidity ?? '-'),
        alarms: todaysAlarms(world).filter(({ deviceName }) => deviceName === device.deviceName).length,
        deviceSn: device.deviceId,
        channelNo: 1,
      }
    }),
  )
  api.get('/videos/app/env/monitor/grade', ({ world }) => ({ grade: gradeOf(scoreOf(world)) }))
  api.get('/videos/app/env/monitor/avg/linechart', ({ world }) => {
    const days = lastDays(15)
    // Averages all readings of all sensors together, not the averages of single devices. A day
    // without values gives null, which keeps the series as long as the list of days.
    const average = (day: string, humidity: boolean) =>
      summaryOf(sensorsOf(world).flatMap((device) => valuesOf(device, day, humidity)))?.avg ?? null
    return {
      categories: days.map((day) => day.slice(5)),
      series: [
        { name: '温度', data: days.map((day) => average(day, false)) },
        { name: '湿度', data: days.map((day) => average(day, true)) },
      ],
    }
  })
  api.get('/videos/app/env/monitor/alarm/page', ({ world, query }) => {
    // The first of the last 15 days is the earliest one and serves as the start. An event matches
    // when its name begins with the type asked for, so an empty type matches all.
    const alarms = environmentAlarms(world, lastDays(15)[0]).filter(({ event }) =>
      event.startsWith(query.type),
    )
    return paged(
      alarms.map(({ alarmTime, deviceName, event, temperature, humidity }) => ({
        alarmTime,
        deviceName,
        event,
        temperature,
        humidity,
      })),
      query,
    )
  })
  api.get('/nat/bind/shop/check', ({ world }) => world.shopId !== 5)
}

/** One device that measures. */
function devices(api: Api) {
  api.get('/videos/app/env/monitor/device/option', ({ world }) =>
    watchingCamerasOf(world).map((device) => ({
      deviceId: device.deviceId,
      deviceSn: device.deviceId,
      deviceName: device.deviceName,
      channelNo: 1,
      deviceCode: codeOf(device),
    })),
  )
  api.get('/videos/app/env/monitor/real', (call) => {
    const device = deviceOf(call)
    // Highest and lowest come from the whole day even for an offline device; only the current
    // value turns into "-".
    const values = valuesOf(device, today(), isHumidity(call))
    const summary = summaryOf(values)
    // Without values there is no summary, and the reply is empty. That is the case when a type 56
    // device is asked for humidity.
    return summary && { cur: device.deviceStatus ? values.at(-1) : '-', max: summary.max, min: summary.min }
  })
  // Shared by the signed route and the one for the web page, so both draw the same curve.
  const todaysCurve = (call: Call) => {
    const device = deviceOf(call)
    const values = valuesOf(device, today(), isHumidity(call))
    // A value's position is taken as its hour, so the fourth reading is labelled "03:00". This
    // holds only while readings come hourly from midnight without gaps.
    return {
      categories: values.map((_, hour) => `${String(hour).padStart(2, '0')}:00`),
      series: [{ name: isHumidity(call) ? '湿度' : '温度', data: values }],
    }
  }
  api.get('/videos/app/env/monitor/real/trend', todaysCurve)
  // The web page that draws the curve runs apart from the app, as from another host: it signs nothing and sends its
  // session in the body.
  api.hono.get('/readings/', (context) => context.html(readingsPage))
  const unsigned = '/readings/session/trend'
  // An open route also runs without a session; the world is then missing, and the call must be
  // refused before the curve needs it.
  api.open('GET', unsigned, (call) => (call.world ? todaysCurve(call) : refuse('登录状态已过期', 401)))
  api.hono.post('/readings/trend', async (context) => {
    // The whole body is the session's token. It moves into the header where the inner request
    // expects it.
    const authorization = `Bearer ${await context.req.text()}`
    const query = new URL(context.req.url).search
    // Calls the app's own route in the same process and passes the query on unchanged, including
    // its question mark.
    const reply = await api.hono.request(unsigned + query, { headers: { authorization } })
    // The outer status is 200 even if the inner call was refused, so the page has to read the
    // outcome from the body. The header lets a page from another host read the reply.
    return context.json(await reply.json(), 200, { 'Access-Control-Allow-Origin': '*' })
  })
  api.get('/videos/app/env/monitor/schedule/list', (call) => {
    const device = deviceOf(call)
    // The days come oldest first and are reversed, so the first page starts with today.
    const days = lastDays(15).reverse()
    return paged(
      days.map((date) => {
        // A day or kind without values has no summary; the optional reads below then leave its
        // fields out of the JSON instead of failing.
        const tem = summaryOf(valuesOf(device, date, false))
        const humi = summaryOf(valuesOf(device, date, true))
        return {
          date: `${date} 00:00:00`,
          ...{ temAvg: tem?.avg, temMax: tem?.max, temMin: tem?.min },
          ...{ humiAvg: humi?.avg, humiMax: humi?.max, humiMin: humi?.min },
        }
      }),
      call.query,
    )
  })
}

/** The stores below a node of their organisation. */
function nodes(api: Api) {
  // Stores without sensors are dropped here, so they neither receive a grade nor appear in a list
  // of this level.
  const measured = (world: World, query: Record<string, unknown>) =>
    storesBelow(world, query).filter((store) => sensorsOf(store).length)

  // Devices are counted store by store and then added up, so equal names in two stores count
  // twice.
  api.get('/videos/app/env/monitor/alarm/device/num', ({ world, query }) =>
    measured(world, query).reduce((sum, store) => sum + devicesIn(todaysAlarms(store)), 0),
  )
  api.get('/videos/app/env/monitor/grade/piechart', ({ world, query }) => {
    const grades = measured(world, query).map((store) => gradeOf(scoreOf(store)))
    // All four grades are returned, with 0 for those that no store has.
    return ['A', 'B', 'C', 'D'].map((grade) => ({
      name: `${grade}级`,
      value: grades.filter((one) => one === grade).length,
    }))
  })
  api.post('/videos/app/env/monitor/event/piechart', ({ world, body }) => {
    // The body is the node's id itself, not an object, so it is wrapped into the shape that
    // measured expects.
    const alarms = measured(world, { structureId: body }).flatMap(todaysAlarms)
    return environmentEvents.map((name) => ({
      name,
      value: alarms.filter(({ event }) => event === name).length,
    }))
  })
  api.post('/videos/app/env/monitor/shop/rank', ({ world, body }) => {
    // Without dates the ranking covers today alone, and without an event it counts all kinds.
    const { beginTime = today(), endTime = today(), event } = body
    const ranked = measured(world, body)
      .map((store) => {
        const alarms = environmentAlarms(store, beginTime, endTime).filter(
          (alarm) => !event || alarm.event === event,
        )
        const { shopId, shopName } = shopOf(store)
        return { shopId, shopName, devices: devicesIn(alarms), alarms: alarms.length }
      })
      .filter(({ alarms }) => alarms)
      .sort((one, other) => other.alarms - one.alarms)
    // Stores without alarms have been removed and the rest sorted with the most alarms first;
    // paging before that would rank each page by itself.
    return paged(ranked, body)
  })
  api.post('/videos/app/env/monitor/grade/list', ({ world, body }) =>
    measured(world, body)
      .map((store) => ({ ...shopOf(store), score: scoreOf(store) }))
      .filter(({ score }) => gradeOf(score) === body.grade)
      .map(({ shopId, shopName, score }) => ({ shopId, shopName, score })),
  )
  api.post('/videos/app/env/monitor/alarm/device/page', ({ world, body }) => {
    // Inside, an empty list drops a device and a list of one keeps it, so filtering and mapping
    // happen in one pass.
    const found = measured(world, body).flatMap((store) => {
      const alarms = todaysAlarms(store)
      return sensorsOf(store).flatMap(({ deviceName, deviceId }) => {
        const own = alarms.filter((alarm) => alarm.deviceName === deviceName)
        const events = [...new Set(own.map(({ event }) => event))]
        const point = pointOf(store, deviceName)
        // The event decides only whether a device is listed. Its alarm count and its event names
        // still cover everything it reported today.
        if (!own.length || (body.event && !events.includes(body.event))) return []
        // pointId counts from 1 and point from 0, so pointId 1 means the first room. A device
        // without a room has -1 and would match only pointId 0.
        if (body.pointId && Number(body.pointId) !== point + 1) return []
        return {
          shopName: shopOf(store).shopName,
          deviceName,
          deviceSn: deviceId,
          alarms: own.length,
          points: roomsOf(store)[point]?.sceneName,
          event: events.join(','),
        }
      })
    })
    return paged(found, body)
  })
  // The ids are positions in the store's room list, matching the comparison in the alarm page
  // above; both must count from 1.
  api.get('/monitor/point/list', ({ world }) =>
    roomsOf(world).map(({ sceneName }, i) => ({ pointId: i + 1, pointName: sceneName })),
  )
  api.post('/data/statistics/ai/alarm/app/temp/shop/page', ({ world, body }) =>
    paged(
      measured(world, body).map((store) => {
        // The number sent for each store is that of its sensors, not of its alarms.
        const { shopId, shopName } = shopOf(store)
        return { shopId, shopName, num: sensorsOf(store).length }
      }),
      body,
    ),
  )
}

/** The air of the stores' rooms, as their devices measure it. */
export default function environment(api: Api) {
  stores(api)
  devices(api)
  nodes(api)
}
