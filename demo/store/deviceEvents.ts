/*
 * Merges camera and sensor alarms with IoT warnings into one list of device events. Both sources
 * are first brought to the same fields, then sorted together, matched to a device by name and
 * given a type, grade, duration and status. The name links an event to its device and also selects
 * its type and grade.
 */
import type { World } from '../api.ts'
import { stamp, timeOf } from '../days.ts'
import { aiAlarms, iotWarnings } from './alarms.ts'
import { devicesOf, roomsOf } from './rooms.ts'

/** The type and the grade of an event, by its name; without them it has no type of its own and is slight. */
const known: Record<string, [type: number, grade: number] | undefined> = {
  温度过高: [1, 1],
  烟雾报警: [8, 1],
  离人报警: [13, 1],
  地面积水: [12, 2],
  灯管寿命不足: [10, 2],
  冰箱门超时未关: [11, 2],
  挡鼠板未归位: [5, 3],
}
export const gradeOf = (eventName: string) => known[eventName]?.[1] ?? 3

/** What the store's devices reported, the latest first: the records that the messages show, too. */
export const eventsOf = (world: World) =>
  world.store.keep('device events', () => {
    // Alarms without an event name get the one that unnamed stove warnings carry as their type
    // name, so both find the same entry in the table.
    const alarms = aiAlarms(world).map((alarm) => ({
      ...alarm,
      id: alarm.alarmCustomerId,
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
    // The times are compared as text. The index below counts dropped events too.
    return [...alarms, ...warnings]
      .sort((one, other) => other.eventTime.localeCompare(one.eventTime))
      .flatMap(({ id, eventName, eventTime, deviceName, capturePicture, temperature, humidity }, i) => {
        const device = devicesOf(world).find((one) => one.deviceName === deviceName)
        if (!device) return []
        const begun = timeOf(eventTime).getTime()
        // An event that began just now hasn't ended yet.
        const goesOn = Date.now() - begun < 30 * 60_000
        // Ended events get 3 to 26 minutes, less than the 30 that mark them as ended, so their end
        // never lies ahead. At index 5, 35 % 24 is 11, which gives 14.
        const continueTime = goesOn ? Math.round((Date.now() - begun) / 60_000) : 3 + ((i * 7) % 24)
        return {
          id,
          deviceId: device.deviceId,
          deviceType: device.deviceType,
          typeName: device.typeName,
          deviceName,
          shopSceneId: device.shopSceneId,
          sceneName: roomsOf(world).find(({ shopSceneId }) => shopSceneId === device.shopSceneId)?.sceneName,
          eventType: known[eventName]?.[0] ?? 0,
          eventName,
          eventGrade: gradeOf(eventName),
          eventStatus: goesOn ? 1 : 2,
          continueTime,
          curTemp: temperature,
          curHumi: humidity,
          curConcentration: device.deviceType === 33 ? 12 : undefined,
          capturePicture: capturePicture.split(',')[0],
          eventTime,
          updateTime: stamp(new Date(begun + continueTime * 60_000)),
        }
      })
  })
/**
 * Goes by the stored status and doesn't consult the clock again.
 */
export const isOver = ({ eventStatus }: { eventStatus: number }) => eventStatus === 2
