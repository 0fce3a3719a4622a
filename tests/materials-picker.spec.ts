/*
 * Checks the two pickers of raw materials, one for a dish and one for a supplier, which a form
 * opens and gets a choice back from. `openOver` leaves the earlier choice in the session storage
 * and opens the picker over the page below; `save` returns there and reads the new choice from the
 * local storage, so the two directions use different stores under one key. A dish keeps only the
 * numbers of its materials, a supplier the whole records, and both are grouped by category.
 */
import type { Page } from '@playwright/test'
import { button, expect, expectPage, test, top } from './app.ts'

const BELOW = '/pages/traceability/material-manage/material-manage-list/index'
const DISH = '/pages/shop/dish-library/raw/index'
const SUPPLIER = '/pages/shop/supplier/raw/index'

const pick = (page: Page, name: string) => top(page).getByRole('checkbox', { name })
const count = (page: Page) => top(page).locator('.bottom-bar')

/** Opens a picker over another page, with what a form has left there for it. */
async function openOver(page: Page, address: string, choice: object[]) {
  await expectPage(page, BELOW)
  await page.evaluate((text) => sessionStorage.setItem('raw-list', text), JSON.stringify(choice))
  // Only the part after `#` changes, so the document isn't loaded anew and the page below remains
  // to return to.
  await page.goto(`/#${address}`)
  await expectPage(page, address)
}
/** What the form finds when the user is back. */
async function save(page: Page) {
  await button(page, '保存').click()
  await expectPage(page, BELOW)
  return JSON.parse((await page.evaluate(() => localStorage.getItem('raw-list')))!)
}

test("a dish's materials go by their numbers; categories that aren't opened stay as they were", async ({
  app,
  page,
}) => {
  await app.open(BELOW)
  await openOver(page, DISH, [
    { rawTypeId: 1, chooseData: ['0002', '9999'], chooseNum: 2, rawNo: '0002,9999' },
    { rawTypeId: 2, chooseData: ['0011', '9998'], chooseNum: 2, rawNo: '0011,9998' },
    { rawTypeId: 777, chooseData: ['0001'], chooseNum: 1, rawNo: '0001' },
  ])
  // Materials that the open category no longer has aren't picked any more.
  await expect(pick(page, '番茄')).toBeChecked()
  // 0002, 0011 and 9998 make three. 9999 is dropped because its category is open and lacks it,
  // while 9998 stays, as its category hasn't been read; the unknown category 777 doesn't count.
  await expect(count(page)).toContainText('已选 3 项')
  await top(page).getByPlaceholder('请输入搜索关键字').fill('土')
  await expect(pick(page, '番茄')).toBeHidden()
  await pick(page, '土豆').click()
  await expect(button(page, '蔬菜类 已选择2项')).toBeVisible()

  const types = await save(page)
  expect(types).toHaveLength(7)
  const common = { typeName: '蔬菜类', id: 1, rawTypeId: 1 }
  // The tomato was hidden by the search when the potato was picked and is kept all the same. The
  // numbers come back in their own order, not in that of the clicks.
  expect(types[0]).toMatchObject({ ...common, choose: true, chooseNum: 2, chooseData: ['0001', '0002'] })
  expect(types[1]).toMatchObject({ choose: false, chooseNum: 2, chooseData: ['0011', '9998'] })
  expect(types[2]).toMatchObject({ chooseNum: 0, chooseData: [] })
})

test("a supplier's materials go whole, and it can't be left without any", async ({ app, page }) => {
  await app.open(BELOW)
  await openOver(page, SUPPLIER, [{ id: '1', chooseData: [{ id: 1002, rawName: '番茄' }], chooseNum: 1 }])
  await pick(page, '番茄').click()
  await expect(button(page, '保存')).toBeDisabled()
  await pick(page, '黄瓜').click()

  // If the materials of a category can't be read, those that were picked in it stay picked.
  await button(page, '肉禽类 已选择0项').click()
  await pick(page, '排骨').click()
  await button(page, '蔬菜类 已选择1项').click()
  // Waits until the vegetables are there, so that the refusal set next meets the meat.
  await expect(pick(page, '黄瓜')).toBeChecked()
  await app.answer('/raw/material/list/new', { code: 500, msg: '系统繁忙' })
  await button(page, '肉禽类 已选择1项').click()
  await expect(top(page).getByText('系统繁忙')).toBeVisible()
  await expect(count(page)).toContainText('已选 2 项')

  const [vegetables, meat] = await save(page)
  expect(vegetables.chooseData).toMatchObject([{ id: 1005, rawNo: '0005', rawName: '黄瓜', choose: true }])
  expect(meat.chooseData).toMatchObject([{ id: 1016, rawName: '排骨' }])
})

test('two materials with one number are picked and put back together', async ({ app, page }) => {
  const records = ['土豆', '番茄'].map((rawName, i) => ({ id: i + 1, rawNo: '0001', rawName }))
  await app.answer('/raw/material/list/new', { code: 200, data: records })
  await app.open(BELOW)
  // A dish stores nothing but the number, so 0001 stands for both records and one click has to
  // clear both.
  await openOver(page, DISH, [{ rawTypeId: 1, chooseData: ['0001'] }])
  await pick(page, '土豆').click()
  await expect(pick(page, '土豆')).not.toBeChecked()
  await expect(pick(page, '番茄')).not.toBeChecked()
})

test('a number that two categories have is picked in each of them for itself', async ({ app, page }) => {
  await page.route('**/api/raw/material/list/new?*', async (route) => {
    // Both categories answer with the number 0001, but with different materials, so a choice kept
    // by number alone would tick the ribs as well.
    const isMeat = route.request().url().includes('rawTypeId=2')
    const material = isMeat ? { id: 2, rawName: '排骨' } : { id: 1, rawName: '土豆' }
    await route.fulfill({ json: { code: 200, data: [{ ...material, rawNo: '0001' }] } })
  })
  await app.open(BELOW)
  await openOver(page, DISH, [])
  await pick(page, '土豆').click()
  await button(page, '肉禽类 已选择0项').click()
  await expect(pick(page, '排骨')).not.toBeChecked()
  await expect(button(page, '蔬菜类 已选择1项')).toBeVisible()
})
