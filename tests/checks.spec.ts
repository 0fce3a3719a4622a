import type { Page } from '@playwright/test'
import { expect, test } from './app.ts'

const DAY_VIEW = '/pages/food-safety/morning-check/index/index'
const DETAIL = '/pages/food-safety/morning-check/detail/index'
const checkRows = '/shop/morning/check/detail/attendance'
const profile = '/business/shop/shop/message/'

const records = (...names: string[]) => ({
  code: 200,
  data: { records: names.map((staffName) => ({ staffName })), pages: 1 },
})

/** Chooses a day in the open calendar, in the month before. */
async function chooseLastMonth(page: Page, day: string) {
  await page.locator('.van-calendar__header-action').nth(1).tap()
  await page.locator('.van-calendar:visible').getByText(day, { exact: true }).tap()
}

test('a late reply never puts the checks of one day under another', async ({ app, page }) => {
  const replies: (() => Promise<void>)[] = []
  await page.route(`**/api${checkRows}*`, async (route) => {
    const day = new URL(route.request().url()).searchParams.get('beginTime')!
    replies.push(() => route.fulfill({ json: records(`员工 ${day}`) }))
  })
  await app.open(DAY_VIEW)
  await page.getByRole('button', { name: /\d年/ }).tap()
  await chooseLastMonth(page, '9')
  await expect.poll(() => replies.length).toBe(2)

  await replies[1]()
  await expect(page.getByText(/员工 .*\.09/)).toBeVisible()
  const late = page.waitForResponse((response) => response.url().includes(checkRows))
  await replies[0]()
  await (await late).finished()
  await page.evaluate(() => new Promise((drawn) => requestAnimationFrame(() => setTimeout(drawn))))
  await expect(page.getByText(/员工/)).toHaveCount(1)
  await expect(page.getByText(/员工 .*\.09/)).toBeVisible()
})

test('a store that only checks at noon starts with the noon check', async ({ app, page }) => {
  await app.answer(profile, { code: 200, data: { checkModel: '2' } })
  const calls = app.watch(checkRows)
  await app.open(DAY_VIEW)
  await expect(page.getByText('午检数据导出')).toBeVisible()
  await expect(page.getByRole('tab', { name: '未午检' })).toBeVisible()
  await expect.poll(() => calls.at(-1)?.query.checkModel).toBe('2')
})

test('the checks of a store are listed in its own order, beginning with the morning check', async ({
  app,
  page,
}) => {
  await app.answer(profile, { code: 200, data: { checkModel: '3;1' } })
  const calls = app.watch(checkRows)
  await app.open(DAY_VIEW)
  await page.getByRole('button', { name: '晨检', exact: true }).tap()
  await expect(page.getByRole('radio')).toHaveText(['夜检', '晨检'])
  await page.getByRole('radio', { name: '夜检' }).tap()
  await expect(page.getByText('夜检数据导出')).toBeVisible()
  await expect.poll(() => calls.at(-1)?.query.checkModel).toBe('3')

  await app.open(`${DETAIL}?time=2024.05.01`)
  await expect(page.getByText('2024-05-01 晨检详情')).toBeVisible()
  await expect(page.getByRole('tab', { name: '晨检', exact: true })).toHaveAttribute('aria-selected', 'true')
  await page.getByRole('tab', { name: '夜检', exact: true }).tap()
  await expect(page.getByRole('tab', { name: '已夜检' })).toBeVisible()
  await expect.poll(() => calls.at(-1)?.query).toMatchObject({ checkModel: '3', beginTime: '2024.05.01' })
})

test('fever, photos and the time of a check can be seen at a glance', async ({ app, page }) => {
  const face = '/demo/face/陈慧.svg'
  const palm = '/demo/palm/陈慧.svg'
  const day = '2027-05-03 07:05:10'
  await app.answer(checkRows, {
    code: 200,
    data: {
      pages: 1,
      records: [
        { staffName: '陈慧', temperature: 37.2, staffFace: face, palmPic: palm, checkTime: day },
        { staffName: '李建平', temperature: '37.3', staffFace: face },
        { staffName: '许新', staffDept: '厨务部', staffPost: '厨师' },
      ],
    },
  })
  await app.open(DAY_VIEW)
  const rows = page.locator('.staff-row')
  await expect(rows.nth(0)).toContainText(/陈慧\s*37\.2℃\s*正常.*07:05/)
  await expect(rows.nth(1)).toContainText(/37\.3℃\s*发热/)
  await expect(rows.nth(2)).toContainText('厨务部 · 厨师')
  await expect(rows.nth(2)).not.toContainText('℃')
  await expect(rows.nth(2).locator('img')).toHaveCount(0)

  await rows.nth(0).getByRole('button', { name: '查看照片' }).tap()
  await expect(page.getByText('1 / 2')).toBeVisible()
})
