/*
 * Checks what the cards of a room and the pages of single devices show. Rows go through
 * sensorCard, statusCard or the readings of detailKind, and each resulting reading is flattened to
 * one short text, so a single expected string covers value, unit and tone together. The last table
 * does the same for the rows in which a device's rules are listed.
 */
import { expect, test } from 'vitest'
import { sensorCard, statusCard, type DeviceCard } from './deviceCards'
import { detailKind } from './devicePages'
import type { Reading } from './readings'

const online = { deviceId: 'A+1', deviceName: '设备甲', typeName: '传感器', deviceStatus: 1 }
const offline = { ...online, deviceStatus: 0 }

/**
 * A value of 31 with the unit ℃ and the tone serious becomes "31℃ serious"; "--" drops its unit.
 * Label and icon are left out, so these tests don't notice a change in them.
 */
const write = ({ value, unit = '', tone }: Reading) =>
  value + (value === '--' ? '' : unit) + (tone ? ` ${tone}` : '')
const figures = ({ readings }: Pick<DeviceCard, 'readings'>) => readings.map(write)

/**
 * Temperatures from 10 to 30 and a humidity up to 80 are normal; the empty fourth rule sets no
 * lower bound for humidity. It is text because rows carry their settings as JSON.
 */
const hot = JSON.stringify({
  tempHumiRules: [{ value: 30, radio: 1 }, { value: 10, radio: 1 }, { value: 80, radio: 1 }, {}],
  commonConfig: { electric: 20 },
})

// 31 exceeds the maximum of 30, while a humidity of 60 stays below 80. Both 0 and null count as
// nothing measured. Offline, the measured 31 is hidden, but the number of alarms stays, in grey.
test.each([
  [{ ...online, temValue: '31', humiValue: 60, eventCount: 2 }, ['31℃ serious', '60%RH', '2']],
  [{ ...online, temValue: 0, humiValue: null }, ['-- quiet', '-- quiet', '0']],
  [{ ...offline, temValue: 31, eventCount: 3 }, ['-- quiet', '-- quiet', '3 quiet']],
])('the climate sensor %o', (row, expected) => {
  expect(figures(sensorCard({ ...row, deviceType: '29', sceneConfiguration: hot }))).toEqual(expected)
})

test('a sensor’s battery is low at its threshold; a gas detector has none', () => {
  // Both types get the same settings, so the missing battery of type 33 is due to its kind alone.
  // A charge of 0 counts as not reported and shows as 100%.
  const battery = (deviceType: number, electricQuantity: number) =>
    sensorCard({ ...online, deviceType, electricQuantity, sceneConfiguration: hot }).battery
  expect(battery(29, 20)).toEqual({ text: '电量：20%', low: true })
  expect(battery(29, 21)).toEqual({ text: '电量：21%', low: false })
  expect(battery(29, 0)).toEqual({ text: '电量：100%', low: false })
  expect(battery(33, 5)).toBeUndefined()
})

// Each row gives a title, a device, its flattened readings and its warning. Offline, type 25 loses
// its readings and warns of the connection, while type 34 keeps its running alarm of 12 minutes
// and warns of that. In the last row the device has no bounds of its own, so 9 is judged by the
// shared rules and falls below their minimum of 10.
test.each([
  ['a contact', { ...online, deviceType: 30, todayEventNumber: 3 }, ['3 warning'], undefined],
  ['a quiet one', { ...online, deviceType: 30 }, ['0'], undefined],
  [
    'one with an alarm',
    { ...online, deviceType: 25, event: '门未关' },
    ['门未关 serious'],
    '请注意，尽快恢复正常',
  ],
  ['one offline', { ...offline, deviceType: 25, event: '门未关' }, [], '已离线，请尽快恢复正常'],
  [
    'a fridge whose door is open',
    { ...online, deviceType: '38', curTemp: 4, doorState: 1, todayEventNumber: 2 },
    ['4℃', '门已打开 serious', '2 warning'],
    undefined,
  ],
  [
    'a fridge that tells nothing',
    { ...online, deviceType: 38, doorState: null },
    ['-- quiet', '-- quiet', '-- quiet'],
    undefined,
  ],
  [
    'an offline fridge with an alarm',
    { ...offline, deviceType: 34, curTemp: 9, event: '温度过高', continueTime: 12 },
    ['-- quiet', '12分钟 serious'],
    '请注意，尽快恢复正常',
  ],
  [
    'an offline meter',
    { ...offline, deviceType: 54, powerUseMap: { year: 9 } },
    ['-- quiet', '-- quiet', '-- quiet'],
    undefined,
  ],
  [
    'a meter',
    { ...online, deviceType: 55, waterUseMap: { year: 9, month: 1, day: 0 } },
    ['9m³', '1m³', '0m³'],
    undefined,
  ],
  ['an empty room', { ...online, deviceType: 64, userLegacyStatus: 0, event: '' }, ['无人', '0'], undefined],
  [
    'one that nobody watches now',
    { ...offline, deviceType: 64, userLegacyStatus: 1 },
    ['有人 quiet'],
    undefined,
  ],
  ['an offline terminal', { ...offline, deviceType: 42, foodCharacteristic: 128 }, ['128 quiet'], undefined],
  [
    'a temperature beyond its own bounds',
    { ...online, deviceType: 56, curTemp: 9, tempMax: 8, tempMaxRadio: 1, sceneDeviceConfig: hot },
    ['9℃ serious', '0'],
    undefined,
  ],
  [
    'a temperature beyond its rules',
    { ...online, deviceType: 56, curTemp: 9, sceneDeviceConfig: hot },
    ['9℃ serious', '0'],
    undefined,
  ],
])('the card of %s', (_, row, expected, warning) => {
  const card = statusCard(row)
  expect(figures(card)).toEqual(expected)
  expect(card.warning).toBe(warning)
})

const pageOf = (
  deviceType: number,
  fields: object,
  opened?: { eventName?: string; continueTime?: number } | null,
) => {
  // The fields come last so that a test can override the common ones, such as deviceStatus.
  const device = { ...online, deviceType, ...fields }
  return detailKind(deviceType).readings({ device, card: device, opened }).map(write)
}

// Null means that nothing is open, undefined that no answer is there yet. An open door is shown as
// serious even for an offline device, whereas null leaves an offline one grey.
test('a contact is normal only when the back end says that nothing stands open', () => {
  expect(pageOf(25, {}, null)).toEqual(['正常'])
  expect(pageOf(25, {})).toEqual(['-- quiet'])
  expect(pageOf(25, {}, { continueTime: 7 })).toEqual(['已打开7分钟 serious'])
  expect(pageOf(65, { deviceStatus: 0 }, null)).toEqual(['-- quiet'])
  expect(pageOf(65, { deviceStatus: 0 }, { eventName: '冷库门未关' })).toEqual(['冷库门未关 serious'])
})

// Settings are passed as objects here, not as text. For type 38 the rule that is off disappears
// but the next keeps its number, 2. Type 48 lists a rule whose radio is 0; type 64 drops it.
test.each([
  [
    29,
    {
      tempHumiRules: [
        { radio: 1, value: 30, label: '温度上限', event: '温度过高' },
        { radio: 0 },
        { radio: 1, value: 80, event: '湿度过高' },
      ],
    },
    ['温度过高规则 30℃ 温度过高', '湿度过高规则 80%RH 湿度过高'],
  ],
  [
    33,
    {
      concentrationRules: [
        { type: 'high', low: 20, eventLabel: '高报', event: '浓度过高' },
        { low: 5, high: 20, eventLabel: '低报', event: '浓度偏高' },
      ],
    },
    ['高报 高于20% 浓度过高', '低报 5%~20% 浓度偏高'],
  ],
  [
    38,
    { commonConfig: { tempHigh: 8 }, rules: [{ radio: 0 }, { radio: 1, duration: 10, event: '门未关' }] },
    ['规则2 超过8℃ 10分钟 门未关'],
  ],
  [48, { rules: [{ radio: 0, event: '离人' }] }, ['规则1 离人']],
  [64, { rules: [{ radio: 0, event: '有人' }] }, []],
  [99, { rules: [{ radio: 1, duration: 5, event: '异常' }] }, ['规则1 5分钟 异常']],
])('the rules of a device of type %s', (deviceType, config, expected) => {
  expect(
    detailKind(deviceType)
      .rules!.rows(config)
      .map(({ cells }) => cells.join(' ')),
  ).toEqual(expected)
})
