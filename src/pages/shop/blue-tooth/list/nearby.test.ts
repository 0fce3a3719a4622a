/*
 * Checks which of the devices heard end up in the list and in what order, and how a signal's
 * strength becomes bars.
 */
import { expect, test } from 'vitest'
import type { NearDevice } from '@/platform/bluetooth'
import { keepDevice, listDevices } from './nearby'
import { signalBars } from './signal'

test('devices that may be printers are listed once, strongest first, also when they tell their names late', () => {
  const device = (deviceId: string, name: string, RSSI: number) => ({ deviceId, name, RSSI })
  const found: NearDevice[] = []
  const heard = [
    device('a', '', -60),
    device('a', '打印机', -70),
    device('a', '打印机', -20),
    device('b', '', -40),
    device('c', '未知设备', -40),
    device('d', '手环', 12),
    device('e', '耳机', -50),
    device('f', '已连接', -30),
  ]
  // Of 'a', the entry of -70 stands: the -20 finds its deviceId taken and changes nothing, so 'a'
  // comes after 'e' with -50. 'f' is kept here as well; only listDevices leaves it out, as the
  // connected one.
  heard.forEach((one) => keepDevice(found, one))
  expect(listDevices(found, { deviceId: 'f' }).map(({ deviceId }) => deviceId)).toEqual(['e', 'a'])
})

// The limits are exclusive: -40 passes -70, -60 and -50 but not -40 itself, which makes 1 + 3 = 4
// bars.
test.each([
  [-39, 5],
  [-40, 4],
  [-45, 4],
  [-60, 2],
  [-70, 1],
])('a signal of %i dBm has %i bars', (RSSI, bars) => {
  expect(signalBars(RSSI)).toBe(bars)
})
