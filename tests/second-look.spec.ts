/*
 * These tests look at what a page does when it has to read its data again: after a refusal, a
 * deletion, a failed reading or a lost reply. Most follow one pattern: bring the page into a
 * state, prepare or hold a reply, act, and then compare rows, positions or requests with those
 * noted before. What is noted must be read before the action, as the page changes afterwards.
 * `showRows` and `turn` do the scrolling and switching that several tests share.
 */
import type { Locator, Page } from '@playwright/test'
import { button, dialog, expect, expectPage, rest, test, toast, top } from './app.ts'

const STAFF = '/pages/access-management/staff-management/index'
const LIBRARY = '/pages/traceability/material-manage/material-manage-list/index'
const SHIFTS = '/pages/food-safety/workforce-management/management/index'
const DECLARATIONS = '/pages/traceability/purchase-declaration'
/**
 * The same text stands under both keys, so the expected toast doesn't depend on which of them is
 * read.
 */
const refused = { code: 500, msg: '暂时不能修改', message: '暂时不能修改' }

/** Scrolls until the list has at least so many rows. */
async function showRows(page: Page, rows: string, number: number) {
  const all = top(page).locator(rows)
  // `toPass` runs the block again until the count is reached. Scrolling to the last row and then
  // to the load marker repeats each time, because rows that arrive push both further down. More
  // rows than asked for may be there in the end.
  await expect(async () => {
    await all.last().scrollIntoViewIfNeeded()
    await top(page).locator('.load-more').scrollIntoViewIfNeeded()
    expect(await all.count()).toBeGreaterThanOrEqual(number)
  }).toPass()
  return all
}

/** Turns the switch of a member of the staff. */
async function turn(page: Page, row: Locator) {
  const knob = row.getByRole('switch')
  // Read before the click, because the question is expected just for switching off, and afterwards
  // the knob may show another state.
  const isOn = await knob.isChecked()
  await knob.click()
  if (isOn)
    await dialog(page, '是否确认')
      .getByRole('button', { name: /^确[定认]$/ })
      .click()
}

test('a refused switch far down a list leaves the rows in their place', async ({ app, page }) => {
  await app.open(STAFF)
  const rows = await showRows(page, '.cards > .card', 20)
  // Watching begins once the rows are there, so the pages 1 and 2 expected at the end are the new
  // reading after the refusal, not the first loading.
  const asked = app.watch('/business/staff/page')
  const row = rows.nth(18)
  await row.scrollIntoViewIfNeeded()
  const name = await row.innerText()
  const { y } = (await row.boundingBox())!
  await app.answer('/business/staff/status/switch', refused)
  await turn(page, row)
  await expect(toast(page)).toBeVisible()
  // Waiting until the toast has gone also gives the new reading time to arrive before the row is
  // compared.
  await expect(toast(page)).toBeHidden()
  expect(await row.innerText()).toBe(name)
  // A precision of -1 allows a difference of less than 5 pixels: from y = 400, a row at 404 passes
  // and one at 406 fails.
  expect((await row.boundingBox())!.y).toBeCloseTo(y, -1)
  expect(asked.map(({ query }) => query.current)).toEqual(['1', '2'])
})

test('after a deletion far down a list, the next row has moved up into the place, and no other', async ({
  app,
  page,
}) => {
  await app.open(LIBRARY)
  await button(page, '编辑').click()
  await showRows(page, '.material-card', 30)
  const bins = top(page).getByRole('button', { name: /^删除/ })
  const names = () => bins.evaluateAll((all) => all.map((one) => one.getAttribute('aria-label')))
  // Far from the list's end, no further page comes by itself.
  await bins.nth(14).scrollIntoViewIfNeeded()
  await expect(top(page).getByText('加载中')).toHaveCount(0)
  const before = await names()
  const { y } = (await bins.nth(14).boundingBox())!
  const asked = app.watch('/raw/material/list')
  // The pattern catches page 2 alone, so page 1 can arrive first and the list is seen between the
  // two replies.
  const release = await app.hold(/material\/list\?.*current=2/)
  await bins.nth(14).click()
  // The first page has come, the second one hasn't: nothing moves, and nothing can be deleted by mistake.
  await expect.poll(() => asked.map(({ query }) => query.current)).toEqual(['1', '2'])
  // `toSpliced` returns a copy without the entry at index 14: what stood at 15 is expected at 14,
  // and `before` stays whole for the second comparison.
  expect(await names()).toEqual(before.toSpliced(14, 1))
  // Index 14 now belongs to the row that moved up. Its button has to stay disabled until the
  // second page is there, or a further tap would delete that row.
  await expect(bins.nth(14)).toBeDisabled()
  release()
  await expect(bins.nth(14)).toBeEnabled()
  // Just the first 19 names are compared, so the test says nothing about how the list goes on
  // after them.
  expect((await names()).slice(0, 19)).toEqual(before.toSpliced(14, 1).slice(0, 19))
  expect((await bins.nth(14).boundingBox())!.y).toBeCloseTo(y, -1)
})

test('while a step stays open, pages read what they show only once', async ({ app, page }) => {
  await app.open(STAFF)
  // What `hold` returns is dropped here, so the switch call stays open while all the addresses
  // below are visited.
  await app.hold('/business/staff/status/switch')
  // The wait is set up before the switch is turned, otherwise the request could go out before
  // anybody listens.
  const held = page.waitForRequest(/status\/switch/)
  await turn(page, top(page).locator('.cards > .card').first())
  await held
  const asked = app.watch('')
  for (const address of [
    '/pages/shop-check/journal/journal/write/list/index',
    '/pages/shop-check/shop-rectify/rectify-list/index',
    '/pages/check-log/shop-rectify/rectify-list/index',
  ]) {
    // Emptied in place, because new requests are added to this very array. Assigning a fresh one
    // would cut the test off from them.
    asked.length = 0
    await app.open(address)
    await expectPage(page, address)
    const paths = () => asked.map(({ method, path }) => `${method} ${path}`)
    await expect.poll(paths).toContainEqual(expect.stringContaining('/common/storage/get/'))
    // Time for the same questions to come again.
    await page.waitForTimeout(1000)
    // A set drops repeats, so the two sides are equal just when each method and path occurs once.
    // Two times `GET /a` would leave one entry on the right and fail.
    expect(paths()).toEqual([...new Set(paths())])
  }
})

test('the figures of a report are read anew once, and stay while the back end is busy', async ({
  app,
  page,
}) => {
  await app.open(STAFF)
  await app.answer('/business/staff/status/switch', refused)
  // The refusal is prepared and then held, so that it arrives when the report is already open and
  // its figures have been read.
  const refuse = await app.hold('/business/staff/status/switch')
  await turn(page, top(page).locator('.cards > .card').first())
  await app.open('/pages/food-safety/statistical-report/index/index')
  const total = top(page).locator('.card', { hasText: '今日报警事件' }).locator('.total')
  await expect(total).toBeVisible()
  const asked = app.watch('/videos/alarm/alarm/statistic')
  // Set after the total has shown: the first reading succeeds, and the one that the refusal causes
  // meets the 502.
  await app.answer('/videos/alarm/', { status: 502 })
  refuse()
  await expect.poll(() => asked.length).toBe(1)
  await rest(page)
  await expect(total).toBeVisible()
  // Checked again after `rest`, since the poll above is content with the first request and
  // wouldn't notice a second one that follows.
  expect(asked).toHaveLength(1)
})

test('what was saved is said, though the list behind it can’t be read', async ({ app, page }) => {
  await app.open(SHIFTS)
  await button(page, '新增班别').click()
  const sheet = dialog(page, '新增班别')
  await sheet.getByPlaceholder('请输入').fill('周末班')
  // The list fails from here on, after the page has read it once. Saving itself still works, so
  // success and a stale list have to be told side by side.
  await app.answer('/arrange/manage/arrangePage', { status: 502 })
  await sheet.getByRole('button', { name: '确定' }).click()
  // The quotation mark at the end is part of the text that is compared, here and in the pattern
  // below.
  await expect(toast(page)).toHaveText('添加班别成功"')
  await expect(top(page).getByText('显示的可能不是最新')).toBeVisible()
  // The page alone tells it: no message takes the place of the first one, which may be gone by now.
  expect((await toast(page).allInnerTexts()).join()).toMatch(/^(添加班别成功")?$/)
})

/** What the user has ticked, arranged or picked, but not stored yet. */
const choices = [
  {
    what: 'ticked applications',
    address: '/pages/home/home-add/index',
    async choose(page: Page) {
      await top(page).getByRole('checkbox', { name: '库存管理' }).click()
    },
    save: '/business/frequent/app',
    send: (page: Page) => button(page, '确定添加').click(),
    chosen: (page: Page) => expect(top(page).getByRole('checkbox', { name: '库存管理' })).toBeChecked(),
  },
  {
    what: 'arranged cards',
    address: '/pages/home/home-config/index',
    // Deleting the card turns its button from 删除 to 添加, which is how `chosen` recognises that the
    // change is still there.
    choose: (page: Page) => button(page, '删除整改进度').click(),
    save: '/business/app/index/module',
    send: (page: Page) => button(page, '完成').click(),
    chosen: (page: Page) => expect(button(page, '添加整改进度')).toBeVisible(),
  },
  {
    what: 'the pick among health checks and what was typed',
    address: '/pages/access-management/staff-health/index?id=510',
    async choose(page: Page) {
      await top(page).getByRole('tab', { name: '检查记录' }).click()
      await top(page).locator('.cards [aria-pressed]').first().click()
      await button(page, '编辑').click()
    },
    save: '/staff/health/archives/updateOneStaffArchivesDetail',
    async send(page: Page) {
      await dialog(page, '编辑检查记录').getByLabel('心率').fill('77')
      await dialog(page, '编辑检查记录').getByRole('button', { name: '保存' }).click()
    },
    // Two things can get lost here: the number typed into the open dialog, and the mark on the
    // chosen record behind it. Both are checked.
    async chosen(page: Page) {
      await expect(dialog(page, '编辑检查记录').getByLabel('心率')).toHaveValue('77')
      await expect(top(page).locator('.cards [aria-pressed="true"]')).toHaveCount(1)
    },
  },
]
for (const { what, address, choose, save, send, chosen } of choices)
  test(`after a refused save, ${what} stay as they are`, async ({ app, page }) => {
    await app.open(address)
    await choose(page)
    // Only the save is refused: reading works.
    await page.route(`**/api${save}`, (route) =>
      route.request().method() === 'GET' ? route.fallback() : route.fulfill({ json: refused }),
    )
    await send(page)
    await expect(toast(page)).toHaveText('暂时不能修改')
    // If the refusal had caused a new reading, it would have arrived by now.
    await expect(toast(page)).toBeHidden()
    await chosen(page)
  })

test('a line that is edited while its declaration is read anew takes the new number', async ({
  app,
  page,
}) => {
  await app.open(`${DECLARATIONS}/declaration-list/index`)
  await top(page)
    .locator('.record-card', { hasText: /待提交|未提交/ })
    .first()
    .click()
  await button(page, '编辑').click()
  await expectPage(page, `${DECLARATIONS}/declaration-add/index`)
  await expect(top(page).locator('.material-card').first()).toBeVisible()
  await button(page, '新增原料').click()
  await expectPage(page, `${DECLARATIONS}/material-add/index`)
  // Changes the number of the first line to 70 and leaves the other lines alone, so the new
  // reading differs from both the old value and the 88 typed below.
  const change = (body: { data: { number: string | number; id: number }[] }) => ({
    ...body,
    data: body.data.map((line, i) => (i ? line : { ...line, number: '70' })),
  })
  // A promise runs its function at once, so `release` is set before the next statement. The `!`
  // tells the compiler so.
  let release!: () => void
  const held = new Promise<void>((resolve) => (release = resolve))
  await page.route('**/api/customs/declaration/detail/list*', async (route) => {
    // The real reply is fetched first and then kept back until `release`, so the list arrives
    // while the editor is open.
    const reply = await route.fetch()
    await held
    await route.fulfill({ json: change(await reply.json()) })
  })
  await page.goBack()
  const line = top(page).locator('.material-card').first()
  await line.locator('.text').click()
  const editor = page.getByRole('dialog')
  await editor
    .getByPlaceholder(/^请输入/)
    .first()
    .fill('88')
  // The wait has to exist before `release` is called, or the response could pass unnoticed and the
  // test would hang.
  const read = page.waitForResponse(/declaration\/detail\/list/)
  release()
  await read
  await editor.getByRole('button', { name: /确[定认]/ }).click()
  await expect(line).toContainText('88')
})

test('the page below learns of a step whose reply got lost', async ({ app, page }) => {
  await app.open('/pages/food-safety/complaint/complaint-record/index?type=0')
  const row = top(page).locator('.cards > *').first()
  // The text is taken before the row is opened, as it has to identify the complaint later, when
  // its row should be gone.
  const text = (await row.locator('.secondary, p').first().innerText()).trim()
  await row.click()
  await top(page).getByRole('textbox').fill('已处理')
  await app.loseReply('/complain/log/handle')
  await button(page, '提交').click()
  // The reply was lost, yet success is expected: the page has to find out that the step went
  // through.
  await expect(toast(page)).toHaveText('保存成功')
  await button(page, '返回').click()
  await expect(top(page).getByText(text, { exact: true })).toHaveCount(0)
})
