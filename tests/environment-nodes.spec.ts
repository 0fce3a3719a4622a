/*
 * Opens the ambient-watch pages in a browser with replies set by each test, and checks that
 * figures, lists and requests belong to the node that is chosen. A reply that the first load needs
 * is set before app.open, because the page asks as soon as it is shown. The arrays from app.watch
 * go on growing while a page runs, so they are polled after an action and compared directly once
 * nothing more is expected. Holding a reply back makes the moment between two nodes long enough to
 * look at.
 */
import { button, dialog, expect, expectPage, rest, test, top } from './app.ts'
import { chooseKindergartens } from './nodes.ts'

const folder = '/pages/intelligent-monitor/ambient-watch'
const air = '/videos/app/env/monitor'
const cameras = '/data/statistics/ai/alarm/app'
const ok = (data: unknown) => ({ code: 200, data })

test('from the workbench to the air of all stores, down to one of them; another one is refused', async ({
  app,
  page,
}) => {
  await app.open('/pages/tabbar/work/index', 'zhoumin')
  await button(page, '环境监测').click()
  await expectPage(page, `${folder}/first-page/index`)
  await button(page, '设备门店').click()
  await expectPage(page, `${folder}/device-shop/index`)
  await expect(top(page).getByText(/共关联\d+家门店/)).toBeVisible()

  await top(page).getByRole('button', { name: '滨江职业高中食堂' }).click()
  const refusal = dialog(page, '暂无权限操作，请联系管理员')
  // Watching starts when the list is already there, so the one request counted below is the reload
  // that follows when the refusal is closed.
  const asked = app.watch(`${cameras}/temp/shop/page`)
  await refusal.getByRole('button').click()
  await expect.poll(() => asked.length).toBe(1)
  await expectPage(page, `${folder}/device-shop/index`)

  await top(page).getByRole('button', { name: '江南实验小学食堂' }).click()
  await expectPage(page, `${folder}/shop-detail/index`)
  await expect(top(page).getByText('江南实验小学食堂')).toBeVisible()
})

test('an overview tells shares exactly, and no zero for what was refused', async ({ app, page }) => {
  // Three equal values and a zero give 1 / 3 = 33.33% three times, and the fourth kind must not
  // add to that count.
  const shares = [
    ...['温度过高', '温度过低', '湿度过高'].map((name) => ({ name, value: 1 })),
    { name: '湿度过低', value: 0 },
  ]
  await app.answer(`${air}/event/piechart`, ok(shares))
  // Two calls fail but one retry button is expected: the device count shows -- in its place, and
  // the retry belongs to the grades.
  await app.answer(`${air}/alarm/device/num`, { code: 500, msg: '监测服务维护中' })
  await app.answer(`${air}/grade/piechart`, { code: 500, msg: '监测服务维护中' })
  await app.open(`${folder}/first-page/index`, 'zhoumin')
  await expect(top(page).getByText('33.33%')).toHaveCount(3)
  await expect(top(page).locator('.figure-row > div', { hasText: '异常设备' })).toContainText('--')
  await expect(button(page, '点击重试')).toHaveCount(1)

  // Grades without a store may be missing in the reply, and grades may come as the letter alone.
  const grades = [
    { name: 'C', value: 1 },
    { name: 'A级', value: 299 },
  ]
  await app.answer(`${air}/grade/piechart`, ok(grades))
  await button(page, '点击重试').click()
  // The values add up to 300, so A has 299 / 300 = 99.67% and C has 1 / 300 = 0.33%.
  await expect(top(page).locator('.ring-chart li', { hasText: 'A级（95分及以上）' })).toContainText('99.67%')
  await expect(top(page).locator('.ring-chart li', { hasText: 'C级（75-84分）' })).toContainText('0.33%')

  // The figures of one node are never shown under the name of another one.
  const release = await app.hold(`${air}/event/piechart`)
  await chooseKindergartens(page)
  await expect(top(page).getByText('33.33%')).toHaveCount(0)
  release()
  await expect(top(page).getByText('33.33%')).toHaveCount(3)
})

test('every device in alarm is listed, also those without a serial number or with a shared one', async ({
  app,
  page,
}) => {
  await page.route(`**/api${air}/alarm/device/page`, (route) => {
    const { current } = route.request().postDataJSON()
    // Odd numbers have an empty serial number and even ones share SN1. A list that took the serial
    // number as a row's identity would lose rows here.
    const device = (i: number) => ({ deviceName: `冰箱${current}-${i}`, deviceSn: i % 2 ? '' : 'SN1' })
    const records = Array.from({ length: 10 }, (_, i) => device(i))
    return route.fulfill({ json: ok({ records, total: 20, pages: 2, current }) })
  })
  await app.open(`${folder}/error-device/index`, 'zhoumin')
  // The last row of the first page has to come into sight before the second page is asked for; 10
  // + 10 rows make the 20 below.
  await top(page).getByText('冰箱1-9').scrollIntoViewIfNeeded()
  await expect(top(page).getByText(/^冰箱/)).toHaveCount(20)
})

for (const [route, calls] of [
  [`${folder}/error-device/index`, `${air}/alarm/device/page`],
  ['/pages/intelligent-monitor/ai-analyse/alarm-device/index', `${cameras}/alarm/device`],
])
  test(`the node chosen on ${route} stays when the page is shown again`, async ({ app, page }) => {
    const asked = app.watch(calls)
    const nodes = app.watch('/business/shop/structure/')
    // The address hands over node 9001, so a request for 9002 can only come from the choice made
    // on the page.
    const query = JSON.stringify({ beginTime: '2026.12.27', endTime: '2027.01.02', structureId: 9001 })
    await app.open(`${route}?query=${encodeURIComponent(query)}`, 'zhoumin')
    await chooseKindergartens(page)
    await expect.poll(() => asked.at(-1)?.json.structureId).toBe(9002)
    // Requests for rows and for nodes are both counted, since a page that forgot its node on
    // return would ask for either of them again.
    const before = [asked.length, nodes.length]

    await page.goto('/#/pages/notice/list/index')
    await expectPage(page, '/pages/notice/list/index')
    await page.goBack()
    await expectPage(page, route)
    // The comparison of the counts doesn't wait, so a late request must have had its time before
    // it.
    await rest(page)
    await expect(top(page).getByRole('button', { name: '幼儿园 选择门店' })).toBeVisible()
    expect([asked.length, nodes.length]).toEqual(before)
  })

test('an organisation without nodes has zeros, and nothing is asked about it', async ({ app, page }) => {
  await app.answer('/business/shop/structure/sub', ok([]))
  const asked = app.watch(air)
  await app.open(`${folder}/first-page/index`, 'zhoumin')
  // Without exact, 0% would also be found inside a figure such as 50%.
  await expect(top(page).getByText('0%', { exact: true })).toHaveCount(8)
  await expect(button(page, '查看更多')).toHaveCount(0)
  await expect(button(page, '设备门店')).toHaveCount(0)
  expect(asked).toEqual([])
})

test('stores are listed by their grade; one without access keeps node and grade', async ({ app, page }) => {
  const asked = app.watch(`${air}/grade/list`)
  // The same store is sent for whatever grade is asked, so the requests and not the rows tell
  // which grade is shown.
  await app.answer(`${air}/grade/list`, ok([{ shopId: 5, shopName: '滨江职业高中食堂', score: 80 }]))
  await app.open(`${folder}/select-shop/index`, 'zhoumin')
  await expect(top(page).getByText('共1家门店')).toBeVisible()
  await top(page).getByRole('tab', { name: 'C级' }).click()
  // Until the new rows are there, the old ones can't be tapped.
  await rest(page)
  await top(page).getByRole('button', { name: '滨江职业高中食堂' }).click()
  await dialog(page, '暂无权限操作，请联系管理员').getByRole('button').click()
  // A comes from opening the page, the first C from the tab and the second C from the reload after
  // the refusal, which must not fall back to A.
  await expect.poll(() => asked.map(({ json }) => json.grade)).toEqual(['A', 'C', 'C'])
})

test('cameras rank the stores over the period that was handed over, and by the word of an event', async ({
  app,
  page,
}) => {
  const asked = app.watch(`${cameras}/shop/rank`)
  await app.answer('/system/customer/ai/config', ok(['未戴帽子', '垃圾桶未加盖']))
  const rows = Array.from({ length: 15 }, (_, i) => ({
    shopId: i,
    shopName: `${i}号店`,
    devices: 1,
    alarms: 9,
  }))
  await app.answer(`${cameras}/shop/rank`, ok({ records: rows, pages: 1, total: 15 }))
  const days = 'begintime=2026.01.02&endtime=2026.01.31'
  await app.open(`${folder}/alarm-shop/index?type=3&${days}&dateType=4&timeClick=true`, 'zhoumin')
  await expect(top(page).getByText('时间范围：2026.01.02~2026.01.31')).toBeVisible()
  // The row reads rank, store, devices, alarms: the store with index 0 has rank 1.
  await expect(top(page).getByRole('row', { name: '1 0号店 1 9', exact: true })).toBeVisible()
  await expect(top(page).locator('.period-tabs .chosen')).toHaveText('30天')

  await button(page, '报警事件').click()
  await dialog(page, '请选择报警事件').getByText('垃圾桶未加盖').click()
  // The first request has no event. The label 垃圾桶未加盖 is then sent as 垃圾桶, the word the ranking is
  // asked with.
  await expect.poll(() => asked.map(({ json }) => json.event)).toEqual([undefined, '垃圾桶'])
  expect(asked[1].json).toMatchObject({ beginTime: '2026.01.02', endTime: '2026.01.31', deviceType: '3' })

  // The days are the same 30 as before and only dateType differs, so the chosen tab follows
  // dateType and isn't worked out from the dates.
  await app.open(`${folder}/alarm-shop/index?type=3&${days}&dateType=2&timeClick=false`, 'zhoumin')
  await expect(top(page).locator('.period-tabs .chosen')).toHaveText('7天')
})
