/*
 * Two browser tests follow the reports of a shop from upload to deletion. They act through the
 * labels a user sees, then compare the page with the requests gathered in the arrays from
 * app.watch. Those arrays keep filling while the page works, so a watch is set before the page is
 * opened, and a reply is held or lost before the click that needs it.
 */
import { button, dialog, expect, expectPage, test, toast, top } from './app.ts'
import { drawPhoto, pickPhotos } from './photos.ts'

const LIST = '/pages/bill/nuclein-management/nuclein-prove/index'

test('a screenshot that is too wide is cut to size; what is confirmed stands in the list', async ({
  app,
  page,
}) => {
  const uploads = app.watch('/common/nat/picture/upload')
  const dropped = app.watch('/nat/record/del')
  const saved = app.watch('/nat/save')
  await app.open(LIST)
  await button(page, '点击上传核酸报告').click()
  await expectPage(page, '/pages/bill/nuclein-management/nuclein-upload/index')
  await expect(button(page, '确认')).toBeDisabled()
  // The second picture is one pixel too short: 1080/1920 is 0.5625, 1080/1919 slightly more. It is
  // held back in the browser, so a single upload is seen.
  await pickPhotos(top(page), [await drawPhoto(page, 1080, 1920), await drawPhoto(page, 1080, 1919)])
  await expect(top(page).getByText('尺寸不符', { exact: true })).toBeVisible()
  await expect(top(page).getByText('上传成功')).toHaveCount(1)
  expect(uploads).toHaveLength(1)

  // The place counts from 0 over both pictures, whether they are stored or not.
  const cut = async (place: number) => {
    await top(page).getByRole('button', { name: '查看图片' }).nth(place).click()
    await dialog(page, '拖动或双指缩放图片').getByRole('button', { name: '确定' }).click()
    await expect(toast(page)).toHaveText('图片裁剪成功')
    await expect(top(page).getByText('上传成功')).toHaveCount(2)
  }
  await cut(1)
  // The refused picture was never stored, so cutting it leaves nothing to delete.
  expect(dropped).toHaveLength(0)
  await expect(top(page).getByText('尺寸不符')).toHaveCount(0)
  // A stored picture is replaced by the part that was cut out of it.
  await cut(0)
  // One upload for the good picture and one for each cut make 3.
  await expect.poll(() => uploads.length).toBe(3)
  expect(dropped).toHaveLength(1)
  await expect(top(page).getByText('上传成功')).toHaveCount(2)

  await button(page, '确认').click()
  await dialog(page, '是否已更改到合适的尺寸大小').getByRole('button', { name: '确定' }).click()
  await expectPage(page, LIST)
  const ids = new URLSearchParams(saved[0].body).get('recordIds')!.split(',')
  expect(ids).toHaveLength(2)
  // The picture that was replaced must not be saved with the others, as its record is gone.
  expect(ids).not.toContain(dropped[0].query.recordId)
  await expect(top(page).getByRole('button', { name: '查看核酸报告' })).toHaveCount(8)
})

test('reports are deleted; where too few would be left, the user is asked twice', async ({ app, page }) => {
  await app.open(LIST)
  await button(page, '管理').click()
  const reports = top(page).getByRole('button', { name: '查看核酸报告' })
  const marks = top(page).getByRole('button', { name: '选择核酸报告' })
  await marks.nth(0).click()
  // Locators are looked up again at each click. Even if the first mark has changed its name by
  // now, this one is a different report.
  await marks.nth(1).click()
  await expect(
    top(page)
      .getByRole('button', { name: /^选择\d/ })
      .first(),
  ).toHaveAttribute('aria-pressed', 'true')
  await button(page, '删除').click()
  const sure = dialog(page, '删除将无法撤销，是否删除？').getByRole('button', { name: '确定' })
  // With the new list held back, the count of 4 below must come from the page itself and not from
  // a reload.
  const release = await app.hold('/nat/record/list')
  await sure.click()
  await expect(toast(page)).toHaveText('删除成功')
  await expect(reports).toHaveCount(4)
  release()

  await button(page, '管理').click()
  await button(page, '全选').click()
  await button(page, '删除').click()
  await sure.click()
  // Leaving exactly 4 reports did not bring this question up; deleting all 4 does.
  const few = dialog(page, '当前剩余张数不足4张')
  await few.getByRole('button', { name: '取消' }).click()
  await expect(button(page, '管理')).toBeVisible()
  await expect(reports).toHaveCount(4)

  // All are gone, though the reply got lost: then there is nothing to manage.
  await button(page, '管理').click()
  await button(page, '全选').click()
  await app.loseReply('/nat/record/del')
  await button(page, '删除').click()
  await sure.click()
  await few.getByRole('button', { name: '确定' }).click()
  await expect(top(page).getByText('请上传有效期内的核酸证明')).toBeVisible()
  await expect(button(page, '点击上传核酸报告')).toBeVisible()
})
