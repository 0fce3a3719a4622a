/*
 * Checks that the patrol statistics page asks the back end with the filters chosen on screen and
 * shows what comes back. app.watch returns an array that grows as requests go out, so it is
 * created before the step that asks, and the tests poll it before they read the newest entry.
 * app.answer puts a prepared reply in place of the real one until page.unrouteAll takes it away.
 */
import { button, expect, test, toast, top } from './app.ts'
import { chooseKindergartens } from './nodes.ts'

const PAGE = '/pages/shop-check/mission-tour/index'
const PATROLS = '/data/statistics/check/detail'
const PROBLEMS = '/data/statistics/check/important'

test('patrols are counted by period, kind, department and store', async ({ app, page }) => {
  const asked = app.watch(PROBLEMS)
  const last = () => asked.at(-1)!.query
  const section = (title: string) => top(page).locator('.card', { hasText: title })
  await app.open(PAGE, 'zhoumin')
  // Without this wait last() could run on an empty array and fail on the undefined entry.
  await expect.poll(() => asked.length).toBe(1)
  const { beginTime, endTime } = last()
  expect(last()).toEqual({ checkType: '1', dateType: '3', deptId: '100', beginTime, endTime })
  await expect(top(page).getByText(`时间范围 : ${beginTime} ~ ${endTime}`)).toBeVisible()
  // Most of the twelve stores were visited within the week.
  await expect(section('巡店次数')).toContainText(/(50|58.33|66.67|75|83.33|91.67|100)%覆盖率/)
  await expect(
    page.getByRole('img', { name: /^红牌 \d+个，黄牌 \d+个，蓝牌 \d+个，普通 \d+个$/ }),
  ).toBeVisible()
  // allInnerTexts doesn't wait, so the chart must be visible first. Legend numbers of 1, 2, 0 and
  // 4 would have to give 7问题总数.
  const parts = await top(page).locator('.chart-legend b').allInnerTexts()
  await expect(section('重大问题占比').locator('.total')).toHaveText(
    `${parts.reduce((sum, part) => sum + Number(part), 0)}问题总数`,
  )

  await page.getByRole('tab', { name: '30天' }).click()
  await button(page, '督导巡店').click()
  await page.getByRole('radio', { name: '视频巡检' }).click()
  // The first load, the new period and the new kind make three requests together.
  await expect.poll(() => asked.length).toBe(3)
  expect(last()).toMatchObject({ checkType: '4', dateType: '4' })

  // The message stands only for a moment.
  const said = expect(toast(page)).toHaveText('未查询到该巡检员信息')
  // The expectation already polls while the store is being chosen; begun afterwards, it could miss
  // the message.
  await chooseKindergartens(page, /门店组织/)
  await said
  expect(last().structureId).toBe('9002')
  // Zero was counted; the rest was left out.
  await expect(section('巡店次数')).toContainText('0督导人数')
  await expect(section('重大问题占比')).toContainText('0问题总数')
  await expect(section('重大问题占比')).toContainText('--问题(去重)')

  await page.getByRole('tab', { name: '今天' }).click()
  await expect(top(page).getByText(`时间范围 : ${endTime}`, { exact: true })).toBeVisible()
})

test('figures don’t stay under a filter that was refused', async ({ app, page }) => {
  await app.open(PAGE, 'zhoumin')
  // Figures must have been there, or their absence after the refusal would prove nothing.
  await expect(top(page).getByText('覆盖率')).toBeVisible()
  await app.answer(PATROLS, { code: 500, msg: '统计服务维护中' })
  const store = top(page).getByPlaceholder('请输入门店名称搜索')
  await store.fill('第一中学')
  await store.press('Enter')
  await expect(toast(page)).toHaveText('统计服务维护中')
  await expect(top(page).getByText('覆盖率')).toBeHidden()

  await page.unrouteAll()
  const asked = app.watch(PATROLS)
  await button(page, '点击重试').click()
  await expect(top(page).getByText('覆盖率')).toBeVisible()
  expect(asked[0].query.shopName).toBe('第一中学')
})

test('all departments together have figures, too, also of another day', async ({ app, page }) => {
  const asked = app.watch(PROBLEMS)
  const departments = [1, 2].map((id) => ({ id, label: `督导${id}部`, name: `督导${id}部` }))
  await app.answer('/system/dept/treeselect', { code: 200, data: departments })
  await app.open(PAGE, 'zhoumin')
  await expect.poll(() => asked.map(({ query }) => query.deptId)).toEqual(['1'])
  await top(page)
    .getByRole('button', { name: /选择部门/ })
    .click()
  await page.getByRole('button', { name: '全部', exact: true }).click()
  await expect.poll(() => asked.length).toBe(2)
  await page.getByRole('tab', { name: '昨天' }).click()
  await expect.poll(() => asked.length).toBe(3)
  expect(asked[2].query).toMatchObject({ dateType: '2' })
  // “All” is expressed by leaving the parameter out, and the choice outlives the change of day.
  expect(asked[2].query).not.toHaveProperty('deptId')
})
