/*
 * Tests how pages recover from calls that failed, and that they don't offer a retry without need.
 * Tables list addresses with the calls to disturb, and a loop turns each entry into a test of its
 * own. The usual course is to set the disturbance, open the page or return to it, wait with rest
 * until it has settled, lift the disturbance and tap. A page with nothing to show offers 点击重试,
 * while one that still shows older data gets a note at its end instead.
 */
import { button, expect, expectPage, field, goBack, rest, test, top } from './app.ts'

/** The page, the calls that fail at first, and a text that is there after a tap on "点击重试". */
const pages: [address: string, lost: string[], back: string | RegExp, role?: 'button'][] = [
  ['/pages/tabbar/first/index', ['/business/shop/is/wisdom/shop', '/ledger/task'], '餐具消毒记录'],
  ['/pages/center/shop-edit/index?shopId=3', ['/business/shop/3', '/system/user/app/'], '编辑', 'button'],
  [
    '/pages/food-safety/morning-check/index/index',
    ['/shop/morning/', '/business/shop/shop/'],
    '晨检',
    'button',
  ],
  ['/pages/notice/list-alarm/index', ['/videos/alarm/app', '/system/dict/'], '离人报警'],
]

for (const [address, lost, back, role] of pages)
  test(`one tap brings back all that ${address.split('?')[0]} lacks`, async ({ page, app }) => {
    // All calls of the entry fail together, as the point is that a single tap repeats each of
    // them.
    for (const path of lost) await app.answer(path, { status: 500 })
    await app.open(address, 'zhoumin')
    const retry = button(page, '点击重试').first()
    await expect(retry).toBeVisible()
    // The failures are lifted only once the page has settled; a call that got through late could
    // otherwise fill the page before the tap.
    await rest(page)
    await page.unrouteAll()
    await retry.click()
    // Some texts are looked for as the name of a button, where the pattern type doesn't fit and is
    // turned into a string; the others may stand anywhere on the page.
    const found = role ? button(page, String(back)) : top(page).getByText(back)
    await expect(found.first()).toBeVisible()
  })

for (const [address, path, row] of [
  ['/pages/food-safety/workforce-management/management/index', '/arrange/manage/arrangePage', '早班'],
  ['/pages/traceability/purchase-declaration/declaration-list/index', '/customs/declaration/list', /已验收/],
] as const)
  test(`${path}, not read anew on return, may be old: the page says so, and a tap reads it`, async ({
    page,
    app,
  }) => {
    await app.open(address)
    const renew = button(page, '显示的可能不是最新，点击刷新')
    await top(page).getByRole('button', { name: row }).first().click()
    await expect(top(page)).not.toHaveAttribute('data-route', address)
    await expect(renew).toBeHidden()
    // The page of the row may read the same list.
    await rest(page)
    // Set only now, so that the first reading worked and there are old rows to show. The reading
    // on return is the one that fails.
    await app.loseReply(path)
    await goBack(page)
    await expect(renew).toBeVisible()
    // Held before the tap, as 正在更新 could otherwise be gone before it is seen.
    const answer = await app.hold(path)
    await renew.click()
    const renewing = top(page).getByText('正在更新')
    await expect(renewing).toBeVisible()
    answer()
    await expect(renewing).toBeHidden()
    await expect(renew).toBeHidden()
    // The rows must still be there after the renewal, not just the note gone.
    await expect(top(page).getByRole('button', { name: row }).first()).toBeVisible()
  })

test('a field that gets the focus stands above the note at the page’s end', async ({ page, app }) => {
  // In a window this low the field and the note compete for the same space.
  await page.setViewportSize({ width: 320, height: 330 })
  await app.open('/pages/center/shop-edit/index?shopId=3', 'zhoumin')
  await button(page, '编辑').click()
  // Changing the hash adds an entry to the history, so goBack returns to the form that was being
  // edited.
  await page.evaluate(() => (location.hash = '#/pages/center/my-shop/index'))
  await expectPage(page, '/pages/center/my-shop/index')
  await app.answer('/system/user/app/', { status: 502 })
  await goBack(page)
  const note = button(page, '显示的可能不是最新，点击刷新')
  await expect(note).toBeVisible()
  const phone = field(page, '联系方式')
  await phone.focus()
  // y is measured from the top of the window. The field's lower edge, y + height, must therefore
  // be smaller than the note's upper edge: a field at 200 with a height of 40 needs a note below
  // 240.
  const [{ y, height }, { y: end }] = [(await phone.boundingBox())!, (await note.boundingBox())!]
  expect(y + height).toBeLessThan(end)
})

test('a filter whose choices couldn’t be read asks for them again', async ({ page, app }) => {
  await app.answer('/device/type/', { code: 500, msg: '设备服务繁忙' })
  await app.open('/pages/notice/list-union/index')
  await button(page, '设备类型').click()
  const sheet = page.getByRole('dialog')
  await expect(sheet.getByRole('button', { name: '点击重试' })).toBeVisible()
  // A failed reading must not look like an empty list of choices, which would leave the user no
  // reason to try again.
  await expect(sheet.getByText('暂无数据')).toBeHidden()
  await page.unrouteAll()
  await sheet.getByRole('button', { name: '点击重试' }).click()
  await expect(sheet.getByText('挡鼠板')).toBeVisible()
})

/** Figures that the back end leaves out where nothing was counted. */
const uncounted: [address: string, paths: string[], figures: string][] = [
  ['/pages/food-safety/attendance/index', ['/data/statistics/work/app/overview'], '0%'],
  ['/pages/food-safety/complaint/complaint-record/index', ['/complain/log/'], '共0个评价'],
  ['/pages/intelligent-monitor/elec-use/index', ['/videos/dudiz/device/consumeEnergy/contrast'], '0.00'],
  ['/pages/intelligent-monitor/ai-analyse/first-page/index', ['/data/statistics/ai/alarm/app'], '0%'],
  ['/pages/intelligent-monitor/ai-analyse/shop-detail/index', ['/data/statistics/ai/alarm/app'], '设备总数'],
  [
    '/pages/intelligent-monitor/antiepidemic-statistics/first-page/index',
    ['/antiepidemic/device/statistical', '/videos/antiepidemic/device/app/shop/device/info'],
    '0%',
  ],
  [
    '/pages/intelligent-monitor/antiepidemic-statistics/customer-antiepidemic/index',
    ['/antiepidemic/device/statistical', '/videos/antiepidemic/device/app'],
    '今日客流出入总人数',
  ],
  ['/pages/Intelligent/pesticide-residue/index', ['/business/nongyao/detection'], '检测总数'],
]

// Here the calls succeed with null as data. The page has to show its zero figures or headings and
// must not take the gap for a failure.
for (const [address, paths, figures] of uncounted)
  test(`${address} offers no second try where nothing was counted`, async ({ page, app }) => {
    for (const path of paths) await app.answer(path, { code: 200, data: null })
    await app.open(address, 'zhoumin')
    await expect(top(page).getByText(figures).first()).toBeVisible()
    // A count of 0 holds at once on a page that is still loading, so the check for the missing
    // button has to wait until the page has settled.
    await rest(page)
    await expect(button(page, '点击重试')).toHaveCount(0)
  })
