/*
 * Follows a menu from its title through the choice of dishes per stall and a look over the whole
 * to the submission, and on to its withdrawal. The steps share one choice, which has to outlast
 * going back and forth, and a reviewed menu can be carried over as its beginning. The helpers find
 * menus, dishes, stalls and radio buttons in the top page, while `begin` enters the title and
 * moves on. The bottom bar counts the chosen dishes, and the tests use it to see whether the
 * choice is still whole.
 */
import type { Page } from '@playwright/test'
import { button, dialog, expect, expectPage, goBack, sentQuestion, test, toast, top } from './app.ts'

const LIST = '/pages/access-management/menu-submit/index'
const NEW = '/pages/access-management/menu-add/index'
const DETAIL = '/pages/access-management/menu-detail/index'
const SUBMIT = '/food/submit/api/add/submit'

const menu = (page: Page, title: string) => top(page).locator('.record-card', { hasText: title })
const dish = (page: Page, name: string) => top(page).locator('.dish', { hasText: name })
const stall = (page: Page, name: string) => top(page).locator('.group-columns li button', { hasText: name })
const radio = (page: Page, name: string) => top(page).getByRole('radio', { name, exact: true })

async function begin(page: Page, title: string) {
  await top(page).getByRole('textbox', { name: '提报说明' }).fill(title)
  await button(page, '下一步').click()
}

test('a menu of two stalls is looked over, submitted and read back', async ({ app, page }) => {
  await app.open(LIST)
  await button(page, '提报菜品').click()
  await begin(page, '')
  await expect(toast(page)).toHaveText('请填写提报说明')
  await begin(page, '开学第一周')
  await expect(button(page, '下一步')).toBeDisabled()
  await dish(page, '红烧肉').click()
  await dish(page, '白粥').click()
  await stall(page, '面点档口').click()
  await button(page, '全选').click()
  await expect(stall(page, '面点档口')).toContainText('已选 6/6')
  // Two dishes of the first stall and five of the six here make the seven that are counted from
  // now on.
  await dish(page, '豆沙包').click()
  await expect(button(page, '全选')).toHaveAttribute('aria-pressed', 'false')
  await button(page, '下一步').click()

  await expect(top(page).locator('.dish')).toHaveCount(7)
  await button(page, '价格范围').click()
  const prices = dialog(page, '价格范围选择')
  await prices.getByLabel('最大价格').fill('3')
  await prices.getByRole('button', { name: '确定' }).click()
  await expect(top(page).locator('.dish strong')).toHaveText(['白粥', '鲜肉包', '葱花卷'])
  await button(page, '档口名称').click()
  const stalls = dialog(page, '档口选择')
  // All four stalls are offered, also the two from which nothing was chosen.
  await expect(stalls.getByRole('checkbox')).toHaveText([
    '大众餐档口',
    '面点档口',
    '清真风味档口',
    '轻食档口',
  ])
  await stalls.getByRole('checkbox', { name: '大众餐档口' }).click()
  await stalls.getByRole('button', { name: '确定' }).click()
  await expect(top(page).locator('.dish strong')).toHaveText(['白粥'])
  // The filters narrow only what is shown: one dish is left in view, but seven will be submitted.
  await expect(top(page).locator('.bottom-bar')).toContainText('提报菜品：7')

  // The arrow returns to the step before; the choice stays.
  await button(page, '返回').click()
  await expect(dish(page, '鲜肉包')).toHaveAttribute('aria-pressed', 'true')
  await button(page, '下一步').click()
  await button(page, '提交菜单').click()
  await expect(dialog(page, '提报成功')).toContainText('已完成开学第一周菜单提报')
  await button(page, '确认').click()

  await expectPage(page, LIST)
  await menu(page, '开学第一周').click()
  await expectPage(page, DETAIL)
  await expect(top(page).locator('.dish')).toHaveCount(7)
})

test('a waiting menu shows its dishes by their prices, and is withdrawn', async ({ app, page }) => {
  await app.open(LIST)
  await menu(page, '第18周营养午餐').click()
  const asked = app.watch('/food/submit/api/record/')
  await button(page, '价格范围').click()
  const bands = dialog(page, '菜品价格选择')
  // The bands are sent as codes in the order of the clicks, so `5-10` before `0-5` gives `2,1`.
  for (const band of ['5-10', '0-5']) await bands.getByRole('checkbox', { name: band, exact: true }).click()
  await bands.getByRole('button', { name: '确定' }).click()
  // Collecting began after the menu was opened, so there may be no request yet; hence the `?.`.
  await expect.poll(() => asked.at(-1)?.query.price).toBe('2,1')
  await button(page, '撤回').click()
  await dialog(page, '撤回提示').getByRole('button', { name: '确定' }).click()
  await expect(toast(page)).toHaveText('撤回成功')
  await expectPage(page, LIST)
  // The other menu proves that the list has been read, without which the missing one would say
  // little.
  await expect(menu(page, '第17周营养午餐')).toBeVisible()
  await expect(menu(page, '第18周营养午餐')).toHaveCount(0)
  await button(page, '菜单状态').click()
  await page.getByRole('radio', { name: '已审核' }).click()
  // One choice for the user covers two states of the back end.
  await expect.poll(() => asked.at(-1)!.query.verifyStatus).toBe('1,2')
})

test('a reviewed menu is carried over once; what is chosen besides outlasts a look back', async ({
  app,
  page,
}) => {
  const sent = app.watch(SUBMIT)
  await app.open(NEW)
  await radio(page, '需要').click()
  await top(page).getByRole('textbox', { name: '提报说明' }).fill('照旧')
  await expect(button(page, '下一步')).toBeDisabled()
  await menu(page, '第17周营养午餐').click()
  await button(page, '下一步').click()
  await expect(top(page).locator('.bottom-bar')).toContainText('提报菜品：26')
  await stall(page, '轻食档口').click()
  await button(page, '全选').click()
  // The text is kept to compare the whole bar after the look back. `innerText` and the plain text
  // content can differ in their white space, so the comparison asks for `useInnerText` as well.
  const more = await top(page).locator('.bottom-bar').innerText()
  expect(more).not.toContain('提报菜品：26')
  await button(page, '返回').click()
  await button(page, '下一步').click()
  await expect(top(page).locator('.bottom-bar')).toHaveText(more, { useInnerText: true })

  // Without that menu its dishes aren't counted; with it they are all there again.
  for (const [choice, count] of [
    ['不需要', 0],
    ['需要', 26],
  ] as const) {
    await button(page, '返回').click()
    await radio(page, choice).click()
    await button(page, '下一步').click()
    await expect(top(page).locator('.bottom-bar')).toContainText(`提报菜品：${count}`)
  }
  await button(page, '下一步').click()
  await button(page, '提交菜单').click()
  await expect(dialog(page, '提报成功')).toBeVisible()
  const { verifyStatus, stallFoodList } = sent[0].json
  // The menu carried over was reviewed already; its state must not travel into the new submission.
  expect(verifyStatus).toBeUndefined()
  for (const { stallId, stallStatus, chooseFoodNum, foodList } of stallFoodList) {
    // The number sent for a stall has to agree with its list, and each dish must name that stall
    // and carry its own id as `libraryId` too.
    expect([stallStatus, chooseFoodNum]).toEqual([1, foodList.length])
    for (const food of foodList) {
      expect(food).toMatchObject({ stallId, libraryId: food.foodId })
      expect(food.foodConstituteList[0].rawType).toBe('主料')
    }
  }
})

test('dishes chosen in place of a refused menu outlast a look back', async ({ app, page }) => {
  await app.open(NEW)
  await radio(page, '需要').click()
  await menu(page, '第17周营养午餐').click()
  await app.answer('/food/submit/api/record/food/list', { code: 500, message: '菜单服务维护中' })
  await begin(page, '照旧')
  await expect(toast(page)).toHaveText('菜单服务维护中')
  await dish(page, '红烧肉').click()
  await button(page, '返回').click()
  await button(page, '下一步').click()
  // The earlier menu is still the chosen one, but reading it again now would replace the dish
  // picked by hand. One dish means that it was left alone.
  await expect(top(page).locator('.bottom-bar')).toContainText('提报菜品：1')

  // Without a dish, the menu is read again.
  await dish(page, '红烧肉').click()
  // Lifts the refusal, so that the next attempt can bring the 26 dishes.
  await page.unrouteAll()
  await button(page, '返回').click()
  await button(page, '下一步').click()
  await expect(top(page).locator('.bottom-bar')).toContainText('提报菜品：26')
})

test('after a lost reply a menu isn’t submitted twice', async ({ app, page }) => {
  const sent = app.watch(SUBMIT)
  await app.open(LIST)
  await button(page, '提报菜品').click()
  await begin(page, '开学第一周')
  await dish(page, '红烧肉').click()
  await button(page, '下一步').click()
  // The back end gets the menu and only the answer is lost, so a second submission would store it
  // twice.
  await app.loseReply(SUBMIT)
  await button(page, '提交菜单').click()
  await expect(toast(page)).toHaveText('无法获取数据，请稍后再试')
  await button(page, '提交菜单').click()
  await sentQuestion(page).getByRole('button', { name: '取消' }).click()
  expect(sent).toHaveLength(1)
  // The list is the proof from the other side: the menu was stored by the first attempt, and just
  // once.
  await app.open(LIST)
  await expect(menu(page, '开学第一周')).toHaveCount(1)
})

test('after a lost reply a withdrawn menu is gone from the list', async ({ app, page }) => {
  await app.open(LIST)
  await menu(page, '第18周营养午餐').click()
  await button(page, '撤回').click()
  await app.loseReply('/food/submit/api/delete/submit')
  const confirm = dialog(page, '撤回提示').getByRole('button', { name: '确定' })
  await confirm.click()
  await expect(toast(page)).toHaveText('无法获取数据，请稍后再试')
  // The dialog stays open after the failure and has to be closed before going back.
  await dialog(page, '撤回提示').getByRole('button', { name: '取消' }).click()
  // Going back returns to the list that was opened before, so that page itself has to notice that
  // the menu is gone.
  await goBack(page)
  await expectPage(page, LIST)
  await expect(menu(page, '第18周营养午餐')).toHaveCount(0)
})
