/*
 * Checks how the food safety ledger stores photos: each card is one kind of record, and a change
 * to its photos is saved as the whole list for that kind and day. The tests pick or delete photos
 * on a card, then compare the figures on the page with the bodies of the save calls gathered in
 * `saved`. Several of them break or delay a call between the two, or leave the card and come back,
 * to see that no photo is lost or filed under another kind. Routes and watchers have to stand
 * before the action whose calls they are meant to catch.
 */
import { expect, test, top } from './app.ts'
import { pickPhotos } from './photos.ts'

const LEDGER = '/pages/food-safety/foodSafe-account/index/index'
const save = '/shop/account/add/or/update'

test('photos join a day’s records, and the figures follow', async ({ app, page }) => {
  const saved = app.watch(save)
  await app.open(LEDGER)
  await page.getByRole('tab', { name: '环境记录' }).click()
  await expect(page.getByRole('button', { name: '垃圾处理 0' })).toBeVisible()
  await page.getByRole('button', { name: '垃圾处理' }).click()

  const waste = top(page).locator('.card', { hasText: '垃圾处理' })
  await pickPhotos(waste, 2)
  await expect(waste.getByText('共2张图片')).toBeVisible()
  // Two photos picked together make one save, not one for each photo.
  await expect.poll(() => saved.length).toBe(1)
  expect(saved[0].json).toMatchObject({ childType: '11', moduleType: '3', childLable: '垃圾处理', shopId: 1 })
  // The same list goes out twice, as an array and joined by commas, and both must agree in content
  // and order.
  expect(saved[0].json.picture.split(',')).toEqual(saved[0].json.picArr)

  await waste.getByRole('button', { name: '删除图片' }).first().click()
  await expect.poll(() => saved.length).toBe(2)
  await page.goBack()
  // Two photos less the deleted one leave 1, and the overview has to show it on return without a
  // reload.
  await expect(top(page).getByRole('button', { name: '垃圾处理 1' })).toBeVisible()
})

test('one failed photo doesn’t lose the others, and can be tried again', async ({ app, page }) => {
  const saved = app.watch(save)
  await app.open(LEDGER)
  await page.getByRole('button', { name: '出库记录' }).click()
  // Uploads are counted as they arrive: of three photos the second fails. The retry is number 4
  // and goes through, so the route can stay in place.
  let uploads = 0
  await page.route('**/api/common/picture/cos', (route) =>
    ++uploads === 2 ? route.fulfill({ status: 500 }) : route.continue(),
  )
  const goodsOut = top(page).locator('.card', { hasText: '出库记录' })
  await pickPhotos(goodsOut, 3)
  await expect(page.getByText('上传失败')).toBeVisible()
  await expect(goodsOut.getByText('共2张图片')).toBeVisible()
  // The two that arrived are saved together without waiting for the failed one.
  await expect.poll(() => saved.map(({ json }) => json.picArr.length)).toEqual([2])

  // Going to another tab and back must not drop the failed photo, or there would be nothing left
  // to retry.
  await top(page).getByRole('tab', { name: '人员健康' }).click()
  await expect(top(page).getByText('晨检记录')).toBeVisible()
  await top(page).getByRole('tab', { name: '出入库' }).click()
  await goodsOut.getByText('点击重试').click()
  // The second save carries all three photos, since a save replaces the list instead of adding to
  // it.
  await expect.poll(() => saved.map(({ json }) => json.picArr.length)).toEqual([2, 3])
})

test('an upload belongs to the day and kind it was started on', async ({ app, page }) => {
  const saved = app.watch(save)
  await app.open(LEDGER)
  await page.getByRole('button', { name: '出库记录' }).click()
  const go = await app.hold('/common/picture/cos')
  const goodsOut = top(page).locator('.card', { hasText: '出库记录' })
  await pickPhotos(goodsOut)
  // A second tap during an upload gets a message instead of another pick.
  await goodsOut.getByRole('button', { name: '添加图片' }).click()
  await expect(page.getByText('图片正在上传中...')).toBeVisible()

  await top(page).getByRole('tab', { name: '人员健康' }).click()
  await expect(top(page).getByText('晨检记录')).toBeVisible()
  // The upload ends while 人员健康 is in view. The save must still carry the kind and module of 出库记录,
  // which were settled when the photo was picked.
  go()
  await expect.poll(() => saved.length).toBe(1)
  expect(saved[0].json).toMatchObject({ childType: '4', moduleType: '1' })
  await top(page).getByRole('tab', { name: '出入库' }).click()
  await expect(goodsOut.getByText('共1张图片')).toBeVisible()
})

test('another day’s photos can only be looked at', async ({ app, page }) => {
  // 86,400,000 ms are one day. The page opens with its clock a day ahead; later the clock is set
  // to a day behind, so the day on show is no longer the browser's today.
  await page.clock.install({ time: Date.now() + 86_400_000 })
  await app.open(LEDGER)
  // The figures must be there before the clock changes, so that the page has already settled on
  // its day.
  await expect(page.getByRole('button', { name: '入库记录 0' })).toBeVisible()
  await page.clock.setSystemTime(Date.now() - 86_400_000)
  await page.getByRole('button', { name: '入库记录 0' }).click()
  await expect(top(page).getByText('共0张图片').first()).toBeVisible()
  await expect(top(page).getByRole('button', { name: '添加图片' })).toHaveCount(0)
})

test('a refused save says why', async ({ app, page }) => {
  await app.answer(save, { code: 500, msg: '台账已归档，不能修改' })
  await app.open(LEDGER)
  await page.getByRole('button', { name: '验货记录' }).click()
  await top(page).locator('.card', { hasText: '验货记录' }).getByRole('button', { name: '删除图片' }).click()
  await expect(page.getByText('台账已归档，不能修改')).toBeVisible()
})

test('photos that somebody else added meanwhile stay in the ledger', async ({ app, page }) => {
  const saved = app.watch(save)
  await app.open(LEDGER)
  await page.getByRole('button', { name: '出库记录' }).click()
  const goodsOut = top(page).locator('.card', { hasText: '出库记录' })
  await expect(goodsOut.getByText('共0张图片')).toBeVisible()
  const meanwhile = { shopAccountId: 9, childType: '4', picture: '/demo/paper/出库单.svg' }
  // Set only after the card has shown 0 photos. The page can learn of the other record just by
  // reading the ledger again before it saves.
  await app.answer('/shop/account/info', { code: 200, data: [meanwhile] })
  await pickPhotos(goodsOut)
  await expect.poll(() => saved.length).toBe(1)
  expect(saved[0].json.shopAccountId).toBe(9)
  // The photo that was already there comes first and the new one is added behind it, under the
  // existing record's id 9.
  expect(saved[0].json.picArr).toEqual(['/demo/paper/出库单.svg', expect.stringMatching(/\.jpeg$/)])
})

test('photos whose save got lost are in the ledger once the network is back', async ({ app, page }) => {
  await app.open(LEDGER)
  await page.getByRole('button', { name: '出库记录' }).click()
  const goodsOut = top(page).locator('.card', { hasText: '出库记录' })
  // Only the first save is cut off. The user does nothing but go back, so the save that leads to
  // the figure 2 has to be sent again without a tap.
  await page.route(`**/api${save}`, (route) => route.abort(), { times: 1 })
  await pickPhotos(goodsOut, 2)
  await expect(page.getByText('无法获取数据，请稍后再试')).toBeVisible()
  await page.goBack()
  await expect(top(page).getByRole('button', { name: '出库记录 2' })).toBeVisible()
})

test('after a save that the back end failed at for good, the ledger still follows what others add', async ({
  app,
  page,
}) => {
  const saved = app.watch(save)
  await app.open(LEDGER)
  await page.getByRole('button', { name: '出库记录' }).click()
  const goodsOut = top(page).locator('.card', { hasText: '出库记录' })
  const look = async (tab: string) => top(page).getByRole('tab', { name: tab }).click()
  // The first two saves fail: the one after the pick and the one repeated on leaving the tab.
  // `saved` counts failed calls too, so the third is the first to succeed.
  await page.route(`**/api${save}`, (route) => route.fulfill({ status: 500 }), { times: 2 })
  await pickPhotos(goodsOut)
  await expect.poll(() => saved.length).toBe(1)
  await look('人员健康')
  await expect.poll(() => saved.length).toBe(2)
  await look('出入库')
  await pickPhotos(goodsOut)
  // The photo from the failed saves and the new one go out together. The poll may run before the
  // third call exists, hence the optional access.
  await expect.poll(() => saved[2]?.json.picArr.length).toBe(2)

  await look('人员健康')
  await expect(top(page).getByText('晨检记录')).toBeVisible()
  // The two saved photos plus one from somebody else make the 3 expected below. If the page still
  // clung to its own unsaved state, it would go on showing 2.
  const picture = [...saved[2].json.picArr, '/demo/paper/出库单.svg'].join()
  await app.answer('/shop/account/info', { code: 200, data: [{ childType: '4', picture }] })
  await look('出入库')
  await expect(goodsOut.getByText('共3张图片')).toBeVisible()
})
