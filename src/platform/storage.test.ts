/*
 * Runs the storage as on a phone, through the plugins' own code, down to a faked bridge. Calls
 * arrive in `nativePromise`, which serves preferences from `kept` and the keychain from `secrets`.
 * Each test fills these two first and imports `./storage` afterwards, since `loadStorage` copies
 * them into memory.
 */
import { beforeEach, expect, test, vi } from 'vitest'

/** What the phone's preferences and its keychain hold. */
const kept: Record<string, string> = {}
const secrets: Record<string, string> = {}

/**
 * Cut off below, so that tests can name their secrets without it.
 */
const PREFIX = 'capacitor-storage_'
const keychain: Record<string, (options: Record<string, string>) => unknown> = {
  internalGetItem: ({ prefixedKey }) => ({ data: secrets[prefixedKey.slice(PREFIX.length)] ?? null }),
  internalSetItem: ({ prefixedKey, data }) => void (secrets[prefixedKey.slice(PREFIX.length)] = data),
  internalRemoveItem: ({ prefixedKey }) => ({ success: delete secrets[prefixedKey.slice(PREFIX.length)] }),
  internalClearItemsWithPrefix: () => Object.keys(secrets).forEach((key) => delete secrets[key]),
}
const plugin = (name: string, ...methods: string[]) => ({
  name,
  methods: methods.map((method) => ({ name: method, rtype: 'promise' })),
})

// The bridge that a phone's web view offers to plugins.
vi.stubGlobal('androidBridge', { postMessage() {} })
vi.stubGlobal('Capacitor', {
  PluginHeaders: [
    plugin('Preferences', 'keys', 'get', 'set', 'remove'),
    plugin('SecureStorage', ...Object.keys(keychain)),
  ],
  // Goes by the method's name alone, which works as long as the two plugins share none. What is
  // left over at the end is `remove`.
  async nativePromise(_plugin: string, method: string, options: Record<string, string> = {}) {
    const { key, value } = options
    if (method in keychain) return keychain[method](options)
    if (method === 'keys') return { keys: Object.keys(kept) }
    if (method === 'get') return { value: kept[key] ?? null }
    if (method === 'set') kept[key] = value
    else delete kept[key]
  },
})

beforeEach(() => {
  // The module keeps values in its memory, so the next test needs a fresh one.
  vi.resetModules()
  for (const store of [kept, secrets]) for (const key in store) delete store[key]
})

test("on a phone values come from the system's preferences, and go there; the session is a secret", async () => {
  Object.assign(kept, { shop: '"s-1"', old: '1' })
  secrets.token = '"t-1"'
  const { loadStorage, readText, removeText, writeText } = await import('./storage')
  await loadStorage()
  expect(['shop', 'token', 'missing'].map(readText)).toEqual(['"s-1"', '"t-1"', null])

  // Memory shows the second value at once. The phone must end with it too, which holds only if the
  // writes keep their order.
  writeText('shop', '"s-2"')
  writeText('shop', '"s-3"')
  writeText('token', '"t-2"')
  removeText('old')
  expect(['shop', 'token', 'old'].map(readText)).toEqual(['"s-3"', '"t-2"', null])
  // Writes reach the phone after the calls have returned, so the test waits. `token` must not turn
  // up in `kept`.
  await vi.waitFor(() => expect([kept, secrets]).toEqual([{ shop: '"s-3"' }, { token: '"t-2"' }]))
  removeText('token')
  await vi.waitFor(() => expect(secrets).toEqual({}))
})

test('a new installation begins without the secrets that an iPhone kept of the former one', async () => {
  // `kept` stays empty: that is how `loadStorage` recognises a new installation, and it clears the
  // secrets before it reads the token.
  Object.assign(secrets, { token: '"t-1"', 'remembered-password': 'Canteen2027' })
  const { loadStorage, readText } = await import('./storage')
  await loadStorage()
  expect(readText('token')).toBeNull()
  expect(secrets).toEqual({})
})
