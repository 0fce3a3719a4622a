/*
 * Checks that `fetchPicture` goes past the web view for http addresses alone.
 */
import { expect, test, vi } from 'vitest'

test('a phone fetches stored pictures itself, and the web view those that the app has drawn', async () => {
  const nativePromise = vi.fn(async () => ({ status: 200, data: btoa('stored') }))
  vi.stubGlobal('androidBridge', { postMessage() {} })
  vi.stubGlobal('Capacitor', {
    PluginHeaders: [{ name: 'CapacitorHttp', methods: [{ name: 'get', rtype: 'promise' }] }],
    nativePromise,
  })
  // Imported only now, because `onPhone` is worked out once, on loading, and needs the globals
  // above.
  const { fetchPicture } = await import('./album')

  expect(await (await fetchPicture('https://files.example/code.jpg')).text()).toBe('stored')
  const drawn = URL.createObjectURL(new Blob(['drawn']))
  expect(await (await fetchPicture(drawn)).text()).toBe('drawn')
  // The drawn picture's blob: address added no native call.
  expect(nativePromise).toHaveBeenCalledOnce()
})
