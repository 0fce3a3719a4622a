/*
 * Reports, corrects and lists pesticide tests through the pages and checks what reaches the back
 * end. Each test starts from the list; from there a test is reported or a card opened, and a
 * correction that is accepted leads back to it. Prepared replies bring about the cases that real
 * records don't offer, such as an unreadable list or a missing figure.
 */
import type { Page } from '@playwright/test'
import { button, dialog, expect, expectPage, sentQuestion, test, toast, top } from './app.ts'
import { pickPhotos } from './photos.ts'

const LIST = '/pages/Intelligent/pesticide-residue/index'
/**
 * The backslashes are doubled because the pattern is built from a string. The anchors admit a
 * number and the label and nothing else, as in “12 不合格数”.
 */
const figure = (text: string) => new RegExp(`^\\s*\\d+\\s*${text}$`)

test('tests are reported together with a photo, counted, and corrected', async ({ app, page }) => {
  const failed = top(page).getByRole('button', { name: figure('不合格数') })
  const card = (name: string) => top(page).locator('.record-card', { hasText: name })
  const countOf = async () => Number((await failed.innerText()).match(/\d+/)![0])
  await app.open(LIST)
  // Other tests may already be stored, so later counts are compared with this one.
  const before = await countOf()

  await button(page, '手动上报').click()
  await button(page, '新增').click()
  const names = top(page).getByPlaceholder('请输入样品名称')
  const values = top(page).getByPlaceholder('请输入检测值')
  await names.first().fill('水芹')
  await values.first().fill('12.5')
  await names.last().fill('空心菜')
  await values.last().fill('150')
  const sent = app.watch('/business/nongyao/add/detection')
  await button(page, '保存').click()
  await expect(toast(page)).toHaveText('保存失败')
  // 150 is refused and 12.5 isn't, hence a single message.
  await expect(top(page).getByText('只能输入100以内数值')).toHaveCount(1)
  await values.last().fill('80')
  await top(page).getByRole('switch', { name: '检测报告' }).click()
  await pickPhotos(top(page))
  await expect(button(page, '替换')).toBeVisible()

  // The reply gets lost: the tests are stored, and not a second time.
  await app.loseReply('/business/nongyao/add/detection')
  await button(page, '保存').click()
  await expect(toast(page)).toHaveText('无法获取数据，请稍后再试')
  await button(page, '保存').click()
  await sentQuestion(page).getByRole('button', { name: '取消' }).click()
  await app.open(LIST)
  // The attempt with 150 was stopped on the page and the repeated one at the question, so just the
  // save whose reply got lost was sent.
  expect(sent).toHaveLength(1)
  expect(sent[0].json).toMatchObject({
    monitoringReport: 1,
    monitoringReportPicture: expect.stringContaining('/sample/'),
  })
  await expect(card('水芹')).toHaveCount(1)
  // 80 counts as failed and 12.5 as passed, so the two tests raise the number by one. Once 80 is
  // corrected to 8, the number falls back.
  await expect.poll(countOf).toBe(before + 1)

  await failed.click()
  await expect(card('水芹')).toHaveCount(0)
  await card('空心菜').click()
  await expect(top(page).getByPlaceholder('请输入检测值')).toHaveValue('80')
  await expect(button(page, '替换')).toBeVisible()
  await top(page).getByPlaceholder('请输入检测值').fill('8')
  await button(page, '保存').click()
  await expectPage(page, LIST)
  await expect(card('空心菜')).toHaveCount(0)
  await expect.poll(countOf).toBe(before)
})

test('a correction keeps what a colleague has changed meanwhile', async ({ app, page }) => {
  const open = (phone: Page) =>
    top(phone)
      .locator('.record-card', { hasText: /NC\d+003/ })
      .first()
      .click()
  await app.open(LIST)
  await open(page)
  const report = top(page).getByRole('switch', { name: '检测报告' })
  // Read before the colleague flips the switch, since the assertion at the end needs the old
  // state.
  const before = await report.getAttribute('aria-checked')

  const colleague = await app.colleague(LIST)
  await open(colleague)
  await top(colleague).getByRole('switch', { name: '检测报告' }).click()
  await button(colleague, '保存').click()
  await expectPage(colleague, LIST)

  const saved = app.watch('/business/nongyao/update/detection')
  await top(page).getByPlaceholder('请输入检测值').fill('1.5')
  await button(page, '保存').click()
  await expectPage(page, LIST)
  // This page still shows the old switch. Sending that state would undo the colleague's change, so
  // with “true” before, “0” has to go out along with the new value.
  expect(saved[0].query).toMatchObject({ jiancezhi: '1.5', monitoringReport: before === 'true' ? '0' : '1' })
})

test('a correction asks only where the list shows that somebody has changed the test', async ({
  app,
  page,
}) => {
  const tests = '/business/nongyao/detection/page'
  const saved = app.watch('/business/nongyao/update/detection')
  const row = { yangpinbiaohao: 'NC7', yangpinmingcheng: '菠菜', jiancezhi: '30%', deviceId: 5 }
  const list = (change: object) =>
    app.answer(tests, { code: 200, data: { records: [{ ...row, ...change }], pages: 1 } })
  // Refused corrections keep the form open, so the loop below can save several times.
  await app.answer('/business/nongyao/update/detection', { code: 500 })
  await list({ jianceriqi: '2026-12-31 10:00:00' })
  await app.open(LIST)
  await top(page).locator('.record-card').click()
  await top(page).getByPlaceholder('请输入检测值').fill('12.5')

  await list({ jianceriqi: '2026-12-31 10:00', jiancezhi: '40%' })
  await button(page, '保存').click()
  await dialog(page, '这条记录刚被修改过').getByRole('button', { name: '取消' }).click()
  await expect(top(page).getByText('已被改为40')).toBeVisible()
  expect(saved).toHaveLength(0)

  // When the list can't tell whether the test was changed, the correction goes out without a
  // question. The index gives the expected count: 1, 2 and 3 requests.
  for (const [times, reply] of [{ code: 500 }, { status: 500 }, { code: 200, data: null }].entries()) {
    await app.answer(tests, reply)
    await button(page, '保存').click()
    await expect.poll(() => saved.length).toBe(times + 1)
    expect(saved[times].query).toMatchObject({ yangpinbiaohao: 'NC7', jiancezhi: '12.5' })
  }
})

test('whatever is not a pass reads as failed, and an unknown figure as such', async ({ app, page }) => {
  const row = { yangpinmingcheng: '菠菜', jiancejieguo: '超标', jiancezhi: '61%' }
  await app.answer('/business/nongyao/detection/page', { code: 200, data: { records: [row], pages: 1 } })
  // In JavaScript 3 - null is 3, which would report three failures; the button has to show a dash.
  await app.answer('/business/nongyao/detection/statistics', { code: 200, data: { total: 3, pass: null } })
  await app.open(LIST)
  await expect(top(page).locator('.record-card')).toContainText(
    /^样品编号：-样品名称：菠菜.*检测结果：\s*超标/,
  )
  await expect(top(page).locator('.record-card .status-tag')).toHaveClass(/tone-serious/)
  await expect(top(page).getByRole('button', { name: /不合格数/ })).toContainText('-')
})
