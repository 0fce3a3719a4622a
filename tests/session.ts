import type { Page } from '@playwright/test'
import { button, dialog, rest, top } from './app.ts'

/** A value that the window keeps. */
export const kept = (page: Page, key: string) =>
  page.evaluate((name) => JSON.parse(sessionStorage.getItem(name) ?? 'null'), key)

/** Ends the session of the signed-in user at the back end, which the next step of the test hears of first. */
export async function endSession(page: Page) {
  await rest(page)
  const ended = `Bearer ${await kept(page, 'token')}`
  await page.route('**/api/**', (route) =>
    route.request().headers().authorization === ended
      ? route.fulfill({ json: { code: 401 } })
      : route.fallback(),
  )
}

/** Signs in on the open sign-in page, where the first one on a phone agrees to the privacy policy. */
export async function signInAs(page: Page, userName: string, password = 'Canteen2027') {
  await top(page).getByPlaceholder('请输入账号或者手机号码').fill(userName)
  await top(page).getByPlaceholder('请输入登录密码').fill(password)
  await top(page).getByLabel('我已阅读并同意').check()
  if (!(await page.evaluate(() => localStorage.getItem('agreePrivacy'))))
    await dialog(page, '用户隐私政策').getByRole('button', { name: '同意', exact: true }).click()
  await button(page, '登录').click()
}
