import { expect, test, vi } from 'vitest'
import { countConnected } from '@/platform/bluetooth'
import { blueTooth } from './printer'
import { stored } from './storage'

vi.mock('@/platform/bluetooth', () => ({ countConnected: vi.fn() }))
vi.mock('@/platform/storage', () => {
  const values = new Map<string, string>()
  return {
    readText: (key: string) => values.get(key) ?? null,
    writeText: (key: string, value: string) => values.set(key, value),
    removeText: (key: string) => values.delete(key),
  }
})

test('without a chosen printer, Bluetooth isn’t asked', async () => {
  expect(await blueTooth()).toBe(false)
  expect(countConnected).not.toHaveBeenCalled()
})

test.each([
  ['connected', () => Promise.resolve(1), true],
  ['switched off', () => Promise.resolve(0), false],
  ['unreachable, since Bluetooth is off', () => Promise.reject(new Error('off')), false],
])('a printer that is %s', async (_, answer, connected) => {
  const printer = { deviceId: 'a', serviceId: 'ff00', characteristicId: 'ff02', name: '标签打印机' }
  stored('printInfo').write(printer)
  vi.mocked(countConnected).mockImplementation(answer)
  expect(await blueTooth()).toBe(connected)
  expect(countConnected).toHaveBeenCalledWith('ff00')
  expect(stored('printInfo').read()).toEqual(connected ? printer : undefined)
})
