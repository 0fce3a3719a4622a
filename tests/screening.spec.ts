import { button, dialog, expect, expectPage, test, top } from './app.ts'

const folder = '/pages/intelligent-monitor/antiepidemic-statistics'
const statistics = '/antiepidemic/device/statistical'

test('the risk of a fever leads to who had it, and is gone once that was seen', async ({ app, page }) => {
  const RISKS = '/pages/food-safety/risk/risk-handle/index'
  const handled = app.watch('/home/page/anti/batch/handle')
  await app.open('/pages/tabbar/work/index', 'zhoumin')
  await page.evaluate(() =>
    localStorage.setItem('choose-shop', JSON.stringify({ shopId: 6, shopName: '长河小学食堂' })),
  )
  await page.goto('/#' + RISKS)
  await top(page).getByRole('tab', { name: '门店预警' }).click()
  const risk = top(page).getByRole('button', { name: /^人员出入温度异常/ })
  await risk.click()
  await expectPage(page, `${folder}/overtemp-event/index`)
  await expect(top(page).getByText('报警温度：').first()).toBeVisible()
  expect(handled).toEqual([])
  await button(page, '返回').click()
  await expectPage(page, RISKS)
  await expect(risk).toBeHidden()
  expect(handled.map(({ query }) => query)).toEqual([{ shopId: '6' }])
})

test('from the workbench down to a store and its fevers of today; another store is refused', async ({
  app,
  page,
}) => {
  const events = app.watch(`${statistics}/temperature/event`)
  await app.open('/pages/tabbar/work/index', 'zhoumin')
  await button(page, '客流防疫统计').click()
  await button(page, '设备门店').click()
  await expectPage(page, `${folder}/device-shop/index`)
  await top(page).getByRole('button', { name: '滨江职业高中食堂' }).click()
  await dialog(page, '暂无权限，请联系管理员').getByRole('button').click()
  await expectPage(page, `${folder}/device-shop/index`)

  await top(page).getByRole('button', { name: '江南实验小学食堂' }).click()
  await expectPage(page, `${folder}/customer-antiepidemic/index`)
  await expect.poll(() => events.at(-1)?.query).toMatchObject({ shopId: '2', size: '2' })
  const { beginTime, endTime } = events.at(-1)!.query
  expect(beginTime).toMatch(/^\d{4}\.\d\d\.\d\d$/)
  expect(endTime).toBe(beginTime)
  await button(page, '查看详情').click()
  await expectPage(page, `${folder}/overtemp-event/index`)
  await expect.poll(() => events.at(-1)?.query).toEqual({ shopId: '2', current: '1', size: '15' })
})
