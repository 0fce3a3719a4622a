/*
 * These tests check the frame around the pages: the stack of pages and the browser's history,
 * fetching and drawing a page, the lost session, and where messages appear. They mostly move by
 * writing an address into the hash, which changes the page without loading the document again, and
 * then ask for the page on top. `watchConsole` separates faults of the app from failures that the
 * user is simply told about. It must be called before the page is opened, as earlier lines are
 * missed.
 */
import type { Locator, Page } from '@playwright/test'
import { button, expect, expectPage, test, toast, top } from './app.ts'

const shops = '/pages/tabbar/shops/index'
/**
 * `void` makes the function return nothing, so the assigned hash isn't sent back to the test.
 */
const typeAddress = (page: Page, address: string) =>
  page.evaluate((hash) => void (location.hash = hash), address)

async function sendFeedback(page: Page) {
  await page.getByText('问题类型').click()
  await page.getByRole('radio', { name: 'APP反馈' }).click()
  await page.getByPlaceholder('请在此填写您的宝贵意见和建议，谢谢！').fill('希望晨检可以批量登记')
  await button(page, '提交').click()
}

/** What the app says in the console; the browser itself speaks there of lost calls, too. */
function watchConsole(page: Page) {
  const errors: string[] = []
  page.on('console', (line) => {
    // A call answered with 500 makes the browser write a line beginning with "Failed to load".
    // Without this exception, the test of a lost call would fail although the app did nothing
    // wrong.
    if (['error', 'warning'].includes(line.type()) && !line.text().startsWith('Failed to load'))
      errors.push(line.text())
  })
  return errors
}

test('pages stack up and go back one by one', async ({ page, app }) => {
  await app.open('/pages/tabbar/work/index', 'zhoumin')
  await expect(top(page).getByRole('heading', { name: '工作台' })).toBeVisible()

  await typeAddress(page, shops)
  await expect(top(page).getByText('江南实验小学食堂')).toBeVisible()

  await typeAddress(page, '/pages/shop/day/detail/index?id=1')
  await expect(top(page).getByRole('heading', { name: '日管控上报详情' })).toBeVisible()
  await top(page).getByRole('button', { name: '返回' }).click()
  await expectPage(page, shops)

  // The way back by the button must leave the history in order: from the shops, one step back is
  // the workbench and one step forward the shops again.
  await page.goBack()
  await expectPage(page, '/pages/tabbar/work/index')
  await page.goForward()
  await expectPage(page, shops)
})

test('an impatient second tap on the way back doesn’t skip a page', async ({ page, app }) => {
  await app.open('/pages/tabbar/work/index', 'zhoumin')
  // Two pages lie above the workbench, so a tap counted twice would end there instead of at the
  // shops.
  for (const address of [shops, '/pages/shop/day/detail/index']) {
    await typeAddress(page, address)
    await expectPage(page, address)
  }
  // While the page is still sliding in, the button's box would be measured at a place it soon
  // leaves.
  await page.waitForFunction(() => !document.querySelector('.page-enter-active'))
  const back = (await top(page).getByRole('button', { name: '返回' }).boundingBox())!
  // The mouse presses a fixed point, not an element, so the second tap hits whatever lies there
  // after the first one has begun to go back.
  await page.mouse.dblclick(back.x + back.width / 2, back.y + back.height / 2, { delay: 50 })
  await expect(top(page).getByText('江南实验小学食堂')).toBeVisible()
  await expectPage(page, shops)
})

test('a reload opens the same page again, and the way back still works', async ({ page, app }) => {
  await app.open('/pages/tabbar/work/index')
  await typeAddress(page, shops)
  await expectPage(page, shops)
  await page.reload()
  await expectPage(page, shops)
  await page.goBack()
  await expectPage(page, '/pages/tabbar/work/index')
})

test('an address that is no page opens nothing', async ({ page, app }) => {
  await app.open('/pages/tabbar/work/index')
  await typeAddress(page, '/pages/nowhere/index')
  await expectPage(page, '/pages/tabbar/work/index')
  // The stack alone isn't enough: the address bar must return to the open page too, or a reload
  // would ask for the wrong one.
  await expect(page).toHaveURL(/#\/pages\/tabbar\/work\/index$/)
})

test('a package that can’t be fetched can be asked for again', async ({ page, app }) => {
  await page.route(/assets\/tabbar-/, (route) => route.abort())
  await app.open(shops, 'zhoumin')
  await expect(top(page).getByText('点击重试')).toBeVisible()
  await page.unroute(/assets\/tabbar-/)
  await top(page).getByText('点击重试').click()
  await expect(top(page).getByText('江南实验小学食堂')).toBeVisible()
})

test('a lost session leads to sign-in once, whatever is still on its way', async ({ page, app }) => {
  await app.answer('/', { code: 401 })
  await app.open(shops)
  await expect(toast(page)).toHaveText('需要您的登录授权')
  await expectPage(page, '/pages/security/login/index')
  // `getItem` gives null for a missing key: the token is gone, while the chosen shop is kept for
  // the next sign-in.
  expect(
    await page.evaluate(() => [localStorage.getItem('token'), localStorage.getItem('choose-shop')]),
  ).toEqual([null, expect.stringContaining('滨江第一中学食堂')])
})

test('a form that was sent closes, also for somebody who was elsewhere in that second', async ({
  page,
  app,
}) => {
  // Installed before the app opens, so that its timers run on this clock and `fastForward` can
  // skip the delay before the form closes.
  await page.clock.install()
  await app.open('/pages/tabbar/work/index')
  await typeAddress(page, '/pages/center/feedback/index')
  await sendFeedback(page)
  await expect(toast(page)).toHaveText('你的关怀是我们迈向进步的动力')
  await typeAddress(page, shops)
  await page.clock.fastForward(3000)
  await expectPage(page, shops)
  // One step back reaches the workbench, so the sent form has left the history, though another
  // page lay above it when its time came.
  await page.goBack()
  await expectPage(page, '/pages/tabbar/work/index')
})

test('a lost call behind a button is told to the user, and is no fault in the app', async ({ page, app }) => {
  const errors = watchConsole(page)
  await app.answer('/business/personal/center/problem/feedback', { status: 500 })
  await app.open('/pages/center/feedback/index')
  await sendFeedback(page)
  await expect(toast(page)).toHaveText('无法获取数据，请稍后再试')
  expect(errors).toEqual([])
})

test('a refusal that comes late is spoken of only on its own page', async ({ page, app }) => {
  const list = '/shop/user/user/bind/shop/num'
  await app.answer(list, { code: 500, msg: '门店维护中' })
  const release = await app.hold(list)
  const asked = app.watch(list)
  await app.open(shops, 'zhoumin')
  // The request has to be out before the page is covered, otherwise the test wouldn't show a late
  // refusal.
  await expect.poll(() => asked.length).toBe(1)
  await typeAddress(page, '/pages/shop/day/detail/index?id=1')
  await expectPage(page, /day\/detail/)
  release()
  // Attached, not visible: the message is written into the covered page, where it can be read
  // after going back.
  await expect(page.locator('.page.covered').getByText('门店维护中')).toBeAttached()
  await expect(toast(page)).toBeHidden()
  await page.goBack()
  await expect(top(page).getByText('门店维护中')).toBeVisible()
})

test('a page that can’t be drawn offers another try', async ({ page, app }) => {
  const errors = watchConsole(page)
  const list = '/shop/user/user/bind/shop/num'
  // A null among the records is a successful reply that the page can't draw, so the failure arises
  // in drawing and not in the call.
  await app.answer(list, { code: 200, data: { records: [null], pages: 1 } })
  await app.open(shops, 'zhoumin')
  await expect(top(page).getByText('点击重试')).toBeVisible()
  // Unlike the lost call above, this is a fault, and it has to appear in the console.
  expect(errors).not.toEqual([])
  await page.unrouteAll()
  await top(page).getByText('点击重试').click()
  await expect(top(page).getByText('江南实验小学食堂')).toBeVisible()
})

test('no page ends under the phone’s own bar, and Tab brings nothing behind a page’s buttons', async ({
  page,
  app,
}) => {
  // A `DOMRect` keeps its numbers in getters, which may get lost on the way out of the browser.
  // `toJSON` makes a plain object of them.
  const placeOf = (part: Locator) => part.evaluate((element) => element.getBoundingClientRect().toJSON())

  await app.open('/pages/security/privacy/index')
  // `:root` written twice outweighs a single `:root`, so this value wins wherever the app's own
  // rule stands. On a screen 800 pixels high, the text must end at 752 or above.
  await page.addStyleTag({ content: ':root:root { --safe-bottom: 48px }' })
  const end = top(page).locator('article p').last()
  await end.waitFor()
  await top(page)
    .locator('.page-body')
    .evaluate((body) => body.scrollTo(0, body.scrollHeight))
  expect((await placeOf(end)).bottom).toBeLessThanOrEqual(page.viewportSize()!.height - 48)

  await app.open('/pages/access-management/staff-modify/index')
  const fields = top(page).locator('.van-field')
  await fields.last().waitFor()
  const bar = await placeOf(top(page).locator('.bottom-bar'))
  let reached = 0
  for (let i = 0; i < 16; i++) {
    await page.keyboard.press('Tab')
    const field = fields.filter({ has: page.locator('*:focus') })
    // Tab also stops at things outside the fields. Those are passed over and don't count as
    // reached.
    if (!(await field.count())) continue
    reached++
    expect((await placeOf(page.locator('*:focus'))).bottom).toBeLessThanOrEqual(bar.top)
  }
  // Guards the loop: if the focus had not entered any field, none of the comparisons above would
  // have run and the test would pass without proof.
  expect(reached).toBeGreaterThan(5)
})
