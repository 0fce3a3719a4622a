import { onPhone } from './device'

/** A phone's keychain or keystore. */
const keychain = () => import('@aparajita/capacitor-secure-storage')

// A browser has no such place, and its own password manager to remember for longer. This stand-in keeps a secret
// until the tab is closed; builds for phones (`vite build --mode phone`) leave it out.
const standIn = import.meta.env.MODE !== 'phone' && !onPhone && sessionStorage

export async function readSecret(name: string): Promise<string | null> {
  if (standIn) return standIn.getItem(name)
  const { SecureStorage } = await keychain()
  return SecureStorage.getItem(name)
}

export async function writeSecret(name: string, value: string) {
  if (standIn) return standIn.setItem(name, value)
  const { SecureStorage } = await keychain()
  await SecureStorage.setItem(name, value)
}

export async function removeSecret(name: string) {
  if (standIn) return standIn.removeItem(name)
  const { SecureStorage } = await keychain()
  await SecureStorage.removeItem(name)
}
