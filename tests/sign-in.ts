import type { Page } from '@playwright/test'

/** The demo's people; each test gets a twin of its own, with its own data. */
export type Person = 'chenhui' | 'zhoumin' | 'lijianping' | 'xinren'

let counter = 0
export const twinOf = (person: Person) =>
  `${person}-${process.pid.toString(36)}${Date.now().toString(36)}${(counter++).toString(36)}`

/** Signs in behind the scenes, with the first store chosen; a reload keeps what the page has made of it. */
export async function signIn(page: Page, person: Person) {
  const reply = await page.request.post('/api/system/login/app', {
    form: { username: twinOf(person), password: 'Canteen2027' },
  })
  const { data } = await reply.json()
  const shop = { shopId: 1, shopName: '滨江第一中学食堂', customerId: 6, createTime: '2025-08-18 09:00:00' }
  await page.addInitScript(
    ([token, shop]) => {
      if (sessionStorage.getItem('signed-in')) return
      sessionStorage.setItem('signed-in', 'yes')
      localStorage.setItem('token', token)
      localStorage.setItem('choose-shop', shop)
    },
    [JSON.stringify(data.token), JSON.stringify(shop)],
  )
}
