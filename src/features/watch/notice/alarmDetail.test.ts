/*
 * Checks the colour picked for an alarm's event and the temperatures drawn from its fields.
 */
import { expect, test } from 'vitest'
import { eventColour, readingsOf } from './alarmDetail'
import type { AlarmDetail } from './api'

// Temperature events must match exactly, so a longer text gets no colour; with both 帽子 and 口罩, the
// earlier 帽子 entry wins.
test.each([
  ['温度过高', '#EF421E'],
  ['温度过高预警', undefined],
  ['未戴帽子、未戴口罩', '#1890FF'],
  ['未戴口罩', '#B292FF'],
  ['', undefined],
  [undefined, undefined],
])('the event %s has the colour %s', (event, colour) => {
  expect(eventColour(event)).toBe(colour)
})

const series = [{ temp: 80, time: '2027-01-01 10:00:00' }]
// The series outranks the single 99, and 0 still counts as a reading.
test.each([
  [{ alarmTemps: JSON.stringify(series), temperature: 99 }, series],
  [{ temperature: 0, createTime: '2027-01-01 10:05:00' }, [{ temp: 0, time: '2027-01-01 10:05:00' }]],
  [{ alarmTemps: '{broken' }, []],
  [{ alarmTemps: '', temperature: null }, []],
])('the readings of %o', (alarm, readings) => {
  expect(readingsOf(alarm as AlarmDetail)).toEqual(readings)
})
