/*
 * Drives the department pages through a browser: adding, editing, moving, deleting, sorting and
 * searching. Locators are resolved again at each use, so a helper such as `rows` or a `parent`
 * made on one form still fits after the app has moved to another page. Requests are checked
 * through arrays that `app.watch` hands out and that fill up while the test runs, so a watch has
 * to be started before the step that sends. Replies are replaced with `app.answer` or delayed with
 * `app.hold`, also ahead of the step they concern.
 */
import type { Page } from '@playwright/test'
import { button, dialog, expect, expectPage, goBack, test, toast, top } from './app.ts'

const FIRST = '/pages/shop/dept/first/index'
const rows = (page: Page) => top(page).locator('.rows li')
const name = (page: Page) => top(page).getByPlaceholder('请输入部门名称')

test('a department is added, moved under another one, found by name and deleted', async ({ app, page }) => {
  await app.open(FIRST)
  await rows(page).getByText('厨务部').click()
  await button(page, '添加子部门').click()
  const parent = top(page).getByPlaceholder('请选择上级部门')
  await expect(parent).toHaveValue('厨务部')
  // The space alone makes this name invalid; the same characters without it are accepted below.
  await name(page).fill('凉菜 组')
  await button(page, '确定').click()
  await expect(toast(page)).toHaveText('部门名称仅支持中英文和数字')
  await name(page).fill('凉菜组')
  await button(page, '确定').click()
  await expect(toast(page)).toHaveText('新增成功')
  await expectPage(page, FIRST)

  await button(page, '搜索部门').click()
  await top(page).getByPlaceholder('搜索部门').fill('凉菜')
  await rows(page).getByText('凉菜组').click()
  await expect(top(page).locator('.path')).toHaveText(/厨务部\s*\/\s*凉菜组/)

  await button(page, '编辑部门').click()
  await expect(parent).toHaveValue('厨务部')
  await parent.click()
  const sheet = dialog(page, '请选择上级部门')
  // A department can't become its own superior, so the sheet must not offer it.
  await expect(sheet.getByRole('button', { name: '选择凉菜组' })).toHaveCount(0)
  // The sheet opens inside the current superior, so the test climbs to the root first, where 仓库
  // can be chosen.
  await sheet.getByRole('navigation').getByText('滨江第一中学食堂').click()
  await sheet.getByRole('button', { name: '选择仓库' }).click()
  await expect(parent).toHaveValue('仓库')
  await button(page, '确定').click()
  await expect(toast(page)).toHaveText('修改成功')
  await rows(page).getByText('仓库').click()
  await rows(page).getByText('凉菜组').click()

  await button(page, '编辑部门').click()
  await button(page, '删除部门').click()
  await dialog(page, '是否删除"凉菜组",删除后数据无法找回。').getByRole('button', { name: '确认' }).click()
  await expect(toast(page)).toHaveText('删除成功')
  // The department was moved here before it was deleted, so this is the list it would still show
  // up in.
  await rows(page).getByText('仓库').click()
  await expect(top(page).getByText('凉菜组')).toHaveCount(0)
})

test('without a superior nothing is sent, and a tap on it asks again', async ({ app, page }) => {
  const sent = app.watch('/system/dept/add')
  // With this request refused, the superior stays empty although the address names department 11,
  // and saving stops at the toast.
  await app.answer('/system/dept/superior', { code: 500, message: '系统繁忙' })
  await app.open('/pages/shop/dept/add/index?deptId=11')
  await name(page).fill('凉菜组')
  await button(page, '确定').click()
  await expect(toast(page)).toHaveText('请选择上级部门')
  expect(sent).toEqual([])
  // From here on the same request succeeds. The ids lead down from the root, and the last one, 11,
  // is 厨务部, as the `parentId` sent below confirms.
  await app.answer('/system/dept/superior', { code: 200, data: [0, 1, 11] })
  await top(page).getByPlaceholder('请选择上级部门').click()
  await dialog(page, '请选择上级部门').getByRole('button', { name: '选择厨务部' }).click()
  await button(page, '确定').click()
  await expect(toast(page)).toHaveText('新增成功')
  expect(sent[0].json).toMatchObject({ deptName: '凉菜组', parentId: 11, parentName: '厨务部' })
})

const sorted = (page: Page) => top(page).locator('.drag-sort li')
/** Drags a row down, by this part of its width. */
async function drag(page: Page, from: number, to: number, part = 0.8) {
  // Both boxes are measured before the button goes down, because rows may shift during the drag. A
  // row 300 wide and 50 high is gripped at 240 and 25 from its corner, and let go 40 below the top
  // of the target row.
  const [one, other] = [await sorted(page).nth(from).boundingBox(), await sorted(page).nth(to).boundingBox()]
  await page.mouse.move(one!.x + one!.width * part, one!.y + one!.height / 2)
  await page.mouse.down()
  // The steps produce moves in between, so the list sees a gradual drag and not one jump.
  await page.mouse.move(other!.x + other!.width * part, other!.y + other!.height * 0.8, { steps: 12 })
  await page.mouse.up()
}

/** The same as soon as rows can be dragged. */
async function move(page: Page, from: number, to: number) {
  const row = await sorted(page).nth(from).innerText()
  // A drag that came too early is repeated as a whole. The short timeout ends a failed try
  // quickly, so that `toPass` can start another.
  await expect(async () => {
    await drag(page, from, to)
    await expect(sorted(page).nth(to)).toHaveText(row, { timeout: 500 })
  }).toPass()
}

test('departments are put in order by the right half of their rows', async ({ app, page }) => {
  const sent = app.watch('/system/dept/sort')
  await app.open(FIRST)
  await button(page, '部门排序').click()
  await expect(sorted(page).first()).toContainText('厨务部')
  // At 0.2 of the width the grip lies in the left half, where a drag must leave the order alone.
  await drag(page, 0, 2, 0.2)
  await expect(sorted(page).first()).toContainText('厨务部')
  await drag(page, 0, 2)
  await expect(sorted(page).first()).toContainText('面点间')
  await button(page, '确定').click()
  await expectPage(page, FIRST)
  await expect(rows(page).nth(2)).toContainText('厨务部')
  // Entries keep their old sequence and carry the new places: the first row went to place 2, and
  // the two after it moved up to 0 and 1.
  expect(sent[0].json.depts.slice(0, 3)).toMatchObject([{ orderNum: 2 }, { orderNum: 0 }, { orderNum: 1 }])
})

test('an order goes out once a row was touched, though none has moved', async ({ app, page }) => {
  const sent = app.watch('/system/dept/sort')
  await app.open(FIRST)
  await button(page, '部门排序').click()
  // A plain tap counts as touching, so the first request carries the unchanged places 0, 1, 2. The
  // second visit touches no row and sends an empty list.
  await sorted(page).first().click()
  await button(page, '确定').click()
  await expectPage(page, FIRST)
  await button(page, '部门排序').click()
  await button(page, '确定').click()
  await expectPage(page, FIRST)
  const places = sent.map(({ json }) => json.depts.map(({ orderNum }: { orderNum: number }) => orderNum))
  expect(places[0].slice(0, 3)).toEqual([0, 1, 2])
  expect(places[1]).toEqual([])
})

test('whoever would rather look at an order again sees that a colleague has changed it', async ({
  app,
  page,
}) => {
  await app.open(FIRST)
  await button(page, '部门排序').click()
  // The colleague comes in after this page has loaded its order, so saving there makes the order
  // held here outdated.
  const colleague = await app.colleague(FIRST)
  await button(colleague, '部门排序').click()
  await move(colleague, 1, 2)
  await button(colleague, '确定').click()
  await expectPage(colleague, FIRST)

  await move(page, 0, 2)
  await button(page, '确定').click()
  await dialog(page, '这条记录刚被修改过').getByRole('button', { name: '取消' }).click()
  await expect(top(page).getByText('已被他人修改')).toBeVisible()
  // Cancelling keeps the user's own arrangement on screen, next to the note about the other
  // change.
  await expect(sorted(page).nth(2)).toContainText('厨务部')
})

test('a save that ends late leaves the user where he has gone on to', async ({ app, page }) => {
  const path = top(page).locator('.path')
  await app.open(FIRST)
  await rows(page).getByText('厨务部').click()
  await button(page, '编辑部门').click()
  await name(page).fill('厨务一部')
  // The reply is kept back until `arrive` is called. The hold must be in place before the click
  // that saves.
  const arrive = await app.hold('/system/dept/edit')
  await button(page, '确定').click()
  await goBack(page)
  await expect(path).toHaveText('滨江第一中学食堂')
  await rows(page).getByText('厨务部').click()
  // The save finishes while the user is inside the department again. The path takes on the new
  // name and he isn't sent elsewhere.
  arrive()
  await expect(path).toHaveText(/厨务一部/)
})

test('what belongs under a stopped department stays there', async ({ app, page }) => {
  const parent = top(page).getByPlaceholder('请选择上级部门')
  await app.open(FIRST)
  await rows(page).getByText('小卖部').click()
  await button(page, '添加子部门').click()
  await expect(parent).toHaveValue('小卖部')
  await name(page).fill('冷饮柜')
  await button(page, '确定').click()
  await rows(page).getByText('小卖部').click()
  await rows(page).getByText('冷饮柜').click()
  await button(page, '编辑部门').click()
  await expect(parent).toHaveValue('小卖部')
  await name(page).fill('饮料柜')
  await button(page, '确定').click()
  await rows(page).getByText('小卖部').click()
  // An array demands exactly this one row, so the renamed department neither appears twice nor
  // leaves its old name behind.
  await expect(rows(page)).toHaveText(['饮料柜（0）'])
})
