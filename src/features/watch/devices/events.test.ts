/*
 * Checks how the figures of device events are put into words: the value with its note, the choice
 * between temperature and humidity by name, and the short figure for one column.
 */
import { expect, test } from 'vitest'
import { figureOf, measureOf } from './events'
import type { DeviceEvent } from './reportApi'

test.each<[Partial<DeviceEvent>, string]>([
  [{ deviceType: 29, eventType: 1, curTemp: 31.6, curHumi: 70 }, '31.6℃ 最高温度'],
  [{ deviceType: '29', eventType: '3', curTemp: 31.6, curHumi: 82 }, '82%RH 最高湿度'],
  [{ deviceType: 56, eventType: 2, curTemp: -21 }, '-21℃ 温度异常'],
  [{ deviceType: 33, curConcentration: 12 }, '12% 可燃气浓度'],
  [{ deviceType: 65, continueTime: 9, eventStatus: 2 }, '9min 状态结束'],
  [{ deviceType: 38, continueTime: 9, eventStatus: 1 }, '9分钟 状态持续'],
  [{ deviceType: 38, continueTime: null, eventStatus: 1 }, '0分钟 状态持续'],
])('the event %o reads %s', (fields, text) => {
  // The fields of a case come last and win over these defaults; the thermometer's case takes its
  // note from the default name.
  const { value, note } = measureOf({
    eventName: '温度异常',
    eventTime: '',
    deviceName: '',
    ...fields,
  } as DeviceEvent)
  expect(`${value} ${note}`).toBe(text)
})

test('in the alarm history the name of an event tells temperatures from humidities', () => {
  // The type says temperature in both checks, so the 82%RH for 低电量 proves that the name alone
  // decides.
  const event = { deviceType: 29, eventType: 1, curTemp: 31, curHumi: 82, eventTime: '', deviceName: '' }
  expect(measureOf({ ...event, eventName: '温度过高' }, true).value).toBe('31℃')
  expect(measureOf({ ...event, eventName: '低电量' }, true).value).toBe('82%RH')
})

test.each([
  [1, '31℃'],
  ['4', '82%RH'],
  [8, '12%'],
  [15, '9分钟'],
  [10, ''],
])('today’s event of type %s reads "%s"', (eventType, text) => {
  // Every figure is filled in, so only the type can pick one; type 10 picks none.
  const measured = { curTemp: 31, curHumi: 82, curConcentration: 12, continueTime: 9 }
  expect(
    figureOf({ ...measured, eventType, eventName: '', eventTime: '', deviceName: '', deviceType: 0 }),
  ).toBe(text)
})
