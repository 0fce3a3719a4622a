/*
 * These tests follow the daily report of a store from the list through the inspector's signature
 * to the page where its topics are judged, and on through the manager's signature to submission.
 * The inspector's signature is kept in local storage under `check-sign` while the report is open,
 * and both signatures go out with it. Most tests replace the list of topics by a short one, so
 * that one answer completes the report. The others work on the data that the tests' back end
 * keeps, some with a second manager on the same report.
 */
import type { Page } from '@playwright/test'
import { button, dialog, expect, expectPage, test, toast, top } from './app.ts'
import { sign } from './signature.ts'

const LIST = '/pages/shop/day/list/index'
const WRITER = '/pages/shop/day/add/index'
const UPLOAD = '/common/picture/cos/new'

const topicIn = (page: Page, name: string) => top(page).getByRole('article').filter({ hasText: name })
/**
 * `exact` is needed because 合格 is also the end of 不合格.
 */
const answer = (page: Page, name: string, text: string) =>
  topicIn(page, name).getByRole('radio', { name: text, exact: true }).click()

async function signAs(page: Page, who: string) {
  // The pad has to be drawn on before confirming, as an empty one is refused. `who` is the title
  // of the dialog, 检查人签名 or 负责人签名.
  await sign(page)
  await dialog(page, who).getByRole('button', { name: '确认提交' }).click()
}

test('a report is signed, saved, taken up again and submitted; the home tab stops reminding of it', async ({
  page,
  app,
}) => {
  // The wide path gathers saving and submitting alike; the checks below pick them apart by the end
  // of the path.
  const sent = app.watch('/daily/control/')
  await app.open('', 'zhoumin')
  // This store owes today's report.
  await page.evaluate(() =>
    sessionStorage.setItem('choose-shop', JSON.stringify({ shopId: 2, shopName: '江南实验小学食堂' })),
  )
  // The store was changed in the storage directly, without the running page knowing, so the page
  // has to start again to read it.
  await page.reload()
  const reminder = dialog(page, '日管控报告待提交')
  await reminder.getByRole('button', { name: '去填写' }).click()
  await expectPage(page, LIST)

  await button(page, '日管控上报').click()
  await signAs(page, '检查人签名')
  await expectPage(page, WRITER)
  await answer(page, '健康证明', '不合格')
  await topicIn(page, '健康证明').getByPlaceholder('简单描述您将如何整改已知问题').fill('今天补齐人脸信息')
  // Most topics have no answer yet, which rules out submitting but not saving.
  await expect(button(page, '提交')).toBeDisabled()
  // Devices that are offline fail by themselves, and that needs a measure.
  await button(page, '保存').click()
  await expect(toast(page)).toHaveText('请针对不合格原因作出说明。')
  // Just one measure is missing, that of the devices: the one for the health certificates was
  // filled in above.
  await expect(top(page).getByText('请填写整改措施')).toHaveCount(1)
  await topicIn(page, '智能监测设备').getByPlaceholder('简单描述您将如何整改已知问题').fill('联系维修')
  await expect(top(page).getByText('请填写整改措施')).toHaveCount(0)
  // The second click of the pair must not save again, which the count of saved reports confirms
  // below.
  await button(page, '保存').dblclick()
  await expectPage(page, LIST)
  await expect(toast(page)).toHaveText('保存成功')
  expect(sent.filter(({ path }) => path.endsWith('/save'))).toHaveLength(1)

  // An older one waits, too; the new one comes first.
  const report = top(page).locator('.record-card').first()
  await expect(report).toContainText('报告中')
  await report.click()
  await expect(topicIn(page, '智能监测设备').getByPlaceholder('简单描述您将如何整改已知问题')).toHaveValue(
    '联系维修',
  )
  const topics = top(page).getByRole('article')
  // `all()` doesn't wait for elements to appear, so the full number is awaited before the loop.
  await expect(topics).toHaveCount(12)
  // Only topics without an answer are judged here. Pressing 合格 on the devices would overturn the
  // 不合格 that the measure belongs to.
  for (const topic of await topics.all())
    if (!(await topic.getByRole('radio', { checked: true }).count()))
      await topic.getByRole('radio', { name: '合格', exact: true }).click()
  await button(page, '提交').click()
  await signAs(page, '负责人签名')
  await expectPage(page, LIST)
  await expect(toast(page)).toHaveText('提交成功')
  const { json } = sent.find(({ path }) => path.endsWith('/submit'))!
  expect(json.checkPersonSign).toMatch(/^data:image\/jpeg;base64,\/9j\//)
  expect(json.shopManagerSign).toMatch(/^data:image\/jpeg;base64,\/9j\//)
  // Once the report is submitted, the inspector's signature is removed, so that it can't end up
  // under the next report.
  expect(await page.evaluate(() => localStorage.getItem('check-sign'))).toBeNull()

  await expect(report).toContainText('已提交')
  await report.click()
  await expect(topicIn(page, '智能监测设备').getByText('整改措施：联系维修')).toBeVisible()
  await button(page, '查看签名').click()
  await expect(page.getByRole('img', { name: '负责人签名' })).toBeVisible()
  // One step back leads from the report to the list and the next one to the home tab, so no
  // visited writer or pad is left between them.
  await page.goBack()
  await expectPage(page, LIST)
  await page.goBack()
  await expect(top(page).getByRole('button', { name: '江南实验小学食堂' })).toBeVisible()
  await expect(reminder).toBeHidden()
})

test('an empty pad sends nothing; a signature that can’t be stored or read back opens no report', async ({
  page,
  app,
}) => {
  const uploads = app.watch(UPLOAD)
  await app.open(LIST)
  const pad = dialog(page, '检查人签名')
  await button(page, '日管控上报').click()
  await pad.getByRole('button', { name: '确认提交' }).click()
  await expect(toast(page)).toHaveText('请先签名')
  await sign(page)
  await pad.getByRole('button', { name: '清除' }).click()
  await pad.getByRole('button', { name: '确认提交' }).click()
  await expect(pad).toBeVisible()
  // Neither the untouched pad nor the cleared one got as far as an upload.
  expect(uploads).toHaveLength(0)

  // The first reply refuses the picture. The second accepts it, but names a place from which it
  // can't be read back. Both have to end in the same message.
  for (const reply of [
    { code: 500, data: null },
    { code: 200, data: { objKey: '/nowhere.jpeg' } },
  ]) {
    await app.answer(UPLOAD, reply)
    await sign(page)
    await pad.getByRole('button', { name: '确认提交' }).dblclick()
    await expect(toast(page)).toHaveText('签名图片上传失败，请重试')
    await expect(pad).toBeHidden()
    await expectPage(page, LIST)
    // The old message must be gone before the next round, which expects the same words and would
    // otherwise be satisfied by them.
    await expect(toast(page)).toBeHidden()
    await button(page, '日管控上报').click()
  }
  // One upload for each of the two rounds, in spite of the double clicks.
  expect(uploads).toHaveLength(2)
  expect(await page.evaluate(() => localStorage.getItem('check-sign'))).toBeNull()
})

/**
 * The figures travel as JSON inside a text field, so they are turned into text here before the
 * reply itself is.
 */
const figures = JSON.stringify({ onlineTotal: 21, deviceTotal: 24, offlineRate: 12 })
/**
 * The three topics differ in who judges them: the first comes with a judgement, status 2, the
 * second could have one but has status 0, and the third is left to the user and may also be passed
 * over as 合理缺项.
 */
const served = [
  { topicId: 1, topicName: '设备在线', isConfigure: 1, questionInfo: figures, status: 2 },
  { topicId: 2, topicName: '供货商证照', isConfigure: 2, questionInfo: null, status: 0 },
  { topicId: 3, topicName: '地面整洁', isReasonable: 1, status: 0 },
].map((topic) => ({ topicType: 1, topicTypeName: '现场', ...topic }))

test('the back end’s judgement stands; what it hasn’t judged is left to the user', async ({ page, app }) => {
  await app.answer('/daily/control/topic/list/new', { code: 200, data: served })
  await app.open(WRITER)
  await expect(topicIn(page, '设备在线').getByRole('radio')).toHaveText(['不合格'])
  // The text is put together from the figures: 21 online of 24, and the rate as it was sent.
  // Worked out from the counts, it would be 12.5%.
  await expect(topicIn(page, '设备在线').getByPlaceholder('简单描述当前')).toHaveValue(
    '设备数：21/24；离线率：12%',
  )
  await expect(topicIn(page, '供货商证照').getByRole('radio')).toHaveText(['合格', '不合格'])
  await expect(topicIn(page, '地面整洁').getByRole('radio')).toHaveText(['合格', '不合格', '合理缺项'])
})

test('where the user judges all, another answer brings the figures back, the same one keeps what was typed', async ({
  page,
  app,
}) => {
  await app.answer('/daily/control/topic/list/new', { code: 200, data: served })
  // Without the store's settings, the page doesn't rely on the back end's judgement, and even the
  // first topic starts unanswered.
  await app.answer('/setting/client/config/list', { status: 500 })
  await app.open(WRITER)
  const problem = topicIn(page, '设备在线').getByPlaceholder('简单描述当前')
  await expect(problem).toBeHidden()
  await answer(page, '设备在线', '不合格')
  await problem.fill('两台摄像头断电')
  // Choosing the answer that already stands must not count as a change, or the typed text would be
  // lost.
  await answer(page, '设备在线', '不合格')
  await expect(problem).toHaveValue('两台摄像头断电')
  await answer(page, '设备在线', '合格')
  // Going to 合格 and back is a real change, so the text made from the figures replaces what was
  // typed.
  await answer(page, '设备在线', '不合格')
  await expect(problem).toHaveValue('设备数：21/24；离线率：12%')
  await problem.fill('')
  await expect(top(page).getByText('请填写问题说明')).toBeVisible()
})

test('a report whose topics are missing can neither be saved nor submitted', async ({ page, app }) => {
  await app.answer('/daily/control/topic/list/new', { code: 200, data: [] })
  await app.answer('/daily/control/detail', { code: 200, data: { shopName: '食堂', topics: null } })
  // Without an id the page asks for a new list of topics and gets an empty one; with an id it
  // reads the stored report, whose topics are null.
  for (const address of [WRITER, `${WRITER}?dailyControlRecordId=7`]) {
    await app.open(address)
    await expect(button(page, '点击重试')).toBeVisible()
    await expect(button(page, '提交')).toHaveCount(0)
  }
})

test('a refused report keeps its answers, and says why', async ({ page, app }) => {
  await app.answer('/daily/control/save', { code: 500, message: '该门店今日已有报告' })
  // `slice(2)` leaves only 地面整洁, so a single answer completes the report.
  await app.answer('/daily/control/topic/list/new', { code: 200, data: served.slice(2) })
  await app.open(WRITER)
  await answer(page, '地面整洁', '合理缺项')
  await button(page, '保存').click()
  await expect(toast(page)).toHaveText('该门店今日已有报告')
  await expect(topicIn(page, '地面整洁').getByRole('radio', { name: '合理缺项' })).toBeChecked()
})

test('after a refusal the manager’s signature stands only under the answers that were signed', async ({
  page,
  app,
}) => {
  // Each refusal carries the name of its step, which lets the toast tell which of the two requests
  // was refused.
  for (const step of ['save', 'submit'])
    await app.answer(`/daily/control/${step}`, { code: 500, message: step })
  await app.answer('/daily/control/topic/list/new', { code: 200, data: served.slice(2) })
  const saved = app.watch('/daily/control/save')
  await app.open(WRITER)
  await answer(page, '地面整洁', '合格')
  await button(page, '提交').click()
  await signAs(page, '负责人签名')
  await expect(toast(page)).toHaveText('submit')
  await button(page, '保存').click()
  await expect(toast(page)).toHaveText('save')
  await answer(page, '地面整洁', '合理缺项')
  await button(page, '保存').click()
  // The first save follows the refused submission with the same answers, so the signature goes
  // along. Before the second save, 合格 became 合理缺项, which the manager hasn't signed, so the
  // signature is dropped.
  await expect.poll(() => saved.map(({ json }) => 'shopManagerSign' in json)).toEqual([true, false])
})

test('a report submitted at once has its reminder marked as read', async ({ page, app }) => {
  await app.answer('/daily/control/topic/list/new', { code: 200, data: served.slice(2) })
  await app.answer('/home/page/get/daily/un/read/message', { code: 200, data: { shopMessageId: 88 } })
  await app.answer('/daily/control/submit', { code: 200, data: null })
  const sent = app.watch('/daily/control/submit')
  const read = app.watch('/videos/alarm/read/message')
  await app.open(WRITER)
  await answer(page, '地面整洁', '合格')
  await button(page, '提交').click()
  await signAs(page, '负责人签名')
  await expect(toast(page)).toHaveText('操作成功')
  // The id was the number 88 in the reply, but is text here, as it comes from the query of an
  // address.
  await expect.poll(() => read.map(({ query }) => query)).toEqual([{ id: '88' }])
  expect(sent).toHaveLength(1)
  expect(sent[0].json).toMatchObject({ shopId: 1, topics: [{ topicId: 3, index: 1, status: 1 }] })
  // This report was never saved, so it has no id to send.
  expect(sent[0].json).not.toHaveProperty('dailyControlRecordId')
})

test('a report that was submitted after all leads back to the list, though the reply got lost', async ({
  page,
  app,
}) => {
  await app.open(LIST)
  const open = top(page).getByRole('button', { name: '报告中' })
  await open.click()
  // The button shows that the report has loaded; `all()` in the loop below would otherwise find no
  // topics and judge none.
  await expect(button(page, '提交')).toBeVisible()
  for (const topic of await top(page).getByRole('article').all())
    await topic.getByRole('radio', { name: '合格', exact: true }).click()
  await button(page, '提交').click()
  // Set before the signature is confirmed, because only then is the report sent; the button 提交
  // merely opens the pad.
  await app.loseReply('/daily/control/submit')
  await signAs(page, '负责人签名')
  await expectPage(page, LIST)
  await expect(toast(page)).toHaveText('报告已提交')
  await expect(open).toHaveCount(0)
})

test('whoever submits a report after a colleague reads why that was refused', async ({ page, app }) => {
  await app.open(LIST)
  const colleague = await app.colleague(LIST)
  // Both managers get as far as the pad before one of them signs, so the later one learns of the
  // other's submission only from the refusal.
  for (const manager of [page, colleague]) {
    await top(manager).getByRole('button', { name: '报告中' }).click()
    await expect(top(manager).getByRole('article').first()).toBeVisible()
    for (const topic of await top(manager).getByRole('article').all())
      await topic.getByRole('radio', { name: '合格', exact: true }).click()
    await button(manager, '提交').click()
    await expect(dialog(manager, '负责人签名')).toBeVisible()
  }
  await signAs(colleague, '负责人签名')
  await expectPage(colleague, LIST)
  await signAs(page, '负责人签名')
  await expectPage(page, LIST)
  await expect(toast(page)).toHaveText('该报告已提交，不能再修改')
})

test('two managers fill in the same report: one is led to what the other has changed, and his signature arrives', async ({
  page,
  app,
}) => {
  const sent = app.watch('/daily/control/submit')
  await app.open(LIST)
  const colleague = await app.colleague(LIST)
  const open = (manager: Page) => top(manager).getByRole('button', { name: '报告中' }).click()
  const save = async (manager: Page) => {
    await button(manager, '保存').click()
    await expectPage(manager, LIST)
  }
  const judged = '工作衣帽整洁'
  // Both open the report before either saves, so each of them starts from the same stored answers.
  for (const manager of [page, colleague]) {
    await open(manager)
    // The others are judged already.
    for (const name of ['生熟食品', '冷食类食品', '餐用具']) await answer(manager, name, '合格')
  }
  await answer(colleague, judged, '不合格')
  await topicIn(colleague, judged).getByPlaceholder('简单描述当前').fill('有两处油污')
  await topicIn(colleague, judged).getByPlaceholder('简单描述您将').fill('今天清洗')
  await save(colleague)
  await button(page, '提交').click()
  await expect(toast(page)).toHaveText('上报内容刚被修改过，请核对后再提交')
  await expect(topicIn(page, judged).getByText('已被他人修改')).toBeInViewport()
  await answer(page, judged, '合格')

  // While he signs, the colleague comes to the same answers.
  await button(page, '提交').click()
  await sign(page)
  await open(colleague)
  await answer(colleague, judged, '合格')
  await save(colleague)
  // The stored report was saved again meanwhile, but its answers are now the ones he is signing,
  // so there is nothing to warn him of.
  await dialog(page, '负责人签名').getByRole('button', { name: '确认提交' }).click()
  await expect(toast(page)).toHaveText('提交成功')
  // The first press of 提交 ended with the warning, before anything was submitted.
  expect(sent).toHaveLength(1)
  expect(sent[0].json.shopManagerSign).toBeTruthy()
})
