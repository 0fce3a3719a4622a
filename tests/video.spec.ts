import type { Page } from '@playwright/test'
import { button, dialog, expect, expectPage, test, toast, top } from './app.ts'

/** Collects the form fields of uploads, which a browser doesn't tell. */
async function uploadedFields(page: Page) {
  const fields = await page.evaluateHandle(() => {
    const collected: Record<string, unknown> = {}
    const append = FormData.prototype.append as (name: string, value: string | Blob, file?: string) => void
    FormData.prototype.append = function (name: string, value: string | Blob, ...file: string[]) {
      collected[name] = value
      append.call(this, name, value, ...file)
    }
    return collected
  })
  return () => fields.evaluate((collected) => ({ ...collected, pictureFile: undefined }))
}

const folder = '/pages/shop-overview/video-look'

test('a supervisor opens one of a store’s points, and a picture of it reaches the gallery under that store', async ({
  app,
  page,
}) => {
  await app.open(`${folder}/select-shop/index`, 'zhoumin')
  const store = top(page).locator('.card', { hasText: '江南实验小学食堂' })
  await store.getByRole('button', { name: '切配间' }).click()

  await expectPage(page, `${folder}/video-look-app/index`)
  await expect(top(page).getByText('江南实验小学食堂')).toBeVisible()
  await expect(button(page, '切配间摄像头')).toHaveAttribute('aria-pressed', 'true')

  const play = button(page, '播放')
  await expect(play.or(button(page, '停止'))).toBeVisible()
  if (await play.isVisible()) await play.click()
  await expect(button(page, '停止')).toBeVisible()
  const sent = await uploadedFields(page)
  await button(page, '抓图').click()
  await expect(toast(page)).toHaveText('抓图上传成功，请到巡查图库中查看')
  expect(await sent()).toMatchObject({
    shopId: '2',
    shopName: '江南实验小学食堂',
    checkType: '15',
    objKey: expect.stringMatching(/^\/[^/]+\/video_inspection\/[\d-]+\/\d+\.jpg$/),
  })
  await app.answer('/check/gallery/upload', { status: 502 })
  await button(page, '抓图').click()
  await expect(toast(page)).toHaveText('抓图上传失败，请稍后再试')

  // The list was left as it is, and the workbench opens the chosen store again.
  await button(page, '返回').click()
  await expect(store).toBeVisible()
  await app.open(`${folder}/video-look-app/index`, 'zhoumin')
  await expect(top(page).getByText('滨江第一中学食堂')).toBeVisible()
})

test('stores that nobody may or can watch say so', async ({ app, page }) => {
  await app.open(`${folder}/select-shop/index`, 'zhoumin')
  await top(page).getByRole('button', { name: '滨江职业高中食堂' }).click()
  await expect(dialog(page, '您暂无权限对该门店进行检查')).toBeVisible()
  const asked = app.watch('/videos/shop/device/video/page')
  await page.getByRole('button', { name: '确认' }).click()
  await expect.poll(() => asked.map(({ query }) => query.shopId)).toEqual(['5'])

  await top(page).getByRole('switch', { name: '仅查看设备门店' }).click()
  await top(page).getByRole('button', { name: '星光&阳光幼儿园' }).click()
  await expect(toast(page)).toHaveText('该门店暂无视频点位，无法查看')
  await expectPage(page, `${folder}/select-shop/index`)
})

test('a store without cameras is left again', async ({ app, page }) => {
  await app.open('/pages/tabbar/work/index')
  await app.answer('/videos/shop/device/point/page', { code: 200, data: { records: [], total: 0 } })
  await button(page, '视频查看').click()
  await expect(toast(page)).toHaveText('门店暂无监控设备')
  await expectPage(page, '/pages/tabbar/work/index')
})
