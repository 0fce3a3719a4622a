/*
 * Drives the app's pages by key presses and checks where the focus goes, what a key changes and
 * what is announced to someone who doesn't see the page. Several tests follow one round: a control
 * is pressed, the layer it opens takes the focus, Escape or an answer closes it, and the focus
 * must be back on the control. Keys sent through press land on whatever has the focus, so an
 * expectation about the focus also secures the keys after it. The last test taps instead, and the
 * one about the ring ends with a tap.
 */
import type { Page } from '@playwright/test'
import { button, dialog, expect, expectPage, test, toast, top } from './app.ts'

/** Everything in this file is done with the keyboard alone. */
const press = async (page: Page, ...keys: string[]) => {
  // Each press is awaited, but not what the page makes of it. Where a key needs something that has
  // to open first, an expectation must stand between two calls.
  for (const key of keys) await page.keyboard.press(key)
}
const focused = (page: Page) => page.locator('*:focus')
const SHIFTS = '/pages/food-safety/workforce-management/management/index'

test('a choice field opens by its keys, its sheet keeps the focus and gives it back', async ({
  app,
  page,
}) => {
  await app.open('/pages/center/feedback/index')
  const field = top(page).getByRole('button', { name: '问题类型' })
  // Bare key presses don't wait for an element as a tap on a locator does, so the field must be
  // there before the first Tab.
  await field.waitFor()
  // First the button to the home tab, then the field: Tab doesn't stop at the text in it.
  await press(page, 'Tab', 'Tab')
  await expect(field).toBeFocused()
  // The file that handles keys is loaded with the first one.
  await expect(page.locator('html')).toHaveClass(/by-keys/)
  // Each key must open the sheet by itself. A round has to end with the focus on the field,
  // because the next key is sent without naming a target.
  for (const key of ['Enter', 'Space', 'ArrowDown']) {
    await press(page, key)
    const sheet = dialog(page, '问题类型')
    await expect(sheet).toBeFocused()
    for (let i = 0; i < 4; i++) {
      await press(page, 'Tab')
      // The lookup covers only what lies inside the sheet: the count is 0 when Tab has left it,
      // and also while the sheet itself has the focus.
      await expect(sheet.locator('*:focus')).toHaveCount(1)
    }
    await press(page, 'Escape')
    await expect(sheet).toBeHidden()
    await expect(field).toBeFocused()
  }
  await press(page, 'Enter')
  await expect(dialog(page, '问题类型')).toBeFocused()
  await press(page, 'ArrowDown', 'ArrowDown', 'Enter')
  await expect(field.getByRole('textbox')).toHaveValue('APP反馈')
  await expect(field).toBeFocused()
})

test('times and days are chosen by arrow keys', async ({ app, page }) => {
  await app.open(SHIFTS)
  await button(page, '新增班别').press('Enter')
  const sheet = page.getByRole('dialog', { name: '新增班别' })
  // The file that handles keys is loaded with the first one.
  await expect(sheet).toBeFocused()
  const start = sheet.getByRole('button', { name: '上班时间' })
  await start.press('Enter')
  const wheels = page.getByRole('dialog', { name: '选择时间' })
  await expect(wheels).toBeFocused()
  // The three presses before ArrowRight must end at 02 in the hours and the single one after it at
  // 01 in the minutes, which gives the 02:01 expected below.
  await press(page, 'ArrowDown', 'ArrowDown', 'ArrowDown', 'ArrowRight', 'ArrowDown')
  // Tab leaves the wheels at once, for the button.
  await press(page, 'Tab', 'Enter')
  await expect(wheels).toBeHidden()
  await expect(start.getByRole('textbox')).toHaveValue('02:01')
  await expect(start).toBeFocused()
  // The sheet below keeps the focus again.
  await press(page, 'Escape')
  await expect(sheet).toBeHidden()
  await expect(button(page, '新增班别')).toBeFocused()
})

test('tabs and switches answer keys', async ({ app, page }) => {
  await app.open('/pages/food-safety/morning-check/index/index')
  await top(page).getByRole('tab', { name: '日统计' }).press('ArrowRight')
  const month = top(page).getByRole('tab', { name: '月统计' })
  await expect(month).toHaveAttribute('aria-selected', 'true')
  await expect(month).toBeFocused()

  await app.open('/pages/traceability/inventory-manage/ck-list/index')
  await top(page).getByRole('button', { name: '肉类冷冻库' }).press('Enter')
  const inUse = top(page).getByRole('switch', { name: '仓库状态' })
  // The state is read anew in each round, so the test works from either position, and the second
  // key has to undo what the first one did.
  for (const key of ['Space', 'Enter']) {
    const before = await inUse.getAttribute('aria-checked')
    await inUse.press(key)
    await expect(inUse).not.toHaveAttribute('aria-checked', before!)
  }
})

test('a question takes the focus; a key that is held down doesn’t answer it', async ({ app, page }) => {
  const sent = app.watch('/arrange/manage/update')
  await app.open(SHIFTS)
  const shift = page.getByRole('switch', { name: '启用早班' })
  await shift.focus()
  await page.keyboard.down('Enter')
  const question = page.locator('.van-dialog')
  await expect(question).toBeFocused()
  // A second down without an up between them is sent as a repeat, like a key that is held. The
  // question has the focus by now and must still ignore it.
  await page.keyboard.down('Enter')
  await page.keyboard.up('Enter')
  await expect(question).toBeVisible()
  await press(page, 'Escape')
  await expect(question).toBeHidden()
  await expect(shift).toBeFocused()
  await expect(shift).toBeChecked()
  // Escape counts as a no: the switch is still on and no update was sent. The list is read without
  // waiting, so it comes last, after the question has gone.
  expect(sent).toHaveLength(0)
})

test('Enter deletes nothing that wasn’t read', async ({ app, page }) => {
  const sent = app.watch('/shop/stall/delete')
  await app.open('/pages/shop/stall/detail/index?stallId=5')
  await button(page, '删除档口').press('Enter')
  const question = page.locator('.van-dialog')
  // The focus starts on the button that cancels, so an Enter pressed too soon closes the question
  // and leaves the stall alone.
  await expect(question.getByRole('button', { name: '取消' })).toBeFocused()
  await press(page, 'Enter')
  await expect(question).toBeHidden()
  expect(sent).toHaveLength(0)
})

test('a picture takes the focus and gives it back', async ({ app, page }) => {
  await app.open('/pages/notice/out-people/index?alarmId=7002&from=0')
  const photo = top(page).getByRole('button', { name: '查看图片' }).first()
  await photo.press('Enter')
  const picture = page.locator('.van-image-preview')
  await expect(picture).toBeFocused()
  await press(page, 'Tab')
  await expect(picture.getByRole('button', { name: '关闭' })).toBeFocused()
  await press(page, 'Escape')
  await expect(picture).toBeHidden()
  await expect(photo).toBeFocused()
})

test('a new page is announced by its title, and on return the focus is where it was', async ({
  app,
  page,
}) => {
  await app.open(SHIFTS)
  const shift = button(page, '早班')
  await shift.press('Enter')
  await expectPage(page, /information/)
  await expect(focused(page)).toHaveText('班别信息')
  // The focus is on the title, and one step back from there is the control that leads to the list.
  await press(page, 'Shift+Tab', 'Enter')
  await expectPage(page, SHIFTS)
  await expect(shift).toBeFocused()
})

test('a form that only marks its faults says the first one', async ({ app, page }) => {
  await app.open('/pages/traceability/material-manage/material-manage-add/index')
  // This Tab only wakes the handling of keys, which the class on the root element shows. It moves
  // the focus away, and the press below puts it back on the button.
  await button(page, '确认').press('Tab')
  await expect(page.locator('html')).toHaveClass(/by-keys/)
  await button(page, '确认').press('Enter')
  await expect(top(page).locator('.van-field__error-message').first()).toBeVisible()
  await expect(toast(page)).toBeHidden()
  await expect(page.locator('[aria-live=assertive]')).toHaveText(/请/)
})

test('whoever moves by keys sees what has the focus; a finger needs no ring', async ({ app, page }) => {
  // The style is computed afresh for whatever has the focus at the moment of the call, which is
  // why the checks poll it.
  const ring = () => focused(page).evaluate((control) => getComputedStyle(control).outlineStyle)
  await app.open('/pages/center/feedback/index')
  const field = top(page).getByRole('button', { name: '问题类型' })
  await field.waitFor()
  // The button to the home tab, a field that opens a sheet, a text field.
  for (let i = 0; i < 3; i++) {
    await press(page, 'Tab')
    await expect.poll(ring).toBe('solid')
  }
  await top(page).getByRole('textbox').last().tap()
  await expect.poll(ring).toBe('none')
})

test('a page without a title is announced by its first heading', async ({ app, page }) => {
  await app.open('/pages/shop/stall/list/index')
  await top(page)
    .getByRole('button', { name: /大众餐档口/ })
    .press('Enter')
  await expectPage(page, /stall\/detail/)
  await expect(focused(page)).toHaveText(/大众餐档口/)
})

test('what closes a sheet from beside it, and an enlarged picture, have a name', async ({ app, page }) => {
  await app.open('/pages/notice/out-people/index?alarmId=7002&from=0')
  await top(page).getByRole('button', { name: '查看图片' }).first().tap()
  await expect(page.getByRole('img', { name: '大图' }).first()).toBeVisible()

  await app.open('/pages/center/feedback/index')
  await top(page).getByRole('button', { name: '问题类型' }).tap()
  const sheet = dialog(page, '问题类型')
  await expect(sheet).toBeVisible()
  // A tap aims at the middle of its target by default, where the sheet may lie on top. The
  // position keeps it near the upper left corner.
  await page.getByRole('button', { name: '收起' }).tap({ position: { x: 100, y: 100 } })
  await expect(sheet).toBeHidden()
})
