/*
 * Drives the acceptance of goods without a declaration: choosing a category and supplier, entering
 * materials, adding files and submitting, along with the pages that add materials or files to an
 * acceptance afterwards. The helpers below work the form, while the tests compare what it shows
 * with the bodies and queries it sends. Faked or held answers have to be set before the tap that
 * causes the call. Several tests go back and forth between suppliers, since the form keeps what
 * was entered for one while another is looked at.
 */
import type { Page } from '@playwright/test'
import { button, dialog, expect, expectPage, test, toast, top } from './app.ts'
import { pickPhotos } from './photos.ts'

const folder = '/pages/traceability/warehous-acceptance'
const DIRECT = `${folder}/direct-acceptance/index`
const DETAIL = `${folder}/warehous-acceptance-detailNo/index`
const GROUPS = `${folder}/type-supplier-list/index`
const FILES = `${folder}/upload-accept/index`
const ADD = `${folder}/warehous-acceptance-add/index`

/**
 * A name given as a string matches part of a label, so the start of a supplier's name is enough.
 * It has to fit a single radio, or the click fails.
 */
const choose = (page: Page, name: string) => top(page).getByRole('radio', { name }).click()
/**
 * Gives more than one card when two items share a material; such a test has to pick one with
 * first().
 */
const material = (page: Page, name: string) => top(page).locator('article.card', { hasText: name })

/** Fills the open dialog of a material. */
async function enter(page: Page, name: string, quantity: string, price: string) {
  // Expects the dialog to be open and doesn't wait for it to close. After a refused value it can
  // therefore be called again on the same dialog.
  const entry = page.getByRole('dialog', { name })
  await entry.getByPlaceholder('请输入验收数量').fill(quantity)
  await entry.getByPlaceholder('请输入单价').fill(price)
  await entry.getByRole('button', { name: '确定' }).click()
}
/**
 * Without a price the field is filled with an empty text, which the form accepts.
 */
async function accept(page: Page, name: string, quantity: string, price = '') {
  await material(page, name).getByRole('button', { name: '+ 验收' }).click()
  await enter(page, name, quantity, price)
}

async function pickTicket(page: Page, name: string) {
  // The wait begins before the click and is awaited after it; begun later, it could miss the
  // event.
  const chooser = page.waitForEvent('filechooser')
  await button(page, '选择文件').click()
  await (await chooser).setFiles([{ name, mimeType: 'application/pdf', buffer: Buffer.from('%PDF-1.4') }])
}

test('goods are accepted in three steps, more are added, and the acceptance is submitted', async ({
  app,
  page,
}) => {
  const sent = app.watch('/acceptance/detail/appSave/acceptanceDetail')
  const updates = app.watch('/acceptance/update')
  await app.open(`${DIRECT}?createTime=2026-12-30`)
  // Nothing is chosen yet. Each step names what is missing instead of moving on: first the
  // category, then the supplier, then the materials.
  await button(page, '下一步').click()
  await expect(toast(page)).toHaveText('请选择原料类别')
  await choose(page, '蔬菜类')
  await choose(page, '滨江绿源')
  // A second tap on the category opens the choice of its supplier again.
  await choose(page, '蔬菜类')
  await button(page, '下一步').click()
  await expect(toast(page)).toHaveText('请选择供货商')
  await choose(page, '滨江绿源')
  await button(page, '下一步').click()

  await button(page, '下一步').click()
  await expect(toast(page)).toHaveText('请添加原料')
  // Three decimals in the price are refused and the dialog stays open, which is why the next line
  // calls enter and not accept.
  await accept(page, '土豆', '0.5', '1.999')
  await expect(toast(page)).toHaveText('单价仅支持输入正数并且小数点后两位')
  await enter(page, '土豆', '0.5', '1.15')
  await accept(page, '番茄', '3')
  // 0.5 × 1.15 is 0.575, shown as 0.58. In binary the product lies just below 0.575, so a bare
  // toFixed(2) would give 0.57.
  await expect(material(page, '土豆')).toContainText('￥0.58')
  await expect(top(page).getByText('已选2项')).toBeVisible()
  // A tap on the name of a material already entered opens its dialog again. The new values replace
  // the old ones, so the count of chosen items stays at two.
  await material(page, '番茄').getByRole('button', { name: '番茄 A' }).click()
  await enter(page, '番茄', '3', '2')
  // 0.58 for the potatoes and 3 × 2 for the tomatoes.
  await expect(top(page).getByText('￥6.58')).toBeVisible()

  await button(page, '下一步').click()
  await pickPhotos(top(page).locator('.card', { hasText: '验收图片' }))
  // The comma in the name is there on purpose: the paths of the tickets are sent as one text
  // joined by commas, where it would cut this path in two.
  await pickTicket(page, '配送单,1.pdf')
  // The photo, the picked ticket and a test report that the form brought along by itself.
  await expect(top(page).getByText('上传成功')).toHaveCount(3)
  // Going back and forth between the steps loses nothing.
  for (const way of ['上一步', '上一步', '下一步']) await button(page, way).click()
  await expect(top(page).getByText('已选2项')).toBeVisible()
  await button(page, '下一步').click()
  await expect(top(page).getByText('上传成功')).toHaveCount(3)
  // Both taps reach the button, yet one acceptance may be stored; the length of sent is checked
  // below.
  await button(page, '提交').dblclick()
  await expectPage(page, DETAIL)
  await expect(top(page).getByRole('tab', { name: '已验收 2' })).toBeVisible()
  expect(sent).toHaveLength(1)
  // The goods and files are taken out so that the rest can be compared exactly. Any further field
  // in the body would then fail the test.
  const { acceptanceDetailList, acceptancePictures, requestTiticks, ...group } = sent[0].json
  expect(group).toEqual({ shopId: 1, rawType: 1, supplierId: 301 })
  // Objects may have more fields than are listed here, but the number of items and their order
  // must fit.
  expect(acceptanceDetailList).toMatchObject([
    { rawName: '土豆', number: '0.5', specs: '斤', price: '1.15', supplierId: 301 },
    { rawName: '番茄', number: '3', price: '2' },
  ])
  expect(acceptancePictures).toMatch(/^\/dishes_picture\/[^/]+\/\d{4}-\d\d-\d\d\/\d+-photo-1\.png$/)
  // A test report of the supplier, and the ticket without its comma.
  expect(requestTiticks).toMatch(/^\/demo\/[^,]+\.pdf,\/dishes_picture\/[^,]+-配送单1\.pdf$/)
  expect(updates[0].json).toEqual({ shopId: 1, id: expect.any(Number), createTime: '2026-12-30' })

  // What the supplier delivered before is there to be changed.
  await button(page, '新增验收').click()
  await choose(page, '蔬菜类')
  await choose(page, '滨江绿源')
  await button(page, '下一步').click()
  await expect(top(page).getByText('￥6.58')).toBeVisible()
  await expect(material(page, '土豆').getByRole('button', { name: '移除' })).toBeVisible()
  await button(page, '上一步').click()
  await choose(page, '粮油类')
  await choose(page, '稻香粮油')
  await button(page, '下一步').click()
  await accept(page, '小米', '2', '60')
  await button(page, '下一步').click()
  await button(page, '提交').click()
  await expectPage(page, DETAIL)
  await expect(top(page).getByRole('tab', { name: '已验收 3' })).toBeVisible()
  // The day went out with the first submission and isn't sent again, while the same id shows that
  // the new goods joined the same acceptance.
  expect(updates[1].json).toEqual({ shopId: 1, id: updates[0].json.id })
  // The pictures of the other supplier's goods aren't sent with these.
  expect(sent[1].json.acceptancePictures ?? '').toBe('')
  await button(page, '台账提交').click()
  // The id is a text here, unlike the number in the two updates before. The optional access covers
  // the time until the call is made.
  await expect.poll(() => updates[2]?.json).toMatchObject({ id: String(updates[0].json.id), status: 1 })
})

test('late suppliers, materials and tickets don’t mix with those of another category', async ({
  app,
  page,
}) => {
  await app.open(DIRECT)
  await choose(page, '蔬菜类')
  await choose(page, '滨江绿源')
  // Holds back the materials of the first supplier until another category has been chosen.
  const release = await app.hold('/acceptance/detail/selectRawBySupplier')
  await button(page, '下一步').click()
  await choose(page, '水产类')
  release()
  // The late answer must neither leave the button blocked nor carry the form on to the materials
  // of a supplier that is no longer chosen.
  await expect(button(page, '下一步')).toBeEnabled()
  await expect(top(page).getByText('供货商信息')).toBeVisible()
  await choose(page, '东海水产')

  await app.answer('/acceptance/detail/selectRawBySupplier', { code: 500, message: '原料服务维护中' })
  await button(page, '下一步').click()
  await expect(toast(page)).toHaveText('原料服务维护中')
  await page.unrouteAll()
  // Set after unrouteAll, which drops the routes on the page. The test reports of 草鱼 are now kept
  // waiting until the other supplier is chosen.
  const reports = await app.hold('/acceptance/detail/getTestingInfo')
  await button(page, '下一步').click()
  await accept(page, '草鱼', '2')
  await button(page, '下一步').click()
  await pickTicket(page, '草鱼配送单.pdf')
  await expect(top(page).getByText('上传成功')).toBeVisible()
  await button(page, '上一步').click()
  await button(page, '上一步').click()
  await choose(page, '粮油类')
  await choose(page, '稻香粮油')
  // The reports asked for with 草鱼 arrive while the form already stands at 稻香粮油.
  reports()
  await button(page, '下一步').click()
  await accept(page, '小米', '2')
  await button(page, '下一步').click()
  await expect(top(page).getByText('小米检测报告.pdf')).toBeVisible()
  // The picked ticket has 草鱼 in its name as well, so this one check covers both the ticket and the
  // late report.
  await expect(top(page).getByText('草鱼')).toHaveCount(0)
})

test('what was entered for a supplier outlasts a refused look at another one', async ({ app, page }) => {
  await app.open(DIRECT)
  await choose(page, '蔬菜类')
  await choose(page, '滨江绿源')
  await button(page, '下一步').click()
  await accept(page, '土豆', '2')
  await button(page, '上一步').click()
  await choose(page, '粮油类')
  await choose(page, '稻香粮油')
  // From here on a request for materials is refused, also after the way back to the first
  // supplier.
  await app.answer('/acceptance/detail/selectRawBySupplier', { code: 500, message: '原料服务维护中' })
  await button(page, '下一步').click()
  await expect(toast(page)).toHaveText('原料服务维护中')
  await choose(page, '蔬菜类')
  await choose(page, '滨江绿源')
  await button(page, '下一步').click()
  // With the refusal still in place, the chosen item can't come from a new answer; it must be what
  // the form had kept.
  await expect(top(page).getByText('已选1项')).toBeVisible()
})

test('a chosen day that got lost goes out before more goods are added', async ({ app, page }) => {
  const dated = app.watch('/acceptance/update')
  // The day in the address is one that still has to be stored with the acceptance.
  await app.open(`${DETAIL}?acceptanceId=6052&createTime=2026-12-30`)
  await button(page, '新增验收').click()
  await expectPage(page, DIRECT)
  await expect.poll(() => dated[0]?.json).toMatchObject({ shopId: 1, createTime: '2026-12-30' })
})

test('a chosen day that is refused doesn’t hold back the goods', async ({ app, page }) => {
  const sent = app.watch('/acceptance/update')
  // With no goods left waiting, the acceptance can be submitted.
  const record = { noAcceptance: 0, onAcceptance: 2, status: 0 }
  await app.answer('/acceptance/list', { code: 200, data: { records: [record] } })
  // The day and the submission go to the same address, so this refusal has to be lifted before the
  // second try.
  await app.answer('/acceptance/update', { code: 500, message: '该日期已结账' })
  await app.open(`${DETAIL}?acceptanceId=6052&createTime=2026-12-30`)
  await button(page, '台账提交').click()
  await expect(toast(page)).toHaveText('该日期已结账')
  await app.answer('/acceptance/update', { code: 200 })
  await dialog(page, '验收日期未能改为2026-12-30').getByRole('button', { name: '仍要提交' }).click()
  // Matches an address without 'warehous-acceptance-detail' in it, which rules out both kinds of
  // detail page.
  await expectPage(page, /^(?!.*warehous-acceptance-detail)/)
  // The first call carries the day and no status, the second is the submission. Had the refused
  // day been ignored, a submission would have followed it without the question.
  expect(sent.map(({ json }) => json.status)).toEqual([undefined, 1])
})

test('of two items with the same material, both stay', async ({ app, page }) => {
  const sent = app.watch('/acceptance/detail/appSave/acceptanceDetail')
  // Both records share the material and its supplier and differ in id and quantity. A form that
  // looked them up by material would merge them or change both.
  const item = { acceptanceId: 6052, rawMaterialId: 1001, rawName: '土豆', specs: '斤', supplierId: 301 }
  const records = [
    { ...item, id: 1, number: 2 },
    { ...item, id: 2, number: 3 },
  ]
  await app.answer('/acceptance/detail/list', { code: 200, data: { records } })
  await app.open(`${DIRECT}?acceptanceId=6052`)
  await choose(page, '蔬菜类')
  await choose(page, '滨江绿源')
  await button(page, '下一步').click()
  await expect(material(page, '土豆')).toHaveCount(2)
  await material(page, '土豆').first().getByRole('button', { name: '土豆 A' }).click()
  await enter(page, '土豆', '4', '')
  await button(page, '下一步').click()
  await button(page, '提交').click()
  // The list must have exactly these two items: the changed one, and the other still there under
  // its own id.
  await expect
    .poll(() => sent[0]?.json.acceptanceDetailList)
    .toMatchObject([{ id: 1, number: '4' }, { id: 2 }])
})

test('a refused acceptance keeps everything entered', async ({ app, page }) => {
  await app.answer('/acceptance/detail/appSave/acceptanceDetail', { code: 500, message: '该供货商已被删除' })
  await app.open(DIRECT)
  await choose(page, '蔬菜类')
  await choose(page, '滨江绿源')
  await button(page, '下一步').click()
  await accept(page, '土豆', '0.5')
  await button(page, '下一步').click()
  // Keeps the upload unfinished, so that the submission meets a file that has no path yet.
  const release = await app.hold('/common/picture/cos')
  await pickTicket(page, '配送单.pdf')
  await button(page, '提交').click()
  await expect(toast(page)).toHaveText('请等待上传完成')
  release()
  // The material's test report stands beside the picked file.
  await expect(top(page).getByText('上传成功')).toHaveCount(2)
  await button(page, '提交').click()
  await expect(toast(page)).toHaveText('该供货商已被删除')
  // An answer with code 200 but without data doesn't count as stored either; the form stays and
  // says so.
  await app.answer('/acceptance/detail/appSave/acceptanceDetail', { code: 200, data: null })
  await button(page, '提交').click()
  await expect(toast(page)).toHaveText('无法获取数据，请稍后再试')
  // After two failed submissions the file and the material are still there to be sent again.
  await expect(top(page).getByText('配送单.pdf')).toBeVisible()
  await button(page, '上一步').click()
  await expect(top(page).getByText('已选1项')).toBeVisible()
})

test('the files of a supplier’s goods are uploaded once for their category', async ({ app, page }) => {
  const sent = app.watch('/acceptance/detail/batchUpdate')
  await app.open(`${GROUPS}?acceptanceId=6051`)
  await expect(top(page).getByRole('tab', { name: '待上传 5' })).toBeVisible()
  await top(page).getByRole('button', { name: '水产类' }).click()
  await top(page).getByRole('button', { name: '东海水产批发部' }).click()
  await expectPage(page, FILES)
  await expect(top(page).getByText('票证说明：')).toHaveText('票证说明：配送单')
  // The supplier's own tickets are there already.
  await expect(top(page).getByText('检测报告.pdf')).toBeVisible()
  await pickPhotos(top(page).locator('.card', { hasText: '验收图片' }), 2)
  // Two new photos and the two files that were there before.
  await expect(top(page).getByText('上传成功')).toHaveCount(4)
  await top(page).getByRole('button', { name: '删除图片' }).first().click()
  await button(page, '保存').click()

  await expectPage(page, GROUPS)
  await expect(top(page).getByRole('tab', { name: '待上传 4' })).toBeVisible()
  // These ids are texts, as opposed to the numbers that the three steps send.
  expect(sent[0].json).toMatchObject({ acceptanceId: '6051', rawType: '3', supplierId: '304' })
  expect(sent[0].json.acceptanceDetailList).toHaveLength(1)
  await top(page).getByRole('tab', { name: '已上传 2' }).click()
  await top(page).getByRole('button', { name: '水产类' }).click()
  await top(page).getByRole('button', { name: '东海水产批发部' }).click()
  // This has to be ruled out first, because '2.png' in the next check would also match
  // 'photo-2.png'. The stored picture is listed under the shorter name, and the deleted first one
  // is gone.
  await expect(top(page).getByText('photo-2.png')).toHaveCount(0)
  await expect(top(page).getByText('2.png')).toBeVisible()
  await expect(top(page).getByText('1.png')).toHaveCount(0)
})

test('files that couldn’t be read can’t be replaced; read-only ones have no buttons', async ({
  app,
  page,
}) => {
  const address = `${FILES}?acceptanceId=6051&rawTypeId=1&supplierId=301`
  await app.answer('/acceptance/detail/list', { code: 500, message: '验收服务维护中' })
  await app.open(address)
  await expect(top(page).getByText('验收服务维护中')).toBeVisible()
  // Saving now would put an empty list in place of files that exist but couldn't be read.
  await expect(button(page, '保存')).toHaveCount(0)
  await page.unrouteAll()
  await button(page, '点击重试').click()
  await expect(button(page, '保存')).toBeVisible()

  await app.open(`${address}&isCompelete=1`)
  // The file is awaited before the buttons are counted; on a page that is still loading, a count
  // of zero would prove nothing.
  await expect(top(page).getByText('检测报告.pdf')).toBeVisible()
  await expect(button(page, '保存')).toHaveCount(0)
  await expect(button(page, '删除图片')).toHaveCount(0)
})

test('materials of the library are added in the order chosen, and then wait', async ({ app, page }) => {
  const sent = app.watch('/acceptance/detail/appRawIdSave/acceptanceDetail')
  await app.open(`${ADD}?acceptanceId=6052&rawType=2`)
  await expect(top(page).getByRole('heading', { name: '肉禽类' })).toBeVisible()
  await expect(button(page, '提交')).toBeDisabled()
  for (const name of ['三黄鸡', '猪里脊', '牛腩'])
    await material(page, name).getByRole('button', { name: '+ 验收' }).click()
  // Taken out again from the middle, leaving the first and the last of the three.
  await material(page, '猪里脊').getByRole('button', { name: '移除' }).click()
  await expect(top(page).getByRole('button', { name: '肉禽类 2/7' })).toBeVisible()
  await button(page, '提交').click()
  await expectPage(page, DETAIL)
  // The ids stand in the order of the taps, 三黄鸡 before 牛腩; sorted by number they would be the
  // other way round.
  expect(sent[0].query).toEqual({ shopId: '1', acceptanceId: '6052', rawIds: '1015,1013' })
  await expect(top(page).getByRole('tab', { name: '待验收 5' })).toBeVisible()
})
