/*
 * Checks the map of stores against prepared answers: which store is chosen, what the card shows,
 * and when a patrol may begin. The tests replace the nearby list, and some also the answers for
 * single stores and permissions, so markers and rows can be counted exactly. Answers may be
 * replaced in the middle of a test, and the next request then gets the new one. The browser's
 * position is fixed for the whole group, and the last test takes the permission away again.
 */
import { button, expect, test, toast } from './app.ts'

const MAP = '/pages/home/map/app-select-shop/index'

// Grants a position before the page opens, so no test waits for a permission prompt.
test.use({ permissions: ['geolocation'], geolocation: { latitude: 30.2108, longitude: 120.2074 } })

/**
 * Seven stores in a row, each a little further south and east than the one before. Ids and
 * coordinates are strings: 丙, at index 2, gets id "3" and latitude 30.2095 - 0.001 = 30.2085.
 */
const stores = ['甲', '乙', '丙', '丁', '戊', '己', '庚'].map((name, i) => ({
  shopId: String(i + 1),
  shopName: `${name}校食堂`,
  shopAddress: `江南大道${i + 1}号`,
  lat: String(30.2095 - i / 2000),
  lng: String(120.212 + i / 3000),
}))

test('the nearest store is chosen, and another one by a tap on its marker', async ({ app, page }) => {
  await app.answer('/business/shop/nearby', { code: 200, data: stores })
  // The address differs from the one in the list (江南大道3号), so seeing it proves that the tap
  // fetched the store itself.
  await app.answer('/business/shop/3', { code: 200, data: { ...stores[2], shopAddress: '江陵路33号' } })
  const asked = app.watch('/business/shop/nearby')
  await app.open(
    MAP + '?latitude=30&shopName=A%5Cu0026B&hasVideopollingPermission=true&hasSpotcheckPermission=1',
  )
  await expect(page.getByRole('heading', { name: '甲校食堂' })).toBeVisible()
  // The phone's position, moved as Chinese maps move it.
  expect(Number(asked[0].query.lat)).toBeCloseTo(30.2084, 3)
  // Three digits allow a difference of less than 0.0005, enough to tell 120.212 from the phone's
  // own 120.2074.
  expect(Number(asked[0].query.lng)).toBeCloseTo(120.212, 3)
  // Seven stores and the user's own position.
  await expect(page.locator('.map-marker')).toHaveCount(8)
  await expect(page.locator('.map-marker.chosen')).toHaveAttribute('title', '甲校食堂')
  // The address gives this permission as true and the one for patrols as 1. The word true alone
  // grants it, so the second button is missing.
  await expect(page.getByRole('button', { name: '门店视频' })).toBeVisible()
  await expect(page.getByRole('button', { name: '督导巡店' })).toHaveCount(0)

  await page.getByTitle('丙校食堂').click()
  await expect(page.locator('.map-marker.chosen')).toHaveAttribute('title', '丙校食堂')
  await expect(page.getByText('江陵路33号')).toBeVisible()
  await page.getByRole('button', { name: '展开附近门店' }).click()
  // The opened list holds five rows, although seven stores are on the map.
  await expect(page.getByRole('listitem')).toHaveCount(5)

  // Far from all stores the map shows none, and the card keeps the last one.
  await app.answer('/business/shop/nearby', { code: 200, data: [] })
  await button(page, '重新定位').click()
  // The one marker left is the user's own, as the next check confirms.
  await expect(page.locator('.map-marker')).toHaveCount(1)
  await expect(page.locator('.map-marker.own')).toBeVisible()
  await expect(page.getByRole('heading', { name: '丙校食堂' })).toBeVisible()
})

test('a refused list says so and leaves the named store in the card', async ({ app, page }) => {
  await app.answer('/business/shop/nearby', { code: 500, msg: '门店查询失败' })
  await app.open(MAP + '?latitude=30&shopName=A%5Cu0026B')
  await expect(toast(page)).toHaveText('门店查询失败')
  await expect(page.getByRole('heading', { name: 'A&B' })).toBeVisible()
  // An answer without a usable message leads to the general text instead of the server's own.
  await app.answer('/business/shop/nearby', { status: 502 })
  await page.getByRole('button', { name: '重新定位' }).click()
  await expect(toast(page)).toHaveText('无法获取数据，请稍后再试')
})

test('an unfinished patrol of another store is only cleared when the user agrees', async ({ app, page }) => {
  await app.answer('/business/shop/nearby', { code: 200, data: stores })
  await app.answer('/videos/shop/device/check/match', { code: 200, data: true })
  await app.open(MAP)
  // The draft is kept per user, so the key can be built once the app has opened and stored who is
  // logged in.
  const key = await page.evaluate(
    () => `zorvane:checktable:spot-check:${JSON.parse(localStorage.getItem('userInfo')!).userId}`,
  )
  const draft = () => page.evaluate((key) => localStorage.getItem(key), key)
  await page.evaluate(
    (key) => localStorage.setItem(key, '{"shopInfo":{"shopId":2,"shopName":"乙校食堂"}}'),
    key,
  )
  // Storage outlives the reload, so the app starts with the draft already in place.
  await page.reload()

  await page.getByRole('button', { name: '展开附近门店' }).click()
  const store = (name: string) => page.getByRole('listitem').filter({ hasText: name }).getByRole('button')

  // Its own store, known by its id as a number: nothing to clear.
  await store('乙校食堂').click()
  await expect(toast(page)).toHaveText('当前版本暂不支持督导巡店')

  // A patrol can begin even if the check tables can't be listed.
  await app.answer('/business/shop/1/1', { code: 500, msg: '系统繁忙' })
  await store('甲校食堂').click()
  // The question names the store the draft belongs to, 乙, not the one just tapped.
  await expect(page.getByRole('dialog')).toContainText(
    '是否清空当前用户的乙校食堂巡查记录，开始其他门店巡查？',
  )
  await page.getByRole('button', { name: '取消' }).click()
  // Cancelling must leave the draft in storage; agreeing below removes it.
  expect(await draft()).not.toBeNull()
  await store('甲校食堂').click()
  await page.getByRole('button', { name: '确定' }).click()
  // Polled, since the draft may go a moment after the click.
  await expect.poll(draft).toBeNull()

  // With the draft gone no question about it comes first, so the refusal is the dialog that shows.
  await app.answer('/videos/shop/device/check/match', { code: 200, data: false })
  await store('甲校食堂').click()
  await expect(page.getByRole('dialog')).toContainText('您暂无权限对该门店进行检查')
})

test('without a position the map shows the stores around its default place', async ({ app, page }) => {
  // Withdrawn before the page opens, so its first attempt to find the phone already fails.
  await page.context().clearPermissions()
  await app.answer('/business/shop/nearby', { code: 200, data: stores })
  const asked = app.watch('/business/shop/nearby')
  await app.open('/pages/home/map/select-shop/index')
  await expect(toast(page)).toHaveText('定位失败，请确认是否开启位置信息')
  // The default place is sent exactly as it stands, without the shift applied to a real position.
  expect(asked[0].query).toEqual({ lat: '30.2084', lng: '120.212' })

  await page.getByTitle('您当前位置').click()
  await expect(toast(page)).toHaveText('您当前位置')
  // Choosing by a tap works without a position, too.
  await page.getByTitle('丙校食堂').click()
  await expect(page.locator('.map-marker.chosen')).toHaveAttribute('title', '丙校食堂')
})
