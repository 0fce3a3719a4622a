/*
 * Answers the queries for alarms of one type, for strangers and for people left in rooms, with
 * rows that the alarms store gives for a world. A handled alarm is one whose id is in the set from
 * handledAlarms, and two of the GET handlers here add to that set while they answer. The rows of
 * people left behind are built once per store and then reused.
 */
import { byId, fits, paged, refuse, type Api, type World } from '../api.ts'
import { daysAgo, isBetween, stamp } from '../days.ts'
import { alarmsOf, handledAlarms, PERSON_LEFT, strangersOf } from '../store/alarms.ts'
import { overtempIn } from '../store/screening.ts'

/** People whom a camera found in a room that was to be empty. */
const peopleLeft = (world: World) =>
  world.store.keep('people left', () =>
    ['冷冻库', '更衣室', '干货库'].map((room, i) => ({
      eventName: `${room}有人员遗留`,
      eventTime: stamp(daysAgo(i * 2 + 1, 20, 14 + i * 9)),
      capturePicture: i === 1 ? '' : `/demo/room/${room}.svg,/demo/room/${room} 门口.svg`,
    })),
  )

/** The alarms of one type, and what stands behind the risks that cameras report. */
export default function alarmLists(api: Api) {
  api.get('/data/statistics/alarm/overview/detail', ({ world, query }) => {
    // Risks ask for unread alarms of any day.
    const onlyUnread = query.isRead === '0' || query.dateType === '6'
    return paged(
      alarmsOf(world, query.alarmType).filter(
        (alarm) =>
          (!onlyUnread || !alarm.isRead) &&
          fits(alarm, query, 'category') &&
          isBetween(alarm.alarmTime, query.beginTime, query.endTime),
      ),
      query,
    )
  })
  api.get('/data/statistics/antiepidemic/temperature/event/detail', ({ world, query }) =>
    paged(
      overtempIn(world, query.beginTime, query.endTime).map(({ createTime, faceImage }) => ({
        createTime,
        faceImage,
      })),
      query,
    ),
  )
  api.get('/videos/shop/device/shop/of/device', ({ world }) => {
    // Counts cameras, not alarms: three alarms of one device give 1, because the Set keeps each
    // name once.
    const devices = (category: number) =>
      new Set(
        alarmsOf(world, PERSON_LEFT)
          .filter((alarm) => alarm.category === category)
          .map(({ deviceName }) => deviceName),
      ).size
    return { monitorDeviceCnt: devices(1), dudizDeviceCnt: devices(2) }
  })
  api.get('/home/page/alarm/batch/handle', ({ world, query }) => {
    for (const alarm of alarmsOf(world, query.alarmType)) handledAlarms(world).add(alarm.alarmPlatformId)
  })
  api.get('/videos/alarm/event/detail', ({ world, query }) => {
    // The category is checked before the id, so an alarm that doesn't fit the asked category is
    // refused even if its id exists.
    const asked = alarmsOf(world, PERSON_LEFT).filter((alarm) => fits(alarm, query, 'category'))
    return byId(asked, 'alarmPlatformId', query.alarmId) ?? refuse('报警记录不存在')
  })

  api.get('/videos/alarm/hq/stranger/alarm', ({ world, query }) => {
    const strangers = paged(strangersOf(world), query)
    // Only the strangers on the page that is sent become handled; those on later pages wait until
    // their page is asked for.
    for (const { alarmPlatformId } of strangers.records) handledAlarms(world).add(alarmPlatformId)
    // The index counts within the page, so the fifth and tenth rows of a page go out without a
    // picture.
    return {
      ...strangers,
      records: strangers.records.map(({ event, alarmTime, image }, i) => ({
        eventName: event,
        eventTime: alarmTime,
        capturePicture: i % 5 === 4 ? null : image,
      })),
    }
  })
  api.get('/videos/alarm/iot/device/event/page', ({ world, query }) =>
    paged(query.eventType === '16' ? peopleLeft(world) : [], query),
  )
}
