import { button, expect, test, toast, top } from './app.ts'

const folder = '/pages/traceability/purchase-declaration'
const LIST = `${folder}/declaration-list/index`
const ADD = `${folder}/material-add/index`
const rows = '/customs/declaration/list'

test('the canteen’s and the stalls’ declarations have filters of their own', async ({ app, page }) => {
  const asked = app.watch(rows)
  await app.open(LIST)
  await expect(page.getByText('单号：').first()).toBeVisible()
  expect(asked[0].query).toEqual({ shopId: '1', current: '1', size: '10' })

  await page.getByRole('tab', { name: '档口报单' }).click()
  await page.getByRole('button', { name: '档口选择' }).click()
  await page.getByRole('radio', { name: '面点档口' }).click()
  await page.getByRole('button', { name: '报单状态' }).click()
  await page.getByRole('radio', { name: '已退回' }).click()
  await expect
    .poll(() => asked.at(-1)!.query)
    .toMatchObject({
      declarationType: '2',
      stallId: '2',
      stallDeclarationStatus: '4',
    })
  await expect(button(page, '新增报单')).toBeHidden()

  await page.getByRole('tab', { name: '报单记录' }).click()
  await expect.poll(() => asked.at(-1)!.query).toEqual({ shopId: '1', current: '1', size: '10' })
})

test('a stall picker sees the own stall’s declarations, and starts one for a day', async ({ app, page }) => {
  const asked = app.watch(rows)
  await app.open(LIST, 'lijianping')
  await expect(page.getByText('档口：大众餐档口').first()).toBeVisible()
  await expect(page.getByRole('tab')).toHaveCount(0)
  expect(asked[0].query).toMatchObject({ declarationType: '2' })
  await expect(page.getByText('档口：面点档口')).toHaveCount(0)

  await button(page, '新增报单').click()
  await page
    .getByRole('dialog', { name: '新增采购报单' })
    .getByRole('button', { name: /-01$/ })
    .first()
    .click()
  await expect(page).toHaveURL(/declaration-add\/index\?time=\d{4}-\d\d-01$/)
})

test('materials are declared with quantity, unit and supplier, and handed to the writer', async ({
  app,
  page,
}) => {
  await app.open(`${ADD}?rawType=2`)
  await expect(page.getByRole('heading', { name: '肉禽类' })).toBeVisible()
  await button(page, '+ 报单').first().click()
  const dialog = page.getByRole('dialog', { name: '猪五花肉' })
  const quantity = dialog.getByPlaceholder('请输入采购数量')
  await dialog.getByRole('button', { name: '确定' }).click()
  await expect(dialog.locator('.van-field__error-message')).toHaveText('请输入采购数量')

  await quantity.fill('3')
  await quantity.fill('')
  await quantity.blur()
  await expect(quantity).toHaveValue('0')
  await dialog.getByRole('button', { name: '确定' }).click()
  await expect(dialog.locator('.van-field__error-message')).toHaveText('只能输入正数')

  await quantity.fill('02.50')
  await dialog.getByRole('button', { name: '确定' }).click()
  await expect(dialog).toBeHidden()
  await expect(page.getByRole('button', { name: '肉禽类 1/7' })).toBeVisible()
  await button(page, '提交').click()
  const handed = await page.evaluate(() => JSON.parse(localStorage.getItem('addMaterialList')!))
  expect(handed).toEqual([
    expect.objectContaining({
      rawName: '猪五花肉',
      number: '2.5',
      specs: '斤',
      supplierName: '江南肉联厂直营部',
    }),
  ])
})

test('refused suppliers open no dialog, and the user reads why', async ({ app, page }) => {
  await app.answer('/shop/supplier/raw/supplier', { code: 500, message: '供货商服务维护中' })
  await app.open(ADD)
  await button(page, '+ 报单').first().click()
  await expect(toast(page)).toHaveText('供货商服务维护中')
  await expect(top(page).getByRole('dialog')).toHaveCount(0)
})
