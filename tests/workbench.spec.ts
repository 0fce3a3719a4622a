/*
 * Checks how the workbench opens the applications of its menu, and what it does when a device, a
 * page or an answer is missing. One table of titles and addresses feeds both the menu that the
 * server is made to return and the addresses expected after a tap. Tests then override single
 * answers, before opening the page or before a retry.
 */
import { expect, test, toast } from './app.ts'

const WORKBENCH = '/pages/tabbar/work/index'
const monitor = '/pages/intelligent-monitor'

/**
 * The order counts: the first seven are taken by position as those that open a page, and the last
 * three lead nowhere.
 */
const entries = {
  智慧场景: '/pages/shop/wisdom-space/index/index',
  入门防疫: `${monitor}/antiepidemic-statistics/customer-antiepidemic/index`,
  AI分析: `${monitor}/ai-analyse/shop-detail/index`,
  温湿度监控: `${monitor}/ambient-watch/shop-detail/index`,
  视频查看: '/pages/shop-overview/video-look/video-look-app/index',
  旧场景: '/pages/food-safety/wisdom-space/index/index',
  温湿度监控二: `${monitor}/ambient-watch/shop-detail/index?from=menu`,
  不存在: '/pages/nowhere/index',
  首页: '/pages/tabbar/first/index',
  没有地址: null,
}
const menu = [
  { menuId: 1, meta: { title: '没有应用' } },
  {
    menuId: 2,
    meta: { title: '智能监管' },
    children: Object.entries(entries).map(([title, component], i) => ({
      menuId: i,
      component,
      meta: { title },
    })),
  },
]

// Runs before each test's own steps; a later answer for the same address takes its place.
test.beforeEach(({ app }) => app.answer('/system/user/get/application/routers', { code: 200, data: menu }))

test('an application that needs a device says which one is missing', async ({ app, page }) => {
  // "No device" comes in three forms: false, an empty list and a total of 0.
  await app.answer('/common/bind/temp/humi/devices', { code: 200, data: false })
  await app.answer('/shop/scene/device/list', { code: 200, data: [] })
  await app.answer('/videos/antiepidemic/device', { code: 200, data: { total: 0 } })
  await app.open(WORKBENCH)
  for (const [name, message] of [
    ['智慧场景', '当前门店还未建立场景空间，请先搭建智慧场景'],
    ['入门防疫', '未关联防疫设备，请联系管理员'],
    ['AI分析', '未关联AI设备，请联系管理员'],
    ['温湿度监控', '未关联温湿度摄像机，请联系管理员'],
  ]) {
    // Matched exactly, as 温湿度监控 is also the beginning of 温湿度监控二.
    await page.getByRole('button', { name, exact: true }).click()
    await expect(page.getByRole('dialog')).toContainText(message)
    await page.getByRole('button', { name: '确定' }).click()
    await expect(page.getByRole('dialog')).toBeHidden()
    await expect(page).toHaveURL(`/#${WORKBENCH}`)
  }
})

test('an application opens its page, or the one that has taken its place', async ({ app, page }) => {
  // The video pages open whether or not the video SDK can be started.
  await app.answer('/videos/shop/device/get/hik/auth/token', { status: 500 })
  await app.open(WORKBENCH)
  const scenes = '/pages/wisdom/wisdom-space/index/index'
  // Overriding a key in a spread keeps its position, so 智慧场景 stays first and 旧场景 sixth, and the
  // slice still ends with 温湿度监控二. Both scene entries are expected at the same new address.
  for (const [name, address] of Object.entries({ ...entries, 智慧场景: scenes, 旧场景: scenes }).slice(
    0,
    7,
  )) {
    await page.getByRole('button', { name, exact: true }).click()
    await expect(page).toHaveURL(`/#${address}`)
    await page.goBack()
    await expect(page).toHaveURL(`/#${WORKBENCH}`)
  }
  for (const name of ['不存在', '首页', '没有地址'])
    await page
      .locator('[data-route="/pages/tabbar/work/index"]')
      .getByRole('button', { name })
      .first()
      .click()
  // An unknown page, a tab page and a missing address all leave the user where he was.
  await expect(page).toHaveURL(`/#${WORKBENCH}`)
})

test('two quick taps open one page', async ({ app, page }) => {
  await app.open(WORKBENCH)
  await page.getByRole('button', { name: '入门防疫' }).dblclick()
  await expect(page).toHaveURL(`/#${entries.入门防疫}`)
  // One step back has to reach the workbench; a page opened twice would still be showing.
  await page.goBack()
  await expect(page).toHaveURL(`/#${WORKBENCH}`)
})

test('after a failure or a refusal the menu can be asked for again', async ({ app, page }) => {
  await app.answer('/common/bind/temp/humi/devices', { status: 502 })
  const menus = app.watch('/system/user/get/application/routers')
  await app.open(WORKBENCH)
  const retry = page.getByRole('button', { name: '点击重试' })
  await expect(retry).toBeVisible()
  // The menu isn't asked for while the question about the devices has failed, so the retry has to
  // begin with that question.
  expect(menus).toHaveLength(0)
  await app.answer('/common/bind/temp/humi/devices', { code: 200, data: true })
  // The first retry now gets past the devices and fails at the menu, so both places of failure are
  // tried in turn.
  await app.answer('/system/user/get/application/routers', { code: 500, msg: '系统繁忙' })
  await retry.click()
  await expect(toast(page)).toHaveText('系统繁忙')
  await app.answer('/system/user/get/application/routers', { code: 200, data: menu })
  await retry.click()
  // A group without children still shows its heading.
  await expect(page.getByRole('heading', { name: '没有应用' })).toBeVisible()
  await expect(page.getByRole('button', { name: 'AI分析' })).toBeVisible()
})
