/*
 * Walks through the lists that lead to a ledger form and checks what they show on the way. The
 * first test goes down from a task to its templates and records; the second changes the day, then
 * uses the list of ledgers as a shortcut. Both end at the form, and the address tells whether a
 * stored record or a new one is opened.
 */
import { button, card, expect, expectPage, test, top } from './app.ts'

const LIST = '/pages/digital-ledger/list/index'

test('a task leads from its day to its templates and their records', async ({ app, page }) => {
  await app.open(LIST)
  const task = card(page, '餐饮具与添加剂每日登记')
  await expect(task).toContainText('进行中')
  await expect(task.getByRole('listitem', { name: '餐具消毒记录' })).toContainText(/2\/3\s*重要/)
  await task.getByRole('button', { name: '查看详情' }).click()

  await expectPage(page, '/pages/digital-ledger/task-detail/index')
  // Given a list, the check covers number and order of the templates as well as their names.
  await expect(top(page).locator('.template-card h3')).toHaveText(['餐具消毒记录', '食品添加剂使用记录'])
  await card(page, '餐具消毒记录').getByRole('button', { name: '查看列表' }).click()

  await expectPage(page, '/pages/digital-ledger/template-detail/index')
  await expect(top(page).locator('.record-card')).toHaveCount(10)
  // A click needs exactly one match, so one of the ten records has to be the draft.
  await top(page).locator('.record-card', { hasText: '草稿' }).click()
  // The record's id in the address means that the stored draft is continued.
  await expect(page).toHaveURL(/write-task\/index\?.*taskRecordId=\d+/)
})

test('another day asks for its tasks; the list of ledgers shows what today still needs', async ({
  app,
  page,
}) => {
  const asked: (string | null)[] = []
  page.on('request', (request) => {
    const url = new URL(request.url())
    if (url.pathname.endsWith('/ledger/task/page')) asked.push(url.searchParams.get('time'))
  })
  await app.open(LIST)
  await expect(card(page, '餐饮具与添加剂每日登记')).toBeVisible()
  const other = top(page).getByRole('group', { name: '选择日期' }).locator('[aria-pressed=false]').first()
  await other.click()
  // The set counts different days, so asking twice for one day doesn't matter: the first day gives
  // 1, the other makes it 2.
  await expect.poll(() => new Set(asked).size).toBe(2)

  // Waits until nothing on the page is marked as stale before moving on.
  await expect(top(page).locator('.stale')).toHaveCount(0)
  await button(page, '台账列表').click()
  const template = top(page).locator('.template-card', { hasText: '餐具消毒记录' })
  await expect(template).toContainText(/重点\s*2\/3\s*每天 10:30~19:30 提交/)
  await template.getByRole('button', { name: '去完成' }).click()
  // The $ rules out a record id after the task's, so this way starts a new record.
  await expect(page).toHaveURL(/write-task\/index\?ledgerTemplateId=\d+&ledgerTaskId=\d+$/)
})
