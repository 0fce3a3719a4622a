import { countConnected } from '@/platform/bluetooth'
import { stored } from './storage'

/** The label printer that the user chose. */
export interface PrintInfo {
  deviceId: string
  serviceId: string
  characteristicId: string
  name: string
  RSSI?: number
}

const chosen = stored<PrintInfo>('printInfo')

/** Whether the chosen label printer is still connected. One that is gone is forgotten, so that the user is asked again. */
export async function blueTooth(): Promise<boolean> {
  const printer = chosen.read()
  if (!printer) return false
  const connected = await countConnected(printer.serviceId).catch(() => 0)
  if (!connected) chosen.remove()
  return connected > 0
}
