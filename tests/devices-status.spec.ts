/*
 * Drives the device status of a store in the browser, from the store list to the status page and
 * back. The list request is watched from before the first page opens, so the test can compare the
 * last query with the filters chosen so far, and count the requests around the visit to one store.
 */
import { button, expect, expectPage, rest, test, top } from './app.ts'

const SHOPS = '/pages/shop-overview/device-status/select-shop/index'
const STATUS = '/pages/shop-overview/device-status/device-status/index'

test('a store is found by its organisation and its name, and shows how its devices are', async ({
  app,
  page,
}) => {
  const asked = app.watch('/business/shop/list/of/iot')
  const store = top(page).locator('.shop-card')
  await app.open(SHOPS, 'zhoumin')
  await expect(store.first()).toContainText('台物联设备')
  const search = top(page).getByRole('searchbox')
  await search.fill('第一')
  await search.press('Enter')
  await button(page, '全部门店').click()
  await top(page).getByRole('button', { name: '中小学' }).click()
  await expect(top(page).getByRole('navigation').getByRole('button')).toHaveText(['中小学', '请选择'])
  await top(page).getByRole('button', { name: '全部', exact: true }).click()
  await expectPage(page, SHOPS)
  await expect(search).toHaveValue('第一')
  await expect(store).toHaveCount(1)
  await expect
    .poll(() => asked.at(-1)!.query)
    .toEqual({ current: '1', size: '15', name: '第一', structureId: '9001' })
  // Until the answer, the rows of the search before can't be tapped.
  await rest(page)
  // Coming back from the status page has to show the list as it was, without asking again; the
  // number of requests so far is the yardstick for that.
  const before = asked.length

  await store.click()
  await expectPage(page, STATUS)
  const group = (title: string) => top(page).locator('section', { hasText: title })
  await expect(group('干货库')).toContainText('挡鼠板')
  await expect(group('消毒柜')).toContainText('0号消毒柜 待机')
  await expect(group('留样冰箱A')).toContainText('工作模式：冷藏')
  await expect(top(page).getByRole('heading', { name: '烟感' })).toHaveCount(0)
  await button(page, '返回').click()
  await expect(store).toHaveCount(1)
  expect(asked).toHaveLength(before)
})
