/*
 * Sums up a store's devices and events as counts, comparisons, rankings and a chart over the day.
 * Everything is worked out from the stored events on each call, so no totals have to be kept up to
 * date. The figures for a day come from eventsOn, and both rankings from countNames, which turns a
 * list of names into pairs of name and count.
 */
import { paged, type Api, type World } from '../api.ts'
import { dayOf, daysAgo, hoursAgo, stamp, timeOf } from '../days.ts'
import { eventsOf, gradeOf } from '../store/deviceEvents.ts'
import { devicesOf, roomsOf } from '../store/rooms.ts'
import { shopOf } from '../store/shops.ts'

/**
 * Compares the beginning of the text, so the day has to be complete: 2026-08 would take in the
 * whole month.
 */
const eventsOn = (world: World, day: string) =>
  eventsOf(world).filter(({ eventTime }) => eventTime.startsWith(day))

/** How often each name occurs, the most frequent first. */
function countNames(names: string[]) {
  const counts = new Map<string, number>()
  for (const name of names) counts.set(name, (counts.get(name) ?? 0) + 1)
  // Names that occur equally often stay in the order in which they first appeared, as the sort is
  // stable.
  return [...counts].sort(([, one], [, other]) => other - one)
}

/** The report about a store's devices and what they reported. */
export default function deviceReport(api: Api) {
  // A function, not a value, because the handlers live longer than a day.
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
      // The change in percent: from 4 events to 6 is 50, from 4 to 3 is -25. With none before,
      // there is nothing to divide by, so it is 100 if there are events now and 0 if not.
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
    // Shares are rounded one by one and may not add up to 100: three kinds with one event each
    // give 33 apiece. Without events the list is empty and nothing is divided.
    return countNames(events.map(({ eventName }) => eventName)).map(([eventName, eventCount]) => ({
      eventName,
      eventGrade: gradeOf(eventName),
      eventCount,
      eventRate: Math.round((eventCount / events.length) * 100),
    }))
  })

  api.get('/videos/alarm/alarm/line/chart', ({ world, query }) => {
    const events = eventsOn(world, today()).filter(
      ({ eventType }) => !query.eventType || String(eventType) === query.eventType,
    )
    // Slots of two hours, named by their first: an event at 13:45 counts for 12:00.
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
    // Ranks over all stored events, not only those of one day.
    const ranked = countNames(eventsOf(world).map(({ deviceName }) => deviceName))
    return paged(
      ranked.map(([deviceName, eventTotal]) => ({ deviceName, eventTotal })),
      query,
    )
  })
  api.get('/videos/alarm/event/log', ({ world, query }) => paged(eventsOf(world), query))
}
