import { loadBluetooth, type NearDevice, type WriteTarget } from '@/platform/bluetooth'
import { LASTING_KEYS } from '@/platform/storageKeys'
import { showToast, whileLoading } from './feedback'
import { storageItem } from './storage'

/** The label printer that the user chose, and where it takes its data. */
export interface PrintInfo extends WriteTarget {
  name: string
  RSSI?: number
}

const printInfo = storageItem<PrintInfo>(LASTING_KEYS.printer)

export const chosenPrinter = printInfo.read
export const forgetPrinter = printInfo.remove

/** Whether the chosen label printer is still connected. One that is gone is forgotten, so that the user is asked again. */
export async function blueTooth(): Promise<boolean> {
  const printer = printInfo.read()
  if (!printer) return false
  const connected = await isConnected(printer).catch(() => false)
  if (!connected) forgetPrinter()
  return connected
}

async function isConnected({ deviceId, serviceId }: PrintInfo) {
  const bluetooth = await loadBluetooth()
  // Some phones list every connected device, a watch say, and not only those with the service.
  return (await bluetooth.open()) === 'on' && (await bluetooth.connected(serviceId)).includes(deviceId)
}

const wait = (ms: number) => new Promise((resolve) => setTimeout(resolve, ms))

/**
 * Connects a device, in place of the one `before`, and makes it the chosen printer. If the device can't be written
 * to, it is disconnected, and this rejects.
 */
export async function connectPrinter({ deviceId, name, RSSI }: NearDevice, before?: string) {
  const bluetooth = await loadBluetooth()
  if (before) await bluetooth.disconnect(before).catch(() => {})
  await bluetooth.connect(deviceId)
  try {
    // Printers tell their services only a moment later.
    await wait(1000)
    const [target] = await bluetooth.targets(deviceId)
    if (!target) throw new Error('Nothing to write to')
    printInfo.write({ ...target, name, RSSI })
  } catch (error) {
    await bluetooth.disconnect(deviceId).catch(() => {})
    throw error
  }
}

/** Writes to a printer piece by piece: its memory is small. */
async function printfTSPL(printer: WriteTarget, bytes: Uint8Array, size = 20) {
  const bluetooth = await loadBluetooth()
  for (let start = 0; start < bytes.length; start += size)
    await bluetooth.write(printer, bytes.slice(start, start + size))
}

interface WaitingLabel {
  printer: PrintInfo
  /** Resolves when the label may be printed; only then is it made. */
  due: Promise<unknown>
  make: () => Uint8Array
  aloud: boolean
  /** A single label is printed before the rest of a batch. */
  single: boolean
  done: (printed: boolean) => void
}

/** The whole app has one queue. It goes on when a page is left. */
const queue: WaitingLabel[] = []
let printing = false

async function printNext() {
  if (printing) return
  printing = true
  for (let label = queue[0]; label; label = queue[0]) {
    await label.due
    // A single label may have come in front meanwhile.
    if (label !== queue[0]) continue
    queue.shift()
    label.done(await printLabel(label))
  }
  printing = false
}

/**
 * Prints labels two seconds apart; each is made when its turn comes, and waits for the one before. A single label goes
 * before those of a batch that still wait. For each, a promise tells whether it was printed; undefined is
 * returned when no printer is chosen. The user is told of labels that failed, and of all others when `aloud`.
 */
export function printLabels(labels: (() => Uint8Array)[], aloud = false): Promise<boolean>[] | undefined {
  const printer = printInfo.read()
  if (!printer) return undefined
  const single = labels.length === 1
  const printed = labels.map(
    (make, place) =>
      new Promise<boolean>((done) => {
        const behind = single ? queue.findIndex((waiting) => !waiting.single) : -1
        const due = wait(place * 2000)
        queue.splice(behind < 0 ? queue.length : behind, 0, { printer, due, make, aloud, single, done })
      }),
  )
  printNext()
  return printed
}

async function printLabel({ printer, make, aloud }: WaitingLabel) {
  const print = async () => printfTSPL(printer, make())
  try {
    await (aloud ? whileLoading('打印中', print, { mask: false }) : print())
    if (aloud) showToast('打印成功', { icon: 'success', duration: 500 })
    return true
  } catch {
    showToast('打印失败', { icon: 'fail', duration: 500 })
    return false
  }
}
