/*
 * These tests follow a store's record from the list of one's stores into its editor and back, and
 * end with a refused position and the download of a code. They watch what is sent to the address
 * for updates and fake or delay the reading of store 3, to see how typed values, a colleague's
 * changes and late answers are brought together. An edit runs from "编辑" through "保存" to a "确定" in
 * a question, and the update is sent only after that. Routes and answers are set after the page
 * has opened where its first reading should be the real one.
 */
import { button, expect, expectPage, field, goBack, test, toast, top } from './app.ts'

const editor = '/pages/center/shop-edit/index?shopId=3'

test('a store’s phone is corrected, and the whole record goes back', async ({ page, app }) => {
  const saved = app.watch('/business/shop/update/address')
  await app.open('/pages/center/my-shop/index', 'zhoumin')
  await expect(page.getByText('当前关联 12 家门店')).toBeVisible()
  await page.getByText('门店编号：BJ0003').click()
  await top(page).getByRole('button', { name: '编辑' }).click()
  await expect(top(page).getByRole('heading', { name: '编辑门店' })).toBeVisible()

  const phone = page.getByPlaceholder('请输入联系方式')
  // Eleven digits, but beginning with 2, so the number is refused on the page and nothing has been
  // sent by then.
  await phone.fill('23600001003')
  await page.getByRole('button', { name: '保存' }).click()
  await expect(toast(page)).toHaveText('请输入正确的手机号')
  expect(saved).toHaveLength(0)

  await phone.fill('13912345678')
  await field(page, '门店地址').fill('江晖路88号')
  await page.getByRole('button', { name: '保存' }).click()
  await page.getByRole('button', { name: '确定' }).click()
  await expect(page.getByText('修改成功')).toBeVisible()
  await expect(top(page).getByText('13912345678')).toBeVisible()
  // Neither the store's number nor its city was typed here. They show that the whole record goes
  // out and not just the changed fields.
  expect(saved[0].json).toMatchObject({
    shopId: 3,
    shopNo: 'BJ0003',
    shopCity: '杭州市',
    shopPhone: '13912345678',
  })

  // An emptied number isn't sent, and the store keeps the one that it has.
  await app.answer('/business/shop/3', { code: 200, data: saved[0].json })
  await page.getByRole('button', { name: '编辑' }).click()
  await phone.fill('')
  await page.getByRole('button', { name: '保存' }).click()
  await page.getByRole('button', { name: '确定' }).click()
  // The second request may not be there yet, hence the poll and the question mark. The name shows
  // that this record is complete as well.
  await expect.poll(() => saved[1]?.json.shopName).toBe(saved[0].json.shopName)
  expect(saved[1].json).not.toHaveProperty('shopPhone')
  await expect(top(page).getByText('13912345678')).toBeVisible()
  await goBack(page)
  await expect(top(page).getByText('门店地址：江晖路88号')).toBeVisible()
})

test('stores that couldn’t be read aren’t counted as none', async ({ page, app }) => {
  await app.answer('/shop/user/user/bind/shop/num', { code: 500, msg: '系统繁忙' })
  await app.open('/pages/center/my-shop/index')
  await expect(page.getByText('系统繁忙').first()).toBeVisible()
  // A dash stands where the count would be, since a 0 would claim that the user has no stores.
  await expect(page.getByText('当前关联 - 家门店')).toBeVisible()
})

test('a refused save keeps what was typed; without the right there is no button', async ({ page, app }) => {
  await app.answer('/business/shop/update/address', { code: 500, msg: '保存失败' })
  await app.open(editor, 'zhoumin')
  await page.getByRole('button', { name: '编辑' }).click()
  await page.getByPlaceholder('请输入联系方式').fill('13912345678')
  // Watching starts after the page has opened, so only a reading of the rights that follows the
  // refused save is counted.
  const rights = app.watch('/system/user/app/')
  await app.answer('/system/user/app/', { code: 200, data: { user: { roles: [] } } })
  await page.getByRole('button', { name: '保存' }).click()
  await page.getByRole('button', { name: '确定' }).click()
  // The refusal makes the app read the rights again. They are empty by now, yet the open form and
  // its typed number must survive that.
  await expect.poll(() => rights.length).toBe(1)
  await expect(page.getByRole('button', { name: '保存' })).toBeEnabled()
  await expect(page.getByPlaceholder('请输入联系方式')).toHaveValue('13912345678')

  await page.reload()
  // The content is awaited first, because toBeHidden would also pass on a page that hasn't loaded
  // yet.
  await expect(page.getByText('门店类型')).toBeVisible()
  await expect(page.getByRole('button', { name: '编辑' })).toBeHidden()
})

test('what a colleague changes meanwhile stays', async ({ page, app }) => {
  const saved = app.watch('/business/shop/update/address')
  await app.open(editor, 'zhoumin')
  await page.getByRole('button', { name: '编辑' }).click()
  await page.getByPlaceholder('请输入联系方式').fill('13912345678')
  // This is the store as the colleague leaves it: the old phone number, but a new address. It is
  // answered only after the editor has read the earlier state.
  const shop = { shopId: 3, shopName: '钱塘外国语学校第二食堂', shopNo: 'BJ0003', shopPhone: '13600001003' }
  await app.answer('/business/shop/3', { code: 200, data: { ...shop, shopAddress: '江晖路88号' } })
  await page.getByRole('button', { name: '保存' }).click()
  await page.getByRole('button', { name: '确定' }).click()
  await expect(page.getByText('修改成功')).toBeVisible()
  // The typed phone number is laid over what is read at the time of saving, so the colleague's
  // address goes back unharmed.
  expect(saved[0].json).toMatchObject({ shopPhone: '13912345678', shopAddress: '江晖路88号' })
})

test('after a save, nothing is typed over a store that couldn’t be read anew', async ({ page, app }) => {
  await app.open(editor, 'zhoumin')
  await button(page, '编辑').click()
  await field(page, '联系方式').fill('13912345678')
  // The first reading belongs to the save.
  let readings = 0
  // Opening the page came before this route and isn't counted. With readings at 0 the request
  // passes, and from 1 on each further one is cut off, so the save works but the reading after it
  // fails.
  await page.route('**/api/business/shop/3', (route) => (readings++ ? route.abort() : route.fallback()))
  await button(page, '保存').click()
  await page.getByRole('button', { name: '确定' }).click()
  await expect(button(page, '点击重试')).toBeVisible()
  await expect(button(page, '编辑')).toBeHidden()
  // With the route gone the retry reaches the server, which has had the new number since the save.
  await page.unrouteAll()
  await button(page, '点击重试').click()
  await button(page, '编辑').click()
  await expect(field(page, '联系方式')).toHaveValue('13912345678')
})

test('a store that was read before a save doesn’t show its old number after it', async ({ page, app }) => {
  await app.open(editor, 'zhoumin')
  await button(page, '编辑').click()
  // Changing only the hash moves within the running app without a reload, so the editing begun
  // above is still open on return.
  await page.evaluate(() => (location.hash = '#/pages/center/my-shop/index'))
  await expectPage(page, '/pages/center/my-shop/index')
  let answer!: () => void
  // The promise's function runs at once, so answer is set before anyone can call it.
  const asked = new Promise<void>((resolve) => (answer = resolve))
  let readings = 0
  await page.route('**/api/business/shop/3', async (route) => {
    if (readings++) return route.fallback()
    // The reply is fetched now, with the old number in it, and handed over only after the save.
    // Later readings pass at once.
    const response = await route.fetch()
    await asked
    await route.fulfill({ response })
  })
  await goBack(page)
  // No tap on "编辑" is needed, as the form was left while it was being edited.
  await field(page, '联系方式').fill('13912345678')
  await button(page, '保存').click()
  await page.getByRole('button', { name: '确定' }).click()
  await expect(top(page).getByText('13912345678')).toBeVisible()
  // The count is taken when the new number is on show and before the old reply is let go, so
  // exactly one more reading must follow.
  const before = readings
  answer()
  // The late answer is asked for again.
  await expect.poll(() => readings).toBe(before + 1)
  await expect(top(page).getByText('13912345678')).toBeVisible()
})

test('a refused position says so', async ({ page, app, context }) => {
  await context.clearPermissions()
  await app.open(editor, 'zhoumin')
  await page.getByRole('button', { name: '编辑' }).click()
  await page.getByRole('button', { name: '定位' }).click()
  await expect(page.getByText('定位失败，请确认是否开启位置信息')).toBeVisible()
})

test('the codes of a store can be saved', async ({ page, app }) => {
  await app.open('/pages/center/code/index')
  // The wait starts before the taps, but is awaited only after the question has been confirmed,
  // since the download doesn't begin earlier.
  const download = page.waitForEvent('download')
  await page.getByRole('button', { name: '下载' }).last().click()
  await expect(page.getByText('是否确认下载供货商信息二维码？')).toBeVisible()
  await page.getByRole('button', { name: '确认' }).click()
  expect((await download).suggestedFilename()).toBe('供货商信息二维码.png')
  await expect(page.getByText('保存成功')).toBeVisible()
})
