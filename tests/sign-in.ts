import type { Page } from '@playwright/test'
import { md5 } from 'js-md5'
import { demoSettings } from '../demo/settings.ts'

export type Person = 'chenhui' | 'zhoumin' | 'lijianping' | 'xinren'

let counter = 0
/** A store with data of its own: twins of the demo's people work there. */
export const newStore = () => process.pid.toString(36) + Date.now().toString(36) + (counter++).toString(36)
export const twinOf = (person: Person, store = newStore()) => `${person}-${store}`

const { VITE_SIGN_SALT: salt, VITE_SIGN_VERSION: version } = demoSettings

async function readUser(page: Page, token: string) {
  const Authorization = `Bearer ${token}`
  const sign = md5(Authorization + salt + '0' + 'nonce' + version)
  const reply = await page.request.get('/api/system/user/info/get', {
    headers: { Authorization, nonce: 'nonce', timestamp: '0', sign },
  })
  const { user, ...rest } = (await reply.json()).data
  return { ...user, ...rest }
}

/** Signs in behind the scenes, with the first store chosen; a reload keeps changes that the page has made since. */
export async function signIn(page: Page, person: Person, store?: string) {
  const reply = await page.request.post('/api/system/login/app', {
    form: { username: twinOf(person, store), password: 'Canteen2027' },
  })
  const { data, message } = await reply.json()
  if (!data) throw new Error(`${person} can't sign in: ${message}`)
  const shop = { shopId: 1, shopName: '滨江第一中学食堂', customerId: 6, createTime: '2025-08-18 09:00:00' }
  await page.addInitScript(
    ([token, user, shop]) => {
      // Keys with this beginning stay when somebody else signs in.
      const done = `zorvane:signed in with ${token}`
      if (sessionStorage.getItem(done)) return
      sessionStorage.setItem(done, 'yes')
      // A window works with its own values; a phone and further windows begin with the others.
      for (const [key, value] of Object.entries({ token, userInfo: user, 'choose-shop': shop }))
        for (const store of [sessionStorage, localStorage]) store.setItem(key, value)
    },
    [data.token, await readUser(page, data.token), shop].map((value) => JSON.stringify(value)),
  )
}
