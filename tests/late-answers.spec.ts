/*
 * Plays out races between a user and the network. A test holds back the answer to one request,
 * lets the user go on to something newer, then calls the function that hold gave it and checks
 * that the newer choice still stands. The order matters: hold comes before the step that sends the
 * request, and a wait for the response is set up before the release, or the answer could slip
 * past. Awaiting finished makes sure that the late answer has arrived in full before the page is
 * judged.
 */
import {
  button,
  card,
  dialog,
  expect,
  expectPage,
  fieldSaying,
  goBack,
  tab,
  test,
  toast,
  top,
} from './app.ts'
import { chooseKindergartens } from './nodes.ts'

// A user is quicker than the network: what opens, shows or is stored belongs to what was chosen last.

const ok = (data: unknown) => ({ code: 200, data })

test('limits open for the region that is chosen now, and name it', async ({ app, page }) => {
  const saved = app.watch('/region/power/quota/setup')
  const answer = await app.hold('/region/water/quota/info')
  await app.open('/pages/intelligent-monitor/elec-use/index')
  await button(page, '设置提醒值').click()
  await tab(page, '冷库').click()
  await button(page, '设置提醒值').click()
  // Both taps on the button lie before the release, the first for the region shown at the start
  // and the second for 冷库. Only the second may decide what the sheet shows.
  answer()
  const limits = dialog(page, '用电超限提醒设置')
  await expect(limits.getByLabel('区域')).toHaveValue('冷库')
  await limits.getByLabel('月用电').fill('9000')
  await limits.getByRole('button', { name: '确定' }).click()
  await expect(limits).toBeHidden()
  // The list must have exactly one entry, so a second save would fail here too, and the region's
  // id must be a number, not text.
  expect(saved.map(({ json }) => json.regionId)).toEqual([expect.any(Number)])
})

test('of two switches, the power of the one that was tapped last is cut', async ({ app, page }) => {
  // The index serves twice: 洗碗机 gets id 1 and status 0, 切菜机 gets id 2 and status 1. The one tapped
  // last is therefore the one that is offered to be cut, and its id 2 is expected in the request.
  const switches = ['洗碗机', '切菜机'].map((switchName, switchStatus) => ({
    switchId: switchStatus + 1,
    switchName,
    switchStatus,
  }))
  const gateway = { deviceId: 'W1', deviceName: '网关', deviceTypeName: '智能空开网关', deviceStatus: 1 }
  const rows = [{ ...gateway, operatePermission: 1, airSwitchItems: switches }]
  await app.answer('/shop/scene/device/remote/switch/app', ok(rows))
  await app.answer('/near/one/mintue/record', ok(0))
  // Set up after the fixed answer for the same address, so that the 0 is held back until both
  // switches have been tapped.
  const answer = await app.hold('/near/one/mintue/record')
  const sent = app.watch('/prower/close/or/open')
  await app.open('/pages/wisdom/wisdom-space/index/index?sceneId=35')
  await button(page, '展开全部').click()
  await button(page, '远程操作').first().click()
  await button(page, '远程操作').last().click()
  answer()
  const question = dialog(page, '远程开关操作')
  await expect(question).toContainText('切菜机')
  await question.getByRole('button', { name: '确认断电' }).click()
  await expect.poll(() => sent.map(({ query }) => query)).toEqual([{ switchId: '2', type: '0' }])
})

test('a dish is offered the meals of its own store', async ({ app, page }) => {
  // This store has hours for breakfast only. If its late answer were applied to the other store,
  // lunch would be missing from the sheet at the end.
  await app.answer('/business/shop/shop/message/1', ok({ breakfastMealHours: '06:00-08:00' }))
  const answer = await app.hold('/business/shop/shop/message/1')
  const asked = page.waitForRequest('**/shop/shop/message/1*')
  await app.open('/pages/shop/sample/meal/index', 'zhoumin')
  // The first store's request must be on its way before the store is changed, or there would be no
  // late answer to test.
  await asked
  await app.open('/pages/tabbar/shops/index', 'zhoumin')
  await top(page).getByText('闻涛中学食堂').click()
  await expectPage(page, '/pages/tabbar/first/index')
  await app.open('/pages/shop/sample/meal/index', 'zhoumin')
  await button(page, '午餐').click()
  const late = page.waitForResponse('**/shop/shop/message/1*')
  answer()
  await (await late).finished()
  await button(page, '添加菜品').click()
  await expect(dialog(page, '新增菜品').getByText('午餐')).toBeVisible()
})

test('the next visitor has no other one’s face, and can’t be skipped', async ({ app, page }) => {
  await app.open('/pages/access-management/visitor/visitor-management/index')
  await card(page, '钱伟').click()
  const face = top(page).locator('.stored-picture img').first()
  // An image that hasn't loaded has a natural width of 0, so this tells whether a face can be
  // seen, whatever the address in src.
  const width = () => face.evaluate((image: HTMLImageElement) => image.naturalWidth)
  await expect.poll(width).toBeGreaterThan(0)
  const source = await face.getAttribute('src')
  const answer = await app.hold('/visitor/record/detail')
  // The empty handler neither answers nor aborts, so every picture except the first visitor's
  // stays loading. The next face can't arrive, and a width above 0 would mean that the old one is
  // still shown.
  await page.route(
    (url) => /\.(svg|jpe?g|png)$/.test(url.pathname) && !source!.includes(url.pathname),
    () => {},
  )
  await button(page, '下一条').click()
  await expect(button(page, '下一条')).toBeDisabled()
  await expect(top(page).getByText('钱伟')).toHaveCount(0)
  answer()
  await expect(top(page).getByText('唐晓燕')).toBeVisible()
  // Read once and not polled: the old face must be gone by the time the new name is there, not
  // some time later.
  expect(await width()).toBe(0)
})

test('a late answer leaves the units of another material open', async ({ app, page }) => {
  await app.open('/pages/traceability/material-manage/material-manage-list/index')
  const answer = await app.hold('/raw/material/update')
  await button(page, '水产类 3 C1').click()
  await button(page, '修改草鱼的单位').click()
  const sheet = dialog(page, '修改单位')
  await fieldSaying(page, '请输入单位').fill('条')
  const stored = page.waitForResponse('**/raw/material/update')
  await sheet.getByRole('button', { name: '确定' }).click()
  // The sheet is closed while its request is still open, so that the answer finds the same sheet
  // in use for another material.
  await page.keyboard.press('Escape')
  await expect(sheet).toBeHidden()
  await top(page)
    .getByRole('button', { name: /^修改(?!草鱼).*的单位$/ })
    .first()
    .click()
  await fieldSaying(page, '请输入单位').fill('筐')
  answer()
  await (await stored).finished()
  await expect(card(page, '草鱼').first()).toContainText('条')
  // A sheet that is sliding out still counts as visible, so the class is checked as well.
  await expect(sheet).not.toHaveClass(/leave/)
  await expect(sheet).toBeVisible()
  await expect(fieldSaying(page, '请输入单位')).toHaveValue('筐')
})

test('whoever has left a form reads why it was refused', async ({ app, page }) => {
  await app.open('/pages/shop/supplier/detail/index?supplierId=304')
  await button(page, '编辑基本信息').click()
  await fieldSaying(page, '请输入供货商名称').fill('滨江绿源')
  await app.answer('/shop/supplier/update', { code: 500, message: '供货商名字重复' })
  const answer = await app.hold('/shop/supplier/update')
  const sent = page.waitForRequest('**/shop/supplier/update')
  await button(page, '保存').click()
  // Leaving before the request is out would test a form that was never sent.
  await sent
  await goBack(page)
  answer()
  await expect(toast(page)).toHaveText('供货商名字重复')
})

test('the last tapped of two stores opens; a node chosen on the way back stays chosen', async ({
  app,
  page,
}) => {
  const asked = app.watch('/data/statistics/ai/alarm/app/temp/shop/page')
  await app.open('/pages/intelligent-monitor/ambient-watch/device-shop/index?type=5', 'zhoumin')
  const store = (name: string) => top(page).getByRole('button', { name }).click()
  // The word boundary keeps shopId=2 from matching 20 or 21 as well.
  const answer = await app.hold(/bind\S*shopId=2\b/)
  await store('江南实验小学食堂')
  await store('滨江第一中学食堂')
  await expectPage(page, /ambient-watch\/shop-detail/)
  answer()
  await expect(top(page).getByText('滨江第一中学食堂')).toBeVisible()

  // The answer about the structure is held over the way back, so the choice of the kindergartens
  // is made before it comes.
  const nodes = await app.hold(/structure\/sub$/)
  await goBack(page)
  await chooseKindergartens(page)
  const late = page.waitForResponse(/structure\/sub$/)
  nodes()
  await (await late).finished()
  // The first request was made before anything was chosen. The latest must carry another
  // structure, and it is polled because it may follow the late answer.
  await expect.poll(() => asked.at(-1)!.json.structureId).not.toBe(asked[0].json.structureId)
  await expect(top(page).locator('.crumbs')).toContainText('幼儿园')
})

// Each row gives the word for the test's name, the page where the store is chosen, the address
// that must open, and the request that shows whose list was read.
for (const [what, address, opened, list] of [
  [
    'cameras',
    '/pages/shop-overview/video-look/select-shop/index',
    /video-look-app/,
    '/videos/shop/device/point/page',
  ],
  [
    'doors',
    '/pages/access-management/select-shop/index',
    /remote-open/,
    '/videos/shop/access/device/list/of/shop',
  ],
] as const)
  test(`of two stores, the ${what} of the one that was tapped last open`, async ({ app, page }) => {
    const read = app.watch(list)
    await app.answer('/system/user/bind/shop/check', ok(true))
    await app.answer('/videos/shop/device/check/match', ok(true))
    const first = await app.hold(/check\S*shopId=2\b/)
    await app.open(address, 'zhoumin')
    await top(page).getByText('江南实验小学食堂').click()
    // Both checks are held, so the test decides their order: store 2 is answered while store 1,
    // tapped later, is still waiting. That first answer must open nothing.
    const second = await app.hold(/check\S*shopId=1\b/)
    const asked = page.waitForRequest(/check\S*shopId=1\b/)
    await top(page).getByText('滨江第一中学食堂').click()
    await asked
    const late = page.waitForResponse(/check\S*shopId=2\b/)
    first()
    await (await late).finished()
    second()
    await expectPage(page, opened)
    // The address alone doesn't tell which store was opened; the id in the last request for the
    // list does.
    await expect.poll(() => read.at(-1)?.query.shopId).toBe('1')
  })

test('a chosen department stays when the page is read anew after a step went wrong elsewhere', async ({
  app,
  page,
}) => {
  const asked = app.watch('/data/statistics/check/important')
  await app.open('/pages/shop-check/mission-tour/index', 'zhoumin')
  await top(page)
    .getByRole('button', { name: /选择部门/ })
    .click()
  // The order counts: the department is entered first, and 全部 is then tapped within it.
  for (const name of ['督导部', '全部'])
    await dialog(page, '选择部门组织结构').getByRole('button', { name, exact: true }).click()
  await expect(top(page).locator('.crumbs')).toContainText('督导部')

  await app.open('/pages/center/feedback/index', 'zhoumin')
  await top(page).getByText('问题类型').click()
  await page.getByRole('radio', { name: 'APP反馈' }).click()
  await top(page).getByRole('textbox').last().fill('筛选项会跳回去')
  await app.answer('/business/personal/center/problem/feedback', { code: 500 })
  await button(page, '提交').click()
  await expect(toast(page)).toHaveText('意见提交失败，请稍后重试')
  await page.unrouteAll()
  // The wait is set up before going back, since the page may ask for the departments as soon as it
  // shows again.
  const renewed = page.waitForResponse('**/system/dept/treeselect*')
  await goBack(page)
  await (await renewed).finished()
  // One request came with opening the page, one with the choice and one with the return. The third
  // must therefore carry the same department as asked[1].
  await expect.poll(() => asked.length).toBe(3)
  expect(asked.at(-1)!.query.deptId).toBe(asked[1].query.deptId)
  await expect(top(page).locator('.crumbs')).toContainText('督导部')
})

test('a camera whose picture comes late stays silent behind its recordings', async ({ app, page }) => {
  const answer = await app.hold('/videos/shop/device/get/video/url')
  await app.open('/pages/shop-overview/video-look/video-look/index?shopId=1')
  await button(page, '回放').click()
  await expectPage(page, /video-playback/)
  // The page with the camera stays in the document beneath the recordings, so its video can still
  // be given a source and start to play.
  const film = page.locator('.page.covered video')
  const late = page.waitForResponse(/get\/video\/url/)
  answer()
  await (await late).finished()
  // Any source that isn't empty will do. It proves that the late address has reached the video;
  // without it, being paused would prove nothing.
  await expect(film).toHaveAttribute('src', /./)
  await expect(film).toHaveJSProperty('paused', true)
})

test('a maintenance stands in the list, though its sheet was closed before the answer', async ({
  app,
  page,
}) => {
  await app.open('/pages/Intelligent/equipment/detail/index?deviceNo=B003&id=903')
  const records = top(page).locator('.record-card')
  await records.first().click()
  const sheet = dialog(page, '编辑维保记录')
  await sheet.getByPlaceholder('请输入').fill('换了密封条')
  const answer = await app.hold('/device/maintain/detail/update')
  await sheet.getByRole('button', { name: '确定' }).click()
  // The update has been sent but not answered, so this closes the sheet without taking the change
  // back.
  await sheet.getByRole('button', { name: '取消' }).click()
  // The sheet must be out of the document and not just hidden, so the answer can't rely on it to
  // bring the list up to date.
  await expect(sheet).toHaveCount(0)
  answer()
  await expect(toast(page)).toHaveText('修改成功')
  await expect(records.first()).toContainText('换了密封条')
})
