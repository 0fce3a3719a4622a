/*
 * Takes suppliers through a browser from being added to being deleted, with their licences,
 * materials and test reports on the way. Where a test checks what reaches the server, `app.watch`
 * is called before the action and the requests are then read by position, so their order and
 * number matter. A colleague is a second page that saves or deletes after the first page has read
 * the record and before it acts. Changed replies are set up ahead of the request that they are
 * for. The checks count on known records, such as the suppliers 301, 304 and 308.
 */
import type { Page } from '@playwright/test'
import {
  button,
  card,
  chooseDays,
  dayIn,
  dialog,
  expect,
  expectPage,
  fieldSaying,
  test,
  toast,
  top,
} from './app.ts'
import { drawPhoto, pickPhotos, PIXEL } from './photos.ts'

const folder = '/pages/shop/supplier'
const LIST = `${folder}/list/index`
const ADD = `${folder}/add/index`

async function describe(page: Page, name: string) {
  await fieldSaying(page, '请输入供货商名称').fill(name)
  await fieldSaying(page, '请输入负责人').fill('高远')
  await fieldSaying(page, '请输入联系方式').first().fill('13700001234')
  await fieldSaying(page, '请输入供货商地址').fill('杭州市西湖区文三路1号')
}

test('a supplier with an expired licence is added once, and found in the list', async ({ app, page }) => {
  const sent = app.watch('/shop/supplier/add')
  await app.open(LIST)
  await button(page, '添加供货商').click()
  await button(page, '保存').click()
  await expect(top(page).getByText('请输入供货商地址', { exact: true })).toBeVisible()
  await describe(page, '老周豆制品作坊')

  // A licence needs all of its fields, or none.
  const licence = top(page).locator('.form-card').filter({ hasText: '点击上传营业执照' })
  await pickPhotos(licence, [await drawPhoto(page, 294, 208)])
  await page.getByRole('button', { name: '确定' }).click()
  await button(page, '重新选择').waitFor()
  await button(page, '保存').click()
  await expect(toast(page)).toHaveText('营业执照信息不完整')
  await fieldSaying(page, '请选择有效期').first().click()
  await chooseDays(page, '2025-01-01', '2026-12-01')

  // The name is somebody else's; with another one it is stored, but the reply gets lost.
  await button(page, '保存').click()
  await expect(top(page).getByText('供货商名字重复')).toBeInViewport()
  await fieldSaying(page, '请输入供货商名称').fill('远山菌菇合作社')
  await expect(top(page).getByText('供货商名字重复')).toBeHidden()
  await app.loseReply('/shop/supplier/add')
  await button(page, '保存').click()
  // No reply tells the page that the supplier is stored, yet it has to find that out and go on to
  // the list.
  await expectPage(page, LIST)
  // The first request carried the taken name, the second the new one. The empty form and the
  // incomplete licence were stopped before anything was sent, and the lost reply brought no third
  // request.
  expect(sent).toHaveLength(2)
  // The day picked as 2026-12-01 goes out as 2026.12.01. `toMatchObject` passes over keys that
  // aren't named here, but `inventories` has to be present and empty.
  expect(sent[1].json).toMatchObject({
    supplierName: '远山菌菇合作社',
    businessLicenseEndTime: '2026.12.01',
    inventories: [],
  })
  await expect(card(page, '远山菌菇合作社')).toHaveCount(1)
  // This holds as long as the app's clock is past 2026-12-01, the end day chosen above.
  await expect(card(page, '远山菌菇合作社')).toContainText('营业执照 过期')
})

test('what a supplier supplies is picked, and can be declared from him', async ({ app, page }) => {
  const sent = app.watch('/shop/supplier/add')
  await app.open(ADD)
  await describe(page, '远山菌菇合作社')
  await button(page, '编辑').click()
  await button(page, '豆制品类 已选择0项').click()
  await top(page).getByRole('checkbox', { name: '豆腐干' }).click()
  // Saving here belongs to the choice of materials and leads back to the form; the supplier
  // himself is sent by the next click on 保存.
  await button(page, '保存').click()
  await expectPage(page, ADD)
  await expect(top(page).getByRole('row', { name: '豆制品类 豆腐干' })).toBeVisible()
  await expect(fieldSaying(page, '请输入供货商名称')).toHaveValue('远山菌菇合作社')
  await button(page, '保存').click()
  await expect
    .poll(() => sent[0]?.json.inventories)
    .toMatchObject([
      {
        categoryId: 7,
        categoryName: '豆制品类',
        rawName: ['豆腐干'],
        raws: [{ rawId: 1034, rawNo: '0034' }],
      },
    ])
  await app.open('/pages/traceability/purchase-declaration/material-add/index')
  await button(page, '豆制品类 0/3').click()
  // `nth(1)` counts from zero, so this is the second material of the category. It has to be one
  // that the new supplier has, or he wouldn't be offered.
  await button(page, '+ 报单').nth(1).click()
  await fieldSaying(page, '请选择供货商').click()
  await expect(page.getByRole('radio', { name: '远山菌菇合作社' })).toBeVisible()
})

test('an edited supplier keeps what a colleague has changed, and what was typed before materials were picked', async ({
  app,
  page,
}) => {
  const sent = app.watch('/shop/supplier/update')
  await app.open(`${folder}/detail/index?supplierId=304`)
  await button(page, '编辑基本信息').click()
  await fieldSaying(page, '请输入负责人').fill('林小海')
  await button(page, '编辑').click()
  await top(page).getByRole('checkbox', { name: '土豆' }).click()

  // The colleague saves while the first page is still among the materials, so the form that it
  // goes back to was filled from an older record.
  const phone = await app.colleague(`${folder}/edit-base/index?supplierId=304&type=1`)
  await fieldSaying(phone, '请输入供货商地址').fill('杭州市近江水产市场9排1号')
  await fieldSaying(phone, '请选择供货商等级').click()
  await phone.getByRole('radio', { name: 'A' }).click()
  await button(phone, '保存').click()
  await expect(toast(phone)).toHaveText('修改成功')

  await button(page, '保存').click()
  // The two sets of changes are joined: the address comes from the colleague, as it wasn't touched
  // here, and the person stays as typed.
  await expect(fieldSaying(page, '请输入供货商地址')).toHaveValue('杭州市近江水产市场9排1号')
  await expect(fieldSaying(page, '请输入负责人')).toHaveValue('林小海')
  await button(page, '保存').click()
  await expectPage(page, `${folder}/detail/index`)
  expect(sent[0].json).toMatchObject({
    supplierPerson: '林小海',
    supplierGrade: 'A',
  })
  await expect(top(page).getByRole('row')).toHaveText([/供应原料/, /蔬菜类\s*土豆/, /水产类/])
  await expect(top(page).getByText('9排1号')).toBeVisible()
})

test('a licence that a colleague lets begin on another day says so', async ({ app, page }) => {
  const address = `${folder}/edit-base/index?supplierId=301&type=2`
  // For a day such as 2027-01-15 the first eight characters are `2027-01-`, to which `05`, `06` or
  // `20` is added.
  const month = dayIn(0).slice(0, 8)
  // Drops the old period before choosing a new one. Both pages end theirs on the 20th, so the
  // first day is all that they disagree on.
  async function renew(phone: Page, begin: string) {
    await fieldSaying(phone, '请选择有效期').click()
    await button(phone, '清空').click()
    await fieldSaying(phone, '请选择有效期').click()
    await chooseDays(phone, month + begin, `${month}20`)
    await button(phone, '保存').click()
  }
  await app.open(address)
  // The old period has to be in the form before the colleague saves. A page that read the record
  // later would know the new one and find no conflict.
  await expect(fieldSaying(page, '请选择有效期')).toHaveValue(/\d/)
  const phone = await app.colleague(address)
  await renew(phone, '05')
  await expect(toast(phone)).toHaveText('修改成功')
  await renew(page, '06')
  await dialog(page, '这条记录刚被修改过').getByRole('button', { name: '取消' }).click()
  await expect(top(page).getByText(/^已被改为.*05$/)).toBeVisible()
})

test('a contract for ever stays one, whatever else is changed', async ({ app, page }) => {
  const sent = app.watch('/shop/supplier/update')
  // The true reply is fetched and just its two contract days are replaced, so the rest of the form
  // is filled as usual. The route has to be in place before the page is opened.
  await page.route('**/api/shop/supplier/detail**', async (route) => {
    const reply = await (await route.fetch()).json()
    const contract = { supplierContractStartTime: '2024-01-01', supplierContractEndTime: '长期' }
    await route.fulfill({ json: { ...reply, data: { ...reply.data, ...contract } } })
  })
  await app.open(`${folder}/edit-base/index?supplierId=301&type=1`)
  await fieldSaying(page, '请输入负责人').fill('林小海')
  await button(page, '保存').click()
  await expect
    .poll(() => sent[0]?.json)
    .toMatchObject({ supplierPerson: '林小海', supplierContractEndTime: '长期' })
})

test("an edited supplier that can't be saved says why, also of a field that its section doesn't show", async ({
  app,
  page,
}) => {
  const sent = app.watch('/shop/supplier/update')
  await app.open(`${folder}/edit-base/index?supplierId=301&type=1`)
  await fieldSaying(page, '请输入负责人').fill('')
  await button(page, '保存').click()
  await expect(toast(page)).toHaveText('请输入负责人')
  expect(sent).toHaveLength(0)

  await app.answer('/shop/supplier/update', { code: 500, message: '供货商名字重复' })
  await app.open(`${folder}/edit-base/index?supplierId=301&type=2`)
  await button(page, '保存').click()
  await expect(toast(page)).toHaveText('供货商名字重复')
})

test('a supplier is deleted once he is disabled; somebody else may have been first', async ({
  app,
  page,
}) => {
  await app.open(`${folder}/detail/index?supplierId=308`)
  // Both pages have to be open before the deletion, so that the first still shows a supplier who
  // is gone when its switch is used.
  const phone = await app.colleague(`${folder}/detail/index?supplierId=308`)
  await button(phone, '删除供货商').click()
  await dialog(phone, '是否确认删除“老周豆制品作坊”').getByRole('button', { name: '确定' }).click()
  await expectPage(phone, '/pages/tabbar/first/index')

  await top(page).getByRole('switch', { name: '启用供货商' }).click()
  await dialog(page, '供货商已被删除').getByRole('button', { name: '确定' }).click()
  await expectPage(page, '/pages/tabbar/first/index')
})

test('a message shows one supplier until others are looked for; pickers only read', async ({ app, page }) => {
  const asked = app.watch('/shop/supplier/page')
  await app.open(`${LIST}?supplierId=308`)
  await card(page, '老周豆制品作坊').waitFor()
  await expect(top(page).locator('.cards > .card')).toHaveCount(1)
  await button(page, '供应等级').click()
  await page.getByRole('radio', { name: 'A' }).click()
  // Choosing a grade replaces the single supplier from the address: three others fit, and 308 is
  // no longer among them.
  await expect(top(page).locator('.cards > .card')).toHaveCount(3)
  await expect(card(page, '老周豆制品作坊')).toHaveCount(0)
  await button(page, '营业执照状态').click()
  await page.getByRole('radio', { name: '正常' }).click()
  await expect.poll(() => asked.at(-1)!.query).toMatchObject({ licenseStatus: '1', licenseLabel: '正常' })
  expect(asked.at(-1)!.query).toMatchObject({ suppilerGrade: 'A', suppilerGradeLabel: 'A' })

  // The second argument opens the app as another user. A card is awaited first, since counts of
  // zero would also hold for a list that hasn't loaded.
  await app.open(LIST, 'lijianping')
  await card(page, '老周豆制品作坊').waitFor()
  await expect(top(page).getByRole('switch')).toHaveCount(0)
  await expect(button(page, '添加供货商')).toHaveCount(0)
})

test('whoever is disabled can no longer be chosen for a material', async ({ app, page }) => {
  await app.open(LIST)
  const enabled = top(page).getByRole('switch', { name: '启用东海水产批发部' })
  await enabled.click()
  await dialog(page, '确认停用供货商（东海水产批发部）').getByRole('button', { name: '取消' }).click()
  await expect(enabled).toBeChecked()
  await enabled.click()
  await dialog(page, '确认停用').getByRole('button', { name: '确定' }).click()
  await expect(toast(page)).toHaveText('停用成功')
  await expect(enabled).not.toBeChecked()
  await app.open('/pages/traceability/purchase-declaration/material-add/index')
  await button(page, '水产类 0/3').click()
  await button(page, '+ 报单').first().click()
  await fieldSaying(page, '请选择供货商').click()
  // The list is empty only if the disabled supplier was the last one for this material.
  await expect(page.getByRole('dialog', { name: '选择供货商' })).toContainText('暂无关联供货商')
})

test('files are sent from a page of their own, which says how it went', async ({ app, page }) => {
  await app.open(`${folder}/upload/index`)
  const frame = page.frameLocator('iframe')
  const pdf = { name: '合同,2027.pdf', mimeType: 'application/pdf', buffer: Buffer.from('%PDF') }
  await frame.getByLabel('选择文件').setInputFiles(pdf)
  await expect(frame.getByRole('listitem')).toHaveText(/合同,2027\.pdf\s*上传成功/)
  await app.answer('/common/picture/cos', { code: 500, msg: '文件过大' })
  await frame.getByLabel('选择文件').setInputFiles(pdf)
  await expect(frame.getByRole('listitem').first()).toContainText('文件过大')
})

test('a test report is kept with its files; the figures follow, whatever is searched for', async ({
  app,
  page,
}) => {
  const sent = app.watch('/shop/supplier/updateTesting')
  await app.open(`${folder}/detail/index?supplierId=301`)
  await button(page, '检测报告（8/12）').click()
  const figure = (label: string) => top(page).locator('.figure-row > div').filter({ hasText: label })
  await expect(figure('缺失')).toHaveText('3缺失')
  await button(page, '状态').click()
  await page.getByRole('radio', { name: '缺失' }).click()
  await expect(card(page, '编号:')).toHaveCount(3)
  await expect(figure('原料总数')).toHaveText('12原料总数')

  await button(page, '番茄 缺失').click()
  for (const [name, mimeType, buffer] of [
    ['报告-番茄.pdf', 'application/pdf', Buffer.from('file')],
    ['现场.png', 'image/png', PIXEL],
  ] as const) {
    const chooser = page.waitForEvent('filechooser')
    await button(page, '选择文件').click()
    await (await chooser).setFiles({ name, mimeType, buffer })
    await expect(top(page).getByText(name.split('-').at(-1)!)).toBeVisible()
  }
  await fieldSaying(page, '请选择有效期').click()
  await chooseDays(page, '2027-12-31')
  // Both uploads have to be finished before the save, which sends the two stored files joined by a
  // comma.
  await expect(top(page).getByText('上传成功')).toHaveCount(2)
  await button(page, '保存').click()
  await expectPage(page, `${folder}/jc-list/index`)
  expect(sent[0].json).toMatchObject({ supplierId: '301', rawId: 1002, effectiveTime: '2027-12-31' })
  expect(sent[0].json.reportFile.split(',')).toHaveLength(2)
  // Saving leads back to the list with its filter still set: one of the three has its report now,
  // which leaves two.
  await expect(figure('缺失')).toHaveText('2缺失')
  await expect(card(page, '编号:')).toHaveCount(2)
})
