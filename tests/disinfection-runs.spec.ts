/*
 * Reports a disinfection by hand and resets the date filter of the records. Times are set on three
 * wheels by one helper, and the report meets a future time, an empty span and a lost reply before
 * its single request is checked against the card in the list. Dates are taken relative to today
 * where the form depends on the current time.
 */
import dayjs from 'dayjs'
import { button, chooseDays, dialog, expect, sentQuestion, test, toast, top } from './app.ts'

const PAGE = '/pages/bill/disinfect-management/index'

test('a disinfection is reported by hand, once, though the reply got lost', async ({ app, page }) => {
  await app.open(PAGE)
  await top(page).getByRole('tab', { name: '餐饮具消毒' }).click()
  await button(page, '手动上报').click()
  const report = dialog(page, '手动上报')
  const save = report.getByRole('button', { name: '保存' })
  async function choose(field: string, time: string) {
    await report.getByRole('button', { name: field }).click()
    const wheels = page.getByRole('dialog', { name: '选择时间' })
    // The position of the unit picks the matching part of the time: 08:25:00 gives 08时, 25分 and
    // 00秒.
    for (const [i, unit] of ['时', '分', '秒'].entries()) {
      const option = wheels.getByRole('button', { name: time.split(':')[i] + unit })
      // Clicks inside the page, without Playwright's scrolling and its check that nothing covers
      // the option, which an entry of a wheel may not pass.
      await option.evaluate((element: HTMLElement) => element.click())
      await expect(option).toHaveClass(/selected/)
    }
    await wheels.getByRole('button', { name: '确认' }).click()
    await expect(wheels).toBeHidden()
  }
  await report.getByPlaceholder('请输入消毒温度').fill('80-85')
  await choose('开始时间', '23:59:59')
  await expect(toast(page)).toHaveText('不可选择未来时间')

  await report.getByRole('button', { name: '日期' }).click()
  // Yesterday makes 08:00 a past time at whatever hour the test runs.
  const yesterday = dayjs().subtract(1, 'day')
  await chooseDays(page, yesterday.format('YYYY-MM-DD'))
  await choose('开始时间', '08:00:00')
  // Equal times are refused too: the start has to be strictly before the end.
  await choose('结束时间', '08:00:00')
  await save.click()
  await expect(toast(page)).toHaveText('开始时间需小于结束时间')
  await choose('结束时间', '08:25:00')

  const sent = app.watch('/videos/alarm/ultraviolet/rays/save')
  await app.loseReply('/videos/alarm/ultraviolet/rays/save')
  await save.click()
  await expect(toast(page)).toHaveText('无法获取数据，请稍后再试')
  // The first save was stored although its reply got lost, so this tap brings up a question
  // instead of a second request.
  await save.click()
  await sentQuestion(page).getByRole('button', { name: '取消' }).click()
  await report.getByRole('button', { name: '取消' }).click()
  expect(sent).toHaveLength(1)
  expect(sent[0].query).toMatchObject({ curTemp: '80-85', beginTime: '08:00:00', endTime: '08:25:00' })
  expect(sent[0].query).not.toHaveProperty('sceneName')
  const card = top(page).locator('article', { hasText: '手动上传' })
  await expect(card).toContainText(`${yesterday.format('MM月DD日')} 08:00 — 08:25`)
  await expect(card).toContainText('消毒25分钟')
})

test('a reset of the dates shows the last seven days again', async ({ app, page }) => {
  const asked = app.watch('/videos/alarm/disinfect/page')
  await app.open(PAGE)
  await button(page, '日期筛选').click()
  await chooseDays(page, '2026-12-01', '2026-12-02')
  await expect(top(page).getByText('12.01-12.02的记录')).toBeVisible()
  await button(page, '日期筛选').click()
  await page.getByRole('button', { name: '重置' }).click()
  await expect.poll(() => asked.length).toBe(3)
  // The first load, the chosen dates and the reset make three requests; the last must equal the
  // first.
  expect(asked[2].query).toEqual(asked[0].query)
})
