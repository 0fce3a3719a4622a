/*
 * Reads training materials and internal documents as a member of staff does: down through the
 * categories, into a material, back, and by way of what was studied. Opening a material also sends
 * a study record, which is counted so that a double tap or a later visit adds none, and whose
 * failure stays silent. The requests that `app.watch` gathers show which category or page was
 * asked for, and in what order.
 */
import { button, expect, expectPage, test, toast, top } from './app.ts'

const LIST = '/pages/shop/internal-learn/list/index'
const MATERIAL = '/pages/shop/internal-learn/in-detail/index'
/**
 * The name is taken as a regular expression and may fit any part of the label, so a dot stands for
 * any character and brackets would need escaping.
 */
const row = (page: Parameters<typeof top>[0], name: string) =>
  top(page).getByRole('button', { name: new RegExp(name) })

test('a material is read with its PDF and its picture, and then stands under what was studied', async ({
  page,
  app,
}) => {
  const studied = app.watch('/shop/general/information/study/record/insert')
  await app.open(LIST)
  await row(page, '食品安全制度').click()
  await row(page, '食品安全管理制度汇编').dblclick()
  await expectPage(page, MATERIAL)
  // `toEqual` compares the whole list, so the double tap above mustn't leave two records.
  await expect.poll(() => studied.map(({ json }) => json)).toEqual([{ meansId: 501, userType: 2 }])

  // The wait for the download begins before the click, so that a quick one isn't missed.
  const document = page.waitForEvent('download')
  await row(page, '食品安全管理制度.pdf').click()
  expect((await document).suggestedFilename()).toBe('食品安全管理制度.pdf')
  await row(page, '洗手七步法.jpg').click()
  const picture = page.waitForEvent('download')
  await page.getByRole('button', { name: '下载文件' }).click()
  expect((await picture).suggestedFilename()).toBe('洗手七步法.jpg')
  await expect(toast(page)).toHaveText('已保存到系统相册')
  await page.locator('.van-image-preview img').tap()
  await expect(page.getByRole('button', { name: '下载文件' })).toBeHidden()
  await expect(top(page).getByText('仅支持电脑端预览')).toHaveCount(1)

  await page.goBack()
  await expect(top(page).getByText('食品安全“日管控')).toBeVisible()
  await top(page).getByRole('tab', { name: '我的学习' }).click()
  await expect(top(page).getByText('食品安全管理制度汇编')).toBeVisible()
  await button(page, '打开').first().click()
  await expectPage(page, MATERIAL)
  // Opening the material again from what was studied adds no second record.
  expect(studied).toHaveLength(1)
})

test('categories lead three steps down and back; what holds nothing can’t be opened', async ({
  page,
  app,
}) => {
  const asked = app.watch('/shop/general/information/page')
  await app.open(LIST)
  await row(page, '食品安全制度').click()
  await row(page, '加工操作规范').click()
  await row(page, '热菜').click()
  await top(page).getByText('大锅菜中心温度').click()
  await expect(top(page).getByText('红烧类菜品')).toBeVisible()
  await button(page, '食品安全制度').click()
  await expect(top(page).getByText('食品安全“日管控')).toBeVisible()
  // The codes grow with each step down, 1, 12, 121, and the way back asks for 1 again and not for
  // what lies between.
  expect(asked.map(({ query }) => query.meansCategory)).toEqual(['1', '12', '121', '1'])
  expect(asked.at(-1)!.query).toEqual({
    meansCategory: '1',
    isApp: '1',
    shopId: '1',
    current: '1',
    size: '10',
  })

  await button(page, '学习资料').click()
  await row(page, '设备使用与保养').click()
  await top(page).getByText('（标题待补充）').click()
  await expectPage(page, LIST)
  await top(page).getByRole('tab', { name: '我的学习' }).click()
  await expect(button(page, '打开').nth(1)).toBeDisabled()
  await expect(top(page).getByText('无权限浏览')).toHaveCount(1)
  await top(page).getByRole('tab', { name: '学习资料' }).click()
  await expect(row(page, '新员工入职培训')).toBeVisible()
})

test('a material arrives as it was written', async ({ page, app }) => {
  // Percent signs, `&`, `#` and `+` have a meaning in an address, so the text would come out
  // changed if it were passed on unencoded or decoded twice. In HTML `&amp;` is one `&`.
  const material = {
    meansId: 7,
    meansName: '50% & 100%',
    createTime: '2027-01-01 08:00:00',
    meansContent: '<p>a=1&amp;b=2 #3 + 4 100%</p>',
    delFlag: 0,
  }
  await app.answer('/shop/general/information/page', { code: 200, data: { records: [material], pages: 1 } })
  await app.open(LIST)
  await row(page, '设备使用与保养').click()
  await row(page, '50% & 100%').click()
  await expectPage(page, MATERIAL)
  for (const text of ['50% & 100%', '创建于 2027年01月01日', 'a=1&b=2 #3 + 4 100%'])
    await expect(top(page).getByText(text, { exact: true })).toBeVisible()
  await page.reload()
  await expect(top(page).getByText('a=1&b=2 #3 + 4 100%')).toBeVisible()
})

test('a document is shown; one that isn’t there says so', async ({ page, app }) => {
  await app.open('/pages/shop/internal-learn/detail/index?documentId=1')
  await expect(top(page).getByRole('heading', { name: '食堂开学前自查指南' })).toBeVisible()
  await top(page).getByText('第12步').scrollIntoViewIfNeeded()
  await page.getByRole('button', { name: '回到顶部' }).click()
  await expect(top(page).getByText('第1步')).toBeInViewport()
  await app.open('/pages/shop/internal-learn/detail/index?documentId=99')
  await expect(toast(page)).toHaveText('资料不存在或已删除')
  // Without an id there is no document to look up, and the page shows itself as empty.
  await app.open('/pages/shop/internal-learn/detail/index')
  await expect(top(page).getByText('暂无数据')).toBeVisible()
})

test('internal documents are read by category, also beyond the first page', async ({ page, app }) => {
  const asked = app.watch('/business/document/page')
  await app.open('/pages/bill/internal-learn/list/index')
  await button(page, '操作规程').click()
  await expect(top(page).getByText('共25篇')).toBeVisible()
  await row(page, '第10部分').scrollIntoViewIfNeeded()
  await row(page, '第20部分').scrollIntoViewIfNeeded()
  await row(page, '第25部分').click()
  await expectPage(page, '/pages/bill/internal-learn/detail/index')
  await expect(top(page).getByRole('heading', { name: '后厨操作规程（第25部分）' })).toBeVisible()
  // The first request came before a category was chosen. The 25 documents of 操作规程 then take three
  // pages, read as the 10th and 20th come into view.
  expect(asked.slice(1).map(({ query }) => query.current)).toEqual(['1', '2', '3'])
})

test('a study record that gets lost doesn’t disturb who is reading', async ({ page, app }) => {
  const lost = app.watch('/shop/general/information/study/record/insert')
  await app.answer('/shop/general/information/study/record/insert', { status: 500 })
  await app.open(LIST)
  await row(page, '食品安全制度').click()
  await row(page, '食品安全管理制度汇编').click()
  await expectPage(page, MATERIAL)
  await expect.poll(() => lost.length).toBe(1)
  // A toast that isn't there yet would count as hidden, so the page gets time to show one.
  await page.waitForTimeout(300)
  await expect(toast(page)).toBeHidden()
})
