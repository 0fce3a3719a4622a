import type { Page } from '@playwright/test'
import { expect, top } from './app.ts'
import { pickPhotos } from './photos.ts'

/** Where a store answers one problem of a patrol. */
export const answerSheet = (page: Page) => page.getByRole('dialog', { name: '整改内容' })

/** Answers the next open problem of the shown table with a text and a photo. */
export async function answer(page: Page, text: string, button = '去整改') {
  await top(page).getByRole('button', { name: button }).first().click()
  await answerSheet(page).getByRole('textbox').fill(text)
  // An answer that was returned has photos already.
  const stored = answerSheet(page).getByText('上传成功')
  const before = await stored.count()
  await pickPhotos(answerSheet(page))
  await expect(stored).toHaveCount(before + 1)
  await answerSheet(page).getByRole('button', { name: '保存' }).click()
  await expect(answerSheet(page)).toBeHidden()
}
