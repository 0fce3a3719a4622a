import { expect, expectPage, test, top } from './app.ts'

const PICK = '/pages/traceability/inventory-manage/registration-detail-add/index'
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
  await expect(groups).toHaveText(['全部4', '畜禽1', '蛋类1', '蔬菜2'])
  await groups.getByText('蔬菜').click()
  await expect(top(page).locator('.material-card')).toContainText(['土豆', '茄子'])

  const search = top(page).getByRole('searchbox')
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
  await expectPage(page, '/pages/traceability/inventory-manage/registration-raw-add/index')
  expect(await page.evaluate(() => JSON.parse(localStorage.getItem('raw-meaasge')!))).toEqual(data[1])

  await page.goBack()
  await expect(top(page).locator('.material-card')).toHaveCount(1)
  await expect(search).toHaveValue('鸡')
})
