/*
 * These tests follow patrol records through the lists, the detail pages and the correction of a
 * remark. Most checks pair what is on the page with the query that fetched it, because grouping,
 * sorting and tabs each change which parameters may be sent. The small helpers find rows and
 * headings afresh on each use, so they stay valid after the list is loaded again. The last test
 * passes one record between several accounts and depends on the order of its steps.
 */
import type { Page } from '@playwright/test'
import { dayOf, daysAgo } from '../demo/days.ts'
import { answer } from './answers.ts'
import { button, chooseDays, dialog, expect, expectPage, tab, test, toast, top } from './app.ts'

const ON_SITE = '/pages/check-log/offline-log/index'
const BY_VIDEO = '/pages/check-log/video-log/log-list/index'
const PATROLS = '/checks/grade/record/shop/app/'

const named = (page: Page, name: RegExp) => top(page).getByRole('button', { name })
/**
 * A row is recognised by 项, the unit after its number of problems; rows have no other mark here.
 */
const rows = (page: Page) => named(page, /项/)
const heads = (page: Page, level: number) => top(page).getByRole('heading', { level })

async function sort(page: Page, choice: string, filter = '排序') {
  await button(page, filter).click()
  await page.getByRole('radio', { name: choice, exact: true }).click()
}

async function search(page: Page, name: string) {
  await top(page).getByRole('searchbox').fill(name)
  await top(page).getByRole('searchbox').press('Enter')
}

test('patrols stand under their months and days; each month is counted once, from where the list has come to', async ({
  app,
  page,
}) => {
  const counted = app.watch(PATROLS + 'num')
  const asked = app.watch(PATROLS + 'page')
  await app.open(ON_SITE)
  await expect(heads(page, 3).first()).toContainText(/今天|昨天/)
  await expect(rows(page)).toHaveCount(20)
  // count() reads the page at once without waiting, so the 20 rows must have been awaited before
  // it.
  const months = await heads(page, 2).count()
  expect(months).toBeGreaterThan(5)
  await expect.poll(() => counted.length).toBe(months)
  // The newest month is counted without a starting time, the next one from a given moment.
  expect(counted[0].query).not.toHaveProperty('createTime')
  expect(counted[1].query.createTime).toMatch(/^\d{4}-\d\d-\d\d \d\d:\d\d:\d\d$/)

  // When this comes into view, the list loads the next page by itself.
  await top(page).getByText('点击或上拉加载更多').scrollIntoViewIfNeeded()
  // A page holds 20 patrols, so the second one adds the last 3.
  await expect(rows(page)).toHaveCount(23)
  expect(asked[0].query).toMatchObject({ checkWay: '10', checkType: '1', current: '1', size: '20' })
  expect(asked[0].query).not.toHaveProperty('createTime')
  // The second page names the time from which the list goes on, but isn't limited to a month.
  expect(asked[1].query).toMatchObject({ current: '2', createTime: expect.any(String) })
  expect(asked[1].query).not.toHaveProperty('yearMonth')
  const all = await heads(page, 2).allInnerTexts()
  // A month that runs over from the first page to the second must not get a second heading: the
  // set would then be smaller than the list.
  expect(new Set(all).size).toBe(all.length)
  // For the same reason a month continued on the second page is not counted again.
  await expect.poll(() => counted.length).toBe(all.length)
})

test('sorted patrols stand in one list; whatever else is asked for brings the months back', async ({
  app,
  page,
}) => {
  const asked = app.watch(PATROLS + 'page')
  await app.open(ON_SITE)
  await sort(page, '按照问题总数排序')
  // Waiting until the month headings are gone makes sure that the rows read next are the sorted
  // ones.
  await expect(heads(page, 2)).toHaveCount(0)
  // The number is taken from in front of 项, so a row with "3 项" gives 3.
  const problems = (await rows(page).allInnerTexts()).map((text) => Number(text.match(/(\d+)\s*项/)![1]))
  expect(problems).toEqual(problems.toSorted((a, b) => b - a))
  expect(asked.at(-1)!.query).toMatchObject({ current: '1', orderBy: '2' })

  await search(page, '周')
  await expect(heads(page, 2).first()).toBeVisible()
  // The filter button shows its plain name again, which tells the user that the order was dropped
  // along with orderBy.
  await expect(button(page, '排序')).toBeVisible()
  expect(asked.at(-1)!.query).not.toHaveProperty('orderBy')
  expect(asked.at(-1)!.query.userName).toBe('周')
})

// The same steps run on both lists, which differ in one rule: keeps says whether the chosen days
// go along to another tab.
for (const { address, other, keeps } of [
  { address: ON_SITE, other: '门店自检', keeps: true },
  { address: BY_VIDEO, other: '视频抽检', keeps: false },
])
  test(`another tab than the first of ${address} keeps the days: ${keeps}`, async ({ app, page }) => {
    await app.open(address)
    await rows(page).first().waitFor()
    await search(page, '周')
    await button(page, '巡店时间').click()
    const from = dayOf(daysAgo(40))
    // The wait is started before the days are chosen and awaited afterwards; otherwise a quick
    // request could slip by unseen.
    const found = page.waitForRequest(/app\/page.*startTime/)
    await chooseDays(page, from, dayOf(new Date()))
    // Both lists send startTime, but the one by video sends beginTime as well.
    expect((await found).url().includes('beginTime')).toBe(!keeps)
    const asked = page.waitForRequest(/app\/page.*checkType=2/)
    await tab(page, other).click()
    const query = new URL((await asked).url()).searchParams
    // Days are sent with dots, so 2026-01-01 becomes 2026.01.01. A parameter that is absent reads
    // as null.
    expect(query.get('startTime')).toBe(keeps ? from.replaceAll('-', '.') : null)
    expect(query.has('endTime')).toBe(keeps)
    // The name searched for is dropped on both lists, and the search box has to show that.
    expect(query.has('userName')).toBe(false)
    await expect(top(page).getByRole('searchbox')).toHaveValue('')
  })

test('a patrol whose record is still being made, or could not be, says so', async ({ app, page }) => {
  await app.open(ON_SITE)
  await tab(page, '任务巡店').click()
  await rows(page).first().click()
  await expect(toast(page)).toHaveText('数据正在生成中，请耐心等待')
  await page.goto('/#' + BY_VIDEO)
  await rows(page).nth(2).click()
  await expect(toast(page)).toHaveText('数据生成失败，请联系管理员')
  // The message takes the place of the detail page, so the user must still be on the list.
  await expectPage(page, BY_VIDEO)
})

test('a refused page or count is neither an empty list nor a spinner for ever', async ({ app, page }) => {
  // The refusal is set before the page opens, so that even the first count meets it. The months
  // must still appear, with neither a number nor a spinner.
  await app.answer(PATROLS + 'num', { code: 500, msg: '统计维护中' })
  await app.open(BY_VIDEO)
  await expect(heads(page, 2).first()).toBeVisible()
  await expect(top(page).locator('h2 .spinner')).toHaveCount(0)
  await expect(top(page).getByText(/共\d+条记录/)).toHaveCount(0)

  await app.answer(PATROLS + 'page', { code: 500, msg: '巡店记录维护中' })
  await search(page, '周')
  await expect(top(page).getByText('巡店记录维护中')).toBeVisible()
  // The prepared answers are taken away here, so the retry can succeed.
  await page.unrouteAll()
  await button(page, '点击重试').click()
  await expect(rows(page).first()).toBeVisible()
})

test('a patrol shows its advice, and the rule behind a penalty; the older page says what its ticket says', async ({
  app,
  page,
}) => {
  await app.open(ON_SITE)
  await expect(top(page).locator('.filter-button')).toHaveText(['巡店时间', '排序'])
  await rows(page).first().click()
  await expectPage(page, /check-log.log-detail/)
  await expect(top(page).locator('.figure-row')).toContainText('3/22项问题总数')
  await button(page, '考评建议').click()
  await expect(dialog(page, '检查考评')).toContainText('请重点跟进生熟分开')
  await dialog(page, '检查考评').getByRole('button', { name: '关闭' }).click()
  // The last penalty has no rule tied to it and only brings a message; the first one opens its
  // rule.
  await button(page, '考核条例').last().click()
  await expect(toast(page)).toHaveText('暂未关联考核条例。')
  await button(page, '考核条例').first().click()
  // The texts of the cells run together without spaces when a row is compared as a whole.
  await expect(dialog(page, '考评条例详情').getByRole('row').last()).toHaveText('3500.0010分')

  await page.goto('/#/pages/shop-check/offline-log/log-list/index')
  await expect(top(page).locator('.filter-button')).toHaveText(['排序', '巡店时间'])
  await rows(page).first().click()
  await expect(top(page).getByText('罚单说明：首次发现')).toBeVisible()
  // The older page gives the words of the ticket in place of both buttons.
  await expect(top(page).getByText(/考评建议|考核条例/)).toHaveCount(0)
  await tab(page, '检查表').click()
  await named(page, /厨房环境卫生检查表/).click()
  await expectPage(page, '/pages/shop-check/check-log/check-detail/index')
  await expect(button(page, '修改备注')).toHaveCount(0)
})

test('a supervisor changes a remark; the store takes it over before it submits; then the remarks are closed', async ({
  app,
  page,
}) => {
  // Four sign-ins, one after another.
  test.slow()
  const submitted = app.watch('/business/shop/rectify/submission')
  const changed = app.watch('/business/grade/record/update/remarks')
  const rectification = '/pages/check-log/shop-rectify/rectify-detail/index?rectifyRecordId=1&status=1'
  const record = '/pages/check-log/log-detail/index?gradeRecordId=1&logType=1'
  const submit = async () => {
    await button(page, '提交').click()
    await page.getByRole('button', { name: '确认' }).click()
  }
  // The store's answers are entered but not submitted. They have to outlast the change of
  // accounts, as the submission further down doesn't enter them again.
  await app.open(rectification)
  await answer(page, '砧板已更换')
  await answer(page, '冷藏柜已报修')
  await tab(page, '食材储').click()
  await answer(page, '已离墙存放')

  await app.open(record, 'zhoumin')
  await tab(page, '检查表').click()
  await named(page, /厨房环境卫生检查表/).click()
  await named(page, /加工操作/).click()
  await button(page, '修改备注').click()
  const editor = page.getByRole('dialog', { name: '拍照备注' })
  await editor.getByRole('textbox').fill('还须更换刀具')
  await editor.getByRole('button', { name: '保存' }).click()
  await expect(top(page).getByText('还须更换刀具')).toBeVisible()
  // With no photo added, the thumbnails are still sent as a string of commas that keeps the empty
  // places.
  expect(changed[0].json.topicUpdateList[0]).toMatchObject({
    remarks: '还须更换刀具',
    remarksThumbs: ',,,,,,,',
  })

  await app.open(rectification, 'chenhui')
  await submit()
  // The remark has changed since the store answered, so this first attempt ends in a notice.
  // Confirming it brings the new wording and sends nothing; the second attempt goes through.
  await dialog(page, '已被修改').getByRole('button', { name: '确认' }).click()
  await expect(top(page).getByText('整改要求：还须更换刀具')).toBeVisible()
  expect(submitted).toHaveLength(0)
  await submit()
  await expect(toast(page)).toHaveText('整改报告已经提交成功！')

  await app.open(record, 'zhoumin')
  // Once the supervisor declares the update finished, the remark stays as changed but can no
  // longer be edited.
  await button(page, '备注更新中').click()
  await dialog(page, '全部完成上传').getByRole('button', { name: '确定' }).click()
  await expect(top(page).getByText('备注已更新')).toBeVisible()
  await tab(page, '检查表').click()
  await named(page, /厨房环境卫生检查表/).click()
  await named(page, /加工操作/).click()
  await expect(top(page).getByText('还须更换刀具')).toBeVisible()
  await expect(button(page, '修改备注')).toHaveCount(0)
})
