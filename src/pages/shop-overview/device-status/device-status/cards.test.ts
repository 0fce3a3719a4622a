/*
 * Checks how groups of devices become cards: the name and state of a row by type and code, then
 * the order of the cards and the texts of single readings.
 */
import { expect, test } from 'vitest'
import type { StatusDevice } from '@/features/watch/devices/statusApi'
import { statusCards } from './cards'

// A case without a fourth entry expects no state, either because the code is missing or has no
// name, or because the sensor has no states.
test.each<[number, Partial<StatusDevice>, string, string?]>([
  [8, { warnType: 2, warnStatus: 0 }, '挡鼠板', '未闭合'],
  [8, { warnType: '3', warnStatus: '1' }, '防潮光栅', '正常'],
  [8, { warnType: 2, warnStatus: null }, '挡鼠板'],
  [8, { warnType: 1, warnStatus: 1 }, '留样冰箱'],
  [8, { warnType: 0, warnStatus: 0 }, '-'],
  [10, { warnType: 6, warnStatus: 0 }, '紫外线灯', '关闭'],
  [10, { warnType: 0, warnStatus: 1 }, '-', '开启'],
  [9, { fchannel: '', fstatus: 2 }, '0号消毒柜', '待机'],
  [11, { sensorNo: 3, sensorStatus: 2 }, '3号浸泡池', '放水中'],
  [11, { sensorNo: 3, sensorStatus: 0 }, '3号浸泡池'],
])('a device of type %d with %o', (type, device, name, state) => {
  // One group with one device goes in, so the first card and its first row are the ones to look
  // at.
  const [{ rows }] = statusCards([{ type, device: '', items: [{ id: 1, ...device }] }])
  expect([rows![0].name, rows![0].state?.[0]]).toEqual([name, state])
})

test('groups stand in the order of their types, and a reading that is missing is no zero', () => {
  const cards = statusCards([
    { type: 12, device: '冰箱A', items: { tmp: 0, humidity: '', workMode: '1' } },
    { type: 7, device: '水表' },
    { type: '10', device: '备餐间' },
    { type: 12, device: '冰箱B', items: null },
    { type: 11, device: '浸泡池', items: [] },
  ])
  // Type 7 isn't shown, 11 stands before 10, and the two fridges keep the order in which they
  // came.
  expect(cards.map(({ title }) => title)).toEqual(['浸泡池', '备餐间', '冰箱A', '冰箱B'])
  // A temperature of 0 is a reading and keeps its unit; the empty humidity is none.
  expect(cards[2].facts!.map(({ value }) => value)).toEqual(['0℃', '-', '冷冻'])
  expect(cards[3].facts!.map(({ value }) => value)).toEqual(['-', '-', '-'])
})
