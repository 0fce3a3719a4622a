/*
 * Checks the texts that device cards show: the charge, the facts of each kind, the details of an
 * opened card, and the token read from a reply. Devices are built from the few fields that a case
 * is about.
 */
import { expect, test } from 'vitest'
import type { Device } from '@/features/watch/devices/listApi'
import { tokenOf } from '@/features/watch/devices/screenPreview'
import { chargeOf, detailNames, detailsOf } from './details'
import { deviceTabs, type KindName } from './kinds'

const device = (rest: Partial<Device>): Device => ({ deviceId: 1, deviceName: '设备', ...rest })
/**
 * Joins label and value, so that a fact can be compared as one text; a missing value leaves the
 * label and a space.
 */
const texts = (facts: { label: string; value?: unknown }[]) =>
  facts.map(({ label, value }) => `${label} ${value ?? ''}`)

// Only state 1, as number or text, shows a charge. The number 0 hides it, while the text '0' and
// negative charges read 100%.
test.each([
  [1, 86, '电量:86%'],
  ['1', '0', '电量:100%'],
  [1, -5, '电量:100%'],
  [1, 0, ''],
  [1, null, ''],
  [0, 86, ''],
])('in state %s with the charge %s a device reads "%s"', (deviceStatus, electricQuantity, text) => {
  expect(chargeOf(device({ deviceStatus, electricQuantity }))).toBe(text)
})

// Type 48 has its linkage added to the device type, and the dash stays when there is none. Each
// case looks for one fact among the others, so their order isn't checked.
test.each<[KindName, Partial<Device>, string]>([
  ['cameras', { typeId: 48, deviceType: 'AI摄像头' }, '设备类型 AI摄像头-'],
  ['cameras', { typeId: '48', deviceType: 'AI摄像头', linkageMode: '3' }, '设备类型 AI摄像头-断电'],
  ['cameras', { deviceType: '客流摄像机', linkageType: 5 }, '联动模式 密度检测'],
  ['sensors', { sceneName: '' }, '场景空间 --'],
  ['sensors', { deviceType: '智能空开网关', channelCnt: 8 }, '通电开关 8'],
  ['sensors', { updateTime: '', createTime: '2027-01-01' }, '更新时间 2027-01-01'],
  ['entrances', { deviceTypeName: '测温门禁' }, '设备类型 测温门禁'],
  ['screens', { deviceType: '58', shopSceneName: '备餐间' }, '所属场景 备餐间'],
])('%s tell what belongs to them', (kind, fields, fact) => {
  expect(texts(deviceTabs[kind].facts(device(fields)))).toContain(fact)
})

test('a terminal that is off doesn’t tell who is signed in; others tell their gateway', () => {
  const off = device({
    typeId: 42,
    deviceStatus: 0,
    version: '2.4',
    loginStatus: 1,
    foodCharacteristic: '12',
  })
  // The version and login are given above and still read as dashes, because the state is 0; 菜品特征
  // doesn't depend on the state.
  expect(texts(detailsOf(off))).toEqual(['版本号 --', '登录状态 --', '最近登录人 --', '菜品特征 12'])
  const sensor = device({ typeId: 29, accessDevice: { deviceSn: 'WG-1', deviceModel: '' } })
  expect(texts(detailsOf(sensor))).toEqual(['设备编号 WG-1', '设备类型 --', '设备型号 --', '更新时间 --'])
  // A gateway without a name gives an empty text, not undefined: the button is there, only without
  // words.
  expect(detailNames(sensor)).toBe('')
  expect(detailNames(device({ typeId: 29 }))).toBeUndefined()
})

// Text that isn't JSON, or no text at all, gives undefined instead of throwing.
test.each([
  ['{"code":200,"data":{"token":"a+b"}}', 'a+b'],
  ['{"code":500,"data":null}', undefined],
  ['<html>', undefined],
  [null, undefined],
])('from %s the token %s is read', (text, token) => {
  expect(tokenOf(text)).toBe(token)
})
