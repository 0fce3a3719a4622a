/*
 * Follows a facility and its maintenance records through list, form and detail page, with the
 * rules on what may be saved or deleted. The first two tests change data step by step, so each
 * step builds on the one before; the last one replaces the records with a single incomplete one.
 * Locators such as card and records are looked up anew at each use, which lets them serve again
 * after the page has changed.
 */
import { button, chooseDays, dayIn, dialog, expect, expectPage, rest, test, toast, top } from './app.ts'

const LIST = '/pages/Intelligent/equipment/index'
const DETAIL = '/pages/Intelligent/equipment/detail/index'
const today = dayIn(0)

test('a facility is added once, also after a lost reply, and a maintenance puts it under those to repair', async ({
  app,
  page,
}) => {
  const field = (text: string) => top(page).getByPlaceholder(text)
  await app.open(LIST)
  await button(page, '新增设施设备').click()
  await field('请输入设备名称').fill('真空包装机')
  await field('请输入设备编号').fill('Z01')
  await field('请填写设施设备使用部门').fill('切配组')
  // Everything but the person in charge is filled in, so the message has to be about that field
  // and nothing is sent yet.
  await button(page, '确认').click()
  await expect(toast(page)).toHaveText('请选择责任人')
  await field('请选择责任人').click()
  const people = dialog(page, '责任人')
  await people.getByPlaceholder('请输入责任人名称').fill('张国')
  await expect(people.getByRole('radio')).toHaveCount(1)
  await people.getByRole('radio', { name: '张国庆' }).click()
  await top(page).locator('textarea').fill('每周检查密封条')
  const sent = app.watch('/device/maintain/add')
  // The facility is stored but the page isn't told. It has to find that out and go back to the
  // list; sending again would break the count of one here and the single card below.
  await app.loseReply('/device/maintain/add')
  await button(page, '确认').click()
  await expectPage(page, LIST)
  expect(sent).toHaveLength(1)

  const card = top(page).locator('.record-card', { hasText: '#Z01 真空包装机' })
  await expect(card).toHaveCount(1)
  await expect(card).toContainText('切配组·张国庆')
  await expect(card).toContainText('最近维保日期：--')
  await card.click()
  await button(page, '新增维保记录').click()
  const editor = dialog(page, '新增维保记录')
  await editor.getByPlaceholder('请选择维保日期').click()
  // Tomorrow is the nearest day that must be refused, and today below is the last one allowed.
  await chooseDays(page, dayIn(1))
  await editor.getByPlaceholder('请选择登记人').click()
  await dialog(page, '登记人').getByRole('radio', { name: '张国庆' }).click()
  await editor.getByRole('button', { name: '确定' }).click()
  await expect(toast(page)).toHaveText('输入时间不能超过今天的时间')
  await editor.getByPlaceholder('请选择维保日期').click()
  await chooseDays(page, today)
  // 是 marks the facility as in need of repair, which moves it to the tab 待维修 once the record is
  // saved.
  await editor.getByRole('radio', { name: '是' }).click()
  await editor.getByRole('button', { name: '确定' }).click()
  await expect(toast(page)).toHaveText('添加成功')
  await expect(top(page).locator('.record-card', { hasText: today })).toContainText('待维修')

  await page.goBack()
  await top(page).getByRole('tab', { name: '待维修' }).click()
  await expect(card).toContainText(`最近维保日期：${today}`)
})

test('records follow a changed number, and are deleted only when they need no repair', async ({
  app,
  page,
}) => {
  await app.open(LIST)
  await expect(top(page).locator('.record-card', { hasText: '切菜机' })).toContainText('已停用')
  await top(page).locator('.record-card', { hasText: '揭盖式洗碗机' }).click()
  await expectPage(page, DETAIL)
  const records = top(page).locator('.record-card')
  await expect(records.first()).toContainText('待维修')
  // count doesn't wait, so the first record must have been seen before the number is taken.
  const count = await records.count()

  await button(page, '编辑').click()
  const asked = app.watch('/device/maintain/detail/page')
  await top(page).getByPlaceholder('请输入设备编号').fill('W9')
  await button(page, '确认').click()
  await expectPage(page, DETAIL)
  await expect(top(page).getByText('#W9 揭盖式洗碗机')).toBeVisible()
  // Records are asked for by the facility's number, not by an id of its own. After the change to
  // W9, a request with the old number would not find them.
  await expect.poll(() => asked.at(-1)?.query.deviceMaintainId).toBe('W9')
  // Until the new rows are there, the old ones can't be tapped.
  await rest(page)
  await expect(records).toHaveCount(count)

  // The record can't be saved before it was loaded.
  const release = await app.hold('/device/maintain/detail/info')
  await records.first().click()
  const editor = dialog(page, '编辑维保记录')
  await expect(editor.getByRole('button', { name: '确定' })).toBeDisabled()
  release()
  await expect(editor.getByRole('radio', { name: '是' })).toBeChecked()
  // Deleting is offered by the choice in the form: hidden at 是, it appears at 否, even though that
  // choice hasn't been saved.
  await expect(editor.getByRole('button', { name: '刪除' })).toHaveCount(0)
  await editor.getByRole('radio', { name: '否' }).click()
  await editor.getByRole('button', { name: '刪除' }).click()
  await expect(toast(page)).toHaveText('删除成功')
  await expect(records).toHaveCount(count - 1)
})

test('a maintenance keeps its place though whoever registered it is gone', async ({ app, page }) => {
  // An empty isMaintain counts as 正常, and the missing name and remark each show as --.
  const record = { id: 1, maintainTime: '2026-12-30', isMaintain: '', registerUserName: null }
  await app.answer('/device/maintain/detail/page', { code: 200, data: { records: [record], pages: 1 } })
  await app.open(LIST)
  await top(page).locator('.record-card').first().click()
  await expectPage(page, DETAIL)
  await expect(top(page).locator('.record-card')).toHaveText(/2026-12-30.*正常.*备注：--.*登记人：--/)
})
