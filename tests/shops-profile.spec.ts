/*
 * These tests edit the cards of a store's profile (places, area, logo, address) in a browser,
 * while a second page from app.colleague often changes the same store in between. They judge the
 * result by toasts, by the text of the cards and by the requests that app.watch has gathered.
 * pickLogo stops short of saving, so a test can put other steps before the save, while saveArea
 * goes through a whole edit. Replies are faked or held back with app.answer, app.hold and
 * page.route, which have to be set up before the step that sends the request.
 */
import type { Locator, Page, Route } from '@playwright/test'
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
import { PIXEL } from './photos.ts'

const PROFILE = '/pages/shop/shop-info/index'

/** Picks a new logo, which waits for its "保存" then. */
async function pickLogo(phone: Page) {
  const logo = card(phone, '企业LOGO')
  await logo.getByRole('button', { name: '编辑' }).click()
  // The wait begins before the click that opens the chooser. Awaiting it here would hang, since
  // nothing has been clicked yet, and starting it after the click could miss the event.
  const chooser = phone.waitForEvent('filechooser')
  await phone.getByRole('dialog').getByText('相册').click()
  await (await chooser).setFiles({ name: 'logo.png', mimeType: 'image/png', buffer: PIXEL })
  // A locator is looked up anew at each use, so a test can keep this one and click it much later.
  return logo.getByRole('button', { name: '保存' })
}

test('the store’s places, area and logo are changed, each on its own, and a colleague’s change stays', async ({
  app,
  page,
}) => {
  const saved = app.watch('/business/shop/add/shop/message')
  await app.open(PROFILE)
  const section = (title: string) =>
    top(page).locator('.card', { has: page.getByRole('heading', { name: title }) })
  const tap = (title: string, step: string) =>
    section(title).getByRole('button', { name: step, exact: true }).click()

  // 100 is one above the range of 1-99, so the save is refused and the field stays open. That is
  // why 31 can be filled in further down without another tap on "编辑", and why leaving for another
  // tab is refused here.
  await tap('档口数量', '编辑')
  await top(page).getByPlaceholder('请输入档口数量').fill('100')
  await tap('档口数量', '保存')
  await expect(toast(page)).toHaveText('档口数支持1-99')
  await top(page).getByRole('tab', { name: '员工设置' }).click()
  await expect(toast(page)).toHaveText('当前未保存，请先保存')

  // The colleague comes in while the number of stalls is still being edited on the first page,
  // which has read the store before the area changes.
  const other = await app.colleague(PROFILE)
  const area = top(other).locator('.card', { hasText: '门店面积' })
  await area.getByRole('button', { name: '编辑' }).click()
  // The zero in front gets "05" refused. The field stays open, so 1234 is typed straight over it.
  await top(other).getByPlaceholder('请输入门店面积').fill('05')
  await area.getByRole('button', { name: '保存' }).click()
  await expect(toast(other)).toHaveText('请输入开头不为0的数字')
  await top(other).getByPlaceholder('请输入门店面积').fill('1234')
  await area.getByRole('button', { name: '保存' }).click()
  await expect(area).toContainText('1234㎡')

  await top(page).getByPlaceholder('请输入档口数量').fill('31')
  await tap('档口数量', '保存')
  await expect(section('档口数量')).toContainText('31')
  // Nobody typed an area on this page: the colleague's 1234㎡ has to arrive along with the save of
  // the 31.
  await expect(section('门店地址')).toContainText('1234㎡')
  // "保存" was tapped twice for the stalls, but the 100 was turned down before anything was sent, so
  // there is one request.
  expect(saved).toHaveLength(1)

  await tap('企业LOGO', '删除')
  await expect(section('企业LOGO')).toContainText('暂无图片')
  // The reply to the upload is held until arrive() is called, which gives the test time to see
  // "上传中" and to try leaving the tab.
  const arrive = await app.hold('/common/picture/cos')
  // The returned button isn't used here, because the logo is to be saved only after the upload has
  // been let through.
  await pickLogo(page)
  await expect(section('企业LOGO')).toContainText('上传中')
  // On another tab the new logo would be lost.
  await top(page).getByRole('tab', { name: '员工设置' }).click()
  await expect(toast(page)).toHaveText('当前未保存，请先保存')
  await arrive()
  await tap('企业LOGO', '保存')
  await expect(toast(page)).toHaveText('保存成功')
  await top(page).getByRole('tab', { name: '员工设置' }).click()
  await expect(button(page, '编辑')).toBeVisible()
})

test('after a refused save, what was typed goes out beside what a colleague has changed meanwhile', async ({
  app,
  page,
}) => {
  await app.open(PROFILE)
  const places = (phone: Page) => top(phone).locator('.card', { hasText: '餐位数量' })
  const tap = (phone: Page, step: string) => places(phone).getByRole('button', { name: step }).click()
  await tap(page, '编辑')
  await places(page).getByPlaceholder('请输入餐位数量').fill('777')
  const colleague = await app.colleague(PROFILE)
  await tap(colleague, '编辑')
  await places(colleague).getByPlaceholder('请输入档口数量').fill('33')
  await tap(colleague, '保存')
  await expect(places(colleague)).toContainText('33')

  // The route belongs to this page and works once: the first save fails and the second reaches the
  // server. The reply has no message, so the toast shows a general text.
  await page.route('**/shop/add/shop/message*', (route) => route.fulfill({ json: { code: 500 } }), {
    times: 1,
  })
  await tap(page, '保存')
  await expect(toast(page)).toHaveText('操作失败，请稍后重试')
  // The s flag lets the dot cross line breaks. The refused card already shows the colleague's 33
  // stalls, followed by the 777 seats that were typed here and not accepted.
  await expect(places(page)).toContainText(/33.*777/s)
  await tap(page, '编辑')
  // Editing starts again from the refused 777 and not from the stored number, so nothing has to be
  // typed twice.
  await expect(places(page).getByPlaceholder('请输入餐位数量')).toHaveValue('777')
  await tap(page, '保存')
  await expect(places(page)).toContainText(/33.*777/s)
})

/**
 * Goes through one complete edit of the area and returns once the card shows it. The area must be
 * one that the page accepts: with "05" the card would never show the text and the wait would fail.
 */
async function saveArea(phone: Page, area: string) {
  const address = card(phone, '门店地址')
  await address.getByRole('button', { name: '编辑' }).click()
  await fieldSaying(phone, '请输入门店面积').fill(area)
  await address.getByRole('button', { name: '保存' }).click()
  await expect(address).toContainText(`${area}㎡`)
}

test('what was refused stands until another save or a return; another logo can be picked at once', async ({
  app,
  page,
}) => {
  await app.open(PROFILE)
  const places = card(page, '餐位数量')
  // The text is kept before anything is edited, for comparison later. As innerText breaks lines
  // where the page does, the comparisons ask for useInnerText too.
  const stored = await places.innerText()
  const logo = card(page, '企业LOGO').locator('img')
  const storedLogo = await logo.getAttribute('src')
  // Lets one save fail with a message of the server's own and waits until the button is gone,
  // which means that the card has left editing although nothing was stored.
  async function refuse(path: string, save: Locator) {
    const answer = (route: Route) => route.fulfill({ json: { code: 500, message: '系统维护中' } })
    await page.route(path, answer, { times: 1 })
    await save.click()
    await expect(save).toHaveCount(0)
  }
  async function typeSeats() {
    await places.getByRole('button', { name: '编辑' }).click()
    await fieldSaying(page, '请输入餐位数量').fill('777')
    await refuse('**/shop/add/shop/message*', places.getByRole('button', { name: '保存' }))
  }

  // pickLogo is finished before refuse is called, so the route is in place just for the save. The
  // logo goes to another path than the places do.
  await refuse('**/home/page/add/update/shop', await pickLogo(page))
  await expect(toast(page)).toHaveText('系统维护中')
  await expect(card(page, '企业LOGO').getByRole('button', { name: '编辑' })).toBeVisible()
  await expect(logo).not.toHaveAttribute('src', storedLogo!)
  await typeSeats()
  // Changing tabs within the page is not yet a return: the refused 777 is still there afterwards.
  await tab(page, '公示设置').click()
  await expect(button(page, '编辑')).toBeVisible()
  await tab(page, '基本信息').click()
  await expect(places).toContainText('777')
  // A successful save of another card ends both refused changes, and the places and the logo show
  // again what they had at the start.
  await saveArea(page, '1234')
  await expect(places).toHaveText(stored, { useInnerText: true })
  await expect(logo).toHaveAttribute('src', storedLogo!)

  // The same refusal again, ended this time by opening another page and coming back, without any
  // save.
  await typeSeats()
  await tab(page, '公示设置').click()
  await button(page, '编辑').click()
  await expectPage(page, /public-info/)
  await goBack(page)
  await tab(page, '基本信息').click()
  await expect(places).toHaveText(stored, { useInnerText: true })
})

test('a new logo doesn’t replace a colleague’s without a question, whatever was saved before it', async ({
  app,
  page,
}) => {
  await app.open(PROFILE)
  // This logo is picked before the colleague's, so it rests on the old one and has to lead to a
  // question later.
  const save = await pickLogo(page)
  await expect(save).toBeVisible()
  const colleague = await app.colleague(PROFILE)
  await (await pickLogo(colleague)).click()
  await expect(toast(colleague)).toHaveText('保存成功')
  // A save of one's own in between must not count as having seen the colleague's logo, or the next
  // save would replace it silently.
  await saveArea(page, '1234')
  await save.click()
  await dialog(page, '这条记录刚被修改过').getByRole('button', { name: '取消' }).click()
  await expect(card(page, '企业LOGO')).toContainText('已被他人修改')
  await expect(card(page, '企业LOGO')).toContainText('编辑')
})

test('the number of stalls that a store begins with is saved with its first change', async ({
  app,
  page,
}) => {
  // The stored record has no stallNum, only 610 seats.
  await app.answer('/business/shop/shop/message', { code: 200, data: { shopId: 1, seatNum: 610 } })
  const saved = app.watch('/business/shop/add/shop/message')
  await app.open(PROFILE)
  const places = top(page).locator('.card', { hasText: '餐位数量' })
  await places.getByRole('button', { name: '编辑' }).click()
  await top(page).getByPlaceholder('请输入餐位数量').fill('620')
  await places.getByRole('button', { name: '保存' }).click()
  await expect(toast(page)).toHaveText('保存成功')
  // Only the seats were typed. The 15 stalls are what the page itself begins with, and they must
  // go out too. Both are strings, as they travel in the query.
  expect(saved[0].query).toMatchObject({ stallNum: '15', seatNum: '620' })
})

test('the store moves to a place near the phone, and whoever chooses a store sees its new address', async ({
  app,
  page,
  context,
}) => {
  await context.grantPermissions(['geolocation'])
  await context.setGeolocation({ latitude: 30.208, longitude: 120.21 })
  await app.open(PROFILE)
  const card = top(page).locator('.card', { hasText: '门店地址' })
  await card.getByRole('button', { name: '编辑' }).click()
  await card.getByRole('button', { name: '定位' }).click()
  await page.getByRole('dialog').getByRole('button', { name: '滨江区政府' }).click()
  await card.getByRole('button', { name: '保存' }).click()
  await expect(toast(page)).toHaveText('保存成功')
  await expect(card).toContainText('江南大道100号')
  // The list of stores is another page, and it has to show the new address with province and city
  // in front.
  await app.open('/pages/tabbar/shops/index')
  await expect(top(page).getByText('浙江省杭州市江南大道100号').first()).toBeVisible()
})

test('whoever is asked about another address sees which one a colleague has chosen', async ({
  app,
  page,
}) => {
  async function move(phone: Page, place: string) {
    const card = top(phone).locator('.card', { hasText: '门店地址' })
    await card.getByRole('button', { name: '编辑' }).click()
    await card.getByRole('button', { name: '定位' }).click()
    const places = dialog(phone, '选择位置')
    await places.getByRole('searchbox').fill(place)
    await phone.keyboard.press('Enter')
    await places.getByRole('button', { name: place }).click()
    await card.getByRole('button', { name: '保存' }).click()
    return card
  }
  await app.open(PROFILE)
  const colleague = await app.colleague(PROFILE)
  // The page must have read the store before the colleague moves it. Otherwise it would start from
  // the new address and have nothing to ask.
  await expect(top(page).getByText('门店面积')).toBeVisible()
  await expect(await move(colleague, '江北中学')).toContainText('宁波市人民路56号')

  const card = await move(page, '滨江区政府')
  await dialog(page, '这条记录刚被修改过').getByRole('button', { name: '取消' }).click()
  // The order matters: first the address chosen here, then the notice, then the one that the
  // colleague has saved.
  await expect(card).toContainText(/江南大道.*已被改为.*宁波市人民路56号/s)
})

test('whoever sits elsewhere, or shows nobody where, finds the store’s place by its name', async ({
  app,
  page,
}) => {
  await app.open(PROFILE)
  const card = top(page).locator('.card', { hasText: '门店地址' })
  await card.getByRole('button', { name: '编辑' }).click()
  await card.getByRole('button', { name: '定位' }).click()
  // This test grants no position, so locating fails, but the dialog for choosing a place opens all
  // the same.
  await expect(toast(page)).toHaveText('定位失败，请确认是否开启位置信息')
  const places = dialog(page, '选择位置')
  await places.getByRole('searchbox').fill('江北')
  await page.keyboard.press('Enter')
  // Enter has to take the focus from the search box, which on a phone also puts away the keyboard
  // over the results.
  await expect(places.getByRole('searchbox')).not.toBeFocused()
  await places.getByRole('button', { name: '江北中学' }).click()
  await expect(card).toContainText('浙江省宁波市人民路56号')
})
