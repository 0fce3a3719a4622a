import { deviceKinds } from '@/features/watch/devices/kinds'
import type { Device } from '@/features/watch/devices/listApi'
import { isOneOf, isSame } from '@/services/codes'

export const isOnline = ({ deviceStatus }: Device) => isSame(deviceStatus, 1)

/** What the charge of its battery reads; an empty text where there is none, or nobody knows. */
export function chargeOf(device: Device) {
  const { electricQuantity: charge } = device
  if (!isOnline(device) || charge === undefined || charge === null || charge === '' || charge === 0) return ''
  return `电量:${Number(charge) > 0 ? charge : 100}%`
}

/** What a sensor's card names beside the button that opens its details; without any of it there is no button. */
export function detailNames(device: Device) {
  const names = [
    device.accessDevice?.deviceName,
    device.airSwitchItems?.length ? '开关信息' : undefined,
    isOneOf(device.typeId, deviceKinds.gateway) ? '从属设备' : undefined,
    isOneOf(device.typeId, deviceKinds.sampleTerminal, deviceKinds.goodsTerminal) ? '详细消息' : undefined,
  ].filter(Boolean)
  return names.length || device.accessDevice ? names.join(' ') : undefined
}

export const portsOf = (device: Device) =>
  isOneOf(device.typeId, deviceKinds.gateway) ? (device.depenceDeviceList ?? []) : undefined

/** What an opened card tells besides its tables. */
export function detailsOf(device: Device) {
  const { accessDevice, loginStatus } = device
  // Of a terminal that is off, nobody knows who is signed in.
  const known = !isSame(device.deviceStatus, 0)
  const details: { label: string; value: string }[] = []
  const tell = (label: string, value: string | null | undefined) =>
    details.push({ label, value: value || '--' })

  if (isOneOf(device.typeId, deviceKinds.sampleTerminal, deviceKinds.goodsTerminal)) {
    tell('版本号', known ? device.version : '')
    tell('登录状态', known ? (isSame(loginStatus, 1) ? '已登录' : '未登录') : '')
    tell('最近登录人', known ? device.nearLoginPerson : '')
  }
  if (isOneOf(device.typeId, deviceKinds.sampleTerminal)) tell('菜品特征', device.foodCharacteristic)
  if (accessDevice && !isOneOf(device.typeId, deviceKinds.goodsTerminal, deviceKinds.gateway)) {
    tell('设备编号', accessDevice.deviceSn)
    tell('设备类型', accessDevice.deviceTypeName)
    tell('设备型号', accessDevice.deviceModel)
    tell('更新时间', accessDevice.updateTime)
  }
  return details
}
