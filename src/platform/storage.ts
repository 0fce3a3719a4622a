import type { PreferencesPlugin } from '@capacitor/preferences'
import { onPhone } from './device'
import { isLasting, LASTING_KEYS, SESSION_KEYS } from './storageKeys'

/**
 * Key-value storage that is read synchronously. A phone may clean up web data at any time, so there the values live in
 * the system's preferences, and `loadStorage` reads them into memory at start-up. A browser may refuse its storage, say
 * because the user allows no cookies: then there is only the memory, until the page is closed.
 */
function openStore(name: 'sessionStorage' | 'localStorage'): Record<string, string> {
  try {
    return (!onPhone && window[name]) || {}
  } catch {
    return {}
  }
}

/**
 * A browser may have several windows, each with its own user and store, and with what its pages leave for one another.
 * What `isLasting` is the same in all of them.
 */
export const ofWindow = openStore('sessionStorage')
const ofAll = openStore('localStorage')
const storeOf = (key: string) => (isLasting(key) ? ofAll : ofWindow)

/** A new window begins with what was written last. A key marks the window that has its copy. */
function copyForWindow() {
  if (ofWindow[LASTING_KEYS.window]) return
  for (const [key, value] of Object.entries(ofAll)) if (!isLasting(key)) ofWindow[key] = value
  ofWindow[LASTING_KEYS.window] = 'yes'
}

/** Keys that are copied together: a new window mustn't mix one window's session with another one's store. */
const TOGETHER = Object.values(SESSION_KEYS)
function leaveToNextWindow(key: string) {
  if (isLasting(key)) return
  for (const one of TOGETHER.includes(key) ? TOGETHER : [key]) {
    if (one in ofWindow) ofAll[one] = ofWindow[one]
    else delete ofAll[one]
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
  keys.forEach((key, i) => (storeOf(key)[key] = values[i].value ?? ''))

  const { readSecret, removeSecrets } = await secrets()
  // An iPhone keeps the secrets of a deleted app, and whoever installs it anew may be somebody else.
  if (!keys.length) await removeSecrets().catch(console.error)
  for (const key of SECRETS) {
    const value = await readSecret(key).catch(console.error)
    if (value) storeOf(key)[key] = value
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

export const readText = (key: string): string | null => storeOf(key)[key] ?? null

export function writeText(key: string, value: string) {
  storeOf(key)[key] = value
  if (!onPhone) return leaveToNextWindow(key)
  write(async (store) =>
    SECRETS.includes(key) ? (await secrets()).writeSecret(key, value) : store.set({ key, value }),
  )
}

export function removeText(key: string) {
  delete storeOf(key)[key]
  if (!onPhone) return leaveToNextWindow(key)
  write(async (store) =>
    SECRETS.includes(key) ? (await secrets()).removeSecret(key) : store.remove({ key }),
  )
}

/** The keys that belong to this window; a phone has only one. */
export const storageKeys = () => Object.keys(ofWindow)
