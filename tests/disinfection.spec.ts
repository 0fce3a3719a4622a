/*
 * Follows the record of disinfected tableware from the first entry through correction to
 * confirmation. The tests share one path, whose endings read, insert, update or confirm the
 * record, and watch those requests to see what was sent and how often. The last test lets a
 * colleague change the record between its display and its confirmation.
 */
import { expect, expectPage, test, toast, top } from './app.ts'

const RECORD = '/pages/food-safety/tableware-disinfection/disinfect-record/index'
const path = '/shop/qualification/tableware/disinfection/record'

test('a store without records finds the way to its first one, which is sent once', async ({ app, page }) => {
  // Code 200 with null for data means that the store has no record yet. The insert below answers
  // with null as well, and there it counts as success.
  await app.answer(`${path}/shopId`, { code: 200, data: null })
  await app.answer(`${path}/insert`, { code: 200, data: null })
  const sent = app.watch(`${path}/insert`)
  await app.open(RECORD)
  await page.getByRole('button', { name: '去录入' }).click()
  await page.getByRole('textbox', { name: '餐碗数量' }).fill('300')
  await page.getByRole('radio', { name: '消毒柜' }).click()
  await page.getByRole('button', { name: '提交' }).dblclick()
  await expect(toast(page)).toHaveText('操作成功')
  await expectPage(page, RECORD)
  // The double tap above may send just one record. The count goes out as the text that was typed,
  // and fields left empty are missing from it.
  expect(sent.map(({ json }) => json)).toEqual([{ shopId: 1, bowlCount: '300', disinfectionType: 2 }])

  // A second tap on the way back must not enter the same record again.
  await page.goBack()
  await expect(top(page).getByRole('textbox', { name: '餐碗数量' })).toHaveValue('')
})

test('a record is corrected with all its fields, then confirmed', async ({ app, page }) => {
  const sent = app.watch(`${path}/update`)
  await app.open(RECORD)
  await page.getByRole('button', { name: '编辑' }).click()
  await page.getByRole('textbox', { name: '餐盘数量' }).fill('9')
  await page.getByRole('textbox', { name: '存放方式' }).fill('')
  await page.getByRole('button', { name: '提交' }).click()
  await expectPage(page, RECORD)
  await expect(top(page).getByText('赵丽华')).toBeVisible()
  await expect(top(page).getByText('密闭保洁柜存放')).toHaveCount(0)
  // Untouched fields are sent along with the changed ones: the 9 is text from the input, while 460
  // is still the number that was read.
  expect(sent[0].json).toMatchObject({
    recordId: '803',
    plateCount: '9',
    chopstickCount: 460,
    checkStatus: 0,
  })

  await top(page).getByRole('button', { name: '确定查验' }).click()
  await expect(top(page).getByText('已查验')).toBeVisible()
  await expect(top(page).getByRole('button', { name: '编辑' })).toHaveCount(0)

  await app.open('/pages/tabbar/work/index')
  await top(page).getByRole('button', { name: '餐具消毒录入' }).click()
  await page.getByRole('textbox', { name: '餐碗数量' }).fill('517')
  await page.getByRole('textbox', { name: '操作人' }).fill('赵丽华')
  await page.getByRole('button', { name: '提交' }).click()
  await expectPage(page, RECORD)
  await expect(top(page).getByText('517')).toBeVisible()
  // A new record starts unconfirmed, so the button is back although the one before was confirmed.
  await expect(top(page).getByRole('button', { name: '确定查验' })).toBeVisible()
})

test('what a colleague has changed is seen before it is confirmed', async ({ app, page }) => {
  const confirmed = app.watch(`${path}/checkStatus`)
  await app.open(RECORD)
  // The user's page has to show the old count before the colleague changes it, or there would be
  // nothing outdated to confirm.
  await expect(top(page).getByText('420')).toBeVisible()
  const colleague = await app.colleague(RECORD)
  await top(colleague).getByRole('button', { name: '编辑' }).click()
  await top(colleague).getByRole('textbox', { name: '餐碗数量' }).fill('42')
  await top(colleague).getByRole('button', { name: '提交' }).click()
  await expect(toast(colleague)).toHaveText('操作成功')

  const confirm = top(page).getByRole('button', { name: '确定查验' })
  await confirm.click()
  await expect(toast(page)).toHaveText('这条记录刚被修改过，请核对')
  // The exact match keeps the old 420 from passing as 42.
  await expect(top(page).getByText('42', { exact: true })).toBeVisible()
  expect(confirmed).toHaveLength(0)
  // The first tap sent no confirmation and brought the new values. Now that they are on screen,
  // the same button confirms them.
  await confirm.click()
  await expect(top(page).getByText('已查验')).toBeVisible()
})
