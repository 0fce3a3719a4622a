/*
 * Walks through the tabs of the device page and checks what appears together with the queries
 * behind it. Watches start before the steps whose requests they count, so a position such as
 * cameras[2] stands for one particular step. The dashboard test changes the answer to the token
 * request between two taps on the same button.
 */
import { chooseDays, expect, expectPage, test, toast, top } from './app.ts'

const PAGE = '/pages/food-safety/device-view/index'

test('each kind of devices lists its own types and begins without the filters of another', async ({
  app,
  page,
}) => {
  // The clock stands still here until it is set again, so the range chosen below ends on the
  // current day whenever the tests run.
  await page.clock.setFixedTime(new Date('2027-03-05T12:00:00+08:00'))
  const types = app.watch('/shop/scene/device/device/type/list')
  const cameras = app.watch('/videos/shop/device/page/new')
  const sensors = app.watch('/videos/dudiz/device/page')
  await app.open(PAGE)
  await expect(page.getByText('热厨间摄像头')).toBeVisible()
  expect(cameras[0].query).toEqual({ shopId: '1', current: '1', size: '10' })

  await page.getByPlaceholder('搜索设备名称、编号').fill('监测仪')
  await page.keyboard.press('Enter')
  await expect(page.getByText('热厨间摄像头')).toHaveCount(0)
  await page.getByRole('button', { name: '更新时间' }).click()
  await chooseDays(page, '2027-03-01', '2027-03-05')
  // The first load, the search and the dates make three requests, so cameras[2] carries both
  // filters. The dates go out with dots, not with the dashes used for choosing them.
  await expect.poll(() => cameras.length).toBe(3)
  expect(cameras[2].query).toMatchObject({
    keyWords: '监测仪',
    beginTime: '2027.03.01',
    endTime: '2027.03.05',
  })

  await page.getByRole('tab', { name: '物联传感' }).click()
  await expect(page.getByText('干货库温湿度传感器')).toBeVisible()
  // The comparison is exact: a search word or date left over from the cameras would fail it.
  expect(sensors[0].query).toEqual({ shopId: '1', current: '1', size: '10' })
  await page.getByRole('button', { name: '设备类型' }).click()
  await page.getByRole('radio', { name: '智能空开网关' }).click()
  await expect(page.getByText('干货库温湿度传感器')).toHaveCount(0)
  expect(sensors[1].query).toMatchObject({ deviceType: '61', deviceTypeName: '智能空开网关' })
  // A tap in the moment in which its button appeared would not count.
  await page.clock.setFixedTime(new Date('2027-03-05T12:01:00+08:00'))
  await page.getByRole('button', { name: '展开详情' }).click()
  await expect(page.getByRole('row', { name: '断 绞肉机插座 3.2kw.h 绞肉机' })).toBeVisible()

  for (const kind of ['门禁设备', '客流防疫', '显示设备']) await page.getByRole('tab', { name: kind }).click()
  await expect(top(page).getByText('设备绑定状态')).toBeVisible()
  expect(types.map(({ query }) => query.categoryId)).toEqual(['1', '2', '3', '4', '5'])
})

test('a further page closes the details of all devices', async ({ app, page }) => {
  await app.open(PAGE)
  await page.getByRole('tab', { name: '物联传感' }).click()
  await page.getByRole('button', { name: '展开详情' }).first().click()
  await expect(page.getByRole('button', { name: '收起' })).toBeVisible()
  // Watched only now, after the first page has been shown, so that any request counted is for a
  // further page.
  const pages = app.watch('/videos/dudiz/device/page')
  await page.getByText('上拉加载更多').scrollIntoViewIfNeeded()
  await expect.poll(() => pages.length).toBeGreaterThan(0)
  await expect(page.getByRole('button', { name: '收起' })).toHaveCount(0)
})

test('a screen’s dashboard opens with its token, and only with one', async ({ app, page }) => {
  const path = '/shop/dashboard/device/getUUIdToken'
  // Code 200 alone doesn't mean success: data is a string that must itself hold JSON with a token,
  // as in the second answer below.
  await app.answer(path, { code: 200, data: 'no record' })
  await app.open(PAGE)
  await page.getByRole('tab', { name: '显示设备' }).click()
  // Neither a room's screen nor one that isn't bound has a dashboard of its own.
  await expect(top(page).getByRole('button', { name: '预览' })).toHaveCount(2)
  const preview = top(page).getByRole('button', { name: '预览' }).first()
  await preview.click()
  await expect(toast(page)).toHaveText('预览失败')

  await app.answer(path, { code: 200, data: '{"code":200,"data":{"token":"t-7"}}' })
  await preview.click()
  await expectPage(page, '/pages/food-safety/dashboard-show/index')
  await expect(page.locator('iframe')).toHaveAttribute('src', /\/view\/1\?token=t-7$/)
  await page.getByRole('button', { name: 'Zorvane数据驾驶舱' }).click()
  await expectPage(page, PAGE)
})
