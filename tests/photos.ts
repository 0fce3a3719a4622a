import { expect, type Locator, type Page } from '@playwright/test'

/** A photo of one pixel. */
export const PIXEL = Buffer.from(
  'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mP8z8Dwn4EIAAQDAQHJ+0QAAAAASUVORK5CYII=',
  'base64',
)

/** A picture of this size. */
export async function drawPhoto(page: Page, width: number, height = 150) {
  const address = await page.evaluate(
    (size) => {
      const canvas = Object.assign(document.createElement('canvas'), size)
      return canvas.toDataURL()
    },
    { width, height },
  )
  return Buffer.from(address.split(',')[1], 'base64')
}

/** Picks so many photos, or these, from the album for the photo field in `place`, or takes them with the camera. */
export async function pickPhotos(place: Locator, photos: number | Buffer[] = 1, source = '相册') {
  const page = place.page()
  const buffers = typeof photos === 'number' ? Array.from({ length: photos }, () => PIXEL) : photos
  await place.getByRole('button', { name: '添加图片' }).click()
  const chooser = page.waitForEvent('filechooser')
  await page.getByRole('button', { name: source }).click()
  await (
    await chooser
  ).setFiles(buffers.map((buffer, i) => ({ name: `photo-${i + 1}.png`, mimeType: 'image/png', buffer })))
  await expect(page.getByRole('dialog', { name: '添加图片' })).toBeHidden()
}
