/*
 * Follows a journal from the choice of a template through its draft and photos to the submit, on
 * the newer and the older pages. What is filled in is saved as a draft in the back end, and the
 * list offers that draft until it is submitted or cleared. Most tests first begin a journal, go
 * back until the list shows it as begun, and only then replace or hold back an answer, so that the
 * failure hits the intended step. Watchers on the draft addresses prove what was saved or deleted.
 * After a replaced answer, unrouteAll brings the real one back.
 */
import type { Page } from '@playwright/test'
import { button, dialog, expect, expectPage, goBack, rest, test, toast, top } from './app.ts'
import { pickPhotos } from './photos.ts'

const LIST = '/pages/bill/journal/write/list/index'
const OLDER_LIST = '/pages/shop-check/journal/journal/write/list/index'
const WRITER = '/pages/bill/journal/write/detail/index'
const DRAFT = '/common/storage/'
const [DAILY, COLD] = ['每日自检自清表', '冷链设备每周检查表']

const item = (page: Page, number: number) =>
  top(page)
    .getByRole('article')
    .nth(number - 1)
/**
 * A name may stand in more than one place on the page, and a click needs exactly one match, hence
 * first(). For a regular expression exact has no effect.
 */
const template = (page: Page, name: string | RegExp) =>
  top(page).getByRole('button', { name, exact: true }).first()
/**
 * The newer pages put the name in 《》; the older ones use angle brackets and aren't matched by
 * this.
 */
const begun = (page: Page, name: string) => top(page).getByText(`《${name}》正在编辑中`)
const submit = (page: Page) => button(page, '提交日志').click()
const agree = (page: Page, text: string, name: string) =>
  dialog(page, text).getByRole('button', { name, exact: true }).click()

/** Fills in the weekly journal, which needs no photos. */
async function fillCold(page: Page) {
  await item(page, 1).getByRole('textbox').fill('3.5')
  await item(page, 2).getByRole('textbox').fill('18')
  // The number keys of some phones have no minus.
  await item(page, 2).getByRole('button', { name: '负数' }).click()
  await expect(item(page, 2).getByRole('textbox')).toHaveValue('-18')
  // Item 3 is left empty on purpose: the journal can be submitted without it.
  await item(page, 4).getByRole('textbox').fill('密封条完好')
}

test('a journal with every kind of item is begun, taken up again and submitted', async ({ app, page }) => {
  await app.open('/pages/tabbar/work/index')
  await page.getByRole('button', { name: '自检自清' }).click()
  await template(page, DAILY).click()
  await item(page, 1).getByRole('radio', { name: '全部清洁' }).click()
  await item(page, 2).getByRole('checkbox', { name: '洗手池' }).click()
  // The comma belongs to the name of this one option. Two choices joined by commas therefore look
  // like three in the answer that is sent.
  await item(page, 2).getByRole('checkbox', { name: '刀具,砧板' }).click()
  await item(page, 3).getByRole('textbox').fill('4')
  await item(page, 4).getByText('请选择').or(item(page, 4).getByPlaceholder('请选择')).first().click()
  // Gives the hour with its colon, '14:' at 14:05:09. The minutes are left out because they may
  // change before the picker is confirmed, and the browser is asked because its clock counts.
  const hour = await page.evaluate(() => new Date().toTimeString().slice(0, 3))
  await page.getByRole('button', { name: '确认' }).click()
  await pickPhotos(item(page, 6))
  await expect(item(page, 6).getByText('上传成功')).toBeVisible()
  await goBack(page)

  await expect(begun(page, DAILY)).toBeVisible()
  await button(page, '继续编辑').click()
  await expect(item(page, 1).getByRole('radio', { name: '全部清洁' })).toBeChecked()
  // The options come in the order of the page, not of the taps, and the one with a comma must come
  // back from the draft whole.
  await expect(item(page, 2).getByRole('checkbox', { checked: true })).toHaveText(['刀具,砧板', '洗手池'])
  await expect(item(page, 3).getByRole('textbox')).toHaveValue('4')
  // Item 6 has one photo and item 7 has nothing yet, which isn't enough to submit.
  await expect(button(page, '提交日志')).toBeDisabled()
  await pickPhotos(item(page, 6))
  await expect(item(page, 6).getByText('上传成功')).toHaveCount(2)
  await pickPhotos(item(page, 7))
  await expect(item(page, 7).getByText('上传成功')).toBeVisible()
  await item(page, 7).getByRole('textbox').fill('16:20 清运三桶')

  const sent = app.watch('/logs/record/add')
  await submit(page)
  await expect(toast(page)).toHaveText('提交成功')
  await expectPage(page, '/pages/tabbar/work/index')
  expect(sent).toHaveLength(1)
  expect(sent[0].json).toMatchObject({ logTemplateId: '31', shopId: 1, submitStatus: 0 })
  // logContent is a string of JSON, so it is parsed apart from the body.
  const answers = JSON.parse(sent[0].json.logContent).component.map(({ data }: { data: object }) => data)
  // One text for each of the eight items. Those at index 4 and 7 were never filled in, and the one
  // at index 5 has photos only.
  expect(answers.map(({ text }: { text: string }) => text)).toEqual([
    '全部清洁',
    '刀具,砧板,洗手池',
    '4',
    expect.stringContaining(hour),
    '',
    '',
    '16:20 清运三桶',
    '',
  ])
  // The keys are joined by commas. One photo was uploaded before the journal was left and one
  // after, so the draft must have kept the first.
  expect(answers[5].imageList.split(',')).toHaveLength(2)
  expect(answers[6].imageThumbList).toMatch(
    /^\/滨江教育后勤\/data_dashboard\/滨江第一中学食堂\/.*_thumb\.jpeg$/,
  )

  await page.getByRole('button', { name: '自检自清' }).click()
  await expect(template(page, DAILY)).toBeVisible()
  await expect(begun(page, DAILY)).toBeHidden()
  await button(page, '看日志').click()
  await top(page).getByRole('button', { name: DAILY }).first().click()
  await expect(top(page).getByText('16:20 清运三桶')).toBeVisible()
  // Two photos of item 6 and one of item 7.
  await expect(top(page).getByRole('button', { name: '查看图片' })).toHaveCount(3)
})

test('another template is opened only after the journal that was begun is cleared', async ({ app, page }) => {
  await app.open(LIST)
  await template(page, COLD).click()
  await item(page, 1).getByRole('textbox').fill('3.5')
  await goBack(page)
  await expect(begun(page, COLD)).toBeVisible()

  await template(page, DAILY).click()
  // Cancelling must leave the list and the draft as they were; the second round then agrees.
  await agree(page, `是否立即清除<${COLD}>的编辑缓存记录？`, '取消')
  await expect(begun(page, COLD)).toBeVisible()
  await template(page, DAILY).click()
  await agree(page, '清除缓存提示', '清除')
  await expect(toast(page)).toHaveText('清除成功')
  await expectPage(page, WRITER)
  await expect(item(page, 1)).toBeVisible()
  await goBack(page)
  // Nothing was filled in here: opening a template is enough for its journal to count as begun.
  await expect(begun(page, DAILY)).toBeVisible()
})

test('a template that no rule asks for opens no writer; whoever confirms that loses the draft', async ({
  app,
  page,
}) => {
  await app.open(LIST)
  await template(page, COLD).click()
  await item(page, 1).getByRole('textbox').fill('3.5')
  await goBack(page)
  // Replaced only after the draft exists, since the same check would have kept the writer from
  // opening above.
  await app.answer('/logs/template/precheck', { code: 200, data: false })
  await button(page, '继续编辑').click()
  await expect(dialog(page, '当前模板无可提交的日检规则，请确认后重试')).toContainText(
    `清除《${COLD}》的编辑缓存`,
  )
  const lists = app.watch('/logs/template/need')
  await agree(page, '当前模板无可提交', '确定')
  await expect(toast(page)).toHaveText('清除成功')
  await expect(begun(page, COLD)).toBeHidden()
  // The lists are read again, perhaps twice if they were still loading when the draft was deleted.
  expect(lists).not.toHaveLength(0)
})

test('a refused journal stays, unless the back end will never take it', async ({ app, page }) => {
  await app.open(LIST)
  await template(page, COLD).click()
  await fillCold(page)
  // The code is part of the message, so each dialog can be found by it. After 5000 the journal
  // stays and can be sent again, 500 lets the user choose between clearing and staying, and 5001
  // leaves no choice but to clear.
  const refuse = (code: number) =>
    app.answer('/logs/record/add', { code, message: `退回${code}`, data: null })
  const removed = app.watch(DRAFT + 'del')
  // The clock stands still, so that only this ends the time in which a second tap is refused.
  let now = Date.now()
  // Pins the clock 3000 ms further on. The sum is kept in now, so each call starts from the last
  // one.
  const later = () => page.clock.setFixedTime((now += 3000))
  await later()

  await refuse(5000)
  await submit(page)
  await agree(page, '退回5000', '确定')
  // The clock hasn't moved since the last submit, so this tap counts as a repeated one.
  await submit(page)
  await expect(toast(page)).toHaveText('勿重复点击，请稍后再试')

  await later()
  await refuse(500)
  await submit(page)
  await expect(dialog(page, '退回500')).toContainText('确认后将清除已填写的内容')
  await agree(page, '退回500', '取消')
  await expect(item(page, 1).getByRole('textbox')).toHaveValue('3.5')
  // Cancelling keeps the answers on the page and the stored draft.
  expect(removed).toHaveLength(0)

  await later()
  await refuse(5001)
  await submit(page)
  await expect(dialog(page, '退回5001').getByRole('button', { name: '取消' })).toHaveCount(0)
  await agree(page, '退回5001', '确定')
  await expectPage(page, LIST)
  await rest(page)
  await expect(template(page, COLD)).toBeVisible()
  await expect(begun(page, COLD)).toBeHidden()
  // Of the three refusals only the last one has deleted the draft.
  expect(removed).toHaveLength(1)
})

test('a draft that the writer didn’t know of is replaced only if the user agrees', async ({ app, page }) => {
  await app.open(LIST)
  await template(page, DAILY).click()
  await item(page, 1).getByRole('radio', { name: '全部清洁' }).click()
  await goBack(page)
  await expect(begun(page, DAILY)).toBeVisible()

  const saved = app.watch(DRAFT + 'check')
  const removed = app.watch(DRAFT + 'del')
  // Opened by its address and not from the list, so no question about the other draft has come up.
  // It comes with the first thing typed.
  await app.open(`${WRITER}?templateId=33`)
  await item(page, 1).getByRole('textbox').fill('3')
  await agree(page, `是否立即清除<${DAILY}>的编辑缓存记录？`, '取消')
  // From here on the journal is written without a draft of its own: it can still be filled in and
  // submitted, while the older draft stays.
  await expect(toast(page)).toContainText('原草稿已保留')
  await fillCold(page)
  await submit(page)
  await expect(toast(page)).toHaveText('提交成功')
  await expectPage(page, LIST)
  await expect(begun(page, DAILY)).toBeVisible()
  // The first writer may still save its own last change.
  expect(saved.map(({ json }) => json.redisData.templateId)).not.toContain('33')
  expect(removed).toHaveLength(0)
})

test('a journal that was begun for another store is handed in only if the user agrees', async ({
  app,
  page,
}) => {
  await app.open(LIST)
  await template(page, COLD).click()
  await fillCold(page)
  await goBack(page)
  await expect(begun(page, COLD)).toBeVisible()

  const shop = { shopId: 2, shopName: '江南实验小学食堂' }
  // Changes the chosen store behind the app's back; the reload in the loop makes the page take it
  // up.
  await page.evaluate((text) => sessionStorage.setItem('choose-shop', text), JSON.stringify(shop))
  await app.answer('/logs/record/add', { code: 200, message: '提交成功' })
  const sent = app.watch('/logs/record/add')
  const question = '该日志是在“滨江第一中学食堂”开始填写的，是否作为“江南实验小学食堂”的日志提交？'
  // Opening the draft in another store doesn't make it that store's journal.
  for (const answer of ['取消', '提交']) {
    await page.reload()
    await button(page, '继续编辑').click()
    await item(page, 4).getByRole('textbox').fill(`密封条完好，${answer}`)
    await submit(page)
    // Holds in both rounds: nothing may be sent before the question is answered.
    expect(sent).toHaveLength(0)
    await agree(page, question, answer)
    // After cancelling, the writer stays open and has to be left for the second round. After the
    // submit this isn't needed.
    if (answer === '取消') await goBack(page)
  }
  await expect(toast(page)).toHaveText('提交成功')
  // One journal was sent, for the store that the user agreed to and not the one where it was
  // begun.
  expect(sent.map(({ json }) => json.shopId)).toEqual([2])
})

test('a draft whose deletion failed can be gone on with', async ({ app, page }) => {
  await app.open(LIST)
  await template(page, COLD).click()
  await item(page, 1).getByRole('textbox').fill('3.5')
  await goBack(page)
  // Only the deletion fails. The draft itself stays readable, so going on must bring back what was
  // typed.
  await app.answer(DRAFT + 'del', { status: 502 })
  await button(page, '清除缓存').click()
  await agree(page, '清除缓存提示', '清除')
  await expect(toast(page)).toHaveText('无法获取数据，请稍后再试')
  await page.unrouteAll()
  await button(page, '继续编辑').click()
  await expect(item(page, 1).getByRole('textbox')).toHaveValue('3.5')
})

test('a submitted journal isn’t offered as begun, though its last save and the deletion got lost', async ({
  app,
  page,
}) => {
  await app.open(LIST)
  await template(page, COLD).click()
  const saved = app.watch(DRAFT + 'check')
  await fillCold(page)
  // Waits until the back end holds a complete draft. This is the one that outlives the submit
  // below and could wrongly be offered again.
  await expect.poll(() => saved.at(-1)?.body).toContain('密封条完好')
  // Saving and deleting drafts fail from here on, but the submit has another address and goes
  // through.
  await app.answer(DRAFT, { status: 502 })
  const lost = app.watch(DRAFT)
  await item(page, 1).getByRole('textbox').fill('4')
  await expect.poll(() => lost.length).toBeGreaterThan(0)
  await submit(page)
  await expect(toast(page)).toHaveText('提交成功')
  // The first lost request was the save of the last change; a further one must follow the submit
  // before the answers are restored, or the deletion could still succeed.
  await expect.poll(() => lost.length).toBeGreaterThan(1)
  await page.unrouteAll()
  await expectPage(page, LIST)
  await expect(template(page, COLD)).toBeVisible()
  // Opened again with the storage working. The old draft was never deleted, so it must be
  // recognised as submitted.
  await app.open(LIST + '?again')
  await expect(template(page, COLD)).toBeVisible()
  await expect(begun(page, COLD)).toBeHidden()
})

test('a photo that arrives late still reaches the draft, but revives none that was cleared', async ({
  app,
  page,
}) => {
  await app.open(LIST)
  await template(page, DAILY).click()
  // Uploads get no reply until arrive() is called, which makes it possible to leave the journal in
  // between.
  const arrive = await app.hold('/common/picture/cos')
  await pickPhotos(item(page, 6), 2)
  // While photos are on their way, no more can be added, not even to another item.
  await item(page, 7).getByRole('button', { name: '添加图片' }).click()
  await expect(toast(page)).toHaveText('图片正在上传中,请稍后')
  await goBack(page)
  await button(page, '继续编辑').click()
  // Both photos are shown from the draft before either has been stored.
  await expect(item(page, 6).getByRole('button', { name: '查看图片' })).toHaveCount(2)
  await expect(item(page, 6).getByText('等待上传')).toBeVisible()
  await arrive()
  await expect(item(page, 6).getByText('上传成功')).toHaveCount(2)

  // A second hold, for the photo that arrives only after its draft was cleared.
  const arriveLater = await app.hold('/common/picture/cos')
  await pickPhotos(item(page, 7))
  await goBack(page)
  await button(page, '清除缓存').click()
  await agree(page, '清除缓存提示', '清除')
  await expect(toast(page)).toHaveText('清除成功')
  const saved = app.watch(DRAFT + 'check')
  await arriveLater()
  await template(page, COLD).click()
  await expect(item(page, 1)).toBeVisible()
  // Opening the other template saves a draft of its own. Waiting for it gives a late save of the
  // cleared journal time to show, and keeps the next check from passing on an empty list.
  await expect.poll(() => saved.length).toBeGreaterThan(0)
  expect(saved.map(({ json }) => json.redisData.templateId)).not.toContain('31')
})

test('a draft that can’t be read at first is shown all the same, and nobody is asked to clear it', async ({
  app,
  page,
}) => {
  await app.open(LIST)
  await template(page, COLD).click()
  await item(page, 1).getByRole('textbox').fill('3.5')
  await goBack(page)
  await expect(begun(page, COLD)).toBeVisible()
  let asked = 0
  // asked++ gives 0 the first time, so only the first request fails; the later ones go on to the
  // real back end.
  await page.route('**' + DRAFT + 'get/journal', (route) =>
    asked++ ? route.fallback() : route.fulfill({ status: 502, body: 'Failed' }),
  )
  await button(page, '继续编辑').click()
  await expect(item(page, 1).getByRole('textbox')).toHaveValue('3.5')

  // If the draft can't be read, the user isn't asked about it before he types something.
  await app.answer(DRAFT + 'get', { code: 500, msg: '草稿服务维护中' })
  await app.open(`${WRITER}?templateId=33&again`)
  await expect(item(page, 1).getByRole('textbox')).toHaveValue('')
  // The drafts can be read again, but this alone must not raise the question. Only the typing
  // below does.
  await page.unrouteAll()
  // That no dialog appears can't be waited for, so a fixed second is given in which one could come
  // up.
  await page.waitForTimeout(1000)
  await expect(page.getByRole('dialog')).toHaveCount(0)
  await item(page, 1).getByRole('textbox').fill('4')
  await agree(page, `是否立即清除<${COLD}>的编辑缓存记录？`, '取消')
})

test('a photo that was never stored blocks the journal until it is taken away', async ({ app, page }) => {
  await app.open(LIST)
  await template(page, '餐厅环境卫生检查表').click()
  await item(page, 1).getByRole('radio', { name: '是' }).click()
  await item(page, 3).getByRole('textbox').fill('王秀兰')
  await app.answer('/common/picture/cos', { code: 500, msg: '存储空间不足' })
  await pickPhotos(item(page, 2))
  await expect(toast(page)).toHaveText('存储空间不足')
  await goBack(page)
  await expect(begun(page, '餐厅环境卫生检查表')).toBeVisible()
  await page.unrouteAll()
  // The phone has closed the app, and no longer has the photo.
  await page.reload()

  await button(page, '继续编辑').click()
  // The button is enabled although the photo failed, so it is the submit that has to stop the
  // journal and name the item.
  await submit(page)
  await agree(page, '第2项的图片上传失败，请重新上传', '确定')
  await item(page, 2).getByRole('button', { name: '点击重试' }).click()
  await expect(toast(page)).toHaveText('照片已不在手机上，请删除后重新添加')
  await item(page, 2).getByRole('button', { name: '删除图片' }).click()
  await expect(toast(page)).toHaveText('图片删除成功')
  // With the failed photo gone, item 2 has no photo at all, and the button is disabled again.
  await expect(button(page, '提交日志')).toBeDisabled()
})

test('a template may ask for photos from the camera, which have an address of their own', async ({
  app,
  page,
}) => {
  await app.open(LIST)
  await template(page, /^月度食品安全自查表/).click()
  const sent = app.watch('/common/log/picture/upload')
  await item(page, 2).getByRole('button', { name: '添加图片' }).click()
  const sources = page.getByRole('dialog', { name: '添加图片' })
  // The pattern would find both sources, and the list has one entry, so the check fails if the
  // album is offered too.
  await expect(sources.getByRole('button', { name: /相机|相册/ })).toHaveText(['相机'])
  await sources.getByRole('button', { name: '关闭' }).click()
  await app.answer('/common/log/picture/upload', { code: 500, msg: '存储空间不足' })
  await pickPhotos(item(page, 2), 1, '相机')
  await expect(toast(page)).toHaveText('存储空间不足')
  await page.unrouteAll()

  // The same if the photo is tried again after the journal was left.
  await goBack(page)
  await button(page, '继续编辑').click()
  await item(page, 2).getByText('点击重试').click()
  await expect(item(page, 2).getByText('上传成功')).toBeVisible()
  // The refused upload and the repeated one, both at the address for camera photos.
  expect(sent).toHaveLength(2)
})

test('a journal that is stored after its page was left is no longer offered as begun', async ({
  app,
  page,
}) => {
  await app.open(LIST)
  await template(page, COLD).click()
  await fillCold(page)
  const answer = await app.hold('/logs/record/add')
  await submit(page)
  await expect(page.getByText('提交中')).toBeVisible()
  // The browser's own way back is taken while the submit is still waiting for its reply.
  await page.goBack()
  // Until the reply comes, the draft still counts as begun. It goes away without the list being
  // opened again.
  await expect(begun(page, COLD)).toBeVisible()
  await answer()
  await expect(begun(page, COLD)).toBeHidden()
})

test('a refusal is told also to those who have left the journal', async ({ app, page }) => {
  await app.open(LIST)
  await template(page, COLD).click()
  await fillCold(page)
  await app.answer('/logs/record/add', { code: 5000, message: '该日志今天已提交' })
  // The refusal is held back until answer() is called, so that it arrives when the list is already
  // shown.
  const answer = await app.hold('/logs/record/add')
  await submit(page)
  await expect(page.getByText('提交中')).toBeVisible()
  await page.goBack()
  await expect(begun(page, COLD)).toBeVisible()
  await answer()
  await expect(toast(page)).toHaveText('该日志今天已提交')
  // A refused journal keeps its draft, so the user can go on with it.
  await expect(begun(page, COLD)).toBeVisible()
})

test('lists and templates that don’t come can be asked for again', async ({ app, page }) => {
  await app.answer('/logs/record/last', { code: 500, msg: '日志服务维护中' })
  await app.open(LIST)
  await expect(top(page).getByText('日志服务维护中')).toBeVisible()
  await page.unrouteAll()
  await button(page, '点击重试').click()

  await app.answer('/logs/template', { code: 200, data: {} })
  // Answered apart, so that the check lets the writer open and only the content of the template is
  // lacking.
  await app.answer('/logs/template/precheck', { code: 200, data: true })
  const saved = app.watch(DRAFT + 'check')
  await template(page, COLD).click()
  await expect(toast(page)).toHaveText('获取模板详情失败，请稍后再试')
  // No draft may be begun for a template whose items never came; it could take the place of a real
  // one.
  expect(saved).toHaveLength(0)
  await page.unrouteAll()
  await button(page, '点击重试').click()
  await expect(item(page, 1)).toBeVisible()
})

test('a journal with photos is submitted from the older pages', async ({ app, page }) => {
  await app.open('/pages/tabbar/work/index')
  await page.getByRole('button', { name: '旧版自检', exact: true }).click()
  await button(page, '写日志').click()
  await template(page, '餐厅环境卫生检查表').click()
  await item(page, 1).getByRole('radio', { name: '是', exact: true }).click()
  await item(page, 3).getByRole('textbox').fill('王秀兰')

  // A photo that is tried again goes where the last ones went.
  await app.answer('/common/picture/cos', { code: 500, msg: '存储空间不足' })
  await pickPhotos(item(page, 2))
  await expect(item(page, 2).getByText('点击重试')).toBeVisible()
  // Watched only after the first photo was refused at the other address, so its first attempt
  // isn't counted.
  const sent = app.watch('/common/log/picture/upload')
  await pickPhotos(item(page, 2), 1, '相机')
  await expect(item(page, 2).getByText('上传成功')).toHaveCount(1)
  await item(page, 2).getByText('点击重试').click()
  await expect(item(page, 2).getByText('上传成功')).toHaveCount(2)
  // The camera photo and the repeated one. The first photo was tried at another address before,
  // but its retry follows the photo taken after it.
  expect(sent).toHaveLength(2)

  await submit(page)
  await expect(toast(page)).toHaveText('提交成功')
  // The older writer leads to the list of submitted journals, while the newer one goes back to
  // where the user came from.
  await expectPage(page, '/pages/shop-check/journal/journal/look/list/index')
  await top(page).locator('.record-card').first().click()
  await expect(top(page).getByText('王秀兰')).toBeVisible()
  await expect(item(page, 2).getByRole('button', { name: '查看图片' })).toHaveCount(2)
})

test('the older pages say things in their own way and leave out pictures with a text', async ({
  app,
  page,
}) => {
  // Null in place of a list must be shown as no data, while the template can still be opened from
  // the rest of the page.
  await app.answer('/logs/template/need', { code: 200, data: null })
  await app.open(OLDER_LIST)
  await expect(top(page).getByText('我需提交')).toBeVisible()
  await expect(top(page).getByText('暂无数据')).toBeVisible()
  await template(page, DAILY).click()
  await expectPage(page, /shop-check.*write\/detail/)
  await expect(top(page).getByText('所在门店')).toBeVisible()
  // The template has eight items, and the one that asks for both a text and pictures is left out
  // here.
  await expect(top(page).getByRole('article')).toHaveCount(7)
  await expect(top(page).getByText('废弃物清运情况')).toHaveCount(0)
  await goBack(page)
  await expect(top(page).getByText(`<${DAILY}>正在编辑中`)).toBeVisible()
})
