import type { PreferencesPlugin } from '@capacitor/preferences'
import { onPhone } from './device'
import { LASTING_KEYS, SESSION_KEYS } from './storageKeys'

/**
 * Key-value storage that is read synchronously. A phone may clean up web data at any time, so there the
 * values live in the system's preferences and are mirrored in memory, which `loadStorage` fills at start-up.
 */
const mirror = new Map<string, string>()

/**
 * A browser may have several windows, each with its own user and store: every window works with its own copy, and what
 * was written last is where the next one begins. A key marks the window that has its copy.
 */
function copyForWindow() {
  if (sessionStorage.getItem(LASTING_KEYS.window)) return
  for (const [key, value] of Object.entries(localStorage)) sessionStorage.setItem(key, value)
  sessionStorage.setItem(LASTING_KEYS.window, 'yes')
}

/** Keys that are copied together: a new window mustn't mix one window's session with another one's store. */
const TOGETHER = Object.values(SESSION_KEYS)
function leaveToNextWindow(key: string) {
  for (const one of TOGETHER.includes(key) ? TOGETHER : [key]) {
    const value = sessionStorage.getItem(one)
    if (value === null) localStorage.removeItem(one)
    else localStorage.setItem(one, value)
  }
}

/** The session is as good as a password: a phone keeps it where its secrets are. */
const SECRETS = [SESSION_KEYS.token]
const secrets = () => import('./secret')

// Returns the module, not the plugin: a promise for a phone's plugin itself never settles, since every name of a
// plugin, `then` included, is a call to the phone.
const preferences = () => import('@capacitor/preferences')

export async function loadStorage() {
  if (!onPhone) return copyForWindow()
  const { Preferences: store } = await preferences()
  const { keys } = await store.keys()
  const values = await Promise.all(keys.map((key) => store.get({ key })))
  keys.forEach((key, i) => mirror.set(key, values[i].value ?? ''))

  const { readSecret, removeSecrets } = await secrets()
  // An iPhone keeps the secrets of a deleted app, and whoever installs it anew may be somebody else.
  if (!keys.length) await removeSecrets().catch(console.error)
  for (const key of SECRETS) {
    const value = await readSecret(key).catch(console.error)
    if (value) mirror.set(key, value)
  }
}

// Writes go out one after another: two quick ones must not change places.
let written: Promise<unknown> = Promise.resolve()
function write(step: (store: PreferencesPlugin) => Promise<void>) {
  written = written
    .then(preferences)
    .then(({ Preferences }) => step(Preferences))
    .catch(console.error)
}

export function readText(key: string): string | null {
  return onPhone ? (mirror.get(key) ?? null) : sessionStorage.getItem(key)
}

export function writeText(key: string, value: string) {
  if (!onPhone) {
    sessionStorage.setItem(key, value)
    return leaveToNextWindow(key)
  }
  mirror.set(key, value)
  write(async (store) =>
    SECRETS.includes(key) ? (await secrets()).writeSecret(key, value) : store.set({ key, value }),
  )
}

export function removeText(key: string) {
  if (!onPhone) {
    sessionStorage.removeItem(key)
    return leaveToNextWindow(key)
  }
  mirror.delete(key)
  write(async (store) =>
    SECRETS.includes(key) ? (await secrets()).removeSecret(key) : store.remove({ key }),
  )
}

export const storageKeys = () => (onPhone ? [...mirror.keys()] : Object.keys(sessionStorage))
