/*
 * Follows a fine from its ticket to the voucher that proves its payment: handed in, rejected and
 * sent again, given up, or stored without the page being able to read it. The list leads to the
 * ticket, its button opens the entry dialog, and submitting sends the voucher, after which the
 * ticket is read again. Failures are put in the way of single requests beforehand, and
 * `page.unrouteAll` takes them away once the page has shown how it bears them.
 */
import { button, dialog, expect, expectPage, test, toast, top } from './app.ts'
import { pickPhotos } from './photos.ts'

const LIST = '/pages/bill/store-ticket/ticket-list/index'
const TICKET = '/pages/bill/store-ticket/ticket-detail/index'

test('a message leads to the tickets that wait for a voucher; one is handed in and stands under review', async ({
  app,
  page,
}) => {
  const sent = app.watch('/examine/punish/addPaymentVoucher')
  await app.open(`${LIST}?isRisk=1`)
  const rows = top(page).locator('.ticket-row')
  await expect(rows.first()).toContainText('待上传')
  await expect(rows.filter({ hasText: '已通过' })).toHaveCount(0)

  await rows.first().click()
  await expectPage(page, TICKET)
  await button(page, '上传缴费凭证').click()
  const entry = dialog(page, '提交罚单凭证')
  await entry.getByRole('button', { name: '提交' }).click()
  await expect(entry.getByText('请上传图片', { exact: true })).toBeVisible()
  await pickPhotos(entry, 2)
  await expect(entry.getByText('上传成功')).toHaveCount(2)
  await entry.getByRole('button', { name: '提交' }).click()
  await expect(toast(page)).toHaveText('提交成功')
  await expect(top(page).getByText('缴费凭证审核中')).toBeVisible()
  // The id 0 counts as one and has to be sent. Two photos give two paths with a comma between
  // them.
  expect(sent[0].json).toMatchObject({
    fineRecordId: 0,
    voucherPicture: expect.stringMatching(/ticket.+,.+ticket/),
  })
  // A remark left blank isn't sent at all, not even as an empty text.
  expect(sent[0].json).not.toHaveProperty('voucherRemark')

  await page.goBack()
  await expect(rows.first()).not.toContainText('待上传')
})

test('a rejected voucher is sent again, and only once when the reply gets lost', async ({ app, page }) => {
  await app.open(`${TICKET}?recordId=2`)
  await button(page, '驳回原因').click()
  const reason = dialog(page, '驳回原因')
  await expect(reason).toContainText('请重新上传')
  await reason.getByRole('button', { name: '关闭' }).click()

  const sent = app.watch('/examine/punish/updatePaymentVoucher')
  await button(page, '上传缴费凭证').click()
  const entry = dialog(page, '提交罚单凭证')
  // The photo of the rejected voucher is already in the dialog, so nothing need be picked again.
  await expect(entry.getByText('上传成功')).toHaveCount(1)
  await entry.getByRole('textbox').fill('已补全金额')
  await app.loseReply('/examine/punish/updatePaymentVoucher')
  // At first the page can't read either whether the voucher is stored.
  await app.answer('/examine/punish/getById', { status: 502 })
  await entry.getByRole('button', { name: '提交' }).click()
  await expect(page.getByText('正在确认是否已保存')).toBeVisible()
  await expect(entry.getByRole('textbox')).toHaveValue('已补全金额')
  // From here on the ticket can be read, which lets the page settle its doubt without sending the
  // voucher a second time.
  await page.unrouteAll()
  await expect(top(page).getByText('缴费凭证审核中')).toBeVisible()
  await expect(entry).toBeHidden()
  expect(sent).toHaveLength(1)
  expect(sent[0].json).toMatchObject({ voucherRemark: '已补全金额', certificateRemark: '已补全金额' })
})

test('a voucher that was given up begins anew, also with photos still on their way', async ({
  app,
  page,
}) => {
  await app.open(`${TICKET}?recordId=1`)
  await button(page, '上传缴费凭证').click()
  const entry = dialog(page, '提交罚单凭证')
  const photos = entry.getByRole('button', { name: '查看图片' })
  // Uploads are held back so that the photo is still under way when the dialog is closed; it
  // mustn't turn up in the next one.
  await app.hold('/common/picture/cos')
  await pickPhotos(entry)
  await expect(photos).toHaveCount(1)
  await entry.getByRole('button', { name: '关闭' }).click()
  await expect(entry).toBeHidden()
  await button(page, '上传缴费凭证').click()
  await expect(entry).toBeVisible()
  await expect(photos).toHaveCount(0)
})

test('a ticket whose voucher was handed in isn’t shown as before when it can’t be read', async ({
  app,
  page,
}) => {
  await app.open(`${TICKET}?recordId=1`)
  await button(page, '上传缴费凭证').click()
  const entry = dialog(page, '提交罚单凭证')
  await pickPhotos(entry)
  await expect(entry.getByText('上传成功')).toBeVisible()
  // The voucher itself gets through; just reading the ticket afterwards fails, so the page offers
  // to try again.
  await app.answer('/examine/punish/getById', { status: 502 })
  await entry.getByRole('button', { name: '提交' }).click()
  await expect(button(page, '点击重试')).toBeVisible()
  await page.unrouteAll()
  await button(page, '点击重试').click()
  await expect(top(page).getByText('缴费凭证审核中')).toBeVisible()
})

test('what a month’s fines come to isn’t guessed', async ({ app, page }) => {
  const release = await app.hold('/examine/punish/app/page/num')
  await app.open(LIST)
  // Until the amount arrives a dash stands in its place, not a zero.
  await expect(top(page).getByText('罚款总计：-').first()).toBeVisible()
  release()
  await expect(
    top(page)
      .getByText(/罚款总计：￥[1-9]/)
      .first(),
  ).toBeVisible()
})
