/*
 * Runs staff health archives through a browser: reporting, editing and deleting checks, changing
 * illnesses and contact data, and signing. Many tests start a watch on the saving request, open a
 * page by its address or through the staff register, edit, and then compare toasts, cards and the
 * recorded bodies. Watches, held replies and replaced answers have to be set up before the tap
 * whose request they concern. Conflicts are made by a colleague's second page or by a route that
 * alters what the server returns, after the first page has read the archive; the saved body shows
 * the merge.
 */
import type { Page } from '@playwright/test'
import { button, chooseDays, dialog, expect, expectPage, test, toast, top } from './app.ts'
import { pickPhotos } from './photos.ts'
import { sign } from './signature.ts'

const PAGES = '/pages/access-management'
const ARCHIVE = `${PAGES}/staff-health/index`
const REPORT = `${PAGES}/report-health/index`
const EDITOR = `${PAGES}/report-health-edit/index`
const PATH = '/staff/health/archives'
const DETAIL = `${PATH}/staffArchivesDetail`
const SAVE = `${PATH}/updateStaffArchivesDetail`

/** Has one routine check, and another one with two photos. */
const FENG = 510

const archive = (id: number) => `${ARCHIVE}?id=${id}`
const card = (page: Page, text: string) => top(page).getByRole('button', { name: text })
const form = (page: Page, number: number) =>
  top(page)
    .locator('.form-card')
    .nth(number - 1)
/** Finds somebody's archive in the staff register. */
async function find(page: Page, name: string) {
  await top(page).getByRole('tab', { name: '健康档案' }).click()
  await top(page).getByPlaceholder('搜索员工姓名').fill(name)
  await page.keyboard.press('Enter')
  // This is a locator, looked up anew at each use, so the first test can ask for the same row
  // again after it has come back from the archive.
  return top(page).locator('.archive-card', { hasText: name })
}
/**
 * Matches the description of every illness on the form. With more than one of them an action needs
 * last() or first(), since Playwright refuses to act on several matches.
 */
const illness = (page: Page) => top(page).getByPlaceholder('请输入详细描述')
const openChecks = (page: Page) => top(page).getByRole('tab', { name: '检查记录' }).click()

test('the first checks of somebody new are reported, edited and deleted', async ({ app, page }) => {
  await app.open(`${PAGES}/staff-management/index`)
  const row = await find(page, '许新')
  await expect(row).toContainText('待上报')
  await row.click()
  await openChecks(page)
  await expect(top(page).getByText('暂无记录')).toBeVisible()

  await button(page, '上报').click()
  await form(page, 1).getByText('检查日期').click()
  await chooseDays(page, '2026-12-01')
  // The lower pressure is above the upper one, 90 to 80, so the first save is refused. Equal
  // values pass: after the correction the card shows 80/80.
  await form(page, 1).getByLabel('血压(低压)').fill('90')
  await form(page, 1).getByLabel('血压(高压)').fill('80')
  await form(page, 1).getByLabel('心率').fill('66')
  await expect(button(page, '删除')).toBeHidden()
  await button(page, '新增').click()
  await expect(top(page).getByText('记录数量 (2)')).toBeVisible()
  await form(page, 2).getByText('检查类型').click()
  await page.getByRole('radio', { name: '其他检查' }).click()
  await form(page, 2).getByText('检查日期').click()
  await chooseDays(page, '2026-12-02')
  await form(page, 2).getByLabel('检测类目').fill('听力')
  await form(page, 2).getByLabel('结果说明').fill('正常')
  await pickPhotos(form(page, 2), 3)
  await expect(form(page, 2).getByText('上传成功')).toHaveCount(3)
  await expect(form(page, 2).getByRole('button', { name: '添加图片' })).toBeHidden()
  await button(page, '保存').click()
  await expect(toast(page)).toHaveText('高压不能小于低压')
  await form(page, 1).getByLabel('血压(低压)').fill('80')
  // Stored, but not answered: it is found there.
  await app.loseReply(SAVE)
  await button(page, '保存').click()
  await expect(toast(page)).toHaveText('上报成功')

  await expectPage(page, ARCHIVE)
  await expect(card(page, '常规检查2026-12-01')).toContainText('80/80')
  await expect(card(page, '其他检查2026-12-02').getByRole('button', { name: '查看附件' })).toHaveText('3')
  await button(page, '编辑').click()
  await expect(toast(page)).toHaveText('请先选择需要编辑的记录')
  await card(page, '其他检查2026-12-02').click()
  await button(page, '编辑').click()
  await page.getByLabel('检查类目').fill('视力')
  await page.getByRole('button', { name: '删除图片' }).first().click()
  await page.getByText('检查日期').click()
  await chooseDays(page, '2026-12-03')
  await button(page, '保存').click()
  await expect(toast(page)).toHaveText('编辑成功')
  await expect(card(page, '其他检查2026-12-03')).toContainText('视力')
  await expect(card(page, '其他检查2026-12-03').getByRole('button', { name: '查看附件' })).toHaveText('2')

  await card(page, '常规检查2026-12-01').click()
  await button(page, '编辑').click()
  await button(page, '删除').click()
  await expect(toast(page)).toHaveText('删除成功')
  await expect(card(page, '常规检查')).toBeHidden()
  await button(page, '返回').click()
  await expect(row).toBeVisible()
  await expect(row).not.toContainText('待上报')
})

test('history, contact and signature are saved, and nothing of what others have written is lost', async ({
  app,
  page,
}) => {
  const saved = app.watch(SAVE)
  await app.open(archive(FENG))
  await button(page, '编辑').click()
  await expectPage(page, EDITOR)
  // Has eleven digits and is refused all the same. The phone is checked before the new illness,
  // whose type is still empty and is complained about only once the phone is emptied.
  await top(page).getByLabel('紧急联系电话').fill('12345678901')
  await button(page, '新增').click()
  await button(page, '保存').click()
  await expect(toast(page)).toHaveText('请输入正确的紧急联系人电话')
  await top(page).getByLabel('紧急联系电话').fill('')
  await button(page, '保存').click()
  await expect(toast(page)).toHaveText('请输入健康状态记录类型')
  await top(page).getByLabel('类型').last().fill('手术史')
  await top(page).getByPlaceholder('请输入详细描述').last().fill('阑尾切除')
  // Takes the label of the button because it changes: 重新签字 while a signature stands, 点击进行签名 after
  // it has been dropped. It waits for the pad to close, so that the next tap reaches the form.
  async function signAgain(text: string) {
    await button(page, text).click()
    await sign(page)
    await button(page, '确认提交').click()
    await expect(page.getByRole('dialog')).toBeHidden()
  }
  await signAgain('重新签字')
  // Text that is written after the signature isn't signed.
  await top(page).getByPlaceholder('请输入详细描述').last().fill('阑尾切除，已痊愈')
  await button(page, '保存').click()
  await expect(toast(page)).toHaveText('请重新签字')
  await signAgain('点击进行签名')

  // Meanwhile somebody else has changed the blood group and reported a check.
  const changed = {
    bloodGroup: 'AB',
    staffRoutineInspectRecordList: [{ id: 1, type: 1, inspectTime: '2026-12-31' }],
  }
  // Lets the request through to the server and lays the colleague's changes over its reply. The
  // form was loaded before, so its next save finds an archive that differs from the one it started
  // with.
  await page.route(new RegExp(DETAIL), async (route) => {
    const { code, data } = await (await route.fetch()).json()
    await route.fulfill({ json: { code, data: { ...data, ...changed } } })
  })
  // The user hasn't signed these changes: they are shown, and he has to sign again.
  await button(page, '保存').click()
  await expect(toast(page)).toHaveText('档案刚被修改过，请核对后重新签字')
  await expect(top(page).getByLabel('血型')).toHaveValue('AB')
  await expect(top(page).getByText('已被改为AB')).toBeVisible()
  await button(page, '保存').click()
  await expect(toast(page)).toHaveText('请重新签字')
  // Five taps on save so far, and none of them has sent anything: phone, type, signature and the
  // changed archive are settled first.
  expect(saved).toHaveLength(0)
  await signAgain('点击进行签名')
  await button(page, '保存').click()
  await expect(toast(page)).toHaveText('提交成功')
  await expectPage(page, ARCHIVE)
  expect(saved).toHaveLength(1)
  // The body joins both sides: blood group and check as the colleague left them, and the user's
  // own illness after the one that was there. The list has to hold exactly these two entries.
  expect(saved[0].json).toMatchObject({
    ...changed,
    staffStatusRecordList: [{ type: '过敏史' }, { type: '手术史', detailedDescribe: '阑尾切除，已痊愈' }],
  })
  expect(saved[0].json.staffSign).toMatch(/check_in_picture.+\.jpeg$/)
  expect(saved[0].json).not.toHaveProperty('emergencyContactPhone')

  // The archive is still being read.
  await page.unrouteAll({ behavior: 'wait' })
  // Without the route the page shows what the server holds, so the AB below was really stored by
  // the save.
  await page.reload()
  await expect(top(page).getByText('阑尾切除')).toBeVisible()
  await expect(top(page).getByText('AB血型')).toBeVisible()
})

// A row holds the verb for the title, the user's change, the mark beside the colleague's change
// after a cancelled save, and the list that is finally sent. The user's side wins: his own text,
// or an empty list after the deletion.
for (const [what, change, mark, left] of [
  [
    'describes',
    (page) => illness(page).fill('对海鲜过敏。'),
    '已被改为对花粉过敏。',
    [{ type: '过敏史', detailedDescribe: '对海鲜过敏。' }],
  ],
  ['deletes', (page) => button(page, '删除').click(), '已被他人修改', []],
] satisfies [string, (page: Page) => Promise<void>, string, object[]][])
  test(`whoever ${what} the illness that a colleague has changed is asked, and sees where`, async ({
    app,
    page,
  }) => {
    const saved = app.watch(SAVE)
    const editor = `${EDITOR}?id=${FENG}`
    const colleague = await app.colleague(editor)
    await app.open(editor)
    // The old illness has to be on this form before the colleague saves; read later, it would hold
    // the new text already and nothing would clash.
    await expect(illness(page)).toBeVisible()
    await illness(colleague).fill('对花粉过敏。')
    await button(colleague, '保存').click()
    await expect(toast(colleague)).toHaveText('提交成功')

    await change(page)
    await button(page, '保存').click()
    const question = dialog(page, '这条记录刚被修改过')
    await question.getByRole('button', { name: '取消' }).click()
    await expect(top(page).getByText(mark)).toBeVisible()
    await button(page, '保存').click()
    await question.getByRole('button', { name: '继续保存' }).click()
    await expectPage(page, /tabbar/)
    // One save is recorded although the colleague has saved, too: the watch follows the requests
    // of its own page.
    expect(saved.map(({ json }) => json.staffStatusRecordList)).toEqual([left])
  })

test('illnesses of the same kind that two people have added all stay', async ({ app, page }) => {
  const saved = app.watch(SAVE)
  const editor = `${EDITOR}?id=${FENG}`
  const colleague = await app.colleague(editor)
  await app.open(editor)
  await expect(illness(page)).toBeVisible()
  for (const [phone, text] of [
    [colleague, '对花粉过敏。'],
    [page, '对海鲜过敏。'],
  ] as const) {
    await button(phone, '新增').click()
    await top(phone).getByLabel('类型').last().fill('过敏史')
    await illness(phone).last().fill(text)
    await button(phone, '保存').click()
    await expect(toast(phone)).toHaveText('提交成功')
  }
  // Both new entries have the type 过敏史, so the merge can't go by type alone. The second save puts
  // its own entry before the colleague's.
  expect(saved[0].json.staffStatusRecordList).toMatchObject([
    { type: '过敏史' },
    { type: '过敏史', detailedDescribe: '对海鲜过敏。' },
    { type: '过敏史', detailedDescribe: '对花粉过敏。' },
  ])
})

test('without the archive as it is now nothing is saved', async ({ app, page }) => {
  const saved = app.watch(SAVE)
  await app.open(`${REPORT}?id=${FENG}`)
  await form(page, 1).getByText('检查日期').click()
  await chooseDays(page, '2026-12-01')
  await form(page, 1).getByLabel('血压(低压)').fill('80')
  await form(page, 1).getByLabel('血压(高压)').fill('120')
  await form(page, 1).getByLabel('心率').fill('66')
  // The save reads the archive first. A code 500 in the body shows the server's msg, a failed
  // request such as the 502 below a general text, and either way what was entered stays.
  await app.answer(DETAIL, { code: 500, msg: '健康档案不存在' })
  await button(page, '保存').click()
  await expect(toast(page)).toHaveText('健康档案不存在')
  await expect(form(page, 1).getByLabel('心率')).toHaveValue('66')
  await app.answer(DETAIL, { status: 502 })
  await button(page, '保存').click()
  await expect(toast(page)).toHaveText('无法获取数据，请稍后再试')
  expect(saved).toEqual([])
  // The report was never sent, so the user isn't asked whether to send it again.
  await page.unrouteAll()
  await button(page, '保存').click()
  await expect(toast(page)).toHaveText('上报成功')
  expect(saved).toHaveLength(1)
})

test('a photo stays with the check for which it was picked, and a refused change says why', async ({
  app,
  page,
}) => {
  const CHANGE = `${PATH}/updateOneStaffArchivesDetail`
  const sent = app.watch(CHANGE)
  const [hearing, sight] = ['听力', '视力'].map((inspectType, i) => ({
    ...{ id: i, type: '2', inspectTime: '2026-12-01' },
    ...{ inspectType, detailedDescribe: '正常', attachment: null },
  }))
  await app.answer(DETAIL, {
    code: 200,
    data: { staffName: '冯永康', staffOtherInspectRecordList: [hearing, sight] },
  })
  await app.open(archive(FENG))
  await openChecks(page)
  await card(page, '听力').click()
  await button(page, '编辑').click()
  const arrive = await app.hold('/common/picture/cos')
  await pickPhotos(page.getByRole('dialog'))
  await button(page, '保存').click()
  await expect(toast(page)).toHaveText('图片正在上传中，请稍后再试')
  await button(page, '关闭').click()
  // Waited for from before the taps, as an event that has passed isn't seen again. Opening the
  // other check breaks off the upload.
  const ended = page.waitForEvent('requestfailed', (request) => /picture\/cos/.test(request.url()))
  await card(page, '视力').click()
  await button(page, '编辑').click()
  await ended
  // Letting the held upload go only now gives a late photo the chance to land in the wrong check;
  // the body sent for 视力 must have no attachment.
  arrive()

  await app.answer(CHANGE, { code: 500, msg: '记录已归档' })
  await page.getByLabel('结果说明').fill('')
  await button(page, '保存').click()
  await expect(toast(page)).toHaveText('请输入结果说明')
  await page.getByLabel('结果说明').fill('偏弱')
  await button(page, '保存').click()
  await expect(toast(page)).toHaveText('记录已归档')
  await expect(page.getByLabel('结果说明')).toHaveValue('偏弱')
  expect(sent).toHaveLength(1)
  expect(sent[0].json).toMatchObject({ id: 1, detailedDescribe: '偏弱' })
  expect(sent[0].json).not.toHaveProperty('attachment')
})

test('a check keeps what a colleague has changed, and goes from the list after a deletion without an answer', async ({
  app,
  page,
}) => {
  const sent = app.watch(`${PATH}/updateOneStaffArchivesDetail`)
  const phones = [page, await app.colleague(archive(FENG))]
  await app.open(archive(FENG))
  // Both editors are opened before either saves, so the user's form still has the old heart rate
  // when it sends 61, which the colleague entered.
  for (const phone of phones) {
    await openChecks(phone)
    await card(phone, '常规检查').click()
    await button(phone, '编辑').click()
  }
  await phones[1].getByLabel('心率').fill('61')
  await button(phones[1], '保存').click()
  await expect(toast(phones[1])).toHaveText('编辑成功')
  await page.getByLabel('血压(高压)').fill('131')
  await button(page, '保存').click()
  await expect(toast(page)).toHaveText('编辑成功')
  expect(sent[0].json).toMatchObject({ heartRate: '61', bloodPressureMax: '131' })

  await card(page, '常规检查').click()
  await button(page, '编辑').click()
  await app.loseReply(`${PATH}/deleteOneStaffArchivesDetail`)
  await button(page, '删除').click()
  await expect(toast(page)).toHaveText('无法获取数据，请稍后再试')
  await expect(card(page, '常规检查')).toHaveCount(0)
})

test('the archive of somebody who has left is only read', async ({ app, page }) => {
  await app.open(`${PAGES}/staff-management/index`)
  await (await find(page, '顾小梅')).click()
  // Waits for the archive itself: on a page that is still empty toBeHidden would pass at once and
  // prove nothing.
  await expect(top(page).getByText('建档日期')).toBeVisible()
  await expect(button(page, '编辑')).toBeHidden()
  await openChecks(page)
  await expect(card(page, '常规检查')).toBeVisible()
  await expect(button(page, '编辑')).toBeHidden()
  await expect(button(page, '上报')).toBeHidden()
})

test('an archive that nobody has signed is saved without a signature, also after a colleague', async ({
  app,
  page,
}) => {
  const saved = app.watch(SAVE)
  // The route reads this variable at each request, so setting it to AB after the form has loaded
  // plays the colleague.
  let bloodGroup = 'A'
  await page.route(new RegExp(DETAIL), async (route) => {
    const { code, data } = await (await route.fetch()).json()
    await route.fulfill({ json: { code, data: { ...data, staffSign: null, bloodGroup } } })
  })
  await app.open(archive(FENG))
  await button(page, '编辑').click()
  await top(page).getByLabel('紧急联系人').first().fill('冯阳')
  bloodGroup = 'AB'
  // There is no signature that could become outdated, and the save goes through without asking.
  await button(page, '保存').click()
  await expect(toast(page)).toHaveText('提交成功')
  expect(saved[0].json).toMatchObject({ emergencyContact: '冯阳', bloodGroup: 'AB' })
  await expectPage(page, ARCHIVE)
  await expect(top(page).getByText('冯阳')).toBeVisible()
})
