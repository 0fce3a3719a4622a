/*
 * Puts the plugin's proxy between a Vite preview server and a small HTTP server that plays the
 * back end. That server notes each address it is asked for and answers with a script and a loose
 * policy, which the proxy has to replace.
 */
import { createServer } from 'node:http'
import type { AddressInfo } from 'node:net'
import { preview } from 'vite'
import { afterEach, expect, test, vi } from 'vitest'
import { backEnd } from './server.ts'

afterEach(() => vi.unstubAllEnvs())

test('what a real back end serves at the app’s address never runs as the app', async () => {
  const asked: string[] = []
  const host = createServer(({ url = '' }, response) => {
    asked.push(url)
    response.writeHead(200, { 'content-type': 'text/html', 'content-security-policy': 'img-src *' })
    response.end('<script>alert(localStorage.userInfo)</script>')
  }).listen(0)
  // Must be set before the preview starts, as the plugin reads it while Vite is being configured.
  vi.stubEnv('BACKEND', `http://localhost:${(host.address() as AddressInfo).port}`)
  const app = await preview({ configFile: false, plugins: [backEnd()], preview: { port: 0 } })
  const ask = (path: string) => fetch(new URL(path, app.resolvedUrls!.local[0]))

  for (const path of ['/api/upload/evil.html', '/files/upload/evil.html']) {
    const { headers } = await ask(path)
    expect(headers.get('content-security-policy')).toMatch(/^sandbox\b(?!.*allow-same-origin)/)
    expect(headers.get('x-content-type-options')).toBe('nosniff')
  }
  await ask('/apiupload/evil.html')
  await ask('/filesupload/evil.html')
  // Only addresses with the slash after the prefix arrive, and they arrive without the prefix.
  expect(asked).toEqual(['/upload/evil.html', '/upload/evil.html'])

  await app.close()
  host.close()
})
