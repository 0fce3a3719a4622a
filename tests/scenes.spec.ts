/*
 * Operates the devices of a store's rooms in a browser: switches, a fridge, lamps and cameras. A
 * test finds a device by the card that carries its name, steers the reply to one request, acts,
 * and then compares the card with what was sent. app.hold keeps matching requests waiting until
 * its returned function is called, so the state in between can be checked. app.loseReply lets an
 * action happen without telling the page, whereas app.answer puts a made-up reply in place. Such
 * replies stay until they are replaced or page.unrouteAll removes them, so the order of these
 * steps matters.
 */
import type { Page } from '@playwright/test'
import { button, dialog, expect, expectPage, test, toast, top } from './app.ts'

const SCENES = '/pages/wisdom/wisdom-space/index/index'
/**
 * A successful reply around the given data. ok(false) is thus a valid "no", unlike a refusal,
 * which has another code.
 */
const ok = (data: unknown) => ({ code: 200, data })
const KITCHEN = `${SCENES}?sceneId=33`
/**
 * The name must match exactly, or a device whose name contains another's would be found too. The
 * inner locator starts from page because it is looked up within each article.
 */
const card = (page: Page, name: string) =>
  top(page)
    .locator('article')
    .filter({ has: page.getByRole('button', { name, exact: true }) })

test('rooms are swiped through; each shows its own devices, and nothing of the one before', async ({
  app,
  page,
}) => {
  await app.open(SCENES)
  await expect(top(page).getByText('9个')).toBeVisible()
  await expect(card(page, '冷藏库温湿度传感器')).toContainText('当前温度')
  // Holds back the new room's devices and their states. The old room's card must then vanish by
  // itself, not because new data has replaced it.
  const release = await app.hold(/env\/list|event\/number/)
  await top(page).getByRole('button', { name: '烹饪间' }).click()
  await expect(card(page, '冷藏库温湿度传感器')).toHaveCount(0)
  release()
  await expect(card(page, '烹饪间燃气探测器')).toContainText('燃气浓度')

  // Guests are counted in the hall, goods in the receiving area.
  await app.open(`${SCENES}?sceneId=39`)
  await expect(top(page).getByText('客流量统计')).toBeVisible()
  await expect(card(page, '排队区密度摄像头')).toContainText('暂未关联档口')
  await app.open(`${SCENES}?sceneId=34`)
  await expect(top(page).getByText('出入库状况')).toBeVisible()
  await expect(top(page).getByText('客流量统计')).toBeHidden()
})

test('a device opens with its serial number as it is, unless it was taken away', async ({ app, page }) => {
  const asked = app.watch('/shop/scene/device/un/bind')
  await app.open(`${SCENES}?sceneId=39`)
  await button(page, '正门测温门禁').click()
  await expectPage(page, '/pages/wisdom/wisdom-space/detail/index')
  // An unencoded + in a query is read as a space, which would give "RL 88013". Getting the plus
  // back shows that it was encoded.
  expect(asked[0].query).toEqual({ shopSceneId: '39', deviceSn: 'RL+88013' })
  // The detail page receives its device as JSON in one parameter; get() undoes the URL encoding
  // before it is parsed.
  const params = new URLSearchParams(page.url().split('?')[1]).get('params')!
  expect(JSON.parse(params)).toMatchObject({ type: 2, sceneTypeId: 39, device: { deviceId: 'RL+88013' } })

  await page.goBack()
  // A refusal says nothing about the device.
  await app.answer('/shop/scene/device/un/bind', { code: 500, msg: '系统维护中', data: false })
  await button(page, '正门测温门禁').click()
  await expect(toast(page)).toHaveText('系统维护中')
  await app.answer('/shop/scene/device/un/bind', ok(false))
  await button(page, '正门测温门禁').click()
  await expect(dialog(page, '当前设备已被解绑')).toBeVisible()
})

test('a store without rooms leads home; a room that was closed reads the list again', async ({
  app,
  page,
}) => {
  await app.answer('/shop/scene/device/stop/shopScene', ok(false))
  await app.open(SCENES)
  await button(page, '温度传感器').click()
  // No name is given for the button, which works as long as the dialog has a single one.
  await dialog(page, '当前场景空间已停用').getByRole('button').click()
  await expect(button(page, '温度传感器')).toBeVisible()

  // Here null stands for a store without rooms; the page reads the list again when 统计报表 is tapped.
  await app.answer('/shop/scene/device/list', ok(null))
  await button(page, '统计报表').click()
  await dialog(page, '当前门店还未建立场景空间').getByRole('button').click()
  await expectPage(page, '/pages/tabbar/first/index')
})

test('a switch asks before it turns, and shows what the back end has', async ({ app, page }) => {
  const sent = app.watch('/iot/device/switch/operate')
  await app.open(KITCHEN)
  const fan = top(page).getByRole('switch', { name: '排风扇' })
  await fan.click()
  await dialog(page, '是否确认开启排风扇').getByRole('button', { name: '取消' }).click()
  // Cancelling leaves both the switch and the back end as they were: nothing is sent.
  await expect(fan).not.toBeChecked()
  expect(sent).toEqual([])

  // The reply gets lost, but the fan runs.
  await app.loseReply('/iot/device/switch/operate')
  await fan.click()
  await dialog(page, '是否确认开启排风扇').getByRole('button', { name: '确定' }).click()
  // Without a reply the page can't take the new state from it, so it has to learn in another way
  // that the fan is on.
  await expect(fan).toBeChecked()
  expect(sent[0].json).toMatchObject({ switchName: 'switch_2', switchStatus: 1 })

  await app.answer('/iot/device/switch/operate', { code: 500, msg: '设备忙' })
  await fan.click()
  await dialog(page, '是否确认关闭排风扇').getByRole('button', { name: '确定' }).click()
  // The fan was on before the click, so the next check would pass at once. Waiting for the second
  // request makes sure the refused attempt was really made.
  await expect.poll(() => sent.length).toBe(2)
  await expect(fan).toBeChecked()
})

test('an air switch is cut after a warning, and then locked for a minute', async ({ app, page }) => {
  await app.open(`${SCENES}?sceneId=35`)
  // Needed twice: once for the refusal, once for the cut that works.
  const cut = async () => {
    await button(page, '远程操作').click()
    await dialog(page, '此操作将影响门店正常作业').getByRole('button', { name: '确认断电' }).click()
  }
  // The back end may refuse without a message.
  await app.answer('/prower/close/or/open', { code: 500 })
  await cut()
  await expect(toast(page)).toHaveText('操作失败，请稍后重试')
  // Removes the refusal, so the second attempt reaches the usual back end.
  await page.unrouteAll()
  await cut()
  await expect(toast(page)).toHaveText('断电成功')
  // The state may stand on the card or elsewhere on the page, and the two can overlap; first()
  // keeps several matches from being an error.
  await expect(card(page, '切配间空开网关').or(top(page)).getByText('断电中').first()).toBeVisible()
  await button(page, '远程操作').click()
  // The seconds run down while the test looks, so any number is accepted.
  await expect(dialog(page, '当前子开关在1分钟内已被远程操作')).toContainText(/\d+秒后再次操作/)
  await dialog(page, '远程开关操作').getByRole('button', { name: '好的' }).click()

  // Without an answer whether the switch may be operated, the dialog doesn't open.
  await app.answer('/near/one/mintue/record', { code: 500, msg: '网关无响应', data: 0 })
  await button(page, '远程操作').click()
  await expect(toast(page)).toHaveText('网关无响应')
  await expect(dialog(page, '远程开关操作')).toBeHidden()
})

test('a fridge is opened and set to a temperature', async ({ app, page }) => {
  const set = app.watch('/videos/dudiz/device/update/temp')
  await app.open(KITCHEN)
  const fridge = card(page, '留样冰箱A')
  await fridge.getByRole('button', { name: '远程开门' }).click()
  await dialog(page, '留样冰箱A已经开门').getByRole('button', { name: '好的' }).click()
  await fridge.getByRole('button', { name: '温度调节' }).click()
  await expect(page.getByRole('radio', { name: '4℃' })).toBeChecked()
  // Keeps the request open, so that the disabled button can be seen before the reply arrives.
  const release = await app.hold('/videos/dudiz/device/update/temp')
  await page.getByRole('radio', { name: '5℃' }).click()
  // No other temperature can be chosen before the reply.
  await expect(fridge.getByRole('button', { name: '温度调节' })).toBeDisabled()
  release()
  await expect(toast(page)).toHaveText('温度设置成功')
  expect(set[0].query).toEqual({ deviceSn: 'BX-70301', tempture: '5' })
  // Opens the choice again to read the stored temperature. It stays open, and the next temperature
  // is picked from it.
  await fridge.getByRole('button', { name: '温度调节' }).click()
  await expect(page.getByRole('radio', { name: '5℃' })).toBeChecked()

  // The reply's own text, timeout, is not what the user gets to see; the page shows its own words
  // for the failure.
  await app.answer('/videos/dudiz/device/update/temp', { code: 500, message: 'timeout' })
  await page.getByRole('radio', { name: '6℃' }).click()
  await expect(toast(page)).toHaveText('修改失败')
  await app.answer('/device/remote/open/door', { code: 500, message: 'timeout' })
  await fridge.getByRole('button', { name: '远程开门' }).click()
  await expect(toast(page)).toHaveText('开门失败！')
})

test('each lamp burns by itself, and the room tells that it is disinfected', async ({ app, page }) => {
  await app.open(KITCHEN)
  const [first, second] = ['备餐间紫外线灯', '备餐间2号紫外线灯'].map((name) => card(page, name))
  // The reply gets lost, but the lamp burns.
  await app.loseReply('/shop/scene/device/update/device/status')
  await first.getByRole('button', { name: '开始消毒' }).click()
  await dialog(page, '设置消毒时长').getByRole('button', { name: '开始消毒' }).click()
  // The countdown starts at thirty minutes, and some seconds may have passed before it is read.
  await expect(first.getByText(/^(30:00|29:\d\d)$/)).toBeVisible()
  await expect(second.getByText('未运行')).toBeVisible()
  await expect(card(page, '备餐间消毒状态')).toContainText('消毒中')

  await first.getByRole('button', { name: '停止消毒' }).click()
  await expect(first.getByText('未运行')).toBeVisible()
  // The room follows its lamps: with the first stopped and the second never started, none is
  // burning.
  await expect(card(page, '备餐间消毒状态')).toContainText('未消毒')

  // The minutes of earlier disinfections still count.
  await page.route('**/api/videos/alarm/device/status/event/number*', async (route) => {
    const reply = await route.fetch()
    const body = (await reply.text()).replace(/"disinfectTime":\d+/g, '"disinfectTime":45')
    await route.fulfill({ response: reply, body })
  })
  await page.reload()
  await expect(card(page, '备餐间消毒状态')).toContainText('45')
  await second.getByRole('button', { name: '开始消毒' }).click()
  await dialog(page, '设置消毒时长').getByRole('button', { name: '开始消毒' }).click()
  await expect(card(page, '备餐间消毒状态')).toContainText('消毒中')
  // Starting a lamp changes the state but must not set the 45 minutes back to zero.
  await expect(card(page, '备餐间消毒状态')).toContainText('45')
})

test('a weekly plan needs a day; it is added, changed and deleted', async ({ app, page }) => {
  const added = app.watch('/disinfect/plan/add')
  await app.open(KITCHEN)
  const lamp = card(page, '备餐间2号紫外线灯')
  await lamp.getByRole('button', { name: '添加定时消毒计划' }).click()
  const editor = dialog(page, '添加定时消毒计划')
  await editor.getByText('重复方式').click()
  await page.getByRole('radio', { name: '每周' }).click()
  await editor.getByRole('button', { name: '保存' }).click()
  await expect(editor.getByText('请选择重复周期')).toBeVisible()
  // Friday is chosen before Monday, yet the plan reads 每周一、周五 and is sent as 1,5: the days are put
  // in their own order, not in that of the clicks.
  await editor.getByRole('checkbox', { name: '周五' }).click()
  await editor.getByRole('checkbox', { name: '周一' }).click()
  await editor.getByRole('button', { name: '保存' }).click()
  await expect(editor.getByText('请选择开始时间', { exact: true }).last()).toBeVisible()
  await editor.getByText('开始时间', { exact: true }).click()
  // Confirmed without turning the wheels, which leaves 00:00.
  await dialog(page, '选择时间').getByRole('button', { name: '确认' }).click()
  await editor.getByRole('button', { name: '保存' }).click()
  await expect(lamp.getByText('每周一、周五')).toBeVisible()
  // One request, although 保存 was pressed three times: the form stopped the first two, for the
  // missing day and the missing time.
  expect(added.map(({ json }) => json)).toEqual([
    {
      ...{ planType: 2, period: '1,5', beginTime: '00:00', continueTime: '30' },
      ...{ deviceSn: 'ZW+80504', shopSceneId: 33 },
    },
  ])

  // The question names the plan also while its form is on its way.
  const release = await app.hold('/disinfect/plan/list')
  await lamp.getByText('每周一、周五').click()
  await dialog(page, '编辑定时消毒计划').getByRole('button', { name: '删除' }).click()
  // 00:00 plus 30 minutes ends at 00:30. As the plan's details are still held back, these times
  // have to come from what the page already knows.
  const question = dialog(page, '确定删除定时计划00:00~00:30？')
  await expect(question).toBeVisible()
  release()
  await question.getByRole('button', { name: '确定' }).click()
  await expect(lamp.getByText('每周一、周五')).toBeHidden()
})

test('regions are saved over those of now, not over those that were read', async ({ app, page }) => {
  const sent = app.watch('/videos/shop/device/update/passengerFlow')
  await app.open(`${SCENES}?sceneId=39`)
  const status = '/videos/alarm/device/status/event/number'
  await button(page, '编辑').click()
  const editor = dialog(page, '区域配置')
  // The space makes this name invalid; letters, digits and Chinese characters are accepted.
  await editor.getByLabel('区域名称').nth(2).fill('排队 3')
  await editor.getByRole('button', { name: '保存' }).click()
  await expect(toast(page)).toHaveText('区域名称只能输入中英文数字')
  await editor.getByLabel('区域名称').nth(2).fill('打餐口')

  // The camera's regions can't be read for a moment: then nothing may be saved.
  await app.answer(status, ok([]))
  await editor.getByRole('button', { name: '保存' }).click()
  await expect(toast(page)).toHaveText('暂时读不到摄像头的区域，请稍后再试')
  expect(sent).toEqual([])

  // A colleague has renamed a region meanwhile, and put them in another order.
  await page.route(
    `**/api${status}*`,
    async (route) => {
      const reply = await route.fetch()
      const json = JSON.parse((await reply.text()).replace('排队区1', '大门'))
      // Reversed, the edited third region comes first and 大门 last. Not every device has such a
      // list, hence the ?.
      for (const device of json.data) device.passengerDensityList?.reverse()
      await route.fulfill({ response: reply, json })
    },
    { times: 1 },
  )
  await editor.getByRole('button', { name: '保存' }).click()
  await expect(toast(page)).toHaveText('保存成功')
  const names = sent[0].json.passengerFlowInfoList.map((region: { regionName: string }) => region.regionName)
  // 打餐口 follows its region to the front, and the colleague's 大门 survives. Matching by position
  // would have put 打餐口 in the place of 大门.
  expect(names).toEqual(['打餐口', '排队区2', '大门'])
})
