import type { Page } from '@playwright/test'
import { dialog, expect, top } from './app.ts'

/** Chooses the node of all kindergartens at the top of a page on the stores below a node. */
export async function chooseKindergartens(page: Page) {
  await top(page)
    .getByRole('button', { name: /选择门店$/ })
    .click()
  const sheet = dialog(page, '选择门店组织架构')
  await sheet.getByText('幼儿园').click()
  // Its branches come from the back end.
  await expect(sheet.locator('[aria-current]')).toHaveText('幼儿园')
  await sheet.getByText('全部', { exact: true }).click()
}
