import { countConnected } from '@/platform/bluetooth'
import { getStored, removeStored } from './storage'

/** The label printer that the user chose. */
export interface PrintInfo {
  deviceId: string
  serviceId: string
  characteristicId: string
  name: string
  RSSI?: number
}

const KEY = 'printInfo'

/** Whether the chosen label printer is still connected. One that is gone is forgotten, so that the user is asked again. */
export async function blueTooth(): Promise<boolean> {
  const printer = getStored<PrintInfo>(KEY)
  if (!printer) return false
  const connected = await countConnected(printer.serviceId).catch(() => 0)
  if (!connected) removeStored(KEY)
  return connected > 0
}
