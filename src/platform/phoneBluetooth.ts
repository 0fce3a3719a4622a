/*
 * Reaches Bluetooth Low Energy devices through the phone's plugin. `open` has to come first, since
 * it initializes the client that the other functions share. `targets` needs a connected device,
 * and `write` takes one of its results, whose `silent` flag decides how the bytes are sent.
 */
import { BleClient } from '@capacitor-community/bluetooth-le'
import type { NearDevice, WriteTarget } from './bluetooth'

export async function open() {
  try {
    await BleClient.initialize({ androidNeverForLocation: true })
  } catch (error) {
    // A refused permission shows only in the error's text; it counts as "off", which the user can
    // change in the settings.
    return /permission/i.test(String(error)) ? 'off' : 'missing'
  }
  return (await BleClient.isEnabled()) ? 'on' : 'off'
}

/**
 * Duplicates keep the signal strength up to date, so `found` may get a device many times. A
 * missing strength becomes 1, which no real reading reaches.
 */
export const search = (found: (device: NearDevice) => void) =>
  BleClient.requestLEScan({ allowDuplicates: true }, ({ device, localName, rssi }) =>
    found({ deviceId: device.deviceId, name: device.name || localName || '', RSSI: rssi ?? 1 }),
  )

export const stop = () => BleClient.stopLEScan()

export const connected = async (serviceId: string) =>
  (await BleClient.getConnectedDevices([serviceId])).map(({ deviceId }) => deviceId)

export const connect = (deviceId: string) => BleClient.connect(deviceId)
export const disconnect = (deviceId: string) => BleClient.disconnect(deviceId)

/** Two services that every device has, for its name say: nothing to print on. */
const GENERAL = /^0000180[01]-/

export async function targets(deviceId: string): Promise<WriteTarget[]> {
  const services = await BleClient.getServices(deviceId)
  return services
    .filter(({ uuid }) => !GENERAL.test(uuid))
    .flatMap(({ uuid: serviceId, characteristics }) =>
      characteristics
        .filter(({ properties }) => properties.write || properties.writeWithoutResponse)
        .map(({ uuid, properties }) => {
          // A place that takes data both ways counts as confirming.
          return { deviceId, serviceId, characteristicId: uuid, silent: !properties.write }
        })
        .sort((a, b) => Number(a.silent) - Number(b.silent)),
    )
}

/**
 * In milliseconds.
 */
const PAUSE = 20

export async function write(
  { deviceId, serviceId, characteristicId, silent }: WriteTarget,
  bytes: Uint8Array,
) {
  // Offset and length matter when `bytes` is a slice: without them the whole buffer behind it
  // would be sent.
  const value = new DataView(bytes.buffer, bytes.byteOffset, bytes.byteLength)
  if (!silent) return BleClient.write(deviceId, serviceId, characteristicId, value)
  await BleClient.writeWithoutResponse(deviceId, serviceId, characteristicId, value)
  // An iPhone takes the next piece at once, and drops it if the printer isn't ready.
  await new Promise((resolve) => setTimeout(resolve, PAUSE))
}
