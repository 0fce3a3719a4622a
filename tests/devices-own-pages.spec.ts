/*
 * Covers devices that have pages of their own: an air switch, cameras and a terminal. Tests come
 * in either through a room or straight to the page with `pageOf`. The air switch tests follow a
 * rename from the dialog to the request, including names changed by a second user or left blank.
 * The others check which parts a page shows, what it asks for when a filter changes, and how
 * records are grouped by day.
 */
import { button, dialog, expect, expectPage, test, toast, top } from './app.ts'

const ROOMS = '/pages/wisdom/wisdom-space/index/index?sceneId='
const pageOf = (path: string, deviceId: string) =>
  `/pages/wisdom/wisdom-space/${path}/index?params=${encodeURIComponent(JSON.stringify({ deviceId }))}`

test('an air switch gets a new name, and nothing else changes', async ({ app, page }) => {
  const sent = app.watch('/update/switch/item')
  await app.open(`${ROOMS}35`)
  await top(page).getByText('切配间空开网关').click()
  await expectPage(page, '/pages/wisdom/wisdom-space/air-switch/index')
  // A name isn't sent if the dialog is cancelled.
  const editor = dialog(page, '修改设备名称')
  await button(page, '修改名称').click()
  await editor.getByLabel('设备名称').fill('不要')
  await editor.getByRole('button', { name: '取消' }).click()

  // The watch starts after the page has opened, so its first entry is the log request for the tab
  // chosen next.
  const log = app.watch('/switch/operator/log')
  await top(page).getByRole('tab', { name: '绞肉机插座' }).click()
  await expect.poll(() => log[0]?.query).toEqual({ current: '1', size: '10', switchId: '8602' })
  await button(page, '修改名称').click()
  await expect(editor.getByLabel('设备名称')).toHaveValue('绞肉机插座')
  // A Chinese character counts as two: ten of them make 20, and the letter brings the name to 21,
  // one over the limit.
  await editor.getByLabel('设备名称').fill('一二三四五六七八九十a')
  await editor.getByRole('button', { name: '确定' }).click()
  await expect(toast(page)).toHaveText('开关命名最长是20个字符（10个中文字）')

  // A colleague renames the third one meanwhile.
  const colleague = await app.colleague(pageOf('air-switch', 'KK-60301'))
  await top(colleague).getByRole('tab', { name: '操作台备用插座' }).click()
  await button(colleague, '修改名称').click()
  await dialog(colleague, '修改设备名称').getByLabel('设备名称').fill('冰淇淋机')
  await dialog(colleague, '修改设备名称').getByRole('button', { name: '确定' }).click()
  await expect(toast(colleague)).toHaveText('修改成功')

  // The refused name left the dialog open, so it can simply be filled in again.
  await editor.getByLabel('设备名称').fill('绞肉机')
  await editor.getByRole('button', { name: '确定' }).click()
  await expect(toast(page)).toHaveText('修改成功')
  await expect(top(page).getByRole('tab', { selected: true })).toHaveText('绞肉机')
  // The request carries the names of all three switches. The third must be the colleague's new
  // one, although this page was opened before that change; sending the old name would undo it.
  const names = sent[0].json.map(({ switchName }: { switchName: string }) => switchName)
  expect(names).toEqual(['切菜机插座', '绞肉机', '冰淇淋机'])
})

test('an air switch gets a name beside others that have none', async ({ app, page }) => {
  // Real replies are fetched and passed on with two of the names blanked, so the page meets
  // unnamed switches while everything else stays genuine.
  await page.route('**/api/**', async (route) => {
    const reply = await route.fetch()
    const body = (await reply.text()).replaceAll(/切菜机插座|操作台备用插座/g, '')
    await route.fulfill({ response: reply, body })
  })
  await app.open(pageOf('air-switch', 'KK-60301'))
  await top(page).getByRole('tab', { name: '绞肉机插座' }).click()
  await button(page, '修改名称').click()
  await dialog(page, '修改设备名称').getByLabel('设备名称').fill('绞肉机')
  await dialog(page, '修改设备名称').getByRole('button', { name: '确定' }).click()
  await expect(toast(page)).toHaveText('修改成功')
  // The page reads the names again: the test mustn't end in the middle of an answer.
  await page.unrouteAll({ behavior: 'ignoreErrors' })
})

test('a camera counts guests, another one shows how full each region is', async ({ app, page }) => {
  await app.open(`${ROOMS}39`)
  await button(page, '打餐窗口摄像头').click()
  await expect(top(page).getByText('统计记录')).toBeVisible()
  await expect(top(page).locator('tbody tr')).toHaveCount(7)
  await expect(top(page).getByText('区域人员密度趋势')).toBeHidden()

  // Started before the second camera opens, so that its first request, made without a region, is
  // recorded too.
  const asked = app.watch('/shop/scene/device/passengerFlow/device/density')
  await page.goBack()
  await button(page, '排队区密度摄像头').click()
  await expect(top(page).getByText('统计记录')).toBeHidden()
  await button(page, '全部区域').click()
  await page.getByRole('radio', { name: '排队区2' }).click()
  await button(page, '排队区2').click()
  await page.getByRole('radio', { name: '全部区域' }).click()
  // The whole area is asked for by leaving `regionId` out. Going back to it from region 8302 must
  // drop the id again.
  await expect.poll(() => asked.map(({ json }) => json.regionId)).toEqual([undefined, 8302, undefined])
})

test('a terminal lists what went into stock and out of it, each day once', async ({ app, page }) => {
  const event = (createTime: string, content: string, eventType: number) => ({
    ...{ createTime, content, eventType, createBy: '周敏', title: '' },
  })
  // The two events of 2 August are deliberately apart, with one of 1 August between them.
  await app.answer('/traceability/log/logList', {
    code: 200,
    data: [
      event('2026-08-02 10:00:00', '入库大米', 1),
      event('2026-08-01 09:00:00', '领料', 2),
      event('2026-08-02 08:00:00', '入库大蒜', 3),
    ],
  })
  await app.open(pageOf('device-detail/tracing', 'ZD-70402'))
  await expect(top(page).getByRole('heading', { level: 3 })).toHaveText([/^8月2日/, /^8月1日/])
  // The second event of 2 August moves up beside the first, so that day gets one heading and the
  // later day stays on top.
  await expect(top(page).locator('article')).toHaveText([/入库大米/, /入库大蒜/, /领料/])
  await expect(top(page).locator('article.lit')).toHaveCount(2)
})
