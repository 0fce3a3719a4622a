import { createHash } from 'node:crypto'
import { createDemo } from './demo.ts'

const demo = createDemo({ VITE_SIGN_SALT: 'salt', VITE_SIGN_VERSION: '1' })

/** For tests of the demo itself: signs somebody in, and returns a function that makes calls as that person. */
export async function signIn(username: string) {
  const login = new URLSearchParams({ username, password: 'Canteen2027' })
  const reply = await demo.request('/api/system/login/app', { method: 'POST', body: login })
  const authorization = `Bearer ${(await reply.json()).data.token}`
  const sign = createHash('md5').update(`${authorization}salt0nonce1`).digest('hex')
  const headers = { authorization, nonce: 'nonce', timestamp: '0', sign, 'content-type': 'application/json' }
  return async (path: string, body?: object) => {
    const sent = body && { method: 'POST', body: JSON.stringify(body) }
    return (await demo.request('/api' + path, { headers, ...sent })).json()
  }
}
