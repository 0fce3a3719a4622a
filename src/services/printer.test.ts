import { beforeEach, expect, test, vi } from 'vitest'
import type { Bluetooth, WriteTarget } from '@/platform/bluetooth'
import { showToast } from './feedback'
import { toGBKBytes } from './gbk'
import { blueTooth, chosenPrinter, connectPrinter, forgetPrinter, printLabels } from './printer'
import { storageItem } from './storage'

const bluetooth = vi.hoisted(() => ({
  open: vi.fn(),
  connected: vi.fn(),
  connect: vi.fn(),
  disconnect: vi.fn(),
  targets: vi.fn(),
  write: vi.fn(),
}))
vi.mock('@/platform/bluetooth', () => ({
  loadBluetooth: async () => bluetooth as Partial<Bluetooth>,
}))
vi.mock('./feedback', () => ({ showToast: vi.fn() }))
vi.mock('@/platform/storage', () => {
  const values = new Map<string, string>()
  return {
    readText: (key: string) => values.get(key) ?? null,
    writeText: (key: string, value: string) => values.set(key, value),
    removeText: (key: string) => values.delete(key),
  }
})

const target = { deviceId: 'a', serviceId: 'ff00', characteristicId: 'ff02' }
const printer = { ...target, name: '标签打印机', RSSI: -50 }

beforeEach(() => {
  vi.resetAllMocks()
  vi.useFakeTimers()
  bluetooth.open.mockResolvedValue('on')
  bluetooth.connect.mockResolvedValue(undefined)
  bluetooth.disconnect.mockResolvedValue(undefined)
  forgetPrinter()
})

test('without a chosen printer, Bluetooth isn’t asked', async () => {
  expect(await blueTooth()).toBe(false)
  expect(bluetooth.open).not.toHaveBeenCalled()
})

test.each([
  ['connected', 'on', async () => ['watch', 'a'], true],
  ['switched off, while a watch is connected', 'on', async () => ['watch'], false],
  ['out of reach, since Bluetooth is off', 'off', async () => ['a'], false],
  ['not to be asked for', 'on', () => Promise.reject(new Error('failed')), false],
])('a printer that is %s', async (_, state, answer, connected) => {
  storageItem('printInfo').write(printer)
  bluetooth.open.mockResolvedValue(state)
  bluetooth.connected.mockImplementation(answer)
  expect(await blueTooth()).toBe(connected)
  expect(chosenPrinter()).toEqual(connected ? printer : undefined)
})

test('what can be written to becomes the printer; what can’t is let go and changes nothing', async () => {
  async function connect(targets: WriteTarget[]) {
    bluetooth.targets.mockResolvedValue(targets)
    const result = connectPrinter(printer).then(
      () => 'connected',
      () => 'failed',
    )
    await vi.runAllTimersAsync()
    return result
  }
  expect(await connect([])).toBe('failed')
  expect(bluetooth.disconnect).toHaveBeenCalledWith('a')
  expect(chosenPrinter()).toBeUndefined()
  expect(await connect([target])).toBe('connected')
  expect(chosenPrinter()).toEqual(printer)
})

test('labels go out in pieces, one label at a time; one that fails stops no other', async () => {
  storageItem('printInfo').write(printer)
  const written: [time: number, size: number, first: number][] = []
  const start = Date.now()
  bluetooth.write.mockImplementation(async (_: WriteTarget, bytes: Uint8Array) => {
    written.push([Date.now() - start, bytes.length, bytes[0]])
    if (bytes[0] === 2) throw new Error('out of paper')
    await new Promise((resolve) => setTimeout(resolve, 1500))
  })
  const label = (mark: number, size: number) => () => new Uint8Array(size).fill(mark)
  const impossible = () => new Uint8Array(-1)
  const printed = printLabels([label(1, 41), impossible, label(2, 40), label(3, 20)])!
  await vi.runAllTimersAsync()
  expect(await Promise.all(printed)).toEqual([true, false, false, true])
  expect(written).toEqual([
    [0, 20, 1],
    [1500, 20, 1],
    [3000, 1, 1],
    [4500, 20, 2],
    [6000, 20, 3],
  ])
  expect(vi.mocked(showToast).mock.calls.map(([text]) => text)).toEqual(['打印失败', '打印失败'])
})

test('a single label goes before those of a batch that still wait', async () => {
  storageItem('printInfo').write(printer)
  const printed: number[] = []
  bluetooth.write.mockImplementation(async (_: WriteTarget, [mark]: Uint8Array) => void printed.push(mark))
  const label = (mark: number) => () => new Uint8Array([mark])
  printLabels([1, 2, 3].map(label))
  await vi.advanceTimersByTimeAsync(1000)
  printLabels([label(4)])
  printLabels([label(5)])
  await vi.runAllTimersAsync()
  expect(printed).toEqual([1, 4, 5, 2, 3])
})

test('without a printer nothing is queued', () => {
  expect(printLabels([() => new Uint8Array(1)])).toBeUndefined()
})

test.each([
  ['Ab1"', [0x41, 0x62, 0x31, 0x22]],
  ['留样：', [0xc1, 0xf4, 0xd1, 0xf9, 0xa3, 0xba]],
  ['鱼　片', [0xd3, 0xe3, 0xa1, 0xa1, 0xc6, 0xac]],
  ['鱼😀한', [0xd3, 0xe3, 0x3f, 0x3f]],
])('%s as GBK', (text, bytes) => {
  expect([...toGBKBytes(text)]).toEqual(bytes)
})
