import type { Locator } from '@playwright/test'

/** A photo of one pixel. */
export const PIXEL = Buffer.from(
  'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mP8z8Dwn4EIAAQDAQHJ+0QAAAAASUVORK5CYII=',
  'base64',
)

/** Picks so many photos from the album for the photo field in `place`. */
export async function pickPhotos(place: Locator, count = 1) {
  const page = place.page()
  const names = Array.from({ length: count }, (_, i) => `photo-${i + 1}.png`)
  await place.getByRole('button', { name: '添加图片' }).click()
  const chooser = page.waitForEvent('filechooser')
  await page.getByRole('radio', { name: '相册' }).click()
  await (await chooser).setFiles(names.map((name) => ({ name, mimeType: 'image/png', buffer: PIXEL })))
}
