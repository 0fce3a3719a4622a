/*
 * Checks the detail pages of sensors, doors, switches and fridges, and the alarm history they lead
 * to. Most tests open a device directly through `pageOf`, which packs the device into the address;
 * the sensor is reached through its scene instead. Replies are set or held before the step that
 * asks for them, and watched requests are compared afterwards to see what was asked and how often.
 * Several tests separate a refused request, which leaves a value unknown, from a successful one
 * that has nothing to report.
 */
import type { Page } from '@playwright/test'
import { button, dialog, expect, expectPage, test, toast, top } from './app.ts'

/**
 * A successful reply. `ok(null)` means there is nothing to report, unlike the replies with code
 * 500 further down.
 */
const ok = (data: unknown) => ({ code: 200, data })
const SCENES = '/pages/wisdom/wisdom-space/index/index'
const HISTORY = '/pages/wisdom/wisdom-space/history/index'

/** The address of a device's page, as its card opens it. */
const pageOf = (deviceId: string, deviceType: number, type: number, sceneTypeId: number) => {
  // The address claims status 1 for every device opened this way; a test that needs another status
  // has to set it in a reply.
  const device = { deviceId, deviceType, deviceName: '设备', deviceStatus: 1 }
  // All values travel as one JSON parameter, which must be encoded because quotes, braces and
  // Chinese characters would not survive in a query as they are.
  const params = JSON.stringify({ device, type, sceneTypeId })
  return `/pages/wisdom/wisdom-space/detail/index?params=${encodeURIComponent(params)}`
}
const section = (page: Page, title: string) =>
  top(page)
    .locator('section')
    .filter({ has: page.getByRole('heading', { name: title }) })

test('a sensor shows its rules, its curves and its last 15 days; its alarms lead to the history', async ({
  app,
  page,
}) => {
  const asked = app.watch('/videos/alarm/fifty/temp/humi/total')
  const history = app.watch('/videos/alarm/history/alarm/page')
  await app.open(`${SCENES}?sceneId=38`)
  await button(page, '干货库温湿度传感器').click()
  await expect(top(page).getByText('今日湿度趋势')).toBeVisible()
  await expect(top(page).getByText('报警事件规则')).toBeHidden()
  await button(page, '展开').click()
  await expect(top(page).getByRole('row', { name: '温度过高规则' })).toContainText('℃')

  const days = section(page, '近15天温湿度数据')
  await expect(days.getByRole('row').last()).toContainText('℃')
  await days.getByRole('tab', { name: '湿度' }).click()
  await expect(days.getByRole('row').last()).toContainText('%RH')
  // Temperature is loaded first, as type 2, and humidity not before its tab is opened, as type 1.
  // Values in a query are strings.
  expect(asked.map(({ query }) => query.type)).toEqual(['2', '1'])

  await button(page, '历史事件').click()
  await expectPage(page, HISTORY)
  await expect(button(page, '干货库温湿度传感器')).toBeVisible()
  // The request may go out after the page is shown, so it is polled for; until then `history[0]`
  // is undefined.
  await expect
    .poll(() => history[0]?.query)
    .toMatchObject({ sceneName: '干货库', deviceName: '干货库温湿度传感器', size: '15' })
})

test('only the back end can say that a door is shut, and that there were no alarms', async ({
  app,
  page,
}) => {
  await app.answer('/videos/alarm/door/concat/open/time', { code: 500, msg: '系统维护中', data: null })
  await app.answer('/videos/alarm/today/alarm/app', { code: 500, msg: '系统维护中', data: null })
  await app.open(pageOf('MC-80507', 25, 1, 34))
  const head = top(page).locator('section').first()
  await expect(head.getByRole('button', { name: '点击重试' })).toBeVisible()
  // After a refusal the state is unknown, so neither a shut door nor a day without alarms may be
  // claimed.
  await expect(head.getByRole('definition')).toHaveText('--')
  await expect(top(page).getByText('今日暂无报警')).toBeHidden()

  // Now both requests succeed with null, which does count as an answer: the door is normal and
  // there were no alarms.
  await app.answer('/videos/alarm/door/concat/open/time', ok(null))
  await app.answer('/videos/alarm/today/alarm/app', ok(null))
  await head.getByRole('button', { name: '点击重试' }).click()
  await expect(head.getByRole('definition')).toHaveText('正常')
  await expect(top(page).getByText('今日暂无报警')).toBeVisible()
})

test('a switch gets another time to turn itself off, and is turned; its log tells', async ({ app, page }) => {
  const sent = app.watch('/iot/device/switch/auto/minute/edit')
  await app.open(pageOf('KG-60303', 31, 3, 33))
  const fan = top(page).locator('article').filter({ hasText: '排风扇' })
  await expect(fan).toContainText('120分钟后关闭')
  // The time of a switch that is on can't be changed.
  await expect(
    top(page).locator('article').filter({ hasText: '照明灯' }).getByRole('button', { name: '自动关停模式' }),
  ).toBeDisabled()
  await fan.getByRole('button', { name: '自动关停模式' }).click()
  // Holding the reply makes the state in between visible: the mode button is disabled until the
  // change is answered.
  const release = await app.hold('/iot/device/switch/auto/minute/edit')
  await dialog(page, '自动关停时长').getByText('130分钟').click()
  await dialog(page, '自动关停时长').getByRole('button', { name: '确定' }).click()
  await expect(fan.getByRole('button', { name: '自动关停模式' })).toBeDisabled()
  release()
  await expect(fan).toContainText('130分钟后关闭')
  // Comparing the whole list also proves that a single request went out, for this switch of the
  // device and no other.
  expect(sent.map(({ json }) => json)).toEqual([
    { switchName: 'switch_2', deviceSn: 'KG-60303', autoMinute: 130 },
  ])

  await fan.getByRole('switch').click()
  await dialog(page, '是否确认开启排风扇').getByRole('button', { name: '确定' }).click()
  await expect(toast(page)).toHaveText('开启成功')
  await expect(fan).toContainText('运行中')
  // The log must put the switching just done at the top.
  await top(page).getByRole('tab', { name: '工作日志' }).click()
  await expect(top(page).locator('article').first()).toContainText('排风扇 远程开启')
})

test('a fridge opens at a tap, one that is offline doesn’t', async ({ app, page }) => {
  const sent = app.watch('/device/remote/open/door')
  await app.open(pageOf('BX-70302', 34, 2, 33))
  await button(page, '远程开门').click()
  await expect(toast(page)).toHaveText('开门成功')
  expect(sent.map(({ query }) => query)).toEqual([{ deviceSn: 'BX-70302' }])

  // The address still says status 1, so after the reload it is this reply with status 0 that
  // disables the button.
  await app.answer('/shop/scene/device/device/info/app', ok({ deviceType: 34, deviceStatus: 0 }))
  await page.reload()
  await expect(button(page, '设备离线')).toBeDisabled()
})

test('the alarm history counts each day once, under the filters that are set', async ({ app, page }) => {
  const lists = app.watch('/videos/alarm/history/alarm/page')
  const totals = app.watch('/videos/alarm/history/alarm/total')
  // The alarms of one day continue on the second page.
  const alarm = (id: number, eventTime: string) => ({
    ...{ id, eventTime, eventName: '温度过高', eventStatus: 1, deviceType: 29, curTemp: 31 },
    ...{ deviceName: '传感器', sceneName: '干货库' },
  })
  // The closing asterisk lets the pattern match the address with its query. Whatever page is asked
  // for, the reply reports two pages and three alarms in all.
  await page.route('**/api/videos/alarm/history/alarm/page*', (route) => {
    const isFirst = new URL(route.request().url()).searchParams.get('current') === '1'
    const records = isFirst
      ? [alarm(1, '2027-03-05 10:00:00'), alarm(2, '2027-03-04 10:00:00')]
      : [alarm(3, '2027-03-04 09:00:00')]
    return route.fulfill({ json: ok({ records, pages: 2, total: 3 }) })
  })
  const release = await app.hold('/videos/alarm/history/alarm/total')
  await app.open(`${HISTORY}?sceneName=${encodeURIComponent('干货库')}`)
  // Two headings stand for three alarms, since two of them share a day. Dashes show while the
  // totals are held back, and 0 only once it has been answered.
  await expect(top(page).getByText('共计--条记录')).toHaveCount(2)
  release()
  await expect(top(page).getByText('共计0条记录')).toHaveCount(2)
  await expect(top(page).locator('article')).toHaveCount(3)
  await expect(top(page).getByText('没有更多信息')).toBeVisible()
  // 4 March is spread over both pages, yet its total is requested once. Each total covers one day,
  // under the scene taken from the address.
  expect(totals.map(({ query }) => [query.beginTime, query.endTime, query.sceneName])).toEqual([
    ['2027-03-05', '2027-03-05', '干货库'],
    ['2027-03-04', '2027-03-04', '干货库'],
  ])
  // The list writes its dates with dots, whereas the totals above use hyphens.
  expect(lists[0].query.beginTime).toMatch(/^\d{4}\.\d\d\.\d\d$/)

  await button(page, '事件类型').click()
  await page.getByRole('radio', { name: 'AI火眼报警' }).click()
  await button(page, '干货库').click()
  await page.getByRole('radio', { name: '重置' }).click()
  await expect(button(page, '场景选择')).toBeVisible()
  // Resetting drops the scene from the query altogether, while the event type chosen before stays
  // in force.
  await expect.poll(() => lists.at(-1)!.query.sceneName).toBeUndefined()
  expect(lists.at(-1)!.query).toMatchObject({ eventType: '13', eventName: 'AI火眼报警' })
})
