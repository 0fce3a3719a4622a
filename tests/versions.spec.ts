/*
 * Replaces the replies about versions and checks that release notes appear line by line and that a
 * search for an update tells its outcome: up to date, failed or found.
 */
import { expect, test, toast, top } from './app.ts'

test('what a release brought is read line by line, whatever signs it holds', async ({ page, app }) => {
  // Signs such as &, %, ? and # have a meaning in an address and would cut or change the text if
  // it were passed there unencoded.
  const upgradeDesc = '支持A&B=100%?\n修复#1问题'
  const records = [{ versionNo: '1.17.3', updateTime: '2026-12-20 10:00:00', upgradeDesc }]
  await app.answer('/app/version/page', { code: 200, data: { records, pages: 1 } })
  await app.open('/pages/center/about/index')
  await page.getByText('功能介绍').click()
  await top(page).getByText('Plenvora V1.17.3').first().click()
  await expect(top(page).getByText('更新于 2026-12-20 10:00:00')).toBeVisible()
  // With exact, a line has to be the whole text of an element, so two lines run together would
  // fail.
  await expect(top(page).getByText('支持A&B=100%?', { exact: true })).toBeVisible()
  await expect(top(page).getByText('修复#1问题', { exact: true })).toBeVisible()
})

test('a user who asks is offered a newer version, or told that there is none', async ({ page, app }) => {
  await app.open('/pages/center/about/index')
  await page.getByText('检查新版本').click()
  await expect(page.getByText('当前已是最新版本')).toBeVisible()
  await app.answer('/app/version/latest/get', { code: 500, msg: '版本服务繁忙' })
  await page.getByText('检查新版本').click()
  await expect(toast(page)).toHaveText('版本服务繁忙')
  await app.answer('/app/version/latest/get', {
    code: 200,
    data: { versionNo: '1.18.0', upgradeDesc: '更快' },
  })
  await page.getByText('检查新版本').click()
  await expect(page.getByText('发现新版本 V1.18.0')).toBeVisible()
})
