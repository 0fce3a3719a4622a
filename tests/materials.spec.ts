/*
 * Covers the library of raw materials: new categories and materials, units, deletion, the editor,
 * the detail page and a user who may only browse. What the page shows is held against what it
 * sent, with `app.watch` collecting requests and `app.answer` or `app.hold` standing in the way of
 * the usual replies. Changed units, deletions and edits all go to `UPDATE`, so only the body tells
 * them apart. `cards` serves on the declaration and acceptance pages too, which draw materials in
 * the same way.
 */
import type { Page } from '@playwright/test'
import { button, dialog, expect, expectPage, fieldSaying, test, toast, top } from './app.ts'
import { pickPhotos } from './photos.ts'

const folder = '/pages/traceability/material-manage'
const LIBRARY = `${folder}/material-manage-list/index`
const EDITOR = `${folder}/material-manage-add/index`
const DETAIL = `${folder}/material-manage-detail/index`
const UPDATE = '/raw/material/update'

const cards = (page: Page) => top(page).locator('.cards .material-card')

test('a new category with a new material and its units can be declared at once', async ({ app, page }) => {
  await app.open(LIBRARY)
  await button(page, '编辑').click()
  await button(page, '新增类别').click()
  // The form proposes the place in the order by itself; the test waits for it before it types the
  // rest.
  await expect(fieldSaying(page, '请输入类别排序')).toHaveValue('9')
  await fieldSaying(page, '请输入类别名称').fill('干货类')
  await fieldSaying(page, '请输入类别编号').fill('K1')
  await button(page, '确定').click()
  await expect(button(page, '干货类 0 K1')).toBeVisible()

  await button(page, '新增原料').click()
  await expect(fieldSaying(page, '请输入原料编号')).toHaveValue('0037')
  await fieldSaying(page, '请输入原料名称').fill('香菇')
  await fieldSaying(page, '请选择原料类别').click()
  await page.getByRole('radio', { name: '干货类' }).click()
  await fieldSaying(page, '请选择原料单位').click()
  const unit = fieldSaying(page, '请输入单位')
  // The second `斤` is a duplicate and must not be added again. `袋` is then removed, and `箱` is
  // confirmed without Enter, so the dialog also has to take what is still in the field: `斤、箱`
  // remains.
  for (const text of ['斤', '袋', '斤']) {
    await unit.fill(text)
    await unit.press('Enter')
  }
  await button(page, '删除单位袋').click()
  await unit.fill('箱')
  await button(page, '确定').click()
  await expect(fieldSaying(page, '请选择原料单位')).toHaveValue('斤、箱')
  await pickPhotos(top(page))
  await expect(button(page, '替换')).toBeVisible()
  await button(page, '确认').click()
  await expectPage(page, LIBRARY)
  await expect(cards(page).first()).toContainText('香菇')

  await app.open('/pages/traceability/purchase-declaration/material-add/index')
  // None of the one material in this category has been chosen yet, which also shows that the new
  // material was stored under the new category.
  await button(page, '干货类 0/1').click()
  await expect(cards(page)).toContainText('单位：斤、箱')
})

test('a new category is checked in order, one fault at a time', async ({ app, page }) => {
  const sent = app.watch('/raw/material/type/add')
  await app.open(LIBRARY)
  await button(page, '编辑').click()
  await button(page, '新增类别').click()
  const sort = fieldSaying(page, '请输入类别排序')
  // The proposed value has to arrive before it is cleared, or it could fill the field again later.
  await expect(sort).not.toHaveValue('')
  await sort.fill('')
  // The rows build on each other: what was typed stays, so each valid entry uncovers the next
  // fault. `12` settles the order, for example, and the missing number is named next. `05` fails
  // for its leading zero.
  for (const [placeholder, text, fault] of [
    ['请输入类别名称', '', '请输入类型名称'],
    ['请输入类别名称', '干货 类', '类型名称只能输入中文、英文和数字'],
    ['请输入类别名称', '干货类', '请输入类别排序'],
    ['请输入类别排序', '05', '类别排序只能输入>0的整数'],
    ['请输入类别排序', '12', '请输入类别编号'],
    ['请输入类别编号', 'A-', '类别编号只能输英文和数字'],
  ]) {
    await fieldSaying(page, placeholder).fill(text)
    await button(page, '确定').click()
    await expect(toast(page)).toHaveText(fault)
  }
  expect(sent).toHaveLength(0)

  // The back end knows the number already: what was typed stays.
  await fieldSaying(page, '请输入类别编号').fill('A1')
  await button(page, '确定').click()
  await expect(toast(page)).toHaveText('类别编号已存在')
  await expect(dialog(page, '新增原料类别')).toBeVisible()
  await app.answer('/raw/material/type/add', { code: 200, msg: '类别已新增' })
  await button(page, '确定').click()
  await expect(toast(page)).toHaveText('类别已新增')
})

test('materials are deleted, and get their units, in the list; the category stays', async ({ app, page }) => {
  const sent = app.watch(UPDATE)
  const asked = app.watch('/raw/material/list')
  await app.open(LIBRARY)
  await button(page, '水产类 3 C1').click()
  await expect(cards(page)).toHaveCount(3)
  await button(page, '修改草鱼的单位').click()
  await button(page, '删除单位斤').click()
  await fieldSaying(page, '请输入单位').fill('条')
  await button(page, '确定').click()
  await expect(cards(page).filter({ hasText: '草鱼' })).toContainText('单位：条')
  // `斤` was removed and `条` only typed, so the body holds the one new unit.
  expect(sent[0].json).toMatchObject({ rawName: '草鱼', rawType: 3, unit: '条' })

  await button(page, '编辑').click()
  await button(page, '删除草鱼').click()
  await expect(button(page, '水产类 2 C1')).toBeVisible()
  await expect(cards(page)).toHaveCount(2)
  // Deleting is an update with a mark. `toEqual` allows no other field, so the rest of the
  // material isn't sent along.
  expect(sent[1].json).toEqual({ id: sent[0].json.id, delFlag: '2' })
  // After the deletion the list is read again from its first page, still for the same category.
  expect(asked.at(-1)!.query).toMatchObject({ rawType: '3', current: '1' })
})

test('units that were lost on the way can be sent again; a deleted material goes at once', async ({
  app,
  page,
}) => {
  await app.open(LIBRARY)
  await button(page, '水产类 3 C1').click()
  await button(page, '修改草鱼的单位').click()
  await fieldSaying(page, '请输入单位').fill('条')
  await app.answer(UPDATE, { status: 502 })
  await button(page, '确定').click()
  await expect(toast(page)).toBeVisible()
  // The dialog keeps the new unit after the failure, so a second press on the same button is
  // enough to send it again.
  await expect(button(page, '删除单位条')).toBeVisible()

  await app.answer(UPDATE, { code: 200, message: '修改成功' })
  await button(page, '确定').click()
  await expect(dialog(page, '修改单位')).toBeHidden()
  // With the reading of the list held back, the card can only disappear because the page takes it
  // out itself.
  await app.hold('/raw/material/list')
  await button(page, '编辑').click()
  await button(page, '删除草鱼').click()
  await expect(cards(page)).toHaveCount(2)
})

test('a material of the standard library can’t be edited, only looked at', async ({ app, page }) => {
  await app.open(LIBRARY)
  // A locator is looked up anew at each use, so the same one serves in edit mode and after it.
  const standard = cards(page).filter({ hasText: '冷冻去骨琵琶鸡腿肉' }).locator('.text')
  await button(page, '编辑').click()
  await standard.click()
  await expect(toast(page)).toHaveText('同步原料无法编辑')
  await button(page, '退出编辑').click()
  await standard.click()
  await expectPage(page, DETAIL)
})

test('a stall picker only browses the library', async ({ app, page }) => {
  await app.open(LIBRARY, 'lijianping')
  // The list has to be there first: on a page that is still empty, the checks for missing buttons
  // would pass without proving anything.
  await expect(cards(page).first()).toBeVisible()
  await expect(button(page, '编辑')).toBeHidden()
  await expect(top(page).getByRole('button', { name: /的单位$/ })).toHaveCount(0)
  await cards(page).first().locator('.text').click()
  await expectPage(page, DETAIL)
})

test('an edited material is saved whole; what was emptied is gone', async ({ app, page }) => {
  const sent = app.watch(UPDATE)
  const proposed = app.watch('/raw/material/get/rawNo')
  await app.open(`${EDITOR}?id=1004`)
  await expect(page.getByRole('heading', { name: '编辑原料明细' })).toBeVisible()
  await fieldSaying(page, '请输入原料编号').fill('-12')
  await fieldSaying(page, '请输入品牌要求').fill('有机 一级')
  await button(page, '确认').click()
  // Unlike the dialog for a category, the editor shows both faults at once, in the order of its
  // fields.
  await expect(top(page).locator('.van-field__error-message')).toHaveText([
    '只能输入4位以内正整数',
    '只能输入中文、英文和数字',
  ])
  await fieldSaying(page, '请输入原料编号').fill('4')
  await fieldSaying(page, '请输入品牌要求').fill('')
  await fieldSaying(page, '请输入备注').fill('')
  await button(page, '删除').click()
  await button(page, '确认').click()
  await expect(toast(page)).toHaveText('修改成功')
  expect(sent[0].json).toMatchObject({ id: 1004, rawName: '上海青', rawNo: '4', typeName: '蔬菜类' })
  // Emptied fields are left out of the body rather than sent as empty text. The number goes out as
  // typed, `4` without leading zeros, and since the material has one, no new number is asked for.
  expect(sent[0].json).not.toHaveProperty('remark')
  expect(sent[0].json).not.toHaveProperty('rawPicture')
  expect(proposed).toHaveLength(0)
})

test('a material shows its suppliers, and which licences have run out', async ({ app, page }) => {
  await app.open(`${DETAIL}?id=1033`)
  const supplier = top(page).locator('.card').filter({ hasText: '老周豆制品作坊' })
  await expect(supplier.locator('figure')).toHaveText([/过期\s*营业执照/, /临期\s*食品经营许可证/])
})

test('another category begins with its first rows, however far down the last one was', async ({
  app,
  page,
}) => {
  // Odd ids belong to the first category and even ones to the second, 300 each, so `原料2` is the
  // first row of the second.
  const data = Array.from({ length: 600 }, (_, i) => ({
    ...{ id: i + 1, rawName: `原料${i + 1}`, rawNo: `${i + 1}` },
    ...{ rawType: (i % 2) + 1, rawTypeName: ['蔬菜类', '禽蛋类'][i % 2] },
  }))
  await app.answer('/raw/material/listAll', { code: 200, data })
  await app.open('/pages/traceability/warehous-acceptance/warehous-acceptance-add/index')
  await expect(cards(page).first()).toBeVisible()
  const drawn = await top(page).evaluate(async (library) => {
    // This collection is live and grows as cards are drawn; a fixed list would keep its length and
    // the loop would never end. Each round scrolls to the last card and gives the page a frame to
    // add more.
    const all = library.getElementsByClassName('material-card')
    while (all.length < 200) {
      all[all.length - 1].scrollIntoView()
      await new Promise(requestAnimationFrame)
    }
    return all.length
  })
  await top(page).getByRole('button', { name: '禽蛋类' }).click()
  await expect(cards(page).first()).toContainText('原料2')
  // The second category has more than 200 rows to show, so a smaller count means that drawing
  // began anew.
  expect(await cards(page).count()).toBeLessThan(drawn)
})
