/**
 * How many connected Bluetooth devices offer a service. Rejects when Bluetooth is off, not allowed, or not there at
 * all, as in most browsers.
 */
export async function countConnected(serviceId: string): Promise<number> {
  const { BleClient } = await import('@capacitor-community/bluetooth-le')
  await BleClient.initialize()
  if (!(await BleClient.isEnabled())) throw new Error('Bluetooth is off')
  return (await BleClient.getConnectedDevices([serviceId])).length
}
