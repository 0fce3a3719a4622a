/*
 * Covers the form for lost things in two ways. One test takes an item through its whole life:
 * added, claimed, given back to the unclaimed ones and deleted, with the list checked in between.
 * The other loads a prepared item whose place is longer than the field allows and watches what
 * typing does to it.
 */
import { button, dialog, expect, expectPage, test, toast, top } from './app.ts'
import { pickPhotos } from './photos.ts'

const LIST = '/pages/shop/lost-found/list/index'

test('something found is added with its photo, claimed and deleted', async ({ app, page }) => {
  const field = (text: string) => top(page).getByPlaceholder(text)
  const saved = app.watch('/lost/found/updateInfo')
  await app.open(LIST)
  await button(page, '添加失物').click()
  await field('请输入失物名称').fill('红色水杯')
  await field('请输入拾取地点').fill('三楼')
  await field('请输入拾取时间').fill('今天中午')
  // Saved without a photo on purpose: the form must refuse and keep the three texts for the next
  // attempt.
  await button(page, '保存').click()
  await expect(toast(page)).toHaveText('请上传失物图片')
  await pickPhotos(top(page))
  await expect(button(page, '替换')).toBeVisible()
  await button(page, '保存').click()
  await expectPage(page, LIST)
  // Found by its name at each use, so it serves on whichever tab is open and for the final count
  // of 0.
  const card = top(page).locator('article', { hasText: '红色水杯' })
  await expect(card).toContainText('拾取人:--')

  await card.getByRole('button', { name: '编辑' }).click()
  await top(page).getByRole('radio', { name: '已领取' }).click()
  // Claimed without a claimer's name is refused, and the hint appears in the page itself.
  await button(page, '保存').click()
  await expect(top(page).getByText('请输入领取人', { exact: true })).toBeVisible()
  await field('请输入领取人名称').fill('林晓')
  await button(page, '保存').click()
  await expectPage(page, LIST)
  await top(page).getByRole('tab', { name: '已领取' }).click()
  await expect(card).toContainText('领取人：林晓')

  await card.getByRole('button', { name: '编辑' }).click()
  await top(page).getByRole('radio', { name: '未领取' }).click()
  await button(page, '保存').click()
  await expectPage(page, LIST)
  // Index 0 is the save that claimed the item and index 1 the one that took this back. The name
  // entered before must not be sent with an unclaimed item.
  expect(saved[1].json).not.toHaveProperty('receiveUser')

  // The item is unclaimed again, so it is looked for among all of them rather than under 已领取.
  await top(page).getByRole('tab', { name: '全部' }).click()
  await card.getByRole('button', { name: '编辑' }).click()
  await button(page, '删除').last().click()
  await dialog(page, '请确认删除失物招领消息').getByRole('button', { name: '删除' }).click()
  await expectPage(page, LIST)
  await expect(card).toHaveCount(0)
})

test('a stored text that is longer than its field takes goes back whole, and can only get shorter', async ({
  app,
  page,
}) => {
  // Fifteen characters, while the field takes ten, as the end of this test shows.
  const pickupPlace = '二楼教职工餐厅靠窗的第三张桌子'
  const item = { id: 7, lostName: '雨伞', pickupPlace, pickupTime: '周一', lostPicture: '/a.jpeg', status: 0 }
  await app.answer('/lost/found/infoById', { code: 200, data: item })
  // The refusal keeps the form open for the typing below; the request is recorded all the same.
  await app.answer('/lost/found/updateInfo', { code: 500, message: '保存失败' })
  const sent = app.watch('/lost/found/updateInfo')
  await app.open('/pages/shop/lost-found/add/index?id=7')
  const place = top(page).getByPlaceholder('请输入拾取地点')
  await expect(place).toHaveValue(pickupPlace)
  // Merely visiting the field must not cut the text to its limit.
  await place.focus()
  await place.blur()
  await button(page, '保存').click()
  await expect.poll(() => sent.length).toBe(1)
  expect(sent[0].json).toMatchObject({ pickupPlace })

  await place.press('End')
  await place.pressSequentially('边')
  // The added character is refused and the fifteen stay, rather than being cut to ten.
  await expect(place).toHaveValue(pickupPlace)
  await place.press('Backspace')
  // Fourteen characters are still too many, but getting shorter is allowed.
  await expect(place).toHaveValue(pickupPlace.slice(0, -1))
  await place.fill('一二三四五六七八九十')
  await place.press('End')
  await place.pressSequentially('多')
  // From the limit downwards the usual rule holds: an eleventh character isn't taken.
  await expect(place).toHaveValue('一二三四五六七八九十')
})
