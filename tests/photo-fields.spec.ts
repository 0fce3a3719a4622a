/*
 * Drives the photo fields of the lost-and-found form and the feedback form in a browser. Each test
 * hands buffers to pickPhotos, steers the upload call through app.hold or app.answer, and judges
 * the outcome by toasts, the open preview and the requests that app.watch gathers. Watching,
 * holding and failing are set up before the pick, because the pick itself starts the upload.
 */
import { button, expect, test, toast, top } from './app.ts'
import { drawPhoto, pickPhotos } from './photos.ts'

const FOUND = '/pages/shop/lost-found/add/index'

test('what can’t be opened as a picture is refused, whatever it is called', async ({ app, page }) => {
  const sent = app.watch('/common/picture')
  await app.open(FOUND)
  // An empty file, plain text and bytes that begin like a HEIC picture. pickPhotos gives each a
  // .png name and the type image/png, so only the content can lead to the refusal.
  for (const content of ['', 'a text', '\0\0\0\x18ftypheic\0\0\0\0mif1heic']) {
    await pickPhotos(top(page), [Buffer.from(content, 'latin1')])
    await expect(toast(page)).toHaveText('图片无法打开，请重新选择')
    // Without this wait the next round could pass on the toast of the round before.
    await expect(toast(page)).toBeHidden()
    await expect(button(page, '添加图片')).toBeVisible()
  }
  expect(sent).toHaveLength(0)
})

test('photos on their way can be looked at while one upload after another ends', async ({ app, page }) => {
  await app.open('/pages/center/feedback/index')
  const release = await app.hold('/common/picture')
  await pickPhotos(top(page), [await drawPhoto(page, 1400), await drawPhoto(page, 1500)])
  await button(page, '查看图片').first().click()
  const preview = page.locator('.van-image-preview')
  await expect(preview).toBeVisible()
  release()
  await expect(top(page).getByText('上传成功')).toHaveCount(2)
  // Read after both uploads have ended, with the preview still open: the addresses it holds must
  // load even then.
  const addresses = await preview
    .locator('img')
    .evaluateAll((all) => all.map((one) => one.getAttribute('src')))
  expect(addresses).toHaveLength(2)
  for (const address of addresses)
    expect(await page.evaluate((url) => fetch(url!).then(({ ok }) => ok), address)).toBe(true)
})

test('whoever saves too early reads that the photo is on its way, not that it is missing', async ({
  app,
  page,
}) => {
  await app.open(FOUND)
  // The function that lets the upload go is not kept, so the photo is still on its way when 保存 is
  // tapped.
  await app.hold('/common/picture')
  await pickPhotos(top(page))
  await button(page, '保存').click()
  await expect(toast(page)).toHaveText('图片正在上传中，请稍后再试')
})

test('what users tell the app’s makers goes out without a photo that failed only if they say so', async ({
  app,
  page,
}) => {
  const sent = app.watch('/business/personal/center/problem/feedback')
  await app.open('/pages/center/feedback/index')
  await top(page).getByText('问题类型').click()
  await page.getByRole('radio', { name: 'APP反馈' }).click()
  await top(page).getByRole('textbox').last().fill('字太小')
  await app.answer('/common/picture', { status: 500 })
  await pickPhotos(top(page))
  await top(page).getByText('点击重试').waitFor()
  await button(page, '提交').click()
  // The first tap on 提交 only leads to the question about the failed photo; this answer sends the
  // feedback, once.
  await page.getByRole('button', { name: '仍要继续' }).click()
  await expect(toast(page)).toHaveText('你的关怀是我们迈向进步的动力')
  expect(sent).toHaveLength(1)
})
