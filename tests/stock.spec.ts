/*
 * Covers the stock pages: finding materials and stock by filters and search, adding goods without
 * an acceptance, keeping the list of warehouses, and looking at a finished registration. Where the
 * screen alone can't prove that a filter is applied, a watch on the requests shows the query that
 * went out. Requests often follow a click with some delay, so many of these checks poll. Two tests
 * answer with data of their own, while the others go by the seeded stock.
 */
import type { Page } from '@playwright/test'
import { button, chooseDays, expect, expectPage, rest, test, toast, top } from './app.ts'

const folder = '/pages/traceability/inventory-manage'
const HOME = `${folder}/inventory-manage-home/index`
const PICK = `${folder}/registration-detail-add/index`
const LIST = '/inventory/inventoryList'

const cards = (page: Page) => top(page).locator('.material-card')
const group = (page: Page, name: string) => page.locator('.group-columns li').getByText(name, { exact: true })
/**
 * The number keeps its leading zero as a string, while the id is made from it: '0102' gives 102.
 */
const material = (rawName: string, rawNo: string, rawType: number, rawTypeName: string) => ({
  id: Number(rawNo),
  rawName,
  rawNo,
  rawType,
  rawTypeName,
})

test('a material is found by its name or number, and handed on', async ({ app, page }) => {
  const data = [
    material('土豆', '0102', 7, '蔬菜'),
    material('鸡蛋', '0201', 8, '蛋类'),
    material('茄子', '0103', 7, '蔬菜'),
    material('鸡腿', '0301', 9, '畜禽'),
  ]
  await app.answer('/raw/material/listAll', { code: 200, data })
  await app.open(PICK)
  const groups = page.locator('.group-columns li')
  // The groups carry their counts and follow the pinyin of their names, not the order of the data
  // or of `rawType`.
  await expect(groups).toHaveText(['全部4', '畜禽1', '蛋类1', '蔬菜2'])
  await groups.getByText('蔬菜').click()
  await expect(top(page).locator('.material-card')).toContainText(['土豆', '茄子'])

  const search = top(page).getByRole('searchbox')
  // '010' is the start of 0102 and 0103 but isn't part of 0201 or 0301, so one group of two is
  // left.
  await search.fill('010')
  await search.press('Enter')
  await expect(groups).toHaveText(['全部2', '蔬菜2'])
  await search.fill('龙虾')
  await search.press('Enter')
  await expect(groups).toHaveText(['全部0'])
  await expect(top(page).getByText('暂无数据')).toBeVisible()
  await search.fill('鸡')
  await search.press('Enter')
  await groups.getByText('蛋类').click()
  await top(page).getByText('鸡蛋').click()
  await expectPage(page, `${folder}/registration-raw-add/index`)
  await expect(top(page).getByText('鸡蛋')).toBeVisible()

  await page.goBack()
  // The search for 鸡 alone would also find 鸡腿. A single card shows that the chosen group was kept
  // along with the search.
  await expect(top(page).locator('.material-card')).toHaveCount(1)
  await expect(search).toHaveValue('鸡')
})

test('stock is found by its warehouse, category, state and name', async ({ app, page }) => {
  const asked = app.watch(LIST)
  // A function, not a value, so that `expect.poll` sees the newest request at each try.
  const last = () => asked.at(-1)!.query
  await app.open(HOME)
  await top(page).getByRole('button', { name: '肉类冷冻库' }).click()
  await expect(page.getByRole('tab', { name: '肉类冷冻库' })).toHaveAttribute('aria-selected', 'true')
  await expect(cards(page).first()).toBeVisible()
  // Compares the whole query: at first no category or state may be in it.
  expect(last()).toEqual({ shopId: '1', warehouseId: '402', current: '1', size: '10' })

  await group(page, '肉禽类').click()
  await button(page, '原料状态').click()
  await page.getByRole('checkbox', { name: '正常' }).click()
  await button(page, '提交').click()
  await expect.poll(last).toMatchObject({ warehouseId: '402', rawType: '2', rawStatus: '1' })
  await expect(cards(page).filter({ hasText: /过期|临期|缺失/ })).toHaveCount(0)

  // A search looks through all categories.
  const number = await cards(page).last().locator('.secondary').first().innerText()
  const search = top(page).getByRole('searchbox')
  await search.fill(number)
  await search.press('Enter')
  // What is left is 全部 and the category of the material found.
  await expect(page.locator('.group-columns li')).toHaveCount(2)
  await expect(cards(page).filter({ hasNotText: number })).toHaveCount(0)
  await expect.poll(last).not.toHaveProperty('rawType')

  await page.getByRole('tab', { name: '统计' }).click()
  await page.getByRole('tab', { name: '明细' }).click()
  // Going to the statistics and back clears the warehouse, the filters and the search.
  await expect.poll(last).toEqual({ shopId: '1', current: '1', size: '10' })
})

test('the statistics lead to what somebody must look after; the rest comes as the user scrolls', async ({
  app,
  page,
}) => {
  const asked = app.watch(LIST)
  await app.open(HOME)
  // The warehouses below name their own.
  const tile = top(page).getByRole('button', { name: /^\d+\s*原料异常$/ })
  // `parseInt` stops after the digits, so '12 原料异常' gives 12.
  const count = parseInt(await tile.innerText())
  await tile.click()
  const all = page.locator('.group-columns li').first()
  await expect(all).toContainText(`数量${count} ￥`)
  // The tile stands for three states at once, sent as one value joined by commas.
  expect(asked.at(-1)!.query.rawStatus).toBe('2,3,4')

  await button(page, '原料状态').click()
  await button(page, '重置').click()
  // Gives NaN while the count isn't there, which fails the comparison below, so the poll goes on.
  // More than 20 rows make at least three pages of 10, so there is something left to load.
  const countAll = async () => Number((await all.innerText()).match(/数量(\d+)/)?.[1])
  await expect.poll(countAll).toBeGreaterThan(20)
  const total = await countAll()
  // Each pass scrolls to the last card, which brings the next page. The short timeout lets the
  // next pass start soon, until the loaded rows match the total.
  await expect(async () => {
    await cards(page).last().scrollIntoViewIfNeeded()
    await expect(cards(page)).toHaveCount(total, { timeout: 200 })
  }).toPass()

  // On return the rows are read again, with the same filters.
  await group(page, '肉禽类').click()
  await cards(page).first().getByText('库存编号').click()
  await expectPage(page, `${folder}/registration-raw-look/index`)
  // The page of the material reads it from the same list.
  await rest(page)
  // Counted after the page has come to rest, so the slice below holds just the requests made after
  // going back.
  const calls = asked.length
  await page.goBack()
  await expect.poll(() => asked.slice(calls).map(({ query }) => query.rawType)).toEqual(['2'])
})

test('a material is put into stock without an acceptance', async ({ app, page }) => {
  const saves = app.watch('/inventory/addOrUpdate')
  await app.open(`${HOME}?risk=1`)
  await button(page, '新增原料').click()
  await top(page).getByText('番茄', { exact: true }).click()
  // An empty form is saved to see the messages of the required fields.
  await button(page, '保存').click()
  for (const text of ['请选择供货商', '请输入数量', '请输入单位', '请选择仓库'])
    await expect(page.locator('.van-field__error-message').getByText(text)).toBeVisible()

  const field = (label: string) => top(page).locator('.van-field').filter({ hasText: label })
  await field('供货商名称').click()
  await page.getByRole('radio').first().click()
  await field('数量').getByRole('textbox').fill('007.50')
  await field('单位').getByRole('textbox').fill('斤')
  // The amount is tidied once the field is left, which filling in the unit has done: '007.50'
  // becomes '7.5'.
  await expect(field('数量').getByRole('textbox')).toHaveValue('7.5')
  await field('仓库选择').click()
  await page.getByRole('radio', { name: '周转仓库' }).click()
  await field('生产日期').click()
  await chooseDays(page, '2027-03-05')
  // One day before the production is refused and sends nothing; the same day, chosen below, is the
  // earliest that passes.
  await field('保质期').click()
  await chooseDays(page, '2027-03-04')
  await button(page, '保存').click()
  await expect(toast(page)).toHaveText('保质期不能早于生产日期')
  expect(saves).toHaveLength(0)
  await field('保质期').click()
  await chooseDays(page, '2027-03-05')
  await button(page, '保存').click()
  await expectPage(page, PICK)

  await page.goBack()
  await page.getByRole('tab', { name: '统计' }).click()
  await top(page).getByRole('button', { name: '周转仓库' }).click()
  await cards(page).getByText('番茄').click()
  // Twice, since production and shelf life have the same date.
  await expect(top(page).getByText('2027年03月05日')).toHaveCount(2)
  // These goods came without an acceptance, so they have no files.
  await expect(top(page).getByText('供货商基本信息')).toBeVisible()
  await expect(top(page).getByText('索证索票')).toHaveCount(0)
})

test('a warehouse is offered as soon as it is added, and no more once it is switched off', async ({
  app,
  page,
}) => {
  // Opens the form for new goods and looks whether the warehouse is among the choices. The known
  // warehouse is awaited first: in a picker that is still empty, a count of 0 would pass too
  // early.
  const offered = async (there: boolean) => {
    await app.open(PICK)
    await top(page).getByText('鲈鱼', { exact: true }).click()
    await top(page).getByText('仓库选择').click()
    await expect(page.getByRole('radio', { name: '肉类冷冻库' })).toBeVisible()
    await expect(page.getByRole('radio', { name: '鲜活水产池' })).toHaveCount(there ? 1 : 0)
  }
  const saves = app.watch('/warehouse/')
  await app.open(`${folder}/ck-list/index`)
  await button(page, '新增仓库').click()
  // A new warehouse has no choice of state; the request below carries status 1 all the same.
  await expect(top(page).getByText('仓库状态')).toHaveCount(0)
  const name = top(page).getByPlaceholder('请输入仓库名称')
  // A space is refused in the name, as is the hyphen in the number below.
  await name.fill('鲜活 水产池')
  await button(page, '保存').click()
  await expect(toast(page)).toHaveText('仓库名称只能输入中文、英文、数字')
  await name.fill('鲜活水产池')
  const number = top(page).getByPlaceholder('请输入仓库编号')
  await number.fill('C-')
  await button(page, '保存').click()
  await expect(toast(page)).toHaveText('仓库编号只能输入英文、数字')
  await number.fill('C1')
  await top(page).getByPlaceholder('选择原料类别').click()
  await page.getByRole('checkbox', { name: '水产类' }).click()
  await page.getByRole('checkbox', { name: '蔬菜类' }).click()
  await button(page, '确定').click()
  await expect(top(page).getByPlaceholder('选择原料类别')).toHaveValue('水产类、蔬菜类')
  await button(page, '保存').click()
  await expect(top(page).getByText('鲜活水产池')).toBeVisible()
  // The categories go out joined by ',', although the field shows them with '、'.
  expect(saves.find(({ path }) => path.endsWith('add'))!.json).toEqual({
    shopId: 1,
    warehouseName: '鲜活水产池',
    warehouseNo: 'C1',
    rawTypeName: '水产类,蔬菜类',
    status: 1,
  })
  await offered(true)

  await app.open(`${folder}/ck-list/index`)
  await top(page).getByText('鲜活水产池').click()
  await top(page).getByRole('switch').click()
  await button(page, '保存').click()
  // Returning to the list shows that the save is done, so the next look at the choices can't come
  // too early.
  await expectPage(page, `${folder}/ck-list/index`)
  await offered(false)
})

test('a finished registration shows each part of a split material by itself', async ({ app, page }) => {
  // Both parts share this line and its `acceptanceDetailId`, so the `inventoryId` is what tells
  // them apart.
  const line = { acceptanceDetailId: 7, rawName: '土豆', rawNo: '0001', specs: '斤', price: '1.15' }
  const records = [
    { ...line, inventoryId: 21, number: '0.5', warehouseName: '蔬菜冷藏间' },
    { ...line, inventoryId: 22, number: 3, warehouseName: '周转仓库', status: '2', price: null },
  ]
  await app.answer('/inventory/registerDetailList', { code: 200, data: { records, total: 2 } })
  await app.open(`${folder}/registration-detail-wc/index?acceptanceId=6045`)
  await expect(cards(page).nth(1)).toContainText('异常')
  // Started after the list has loaded, so the first request it sees is that of the page opened
  // next.
  const asked = app.watch('/inventory/registerDetailList')
  await cards(page).nth(1).getByText('土豆').click()
  await expectPage(page, `${folder}/registration-look/index`)
  // The arranged reply holds both parts, so the query has to prove that the second one, 22, was
  // asked for.
  await expect
    .poll(() => asked[0]?.query)
    .toMatchObject({ acceptanceId: '6045', acceptanceDetailId: '7', inventoryId: '22' })
  // Half a cent goes up.
  await expect(top(page).getByText('0.58元')).toBeVisible()
})
