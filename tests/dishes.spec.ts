/*
 * Takes dishes through their life in the library: adding them, alone or from a stall, changing
 * them section by section, and deleting them. The helpers fill the form the way a user would,
 * while watches on the save and edit requests show what really leaves the page. Several tests
 * refuse, delay or lose an answer, to see that nothing is sent twice, dropped or wrongly reported
 * as done. Within a test the steps build on each other, so the positions in the watched requests
 * depend on their order.
 */
import type { Page } from '@playwright/test'
import { button, dialog, expect, expectPage, field, goBack, test, toast, top } from './app.ts'
import { pickPhotos } from './photos.ts'

const LIST = '/pages/shop/dish-library/list/index'
const EDITOR = '/pages/shop/dish-library/library-do/index'
const SAVE = '/shop/food/library/xcx/save'

const card = (page: Page, name: string) => top(page).locator('article', { hasText: name })

/**
 * Opens the field's list of choices and taps one. The exact name is needed because 需要留样 is also a
 * part of 不需要留样, and a click that matches two elements fails.
 */
async function choose(page: Page, name: string, choice: string) {
  await field(page, name).click()
  await page.getByRole('radio', { name: choice, exact: true }).click()
}
/**
 * Adds one ingredient through its dialog, with a fixed weight of 100, so that the cost is what
 * varies between calls. Waiting until the dialog is hidden keeps the next step from meeting the
 * one that is still closing.
 */
async function addPart(page: Page, type: string, detail: string, cost: string) {
  await button(page, '添加').click()
  const part = dialog(page, '完善食材信息')
  await part.getByRole('textbox', { name: '原料类别' }).click()
  await page.getByRole('radio', { name: type }).click()
  await part.getByRole('textbox', { name: '原料清单' }).fill(detail)
  await part.getByRole('textbox', { name: '原料重量' }).fill('100')
  await part.getByRole('textbox', { name: '原料成本' }).fill(cost)
  await part.getByRole('button', { name: '确认' }).click()
  await expect(part).toBeHidden()
}

test('a dish is added with what it is made of, and samples of it can be kept at once', async ({
  app,
  page,
}) => {
  const sent = app.watch(SAVE)
  await app.open(LIST)
  await button(page, '添加菜品').click()
  await field(page, '菜品名称').fill('红糖糍粑')
  await field(page, '菜品单位').fill('')
  await choose(page, '菜品属性', '小吃')
  await choose(page, '档口名称', '面点档口')
  await expect(button(page, '保存')).toBeDisabled()
  await top(page).getByRole('checkbox', { name: '午餐' }).click()
  await top(page).getByRole('checkbox', { name: '早餐' }).click()

  await field(page, '菜品价格').fill('10')
  await addPart(page, '主料', '糯米粉', '0.1')
  await addPart(page, '辅料', '红糖', '0.2')
  // In floating point 0.1 + 0.2 gives 0.30000000000000004, so the plain 0.3 shows that the sum is
  // rounded. The share below it is (10 − 0.3) / 10 = 97.00%.
  await expect(top(page).getByText('成本合计：0.3元')).toBeVisible()
  await expect(top(page).getByText('97.00%')).toBeVisible()
  await button(page, '编辑主料').click()
  const part = dialog(page, '编辑食材信息')
  await part.getByRole('textbox', { name: '原料类别' }).click()
  // The second ingredient already has this type, so the one being edited can't take it as well,
  // while its own type can still be tapped.
  await expect(page.getByRole('radio', { name: '辅料' })).toBeDisabled()
  await page.getByRole('radio', { name: '主料' }).click()
  await part.getByRole('textbox', { name: '原料成本' }).fill('')
  await part.getByRole('button', { name: '确认' }).click()
  await expect(toast(page)).toHaveText('请填写食材成本')
  // The refused empty cost left the dialog open, so the same locator goes on. The costs are now
  // 2.3 + 0.2 = 2.5, which leaves (10 − 2.5) / 10 = 75.00%.
  await part.getByRole('textbox', { name: '原料成本' }).fill('2.3')
  await part.getByRole('button', { name: '确认' }).click()
  await expect(top(page).getByText('75.00%')).toBeVisible()

  // Three decimals are one too many. The save is refused in the page itself, which the single
  // entry in sent confirms further down.
  await field(page, '菜品价格').fill('10.005')
  await pickPhotos(top(page))
  await expect(button(page, '替换')).toBeVisible()
  await button(page, '保存').click()
  await expect(toast(page)).toHaveText('菜品价格整数位不超过8位，最多保留俩位小数')
  await field(page, '菜品价格').fill('10')
  // With the reply lost, the page has to find out by itself that the dish was added. It must
  // report success without a second request, or the dish could be there twice.
  await app.loseReply(SAVE)
  await button(page, '保存').click()
  await expect(dialog(page, '已新增菜品')).toContainText('后自动返回菜品库')
  expect(sent).toHaveLength(1)
  expect(sent[0].json).toMatchObject({ foodMeal: '2,1', foodUnit: '', costSum: 2.5, interestRate: 75 })

  await expectPage(page, LIST)
  await expect(card(page, '红糖糍粑')).toContainText('10.00元')
  // Breakfast is one of the two meals ticked above and 面点档口 the stall chosen for the dish, so it
  // has to be on offer here without any further step.
  await app.open('/pages/shop/sample/meal/index')
  await top(page).getByRole('button', { name: '早餐' }).click()
  await top(page)
    .getByRole('button', { name: /面点档口/ })
    .click()
  await expect(button(page, '红糖糍粑')).toBeVisible()
})

test('a stall adds dishes of its own, one after another', async ({ app, page }) => {
  await app.open(`${EDITOR}?type=2&stallId=2&stallName=面点档口`)
  await field(page, '档口名称').click()
  await field(page, '菜品名称').fill('糖三角')
  await choose(page, '菜品属性', '早点')
  await choose(page, '是否需要留样', '不需要留样')
  await button(page, '保存').click()
  await dialog(page, '后自动返回档口').getByRole('button', { name: '继续添加' }).click()
  // Going on begins a new form: the name is emptied and the choice about samples returns to 需要留样,
  // while the stall given in the address stays.
  await expect(field(page, '菜品名称')).toHaveValue('')
  await expect(field(page, '档口名称')).toHaveValue('面点档口')
  await expect(field(page, '是否需要留样')).toHaveValue('需要留样')
  await expect(button(page, '保存')).toBeDisabled()
})

test('a stall that was closed meanwhile gives way to another one', async ({ app, page }) => {
  await app.open(EDITOR)
  await field(page, '菜品名称').fill('糖三角')
  await choose(page, '菜品属性', '早点')
  await choose(page, '档口名称', '面点档口')
  await top(page).getByRole('checkbox', { name: '早餐' }).click()
  // This refusal does more than show its message: the page also opens the choice of a stall,
  // without a tap on the field.
  await app.answer(SAVE, { code: 202, message: '该档口已停用' })
  await button(page, '保存').click()
  await expect(toast(page)).toHaveText('该档口已停用')
  await dialog(page, '选择档口名称').getByRole('radio', { name: '轻食档口' }).click()
  // Removes the forced refusal, so that the second save gets the ordinary answer. Left in place,
  // it would turn down the new stall too.
  await page.unrouteAll()
  await button(page, '保存').click()
  await expect(dialog(page, '已新增菜品')).toBeVisible()
})

test('each section of a dish is changed, and what a colleague changes meanwhile stays', async ({
  app,
  page,
}) => {
  const saved = app.watch('/shop/food/library/xcx/edit')
  await app.open(LIST)
  await top(page).getByPlaceholder('搜索菜品/档口名称').fill('番茄炒蛋')
  await page.keyboard.press('Enter')
  await expect(top(page).locator('article')).toHaveCount(1)
  await card(page, '番茄炒蛋').getByRole('button', { name: '番茄炒蛋详情' }).click()
  const section = (title: string) => top(page).locator('section', { hasText: title })
  const edit = (title: string) => section(title).getByRole('button', { name: '编辑' }).click()
  await expect(section('菜价信息')).toContainText('6.50元(份)')

  await edit('所属档口')
  await expect(field(page, '菜品名称')).toHaveValue('番茄炒蛋')
  // The part after the # holds the route and the dish it is about. With edit-price in place of
  // edit-base, the colleague gets the price editor of the same dish.
  const address = page.url().split('#')[1]
  const colleague = await app.colleague(address.replace('edit-base', 'edit-price'))
  // The user's editor was opened while the price was 6.50. If its save sent back the whole dish as
  // it was read then, the 7.50 saved here would be lost.
  await field(colleague, '菜品价格').fill('7.5')
  await button(colleague, '保存').click()
  await expect(field(colleague, '菜品价格')).toBeHidden()
  await field(page, '菜品名称').fill('番茄鸡蛋')
  await button(page, '删除').click()
  await button(page, '保存').click()
  await expect(section('菜价信息')).toContainText('7.50元(份)')
  // At a price of 7.50 this share means a cost of about 3.65, as 3.85 / 7.50 = 51.33%. At the old
  // 6.50 the same cost would give 43.85%, so the figure shows that the colleague's price was used.
  await expect(section('菜价信息')).toContainText('51.33%')
  expect(saved[0].json).not.toHaveProperty('foodShowImages')
  expect(saved[0].json.interestRate).toBe(51.33)

  await edit('公示信息')
  await choose(page, '是否公示', '不公示')
  await field(page, '菜品构成').click()
  await top(page).getByRole('checkbox', { name: '土豆' }).click()
  // This first save just hands the chosen materials back to the field; the one after it sends the
  // section.
  await button(page, '保存').click()
  await expect(field(page, '菜品构成')).toHaveValue('土豆,番茄')
  await button(page, '保存').click()
  await expect(section('公示信息')).toContainText('土豆,番茄')

  await edit('留样信息')
  await top(page).getByRole('checkbox', { name: '早餐' }).click()
  await button(page, '保存').click()
  await expect(section('留样信息')).toContainText('早餐,午餐')
  // The saves of the base data and of the public section come first, so position 2 is the one with
  // the meals. The colleague's save isn't among them.
  expect(saved[2].json.foodMeal).toBe('2,1')
  await edit('留样信息')
  // Choosing 需要留样 anew leaves no meal ticked, although two were stored, and samples without a meal
  // are refused. With 不需要留样 none is needed.
  await choose(page, '是否需要留样', '需要留样')
  await button(page, '保存').click()
  await expect(toast(page)).toHaveText('请选择留样餐段')
  await choose(page, '是否需要留样', '不需要留样')
  await button(page, '保存').click()
  await expect(section('留样信息')).toContainText('不需要')

  await edit('菜价信息')
  // The weight must be a whole number above 0, and a leading zero is refused as well.
  await field(page, '单份克重').fill('05')
  await button(page, '保存').click()
  await expect(toast(page)).toHaveText('单份重量只能输入大于0的整数')
  await field(page, '单份克重').fill('180')
  await button(page, '编辑辅料').click()
  await dialog(page, '编辑食材信息').getByRole('button', { name: '删除' }).click()
  await button(page, '保存').click()
  await expect(section('菜价信息')).toContainText('180g')
  // Without the second ingredient the cost falls to about 3.25, and 4.25 / 7.50 = 56.67%.
  await expect(section('菜价信息')).toContainText('56.67%')

  await button(page, '删除菜品').click()
  // The deletion gets through and its reply doesn't, so the page can just say that it has no
  // answer. The second attempt then learns that the dish is already gone.
  await app.loseReply('/shop/food/library/delete')
  const question = dialog(page, '删除后留样员无法选择“番茄鸡蛋”，是否确认删除')
  await question.getByRole('button', { name: '确定' }).click()
  await expect(toast(page)).toHaveText('无法获取数据，请稍后再试')
  await button(page, '删除菜品').click()
  await question.getByRole('button', { name: '确定' }).click()
  await expect(toast(page)).toHaveText('该菜品已被删除')
  await goBack(page)
  await expectPage(page, LIST)
  // Another dish is awaited first, since the absence checked next would also hold for a list that
  // hasn't loaded yet.
  await expect(card(page, '红烧肉')).toBeVisible()
  await expect(card(page, '番茄鸡蛋')).toHaveCount(0)
})

test('a dish waits for the names of its new raw materials before it is saved', async ({ app, page }) => {
  const saved = app.watch('/shop/food/library/xcx/edit')
  // Holds back the long list of raw materials until release is called, which leaves the chosen
  // material without a name for the field to show.
  const release = await app.hold(/\/raw\/material\/.*size=10000/)
  await app.open('/pages/shop/dish-library/edit-public/index?libraryId=402')
  await field(page, '菜品构成').click()
  await top(page).getByRole('checkbox', { name: '土豆' }).click()
  await button(page, '保存').click()
  await expect(field(page, '菜品构成')).toHaveValue('番茄')
  await button(page, '保存').click()
  await expect(toast(page)).toHaveText('菜品构成加载中，请稍后再试')
  release()
  await expect(field(page, '菜品构成')).toHaveValue('土豆,番茄')
  await button(page, '保存').click()
  // Exactly one request may have gone out: the save refused during loading would have stored the
  // dish without its new material.
  await expect.poll(() => saved.map(({ json }) => json.foodRaw)).toEqual(['土豆,番茄'])
})

test('a name that is longer than what can be typed stays whole, also beside a change of the unit', async ({
  app,
  page,
}) => {
  // The stored name has 13 characters. Changing just the unit has to send it back in full, not cut
  // to what the input would accept.
  const foodName = '番茄土豆牛腩煲仔饭（大份）'
  const dish = { libraryId: 402, shopId: 1, stallId: 1, stallName: '大众餐档口', foodName, foodUnit: '份' }
  await app.answer('/shop/food/library/info', { code: 200, data: dish })
  const saved = app.watch('/shop/food/library/xcx/edit')
  await app.open('/pages/shop/dish-library/edit-base/index?libraryId=402')
  await field(page, '菜品单位').fill('碗')
  await button(page, '保存').click()
  await expect.poll(() => saved.map(({ json }) => json)).toMatchObject([{ foodName, foodUnit: '碗' }])
})

test("a refused deletion is never taken for a done one, also of a dish that doesn't name its store", async ({
  app,
  page,
}) => {
  // The dish comes without store, price or ingredients, and the page must still open, showing 0元.
  await app.answer('/shop/food/library/info', { code: 200, data: { libraryId: 402, foodName: '番茄炒蛋' } })
  await app.answer('/shop/food/library/delete', { code: 500, message: '菜品正在使用中' })
  await app.open(`${EDITOR}?libraryId=402`)
  await expect(top(page).getByText('0元')).toBeVisible()
  await field(page, '菜品名称').fill('番茄鸡蛋')
  await button(page, '删除').click()
  // The question names the dish as it is stored, not by the new name typed above, which hasn't
  // been saved.
  await dialog(page, '无法选择“番茄炒蛋”').getByRole('button', { name: '确定' }).click()
  await expect(toast(page)).toHaveText('菜品正在使用中')
})
