/*
 * Checks the two pages on which users arrange their workbench: the cards of the home page and the
 * frequent applications. Each test prepares or watches the server's answers, changes the choice by
 * mouse, and compares the saved ids with what was on the screen.
 */
import type { Page } from '@playwright/test'
import { expect, test, toast } from './app.ts'

const CONFIG = '/pages/home/home-config/index'
const FREQUENT = '/pages/home/home-add/index'

async function drag(page: Page, name: string, onto: string) {
  // Positions are measured once, before the mouse goes down, so both names must already be
  // visible; `boundingBox` gives null for a hidden element.
  const from = (await page.getByText(name, { exact: true }).boundingBox())!
  const to = (await page.getByText(onto, { exact: true }).boundingBox())!
  await page.mouse.move(from.x + from.width / 2, from.y)
  await page.mouse.down()
  // Twelve small moves instead of one jump, so that the page sees the card travel over its
  // neighbours.
  await page.mouse.move(to.x + to.width / 2, to.y, { steps: 12 })
  await page.mouse.up()
}

test('cards are dragged, removed and added, and saved in the order that is seen', async ({ app, page }) => {
  const saved = app.watch('/business/app/index/module')
  await app.open(CONFIG)
  const shown = page.locator('.drag-sort')
  // The texts of the cards run together in page order, so one string checks both which cards are
  // there and how they are sorted.
  await expect(shown).toHaveText('工作代办巡店统计整改进度智慧物联监管')

  await drag(page, '工作代办', '整改进度')
  await expect(shown).toHaveText('巡店统计整改进度工作代办智慧物联监管')
  await page.getByRole('button', { name: '删除整改进度' }).click()
  await page.getByRole('button', { name: '添加附近门店' }).click()
  await expect(shown).toHaveText('巡店统计工作代办智慧物联监管附近门店')

  await page.getByRole('button', { name: '完成' }).click()
  await expect(page).toHaveURL('/#/pages/tabbar/first/index')
  // The ids follow the cards as last seen: 巡店统计 3, 工作代办 1, 智慧物联监管 8, 附近门店 2. Picking by method
  // leaves out other requests to the same address.
  expect(saved.find(({ method }) => method === 'POST')!.json).toEqual({ modules: [3, 1, 8, 2] })
})

test('the last card stays, and a refused save keeps the cards as they are', async ({ app, page }) => {
  await app.answer('/business/app/index/module/checked/v2', {
    code: 200,
    data: [
      { id: '9', moduleName: '智慧识别监管' },
      { id: '4', moduleName: '问题分析' },
      { id: '2', moduleName: '附近门店' },
    ],
  })
  // With this refused, 智慧识别监管 isn't shown, though the answer above lists it as chosen; two of
  // three cards remain.
  await app.answer('/business/app/index/ai', { code: 500, msg: '未开通' })
  await app.open(CONFIG)
  const shown = page.locator('.drag-sort')
  await expect(shown).toHaveText('问题分析附近门店')
  await page.getByRole('button', { name: '默认排序' }).click()
  await expect(shown).toHaveText('附近门店问题分析')
  await page.getByRole('button', { name: '默认排序' }).click()
  await expect(toast(page)).toHaveText('当前已经是默认排序')
  await page.getByRole('button', { name: '删除附近门店' }).click()
  // The name matches as a part, so this covers the delete button of whichever card is left.
  await expect(page.getByRole('button', { name: '删除' })).toHaveCount(0)

  await app.answer('/business/app/index/module', { code: 500, msg: '保存失败，请重试' })
  await page.getByRole('button', { name: '完成' }).click()
  await expect(toast(page)).toHaveText('保存失败，请重试')
  await expect(shown).toHaveText('问题分析')
  await expect(page.getByRole('button', { name: '完成' })).toBeEnabled()
})

test('frequent applications are known by their ids, as text or number, and are ten at most', async ({
  app,
  page,
}) => {
  // The last one belongs to no group that the user sees: it counts, and is saved again.
  const known = ['101', '102', '103', '104', '105', '106', '107', '108', '9001']
  await app.answer('/business/frequent/app/list', {
    code: 200,
    data: known.map((menuId) => ({ menuId })),
  })
  const saved = app.watch('/business/frequent/app')
  await app.open('/pages/tabbar/work/index')
  await page.getByRole('button', { name: '常用应用' }).click()
  await expect(page).toHaveURL(`/#${FREQUENT}`)
  const tile = (name: string) => page.getByRole('checkbox', { name })
  await expect(tile('晨检记录')).toBeChecked()
  await expect(tile('巡店统计')).toHaveCount(0)

  // Nine are known, so 库存管理 is the tenth and fits; 采购报单 would be the eleventh and is refused until
  // 晨检记录 gives up its place.
  await tile('库存管理').click()
  await tile('采购报单').click()
  await expect(toast(page)).toHaveText('已达上限，请取消其他功能后再添加')
  await expect(tile('采购报单')).not.toBeChecked()
  await tile('晨检记录').click()
  await tile('采购报单').click()

  await page.getByRole('button', { name: '确定添加' }).click()
  await expect(page).toHaveURL('/#/pages/tabbar/work/index')
  // Unticking 晨检记录 removes '101'. The other eight stay as text, 9001 among them, and the new ones
  // follow as numbers in the order they were ticked: ten in all.
  expect(saved.find(({ method }) => method === 'POST')!.json).toEqual({
    menuIds: [...known.slice(1), 203, 201],
  })
})
