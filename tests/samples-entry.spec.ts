import type { Page } from '@playwright/test'
import { button, chooseDays, dialog, expect, expectPage, field, rest, test, toast, top } from './app.ts'
import { pickPhotos } from './photos.ts'

const MEALS = '/pages/shop/sample/meal/index'
const DETAIL = '/pages/shop/sample/detail/index'
const SEND = '/liuyang/record/add/liuyang/record'
/** The browser's day so many days ago. */
const daysAgo = (days: number) =>
  new Date(Date.now() + (8 - days * 24) * 3_600_000).toISOString().slice(0, 10)

const tap = (page: Page, name: string | RegExp) => top(page).getByRole('button', { name }).click()
/** What the stand-in printer has printed, a program each. */
const labels = (page: Page) => page.evaluate(() => window.printedLabels ?? [])

/**
 * Expects the list of devices to be open, and returns to the page from which it was opened.
 */
async function connectPrinter(page: Page) {
  await tap(page, /模拟打印机/)
  await expect(toast(page)).toHaveText('连接成功')
  await page.goBack()
}

/** From the meals to the last step, with one dish of one stall. */
async function pickDish(page: Page, name = '红烧肉') {
  await tap(page, '午餐')
  await tap(page, name)
  await tap(page, '下一步')
  // Whoever leaves before the store's weight is there sends nothing.
  await expect(field(page, '留样克重')).toHaveValue('125')
}

/** To the last step with the dishes that are picked already: their number is there before they are. */
async function goOn(page: Page) {
  await expect(button(page, '全选')).toBeVisible()
  await tap(page, '下一步')
}

test('a sample goes from its meal to printed labels and stands in the records', async ({ app, page }) => {
  const sent = app.watch(SEND)
  await app.open(MEALS)
  await tap(page, '蓝牙未连接')
  // A device that is no printer is refused with a dialog, which has to be closed before the
  // printer can be chosen.
  await tap(page, /模拟耳机/)
  await dialog(page, '连接失败').getByRole('button', { name: '确定' }).click()
  await connectPrinter(page)
  await expect(button(page, '蓝牙已连接')).toBeVisible()

  await tap(page, '午餐')
  await tap(page, '红烧肉')
  await tap(page, /面点档口/)
  await tap(page, '添加菜品')
  const form = page.getByRole('dialog', { name: '新增菜品' })
  await form.getByPlaceholder('请输入菜品名称').fill('红糖糍粑')
  await form.getByRole('button', { name: '确定' }).click()
  await tap(page, '红糖糍粑')

  await tap(page, '菜品导入')
  await tap(page, '留样日期')
  // The same day is chosen as start and end, so the range is a single day.
  await chooseDays(page, daysAgo(3), daysAgo(3))
  await tap(page, '展开详情')
  await expect(top(page).getByText(/大盘鸡/)).toBeVisible()
  await tap(page, '立即导入')
  // The import adds to the dishes picked by hand instead of replacing them: 红烧肉 is still the first
  // dish when the sample is sent.
  await expect(top(page).getByText('已选菜品，包含4个档口')).toBeVisible()
  await goOn(page)

  const weight = top(page).getByRole('textbox', { name: '留样克重' })
  await expect(weight).toHaveValue('125')
  // Just below the store's minimum of 125, which is itself accepted in other tests. This refused
  // try sends nothing, as the single request counted below confirms.
  await weight.fill('124.9')
  await tap(page, '提交留样')
  await expect(toast(page)).toHaveText('菜品克重不得小于125g')
  await weight.fill('150')
  await pickPhotos(top(page), 2)
  // Eight photos are the limit, so two leave six.
  await expect(top(page).getByText('还可以上传6张')).toBeVisible()
  await top(page).getByRole('button', { name: '留样制作人' }).first().click()
  await page.getByRole('radio', { name: '冯永康' }).click()
  await button(page, '提交留样').dblclick()

  await expect(page.getByText(/留样，留样标签正在打印/)).toBeVisible()
  expect(sent).toHaveLength(1)
  // The dishes travel as JSON text inside the JSON body and need a second parse. The photos are
  // one text joined by commas.
  const dishes: { foodName: string; makeUserId: string }[] = JSON.parse(sent[0].json.itemArray)
  expect(dishes[0]).toMatchObject({ foodName: '红烧肉', makeUserId: '510' })
  expect(sent[0].json.picture.split(',')).toHaveLength(2)

  await page.getByRole('button', { name: '查看详情' }).click()
  await expect(top(page).getByText('已留样')).toBeVisible()
  // Printing goes on after the page was left.
  await expect.poll(async () => (await labels(page)).length).toBeGreaterThan(1)
  const [first] = await labels(page)
  // With the quotes the text must be a complete string of the printer's program, not a part of a
  // longer one. 150g is the weight entered by hand, not the default.
  for (const text of ['午餐', '大众餐档口', '红烧肉', '150g', '陈慧']) expect(first).toContain(`"${text}"`)
  // All pages before it are closed: the way back leads home.
  await page.goBack()
  await expectPage(page, '/pages/tabbar/first/index')

  await app.open('/pages/food-safety/sample-record/record/index')
  // Converting to numbers drops leading zeros, as the page shows them: "2027-03-05" becomes 3月5日.
  const [, month, day] = daysAgo(0).split('-').map(Number)
  await expect(top(page).getByText(`${month}月${day}日·午餐`)).toBeVisible()
})

test('who sends a sample reads that its labels are printed once they are', async ({ app, page }) => {
  await app.open(MEALS)
  await tap(page, '蓝牙未连接')
  await connectPrinter(page)
  await pickDish(page)
  await tap(page, '提交留样')
  await expect(page.getByText(/留样，留样标签打印成功/)).toBeVisible()
  expect(await labels(page)).toHaveLength(1)
})

test('a sample that is sent at once has the store’s weight', async ({ app, page }) => {
  const sent = app.watch(SEND)
  await app.open(MEALS)
  await tap(page, '午餐')
  await tap(page, '红烧肉')
  // Holding the store's profile keeps its weight away while the sample is submitted. Submitting
  // has to wait for it, or the request would go out without the 125.
  const release = await app.hold('/business/shop/shop/message/')
  await tap(page, '下一步')
  await tap(page, '提交留样')
  release()
  await expect(page.getByText('留样成功')).toBeVisible()
  expect(sent[0].json).toMatchObject({ itemWeight: '125' })
})

test('a dish that was added, but not answered, isn’t added again', async ({ app, page }) => {
  const sent = app.watch('/shop/food/library/xcx/save')
  await app.open(MEALS)
  await tap(page, '午餐')
  await tap(page, '添加菜品')
  const form = page.getByRole('dialog', { name: '新增菜品' })
  await form.getByPlaceholder('请输入菜品名称').fill('红糖糍粑')
  // The dish is saved, but the form doesn't hear of it. It has to recognise the dish in the list,
  // so that there is one button and one request.
  await app.loseReply('/shop/food/library/xcx/save')
  await form.getByRole('button', { name: '确定' }).click()
  await expect(form).toBeHidden()
  await expect(button(page, '红糖糍粑')).toHaveCount(1)
  expect(sent).toHaveLength(1)
})

test('after a refused dish, those of the menu stay though they can’t be read anew', async ({ app, page }) => {
  await app.open(MEALS)
  await tap(page, '午餐')
  await tap(page, '添加菜品')
  const form = page.getByRole('dialog', { name: '新增菜品' })
  await form.getByPlaceholder('请输入菜品名称').fill('米饭')
  await app.answer('/shop/food/library/xcx/save', { code: 500, message: '菜品已存在' })
  await app.answer('/shop/stall/active', { code: 500, message: '档口服务维护中' })
  // Started after the menu was loaded, so it counts just the rereading that follows the refusal.
  // Waiting for that request matters: before it, the menu would be there in any case.
  const asked = app.watch('/shop/stall/active')
  await form.getByRole('button', { name: '确定' }).click()
  await expect(toast(page)).toHaveText('菜品已存在')
  await expect.poll(() => asked.length).toBe(1)
  await form.getByRole('button', { name: '关闭' }).click()
  await expect(button(page, '全选')).toBeVisible()
  await expect(button(page, '点击重试')).toHaveCount(0)
})

test('labels are printed again, once a printer is connected', async ({ app, page }) => {
  // The time has no seconds here; the label is expected to show it completed as 11:20:00.
  const sample = { createTime: `${daysAgo(1)} 11:20`, mealType: 2, shopName: '滨江第一中学食堂' }
  await app.open(`${DETAIL}?query=${encodeURIComponent(JSON.stringify(sample))}`)
  await tap(page, '标签打印')
  await dialog(page, '连接提醒').getByRole('button', { name: '取消' }).click()
  await tap(page, /面点档口/)
  await tap(page, '全选')
  await tap(page, '确定打印')
  await dialog(page, '连接提醒').getByRole('button', { name: '去连接' }).click()
  await connectPrinter(page)
  // The choice was made before the printer was connected and must survive the way there and back.
  await expect(top(page).locator('.bottom-bar strong')).toHaveText('3')
  await button(page, '确定打印').dblclick()
  // The choice of 3 gives two programs, and the second click of the double click adds none.
  await expect.poll(() => labels(page)).toHaveLength(2)
  expect((await labels(page))[0]).toContain(`"${daysAgo(1)} 11:20:00"`)

  // The next visit begins without a choice.
  await page.goBack()
  await tap(page, '标签打印')
  await expect(top(page).locator('.bottom-bar strong')).toHaveText('0')
})

test('a due sample, opened by its address, is destroyed; a refusal leaves it', async ({ app, page }) => {
  // Breakfast's samples are due two days later, at ten to seven.
  const days = Date.now() < Date.parse(`${daysAgo(0)}T06:50:00+08:00`) ? 3 : 2
  // At 06:30 a sample made two days ago at 06:50 would be due only in twenty minutes, so one of
  // three days ago is taken. From 06:50 on, two days are enough.
  const sample = { createTime: `${daysAgo(days)} 06:50:00`, mealType: 1, recordStatus: 2 }
  await app.open(`${DETAIL}?query=${encodeURIComponent(JSON.stringify(sample))}`)
  await app.answer('/liuyang/record/pin/sample', { code: 500, message: '网络繁忙' })
  await tap(page, '确认销样')
  await expect(toast(page)).toHaveText('网络繁忙')
  await expect(top(page).getByText('待销样')).toBeVisible()
  await page.unrouteAll()
  // Watched only after the refused try, so the one request expected is that of the double click.
  const sent = app.watch('/liuyang/record/pin/sample')
  await button(page, '确认销样').dblclick()
  await expect(top(page).getByText('已销样')).toBeVisible()
  await expect(button(page, '确认销样')).toHaveCount(0)
  expect(sent).toHaveLength(1)
})

test('a refused list of dishes empties no sample; after a refused one, everything is still there', async ({
  app,
  page,
}) => {
  await app.open(MEALS)
  await pickDish(page)
  await app.answer(SEND, { code: 500, message: '留样服务维护中' })
  await tap(page, '提交留样')
  await expect(toast(page)).toHaveText('留样服务维护中')

  await app.answer('/shop/food/library/list/by/shopId', { code: 500, message: '菜品服务维护中' })
  await tap(page, '返回修改')
  await expect(top(page).getByText('菜品服务维护中')).toBeVisible()
  // While the dishes can't be read, the next step must lead nowhere: going on without a list could
  // drop the picked dish.
  await tap(page, '下一步')
  await expectPage(page, '/pages/shop/sample/food/index')
  // Lifts both refusals, that of the dishes and that of sending. The retry then has to bring the
  // earlier choice back.
  await page.unrouteAll()
  await tap(page, '点击重试')
  await expect(top(page).getByText('已选菜品，包含1个档口')).toBeVisible()
})

test('without a printer the user reads so; the way back from a sent sample leads to the meals', async ({
  app,
  page,
}) => {
  await app.open(MEALS)
  await pickDish(page)
  await tap(page, '提交留样')
  await expect(page.getByText(/留样标签打印失败\(打印机未连接/)).toBeVisible()
  await page.goBack()
  await expectPage(page, MEALS)
  await expect(button(page, '继续上次留样')).toHaveCount(0)
  await expect(button(page, '午餐')).toBeVisible()
})

test('a sample that was stored, but not answered, isn’t stored again', async ({ app, page }) => {
  const sent = app.watch(SEND)
  await app.open(MEALS)
  await pickDish(page)
  await app.loseReply(SEND)
  await tap(page, '提交留样')
  await expect(toast(page)).toHaveText('无法获取数据，请稍后再试')
  // The second try finds the sample already stored and reports success without sending it again.
  await tap(page, '提交留样')
  await expect(page.getByText('留样成功')).toBeVisible()
  expect(sent).toHaveLength(1)
})

test('a sample that was stored, but not answered, is known also after a change and a restart: only new dishes go out', async ({
  app,
  page,
}) => {
  const sent = app.watch(SEND)
  await app.open(MEALS)
  await pickDish(page)
  await app.loseReply(SEND)
  await tap(page, '提交留样')
  await expect(toast(page)).toHaveText('无法获取数据，请稍后再试')
  // After the reload nothing is left in memory, so what is known of the unanswered try must come
  // from storage or from the back end.
  await page.reload()
  await top(page).getByRole('textbox', { name: '留样克重' }).fill('150')
  await tap(page, '提交留样')
  // The changed weight doesn't match what was stored, so the user is told of the earlier
  // submission. Confirming ends the entry, and the 150 is not sent.
  await dialog(page, '刚才的提交已经保存').getByRole('button', { name: '确定' }).click()
  await expect(page.getByText('留样成功')).toBeVisible()
  expect(sent).toHaveLength(1)

  await app.open(MEALS)
  await pickDish(page, '番茄炒蛋')
  await app.loseReply(SEND)
  await tap(page, '提交留样')
  await expect(toast(page)).toHaveText('无法获取数据，请稍后再试')
  await tap(page, '返回修改')
  // A dish is added to a sample whose first dish is already stored. The third request may
  // therefore carry 宫保鸡丁 alone, as a repeated 番茄炒蛋 would be recorded twice.
  await tap(page, '宫保鸡丁')
  await tap(page, '下一步')
  await tap(page, '提交留样')
  await expect(page.getByText('留样成功').last()).toBeVisible()
  const dishes = sent.map(({ json }) => JSON.parse(json.itemArray) as { foodName: string }[])
  expect(dishes.map((all) => all.map(({ foodName }) => foodName))).toEqual([
    ['红烧肉'],
    ['番茄炒蛋'],
    ['宫保鸡丁'],
  ])
})

test('a sample that got lost is sent by the next try, also when nobody can tell whether it was stored', async ({
  app,
  page,
}) => {
  const sent = app.watch(SEND)
  await app.open(MEALS)
  await pickDish(page)
  await app.answer(SEND, { status: 502 })
  // The lookup that could tell whether the sample was stored fails as well, and keeps failing
  // during the second try. In that doubt the sample is sent again, hence two requests.
  await app.answer('/liuyang/record/liuyang/info/item/info', { status: 502 })
  await tap(page, '提交留样')
  await expect(toast(page)).toHaveText('无法获取数据，请稍后再试')
  await app.answer(SEND, { code: 200, data: null })
  await tap(page, '提交留样')
  await expect(page.getByText('留样成功')).toBeVisible()
  expect(sent).toHaveLength(2)
})

test('a sample on its way can’t be changed or sent again; whoever has gone back learns that it was stored', async ({
  app,
  page,
}) => {
  const sent = app.watch(SEND)
  await app.open(MEALS)
  await pickDish(page)
  const release = await app.hold(SEND)
  await tap(page, '提交留样')
  await page.goBack()
  await expect(top(page).getByText('已选菜品，包含1个档口')).toBeVisible()
  // While the request is under way, neither clearing nor going on may touch the sample, because
  // its outcome isn't known yet.
  await tap(page, '清空')
  await expect(toast(page)).toHaveText('留样正在提交，请稍候')
  await tap(page, '下一步')
  await expectPage(page, '/pages/shop/sample/food/index')
  await expect(top(page).getByText('已选菜品，包含1个档口')).toBeVisible()
  release()
  await expect(toast(page)).toHaveText('留样成功')
  // Once it is stored there is nothing left to go on with, so the same button now leads to the
  // meals.
  await tap(page, '下一步')
  await expectPage(page, MEALS)
  expect(sent).toHaveLength(1)
})

test('another meal waits for the sample that is being sent; if that fails, it is still there', async ({
  app,
  page,
}) => {
  await app.open(MEALS)
  await pickDish(page)
  await app.answer(SEND, { code: 500, message: '留样服务维护中' })
  // The refusal is prepared first and then held back, so that sending stays under way until the
  // release and fails only then.
  const release = await app.hold(SEND)
  await tap(page, '提交留样')
  await page.goBack()
  await expectPage(page, '/pages/shop/sample/food/index')
  await page.goBack()
  await tap(page, '晚餐')
  await expect(toast(page)).toHaveText('留样正在提交，请稍候')
  release()
  await expect(toast(page)).toHaveText('留样服务维护中')
  await tap(page, '继续上次留样')
  await expect(top(page).getByText('已选菜品，包含1个档口')).toBeVisible()
  await page.goBack()
  // Choosing the same meal again, like the button for continuing, must keep the dishes already
  // picked.
  await tap(page, '午餐')
  await expect(top(page).getByText('已选菜品，包含1个档口')).toBeVisible()

  // In another store there is nothing to go on with, however long its profile takes.
  const shop = JSON.stringify({ shopId: 2, shopName: '江南实验小学食堂' })
  // The chosen store is kept in sessionStorage, which belongs to one window. The extra query below
  // makes the browser load the app anew, as a change of the hash alone would not.
  await page.evaluate((text) => sessionStorage.setItem('choose-shop', text), shop)
  // Never released: the page must decide by the store alone, without waiting for its profile.
  await app.hold('/business/shop/shop/message/2')
  await page.goto('/?again#' + MEALS)
  await expect(top(page).getByText('请选择留样餐段')).toBeVisible()
  await expect(button(page, '继续上次留样')).toBeHidden()
})

test('a sample that was handed in from one window isn’t handed in again from another', async ({
  app,
  page,
  context,
}) => {
  await app.open(MEALS)
  await pickDish(page)
  const other = await context.newPage()
  // Windows of one context share localStorage but not sessionStorage, which is how the second
  // window can offer to continue the sample.
  await other.goto('/#' + MEALS)
  await tap(other, '继续上次留样')
  await goOn(other)
  await tap(other, '提交留样')
  await expect(other.getByText('留样成功')).toBeVisible()

  // Begun after the other window's submission, so none may be counted: this window must notice by
  // itself that its sample is gone.
  const sent = app.watch(SEND)
  await tap(page, '提交留样')
  await expect(toast(page)).toHaveText('该留样已提交，或已被新的留样替换')
  await expectPage(page, MEALS)
  await expect(button(page, '继续上次留样')).toBeHidden()
  expect(sent).toHaveLength(0)
})

test('a sample that was begun stays while another window begins one for another store', async ({
  app,
  page,
  context,
}) => {
  await app.open(MEALS, 'zhoumin')
  await pickDish(page)
  const other = await context.newPage()
  await other.goto('/#' + MEALS)
  await expect(button(other, '继续上次留样')).toBeVisible()
  const shop = JSON.stringify({ shopId: 2, shopName: '江南实验小学食堂' })
  // Changes the store for the second window only. The sample begun there must not take the place
  // of the first window's, which belongs to another store.
  await other.evaluate((text) => sessionStorage.setItem('choose-shop', text), shop)
  await other.goto('/?again#' + MEALS)
  await tap(other, '午餐')
  await expectPage(other, '/pages/shop/sample/food/index')

  await tap(page, '返回修改')
  await expect(top(page).getByText('已选菜品，包含1个档口')).toBeVisible()
  await goOn(page)
  await tap(page, '提交留样')
  await expect(page.getByText('留样成功')).toBeVisible()
})

test('photos on their way belong to the sample: who comes back sees them, and it waits for all eight', async ({
  app,
  page,
}) => {
  const sent = app.watch(SEND)
  await app.open(MEALS)
  await pickDish(page)
  const arrive = await app.hold('/common/picture/cos/new')
  await pickPhotos(top(page), 8)
  // Leaves the last step and returns while the uploads are held, so the photos can't depend on the
  // page that started them.
  await tap(page, '返回修改')
  await goOn(page)
  await expect(top(page).getByRole('button', { name: '查看图片' })).toHaveCount(8)
  await expect(button(page, '添加图片')).toHaveCount(0)
  await tap(page, '提交留样')
  await expect(toast(page)).toHaveText('图片正在上传中，请稍后再试')
  arrive()
  await expect(top(page).getByText('上传成功')).toHaveCount(8)
  await tap(page, '提交留样')
  await expect(page.getByText('留样成功')).toBeVisible()
  // Eight different addresses: a photo sent twice in place of another would make the set smaller.
  expect(new Set(sent[0].json.picture.split(',')).size).toBe(8)
})

test('a late reply about the store’s meals takes nothing away from the sample changed meanwhile', async ({
  app,
  page,
}) => {
  await app.open(MEALS)
  await pickDish(page)
  const release = await app.hold('/business/shop/shop/message/')
  await app.open(MEALS)
  await tap(page, '继续上次留样')
  await tap(page, '清空')
  // The reply is let through only after the sample was continued and cleared, so it arrives on
  // newer data. If it put back an older state, the dish picked next would be lost or miscounted.
  release()
  await rest(page)
  await tap(page, '红烧肉')
  await tap(page, '下一步')
  await expect(top(page).getByText('共计1项菜品')).toBeVisible()
})

test('a sample that was begun can be continued', async ({ app, page }) => {
  await app.open(MEALS)
  await pickDish(page)
  // Leaves for a page outside the entry, so that the sample has to be found again from the list of
  // meals.
  await app.open('/pages/notice/list/index')
  await app.open(MEALS)
  await tap(page, '继续上次留样')
  await expect(top(page).getByText('已选菜品，包含1个档口')).toBeVisible()
})
