/*
 * Checks the counts of journals in time, late and missing, for each rule and period. The numbers
 * on a card are read first and then compared with the tabs of the page it opens, so the test needs
 * no fixed figures. Other tests fix the clock and the rule to work out the exact period limits in
 * the queries, or replace answers to see what remains after a refusal or without data.
 */
import type { Page } from '@playwright/test'
import { button, dayIn, expect, expectPage, goBack, tab, test, toast, top } from './app.ts'
import { chooseKindergartens } from './nodes.ts'

const PAGES = '/pages/shop-check/journal/journal/statistics'
const LIST = `${PAGES}/list/index`
const DETAIL = `${PAGES}/detail/index`
const SUBMITTED = '/logs/statistics/record/page'
const MISSING = '/logs/statistics/notsubmit/page'

const cards = (page: Page) => top(page).locator('.card')
/** In time, late, missing. */
async function countsOf(page: Page, place: number) {
  const figures = cards(page).nth(place).locator('dd')
  // allInnerTexts doesn't wait for elements, so without this check the counts could be read before
  // they are there.
  await expect(figures).toHaveCount(3)
  return (await figures.allInnerTexts()).map(Number)
}

async function expectCounts(page: Page, [inTime, late, missing]: number[]) {
  await expect(top(page).getByRole('tab')).toHaveText([
    `按时提交 ${inTime}`,
    `迟交 ${late}`,
    `未提交 ${missing}`,
  ])
}

test('a rule’s present and past periods open with the journals that were counted', async ({ app, page }) => {
  await app.open(LIST, 'zhoumin')
  // Places count from 0, so this is the fourth card; the button for its past periods is the fourth
  // of its kind as well.
  const MONTHLY = 3
  const present = await countsOf(page, MONTHLY)
  await cards(page).nth(MONTHLY).click()
  await expectPage(page, DETAIL)
  await expectCounts(page, present)
  await goBack(page)

  await button(page, '历史周期统计').nth(MONTHLY).click()
  await expectPage(page, `${PAGES}/list-history/index`)
  await expect(top(page).getByText('周敏创建的规则')).toBeVisible()
  // The first card is the rule.
  const past = await countsOf(page, 2)
  await cards(page).nth(2).click()
  await expectCounts(page, past)
  await goBack(page)
  await expectPage(page, LIST)
})

test('whoever is late or missing is found, period by period', async ({ app, page }) => {
  // A Saturday; the rule is one for working days, made on the Thursday before.
  await page.clock.setFixedTime(new Date('2021-03-06T10:00:00+08:00'))
  // Periods run from 8 to 20 o'clock on weekdays 1 to 5. Seen from Saturday the 6th, the newest is
  // Friday the 5th and the next one starts on Monday the 8th. The rule was made at 9:30 on
  // Thursday, within that day's period, so the 4th is the earliest that can be shown.
  const rule = {
    logRuleId: 61,
    logRuleName: '晨间自检',
    submitPeriodType: 1,
    submitBeginPeriod: '1,2,3,4,5',
    submitBeginTime: 8,
    submitEndTime: 20,
    createTime: '2021-03-04 09:30:00',
  }
  await app.answer('/logs/rule/app', { code: 200, data: rule })
  const submitted = app.watch(SUBMITTED)
  const missing = app.watch(MISSING)
  await app.open(`${DETAIL}?logRuleId=61`, 'zhoumin')
  await expect(top(page).getByText('昨天 ( 3月5日 )')).toBeVisible()
  await expect(top(page).getByText('注意！本周期内没有人按时提交报告。')).toBeVisible()
  const friday = {
    logRuleId: '61',
    periodBeginTime: '2021.03.05 08:00:00',
    periodEndTime: '2021.03.05 20:00:00',
    nextBeginTime: '2021.03.08 08:00:00',
    current: '1',
    pages: '1',
  }
  await expect.poll(() => missing.length).toBe(1)
  // Only the open tab asks for rows, 20 of them. The other tabs ask with size 0, as just their
  // counts are needed.
  expect(submitted.map(({ query }) => query)).toEqual([
    { ...friday, submitStatus: '0', tab: '1', size: '20' },
    { ...friday, submitStatus: '1', tab: '2', size: '0' },
  ])
  expect(missing[0].query).toMatchObject({ ...friday, submitStatus: '2', size: '0' })

  await button(page, '下个周期').click()
  await expect(toast(page)).toHaveText('不能查看未来的数据')
  await tab(page, '未提交').click()
  await expect(cards(page)).toHaveCount(12)
  await expect(cards(page).first()).toContainText('中小学')
  // Neither the refused step into the future nor the change of tab has read the submitted journals
  // again.
  expect(submitted).toHaveLength(2)

  await button(page, '上个周期').click()
  await expect(top(page).getByText('3月4日')).toBeVisible()
  await expect.poll(() => submitted.length).toBe(4)
  expect(submitted[2].query).toMatchObject({
    submitStatus: '0',
    tab: '1',
    nextBeginTime: '2021.03.05 08:00:00',
  })
  await button(page, '上个周期').click()
  await expect(toast(page)).toHaveText('不能查看创建之前的数据')

  await chooseKindergartens(page, /门店组织/)
  await expect(tab(page, '未提交 2')).toBeVisible()
  expect(missing.at(-1)!.query.structureId).toBe('9002')
})

test('a refused period shows neither rows nor figures of the one before', async ({ app, page }) => {
  // The address takes the day with dots: 2021-03-05 becomes 2021.03.05.
  await app.open(`${DETAIL}?logRuleId=61&period=${dayIn(-14).replaceAll('-', '.')}`, 'zhoumin')
  await expect(cards(page).first()).toBeVisible()
  // Only the submitted journals are refused. The missing ones still load, so their tab keeps a
  // number while the first shows a dash.
  await app.answer(SUBMITTED, { code: 500, message: 'NullPointerException' })
  await button(page, '上个周期').click()
  // The technical text of the answer is replaced by a general message.
  await expect(toast(page)).toHaveText('服务器错误')
  await expect(cards(page)).toHaveCount(0)
  await expect(tab(page, '按时提交')).toHaveText('按时提交 -')
  await expect(tab(page, '未提交')).toHaveText(/\d$/)
})

test('a rule that never asks for anything has no periods; one without a past no head', async ({
  app,
  page,
}) => {
  // The rule names neither weekdays nor hours, so no period can be worked out from it.
  await app.answer('/logs/rule/app', { code: 200, data: { logRuleId: 61, submitPeriodType: 1 } })
  await app.open(`${DETAIL}?logRuleId=61`)
  await expect(top(page).getByText('暂无数据')).toBeVisible()

  await app.answer('/logs/statistics/history/page', {
    code: 200,
    data: { records: [], current: 1, pages: 0 },
  })
  await app.open(LIST)
  await button(page, '历史周期统计').first().click()
  await expect(top(page).getByText('暂无数据')).toBeVisible()
  await expect(top(page).getByText('创建的规则')).toHaveCount(0)
  await goBack(page)
  await button(page, '写日志').click()
  await expectPage(page, '/pages/shop-check/journal/journal/write/list/index')
})
