/*
 * Checks which framed addresses get `allow-same-origin`, each from a web origin and from an app
 * origin.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { frameRights } from './framing'

afterEach(() => vi.unstubAllGlobals())

// The URL parser resolves plain `../` steps, so that path becomes `/files/upload/page.html`. It
// leaves `%2F` encoded, and the pattern for the app's own pages admits no percent sign.
test.each([
  ['a dashboard of another host', 'https://screens.example/view/7', true],
  ['a stored file', '/files/upload/page.html', false],
  ['a stored file by its whole address', 'https://app.example/files/upload/page.html', false],
  ['a page that comes with the app', '/hybrid/html/index.html', true],
  ['a way out of its folder', '/hybrid/html/../../files/upload/page.html', false],
  ['an encoded way out', '/hybrid/html/..%2F..%2Ffiles%2Fupload%2Fpage.html', false],
  ['a script', 'javascript:alert(1)', false],
])('%s', (_, address, sharesOrigin) => {
  // An iPhone's pages have an address whose origin a browser calls "null".
  for (const own of ['https://app.example/#/pages', 'capacitor://app.example/#/pages']) {
    vi.stubGlobal('location', new URL(own))
    expect(frameRights(address).includes('allow-same-origin')).toBe(sharesOrigin)
  }
})
