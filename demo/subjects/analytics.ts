/*
 * Computes figures on what AI cameras report, for one store or for all stores with cameras below a
 * node. Most POST handlers take the same path: asked picks the stores, seenIn picks each store's
 * alarms of the period, and the handler groups them by time, event, store or camera. Nothing is
 * kept here, so each answer follows the current rows of the alarm and room stores.
 */
import { paged, type Api, type World } from '../api.ts'
import { dayOf, daysAgo, isBetween, lastDays } from '../days.ts'
import { aiAlarms, PESTS } from '../store/alarms.ts'
import { camerasOf, roomsOf } from '../store/rooms.ts'
import { shopOf } from '../store/shops.ts'
import { partsOf } from './alarms-statistics.ts'
import { storesBelow } from './organisation.ts'

const today = () => dayOf(daysAgo(0))

/** The events with their fields in a day's figures. The second store has no cameras for the last one. */
const fields = {
  未戴帽子: 'uncap',
  未戴口罩: 'unfacemask',
  玩手机: 'playPhone',
  垃圾桶未加盖: 'uncover',
  未穿工服: 'ununiform',
  有害生物: 'rats',
  抽烟检测: 'smoke',
}

interface AlarmQuery {
  beginTime?: string
  endTime?: string
  /**
   * Part of an event's name. Without it every event matches, since any text includes the empty
   * one.
   */
  event?: string
}

const BEHAVIOUR = 1
/**
 * Filters and reshapes in one pass: an alarm that fails a test becomes an empty list, which
 * flatMap drops. An alarm without an event counts as one with an empty name, so it is found only
 * when no word is asked for. The rows that come out no longer carry alarmType.
 */
const seenIn = (world: World, { beginTime, endTime, event: word = '' }: AlarmQuery) =>
  aiAlarms(world).flatMap(({ alarmType, event = '', ...alarm }) =>
    [BEHAVIOUR, PESTS].includes(alarmType) &&
    event.includes(word) &&
    isBetween(alarm.alarmTime, beginTime, endTime)
      ? { ...alarm, event }
      : [],
  )

/**
 * Tells cameras apart by name alone, so it has to run on one store's alarms at a time. Cameras of
 * two stores that share a name would otherwise count once.
 */
const devicesIn = (alarms: { deviceName: string }[]) =>
  new Set(alarms.map(({ deviceName }) => deviceName)).size

/** The one store that is asked about, or all stores below a node that have such cameras. */
const asked = (world: World, query: Record<string, string>): World[] =>
  query.shopId ? [world] : storesBelow(world, query).filter((store) => camerasOf(store).length)

/** What the stores' cameras see. */
export default function analytics(api: Api) {
  const path = '/data/statistics/ai/alarm/app'

  api.get('/system/customer/ai/config', () => Object.keys(fields))
  api.get('/nat/ai/bind/shop/check', ({ world }) => world.shopId !== 5)
  api.get(`${path}/api/device/info`, ({ world }) => ({
    total: camerasOf(world).length,
    online: camerasOf(world).filter(({ deviceStatus }) => deviceStatus).length,
  }))
  // A single store that is asked for counts as one shop even without cameras. Then the rate is 0%
  // instead of a division by zero; 7 of 8 cameras online give 88%.
  api.get(`${path}/device/info`, ({ world, query }) => {
    const stores = asked(world, query)
    const cameras = stores.flatMap(camerasOf)
    const online = cameras.filter(({ deviceStatus }) => deviceStatus).length
    return {
      shops: stores.length,
      devices: cameras.length,
      rate: `${cameras.length ? Math.round((online / cameras.length) * 100) : 0}%`,
    }
  })
  api.get(`${path}/alarm/num`, ({ world }) => seenIn(world, { beginTime: today() }).length)
  api.post(`${path}/alarm/device/num`, ({ world, body }) =>
    asked(world, body).reduce((sum, store) => sum + devicesIn(seenIn(store, body)), 0),
  )

  // The alarms of all asked stores go into one series. With equal beginTime and endTime it has 24
  // hourly points, else one point per day.
  api.post(`${path}/trend`, ({ world, body }) => {
    const alarms = asked(world, body).flatMap((store) => seenIn(store, body))
    const parts = partsOf(body)
    return {
      categories: parts.map(({ name }) => name),
      series: [
        {
          name: '报警次数',
          data: parts.map(({ holds }) => alarms.filter(({ alarmTime }) => holds(alarmTime)).length),
        },
      ],
    }
  })
  // The names come from the field table, so an event that isn't listed there has no slice. Here
  // the whole name must match, not just a part of it.
  api.post(`${path}/type/piechart`, ({ world, body }) => {
    const alarms = asked(world, body).flatMap((store) => seenIn(store, body))
    return Object.keys(fields)
      .map((name) => ({ name, value: alarms.filter(({ event }) => event === name).length }))
      .filter(({ value }) => value)
  })
  // Stores without alarms in the period are left out of the ranking.
  api.post(`${path}/shop/rank`, ({ world, body }) => {
    const ranked = asked(world, body)
      .map((store) => {
        const alarms = seenIn(store, body)
        const { shopId, shopName } = shopOf(store)
        return { shopId, shopName, devices: devicesIn(alarms), alarms: alarms.length }
      })
      .filter(({ alarms }) => alarms)
      .sort((one, other) => other.alarms - one.alarms)
    return paged(ranked, body)
  })
  // Lists stores whether or not they have alarms; num is the number of their cameras.
  api.post(`${path}/shop/page`, ({ world, body }) =>
    paged(
      asked(world, body).map((store) => {
        const { shopId, shopName } = shopOf(store)
        return { shopId, shopName, num: camerasOf(store).length }
      }),
      body,
    ),
  )

  // Works on the calling world's store only, without a choice of stores.
  api.post(`${path}/page`, ({ world, body }) => {
    const alarms = seenIn(world, body)
    // The days come from the calendar, not from the alarms, so a day without alarms still gets its
    // row of zeros. Days before the last 90 don't appear, even if the period begins earlier.
    const days = lastDays(90)
      .reverse()
      .filter((day) => isBetween(day, body.beginTime, body.endTime))
    return paged(
      days.map((date) => {
        const ofDay = alarms.filter(({ alarmTime }) => alarmTime.startsWith(date))
        // Swaps each event's name for its field: three alarms of 玩手机 on a day become playPhone: 3.
        const counts = Object.entries(fields).map(([name, field]) => [
          field,
          name === '抽烟检测' && world.shopId === 2
            ? '-'
            : ofDay.filter(({ event }) => event === name).length,
        ])
        return { date, ...Object.fromEntries(counts) }
      }),
      body,
    )
  })
  api.post(`${path}/alarm/device`, ({ world, body }) => {
    const found = asked(world, body).flatMap((store) => {
      const alarms = seenIn(store, body)
      return camerasOf(store).flatMap(({ deviceName, deviceId, shopSceneId }) => {
        const own = alarms.filter((alarm) => alarm.deviceName === deviceName)
        // A point is a room's place in the store's list, counted from 1: pointId 3 means index 2.
        // A camera whose room isn't found has index -1, so its points stay undefined and no
        // pointId from 1 upwards matches it.
        const point = roomsOf(store).findIndex((room) => room.shopSceneId === shopSceneId)
        // The empty list makes flatMap skip cameras without alarms and those at other points.
        if (!own.length || (body.pointId && Number(body.pointId) !== point + 1)) return []
        return {
          deviceName,
          shopName: shopOf(store).shopName,
          deviceSn: deviceId,
          alarms: own.length,
          points: roomsOf(store)[point]?.sceneName,
        }
      })
    })
    return paged(found, body)
  })
}
