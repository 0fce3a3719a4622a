/*
 * Checks that the same temperature gets a decimal under one alarm type and stays as it came under
 * another, and that 0 and null read empty under both.
 */
import { expect, test } from 'vitest'
import { columnsOf } from './layouts'

test.each([
  [36, '36.0', 36],
  ['5', '5.0', '5'],
  [36.5, '36.5', 36.5],
  // A sensor that measured nothing.
  [0, '', ''],
  [null, '', ''],
])('%o degrees are %o beside others, and %o alone', (temperature, padded, alone) => {
  const alarm = { alarmPlatformId: 1, temperature }
  expect(columnsOf('测温异常报警')!.温度(alarm)).toBe(padded)
  expect(columnsOf('温度过高预警')!.温度(alarm)).toBe(alone)
})
