import { BleClient } from '@capacitor-community/bluetooth-le'
import type { NearDevice, WriteTarget } from './bluetooth'

export async function open() {
  try {
    await BleClient.initialize({ androidNeverForLocation: true })
  } catch (error) {
    return /permission/i.test(String(error)) ? 'off' : 'missing'
  }
  return (await BleClient.isEnabled()) ? 'on' : 'off'
}

export const search = (found: (device: NearDevice) => void) =>
  BleClient.requestLEScan({ allowDuplicates: true }, ({ device, localName, rssi }) =>
    found({ deviceId: device.deviceId, name: device.name || localName || '', RSSI: rssi ?? 1 }),
  )

export const stop = () => BleClient.stopLEScan()

export const connected = async (serviceId: string) =>
  (await BleClient.getConnectedDevices([serviceId])).map(({ deviceId }) => deviceId)

export const connect = (deviceId: string) => BleClient.connect(deviceId)
export const disconnect = (deviceId: string) => BleClient.disconnect(deviceId)

/** What takes data without confirming it. */
const silent = new Set<string>()

export async function targets(deviceId: string): Promise<WriteTarget[]> {
  const services = await BleClient.getServices(deviceId)
  return services.flatMap(({ uuid: serviceId, characteristics }) =>
    characteristics
      .filter(({ properties }) => properties.write || properties.writeWithoutResponse)
      .map(({ uuid: characteristicId, properties }) => {
        if (!properties.write) silent.add(deviceId + characteristicId)
        return { deviceId, serviceId, characteristicId }
      }),
  )
}

export function write({ deviceId, serviceId, characteristicId }: WriteTarget, bytes: Uint8Array) {
  const value = new DataView(bytes.buffer, bytes.byteOffset, bytes.byteLength)
  return silent.has(deviceId + characteristicId)
    ? BleClient.writeWithoutResponse(deviceId, serviceId, characteristicId, value)
    : BleClient.write(deviceId, serviceId, characteristicId, value)
}
