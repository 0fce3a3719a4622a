/*
 * Drives the visitor pages in a browser and checks what the user sees, and in several tests also
 * what reaches the server. Tests start at the list or at the form for a new visitor, and the same
 * names (钱伟, 唐晓燕, 安娜) carry a case from one page to the next. Watches and prepared answers are set
 * up before the step that causes the request, since they have to be in place when it goes out.
 * Times are picked through one shared helper that works the wheels.
 */
import type { Page } from '@playwright/test'
import {
  button,
  card,
  dayIn,
  dialog,
  expect,
  expectPage,
  field,
  sentQuestion,
  tab,
  test,
  toast,
  top,
} from './app.ts'
import { drawPhoto, pickPhotos } from './photos.ts'

const pages = '/pages/access-management/visitor'
const LIST = `${pages}/visitor-management/index`
const RECORD = `${pages}/record-detail/index`
const ADD = `${pages}/visitor-add/index`

test('one application is approved in the list, another refused on its own page', async ({ app, page }) => {
  await app.open(LIST)
  await card(page, '钱伟').getByRole('button', { name: '通过' }).click()
  await expect(card(page, '钱伟')).toHaveCount(0)
  await card(page, '唐晓燕').click()
  await expectPage(page, RECORD)
  await button(page, '拒绝').click()
  await expect(card(page, '审批详情')).toContainText('已拒绝')
  await expect(button(page, '同意')).toHaveCount(0)
  // It keeps its place among those that waited.
  await button(page, '上一条').click()
  // 钱伟 was approved before this page was opened, so 唐晓燕 is now the first in the row and has nobody
  // before her.
  await expect(toast(page)).toHaveText('已经是第一条了~')
  await button(page, '下一条').click()
  await expect(card(page, '阿卜杜热伊木')).toContainText('待审批')
  await button(page, '返回').click()
  // Three applications wait at the start; one approved and one refused leave a single one.
  await expect(top(page).locator('.application')).toHaveCount(1)
  await tab(page, '全部').click()
  await expect(card(page, '唐晓燕')).toContainText('由陈慧处理')
  await tab(page, '查看授权访客').click()
  await expect(card(page, '钱伟')).toBeVisible()
})

test('nobody is let in before he is seen', async ({ app, page }) => {
  const sent = app.watch('/visitor/record/handle')
  await app.open(LIST)
  await card(page, '钱伟').click()
  // Waits until the first record has loaded. Held back any earlier, the detail request of 钱伟
  // himself could be the one that gets stuck.
  await expect(button(page, '同意')).toBeEnabled()
  const answer = await app.hold('/visitor/record/detail')
  await button(page, '下一条').click()
  // The next record is asked for but not yet there, so a click on 同意 now would decide on someone
  // the user can't see.
  await expect(button(page, '同意')).toBeDisabled()
  answer()
  await expect(card(page, '唐晓燕')).toBeVisible()
  await button(page, '同意').click()
  await expect(card(page, '审批详情')).toContainText('已通过')
  // One click, one decision: neither the step to the next record nor the wait for it has sent
  // anything.
  expect(sent).toHaveLength(1)
})

test('an application that a colleague has decided on says so, and shows it', async ({ app, page }) => {
  await app.open(LIST)
  await card(page, '钱伟').click()
  await expect(button(page, '同意')).toBeEnabled()
  // The refusal reaches the server but its reply doesn't come back, so the page has to find out by
  // itself how the application stands.
  await app.loseReply('/visitor/record/handle')
  await button(page, '拒绝').click()
  await expect(card(page, '审批详情')).toContainText('已拒绝')
})

test('an application that a colleague has decided on leaves the list of those that wait', async ({
  app,
  page,
}) => {
  await app.open(LIST)
  await expect(card(page, '钱伟')).toBeVisible()
  const colleague = await app.colleague(LIST, 'zhoumin')
  await card(colleague, '钱伟').getByRole('button', { name: '通过' }).click()
  // The colleague's approval must be through before the first page acts, or the two decisions
  // would race and the toast could name the wrong outcome.
  await expect(card(colleague, '钱伟')).toHaveCount(0)
  // This page was loaded before the approval and still shows the card, which is how a late
  // decision comes about.
  await card(page, '钱伟').getByRole('button', { name: '拒绝' }).click()
  await expect(toast(page)).toHaveText('该申请已由周敏处理')
  await expect(card(page, '钱伟')).toHaveCount(0)
})

/** Chooses these parts on the open wheels; the other wheels stay at the current time. */
async function turnTo(page: Page, ...parts: string[]) {
  const wheels = dialog(page, '选择时间')
  // Without parts the loop does nothing, and the wheels are confirmed at the time they opened
  // with.
  for (const part of parts) await wheels.getByText(part, { exact: true }).click()
  await wheels.getByRole('button', { name: '确认' }).click()
  // Both time fields open a dialog with the same title, so the first has to be gone before the
  // next call looks for its own.
  await expect(wheels).toBeHidden()
}

test('a visitor is registered with a photo, may enter, and is stopped', async ({ app, page }) => {
  // Next month the visit isn't over yet, and the 6th stands beside the 5th on the wheel.
  const month = dayIn(31).slice(0, 7)
  // The clock is set before the page opens, so the wheels start at 09:10 on the 5th; turning only
  // the hour to 10时 gives 10:10.
  await page.clock.install({ time: `${month}-05T09:10:00+08:00` })
  const sent = app.watch('/visitor/info/shop/insert')
  await app.open(LIST)
  await tab(page, '查看授权访客').click()
  await button(page, '新增访客').click()
  await field(page, '姓名').fill('Anna')
  await field(page, '联系方式').fill('12805711111')
  await field(page, '访问时间').click()
  await turnTo(page, '10时')
  await field(page, '至').click()
  // The end stays at 09:10, an hour before the start at 10:10. It is left wrong until the check of
  // the times has its turn.
  await turnTo(page)
  const confirm = button(page, '确 认')
  // Each confirm meets one fault and the next step mends it: the missing photo, the number
  // beginning with 128, the Latin name, then the end before the start. The order follows that of
  // the form's checks, as one message shows at a time.
  await confirm.click()
  await expect(toast(page)).toHaveText('信息未填写完全~')
  const photo = await drawPhoto(page, 1600, 2000)
  await pickPhotos(top(page), [photo])
  await expect(button(page, '重新上传')).toBeVisible()
  await confirm.click()
  await expect(toast(page)).toHaveText('请填写正确的手机号')
  await field(page, '联系方式').fill('13805711111')
  await confirm.click()
  await expect(toast(page)).toHaveText('访客姓名仅支持中文')
  await field(page, '姓名').fill('安娜')
  await confirm.click()
  await expect(toast(page)).toHaveText('结束时间需要大于开始时间~')
  await field(page, '至').click()
  // Only the day is turned, so the end becomes 09:10 on the 6th, later than 10:10 on the 5th.
  await turnTo(page, '06日')
  // The four refusals above came from the form itself; no request has left the page so far.
  expect(sent).toEqual([])

  // The reply gets lost: the user is asked before the visitor is authorised a second time.
  await app.loseReply('/visitor/info/shop/insert')
  await confirm.click()
  await expect(toast(page)).toHaveText('无法获取数据，请稍后再试')
  await confirm.click()
  // Cancelling the question must keep the second request from being sent, which the count of one
  // below confirms.
  await sentQuestion(page).getByRole('button', { name: '取消' }).click()
  await button(page, '返回').click()
  await expectPage(page, LIST)
  expect(sent).toHaveLength(1)
  expect(sent[0].json).toEqual({
    ...{ shopId: 1, visitorName: '安娜', visitorPhone: '13805711111', faceImage: expect.any(String) },
    ...{ accessStartTime: `${month}-05 10:10:00`, accessStopTime: `${month}-06 09:10:00` },
  })
  // The server had registered her although its reply was lost, so she is in the list, and once.
  await expect(card(page, '安娜')).toHaveCount(1)
  await expect(card(page, '安娜')).toContainText(/门店授权\d\d\.05 10:10 - \d\d\.06 09:10/)
  await card(page, '安娜').click()
  await button(page, '停用授权').click()
  await dialog(page, '停用后该访客将无法通过').getByRole('button', { name: '确认' }).click()
  // The page's timers hang on the installed clock; this moves it on by 300 ms and fires those that
  // fall due, before the list is expected.
  await page.clock.runFor(300)
  await expectPage(page, LIST)
  await expect(card(page, '安娜')).toContainText('未授权')
})

test('a refused visitor needs another photo', async ({ app, page }) => {
  await app.answer('/visitor/info/shop/insert', { code: 500, message: '未检测到人脸' })
  await app.open(ADD)
  await field(page, '姓名').fill('安娜')
  await field(page, '联系方式').fill('13805711111')
  // Both wheels are confirmed as they open, so start and end normally fall on the same minute. The
  // message expected below is the server's, so such a pair has to get past the form's own check.
  for (const label of ['访问时间', '至']) {
    await field(page, label).click()
    await turnTo(page)
  }
  await pickPhotos(top(page))
  await expect(button(page, '重新上传')).toBeVisible()
  await button(page, '确 认').click()
  await expect(toast(page)).toHaveText('未检测到人脸')
  await expect(top(page).getByText('当前照片不符合要求')).toBeVisible()
  // Only the photo has to be replaced; what was typed survives the refusal.
  await expect(field(page, '姓名')).toHaveValue('安娜')
})

test('filters of the doors stay, those of the visitors begin anew with every tab', async ({ app, page }) => {
  const asked = app.watch('/videos/alarm/access/page')
  await app.open(LIST)
  await tab(page, '访客出入事件').click()
  await button(page, '门禁设备').click()
  const sheet = dialog(page, '请选择门禁设备')
  await sheet.getByRole('radio', { name: '员工通道测温门禁' }).click()
  await sheet.getByRole('button', { name: '确定' }).click()
  await expect(button(page, '员工通道测温门禁')).toBeVisible()
  // Polls because the request may go out a little after the button shows its new name, and looks
  // at the latest one, as the tab has asked before without a device.
  await expect.poll(() => asked.at(-1)!.query).toMatchObject({ isVisitor: '1', deviceSn: expect.any(String) })
  await tab(page, '访客审批').click()
  await top(page).getByRole('searchbox').fill('钱')
  await top(page).getByRole('searchbox').press('Enter')
  await expect(top(page).locator('.application')).toHaveCount(1)
  await tab(page, '访客出入事件').click()
  await expect(button(page, '员工通道测温门禁')).toBeVisible()
  await tab(page, '访客审批').click()
  // All three are back: the search for 钱 was dropped when the tab was left, while the door chosen
  // in the other tab was kept.
  await expect(top(page).locator('.application')).toHaveCount(3)
})

test('a reset takes away the device that was chosen, but not confirmed', async ({ app, page }) => {
  await app.open(LIST)
  await tab(page, '访客出入事件').click()
  await button(page, '设备类型').click()
  const sheet = dialog(page, '请选择设备类型')
  // A locator looks its element up anew at each use, so the last check reads the radio of the
  // reopened sheet.
  const type = sheet.getByRole('radio', { name: '测温门禁' })
  await type.click()
  await sheet.getByRole('button', { name: '重置' }).click()
  await expect(sheet).toBeHidden()
  await button(page, '设备类型').click()
  await expect(type).not.toBeChecked()
})
