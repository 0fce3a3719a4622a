/*
 * These tests change a store's public, sample and staff settings on their own pages and check both
 * the record that is sent and what the profile shows afterwards. The first walks through all three
 * from the profile, meeting each refusal before the valid save. The others open a settings page
 * directly, two of them on a store faked with app.answer, to prove that values in unusual forms
 * neither block a change elsewhere nor get lost. app.watch has to begin before the saves, because
 * the records are checked by their order.
 */
import { button, chooseDays, expect, expectPage, field, test, toast, top } from './app.ts'
import { pickPhotos } from './photos.ts'

const PROFILE = '/pages/shop/shop-info/index'

test('public, sample and staff settings are changed, and shown where they were opened', async ({
  app,
  page,
}) => {
  const saved = app.watch('/home/page/add/update/shop')
  // The exact title keeps a card apart from others whose titles merely contain it.
  const card = (title: string) =>
    top(page).locator('.card', { has: page.getByRole('heading', { name: title, exact: true }) })
  await app.open(PROFILE + '?tab=2')
  await button(page, '编辑').click()
  await expectPage(page, /public-info/)
  // A name in Latin letters is refused. That try sends nothing, so the first record watched is
  // already the one with the emptied licence.
  await field(page, '门店负责人').fill('Anna')
  await button(page, '保存').click()
  await expect(toast(page)).toHaveText('门店负责人必须是中文')
  await field(page, '门店负责人').fill('林晓')
  await card('食品经营许可证').getByRole('button', { name: '清空' }).click()
  await button(page, '保存').click()
  await expectPage(page, PROFILE)
  await expect(card('基础设置')).toContainText('林晓')
  await expect(card('食品经营许可证')).toContainText('未设置')
  // An emptied licence is sent as a blank and empty night hours as a dash, while the licence's
  // last day is left out altogether. The seats go along although nobody touched them here.
  expect(saved[0].json).toMatchObject({
    businessLicense: ' ',
    nightBusinessHours: '-',
    seatNum: expect.anything(),
  })
  expect(saved[0].json).not.toHaveProperty('licenseValidityEndTime')

  await top(page).getByRole('tab', { name: '关联设置' }).click()
  await button(page, '编辑').click()
  // 120 lies below the least weight of 125g and is refused; 130 passes and is shown as "130g".
  await field(page, '留样标准克重').fill('120')
  await button(page, '保存').click()
  await expect(toast(page)).toHaveText('留样标准克重不可低于125g')
  await field(page, '留样标准克重').fill('130')
  await button(page, '清空晚餐').click()
  await top(page).getByRole('switch', { name: '自动销样设置' }).click()
  await button(page, '保存').click()
  await expectPage(page, PROFILE)
  await expect(card('留样标准要求')).toContainText('130g')
  await expect(card('留样餐段')).not.toContainText('晚餐')
  await expect(card('自动销样设置')).toContainText('已启用')

  await top(page).getByRole('tab', { name: '员工设置' }).click()
  await button(page, '编辑').click()
  // The lower age is 55, as the profile shows later. An upper age of 54 would turn the range
  // round, while 63 gives 55-63.
  await field(page, '男，超龄').fill('54')
  await button(page, '保存').click()
  await expect(toast(page)).toHaveText('小值不能大于大值')
  await field(page, '男，超龄').fill('63')
  // The noon check has lost its hours but is still among the chosen kinds, so the save is refused.
  // Taking the kind away below makes the hours unnecessary.
  await button(page, '清空午检').click()
  await button(page, '保存').click()
  await expect(toast(page)).toHaveText('时间不能为空')
  await top(page).getByRole('button', { name: '晨检模式' }).click()
  const kinds = page.getByRole('dialog')
  // A choice that is cancelled must leave the field as it was, with morning and noon.
  await kinds.getByText('夜检', { exact: true }).click()
  await kinds.getByRole('button', { name: '取消' }).click()
  await expect(field(page, '晨检模式')).toHaveValue('晨检、午检')
  await top(page).getByRole('button', { name: '晨检模式' }).click()
  await kinds.getByText('午检', { exact: true }).click()
  // The confirming button may read either "确定" or "确认".
  await kinds.getByRole('button', { name: /^确[定认]/ }).click()
  await button(page, '保存').click()
  await expectPage(page, PROFILE)
  await expect(card('员工年龄设置')).toContainText('55-63岁')
  await expect(card('人员晨检设置')).not.toContainText('午检')
})

test('neither an album that was opened for nothing nor Enter empties the days of a licence', async ({
  app,
  page,
}) => {
  await app.open('/pages/shop/shop-info/public-info/index')
  const licence = top(page).locator('.card', {
    has: page.getByRole('heading', { name: '食品经营许可证', exact: true }),
  })
  // There are two buttons, first the beginning and then the end, so last() below means the end.
  const days = top(page).locator('.van-field', { hasText: '有效期' }).getByRole('button')
  await licence.getByRole('button', { name: '清空' }).click()
  await expect(days).toHaveText(['开始时间', '结束时间'])
  await days.last().click()
  await chooseDays(page, '2027-12-31')
  // The album is opened and closed with no photo, which must not count as a new licence that
  // starts with empty days.
  await pickPhotos(licence, [])
  await expect(licence.getByRole('button', { name: '添加图片' })).toBeVisible()
  // Enter in a form's field clicks the first submit button of that form. If "清空" were one, it
  // would empty the day just chosen.
  await field(page, '许可证编号').press('Enter')
  await expect(days).toHaveText(['开始时间', '2027-12-31'])
})

test('days written in words and figures with closing zeros are no hindrance to other changes', async ({
  app,
  page,
}) => {
  // The spreads only group the fields; no key occurs twice. The days are written in words and the
  // weight is the string "130.00", neither being the usual form.
  const profile = {
    ...{ shopId: 1, shopManager: '林晓', contacts: '13900002001', businessLicense: '/licence.jpeg' },
    ...{ licenseValidityBeginTime: '2023年1月2日', licenseValidityEndTime: '2097年2月18日' },
    ...{ complaintContact: '林晓', complaintContactPhone: '13900002001', standardItemWeight: '130.00' },
  }
  await app.answer('/business/shop/shop/message', { code: 200, data: profile })
  const saved = app.watch('/home/page/add/update/shop')
  await app.open('/pages/shop/shop-info/public-info/index')
  await top(page).getByLabel('经营范围', { exact: true }).fill('餐饮服务')
  await button(page, '保存').click()
  // The settings were opened by their address, with no profile behind them, so saving leads to a
  // tab page instead.
  await expectPage(page, /tabbar/)
  // The days go back letter for letter as they came, although only the scope was changed.
  expect(saved[0].json).toMatchObject({ ...profile, businessScope: '餐饮服务' })
  await app.open('/pages/shop/shop-info/relative-info/index')
  await top(page).getByLabel('联系人', { exact: true }).fill('王秀兰')
  await button(page, '保存').click()
  await expectPage(page, /tabbar/)
  // The weight "130.00" leaves as the number 130, which is the same amount and above the limit of
  // 125.
  expect(saved[1].json).toMatchObject({ complaintContact: '王秀兰', standardItemWeight: 130 })
  await app.open('/pages/shop/shop-info/staff-info/index')
  // The faked store has no checkModel at all, and the page says "未知" instead of assuming a kind.
  await expect(field(page, '晨检模式')).toHaveValue('未知')
})

test('a licence for ever and a 0 that came as a number are no hindrance, and stay', async ({ app, page }) => {
  // The end of the licence is a word and not a day, and the two settings with 0 are numbers where
  // a check for emptiness could take them for missing.
  const profile = {
    ...{ shopId: 1, shopManager: '林晓', contacts: '13900002001', businessLicense: '/licence.jpeg' },
    ...{ licenseValidityBeginTime: '2023-01-02', licenseValidityEndTime: '长期' },
    ...{ manAgeMin: 55, manAgeMax: 60, womanAgeMin: 50, womanAgeMax: 55, healthReport: 30 },
    ...{ staffAuthSet: 0, recruitmentSet: 0, checkModel: 1, checkTimeInterval: '06:00-08:30' },
  }
  await app.answer('/business/shop/shop/message', { code: 200, data: profile })
  const saved = app.watch('/home/page/add/update/shop')
  await app.open('/pages/shop/shop-info/public-info/index')
  await top(page).getByLabel('经营范围', { exact: true }).fill('餐饮服务')
  await button(page, '保存').click()
  await expect.poll(() => saved[0]?.json).toMatchObject({ licenseValidityEndTime: '长期' })
  await app.open('/pages/shop/shop-info/staff-info/index')
  await top(page).getByLabel('体检上报周期', { exact: true }).fill('60')
  await button(page, '保存').click()
  // Both zeros must stay 0. The text "不可录用" isn't in the faked store, so it is added on saving,
  // and the check model 1 goes out as the string "1".
  await expect
    .poll(() => saved[1]?.json)
    .toMatchObject({ staffAuthSet: 0, recruitmentSet: 0, recruitmentText: '不可录用', checkModel: '1' })
})
