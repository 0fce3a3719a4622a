/*
 * Checks the pages that list the kinds of messages, each with its last message and unread count.
 * The tests lay down the back end's answer before a page opens and replace it while another page
 * is on top, so that only a fresh request at the return can bring the difference. Refused, failed
 * and empty answers are played in the same way.
 */
import { expect, test, toast } from './app.ts'

/**
 * The counts lie on both sides of the limit: 100 is shown as 99+, 99 as it is, and 0 not at all. A
 * platform time without a title still reads as no message, while the epidemic row shows its time
 * alone.
 */
const notices = {
  sysLastTime: '2027-01-01 08:30',
  sysLastTitle: '日管控报告待提交',
  sysUnread: 100,
  plaLastTime: '2027-01-01 09:00',
  plaUnread: 99,
  iotUnread: 0,
  antiepidemicLastTime: '2027-01-01 07:00',
  subscribeIot: true,
}

test('each kind shows its last message and its unread count, read again at every return', async ({
  app,
  page,
}) => {
  await app.answer('/business/app/notice/index', { code: 200, data: notices })
  const asked = app.watch('/business/app/notice/index')
  await app.open('/pages/tabbar/notice/index')
  await expect(page.getByRole('listitem')).toHaveText([
    '99+系统消息2027-01-01 08:30 日管控报告待提交',
    '99平台消息还未收到新的消息',
    '物联预警还未收到新的消息',
    '防疫预警2027-01-01 07:00',
  ])
  expect(asked[0].query).toEqual({})

  // Changed before the list is left again, so the 1 can only come from a new request.
  await app.answer('/business/app/notice/index', { code: 200, data: { ...notices, plaUnread: 1 } })
  await page.getByRole('button', { name: '平台消息' }).click()
  await expect(page).toHaveURL('/#/pages/notice/list/index?type=1')
  await page.goBack()
  await expect(page.getByRole('listitem').nth(1)).toHaveText(/^1平台消息/)
})

test('the centre asks for the chosen store and shows fewer kinds', async ({ app, page }) => {
  await app.answer('/home/page/message/index', { code: 200, data: notices })
  const asked = app.watch('/home/page/message/index')
  await app.open('/pages/center/notice/index')
  await expect(page.getByRole('listitem')).toHaveText([/系统消息/, /物联预警/])
  expect(asked[0].query).toEqual({ shopId: '1' })
})

test('without an answer nothing stays covered, and the page can be asked again', async ({ app, page }) => {
  await app.answer('/business/app/notice/index', { status: 500 })
  await app.open('/pages/tabbar/notice/index')
  await expect(toast(page)).toHaveText('无法获取数据，请稍后再试')
  // An answer without data still counts as an answer: the page lists its first two kinds.
  await app.answer('/business/app/notice/index', { code: 200, data: null })
  await page.getByRole('button', { name: '点击重试' }).click()
  await expect(page.getByRole('listitem')).toHaveText([/系统消息/, /平台消息/])
})

test('a refused index says why and leaves what is shown', async ({ app, page }) => {
  const refusal = { code: 500, msg: '消息服务维护中', data: null }
  await app.answer('/home/page/message/index', refusal)
  await app.open('/pages/notice/first/index')
  await page.getByRole('button', { name: '点击重试' }).waitFor()
  await expect(page.getByText('消息服务维护中').first()).toBeVisible()

  await app.answer('/home/page/message/index', { code: 200, data: notices })
  await page.getByRole('button', { name: '点击重试' }).click()
  await app.answer('/home/page/message/index', refusal)
  await page.getByRole('button', { name: '物联预警' }).click()
  await page.goBack()
  await expect(toast(page)).toHaveText('消息服务维护中')
  // The refusal is only told in a toast; the four rows from before remain.
  await expect(page.getByRole('listitem')).toHaveCount(4)
})

test('the message home keeps its rows when an answer brings none', async ({ app, page }) => {
  await app.answer('/home/page/message/index', { code: 200, data: notices })
  await app.open('/pages/notice/first/index')
  await page.getByRole('button', { name: '物联预警' }).click()
  await app.answer('/home/page/message/index', { code: 200, data: null })
  // The wait begins before the return, so the answer can't slip past, and `finished` lets its body
  // arrive. Checked earlier, the rows would be there whatever the answer did to them.
  const answered = page.waitForResponse('**/home/page/message/index?*')
  await page.goBack()
  await (await answered).finished()
  await expect(page.getByRole('listitem')).toHaveText([
    /日管控报告待提交/,
    /平台消息/,
    /物联预警/,
    /防疫预警/,
  ])
})
