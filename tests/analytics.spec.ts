/*
 * Follows the AI alarm analysis from the overview of a node to its cameras, the ranking and a
 * single store. The tests read the bodies of the calls to see which node, period and event go
 * along, and compare them with the page on top. Replies of their own stand in where a figure is
 * missing or a call is refused.
 */
import { button, dialog, expect, expectPage, test, top } from './app.ts'
import { chooseKindergartens } from './nodes.ts'

const folder = '/pages/intelligent-monitor/ai-analyse'
const path = '/data/statistics/ai/alarm/app'
const refused = { code: 500, msg: '监测服务维护中' }
const ok = (data: unknown) => ({ code: 200, data })

test('a node’s alarms by period and event lead to its cameras, the ranking and one store', async ({
  app,
  page,
}) => {
  const asked = app.watch(path)
  // Gives the body of the newest call to exactly this path, or undefined while there is none;
  // hence the polling and the "?." at the first use.
  const last = (call: string) => asked.filter((one) => one.path === path + call).at(-1)?.json
  await app.open('/pages/tabbar/work/index', 'zhoumin')
  await button(page, 'AI报警分析').click()
  await expectPage(page, `${folder}/first-page/index`)

  await chooseKindergartens(page)
  await expect.poll(() => last('/trend')?.structureId).toBe(9002)

  // An event filters the trend at once, the rest from the next load on.
  const before = asked.length
  await button(page, '报警事件').click()
  await dialog(page, '请选择报警事件').getByText('垃圾桶未加盖').click()
  await expect.poll(() => last('/trend').event).toBe('垃圾桶')
  // Only calls made since the count was taken matter here: choosing an event may ask for the trend
  // and nothing else.
  expect(asked.slice(before).map((call) => call.path)).toEqual([`${path}/trend`])
  await page.getByRole('tab', { name: '30天' }).click()
  await expect.poll(() => last('/shop/rank').event).toBe('垃圾桶')
  // The period is taken from the call itself, so the checks on the next pages hold on whatever day
  // the test runs.
  const { beginTime, endTime } = last('/shop/rank')

  await button(page, '报警设备').click()
  await expectPage(page, `${folder}/alarm-device/index`)
  await expect(top(page).getByText('幼儿园', { exact: true })).toBeVisible()
  await expect(top(page).getByText(`时间范围：${beginTime}~${endTime}`)).toBeVisible()
  await expect(top(page).getByText('报警次数：').first()).toBeVisible()
  // toEqual allows no further fields: the cameras are asked for by node and period, without the
  // event.
  expect(last('/alarm/device')).toEqual({ beginTime, endTime, structureId: 9002, current: 1, size: 10 })
  await top(page).getByRole('searchbox').fill('没有这家店')
  await page.keyboard.press('Enter')
  await expect(top(page).getByText('暂无数据')).toBeVisible()
  await page.goBack()

  // Back on the overview the first node is shown, and period and event stay.
  await expect.poll(() => last('/shop/rank')).toMatchObject({ structureId: 9001, beginTime, event: '垃圾桶' })
  await button(page, '查看更多').click()
  await expectPage(page, /alarm-shop/)
  await expect(top(page).getByRole('tab', { name: '30天' })).toHaveAttribute('aria-selected', 'true')
  await page.goBack()
  await top(page).locator('td button').first().click()
  await expectPage(page, `${folder}/shop-detail/index`)
  await expect(top(page).getByText('设备总览')).toBeVisible()
})

test('figures stay under their own events where a store doesn’t watch for one', async ({ app, page }) => {
  // A "-" stands where there is no figure. In the newer record that is smoke, in the older one
  // unfacemask, each with a number in the other record.
  const day = { uncap: 1, unfacemask: 2, playPhone: 3, uncover: 4, ununiform: 5, rats: 6, smoke: '-' }
  const records = [
    { ...day, date: '2027-01-02' },
    { ...day, date: '2027-01-01', unfacemask: '-', smoke: 7 },
  ]
  await app.answer(`${path}/page`, ok({ records, pages: 1, total: 2 }))
  const asked = app.watch(`${path}/trend`)
  await app.open(`${folder}/shop-detail/index`)
  const rows = top(page).locator('tbody tr')
  await expect(rows.nth(0)).toHaveText(/^01-02\s*1\s*2\s*3\s*4\s*5\s*6$/)
  // The "-" keeps its place, so that 3 to 6 don't move one column to the left. The 7 for smoke
  // isn't shown, as that column is left out.
  await expect(rows.nth(1)).toHaveText(/^01-01\s*1\s*-\s*3\s*4\s*5\s*6$/)
  await expect(top(page).getByText('抽烟检测', { exact: true })).toHaveCount(0)

  // A refused figure isn't shown as 0, and the columns of the period before don't stay.
  await app.answer(`${path}/trend`, refused)
  await top(page).getByRole('tab', { name: '近7天' }).click()
  await expect(button(page, '点击重试')).toHaveCount(1)
  // With dashes for dots both days are read as midnight UTC, so the difference is whole days:
  // 2027.01.01 to 2027.01.07 gives 6, a period of seven days.
  const daysBetween = ({ json }: (typeof asked)[0]) =>
    (Date.parse(json.endTime.replaceAll('.', '-')) - Date.parse(json.beginTime.replaceAll('.', '-'))) / 864e5
  expect(asked.map(daysBetween)).toEqual([0, 14, 6])
})

test('a refused store leaves the overview at its node', async ({ app, page }) => {
  await app.answer('/nat/ai/bind/shop/check', { code: 500, message: '系统繁忙' })
  await app.open(`${folder}/first-page/index`, 'zhoumin')
  await chooseKindergartens(page)
  const asked = app.watch(`${path}/shop/rank`)
  await top(page).locator('td button').first().click()
  await dialog(page, '暂无权限操作，请联系管理员').getByRole('button', { name: '确定' }).click()
  // After the refusal the ranking is asked for again, and still for the chosen node 9002, not for
  // the first one, 9001.
  await expect.poll(() => asked.at(-1)?.json.structureId).toBe(9002)
  await expectPage(page, `${folder}/first-page/index`)
})
