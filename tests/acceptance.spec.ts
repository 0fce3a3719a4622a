/*
 * Follows an acceptance from the list and the choice of a declaration through the forms of its
 * goods to its submission, and checks what happens when calls are refused, lost, late or made
 * twice. Tests watch the calls before opening a page, then compare what was sent with what the
 * page shows. A faked answer with a code and a message plays a refusal by the server, one with a
 * bare status a call that failed. Such answers stay in force until they are replaced or
 * page.unrouteAll drops them, so their order relative to the taps matters.
 */
import type { Page } from '@playwright/test'
import { button, chooseDays, dayIn, expect, expectPage, field, rest, test, toast, top } from './app.ts'
import { pickPhotos } from './photos.ts'

const folder = '/pages/traceability/warehous-acceptance'
const LIST = `${folder}/warehous-acceptance-list/index`
const DETAIL = `${folder}/warehous-acceptance-detail/index`
const DIRECT = `${folder}/warehous-acceptance-detailNo/index`
const records = '/acceptance/list'
const saved = '/acceptance/detail/update'

test('declared goods are accepted on a day, one of them with something wrong, and submitted', async ({
  app,
  page,
}) => {
  const dated = app.watch('/acceptance/update')
  const sent = app.watch(saved)
  await app.open(LIST)
  await button(page, '报单验收').click()
  await expect(button(page, '开始验收')).toBeDisabled()
  // The second one has few materials.
  await top(page).getByText('单号：').nth(1).click()
  await button(page, '开始验收').click()
  const yesterday = dayIn(-1)
  await chooseDays(page, yesterday)

  await expectPage(page, DETAIL)
  // The acceptance is created first and its day sent in a call of its own, which may come after
  // the page has changed; hence the poll and the optional access.
  await expect.poll(() => dated[0]?.json).toMatchObject({ shopId: 1, createTime: yesterday })
  const waiting = top(page).locator('article')
  // count() doesn't wait for anything, so the first article has to be there before they are
  // counted.
  const count = await waiting
    .first()
    .waitFor()
    .then(() => waiting.count())
  await expect(top(page).getByRole('tab', { name: `待验收 ${count}` })).toBeVisible()
  // Each saved item leaves the waiting list, so first() finds the next one in each round. With
  // three items the tab goes from 3 to 2, 1 and 0.
  for (let left = count; left; left--) {
    // As long as one item waits, the acceptance can't be submitted.
    await expect(button(page, '台账提交')).toBeDisabled()
    // The tap goes to the material's number, a capital letter followed by digits.
    await waiting
      .first()
      .getByText(/^[A-Z]\d+$/)
      .click()
    await field(page, '单价').fill('1.15')
    // The first item makes the detour to the page of its files. The price typed before must still
    // be there on the way back, though it wasn't saved yet.
    if (left === count) {
      await expect(top(page).getByText('未上传')).toHaveCount(2)
      await top(page).getByText('验收图片').click()
      await pickPhotos(top(page).locator('.card', { hasText: '验收图片' }))
      await expect(top(page).getByText('上传成功')).toHaveCount(1)
      await button(page, '保存').click()
      await expect(top(page).getByText('已上传')).toHaveCount(1)
      await expect(field(page, '单价')).toHaveValue('1.15')
    }
    // The last item gets a reason and a picture of what is wrong. With a single item both this
    // branch and the one above would run.
    if (left === 1) {
      await button(page, '新增异常验收').click()
      await top(page).getByPlaceholder('请输入异常原因').fill('外包装破损')
      await pickPhotos(top(page).locator('.card', { hasText: '异常验收' }))
      await expect(top(page).getByText('上传成功')).toHaveCount(1)
    }
    await button(page, '保存').click()
    // Waiting for the lower count keeps the next round from tapping the item that was just saved.
    await expect(top(page).getByRole('tab', { name: `待验收 ${left - 1}` })).toBeVisible()
  }
  expect(sent).toHaveLength(count)
  // Quantity and supplier weren't touched, so they must equal the old values that are sent along.
  expect(sent[0].json.number).toBe(sent[0].json.oldNumber)
  expect(sent[0].json.supplierId).toBe(sent[0].json.oldSupplierId)
  expect(sent.at(-1)!.json).toMatchObject({ exceptionalReason: '外包装破损', shopId: 1 })
  expect(sent.at(-1)!.json.exceptionalPicture).toMatch(/^\/.*\/acceptance\/.*\.jpeg$/)

  await top(page).getByRole('tab', { name: '已验收' }).click()
  // An exact match, since longer texts that contain the word would be counted otherwise.
  await expect(top(page).getByText('异常', { exact: true })).toHaveCount(1)
  await button(page, '台账提交').click()
  await expectPage(page, LIST)
  // The first update carried the day; the last one is the submission.
  expect(dated.at(-1)!.json).toMatchObject({ status: 1, roleCode: expect.any(String) })

  await app.open('/pages/traceability/abnormal-records/abnormal-list/index')
  await top(page).getByText('最近操作人').first().click()
  await expect(top(page).getByText('外包装破损', { exact: true })).toBeVisible()
})

test('the list begins with today from the home tab, and with those in progress from the risks', async ({
  app,
  page,
}) => {
  const asked = app.watch(records)
  await app.open(`${LIST}?isHome=1`)
  await expect(page.getByText(/^\d{4}年\d\d月\d\d日~/)).toBeVisible()
  await expect.poll(() => asked.length).toBeGreaterThan(0)
  const { createTimeStart, createTimeEnd } = asked[0].query
  expect(createTimeStart).toMatch(/^\d{4}-\d\d-\d\d$/)
  // From the home tab the range is a single day: it begins and ends on the same date.
  expect(createTimeEnd).toBe(createTimeStart)

  await app.open(`${LIST}?risk=1`)
  await expect(button(page, '进行中')).toBeVisible()
  // The exact comparison also shows that no dates are sent, so acceptances in progress are found
  // whatever their day.
  await expect.poll(() => asked.at(-1)!.query).toEqual({ shopId: '1', current: '1', size: '10', status: '0' })
  await button(page, '进行中').click()
  await page.getByRole('radio', { name: '全部' }).click()
  await expect(button(page, '验收状态')).toBeVisible()
  // Choosing 全部 leaves the status out of the query instead of sending it empty.
  await expect.poll(() => asked.at(-1)!.query).toEqual({ shopId: '1', current: '1', size: '10' })

  await button(page, '直接验收').click()
  // Reuses the day that the page itself asked for, which spares the test its own idea of today.
  await chooseDays(page, createTimeStart)
  await expectPage(page, `${folder}/direct-acceptance/index`)
  await expect(page).toHaveURL(new RegExp(`createTime=${createTimeStart}$`))
})

test('a chosen day whose call got lost goes out with the next step', async ({ app, page }) => {
  const dated = app.watch('/acceptance/update')
  await app.answer('/acceptance/update', { status: 500 })
  await app.open(`${folder}/warehous-acceptance-import/index`)
  await top(page).getByText('单号：').first().click()
  await button(page, '开始验收').click()
  const createTime = dayIn(-1)
  await chooseDays(page, createTime)
  await expectPage(page, DETAIL)
  // The failing call must have been made before the routes are dropped, or it might succeed and
  // leave nothing to repeat.
  await expect.poll(() => dated.length).toBe(1)
  await page.unrouteAll()
  await top(page)
    .locator('article')
    .first()
    .getByText(/^[A-Z]\d+$/)
    .click()
  await button(page, '保存').click()
  await expectPage(page, DETAIL)
  // Saving an item sends the day once more, for the same acceptance.
  await expect.poll(() => dated[1]?.json).toMatchObject({ id: dated[0].json.id, createTime })
})

test('a refused start keeps the choice; a refused date is told over the new acceptance', async ({
  app,
  page,
}) => {
  const asked = app.watch('/customs/declaration/list')
  await app.answer('/acceptance/detail/declaration/acceptance', { code: 500, message: '该报单已被删除' })
  // Set from the beginning, though it matters in the last try alone: the day is sent once there is
  // an acceptance to give it to.
  await app.answer('/acceptance/update', { code: 500, message: '验收日期已结账' })
  await app.open(`${folder}/warehous-acceptance-import/index`, 'lijianping')
  await top(page).getByText('单号：').first().click()
  expect(asked[0].query).toMatchObject({ status: '0', declarationType: '0' })
  // Doesn't pick a declaration itself. That it works three times in a row proves that a refusal
  // leaves the choice in place.
  const start = async () => {
    await button(page, '开始验收').click()
    await chooseDays(page, dayIn(-1))
  }
  await start()
  await expect(toast(page)).toHaveText('该报单已被删除')
  // A success without an id gives no acceptance to open, so it is treated like a failure.
  await app.answer('/acceptance/detail/declaration/acceptance', { code: 200, data: null })
  await start()
  await expect(toast(page)).toHaveText('无法获取数据，请稍后再试')
  await app.answer('/acceptance/detail/declaration/acceptance', { code: 200, data: 6051 })
  await start()
  await expectPage(page, DETAIL)
  // The refused day doesn't undo the start; its message appears over the page of the new
  // acceptance.
  await expect(toast(page)).toHaveText('验收日期已结账')
})

test('waiting goods of a direct acceptance can be deleted; an emptied category gives way to all', async ({
  app,
  page,
}) => {
  await app.open(`${LIST}?isHome=1`)
  await page.getByText('单号：').first().click()
  await expectPage(page, DIRECT)
  const cards = top(page).locator('article')
  await expect(top(page).getByRole('button', { name: '全部 3' })).toBeVisible()
  // This category has one item, so deleting it leaves nothing to show and the page has to return
  // to 全部, with two of the three goods.
  await top(page).getByRole('button', { name: '肉禽类 1' }).click()
  await expect(cards).toHaveCount(1)
  await button(page, '删除').click()
  await expect(top(page).getByRole('heading', { name: '全部' })).toBeVisible()
  await expect(cards).toHaveCount(2)
  await expect(top(page).getByRole('tab', { name: '待验收 2' })).toBeVisible()
  await top(page).getByRole('tab', { name: '已验收' }).click()
  // The card is awaited first, so that the missing button is checked on a filled list.
  await expect(cards).toHaveCount(1)
  await expect(button(page, '删除')).toHaveCount(0)
})

test('a day that is tapped twice starts one acceptance', async ({ app, page }) => {
  const started = app.watch('/acceptance/detail/declaration/acceptance')
  await app.open(`${folder}/warehous-acceptance-import/index`)
  await top(page).getByText('单号：').first().click()
  await button(page, '开始验收').click()
  // The last day that can be chosen; the ones that are disabled are passed over.
  const today = page.getByRole('dialog', { name: '新增入库验收' }).locator('.day:not(:disabled)').last()
  await today.dblclick()
  await expectPage(page, DETAIL)
  // The second tap comes before the page has changed and must not start another acceptance.
  expect(started).toHaveLength(1)
})

test('an acceptance under review is submitted by everyone but stall pickers', async ({ app, page }) => {
  await app.answer(records, {
    code: 200,
    data: { records: [{ id: 6050, status: '2', noAcceptance: 0, onAcceptance: 3 }] },
  })
  // The refusal keeps the acceptance unsubmitted and its page open, so that the same address can
  // be tried with another account.
  await app.answer('/acceptance/update', { code: 500, message: '该验收单正在审核' })
  const address = `${DETAIL}?acceptanceId=6050&noAcceptance=0&onAcceptance=3`
  await app.open(address)
  await expect(button(page, '材料上传')).toHaveCount(0)
  await button(page, '台账提交').click()
  await expect(toast(page)).toHaveText('该验收单正在审核')
  await expectPage(page, DETAIL)
  await app.open(address, 'lijianping')
  // Waits for the counts, because the button would also be missing while the page is loading.
  await expect(page.getByRole('tab', { name: '已验收 3' })).toBeVisible()
  await expect(button(page, '台账提交')).toHaveCount(0)
})

test('an acceptance whose submission got no answer is told to be accepted', async ({ app, page }) => {
  await app.open(LIST)
  await button(page, '验收状态').click()
  await page.getByRole('radio', { name: '待审核' }).click()
  await top(page).locator('.record-card', { hasText: '待审核' }).first().click()
  // The submission is carried out but its answer gets lost. The page must then find out how things
  // stand rather than offer to submit again.
  await app.loseReply('/acceptance/update')
  await button(page, '台账提交').click()
  await expect(toast(page)).toHaveText('该验收单已验收')
  await expect(button(page, '台账提交')).toHaveCount(0)
})

test('without its counts an acceptance offers another try, and its goods wait for it', async ({
  app,
  page,
}) => {
  await app.answer(records, { status: 500 })
  await app.open(`${DETAIL}?acceptanceId=6051`)
  // Unknown counts show as a dash, not as zero, which would look like an acceptance ready to be
  // submitted.
  await expect(page.getByRole('tab', { name: '待验收 -' })).toBeVisible()
  await page
    .locator('article')
    .first()
    .getByText(/^[A-Z]\d+$/)
    .click()
  // Without the counts, a tap on an item gives a message and doesn't open its form.
  await expect(toast(page)).toHaveText('无法获取数据，请稍后再试')
  await expectPage(page, DETAIL)
  await rest(page)
  await page.unrouteAll()
  await page.getByRole('button', { name: '点击重试' }).click()
  await expect(button(page, '材料上传')).toBeVisible()
})

test('a wrong quantity or price isn’t sent, and nothing typed is lost by a refusal', async ({
  app,
  page,
}) => {
  const sent = app.watch(saved)
  await app.answer(saved, { code: 500, message: '该验收单已提交，不能修改' })
  await app.open(`${LIST}?isHome=1`)
  await page.getByText('单号：').first().click()
  await top(page).getByText('三黄鸡').click()
  await expectPage(page, `${folder}/material-acceptance-detailNo/index`)
  const [number, price] = [field(page, '数量'), field(page, '单价')]

  await number.fill('1.234')
  await expect(toast(page)).toHaveText('仅支持输入小数点后两位')
  // More than two decimals empty the field while typing, whereas the wrong values below stay until
  // the save points them out.
  await expect(number).toHaveValue('')
  const wrong = top(page).getByText('数量只允许输入正数')
  for (const text of ['3个', '0']) {
    await number.fill(text)
    await button(page, '保存').click()
    await expect(wrong).toBeVisible()
    // A point behind the last figure says no more than the figure.
    await number.fill('3.')
    await expect(wrong).toBeHidden()
  }
  await price.fill('-1')
  await button(page, '保存').click()
  await expect(top(page).getByText('单格仅支持输入正数并且小数点后两位')).toBeVisible()
  await price.fill('12.5')
  // 3 × 12.5, with the quantity still standing as '3.' from the loop above.
  await expect(field(page, '金额')).toHaveValue('37.50')
  await top(page).getByText('验收图片').click()
  // Files can't be added before a supplier is chosen.
  await expect(toast(page)).toHaveText('请选择供货商')
  expect(sent).toHaveLength(0)

  await price.fill('2.5')
  await button(page, '保存').click()
  await expect(toast(page)).toHaveText('该验收单已提交，不能修改')
  // '3.' is sent as '3', and 3 × 2.5 goes along as a text with two decimals.
  expect(sent[0].json).toMatchObject({ number: '3', price: '2.5', totalMoney: '7.50' })
  await expect(number).toHaveValue('3')
})

test('an item is saved only once it could be read, with the files that were uploaded meanwhile', async ({
  app,
  page,
}) => {
  const sent = app.watch(saved)
  // The list was read before the files were uploaded.
  const before = { id: 605100, acceptanceId: 6051, rawName: '五花肉', rawNo: '0011', number: 2, status: 1 }
  await app.answer('/acceptance/detail/list', { code: 200, data: { records: [before], total: 1 } })
  // The item from the list has no files in it. Saved as it stands, it could wipe out those
  // uploaded since, so the form waits until the item itself has been read.
  await app.answer('/acceptance/detail/getById', { status: 500 })
  await app.open(`${DETAIL}?acceptanceId=6051`)
  await page.getByText('五花肉').click()
  await expect(button(page, '点击重试')).toBeVisible()
  await expect(button(page, '保存')).toBeDisabled()
  await page.unrouteAll()
  await button(page, '点击重试').click()
  await expect(top(page).getByText('已上传')).toHaveCount(2)
  await button(page, '保存').click()
  await expectPage(page, DETAIL)
  // The list had no picture, so this one must come from the second reading.
  expect(sent[0].json.acceptancePicture).toBeTruthy()
})

// The two forms are pages of their own and have to keep the same rules.
for (const kind of ['material-acceptance-detail', 'material-acceptance-detailNo'])
  test(`an item whose files alone can be read keeps all the rest, and they are kept: ${kind}`, async ({
    app,
    page,
  }) => {
    const sent = app.watch(saved)
    const item = { id: 605100, acceptanceId: 6051, rawType: 2, number: 2, price: '15.5', supplierId: 301 }
    const entered = { ...item, updateTime: '2027-01-01 08:00:00', exceptionalReason: '外包装破损' }
    const files = { acceptancePicture: '/a.jpeg', certificateTicket: '/b.jpeg' }
    // Runs before the page's own scripts, so the form finds the stored item as soon as it starts.
    await page.addInitScript(
      (json) => localStorage.setItem('material-acceptance', json),
      JSON.stringify(entered),
    )
    // The answer has every field of the item as null, with the two files as the exception. A plain
    // merge would overwrite the quantity, price, supplier and reason with null. This local name
    // hides the imported rest.
    const rest = Object.fromEntries(Object.keys(entered).map((name) => [name, null]))
    await app.answer('/acceptance/detail/getById', { code: 200, data: { ...rest, ...files } })
    // No list of suppliers tells of any file.
    const suppliers = [301, 302].map((supplierId) => ({ supplierId, supplierName: `供货商${supplierId}` }))
    await app.answer('/acceptance/detail/no/type/supplier/list', { code: 200, data: suppliers })
    await app.answer('/shop/supplier/raw/supplier', { code: 200, data: suppliers })
    // The failed save keeps the form open for the change of supplier that follows.
    await app.answer(saved, { code: 500 })
    await app.open(`${folder}/${kind}/index`)
    await expect(top(page).getByText('已上传')).toHaveCount(2)
    await button(page, '保存').click()
    await expect
      .poll(() => sent[0]?.json)
      .toMatchObject({
        ...files,
        number: '2',
        price: '15.5',
        supplierId: 301,
        exceptionalReason: '外包装破损',
      })

    await field(page, '供货商名称').click()
    await page.getByRole('radio', { name: '供货商302' }).click()
    // The files belong to the supplier chosen before and must not pass to the new one.
    await expect(top(page).getByText('未上传')).toHaveCount(2)
  })

test('an item that can’t be read anew is accepted as the list has it', async ({ app, page }) => {
  const sent = app.watch(saved)
  // Reading the item stays refused for the whole test, so the name and quantity that are saved
  // come from the list.
  await app.answer('/acceptance/detail/getById', { code: 500, message: '验收服务维护中' })
  await app.open(`${DETAIL}?acceptanceId=6051`)
  await page.getByText('基围虾').click()
  await field(page, '单价').fill('12.5')
  await button(page, '保存').click()
  await expectPage(page, DETAIL)
  expect(sent[0].json).toMatchObject({ rawName: '基围虾', number: sent[0].json.oldNumber, price: '12.5' })
})

test('an item that was stored after its form was left no longer waits', async ({ app, page }) => {
  await app.open(`${DETAIL}?acceptanceId=6051`)
  await page.getByText('基围虾').click()
  const release = await app.hold(saved)
  // The wait for the request starts together with the tap, so it can't be missed, and going back
  // happens once the save is under way.
  await Promise.all([page.waitForRequest(`**${saved}`), button(page, '保存').click()])
  await page.goBack()
  // While the answer is held, the item still counts as waiting; after the release the list has to
  // follow without being opened again.
  await expect(top(page).getByRole('tab', { name: '待验收 6' })).toBeVisible()
  release()
  await expect(top(page).getByRole('tab', { name: '待验收 5' })).toBeVisible()
  await expect(top(page).getByText('基围虾')).toHaveCount(0)
})

test('an acceptance that was submitted after its page was left stands as accepted', async ({ app, page }) => {
  await app.open(LIST)
  const waiting = top(page).locator('.record-card', { hasText: '待审核' }).first()
  // The number is read from the card now, because the locator above looks for 待审核 and would find
  // another card, or none, once the state has changed.
  const [number] = (await waiting.innerText()).match(/YS\d+/)!
  await waiting.click()
  const release = await app.hold('/acceptance/update')
  await Promise.all([page.waitForRequest('**/acceptance/update'), button(page, '台账提交').click()])
  await page.goBack()
  const card = top(page).locator('.record-card', { hasText: number })
  await expect(card).toContainText('待审核')
  release()
  await expect(card).toContainText('已验收')
})

test('an item that is submitted is only shown, with its files to open', async ({ app, page }) => {
  await app.open(`${DETAIL}?acceptanceId=6050&noAcceptance=0&onAcceptance=3`)
  await page.getByText('鲈鱼').click()
  await expectPage(page, `${folder}/material-acceptance-look/index`)
  await expect(top(page).getByText('168.00元')).toBeVisible()
  await expect(top(page).getByRole('textbox')).toHaveCount(0)
  await top(page).getByText('索证索票').click()
  // The flag at the end of the address is what makes the page of files read-only.
  await expect(page).toHaveURL(
    /upload-accept\/index\?rawTypeId=\d+&supplierId=\d+&acceptanceId=6050&isCompelete=1$/,
  )
  // Opened by its address and not from an item, the page says that there is nothing to show.
  await app.open(`${folder}/material-acceptance-look/index`)
  await expect(top(page).getByText('暂无数据')).toBeVisible()
})

test('accepted goods that cost nothing are shown with their price', async ({ app, page }) => {
  // A price of 0 is falsy in JavaScript, so a careless check would treat it as missing.
  const item = { id: 1, acceptanceId: 6050, rawName: '八角', number: 3, specs: '两', price: 0, status: 1 }
  await page.addInitScript((json) => localStorage.setItem('material-acceptance', json), JSON.stringify(item))
  await app.open(`${folder}/material-acceptance-look/index`)
  // The exact match keeps a text such as '10元' from passing.
  await expect(top(page).getByText('0元', { exact: true })).toBeVisible()
})

test('a declaration that a colleague is accepting is no longer offered', async ({ app, page }) => {
  const address = `${folder}/warehous-acceptance-import/index`
  await app.open(address)
  const number = await top(page).getByText('单号：').first().innerText()
  // Takes the page as a parameter, so that both people go through the same steps.
  const start = async (phone: Page) => {
    await top(phone).getByText(number).click()
    await button(phone, '开始验收').click()
    await chooseDays(phone, dayIn(0))
  }
  // The first page was loaded before the colleague starts and isn't refreshed, so it still offers
  // the declaration.
  const colleague = await app.colleague(address, 'zhoumin')
  await start(colleague)
  await expectPage(colleague, DETAIL)
  await start(page)
  await expect(toast(page)).toHaveText('该报单不在待验收状态，请刷新后重试')
  // The refusal also takes the declaration off the list and clears the choice, which leaves the
  // button disabled.
  await expect(top(page).getByText(number)).toHaveCount(0)
  await expect(button(page, '开始验收')).toBeDisabled()
})
