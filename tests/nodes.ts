import type { Page } from '@playwright/test'
import { dialog, expect, top } from './app.ts'

/** Chooses all kindergartens in the stores' organisation, which a button of the page opens. */
export async function chooseKindergartens(page: Page, opener = /选择门店$/) {
  await top(page).getByRole('button', { name: opener }).click()
  const sheet = dialog(page, '选择门店组织')
  await sheet.getByText('幼儿园').click()
  // Its branches come from the back end.
  await expect(sheet.locator('[aria-current]')).toHaveText('幼儿园')
  await sheet.getByText('全部', { exact: true }).click()
}
