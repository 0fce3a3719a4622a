/*
 * These tests search the list of stores, choose one and see what becomes of the choice when it is
 * refused, overtaken or abandoned. A tap on a store first asks the server whether the store may
 * use the app, and only a good answer changes the stored choice and leads home. The tests hold
 * that answer back to tell apart a tap that still counts from one that doesn't. The last two cover
 * users without a store and pages that need one.
 */
import { button, expect, expectPage, test, top } from './app.ts'

const shops = '/pages/tabbar/shops/index'
const home = /#\/pages\/tabbar\/first\/index$/
/**
 * This runs inside the browser through page.evaluate, so it can't use anything from the file
 * around it. It throws if no store is stored.
 */
const chosen = () => JSON.parse(localStorage.getItem('choose-shop')!).shopName

test('a store is searched for and chosen', async ({ page, app }) => {
  const asked = app.watch('/shop/user/user/bind/shop/num')
  await app.open(shops, 'zhoumin')
  await expect(page.getByText('当前管理门店')).toBeVisible()
  await page.getByPlaceholder('搜索门店').fill('星光&阳光')
  await page.keyboard.press('Enter')
  await expect(page.getByText('江南实验小学食堂')).toBeHidden()
  // Opening the list asks as well, so the latest request is looked at. The & must arrive as part
  // of the name; unescaped, it would end the value after "星光". Store 1 is the one chosen at
  // sign-in.
  await expect
    .poll(() => asked.at(-1)?.query)
    .toMatchObject({ current: '1', size: '10', shopName: '星光&阳光', shopId: '1' })
  await page.getByText('星光&阳光幼儿园 #1 食堂').click()
  await expect(page).toHaveURL(home)
  expect(await page.evaluate(chosen)).toBe('星光&阳光幼儿园 #1 食堂')
})

test('a search that finds nothing says so; further pages follow the search', async ({ page, app }) => {
  await app.open(shops, 'zhoumin')
  await page.getByPlaceholder('搜索门店').fill('没有')
  await page.keyboard.press('Enter')
  await expect(page.getByText('未找到相关结果')).toBeVisible()
  await page.getByRole('button', { name: '清空' }).click()
  // The next page is loaded after the search has been emptied, so it has to come from the full
  // list.
  await page.getByText('点击或上拉加载更多').scrollIntoViewIfNeeded()
  await expect(page.getByText('白马湖学校食堂')).toBeVisible()
})

test('a store without the right to the app is refused, and the old one stays', async ({ page, app }) => {
  await app.open(shops, 'zhoumin')
  await page.getByText('滨江职业高中食堂').click()
  await expect(page.getByText('该门店暂无Plenvora权限，请联系管理员')).toBeVisible()
  await page.getByRole('button', { name: '确定' }).click()
  await expect(page.getByText('江南实验小学食堂')).toBeVisible()
  // The refused store was never written down.
  expect(await page.evaluate(chosen)).toBe('滨江第一中学食堂')
})

test('of two quick taps the last counts', async ({ page, app }) => {
  // This answer is never let go, so the first tap stays open. The dollar sign keeps ids such as 20
  // from matching.
  await app.hold(/wisdom\/shop\?shopId=2$/)
  await app.open(shops, 'zhoumin')
  await page.getByText('江南实验小学食堂').click()
  await page.getByText('闻涛中学食堂').click()
  await expect(page).toHaveURL(home)
  expect(await page.evaluate(chosen)).toBe('闻涛中学食堂')
})

test('whoever leaves before the answer stays with the old store', async ({ page, app }) => {
  const answer = await app.hold(/wisdom\/shop\?shopId=6$/)
  await app.open('/pages/tabbar/first/index', 'zhoumin')
  await top(page).getByRole('button', { name: '滨江第一中学食堂' }).click()
  await top(page).getByText('闻涛中学食堂').click()
  await top(page).getByRole('button', { name: '返回' }).click()
  await expect(page).toHaveURL(home)
  // The wait is set up before the answer is released, or the reply could slip by unseen.
  const reply = page.waitForResponse('**/business/shop/is/wisdom/shop?shopId=6')
  answer()
  // Only when the reply has arrived in full does it mean anything that the old store is still
  // chosen.
  await (await reply).finished()
  await expect(top(page).getByRole('button', { name: '滨江第一中学食堂' })).toBeVisible()
  expect(await page.evaluate(chosen)).toBe('滨江第一中学食堂')
})

test('a user without any store is sent back to sign-in', async ({ page, app }) => {
  await app.answer('/shop/user/user/bind/shop/num', { code: 200, data: { records: [], pages: 0 } })
  await app.open(shops)
  await expect(page.getByText('您未关联Plenvora，请联系管理员添加')).toBeVisible()
  await page.getByRole('button', { name: '确定' }).click()
  await expect(page).toHaveURL(/login\/index$/)
  expect(await page.evaluate(() => localStorage.getItem('token'))).toBeNull()
})

test('without a store nothing opens that needs one: it is chosen first', async ({ page, app }) => {
  await app.open('/pages/tabbar/work/index', 'zhoumin')
  // The copy in localStorage stays, yet this window counts as having no store, since it works with
  // its own values.
  await page.evaluate(() => sessionStorage.removeItem('choose-shop'))
  const asked = app.watch('/customs/declaration')
  await button(page, '采购报单').click()
  await expectPage(page, shops)
  await page.goBack()
  await page.goto('/#/pages/traceability/purchase-declaration/declaration-add/index')
  await expectPage(page, shops)
  // The home tab doesn't open without a store either.
  await page.goto('/')
  await page.reload()
  await expectPage(page, shops)
  await top(page).getByText('江南实验小学食堂').click()
  await expect(button(page, '江南实验小学食堂')).toBeVisible()
  // No declarations were asked for, neither by the button nor by the direct address: the store is
  // demanded before the page loads its data.
  expect(asked).toHaveLength(0)
})
