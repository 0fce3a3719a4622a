/*
 * Plays the app with touch switched off, so that a signature, a time wheel and a swipe have to
 * work from mouse events alone. Each test opens a page, picks the piece to move over and hands it
 * to `drag`, which turns shares of its box into screen points. What the page made of the movement
 * is then read from its address, a field or an attribute.
 */
import type { Locator } from '@playwright/test'
import { button, dialog, expect, expectPage, test, top } from './app.ts'

test.use({ hasTouch: false, isMobile: false })

/** Moves the mouse over a piece of the page with its button held, by shares of its width and height. */
async function drag(piece: Locator, ...way: [right: number, down: number][]) {
  // A sheet may still be on its way up.
  await piece.click({ trial: true })
  const { x, y, width, height } = (await piece.boundingBox())!
  const mouse = piece.page().mouse
  for (const [i, [right, down]] of way.entries()) {
    await mouse.move(x + width * right, y + height * down, { steps: 5 })
    // The button goes down once the first point is reached (`i` is 0), so the way there is a plain
    // move and the rest is the drag.
    if (!i) await mouse.down()
  }
  await mouse.up()
}

test('a mouse signs', async ({ app, page }) => {
  await app.open('/pages/shop/day/list/index')
  await button(page, '日管控上报').click()
  const pad = dialog(page, '检查人签名')
  await drag(pad.locator('canvas'), [0.2, 0.3], [0.4, 0.7], [0.8, 0.4])
  await pad.getByRole('button', { name: '确认提交' }).click()
  await expectPage(page, '/pages/shop/day/add/index')
})

test('a mouse turns a wheel', async ({ app, page }) => {
  await app.open('/pages/food-safety/workforce-management/management/index')
  await button(page, '新增班别').click()
  const start = dialog(page, '新增班别').getByRole('button', { name: '上班时间' })
  await start.click()
  const wheels = dialog(page, '选择时间')
  const hour = wheels.locator('.van-picker-column').first()
  await drag(hour, [0.5, 0.8], [0.5, 0.3])
  await expect(hour.locator('[class*="--selected"]')).not.toHaveText('00时')
  await wheels.getByRole('button', { name: '确认' }).click()
  // The hour must have left 00 while the minutes stay: 07:00 passes, 00:00 and 07:05 don't.
  await expect(start.getByRole('textbox')).toHaveValue(/^(?!00)\d\d:00$/)
})

test('a mouse swipes to the next room, and what it leaves isn’t tapped', async ({ app, page }) => {
  await app.open('/pages/tabbar/work/index')
  await button(page, '智慧场景').click()
  const rooms = top(page).locator('.space-strip button')
  await expect(rooms.first()).toHaveAttribute('aria-current', 'true')
  await drag(rooms.first(), [0.8, 0.5], [0.1, 0.5])
  await expect(rooms.nth(1)).toHaveAttribute('aria-current', 'true')
})
