/*
 * Checks, with the Bluetooth client mocked, which places `targets` offers and in what order, and
 * that `write` waits after sending data that nobody confirms.
 */
import { BleClient, type BleService } from '@capacitor-community/bluetooth-le'
import { expect, test, vi } from 'vitest'
import { targets, write } from './phoneBluetooth'

vi.mock('@capacitor-community/bluetooth-le', () => ({
  BleClient: { getServices: vi.fn(), write: vi.fn(), writeWithoutResponse: vi.fn() },
}))

/**
 * Builds a service whose characteristics each allow one way of access. The service id is written
 * in full because the general services are recognized by its first eight digits.
 */
const service = (id: string, ...takes: [id: string, way: 'write' | 'writeWithoutResponse' | 'read'][]) => ({
  uuid: `0000${id}-0000-1000-8000-00805f9b34fb`,
  characteristics: takes.map(([uuid, way]) => ({ uuid, properties: { [way]: true } })),
})

test('a label goes where the printer confirms it, never to the name of the device', async () => {
  const services = [
    service('1800', ['name', 'write']),
    service('18f0', ['state', 'read'], ['quick', 'writeWithoutResponse'], ['sure', 'write']),
  ]
  vi.mocked(BleClient.getServices).mockResolvedValue(services as unknown as BleService[])
  const found = await targets('printer')
  // The name's place is gone although it can be written to, and "sure" has moved ahead of "quick".
  expect(found.map(({ characteristicId, silent }) => [characteristicId, silent])).toEqual([
    ['sure', false],
    ['quick', true],
  ])
})

test('what isn’t confirmed leaves the printer time between the pieces', async () => {
  vi.useFakeTimers()
  const target = { deviceId: 'printer', serviceId: '18f0', characteristicId: 'quick', silent: true }
  const done = vi.fn()
  write(target, new Uint8Array(20)).then(done)
  // Halfway through the pause of 20 ms the bytes are sent, but the promise is still open.
  await vi.advanceTimersByTimeAsync(10)
  expect(BleClient.writeWithoutResponse).toHaveBeenCalledOnce()
  expect(done).not.toHaveBeenCalled()
  await vi.advanceTimersByTimeAsync(10)
  expect(done).toHaveBeenCalled()
})
