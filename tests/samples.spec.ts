/*
 * Takes the food sample pages through listing, viewing, exporting, deleting, destroying and
 * entering samples in a browser. What a page asks on opening must be watched or given its reply by
 * then, so those steps, like the setting of a clock, stand before app.open. app.watch returns a
 * live list that grows while the page runs: it is created early and read late. app.answer replaces
 * the reply of a path for later requests, and page.unrouteAll brings the usual replies back. Plain
 * reads of a count or of a watched list don't wait, so an awaited text goes before them.
 */
import dayjs from 'dayjs'
import { button, dialog, expect, expectPage, test, toast, top } from './app.ts'
import { pickPhotos } from './photos.ts'

const LIST = '/pages/food-safety/sample-record/record/index'
const ENTRY = '/pages/food-safety/sample-enter/sample-enter/index'
const records = '/liuyang/record/record/page/new'

test('samples are filtered by meal, and further pages keep the filter', async ({ app, page }) => {
  const asked = app.watch(records)
  await app.open(LIST)
  await page.getByRole('button', { name: '餐段' }).click()
  await page.getByRole('radio', { name: '午餐' }).click()
  // Waits for the filter to take effect. Scrolling earlier could load a further page of the
  // unfiltered list.
  await expect(page.getByText('·早餐')).toHaveCount(0)
  await page.getByText('上拉加载更多').scrollIntoViewIfNeeded()
  await expect(page.getByText('没有更多记录')).toBeVisible()
  // With a page size of 10, an eleventh row must come from the second page. count() reads once and
  // doesn't retry, so it relies on the end of the list having been awaited.
  expect(await page.getByText('·午餐').count()).toBeGreaterThan(10)
  expect(asked.at(-1)!.query).toEqual({ shopId: '1', mealType: '2', current: '2', size: '10' })
})

test('a due sample’s row and its reminder open its record; destroyed, it is so also when the reply gets lost', async ({
  app,
  page,
}) => {
  const RECORD = '/pages/food-safety/sample-record/detail/index'
  await app.open('/pages/food-safety/risk/risk-handle/index')
  // Graver risks may push it down at any moment.
  const reminder = top(page)
    .getByRole('button', { name: /^销样提醒/ })
    .first()
  // Sends the event straight to the element. An ordinary click would first wait for the row to
  // hold still and then aim at a position where another row may be by now.
  await reminder.dispatchEvent('click')
  await expectPage(page, RECORD)
  await expect(top(page).getByText('待销样')).toBeVisible()

  await app.open(LIST)
  await top(page).getByText('待销样').first().click()
  await expectPage(page, RECORD)
  // The query names the record, so it is enough to open the same one under the other path of the
  // detail page.
  const sample = page.url().split('?')[1]
  await app.open(`/pages/shop/sample/detail/index?${sample}`)
  // The back end destroys the sample but the page hears nothing, so the new state below can't come
  // from the reply.
  await app.loseReply('/liuyang/record/pin/sample')
  await button(page, '确认销样').click()
  await expect(top(page).getByText('已销样')).toBeVisible()
  await expect(button(page, '确认销样')).toHaveCount(0)
})

test('opened for a meal, the page asks for today’s; the other tab and back ask for all', async ({
  app,
  page,
}) => {
  // Holds Date still while timers go on, so the expected day doesn't depend on when the test runs.
  await page.clock.setFixedTime(new Date('2027-03-05T12:00:00+08:00'))
  const asked = app.watch(records)
  await app.answer(records, { code: 200, data: { records: [], pages: 0 } })
  await app.open(`${LIST}?mealType=3`)
  // The empty list appears once the first request has been answered, so asked[0] exists on the
  // next line.
  await expect(page.getByText('暂无数据~')).toBeVisible()
  expect(asked[0].query).toMatchObject({ mealType: '3', beginTime: '2027.03.05', endTime: '2027.03.05' })

  await page.getByRole('tab', { name: '存取样事件' }).click()
  await expect(page.getByText('开门时间').first()).toBeVisible()
  await page.getByRole('tab', { name: '留样记录' }).click()
  await expect(page.getByRole('button', { name: '餐段' })).toBeVisible()
  // The request follows the tab change at some distance, hence the poll. toEqual also fails on a
  // leftover mealType or date, even an empty one, which toMatchObject would let pass.
  await expect.poll(() => asked.at(-1)!.query).toEqual({ shopId: '1', current: '1', size: '10' })
})

test('the ledger is exported as a workbook; a refusal says so', async ({ app, page }) => {
  await app.open(LIST)
  // Starts listening before the click and is awaited after it: awaiting here would block the
  // click, and listening later could miss a quick download.
  const download = page.waitForEvent('download')
  await page.getByRole('button', { name: '留样台账导出' }).click()
  expect((await download).suggestedFilename()).toBe('留样台账.xlsx')

  await app.answer('/liuyang/record/app/xcx/liuyang/export', { code: 500, data: null })
  await page.getByRole('button', { name: '留样台账导出' }).click()
  await expect(page.getByText('导出失败')).toBeVisible()
})

test('dishes and pictures can be deleted for twelve hours', async ({ app, page }) => {
  // Twelve hours after 11:20 is 23:20 on the same day. The clock is set to 23:21 first, when
  // nothing can be deleted, and then to 23:19, when 11 hours and 59 minutes have passed and
  // deleting is offered.
  const sample = {
    createTime: '2027-03-05 11:20:00',
    mealType: 2,
    varietyOfDishes: 1,
    liuyangPicture: 2,
    allPicture: '/demo/dish/米饭.svg,/demo/dish/馒头.svg',
    recordStatus: 1,
  }
  await app.answer(records, { code: 200, data: { records: [sample], pages: 1 } })
  // One record holds two paths in a comma-separated string; the page makes two pictures of it,
  // both labelled 主食.
  await app.answer('/liuyang/record/liuyang/info/picture', {
    code: 200,
    data: [{ recordId: 7, picture: sample.allPicture, itemName: '主食' }],
  })
  const dish = { itemId: 1, itemName: '米饭', stallNo: '1', createTime: sample.createTime }
  const other = { ...dish, itemId: 2, itemName: '馒头', stallNo: '2' }
  // The second stall's dish comes first in the reply, so the order 米饭, 馒头 expected below has to be
  // made by the page.
  await app.answer('/liuyang/record/liuyang/info/item/info', { code: 200, data: [other, dish] })
  const deleted = app.watch('/liuyang/record/delete/picture')
  await app.answer('/liuyang/record/delete/picture', { code: 200, message: '删除成功' })

  // Has to precede app.open, so that the page starts with the replaced Date and timers.
  await page.clock.install({ time: new Date('2027-03-05T23:21:00+08:00') })
  await app.open(LIST)
  await page.getByText('3月5日·午餐').click()
  await expect(page.getByText('主食')).toHaveCount(2)
  // Hidden buttons are included so that a count of 0 means they don't exist, not that they are
  // merely out of sight. For the same reason the later check asks for attached, not visible.
  const remove = top(page).getByRole('button', { name: '删除', includeHidden: true })
  // Two dishes of two stalls: at first only one is shown.
  const dishes = top(page).getByRole('heading', { name: /^(米饭|馒头)$/ })
  await expect(dishes).toHaveText(['米饭'])
  await button(page, '点击查看更多').click()
  await expect(dishes).toHaveText(['米饭', '馒头'])
  await expect(remove).toHaveCount(0)
  await page.getByText('主食').nth(1).click()
  // Proves the preview is open. Without this the check for a hidden delete button would pass
  // before anything was shown.
  await expect(page.getByText('2 / 2')).toBeVisible()
  await expect(page.getByRole('button', { name: '删除图片' })).toBeHidden()

  // After the clock was changed the list has to be drawn again: it ignores taps that seem older than itself.
  await page.clock.setSystemTime(new Date('2027-03-05T23:19:00+08:00'))
  await page.reload()
  await page.goBack()
  await top(page).getByText('3月5日·午餐').click()
  await expect(remove.first()).toBeAttached()
  await page.getByText('主食').nth(1).click()
  await page.getByRole('button', { name: '删除图片' }).click()
  // The question opened last, hence last(). Without exact, 删除 would also match 删除图片.
  await page.getByRole('dialog').last().getByRole('button', { name: '删除', exact: true }).click()
  await expect(page.getByText('2 / 2')).toBeHidden()
  // The deletion names the one picture, although the record keeps both paths in a single string.
  expect(deleted[0].query).toEqual({ recordId: '7', picture: '/demo/dish/馒头.svg' })
})

test('after a lost deletion, no other picture stands where the deleted one was', async ({ app, page }) => {
  // Joins the keys with commas into one record. A second call changes what later requests get, as
  // if the stored pictures had changed.
  const pictures = (...keys: string[]) =>
    app.answer('/liuyang/record/liuyang/info/picture', {
      code: 200,
      data: [{ recordId: 7, picture: keys.join(), itemName: '主食' }],
    })
  await pictures('/demo/dish/米饭.svg', '/demo/dish/馒头.svg')
  // The real time of now keeps the sample within its twelve hours without touching the clock.
  const createTime = dayjs().format('YYYY-MM-DD HH:mm')
  await app.open(`/pages/shop/sample/detail/index?query=${JSON.stringify({ createTime, mealType: 2 })}`)
  await button(page, '查看图片').first().click()
  await page.getByRole('button', { name: '删除图片' }).click()
  // Together with the next line this plays a deletion that worked although its reply failed. Both
  // must be set before the confirmation, after which the page reads the pictures again.
  await app.answer('/liuyang/record/delete/picture', { status: 502 })
  await pictures('/demo/dish/馒头.svg')
  await page.getByRole('dialog').last().getByRole('button', { name: '删除', exact: true }).click()
  await expect(button(page, '查看图片')).toHaveCount(1)
  // The preview has to close: if it moved on to the remaining picture, its delete button would
  // suddenly apply to that one.
  await expect(page.getByRole('button', { name: '删除图片' })).toBeHidden()
})

test('refused sample pictures are not called missing, and can be asked for again', async ({ app, page }) => {
  await app.answer('/liuyang/record/liuyang/info/picture', { code: 500, msg: '图片服务维护中' })
  await app.open(LIST)
  await page.getByText('·午餐').first().click()
  await expect(page.getByText('图片服务维护中')).toBeVisible()
  // Checked after the message has appeared, since before any reply this text would be absent
  // anyway.
  await expect(page.getByText('未上传图片')).toHaveCount(0)
  // Removes the refusal, so that the retry gets the usual reply.
  await page.unrouteAll()
  await page.getByRole('button', { name: '点击重试' }).click()
  await expect(page.getByRole('button', { name: '查看图片' })).toHaveCount(3)
})

test('dishes survive the dish store and a closed app; a sample is sent once', async ({ app, page }) => {
  const sent = app.watch('/liuyang/record')
  await app.open(ENTRY)
  const dish = page.getByPlaceholder('请输入或选择菜品名称')
  // Nine characters, one more than allowed; the name filled in next has five.
  await dish.fill('妈妈做的红烧狮子头')
  await page.getByRole('button', { name: '保存' }).click()
  await expect(page.getByText('菜品名称最长8位')).toBeVisible()
  await dish.fill('红烧狮子头')
  await dish.press('Enter')

  await page.getByRole('button', { name: '选择菜品' }).click()
  await page.getByRole('button', { name: '可乐鸡翅' }).click()
  await top(page).getByRole('button', { name: '取消' }).click()
  // Cancelling with a dish chosen raises a question. Its own 取消 stays in the store, where 提交 then
  // takes the dish along.
  await page.getByRole('dialog').getByRole('button', { name: '取消' }).click()
  await top(page).getByRole('button', { name: '提交' }).click()
  await expect(top(page).getByText('可乐鸡翅')).toBeVisible()

  // A phone may close the app behind its camera.
  await page.reload()
  // After a reload the page's memory is gone, so the dish must come from something stored outside
  // it.
  await expect(page.getByText('红烧狮子头')).toBeVisible()
  await page.getByText('菜品类别').click()
  await page.getByRole('radio', { name: '大餐' }).click()
  await page.getByPlaceholder('请输入留样人名称').fill('陈慧')
  // Typed, but not yet saved to the list.
  await dish.fill('米饭')
  // Two clicks in quick succession; the single request counted below shows that the second one had
  // no effect.
  await page.getByRole('button', { name: '提交' }).dblclick()
  await expect(page.getByText('留样记录已提交成功')).toBeVisible()
  await expect(page.getByText('红烧狮子头')).toBeHidden()
  expect(sent).toHaveLength(1)
  // The names keep their order: saved by hand, chosen in the store, still in the input. The weight
  // was never entered here, so the page supplies it.
  expect(sent[0].json).toMatchObject({
    itemName: '红烧狮子头,可乐鸡翅,米饭',
    itemType: 1,
    itemWeight: 125,
    shopId: 1,
  })
})

test('a picture that couldn’t be stored waits for another try, and isn’t left out unasked', async ({
  app,
  page,
}) => {
  // times: 1 lets just the first upload fail; the next try passes through to the usual reply.
  await page.route('**/api/common/picture/cos', (route) => route.fulfill({ status: 502 }), { times: 1 })
  await app.open(ENTRY)
  await pickPhotos(page.locator('.card', { hasText: '图片' }))
  await expect(page.getByText('图片上传失败，请稍后重试')).toBeVisible()
  await button(page, '提交').click()
  await dialog(page, '1个图片或文件没有上传成功').getByRole('button', { name: '重新上传' }).click()
  await expect(toast(page)).toHaveText('图片上传成功')
})

test('an entry that is sent too early marks its empty fields until they are filled', async ({
  app,
  page,
}) => {
  await app.open(ENTRY)
  const marked = page.locator('.van-field__error-message')
  await expect(marked).toHaveCount(0)
  await button(page, '提交').click()
  await expect(toast(page)).toHaveText('您存在未填写完成的内容，暂无法提交')
  await expect(marked).toHaveCount(3)
  await page.getByPlaceholder('请输入留样人名称').fill('陈慧')
  // The mark goes as soon as its field is filled, from three to two, without another submit.
  await expect(marked).toHaveCount(2)
})

test('at another time than the chosen meal’s, the entry offers the meal of the hour', async ({
  app,
  page,
}) => {
  await page.clock.install({ time: new Date('2027-03-05T09:00:00+08:00') })
  const sent = app.watch('/liuyang/record')
  await app.open(ENTRY)
  await page.getByPlaceholder('请输入或选择菜品名称').fill('米饭')
  await page.getByRole('button', { name: '保存' }).click()
  await page.getByText('菜品类别').click()
  await page.getByRole('radio', { name: '档口' }).click()
  await page.getByPlaceholder('请输入留样人名称').fill('陈慧')
  await page.getByText('餐次').click()
  await page.getByRole('radio', { name: '晚餐' }).click()
  await page.getByRole('button', { name: '提交' }).click()
  await expect(page.getByText('是否立即修改餐次为"午餐"')).toBeVisible()
  await page.getByRole('button', { name: '确定' }).click()
  await expect(page.getByRole('textbox', { name: '餐次' })).toHaveValue('午餐')
  // Confirming corrects the field and no more: the user still has to submit. The awaited value
  // above shows that the answer to the question has been handled.
  expect(sent).toHaveLength(0)
})

test('a dish store whose types can’t be read offers another try', async ({ app, page }) => {
  await app.answer('/liuyang/food/library/type', { status: 500 })
  await app.open('/pages/food-safety/sample-enter/dishes-store/index?customerId=6')
  await expect(page.getByRole('button', { name: '点击重试' })).toBeVisible()
  await page.unrouteAll()
  await page.getByRole('button', { name: '点击重试' }).click()
  await expect(page.getByRole('button', { name: '红烧肉' })).toBeVisible()
})
