/*
 * Checks how a device's JSON settings become limits and a battery threshold, and how readings and
 * charges are judged against them. The helpers build a configuration as text, so parsing is
 * exercised too.
 */
import { expect, test } from 'vitest'
import {
  batteryOf,
  configOf,
  gasLimits,
  humidityLimits,
  isAbnormal,
  isLow,
  nameOf,
  readingOf,
  temperatureLimits,
  typeLineOf,
} from './device'

const online = { deviceStatus: '1' }
const rule = (value: unknown, radio: unknown = 1) => ({ value, radio })
/**
 * The order of the arguments matters: limits are picked by place, the highest temperature first
 * and the lowest second.
 */
const config = (...tempHumiRules: object[]) => configOf(JSON.stringify({ tempHumiRules }))

// Bounds themselves are allowed: with a maximum of 30, 30 passes and 30.5 doesn't. A 0 lies below
// the minimum of 10 but passes, because readingOf makes it undefined.
test.each([
  ['at the upper bound', 30, [rule(30), rule('10')], false],
  ['above it', '30.5', [rule(30), rule('10')], true],
  ['at the lower bound', 10, [rule(30), rule('10')], false],
  ['below it', 9.9, [rule(30), rule('10')], true],
  ['above a bound that is off', 35, [rule(30, 0), rule(10)], false],
  ['a sensor’s 0', 0, [rule(30), rule(10)], false],
  ['no reading', null, [rule(30), rule(10)], false],
  ['no rules', 99, [], false],
])('a temperature %s', (_, value, rules, abnormal) => {
  expect(isAbnormal(online, readingOf(value), temperatureLimits(config(...rules)))).toBe(abnormal)
})

test('an offline device has no abnormal readings', () => {
  expect(isAbnormal({ deviceStatus: 0 }, 50, { max: 30 })).toBe(false)
})

// Both bounds come out undefined, and toEqual treats such keys as absent.
test('two rules say nothing of the humidity', () => {
  expect(humidityLimits(config(rule(30), rule(10)))).toEqual({})
})

// Without readable rules the maximum falls to 0, so 0.1 is abnormal.
test.each([
  ['without rules any gas', '{}', 0.1, true],
  ['no gas', '{}', 0, false],
  ['up to the low alarm', '{"concentrationRules":[{"low":20},{"low":"5","high":20}]}', 5, false],
  ['above it', '{"concentrationRules":[{"low":20},{"low":"5","high":20}]}', 5.1, true],
  ['a configuration that can’t be read', '{"concentrationRules":', 1, true],
])('gas: %s', (_, text, value, abnormal) => {
  expect(isAbnormal(online, readingOf(value), gasLimits(configOf(text)))).toBe(abnormal)
})

// Charges of 0, -3 and undefined become 100; a missing threshold counts as 0, so 5 isn't low.
test.each([
  [20, 20, true],
  ['21', 20, false],
  [0, 20, false],
  [-3, 20, false],
  [undefined, 99, false],
  [5, undefined, false],
])('a battery of %s%% with the threshold %s', (quantity, electric, low) => {
  expect(isLow(batteryOf(quantity), { commonConfig: { electric } })).toBe(low)
})

test('what is fitted to something is known by its kind', () => {
  const sensor = { deviceId: '1', deviceName: '传感器01', deviceType: 29, typeName: '温湿度传感器' }
  expect([nameOf(sensor), typeLineOf(sensor)]).toEqual(['传感器01', '温湿度传感器'])
  const fitted = { ...sensor, bindDeviceTypeName: '冷藏柜' }
  expect([nameOf(fitted), typeLineOf(fitted)]).toEqual(['温湿度传感器', '冷藏柜-温湿度传感器'])
})
