/*
 * Drives the attendance page in a browser and checks both what it shows and which queries it sends
 * for its figures. The page reads its figures anew for each choice, so the tests wait until the
 * number of watched requests has grown before they look at the newest queries. The later tests
 * cover refused requests and an account without departments.
 */
import { expect, test, toast, top } from './app.ts'

const PAGE = '/pages/food-safety/attendance/index'
const figures = '/data/statistics/work/app/overview'

test('inspections are counted by department, inspector and period', async ({ app, page }) => {
  // With the clock fixed, the default range can be written out: the seven days from 27 February to
  // 5 March, both included.
  await page.clock.setFixedTime(new Date('2027-03-05T12:00:00+08:00'))
  const asked = app.watch(figures)
  // One reading sends four requests, one for each type, so the last four are the newest reading.
  // Index 0 is type 1 and index 3 is type 4.
  const last = () => asked.slice(-4).map(({ query }) => query)
  await app.open(PAGE, 'zhoumin')
  const week = { dateType: '3', beginTime: '2027.02.27', endTime: '2027.03.05' }
  await expect.poll(() => asked.length).toBe(4)
  expect(last()).toEqual(['1', '2', '6', '4'].map((type) => ({ ...week, deptIds: '100', type })))

  await page.getByRole('button', { name: '选择部门' }).click()
  await page.getByRole('button', { name: '督导部' }).click()
  await page.getByRole('button', { name: '滨江督导组' }).click()
  // Only a choice reads the figures again, not the way through the tree.
  expect(asked).toHaveLength(4)
  await page.getByRole('button', { name: '江南片区' }).click()
  await expect.poll(() => asked.length).toBe(8)
  expect(last()[0]).toEqual({ ...week, deptIds: '1111', type: '1' })
  await expect(page.getByRole('button', { name: '总部 ... 江南片区 选择部门' })).toBeVisible()

  const name = page.getByPlaceholder('搜索巡检员')
  await name.fill('周敏')
  await name.press('Enter')
  await expect.poll(() => asked.length).toBe(12)
  expect(last()[3]).toEqual({ ...week, deptIds: '1111', userName: '周敏', type: '4' })
  await expect(top(page).locator('.card').first()).toContainText('1督导人数')

  // Clearing the field reads again without Enter, and the name leaves the query altogether instead
  // of being sent empty.
  await name.clear()
  await expect.poll(() => asked.length).toBe(16)
  expect(last()[0]).not.toHaveProperty('userName')

  await page.getByRole('tab', { name: '昨天' }).click()
  await expect(top(page).getByText('时间范围:2027.03.04', { exact: true })).toBeVisible()
  await expect.poll(() => asked.length).toBe(20)
  expect(last()[0]).toMatchObject({ dateType: '2', beginTime: '2027.03.04', endTime: '2027.03.04' })
})

test('refused departments can be asked for again; one refused kind leaves the others', async ({
  app,
  page,
}) => {
  await app.answer('/system/dept/treeselect', { code: 500, msg: '组织服务维护中' })
  await app.open(PAGE, 'zhoumin')
  await expect(page.getByText('组织服务维护中')).toBeVisible()
  await page.unrouteAll()
  // This route must be added after unrouteAll, which would remove it too. Only type 6 is refused.
  await page.route(/overview\?.*type=6/, (route) => route.fulfill({ json: { code: 500, msg: '没有权限' } }))
  await page.getByRole('button', { name: '点击重试' }).click()
  await expect(toast(page)).toHaveText('没有权限')
  await expect(top(page).getByText('人员执行力')).toHaveCount(3)
  await expect(top(page).locator('.card', { hasText: '随机抽查' })).toContainText('点击重试')
})

test('without any department there is nothing to count', async ({ app, page }) => {
  const asked = app.watch(figures)
  await app.answer('/system/dept/treeselect', { code: 200, data: null })
  await app.open(PAGE, 'zhoumin')
  await expect(page.getByText('暂无数据')).toBeVisible()
  await page.getByRole('tab', { name: '今天' }).click()
  await expect(page.getByRole('tab', { name: '今天' })).toHaveAttribute('aria-selected', 'true')
  // Checked after another period was chosen, which would read the figures if there were a
  // department.
  expect(asked).toHaveLength(0)
})
