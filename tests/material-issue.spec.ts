/*
 * Plays the issuing of goods from stock to a stall, from the day and the stall through amounts,
 * photos and signature to the submission, and reads the result back from the list and the detail
 * page. The helpers are the steps of a user; `signForTwo` chains them and stops short of the last
 * press. `app.watch` collects what was sent, `app.answer` and `app.loseReply` bring refusals and
 * lost replies, and each is called before the step it is meant for. Sums of money find an issue
 * again in the list, with garlic at 5.50 a pound.
 */
import type { Page } from '@playwright/test'
import { button, chooseDays, dayIn, dialog, expect, expectPage, rest, test, toast, top } from './app.ts'
import { pickPhotos } from './photos.ts'
import { sign } from './signature.ts'

const folder = '/pages/traceability/material-outbound'
const LIST = `${folder}/outbound-list/index`
const DETAIL = `${folder}/outbound-detail/index`
const FORM = `${folder}/outbound-add/index`
const IMPORT = `${folder}/outbound-import/index`
const ADD = '/picking/detail/pickingDetailAdd'
const SUBMIT = '/picking/pickingUpdate'
const EVIDENCE = '/picking/update/pickingMaterials'

/**
 * Counts backwards: `day()` is today, `day(6)` lies six days before it.
 */
const day = (ago = 0) => dayIn(-ago)
/**
 * Stalls, issues and declarations are all drawn as such cards, so what a record is depends on the
 * page that is open.
 */
const records = (page: Page) => top(page).locator('.record-card')
/**
 * A part of the name is enough, as `大米` for the rice, and the first match wins. A test with two
 * lines of one material has to look for the cards itself.
 */
const goods = (page: Page, name: string) => top(page).locator('.material-card', { hasText: name }).first()
const stallNamed = (page: Page, name: string) => records(page).filter({ hasText: name })

/** Enters how much the stall gets of a material. */
async function take(page: Page, name: string, amount: string) {
  // Nothing here waits for the answer to the last click. A caller that needs the stored line must
  // wait for the toast, the card or the count.
  await goods(page, name).locator('.text').click()
  await page.getByPlaceholder('请输入领用数量').fill(amount)
  await button(page, '确定').click()
}

async function signFor(page: Page) {
  await button(page, '点击进行签名').click()
  await sign(page)
  await button(page, '确认提交').click()
  // The button has this name once there is a signature, so the wait keeps the caller from
  // submitting too early. Where an older signature still stands, the first click above finds no
  // button and fails.
  await expect(button(page, '修改')).toBeVisible()
}

/** Issues two pounds of garlic to a stall, as far as the submission. */
async function signForTwo(page: Page) {
  await stallNamed(page, '大众餐档口').click()
  await take(page, '大蒜', '2')
  await expect(top(page).getByText('已选1项')).toBeVisible()
  await button(page, '提交').click()
  await signFor(page)
}

test('goods are issued to a stall against a signature, and the stock is less', async ({ app, page }) => {
  const added = app.watch(ADD)
  const submitted = app.watch(SUBMIT)
  const evidence = app.watch(EVIDENCE)
  await app.open(LIST)
  await button(page, '逐项出库').click()
  await chooseDays(page, day(1))
  await stallNamed(page, '大众餐档口').click()
  await button(page, '提交').click()
  await expect(toast(page)).toHaveText('请选择出库原料')

  await take(page, '东北五常长粒香大米', '1.5')
  // 1.5 at 168.50 makes 252.75. One pound of garlic at 5.50 brings the sum to 258.25, by which the
  // issue is found in the list later.
  await expect(goods(page, '东北五常长粒香大米')).toContainText('总价:￥252.75')
  await take(page, '大蒜', '1')
  await expect(top(page).getByRole('button', { name: /^全部 2\/\d+ ￥258.25$/ })).toBeVisible()
  expect(added[0].json).toMatchObject({ number: '1.5', price: 168.5, stallId: 1, pickingUser: '李建平' })
  // The first line goes out without a number of the issue, the second one with it: the issue comes
  // into being with its first line, and the submission must name the same number.
  expect(added[0].json).not.toHaveProperty('pickingId')
  const { pickingId } = added[1].json
  expect(pickingId).toBeTruthy()

  // The first press leads from the goods to the photos and the signature; the second is refused
  // there, as nobody has signed.
  await button(page, '提交').click()
  await button(page, '提交').click()
  await expect(toast(page)).toHaveText('领料人签字')
  await pickPhotos(top(page), 2)
  await expect(top(page).getByText('上传成功')).toHaveCount(2)
  // Uploaded photos aren't stored with the issue until it is signed. Then both go in one request,
  // their paths joined by a comma.
  expect(evidence).toHaveLength(0)
  await signFor(page)
  await expect.poll(() => evidence.length).toBe(1)
  expect(evidence[0].query.pickingPicture.split(',')).toHaveLength(2)
  await button(page, '提交').click()

  await expectPage(page, LIST)
  const done = records(page).filter({ hasText: '258.25' })
  await expect(done).toContainText('已出库')
  expect(submitted[0].json).toMatchObject({ id: pickingId, createTime: day(1), status: 1 })
  await done.click()
  await expect(goods(page, '大蒜')).toContainText('1斤')
  await expect(button(page, '编辑')).toHaveCount(0)
  await button(page, '查看出库材料').click()
  await expect(page.getByText('2.png')).toBeVisible()

  await app.open(`${FORM}?createTime=${day()}`)
  await stallNamed(page, '面点档口').click()
  // One pound is gone from 10.5, and another stall sees it too, as both draw on the same stock.
  await expect(goods(page, '大蒜')).toContainText('9.5(斤)')
})

test('a line that was stored, but not answered, is there', async ({ app, page }) => {
  await app.open(`${FORM}?createTime=${day()}`)
  await stallNamed(page, '大众餐档口').click()
  await take(page, '东北五常长粒香大米', '1.5')
  // The first line must be stored before a reply is lost, or the loss could hit the wrong request.
  await expect(goods(page, '东北五常长粒香大米')).toContainText('领用数量：1.5')
  await app.loseReply(ADD)
  await take(page, '大蒜', '1')
  await expect(goods(page, '大蒜')).toContainText('领用数量：1')
})

test('an issue left half-way is taken up again, for its day; another picker signs anew', async ({
  app,
  page,
}) => {
  const submitted = app.watch(SUBMIT)
  await app.open(`${FORM}?createTime=${day(1)}`)
  await stallNamed(page, '大众餐档口').click()
  await take(page, '大蒜', '2')
  await button(page, '提交').click()
  await pickPhotos(top(page))
  await expect(top(page).getByText('上传成功')).toBeVisible()
  await signFor(page)

  await app.open(LIST)
  await records(page).filter({ hasText: '11.00' }).click()
  await expectPage(page, DETAIL)
  await button(page, '编辑').click()
  await take(page, '大蒜', '3')
  // The garlic has a line already, so a new amount changes that line instead of adding one. The
  // count reaches two only with the rice.
  await expect(toast(page)).toHaveText('编辑成功')
  await take(page, '东北五常长粒香大米', '1')
  await expect(top(page).getByText('已选2项')).toBeVisible()
  await goods(page, '大米').getByRole('button', { name: '取消选择' }).click()
  await expect(top(page).getByText('已选1项')).toBeVisible()

  await button(page, '提交').click()
  // Two steps back: from the signature to the goods, and from there to the choice of the stall.
  await button(page, '上一步').click()
  await button(page, '上一步').click()
  await stallNamed(page, '面点档口').click()
  await button(page, '提交').click()
  await expect(top(page).getByText('郑海燕')).toBeVisible()
  // The photo outlasts the change of stall, the signature doesn't: `signFor` needs the button that
  // asks for a new one.
  await expect(top(page).locator('.photo-tile')).toHaveCount(1)
  await signFor(page)
  await button(page, '提交').click()
  await expectPage(page, DETAIL)
  // The issue keeps the day it was begun for, though it was finished through the list. Three
  // pounds at 5.50 give the 16.50 below.
  expect(submitted.at(-1)!.json).toMatchObject({ status: 1, createTime: day(1) })
  await expect(top(page).getByRole('heading', { name: '面点档口' })).toBeVisible()
  await expect(top(page).getByRole('button', { name: '全部 数量:1 ￥16.50' })).toBeVisible()
  await expect(button(page, '编辑')).toHaveCount(0)
})

test('a signature stands for what it was given for, also after another issue was signed', async ({
  app,
  page,
}) => {
  async function signForGarlic(amount: string) {
    await app.open(`${FORM}?createTime=${day()}`)
    await stallNamed(page, '大众餐档口').click()
    await take(page, '大蒜', amount)
    await button(page, '提交').click()
    await pickPhotos(top(page))
    await expect(top(page).getByText('上传成功')).toBeVisible()
    await signFor(page)
    await rest(page)
    await app.open(LIST)
  }
  await signForGarlic('1')
  await records(page).filter({ hasText: '5.50' }).click()
  await button(page, '编辑').click()
  await button(page, '提交').click()
  // Nothing has changed since the signature was given, so it still counts and is only offered for
  // replacement.
  await expect(button(page, '修改')).toBeVisible()

  await button(page, '上一步').click()
  await take(page, '大蒜', '5')
  await expect(toast(page)).toHaveText('编辑成功')
  // The reload clears what the page holds in memory, and a second issue is signed after it. The
  // first one, now five pounds or 27.50, must still be known as changed since its signature.
  await page.reload()
  await signForGarlic('2')
  await records(page).filter({ hasText: '27.50' }).click()
  await button(page, '编辑').click()
  await button(page, '提交').click()
  await expect(button(page, '点击进行签名')).toBeVisible()
})

test('an issue that a colleague has given to another stall meanwhile isn’t handed to the first one', async ({
  app,
  page,
}) => {
  const submitted = app.watch(SUBMIT)
  await app.open(`${FORM}?createTime=${day()}`)
  await signForTwo(page)

  const colleague = await app.colleague(LIST)
  await records(colleague).filter({ hasText: '11.00' }).click()
  await button(colleague, '编辑').click()
  await button(colleague, '上一步').click()
  await stallNamed(colleague, '面点档口').click()
  // Makes sure that the other stall has been chosen before the first user submits.
  await expect(top(colleague).getByText('已选1项')).toBeVisible()

  await button(page, '提交').click()
  await expect(toast(page)).toHaveText('出库档口刚被修改过，请核对后再提交')
  await expect(top(page).getByText('郑海燕')).toBeVisible()
  await expect(button(page, '点击进行签名')).toBeVisible()
  expect(submitted).toHaveLength(0)
})

test('whoever submits an issue that a colleague has submitted with other amounts reads so', async ({
  app,
  page,
}) => {
  const submitted = app.watch(SUBMIT)
  await app.open(LIST)
  await button(page, '逐项出库').click()
  await chooseDays(page, day())
  await signForTwo(page)

  const colleague = await app.colleague(LIST)
  await records(colleague).filter({ hasText: '11.00' }).click()
  await button(colleague, '编辑').click()
  await take(colleague, '大蒜', '3')
  await expect(goods(colleague, '大蒜')).toContainText('领用数量：3')
  await button(colleague, '提交').click()
  await signFor(colleague)
  await button(colleague, '提交').click()
  await expectPage(colleague, DETAIL)

  await button(page, '提交').click()
  await expect(toast(page)).toHaveText('该出库单已出库')
  await expectPage(page, LIST)
  await expect(records(page).filter({ hasText: '16.50' })).toContainText('已出库')
  // Only the first user's requests are collected: the colleague's submission went through, and
  // still there is none here. So the page must learn that the issue is closed before it sends its
  // own.
  expect(submitted).toHaveLength(0)
})

test('an issue is made from an accepted declaration', async ({ app, page }) => {
  const asked = app.watch('/customs/declaration/list')
  await app.open(LIST)
  await button(page, '报单出库').click()
  await expect(records(page).first()).toContainText('食堂')
  // Unasked, the page looks for the declarations of seven days, today included.
  expect(asked[0].query).toMatchObject({
    status: '1',
    createTimeStart: day(6),
    createTimeEnd: day(),
  })
  // In the list this button opens the declarations; on their page the button of the same name
  // makes the issue, and needs a choice first.
  await button(page, '报单出库').click()
  await expect(toast(page)).toHaveText('请选择报单')

  await page.getByRole('button', { name: '报单类型' }).click()
  await page.getByRole('radio', { name: '档口' }).click()
  await expect.poll(() => asked.at(-1)!.query.declarationType).toBe('0')
  await stallNamed(page, '面点档口').first().click()
  await button(page, '报单出库').click()
  await chooseDays(page, day())
  await expectPage(page, FORM)
  // The pattern leaves out zero, so at least one line must have come over from the declaration.
  await expect(top(page).getByText(/已选[1-9]\d*项/)).toBeVisible()
  await button(page, '提交').click()
  await signFor(page)
  await button(page, '提交').click()
  await expectPage(page, LIST)
  await expect(records(page).first()).toContainText('面点档口')
  await expect(records(page).first()).toContainText('已出库')
})

test('without stock for a declaration the issue begins empty; a refusal leaves it picked', async ({
  app,
  page,
}) => {
  const making = '/picking/detail/declarationPicking'
  await app.answer(making, { code: 500, message: '库存盘点中' })
  const anonymous = { id: 1, declarationDate: day(), declarationType: 1 }
  await app.answer('/customs/declaration/list', { code: 200, data: { records: [anonymous], pages: 1 } })
  await app.open(IMPORT)
  await expect(records(page).first()).toContainText('报单人：--')
  await records(page).first().click()
  await button(page, '报单出库').click()
  await chooseDays(page, day())
  await expect(toast(page)).toHaveText('库存盘点中')
  await expect(records(page).first()).toHaveAttribute('aria-pressed', 'true')
  await app.answer(making, { code: 200, data: null })
  // The record isn't clicked again, so this attempt works only if the choice has outlasted the
  // refusal.
  await button(page, '报单出库').click()
  await chooseDays(page, day())
  await expectPage(page, FORM)
  // An answer without data leads to a form that knows only its day. The `$` rules out a further
  // parameter such as `pickingId`.
  await expect(page).toHaveURL(new RegExp(`createTime=${day()}$`))
})

test('after a lost reply, the same declaration is issued again only if the user says so, another one unasked', async ({
  app,
  page,
}) => {
  const making = '/picking/detail/declarationPicking'
  const sent = app.watch(making)
  async function issue(place: number) {
    await records(page).nth(place).click()
    await button(page, '报单出库').click()
    await chooseDays(page, day())
  }
  await app.open(IMPORT)
  await app.loseReply(making)
  await issue(0)
  await expect(toast(page)).toHaveText('无法获取数据，请稍后再试')
  // Pressed directly, because `issue(0)` would click the record a second time.
  await button(page, '报单出库').click()
  await chooseDays(page, day())
  await dialog(page, '刚才的提交没有收到回复').getByRole('button', { name: '取消' }).click()
  // Cancelling the question must send nothing. The other declaration then goes through without a
  // question, which makes two requests.
  expect(sent).toHaveLength(1)
  await issue(1)
  await expectPage(page, FORM)
  expect(sent).toHaveLength(2)
})

test('only amounts that lie in stock are taken', async ({ app, page }) => {
  const added = app.watch(ADD)
  await app.open(`${FORM}?createTime=${day()}`)
  await stallNamed(page, '大众餐档口').click()
  await goods(page, '大蒜').locator('.text').click()
  const amount = page.getByPlaceholder('请输入领用数量')
  // 10.51 lies just above the stock of 10.5, which itself is accepted at the end: the limit is
  // inclusive.
  for (const [text, fault] of [
    ['', '请输入出库数量'],
    ['0', '出库数量只能输入正数'],
    ['10.51', '领用数量不能大于库存数量'],
    ['-1', '出库数量只能输入正数'],
  ]) {
    await amount.fill(text)
    await button(page, '确定').click()
    await expect(dialog(page, '新增出库原料').locator('.van-field__error-message')).toHaveText(fault)
  }
  await amount.fill('')
  // Typed key by key, as `fill` would set the whole text at once. The field ends up empty, not cut
  // to 1.23.
  await amount.pressSequentially('1.2345')
  await expect(toast(page)).toHaveText('仅支持输入小数点后两位')
  await expect(amount).toHaveValue('')
  expect(added).toHaveLength(0)
  await amount.fill('10.5')
  await button(page, '确定').click()
  await expect(top(page).getByText('已选1项')).toBeVisible()
})

test('goods that a declaration asked for twice have two lines, each changed by itself', async ({
  app,
  page,
}) => {
  const garlic = { rawName: '大蒜', specs: '斤', price: 5 }
  // Both lines draw on the same stock, given once as the number 7 and once as text, so the page
  // has to match them in either form. Only the ids 11 and 12 tell the lines apart, and changing or
  // deleting must name the right one.
  const lines = [
    { ...garlic, id: 11, inventoryId: 7, number: 10 },
    { ...garlic, id: 12, inventoryId: '7', number: '12' },
  ]
  await app.answer('/inventory/inventoryList', {
    code: 200,
    data: { records: [{ ...garlic, id: 7, number: '25' }] },
  })
  await app.answer('/picking/detail/pickingDetailList', { code: 200, data: { records: lines } })
  await app.answer('/picking/detail/pickingDetailUpdate', { code: 200 })
  await app.answer('/picking/detail/pickingDetailDelete', { code: 200 })
  const changed = app.watch('/picking/detail/pickingDetailUpdate')
  const deleted = app.watch('/picking/detail/pickingDetailDelete')
  await app.open(`${FORM}?pickingId=3047`)
  const cards = top(page).locator('.material-card')
  await expect(cards).toHaveText([/领用数量：10斤/, /领用数量：12斤/])

  await cards.last().locator('.text').click()
  const amount = page.getByPlaceholder('请输入领用数量')
  await expect(amount).toHaveValue('12')
  await amount.fill('13')
  await button(page, '确定').click()
  await expect(toast(page)).toHaveText('编辑成功')
  expect(changed[0].json).toMatchObject({ id: 12, number: '13' })
  await button(page, '取消选择').last().click()
  await expect.poll(() => deleted.map(({ query }) => query.pickingDetailIds)).toEqual(['12'])
})

test('a keyword finds what is on the phone at once, and asks again for what isn’t', async ({ app, page }) => {
  const asked = app.watch('/inventory/inventoryList')
  await app.open(`${FORM}?createTime=${day()}`)
  await stallNamed(page, '大众餐档口').click()
  const search = top(page).getByPlaceholder('请输入关键字')
  await search.fill('大蒜')
  // This would hold for an empty list too, hence the check for the garlic after it.
  await expect(top(page).locator('.material-card').filter({ hasNotText: '大蒜' })).toHaveCount(0)
  await expect(goods(page, '大蒜')).toBeVisible()
  // Still the first request alone: the keyword was applied to goods already read. A change of
  // category asks the back end and takes the keyword along.
  expect(asked).toHaveLength(1)
  await top(page).getByRole('button', { name: '蔬菜类' }).click()
  await expect.poll(() => asked.at(-1)!.query.keyword).toBe('大蒜')
  await search.fill('大米')
  await expect(top(page).getByText('暂无数据')).toBeVisible()
  await top(page).getByRole('button', { name: '全部' }).click()
  await expect(goods(page, '大米')).toBeVisible()
})

test('photos that arrived are stored though one failed; a refusal holds the submission', async ({
  app,
  page,
}) => {
  const submitted = app.watch(SUBMIT)
  const evidence = app.watch(EVIDENCE)
  await app.open(`${FORM}?createTime=${day()}`)
  await stallNamed(page, '大众餐档口').click()
  await take(page, '大蒜', '2')
  await button(page, '提交').click()
  await signFor(page)
  let uploads = 0
  // The second upload fails, the first takes its usual way. The evidence must then hold a single
  // path, so the pattern below allows no comma.
  await page.route('**/common/picture/cos', (route) =>
    ++uploads === 2 ? route.fulfill({ status: 500 }) : route.fallback(),
  )
  await pickPhotos(top(page), 2)
  await expect(toast(page)).toHaveText('上传失败')
  await expect.poll(() => evidence.length).toBe(1)
  expect(evidence[0].query.pickingPicture).toMatch(/^\/dishes_picture\/[^,]*photo-1\.png$/)

  await app.answer(EVIDENCE, { code: 500, message: '图片保存失败' })
  const left = { id: 1, rawName: '大蒜', number: '7.25', specs: '斤' }
  await app.answer('/inventory/inventoryList', { code: 200, data: { records: [left], total: 1 } })
  await button(page, '提交').click()
  // Even if the user chooses to go on, the evidence has to be stored before the submission is
  // sent, and its refusal stops what follows.
  await page.getByRole('button', { name: '仍要继续' }).click()
  await expect(toast(page)).toHaveText('图片保存失败')
  expect(submitted).toHaveLength(0)

  // After a refusal, the page before shows the quantity that is left now.
  await button(page, '上一步').click()
  await expect(goods(page, '大蒜')).toContainText('7.25(斤)')
})

test('an issue that couldn’t be read isn’t changed; one retry reads all of it', async ({ app, page }) => {
  // The short address covers the requests below it, so the page can't read the issue and must not
  // offer to edit it.
  await app.answer('/picking/', { code: 500, message: '出库服务维护中' })
  await app.open(`${DETAIL}?pickingId=3047`)
  await expect(top(page).getByText('出库服务维护中')).toBeVisible()
  await expect(button(page, '编辑')).toHaveCount(0)
  // Takes away the answers set above, so that a single press on retry has to bring the whole
  // issue.
  await page.unrouteAll()
  await button(page, '点击重试').click()
  await expect(top(page).getByRole('heading', { name: '大众餐档口' })).toBeVisible()
  await app.answer('/picking/detail/pickingDetailList', { code: 500, message: '出库明细维护中' })
  await button(page, '编辑').click()
  await expect(top(page).getByText('出库明细维护中')).toBeVisible()
  // The dash stands for a count that isn't known; a zero would claim that the issue has no goods.
  await expect(top(page).getByText('已选-项')).toBeVisible()
  await expect(button(page, '提交')).toBeDisabled()
})
