import { onPhone } from './device'
import { ofWindow } from './storage'

/** A phone's keychain or keystore. What is in there stays on this phone: no backup carries it to another one. */
async function keychain() {
  const plugin = await import('@aparajita/capacitor-secure-storage')
  await plugin.SecureStorage.setDefaultKeychainAccess(plugin.KeychainAccess.whenUnlockedThisDeviceOnly)
  return plugin
}

// A browser has no such place, and its own password manager to remember for longer. This stand-in keeps a secret
// until the tab is closed; builds for phones (`vite build --mode phone`) leave it out.
const standIn = import.meta.env.MODE !== 'phone' && !onPhone && ofWindow

export async function readSecret(name: string): Promise<string | null> {
  if (standIn) return standIn[name] ?? null
  const { SecureStorage } = await keychain()
  return SecureStorage.getItem(name)
}

export async function writeSecret(name: string, value: string) {
  if (standIn) return void (standIn[name] = value)
  const { SecureStorage } = await keychain()
  await SecureStorage.setItem(name, value)
}

export async function removeSecret(name: string) {
  if (standIn) return void delete standIn[name]
  const { SecureStorage } = await keychain()
  await SecureStorage.removeItem(name)
}

export async function removeSecrets() {
  const { SecureStorage } = await keychain()
  await SecureStorage.clear()
}
