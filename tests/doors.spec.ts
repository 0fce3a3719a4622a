/*
 * Covers the doors of the stores: their events, opening them remotely, and the alarms about
 * strangers. The first tests follow the filters into the queries, also when the user arrives from
 * a warning. Those about opening a door pass through the choice of a store, where the right to use
 * it and the list of its doors are checked before the door page appears. Failures are forced at
 * each of these stages, because each has to be told to the user in its own way.
 */
import type { Page } from '@playwright/test'
import { button, card, dialog, expect, expectPage, rest, test, toast, top } from './app.ts'

const RISKS = '/pages/food-safety/risk/risk-handle/index'
const pages = '/pages/access-management'
const EVENTS = `${pages}/access-event/index`
const SHOPS = `${pages}/select-shop/index`
const DOORS = `${pages}/remote-open/index`

const choose = (page: Page, name: string) => page.getByRole('radio', { name, exact: true }).click()

test('fevers that the home tab warns of are seen at the doors, and the warning goes', async ({
  app,
  page,
}) => {
  const asked = app.watch('/videos/alarm/access/page')
  await app.open(RISKS)
  const risk = top(page).getByRole('button', { name: /^后厨人员温度异常/ })
  await top(page).getByRole('tab', { name: '严重风险' }).click()
  await risk.click()
  await expectPage(page, EVENTS)
  await expect(card(page, '买买提').first()).toContainText('温度：38℃')
  // The comparison is exact, so arriving from the warning sets the temperature filter and no
  // beginTime. Opened directly, as in the next test, the page does send one.
  expect(asked[0].query).toEqual({
    ...{ current: '1', size: '15', shopId: '1', isApp: 'true', isAbnomalTemperature: '1' },
  })
  await expect(button(page, '体温异常')).toBeVisible()
  await button(page, '返回').click()
  await expectPage(page, RISKS)
  // Having looked at the events is enough to take the warning away; no other step is needed.
  await expect(risk).toHaveCount(0)
})

test('door events are filtered; emptying the search shows everybody again', async ({ app, page }) => {
  const asked = app.watch('/videos/alarm/access/page')
  await app.open(EVENTS)
  await expect(card(page, '测温门禁').first()).toContainText('温度：')
  expect(asked[0].query).toHaveProperty('beginTime')
  await button(page, '体温状态').click()
  await choose(page, '体温异常')
  await button(page, '开门类型').click()
  await choose(page, '测温门禁')
  const search = top(page).getByRole('searchbox')
  await search.fill('没有此人')
  await search.press('Enter')
  await expect(top(page).getByText('还没有门禁事件~')).toBeVisible()
  expect(asked.at(-1)!.query).toMatchObject({ personName: '没有此人', isAbnomalTemperature: '1' })
  await button(page, '清空').click()
  await expect(card(page, '温度：').first()).toBeVisible()
  // 清空 drops the temperature filter along with the search, while the type of door stays chosen.
  // The button then shows 体温状态 again in place of the chosen value.
  expect(asked.at(-1)!.query).not.toHaveProperty('isAbnomalTemperature')
  expect(asked.at(-1)!.query).toHaveProperty('openType', '1')
  await expect(button(page, '体温状态')).toBeVisible()
})

test('a store is found by name or organisation, and its door opened from afar', async ({ app, page }) => {
  const sent = app.watch('/videos/shop/access/device/remote/open')
  await app.open(SHOPS, 'zhoumin')
  await expect(card(page, '滨江第一中学食堂')).toContainText('4个门禁设备')
  await button(page, '全部门店').click()
  await top(page).getByRole('button', { name: '幼儿园' }).click()
  // Its branches come from the back end.
  await expect(top(page).getByRole('navigation')).toContainText('幼儿园')
  await top(page).getByRole('button', { name: '全部', exact: true }).click()
  await expectPage(page, SHOPS)
  await expect(card(page, '中学')).toHaveCount(0)
  await card(page, '星光&阳光幼儿园').click()
  // A store without doors ends in a message and stays on the list, so that the next store can be
  // tapped right away.
  await dialog(page, '当前门店内无门禁设备，请联系管理员').getByRole('button').click()
  await card(page, '彩虹城幼儿园').click()
  await expectPage(page, DOORS)

  // The second tap of the double tap must not open the door again, which the single request
  // confirms.
  await card(page, '正门测温门禁').getByRole('button').dblclick()
  await expect(toast(page)).toHaveText('开门成功')
  expect(sent).toHaveLength(1)

  // The organisation stays chosen, the name doesn't.
  await button(page, '返回').click()
  await expect(card(page, '中学')).toHaveCount(0)
  const search = top(page).getByRole('searchbox')
  await search.fill('彩虹')
  await search.press('Enter')
  await expect(top(page).locator('.shop-card')).toHaveCount(1)
  await card(page, '彩虹').click()
  await expect(card(page, '仓库门').getByRole('button')).toBeVisible()
  await button(page, '返回').click()
  await expect(search).toHaveValue('')
  // This store doesn't match 彩虹, so seeing it shows that the list itself was read without the
  // name, not just that the box was emptied.
  await expect(card(page, '星光&阳光幼儿园')).toBeVisible()
})

test('a door that has gone offline meanwhile says so, and is read again', async ({ app, page }) => {
  // Takes over the timers of the page, so that the wait before the second read can be run through
  // at once.
  await page.clock.install()
  const read = app.watch('/videos/shop/access/device/list')
  await app.open(DOORS)
  await card(page, '仓库门').getByRole('button').click()
  await expect(toast(page)).toHaveText('设备已下线')
  await expect(card(page, '正门').getByRole('button')).toBeDisabled()
  // The failed opening doesn't read the list immediately, which leaves time to prepare the answer
  // that has the door offline.
  expect(read).toHaveLength(1)
  await app.answer('/videos/shop/access/device/list', {
    code: 200,
    data: [{ deviceId: 1, deviceSn: '1', deviceName: '仓库门', deviceStatus: '0' }],
  })
  await page.clock.runFor(3000)
  await expect(card(page, '仓库门')).toContainText('设备已离线')
})

test('no doors open without a yes that they are the user’s; only an agreed answer says that there are none', async ({
  app,
  page,
}) => {
  await app.open(SHOPS, 'zhoumin')
  const refusal = dialog(page, '暂无权限操作，请联系管理员')
  // This store isn't among the user's. The next one gets the same refusal because the check itself
  // fails: without a clear yes, the doors stay closed.
  await card(page, '滨江职业高中').click()
  await refusal.getByRole('button').click()
  await app.answer('/system/user/bind/shop/check', { code: 500, message: '系统繁忙' })
  await card(page, '滨江第一中学').click()
  await refusal.getByRole('button').click()
  // The check has to work again, or the third tap would end at the same refusal and not reach the
  // list of doors.
  await page.unrouteAll()
  await app.answer('/videos/shop/access/device/list', { code: 500, message: '设备服务繁忙' })
  await card(page, '滨江第一中学').click()
  // A failed list shows its own message. Saying that the store has no doors would be a claim that
  // no answer supports.
  await expect(toast(page)).toHaveText('设备服务繁忙')
  await expectPage(page, SHOPS)
})

test('a refused opening says why', async ({ app, page }) => {
  await app.open(SHOPS)
  await card(page, '滨江第一中学').click()
  // This general message becomes a short notice, and the user stays at the doors. A specific
  // reason, as in the next answer, is shown in a dialog, and closing it leads back to the choice
  // of a store.
  await app.answer('/videos/shop/access/device/remote/open', { code: 500, message: '远程开门失败' })
  await card(page, '正门').getByRole('button').click()
  await expect(toast(page)).toHaveText('开门失败')
  await app.answer('/videos/shop/access/device/remote/open', { code: 500, message: '该时段不允许开门' })
  await card(page, '正门').getByRole('button').click()
  await dialog(page, '该时段不允许开门').getByRole('button').click()
  await expectPage(page, SHOPS)
})

test('strangers are filtered by device; a reset of the days shows the last seven', async ({ app, page }) => {
  const asked = app.watch('/videos/alarm/stranger/alarm')
  await app.open(`${pages}/stranger-alarm/index`)
  await expect(card(page, '点位类型：--').first()).toBeVisible()
  await button(page, '设备筛选').click()
  await choose(page, '后门人脸摄像头')
  await expect(card(page, '仓库门')).toHaveCount(0)
  await button(page, '日期筛选').click()
  await page.getByRole('dialog').getByRole('button', { name: '重置' }).click()
  await expect.poll(() => asked.at(-1)!.query).toHaveProperty('beginTime')
  const { beginTime, endTime } = asked.at(-1)!.query
  // The difference in milliseconds is divided by those of a day. Both ends belong to the range, so
  // seven days, such as the 1st to the 7th, are 6 apart.
  expect((Date.parse(endTime) - Date.parse(beginTime)) / 86_400_000).toBe(6)
  // Until the new rows are there, the old ones can't be tapped.
  await rest(page)
  await top(page).locator('.card').first().click()
  await expectPage(page, '/pages/notice/stranger/index')
  // The alarm that opens must come from the chosen camera, which shows that the reset of the days
  // kept the device filter.
  await expect(top(page).getByText('后门人脸摄像头')).toBeVisible()
})
