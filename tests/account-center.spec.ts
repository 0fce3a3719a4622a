import type { Page } from '@playwright/test'
import { button, dialog, expect, expectPage, test, toast, top } from './app.ts'
import { PIXEL, pickPhotos } from './photos.ts'
import { signIn } from './sign-in.ts'
import { bePhoneWithWechat } from './wechat.ts'

const CENTRE = '/pages/tabbar/center/index'
const SIGN_IN = '/pages/security/login/index'
const HOME = '/pages/tabbar/first/index'
const wechatCheck = '/system/user/check/bind/wx'

const wechatSwitch = (page: Page) => page.getByRole('switch', { name: '微信绑定' })
const stored = (page: Page) => page.evaluate(() => Object.keys(localStorage))

/** On this phone the user has dismissed the guide to the WeChat binding. */
const withoutGuide = (page: Page) =>
  page.addInitScript(() => localStorage.setItem('tabbar:center:storageShow', 'true'))

test('whose profile comes without a user can still sign out', async ({ app, page }) => {
  await withoutGuide(page)
  await app.answer('/system/user/profile', { code: 200, data: { roleGroup: '店长' } })
  await app.open(CENTRE)
  await button(page, '退出登录').click()
  await expect(dialog(page, '确认退出登录？')).toBeVisible()
})

test('signing out ends the session and keeps the chosen store', async ({ app, page }) => {
  await withoutGuide(page)
  await app.open(CENTRE)
  await expect(page.getByRole('heading', { name: '陈慧，您好' })).toBeVisible()
  await button(page, '退出登录').click()
  await dialog(page, '确认退出登录？').getByRole('button', { name: '取消' }).click()
  await expect(dialog(page, '确认退出登录？')).toBeHidden()
  expect(await stored(page)).toContain('token')

  await button(page, '退出登录').click()
  await dialog(page, '确认退出登录？').getByRole('button', { name: '确定' }).click()
  await expectPage(page, SIGN_IN)
  const keys = await stored(page)
  expect(keys).toContain('choose-shop')
  expect(keys).not.toContain('token')
  expect(keys).not.toContain('userInfo')
})

test('a new avatar shows at once; a failed one leaves the old', async ({ app, page }) => {
  await app.open('/pages/center/detail/index')
  const avatar = page.getByAltText('头像')
  const before = await avatar.getAttribute('src')

  async function upload() {
    await page.getByText('头像', { exact: true }).click()
    const chooser = page.waitForEvent('filechooser')
    await page.getByRole('button', { name: '相册' }).click()
    await (await chooser).setFiles({ name: 'me.png', mimeType: 'image/png', buffer: PIXEL })
  }
  await app.answer('/system/user/profile/avatar', { code: 500, msg: '图片过大' })
  await upload()
  await expect(toast(page)).toHaveText('头像上传失败，请稍后重试')
  await expect(avatar).toHaveAttribute('src', before!)

  await page.unrouteAll()
  await upload()
  await dialog(page, '更新头像提示').getByRole('button', { name: '取消' }).click()
  await expect(avatar).toHaveAttribute('src', /^\/files\/avatar\//)

  await upload()
  await dialog(page, '更新头像提示').getByRole('button', { name: '确定' }).click()
  await expectPage(page, SIGN_IN)
  expect(await stored(page)).not.toContain('token')
})

test('the phone number is verified with the code that was sent to it', async ({ app, page }) => {
  await withoutGuide(page)
  await app.open(CENTRE, 'lijianping')
  const mark = page.getByRole('img', { name: '手机号未验证' })
  await expect(mark).toBeVisible()
  await page.getByText('个人资料').click()
  const userName = await page.getByText(/^lijianping-/).textContent()
  await page.getByRole('button', { name: '请验证' }).click()

  const popup = dialog(page, '验证手机号码')
  const confirm = popup.getByRole('button', { name: '确定' })
  const code = popup.getByPlaceholder('请输入验证码')
  await code.fill('123456')
  await confirm.click()
  await expect(toast(page)).toHaveText('请先获取验证码')
  await popup.getByRole('button', { name: '获取验证码' }).click()
  await expect(popup.getByRole('button', { name: /^\d+s后$/ })).toBeDisabled()
  await code.fill('12345')
  await confirm.click()
  await expect(toast(page)).toHaveText('请输入验证码')
  await code.fill('000000')
  await confirm.click()
  await expect(toast(page)).toHaveText('验证码错误，请重新输入')

  const codes = await page.request.get('/api/demo/codes', { params: { userName: userName! } })
  await code.fill((await codes.json()).data.sms)
  await confirm.click()
  await expect(page.getByText('已验证')).toBeVisible()
  await button(page, '返回').click()
  await expect(mark).toBeHidden()
})

test.describe('the WeChat switch', () => {
  test('goes back off where there is no WeChat', async ({ app, page }) => {
    await withoutGuide(page)
    await app.open(CENTRE)
    await expect(wechatSwitch(page)).not.toBeChecked()
    await wechatSwitch(page).click()
    await expect(toast(page)).toHaveText('请先安装微信或升级版本')
    await expect(wechatSwitch(page)).not.toBeChecked()
  })

  test('goes back off when the user refuses, or the back end', async ({ app, page }) => {
    await signIn(page, 'chenhui')
    await withoutGuide(page)
    await bePhoneWithWechat(page, false)
    await page.goto('/#' + CENTRE)
    await expect(wechatSwitch(page)).not.toBeChecked()
    await wechatSwitch(page).click()
    await expect(toast(page)).toHaveText('微信授权失败，请重新授权')
    await expect(wechatSwitch(page)).not.toBeChecked()

    await bePhoneWithWechat(page, true)
    await page.reload()
    await app.answer('/system/login/bind', { status: 500 })
    await expect(wechatSwitch(page)).not.toBeChecked()
    await wechatSwitch(page).click()
    await expect(toast(page)).toHaveText('无法获取数据，请稍后再试')
    await expect(wechatSwitch(page)).not.toBeChecked()
  })

  test('binds from the guide, stays on when releasing is cancelled, and releases', async ({ app, page }) => {
    const bound = app.watch('/system/login/bind')
    await signIn(page, 'chenhui')
    await bePhoneWithWechat(page, true)
    await page.goto('/#' + CENTRE)
    await button(page, '一键绑定').click()
    await expect(toast(page)).toHaveText('操作成功')
    await expect(wechatSwitch(page)).toBeChecked()
    expect(bound[0].json).toEqual({
      unionid: expect.stringContaining('union-'),
      wxNickName: '食堂小陈',
      avatar: '/demo/face/食堂小陈.svg',
    })

    const question = dialog(page, '解除微信绑定后')
    await wechatSwitch(page).click()
    await question.getByRole('button', { name: '取消' }).click()
    await expect(question).toBeHidden()
    await expect(wechatSwitch(page)).toBeChecked()
    await wechatSwitch(page).click()
    await question.getByRole('button', { name: '确定' }).click()
    await expect(wechatSwitch(page)).not.toBeChecked()
    await expect(button(page, '一键绑定')).toBeHidden()
  })
})

test('signing in through WeChat needs consent and a bound account', async ({ page }) => {
  const prompt = '/pages/security/login-prompt/index'
  await page.clock.install()
  await bePhoneWithWechat(page, false)
  await page.goto('/#' + prompt)
  await button(page, '去授权').click()
  await dialog(page, '请您同意微信授权').getByRole('button', { name: '账号登录' }).click()
  await expectPage(page, SIGN_IN)

  await bePhoneWithWechat(page, true)
  await page.goto('/#' + prompt)
  await page.reload()
  await button(page, '去授权').click()
  await expect(toast(page)).toHaveText('当前微信用户未绑定登录账号')
  await page.clock.fastForward(1000)
  await expectPage(page, SIGN_IN)
})

test('the guide stays away once it was dismissed on the phone, or skipped for good', async ({
  app,
  page,
}) => {
  await app.open(CENTRE)
  const guide = dialog(page, '开启微信绑定 ~ 快速扫码登入')
  await expect(guide).toBeVisible()
  for (const wave of [() => page.mouse.click(180, 60), () => page.keyboard.press('Escape')]) {
    await expect(guide).toBeVisible()
    await wave()
    await expect(guide).toBeHidden()
    await page.evaluate(() => localStorage.removeItem('tabbar:center:storageShow'))
    await page.reload()
  }
  await Promise.all([page.waitForResponse('**/system/user/unbind/wx/skip'), button(page, '跳过').click()])
  const [check] = await Promise.all([page.waitForResponse(`**${wechatCheck}`), page.reload()])
  expect((await check.json()).data.skipFlag).toBe('1')
  await expect(guide).toBeHidden()
})

test('feedback goes out once, without a photo that failed', async ({ app, page }) => {
  await page.clock.install()
  const sent = app.watch('/business/personal/center/problem/feedback')
  await app.open('/pages/center/feedback/index')
  await button(page, '提交').click()
  await expect(toast(page)).toHaveText('请选择反馈类型')
  await expect(top(page).locator('.van-field__error-message')).toHaveText('请选择反馈类型')
  await page.getByText('问题类型').click()
  await page.getByRole('radio', { name: 'APP反馈' }).click()
  await page.getByPlaceholder('请在此填写您的宝贵意见和建议，谢谢！').fill('希望晨检可以批量登记')

  await pickPhotos(top(page))
  await expect(page.getByText('上传成功')).toHaveCount(1)
  await app.answer('/common/picture/cos', { code: 500, msg: '图片服务繁忙' })
  await pickPhotos(top(page))
  await expect(page.getByRole('button', { name: '点击重试' })).toBeVisible()
  await expect(toast(page)).toHaveText('图片服务繁忙')

  await button(page, '提交').dblclick()
  await dialog(page, '没有上传成功').getByRole('button', { name: '仍要继续' }).click()
  await expect(toast(page)).toHaveText('你的关怀是我们迈向进步的动力')
  expect(sent).toHaveLength(1)
  expect(sent[0].json).toEqual({
    feedbackType: 2,
    feedbackContent: '希望晨检可以批量登记',
    feedbackImgs: expect.stringMatching(/^\/滨江教育后勤\/opinion\/[^,]+\.jpeg$/),
  })
  await page.clock.fastForward(1000)
  await expectPage(page, HOME)
})

test.describe('a scanned code', () => {
  const prefix = 'https://face.example.com/app/login/tip?'
  const later = '2099-01-01 00:00:00'

  async function scan(page: Page, text: string) {
    await page.getByText('扫一扫').first().click()
    await page.getByLabel('二维码内容').fill(text)
    await button(page, '确定').click()
  }

  for (const [text, route, shown] of [
    ['https://example.com', '/pages/center/qrcode-result/index', '无法识别的二维码'],
    [`${prefix}uuid=1&time=2020-01-01 00:00:00`, '/pages/center/qrcode-result/index', '二维码已过期'],
    [`${prefix}uuid=1&time=2020-01-01 00:00:00&type=2`, CENTRE, '二维码已过期'],
    [`${prefix}uuid=1&time=${later}`, '/pages/center/qrcode-result/index', '扫码授权登录确定'],
    [`${prefix}uuid=1&time=${later}&type=2&sn=A%2B1`, '/pages/center/antechamber-scan/index', 'A%2B1'],
    [`${prefix}uuid=1&time=${later}&type=3&sn=B2`, '/pages/center/traceability-scan/index', 'B2'],
    [`${prefix}uuid=1&time=${later}&type=4`, '/pages/security/traceability-login/index', '验收入库'],
    [`${prefix}uuid=1&time=${later}&type=9`, '/pages/security/sample-weight/index', '您正在授权登录'],
  ])
    test(`${text.replace(prefix, '')} leads to ${route}`, async ({ app, page }) => {
      await withoutGuide(page)
      await app.open(CENTRE)
      await scan(page, text)
      await expect(page.getByText(shown, { exact: true })).toBeVisible()
      await expectPage(page, route)
    })

  test('signs the other client in, once, and returns to the tab', async ({ app, page }) => {
    await page.clock.install()
    await withoutGuide(page)
    const answers = app.watch('/antechamber/scan/login/confirm')
    await app.open(CENTRE)
    await page.getByText('扫一扫').click()
    const chooser = page.waitForEvent('filechooser')
    await page.getByRole('dialog').getByText('相册').click()
    const picture = await page.request.get('/files/demo/codes/client.png')
    const file = { name: 'code.png', mimeType: 'image/png', buffer: await picture.body() }
    await (await chooser).setFiles(file)

    await button(page, '确定登录').dblclick()
    await expect(toast(page)).toHaveText('登录成功')
    await page.clock.fastForward(1000)
    await expectPage(page, CENTRE)
    expect(answers.map(({ query }) => query)).toEqual([{ uuid: 'demo-client', status: '2', shopId: '1' }])
  })

  test('can’t be confirmed inside another site', async ({ page, baseURL }) => {
    const address = `${baseURL}/#/pages/center/qrcode-result/index?uuid=9`
    const body = `<iframe src="${address}"></iframe>`
    await page.route('http://neighbour.localhost/', (route) =>
      route.fulfill({ contentType: 'text/html', body }),
    )
    await page.goto('http://neighbour.localhost/')
    await expect.poll(() => page.frames()[1].url()).toBe('chrome-error://chromewebdata/')
  })
})

test('whoever refuses another client can go on before the answer', async ({ app, page }) => {
  await withoutGuide(page)
  await app.open(CENTRE)
  await page.goto('/#/pages/center/qrcode-result/index?uuid=9')
  await page.route('**/antechamber/scan/login/confirm*', () => {})
  await button(page, '取消').click()
  await expectPage(page, CENTRE)
  await button(page, '退出登录').click()
  await expect(dialog(page, '确认退出登录？')).toBeVisible()
})

test('a refused device stays; a bound one shows it and leads home', async ({ app, page }) => {
  await page.clock.install()
  const answers = app.watch('/traceability/scan/login/traceability/confirm')
  await app.open('/pages/center/traceability-scan/index?uuid=7&deviceSn=SY-7')
  await app.answer('/traceability/scan/login/traceability/confirm', { code: 500, msg: '设备已离线' })
  await button(page, '绑定').click()
  await expect(toast(page)).toHaveText('设备已离线')
  await page.unrouteAll()
  await button(page, '绑定').click()
  await expect(page.getByText('该设备已绑定至“滨江第一中学食堂”')).toBeVisible()
  await page.clock.fastForward(2000)
  await expectPage(page, HOME)
  expect(answers.map(({ query }) => query)).toEqual(Array(2).fill({ uuid: '7', status: '2' }))
})

test('cancelling a scale’s sign-in leads home without waiting for the answer', async ({ app, page }) => {
  const answers = app.watch('/sample/scan/login/confirm')
  await app.open('/pages/security/sample-weight/index?uuid=8')
  await app.answer('/sample/scan/login/confirm', { status: 500 })
  await button(page, '取消').click()
  await expectPage(page, HOME)
  await expect.poll(() => answers[0]?.query).toEqual({ uuid: '8', status: '-1' })
})

test('what was cleared in a store’s details stays empty', async ({ app, page }) => {
  await app.open('/pages/center/shop-edit/index?shopId=1')
  const cell = (title: string) => top(page).locator('.van-cell').filter({ hasText: title })
  await expect(cell('联系方式')).toHaveText(/\d{11}$/)
  await button(page, '编辑').click()
  await top(page).getByPlaceholder('请输入联系方式').clear()
  await top(page).locator('textarea').last().clear()
  await button(page, '保存').click()
  await dialog(page, '是否确认修改门店信息').getByRole('button', { name: '确定' }).click()
  await expect(toast(page)).toHaveText('修改成功')
  await expect(cell('联系方式')).toHaveText('联系方式')
  await expect(cell('门店地址')).toHaveText('门店地址')
  await expect(cell('门店名称')).toHaveText(/滨江第一中学食堂$/)
})

test('a store’s record goes back as it came, but for what was changed', async ({ app, page }) => {
  const record = {
    shopId: 1,
    shopName: '一食堂',
    shopNo: 7,
    shopType: 2,
    lat: 30.2,
    lng: '120.2',
    area: { id: 3 },
  }
  await app.answer('/business/shop/1', { code: 200, data: record })
  const sent = app.watch('/business/shop/update/address')
  await app.open('/pages/center/shop-edit/index?shopId=1')
  await button(page, '编辑').click()
  await top(page).getByPlaceholder('请输入联系方式').fill('13900000001')
  await button(page, '保存').click()
  await dialog(page, '是否确认修改门店信息').getByRole('button', { name: '确定' }).click()
  await expect(toast(page)).toHaveText('修改成功')
  expect(sent[0].json).toEqual({ ...record, shopPhone: '13900000001' })
})
