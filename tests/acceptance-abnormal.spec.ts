/*
 * Follows goods accepted with something wrong through the pages that record them: from a day to
 * its details, through the filter by category, and from the acceptance form into the records.
 * Calls are watched from before a page opens, so that asked[0] is the first one the page makes.
 * The first test fakes both lists to have known values; the other two run without faked answers.
 */
import { button, expect, test, top } from './app.ts'

const folder = '/pages/traceability/abnormal-records'
const LIST = `${folder}/abnormal-list/index`
const DETAIL = `${folder}/abnormal-detail-list/index`

test('a day with abnormal goods leads to what was wrong with them', async ({ app, page }) => {
  const asked = app.watch('/exceptional/app/detail/list')
  const row = { createTime: '2024-03-05 08:30:00', createBy: '周敏', updateBy: '陈慧', exceptionalNum: '2' }
  await app.answer('/exceptional/app/statistics/list', {
    code: 200,
    data: { records: [row], total: 1, pages: 1 },
  })
  // This record has neither a supplier nor a picture, so the details must show '--' and offer no
  // button for pictures.
  const bare = { id: 1, rawName: '黄瓜', rawNo: '0005', createTime: '2024-03-05 08:10:00', createBy: '周敏' }
  await app.answer('/exceptional/app/detail/list', { code: 200, data: { records: [bare], pages: 1 } })
  await app.open(LIST)
  const day = page.getByRole('button', { name: '3月5日' })
  await expect(day).toContainText('最近操作人：陈慧')
  await expect(day).toContainText('操作时间：2024-03-05 08:30:00')
  await day.click()
  await expect(top(page).getByText('供货商：--')).toBeVisible()
  await expect(top(page).getByRole('button', { name: '查看图片' })).toHaveCount(0)
  // The day goes on without its time: '2024-03-05 08:30:00' becomes '2024-03-05'.
  expect(asked[0].query).toEqual({ shopId: '1', current: '1', size: '10', createTimeStart: '2024-03-05' })
})

test('ticked categories filter once they are submitted', async ({ app, page }) => {
  const asked = app.watch('/exceptional/app/detail/list')
  await app.open(`${DETAIL}?createTimeStart=2024-03-05`)
  await button(page, '原料类别').click()
  await page.getByRole('checkbox', { name: '蔬菜类' }).click()
  await page.getByRole('checkbox', { name: '豆制品类' }).click()
  await page.getByRole('button', { name: '关闭' }).click()
  await expect(page.getByRole('checkbox', { name: '蔬菜类' })).toBeHidden()
  // Two boxes are ticked by now, but closing the choice without submitting must leave the latest
  // query as it was.
  expect(asked.at(-1)!.query.rawType).toBeUndefined()

  await button(page, '原料类别').click()
  await expect(page.getByRole('checkbox', { checked: true })).toHaveCount(2)
  await button(page, '提交').click()
  // The call follows the tap with some delay, hence the poll. Both ticks travel in one text,
  // joined by a comma.
  await expect.poll(() => asked.at(-1)!.query.rawType).toBe('1,7')
  await button(page, '原料类别').click()
  await button(page, '重置').click()
  await expect.poll(() => asked.at(-1)!.query.rawType).toBeUndefined()
})

test('goods accepted with something wrong stand in the records at once', async ({ app, page }) => {
  await app.open(
    '/pages/traceability/warehous-acceptance/warehous-acceptance-detailNo/index?acceptanceId=6052',
  )
  await top(page).getByText('三黄鸡').click()
  await top(page).getByRole('textbox', { name: '数量', exact: true }).fill('3')
  await button(page, '新增异常验收').click()
  await top(page).getByPlaceholder('请输入异常原因').fill('外包装破损')
  await button(page, '保存').click()
  // Waiting for the count lets the save finish before the next app.open leaves the page.
  await expect(top(page).getByRole('tab', { name: '待验收 2' })).toBeVisible()

  await app.open(LIST)
  await top(page).getByRole('button', { name: '验收异常' }).first().click()
  await expect(top(page).getByText('三黄鸡')).toBeVisible()
  await expect(top(page).getByText('外包装破损')).toBeVisible()
})
