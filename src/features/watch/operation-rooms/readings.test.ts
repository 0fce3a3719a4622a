/*
 * Checks how a room's raw readings become what pages show. Three paths are covered: the latest
 * readings of a room, a past report in detail and the same report in one line. In each the room's
 * type picks the readings.
 */
import { expect, test } from 'vitest'
import type { RoomReport } from './api'
import { detailsOf, latestOf, sayReport } from './readings'

const room = { operationRoomId: 1, operationRoomName: '米面库' }

test('a room shows what its type reads and what was read', () => {
  const readings = { temp: -2.5, humity: null, rat: 1, moistureProof: '2', gas: 4 }
  // -2.5 is rounded by its absolute value, 2.5 to 3, and gets its sign back. humity is left out as
  // null, gas because type 1 doesn't read it. The order is that of the labels in `latestOf`, not
  // of the type's list.
  expect(latestOf({ ...room, ...readings, operationRoomTypeId: '1', tempAlarm: 1 })).toEqual([
    { label: '温度监管', value: '-3℃', serious: true },
    { label: '食材摆放', value: '异常', serious: true },
    { label: '防鼠监管', value: '移开', serious: true },
  ])
  expect(latestOf({ ...room, ...readings, operationRoomTypeId: 3 })).toEqual([
    { label: '燃气浓度', value: '4%', serious: false },
  ])
})

const report = (fields: Partial<RoomReport>) =>
  ({ recordId: 1, operationRoomName: '', createTime: '', recordStatus: 0, ...fields }) as RoomReport

test('a report is judged by what was normal when it was made', () => {
  // There is no humiHigh here, so a humidity of 99 passes below, while 25 exceeds the tempHigh of
  // "20", compared as numbers.
  const operationRoomConfig = JSON.stringify({ tempHigh: '20', gas: 0 })
  const isSerious = (fields: Partial<RoomReport>) =>
    detailsOf(report({ operationRoomConfig, ...fields })).map(({ serious }) => serious)
  expect(isSerious({ operationRoomTypeId: 3, gas: '2' })).toEqual([true])
  expect(isSerious({ operationRoomTypeId: 3, gas: '0' })).toEqual([false])
  expect(isSerious({ operationRoomTypeId: 2, temperature: '25', humidity: '99' })).toEqual([true, false])
  // Without a config there are no bounds at all; `normal`, with its gas limit of 0, doesn't step
  // in.
  expect(isSerious({ operationRoomTypeId: 3, gas: '2', operationRoomConfig: null })).toEqual([false])
})

test('a reading of 0 is one, an empty one isn’t', () => {
  expect(sayReport(report({ operationRoomTypeId: 2, temperature: '0', humidity: '' }))).toBe(
    '温度：0℃  挡鼠板：闭合  湿度：-',
  )
})
