/*
 * Checks that a quick second tap doesn't act on whatever has moved under the finger, and that taps
 * which are meant still count. `tapTwice` clicks, waits for the effect that it is handed, and
 * presses again at the same spot; afterwards the tests look at how many items, requests or dialogs
 * there are. The last ones turn it round: fast taps on a button that stays, and a tap on a button
 * that moves away.
 */
import type { Locator } from '@playwright/test'
import dayjs from 'dayjs'
import { button, expect, test, top } from './app.ts'
import { pickPhotos } from './photos.ts'

/** A hasty finger: the second tap falls on the same place once the first has had its effect. */
async function tapTwice(target: Locator, effect: () => Promise<unknown>) {
  await target.click()
  await effect()
  // The raw mouse stays where the first click left it, whereas a second `click` on the locator
  // would look for its target anew.
  const { mouse } = target.page()
  await mouse.down({ clickCount: 2 })
  await mouse.up({ clickCount: 2 })
}

test('a double tap deletes one photo, not its neighbour', async ({ app, page }) => {
  await app.open('/pages/food-safety/foodSafe-account/index/index')
  await page.getByRole('button', { name: '出库记录' }).click()
  const goodsOut = top(page).locator('.card', { hasText: '出库记录' })
  await pickPhotos(goodsOut, 3)
  await expect(goodsOut.getByText('共3张图片')).toBeVisible()

  const remove = goodsOut.getByRole('button', { name: '删除图片' })
  await tapTwice(remove.first(), () => expect(remove).toHaveCount(2))
  await expect(goodsOut.getByText('共2张图片')).toBeVisible()
  // A later tap on purpose still deletes: the guard mustn't outlast the double tap.
  await remove.first().click()
  await expect(remove).toHaveCount(1)
})

test('a double tap on a person lets one go, not the next one too', async ({ app, page }) => {
  const sent = app.watch('/arrange/manage/update')
  await app.open('/pages/food-safety/workforce-management/information/index?id=1')
  const people = page.getByRole('button', { name: /^删除/ })
  await expect(people).toHaveCount(9)
  await tapTwice(people.first(), () => expect(people).toHaveCount(8))
  await expect(people.first()).toBeEnabled()
  expect(sent).toHaveLength(1)
})

test('a double tap on "编辑" doesn’t save', async ({ app, page }) => {
  await app.open('/pages/center/shop-edit/index?shopId=3', 'zhoumin')
  await tapTwice(button(page, '编辑'), () => expect(button(page, '保存')).toBeVisible())
  await button(page, '保存').click()
  await expect(page.getByRole('dialog')).toHaveCount(1)
})

test('what stays under the finger takes fast taps', async ({ app, page }) => {
  await app.open('/pages/notice/list-alarm/index')
  await page.getByRole('button', { name: '时间筛选' }).click()
  // Two fast taps go back two months, so that March leads to January.
  await page.getByRole('button', { name: '上个月' }).dblclick()
  await expect(page.getByText(dayjs().subtract(2, 'month').format('YYYY年M月'))).toBeVisible()
})

for (const hand of ['finger', 'mouse'])
  test(`a tap by a ${hand} counts, though a message moves the button as a field is left`, async ({
    app,
    page,
  }) => {
    await app.open('/pages/Intelligent/manual-report/index')
    const names = top(page).getByPlaceholder('请输入样品名称')
    await names.click()
    // At its upper edge the button is away when the finger goes up.
    const { x, y } = (await button(page, '新增').boundingBox())!
    await (hand === 'finger' ? page.touchscreen.tap(x + 40, y + 4) : page.mouse.click(x + 40, y + 4))
    await expect(top(page).getByText('请输入样品名称', { exact: true })).toBeVisible()
    // The second field proves that 新增 has worked, though the message about the empty field had
    // moved it.
    await expect(names).toHaveCount(2)
  })
