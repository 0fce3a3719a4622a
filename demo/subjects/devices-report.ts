import { paged, type Api, type World } from '../api.ts'
import { dayOf, daysAgo, hoursAgo, stamp, timeOf } from '../days.ts'
import { aiAlarms, iotWarnings } from '../store/alarms.ts'
import { devicesOf, roomsOf } from '../store/rooms.ts'
import { shopOf } from '../store/shops.ts'

/** The type and the grade of an event, by its name; without them it has no type of its own and is slight. */
const known: Record<string, [type: number, grade: number] | undefined> = {
  温度过高: [1, 1],
  烟雾报警: [8, 1],
  离人报警: [13, 1],
  地面积水: [12, 2],
  消毒时长不足: [10, 2],
  冰箱门超时未关: [11, 2],
  挡鼠板未归位: [5, 3],
}

/** What the store's devices reported, the latest first: the records that the messages show, too. */
export const deviceEvents = (world: World) =>
  world.store.keep('device events', () => {
    const alarms = aiAlarms(world).map((alarm) => ({
      ...alarm,
      eventName: alarm.event ?? '离人报警',
      eventTime: alarm.alarmTime,
    }))
    const warnings = iotWarnings(world).map((warning) => ({
      ...warning,
      eventName: warning.event ?? warning.warnTypeName,
      eventTime: warning.warnTime,
      capturePicture: '',
      temperature: undefined,
      humidity: undefined,
    }))
    return [...alarms, ...warnings]
      .sort((one, other) => other.eventTime.localeCompare(one.eventTime))
      .flatMap(({ eventName, eventTime, deviceName, capturePicture, temperature, humidity }, i) => {
        const device = devicesOf(world).find((one) => one.deviceName === deviceName)
        if (!device) return []
        const [eventType, eventGrade] = known[eventName] ?? [0, 3]
        const continueTime = 3 + ((i * 7) % 24)
        return {
          deviceType: device.deviceType,
          deviceName,
          sceneName: roomsOf(world).find(({ shopSceneId }) => shopSceneId === device.shopSceneId)?.sceneName,
          eventType,
          eventName,
          eventGrade,
          // The latest one goes on.
          eventStatus: i ? 2 : 1,
          continueTime,
          curTemp: temperature,
          curHumi: humidity,
          curConcentration: device.deviceType === 33 ? 12 : undefined,
          capturePicture: capturePicture.split(',')[0],
          eventTime,
          updateTime: stamp(new Date(timeOf(eventTime).getTime() + continueTime * 60_000)),
        }
      })
  })

const eventsOn = (world: World, day: string) =>
  deviceEvents(world).filter(({ eventTime }) => eventTime.startsWith(day))

/** How often each name occurs, the most frequent first. */
function countNames(names: string[]) {
  const counts = new Map<string, number>()
  for (const name of names) counts.set(name, (counts.get(name) ?? 0) + 1)
  return [...counts].sort(([, one], [, other]) => other - one)
}

/** The report about a store's devices and what they reported. */
export default function deviceReport(api: Api) {
  const today = () => dayOf(new Date())

  api.get('/shop/scene/device/statistical/report/app', ({ world }) => ({
    shopName: shopOf(world).shopName,
    updateTime: stamp(hoursAgo(0)),
    shopSceneNumber: roomsOf(world).length,
    sceneTypeNumber: new Set(roomsOf(world).map(({ shopSceneTypeId }) => shopSceneTypeId)).size,
    deviceNumber: devicesOf(world).length,
    todayAlarmNumber: eventsOn(world, today()).length,
  }))

  api.get('/videos/alarm/alarm/statistic', ({ world, query }) => {
    const now = eventsOn(world, query.date).length
    const against = (days: number) => {
      const before = eventsOn(world, dayOf(daysAgo(days))).length
      return before ? Math.round(((now - before) / before) * 100) : now && 100
    }
    return {
      todayAlarms: now,
      compareYesterday: against(1),
      compareLastWeekday: against(7),
      compareLastMonthday: String(against(30)),
    }
  })

  api.get('/videos/alarm/event/rank', ({ world, query }) => {
    const events = eventsOn(world, query.date)
    return countNames(events.map(({ eventName }) => eventName)).map(([eventName, eventCount]) => ({
      eventName,
      eventGrade: known[eventName]?.[1] ?? 3,
      eventCount,
      eventRate: Math.round((eventCount / events.length) * 100),
    }))
  })

  api.get('/videos/alarm/alarm/line/chart', ({ world, query }) => {
    const events = eventsOn(world, today()).filter(
      ({ eventType }) => !query.eventType || String(eventType) === query.eventType,
    )
    const hours = Array.from({ length: 12 }, (_, i) => 2 * i)
    return {
      categories: hours.map((hour) => `${String(hour).padStart(2, '0')}:00`),
      series: [
        {
          name: '报警事件',
          data: hours.map(
            (hour) =>
              events.filter(({ eventTime }) => Math.floor(timeOf(eventTime).getHours() / 2) * 2 === hour)
                .length,
          ),
        },
      ],
    }
  })

  api.get('/videos/alarm/device/rank', ({ world, query }) => {
    const ranked = countNames(deviceEvents(world).map(({ deviceName }) => deviceName))
    return paged(
      ranked.map(([deviceName, eventTotal]) => ({ deviceName, eventTotal })),
      query,
    )
  })
  api.get('/videos/alarm/event/log', ({ world, query }) => paged(deviceEvents(world), query))
}
