/*
 * Takes patrol records through the browser, from reading and correcting them to rectifying and
 * submitting them. The first tests cover the check tables and remarks of a patrol; the later ones
 * follow an answer from the sheet where it is written, through the stored draft, to the submission
 * that ends the draft. app.hold keeps a reply back until the function it returns is called, which
 * makes races repeatable. Drafts outlive a reload, so startWith can show what was really stored
 * and what was merely in memory.
 */
import type { Page } from '@playwright/test'
import { answer, answerSheet } from './answers.ts'
import { dialog, expect, expectPage, rest, test, top } from './app.ts'
import { drawPhoto, pickPhotos } from './photos.ts'

const patrol = (id: number, logType = 2) =>
  `/pages/notice/check-detail/index?gradeRecordId=${id}&logType=${logType}`
const checkTable = (id: number, tableId: number, logType: number) =>
  `/pages/notice/table-detail/index?gradeRecordId=${id}&tableId=${tableId}&logType=${logType}`
/**
 * The id may be text, because one of 19 digits doesn't fit a number exactly.
 */
const rectification = (id: number | string, status = 1) =>
  `/pages/notice/rectify-detail/index?rectifyRecordId=${id}&status=${status}`

const DRAFTS = '/common/storage/'
const UPLOADS = '/common/picture/cos/new'
const SUBMISSION = '/business/shop/rectify/submission'

test('a late reply of one check table never shows under another', async ({ app, page }) => {
  const release = await app.hold(/deducted\/page.*tableId=11/)
  await app.open(patrol(2))
  await page.getByRole('button', { name: '食材储存与索证检查表' }).click()
  await expect(page.getByText('1、无过期、变质')).toBeVisible()
  // The wait begins before the release; begun after it, it could miss the reply.
  const late = page.waitForResponse(/deducted\/page.*tableId=11/)
  release()
  await late
  // The reply for table 11 has arrived by now, and its cards must not join or replace the one on
  // show.
  await expect(page.getByRole('article')).toHaveCount(1)
  await expect(page.getByText('1、无过期、变质')).toBeVisible()
})

test('cards are asked for page by page, and filtered on the phone once a table is complete', async ({
  app,
  page,
}) => {
  const asked = app.watch('/checks/grade/table/topic/app/points/deducted/page')
  await app.open(patrol(2))
  await expect(page.getByText('1、地面干净')).toBeVisible()
  // So far the table is loaded in part, so the phone can't filter by itself and asks again from
  // page 1 with topicType 2.
  await page.getByRole('checkbox', { name: '黄' }).click()
  await expect(page.getByText('没有更多数据了')).toBeVisible()
  expect(asked.at(-1)!.query).toMatchObject({ current: '1', topicType: '2', tableId: '11' })

  await page.getByRole('checkbox', { name: '黄' }).click()
  await expect(page.getByText('1、地面干净')).toBeVisible()
  await page.getByText('点击或上拉加载更多').scrollIntoViewIfNeeded()
  await expect(page.getByRole('article')).toHaveCount(12)
  // With twelve cards the table is complete. Filters ticked from here on must not add to this
  // number of requests.
  const calls = asked.length
  // Starting from the end of the list shows that a new filter brings the first card back into
  // view.
  await page.getByRole('article').last().scrollIntoViewIfNeeded()
  await page.getByRole('checkbox', { name: '普' }).click()
  await expect(page.getByText('1、地面干净')).toBeInViewport()
  await page.getByRole('checkbox', { name: '普' }).click()
  await page.getByRole('checkbox', { name: '红' }).click()
  await expect(page.getByRole('article')).toHaveCount(1)
  expect(asked).toHaveLength(calls)
})

test('check tables that are refused say why and can be asked for again', async ({ app, page }) => {
  await app.answer('/checks/grade/table/list', { code: 500, msg: '检查表维护中' })
  await app.open(patrol(1))
  await page.getByRole('tab', { name: '检查表' }).click()
  await expect(page.getByText('检查表维护中')).toBeVisible()
  await page.unrouteAll()
  await page.getByRole('button', { name: '点击重试' }).click()
  await expect(page.getByText('已跳表')).toBeVisible()
})

test('a check table that could not be read comes whole at the next try', async ({ app, page }) => {
  await app.answer('/checks/grade', { status: 500 })
  await app.open(checkTable(1, 11, 1), 'zhoumin')
  // The failure has to be on screen before the prepared reply is taken away, or the first load
  // might succeed and no retry button appear.
  await page.getByRole('button', { name: '点击重试' }).waitFor()
  await page.unrouteAll()
  await page.getByRole('button', { name: '点击重试' }).click()
  await expect(page.getByRole('heading', { name: '厨房环境卫生检查表' })).toBeVisible()
  await page.getByRole('button', { name: '加工操作' }).click()
  await expect(page.getByRole('button', { name: '修改备注' })).toBeVisible()
})

test('a category whose id is 0 shows its topics', async ({ app }) => {
  const asked = app.watch('/checks/grade/table/topic/page')
  // Zero is a valid id although JavaScript treats it as false; a plain truth test on it would skip
  // the request expected below.
  const category = { gradeTableCategoryId: 0, tableCategoryId: 0, categoryName: '其他', problemCount: 0 }
  await app.answer('/checks/grade/table/category/list', { code: 200, data: [category] })
  await app.open(checkTable(1, 11, 1), 'zhoumin')
  await expect.poll(() => asked.map(({ query }) => query.tableCategoryId)).toEqual(['0'])
})

test('a supervisor corrects a remark with its photos', async ({ app, page }) => {
  const sent = app.watch('/business/grade/record/update/remarks')
  await app.open(checkTable(1, 11, 1), 'zhoumin')
  await page.getByRole('button', { name: '加工操作' }).click()
  await page.getByRole('button', { name: '修改备注' }).click()
  const editor = page.getByRole('dialog', { name: '拍照备注' })
  await editor.getByRole('textbox').fill('砧板已混用，请更换。')
  // The list closes up after a deletion, so the first button belongs to a different picture each
  // time. Seven go; the video behind them stays and makes the count of two with the new photo.
  for (let i = 0; i < 7; i++) await editor.getByRole('button', { name: '删除图片' }).first().click()
  await pickPhotos(editor)
  await expect(editor.getByText('上传成功')).toHaveCount(2)
  // One that can't be stored is left out if the user says so.
  await app.answer(UPLOADS, { status: 500 })
  await pickPhotos(editor)
  await editor.getByText('点击重试').waitFor()
  await editor.getByRole('button', { name: '保存' }).click()
  await page.getByRole('button', { name: '仍要继续' }).click()

  const card = page.getByRole('article').first()
  await expect(card).toContainText('备注砧板已混用，请更换。')
  // The video that was there keeps its place before the new photo.
  await expect(card.getByRole('button', { name: /查看图片|播放视频/ })).toHaveCount(2)
  const [{ remarksImgs, remarksImgsThumb }] = sent[0].json.topicUpdateList
  expect(remarksImgs).toMatch(/^\/demo\/video\/切配间 现场\.mp4,\/.*\/selective\/.*\.jpeg$/)
  // The two lists run in parallel. The video has no thumbnail, so its empty place leaves a leading
  // comma; without it the photo's thumbnail would stand in the video's place.
  expect(remarksImgsThumb).toMatch(/^,.*_thumb\.jpeg$/)
})

test('a day after the patrol its remarks are closed', async ({ app, page }) => {
  const closed = app.watch('/business/grade/record/update/remarks/status')
  await app.open(checkTable(3, 11, 1), 'zhoumin')
  await page.getByRole('button', { name: '加工操作' }).click()
  await page.getByRole('button', { name: '修改备注' }).click()
  await expect(page.getByText('若仍需处理，请联系管理员')).toBeVisible()
  await expect(page.getByRole('button', { name: '修改备注' })).toHaveCount(0)
  await expect.poll(() => closed[0]?.json).toEqual({ gradeRecordId: '3' })
})

/**
 * Meets the three demands of record 1, so that its progress reaches 3/3: two are in the table
 * shown at first, the third is under another tab. The record must be open and still unanswered.
 */
async function answerAll(page: Page) {
  await answer(page, '砧板已更换')
  await answer(page, '冷藏柜已报修')
  await page.getByRole('tab', { name: '食材储' }).click()
  await answer(page, '已离墙存放')
}

/** Opens a page as if the app had just been started with it. */
async function startWith(page: Page, address: string) {
  // With the app already open, a new hash alone doesn't load the document again, and answers in
  // memory would live on. The reload below leaves just what was stored.
  await page.goto('/#' + address)
  // What was answered before is stored by then.
  await rest(page)
  await page.reload()
}

test('a patrol that asks for nothing any more leads back, but never over another page', async ({
  app,
  page,
}) => {
  await app.open('/pages/notice/electric/index')
  const release = await app.hold('/business/shop/rectify/detail/99')
  const notice = page.getByText('当前巡检分值已被修改，暂无需整改')
  // The page is left while its detail reply is held. When the reply comes, going back once more or
  // showing the notice would hit the page now on top.
  await page.goto('/#' + rectification(99))
  await top(page).getByRole('button', { name: '返回' }).click()
  const late = page.waitForResponse('**/business/shop/rectify/detail/99')
  release()
  await late
  await expectPage(page, /electric/)
  await expect(notice).toHaveCount(0)

  await page.goto('/#' + rectification(99))
  await expect(notice).toBeVisible()
  await page.getByRole('button', { name: '确认' }).click()
  await expectPage(page, /electric/)
})

test('a rectification with a long id opens', async ({ app }) => {
  // Read as a number this would become 1876543210987654400, and no path would end with the id any
  // more.
  const id = '1876543210987654321'
  const asked = app.watch('/business/')
  await app.open(rectification(id))
  await expect.poll(() => asked.filter(({ path }) => path.endsWith(`/${id}`)).length).toBe(2)
})

test('answers come back from their draft, and drafts of other records survive', async ({ app, page }) => {
  const saved = app.watch(DRAFTS + 'check/data')
  await app.open(rectification(2))
  await answer(page, '已清理排水沟')
  // The restart forgets record 2 in memory, so its entry in the next save can only come from the
  // stored draft.
  await startWith(page, rectification(1))
  await answer(page, '砧板已更换')
  await startWith(page, rectification(1))
  await expect(page.getByText('整改内容：砧板已更换')).toBeVisible()
  await expect(page.getByText('整改进度：1/3')).toHaveCount(2)
  // One key holds the drafts of several records. Saving record 1 therefore has to write the list
  // back with record 2 still in it, the new entry behind the old.
  expect(saved.at(-1)!.json.redisData.map(({ id }: { id: number }) => id)).toEqual([2, 1])
  expect(saved.at(-1)!.json).toMatchObject({ redisKey: 'self-check', expired: 7 })

  await startWith(page, rectification(2))
  await expect(page.getByText('整改内容：已清理排水沟')).toBeVisible()
})

test('a record whose drafts can not be read is shown, and its earlier answers join the first new one', async ({
  app,
  page,
}) => {
  const saved = app.watch(DRAFTS + 'check/data')
  await app.open(rectification(1))
  await answer(page, '砧板已更换')
  await rest(page)
  // The array is emptied in place, since the watcher goes on filling this one.
  saved.length = 0

  await app.answer(DRAFTS + 'get', { code: 500, msg: '草稿服务维护中' })
  await page.reload()
  await expect(page.getByText('草稿服务维护中')).toBeVisible()
  await expect(page.getByText('整改进度：0/3')).toHaveCount(2)
  await page.getByRole('button', { name: '去整改' }).last().click()
  const refused = page.waitForResponse(/storage.get/)
  await answerSheet(page).getByRole('textbox').fill('冷藏柜已报修')
  // Closing the sheet tries to keep the text. As the stored drafts can't be read, saving now could
  // overwrite the earlier answer, so nothing may be sent.
  await answerSheet(page).getByRole('button', { name: '关闭' }).click()
  await refused
  expect(saved).toHaveLength(0)

  await page.unrouteAll()
  await page.getByRole('button', { name: '去整改' }).last().click()
  // The text typed before is still in the sheet; just a photo is added now.
  await pickPhotos(answerSheet(page))
  await expect(answerSheet(page).getByText('上传成功')).toBeVisible()
  await answerSheet(page).getByRole('button', { name: '保存' }).click()
  // One answer comes from the draft that can be read again, one is new: 2/3.
  await expect(page.getByText('整改进度：2/3')).toHaveCount(2)
  await rest(page)
  const [first, second] = saved.at(-1)!.json.redisData[0].tableList[0].children
  expect([first.rectifiedRemarks, second.rectifiedRemarks]).toEqual(['砧板已更换', '冷藏柜已报修'])
  expect(first.rectifiedImgs).toHaveLength(1)
})

test('a problem that the back end has counted as finished counts once, also in a draft', async ({
  app,
  page,
}) => {
  await app.open(rectification(2))
  await expect(page.getByText('整改进度：2/13')).toHaveCount(2)
  await expect(page.getByRole('button', { name: '已整改' })).toHaveCount(2)
  // Two of thirteen are finished at the back end, so one answer gives 3/13. If the finished ones
  // were counted again from the draft, the restart would show 5/13.
  await answer(page, '已清理排水沟')
  await expect(page.getByText('整改进度：3/13')).toHaveCount(2)
  await startWith(page, rectification(2))
  await expect(page.getByText('整改内容：已清理排水沟')).toBeVisible()
  await expect(page.getByText('整改进度：3/13')).toHaveCount(2)
})

test('photos can fail and be tried again; an answer waits for them', async ({ app, page }) => {
  await app.answer(UPLOADS, { code: 500, msg: '存储空间不足' })
  await app.open(rectification(1))
  await page.getByRole('button', { name: '去整改' }).first().click()
  await pickPhotos(answerSheet(page), 2)
  await expect(page.getByText('存储空间不足')).toBeVisible()
  await expect(answerSheet(page).getByText('点击重试')).toHaveCount(2)

  await app.answer(UPLOADS, { code: 200, data: { objKey: '/demo/room/整改后.svg' } })
  // While the reply is held, the photos are under way, and both deleting and saving have to be
  // turned down.
  const release = await app.hold(UPLOADS)
  await answerSheet(page).getByText('点击重试').first().click()
  await answerSheet(page).getByRole('button', { name: '删除图片' }).first().click()
  await expect(page.getByText('图片正在上传中，请稍后再试')).toBeVisible()
  await answerSheet(page).getByRole('button', { name: '保存' }).click()
  await expect(page.getByText('图片上传中，请稍后', { exact: true })).toBeVisible()
  release()
  // One tap on retry was enough for both photos, and the refused deletion has removed neither.
  await expect(answerSheet(page).getByText('上传成功')).toHaveCount(2)
  await answerSheet(page).getByRole('button', { name: '保存' }).click()
  await expect(page.getByText('整改进度：1/3').first()).toBeVisible()
})

test('a photo that arrives after the record was left and opened again is in its answer', async ({
  app,
  page,
}) => {
  await app.open('/pages/notice/electric/index')
  await page.goto('/#' + rectification(1))
  const release = await app.hold(UPLOADS)
  await top(page).getByRole('button', { name: '去整改' }).first().click()
  const sent = page.waitForRequest(/picture.cos.new/)
  await pickPhotos(answerSheet(page))
  // The upload must be on its way before the page is left; it is answered after the record has
  // been opened again.
  await sent
  await page.goBack()
  await expectPage(page, /electric/)

  await page.goto('/#' + rectification(1))
  await expectPage(page, /rectify-detail/)
  release()
  await expect(top(page).getByText('整改进度：1/3').first()).toBeVisible()
})

test('photos wider than 1300 px are shrunk before they go', async ({ app, page }) => {
  await app.open(rectification(1))
  await page.getByRole('button', { name: '去整改' }).first().click()
  // 2600 px lies above the limit and is halved to a JPEG of 1300; 1300 px lies on the limit and
  // stays a PNG.
  await pickPhotos(answerSheet(page), [await drawPhoto(page, 2600), await drawPhoto(page, 1300)])
  await expect(answerSheet(page).getByText('上传成功')).toHaveCount(2)
  await answerSheet(page).getByRole('button', { name: '保存' }).click()
  const stored = page.getByRole('article').first().locator('section').last().locator('img')
  await expect(stored).toHaveCount(2)
  const read = async (index: number) => {
    const address = await stored.nth(index).getAttribute('src')
    const type = (await page.request.get(address!)).headers()['content-type']
    // naturalWidth is 0 until the picture has loaded, which is why the callers poll.
    return [type, await stored.nth(index).evaluate((image: HTMLImageElement) => image.naturalWidth)]
  }
  await expect.poll(() => read(0)).toEqual(['image/jpeg', 1300])
  await expect.poll(() => read(1)).toEqual(['image/png', 1300])
})

test('a submission waits for photos; a refused one keeps everything, an accepted one ends the draft', async ({
  app,
  page,
}) => {
  const submitted = app.watch(SUBMISSION)
  const removed = app.watch(DRAFTS + 'del/self-check')
  await app.open(rectification(1))
  await answerAll(page)

  // A handler that does nothing leaves the request open for good, so the photo stays under way
  // until the reload drops it.
  await page.route('**' + UPLOADS, () => {})
  await page.getByRole('button', { name: '已整改' }).last().click()
  await pickPhotos(answerSheet(page))
  await answerSheet(page).getByRole('button', { name: '关闭' }).first().click()
  await page.getByRole('button', { name: '提交' }).click()
  await expect(page.getByText('图片上传中，请稍后', { exact: true })).toBeVisible()
  expect(submitted).toHaveLength(0)
  await page.reload()

  await app.answer(SUBMISSION, { code: 500, msg: '审核人暂不可用，请稍后提交' })
  await page.getByRole('button', { name: '提交' }).click()
  await page.getByRole('button', { name: '确认' }).click()
  await expect(page.getByText('审核人暂不可用')).toBeVisible()
  // The draft may be deleted only after a submission was accepted; otherwise the reload below
  // would lose the answers.
  expect(removed).toHaveLength(0)
  await page.reload()
  await expect(page.getByText('整改内容：砧板已更换')).toBeVisible()

  await page.unrouteAll()
  await page.getByRole('button', { name: '提交' }).click()
  await page.getByRole('button', { name: '确认' }).click()
  await expect(page.getByText('整改报告已经提交成功！')).toBeVisible()
  await expect(top(page)).not.toHaveAttribute('data-route', /rectify-detail/)
  expect(removed).toHaveLength(1)
  expect(submitted).toHaveLength(2)
  const { rectifyRecordId, rectifyTableTopicList } = submitted[1].json
  expect(rectifyRecordId).toBe('1')
  expect(rectifyTableTopicList).toHaveLength(3)
  expect(rectifyTableTopicList[0]).toMatchObject({
    tableTopicId: 503,
    rectifiedRemarks: '砧板已更换',
    rectifiedImgs: expect.stringMatching(/^\/.*\/rectify\/滨江第一中学食堂\/.*\.jpeg$/),
    isRectify: true,
  })

  // The message still opens the page, but the answers can't be submitted a second time.
  await startWith(page, rectification(1))
  await expect(page.getByText('整改进度：3/3').first()).toBeVisible()
  await expect(page.getByRole('button', { name: '提交' })).toBeDisabled()
})

test('when the patrol was changed meanwhile, its new demands come before the submission', async ({
  app,
  page,
}) => {
  const submitted = app.watch(SUBMISSION)
  await app.open(rectification(1))
  await answerAll(page)
  // Set up once the record has loaded, so the page has the old demand while the reading before the
  // submission brings the new one. The other fields stay as the back end sent them.
  await page.route(/topic\/page\/1\/11.*size=9999/, async (route) => {
    const reply = await route.fetch()
    const body = await reply.json()
    body.data.records[0].remarks = '还须更换刀具'
    await route.fulfill({ json: body })
  })
  await page.getByRole('button', { name: '提交' }).click()
  await page.getByRole('button', { name: '确认' }).click()
  await dialog(page, '当前巡检记录已被修改').getByRole('button', { name: '确认' }).click()
  await expect(page.getByText('整改要求：还须更换刀具')).toBeVisible()
  await expect(page.getByText('整改内容：砧板已更换')).toBeVisible()
  expect(submitted).toHaveLength(0)

  // The changed demand is now the one on the page, so the same reply no longer differs and the
  // submission goes through.
  await page.getByRole('button', { name: '提交' }).click()
  await page.getByRole('button', { name: '确认' }).click()
  await expect(page.getByText('整改报告已经提交成功！')).toBeVisible()
})
