import type { Page } from '@playwright/test'

/** Signs with a finger on the open signature pad. */
export async function sign(page: Page) {
  const pad = page.locator('canvas')
  // The sheet with the pad may still be on its way up.
  await pad.click({ trial: true })
  const { x, y, width, height } = (await pad.boundingBox())!
  const finger = await page.context().newCDPSession(page)
  const touch = (type: 'touchStart' | 'touchMove', right: number, down: number) =>
    finger.send('Input.dispatchTouchEvent', {
      type,
      touchPoints: [{ x: x + width * right, y: y + height * down }],
    })
  await touch('touchStart', 0.2, 0.3)
  await touch('touchMove', 0.4, 0.7)
  await touch('touchMove', 0.8, 0.4)
  await finger.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] })
}
