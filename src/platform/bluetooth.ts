import { onPhone } from './device'

/** A device near the phone. */
export interface NearDevice {
  deviceId: string
  name: string
  /** How strong its signal is, in dBm: 0 at most. */
  RSSI: number
}

/** Where on a device something can be written to. */
export interface WriteTarget {
  deviceId: string
  serviceId: string
  characteristicId: string
  /** The device doesn't confirm data that is written there. */
  silent?: boolean
}

/** Bluetooth Low Energy. Every step rejects when it fails. */
export interface Bluetooth {
  /** Whether it can be used: 'off' can be changed in the phone's settings. */
  open(): Promise<'on' | 'off' | 'missing'>
  /** Looks for devices until `stop`; each is handed over once or more. */
  search(found: (device: NearDevice) => void): Promise<void>
  stop(): Promise<void>
  /** Ids of the connected devices; where the phone can tell, only of those that offer the service. */
  connected(serviceId: string): Promise<string[]>
  connect(deviceId: string): Promise<void>
  disconnect(deviceId: string): Promise<void>
  /** The places of a connected device that take data, service by service, those that confirm data first. */
  targets(deviceId: string): Promise<WriteTarget[]>
  write(target: WriteTarget, bytes: Uint8Array): Promise<void>
}

/** No browser lets a page look for devices by itself: there a stand-in printer answers. */
export const loadBluetooth = (): Promise<Bluetooth> =>
  onPhone ? import('./phoneBluetooth') : import('./standInPrinter')
