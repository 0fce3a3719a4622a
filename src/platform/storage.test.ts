import { expect, test, vi } from 'vitest'

/** The bridge that a phone's web view offers to plugins. */
function bePhone(kept: Record<string, string>) {
  const methods = ['keys', 'get', 'set', 'remove'].map((name) => ({ name, rtype: 'promise' }))
  vi.stubGlobal('androidBridge', { postMessage() {} })
  vi.stubGlobal('Capacitor', {
    PluginHeaders: [{ name: 'Preferences', methods }],
    async nativePromise(_plugin: string, method: string, { key, value }: Record<string, string> = {}) {
      if (method === 'keys') return { keys: Object.keys(kept) }
      if (method === 'get') return { value: kept[key] ?? null }
      if (method === 'set') kept[key] = value
      else delete kept[key]
    },
  })
}

test("on a phone values come from the system's preferences, and go there", async () => {
  const kept: Record<string, string> = { token: '"t-1"', old: '1' }
  bePhone(kept)
  const { loadStorage, readText, removeText, writeText } = await import('./storage')
  await loadStorage()
  expect(readText('token')).toBe('"t-1"')
  expect(readText('missing')).toBeNull()

  writeText('token', '"t-2"')
  writeText('token', '"t-3"')
  removeText('old')
  expect([readText('token'), readText('old')]).toEqual(['"t-3"', null])
  await vi.waitFor(() => expect(kept).toEqual({ token: '"t-3"' }))
})
