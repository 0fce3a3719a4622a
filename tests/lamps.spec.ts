/*
 * Follows one lamp through its card in a room, its own page, its plans and its hours of life. The
 * steps within a test build on each other: a lamp must be started before it can be stopped, and a
 * plan added before it can be edited. Where a reply has to be odd, a route fetches the real one
 * and changes only the fields in question.
 */
import { button, dialog, expect, expectPage, rest, test, toast, top } from './app.ts'

const ROOM = '/pages/wisdom/wisdom-space/index/index?sceneId=33'
const params = JSON.stringify({ deviceId: 'ZW-80504', bindDeviceSn: 'ZW+80504', shopSceneId: 33 })
/**
 * The serial number has a plus where the device id has a minus. Encoding turns it into %2B; a bare
 * plus in a query may be read as a space.
 */
const LAMP = `/pages/wisdom/wisdom-space/wireless-switch/index?params=${encodeURIComponent(params)}`

test('a lamp is started on its page, burns on its card, and is stopped again', async ({ app, page }) => {
  const sent = app.watch('/shop/scene/device/update/device/status')
  await app.open(ROOM)
  await button(page, '备餐间2号紫外线灯').click()
  await expectPage(page, '/pages/wisdom/wisdom-space/wireless-switch/index')
  await button(page, '开始消毒').click()
  await dialog(page, '设置消毒时长').getByRole('button', { name: '开始消毒' }).click()
  // The countdown starts at 30 minutes and may have moved on a second or more before it is read.
  await expect(top(page).getByText(/^(30:00|29:\d\d)$/)).toBeVisible()
  await expect(top(page).locator('article').first()).toContainText('远程开启')
  expect(sent.map(({ query }) => query)).toEqual([{ deviceSn: 'ZW+80504', status: '1', continueTime: '30' }])

  await page.goBack()
  const card = top(page)
    .locator('article')
    .filter({ has: page.getByRole('button', { name: '备餐间2号紫外线灯' }) })
  await expect(card.getByText(/^29:\d\d$/)).toBeVisible()
  await button(page, '备餐间2号紫外线灯').click()

  // A colleague was quicker: the page reads what the lamp does now.
  await app.answer('/shop/scene/device/update/device/status', { code: 200, data: false })
  // Watching starts only here, so reads made before the stop don't count.
  const read = app.watch('/videos/dudiz/device/info')
  await button(page, '停止消毒').click()
  await expect.poll(() => read.length).toBeGreaterThan(0)
  await rest(page)
  await page.unrouteAll()

  // The lamp is slow to report that it was stopped; its minutes are there already.
  await page.route('**/api/videos/dudiz/device/info*', async (route) => {
    const reply = await (await route.fetch()).json()
    Object.assign(reply.data, { mgStatus: 1, disinfectTime: 45 })
    await route.fulfill({ json: reply })
  })
  await button(page, '停止消毒').click()
  await expect(top(page).getByText('今日累计消毒时长 45分钟')).toBeVisible()
  await expect(top(page).getByText('未运行')).toBeVisible()
})

test('a lamp has its own plans and hours', async ({ app, page }) => {
  await app.open(LAMP)
  await expect(top(page).getByText('还未设置定时消毒计划')).toBeVisible()
  await button(page, '添加定时消毒计划').click()
  const editor = dialog(page, '添加定时消毒计划')
  await editor.getByText('开始时间', { exact: true }).click()
  await dialog(page, '选择时间').getByRole('button', { name: '确认' }).click()
  await editor.getByRole('button', { name: '保存' }).click()
  await expect(toast(page)).toHaveText('添加成功')
  await expect(top(page).getByText('00:00~00:30')).toBeVisible()

  // The list has the plan's number as text now, and as a number the next time.
  let asText = true
  await page.route('**/api/disinfect/plan/list', async (route) => {
    const reply = await (await route.fetch()).json()
    // A plan with the number 7 comes as '7' in the first reply, as 7 in the second, as '7' again
    // in the third. Editing must find its plan whichever form the list had.
    for (const plan of reply.data) Object.assign(plan, { planId: asText ? `${plan.planId}` : plan.planId })
    asText = !asText
    await route.fulfill({ json: reply })
  })
  await page.reload()
  await top(page).getByText('00:00~00:30').click()
  const changed = dialog(page, '编辑定时消毒计划')
  await changed.getByText('重复方式').click()
  await page.getByRole('radio', { name: '不重复' }).click()
  await changed.getByRole('button', { name: '保存' }).click()
  await expect(toast(page)).toHaveText('修改成功')
  // Waits for handlers that are still running, so a list being fetched isn't cut off halfway.
  await page.unrouteAll({ behavior: 'wait' })

  await top(page).getByText('使用寿命').click()
  const life = dialog(page, '修改设备使用寿命')
  // As a number this would be 1 and within the range, but the leading zero has to be refused.
  await life.getByLabel('使用寿命').fill('01')
  await life.getByRole('button', { name: '保存' }).click()
  await expect(toast(page)).toHaveText('设备使用寿命仅支持0-1000之间的整数')
  await life.getByLabel('使用寿命').fill('900')
  await life.getByRole('button', { name: '保存' }).click()
  await expect(top(page).getByText('使用寿命：900h')).toBeVisible()
})
