import type { Page } from '@playwright/test'
import { button, dialog, expect, expectPage, test, toast, top } from './app.ts'
import { signInAs } from './session.ts'
import { twinOf } from './sign-in.ts'

const PASSWORD = 'Canteen2027'
const HOME = '/pages/tabbar/first/index'
const SIGN_IN = '/pages/security/login/index'

const field = (page: Page, placeholder: string) => top(page).getByPlaceholder(placeholder)

/** Opens the sign-in page on a phone whose user has agreed to the privacy policy before. */
async function openSignIn(page: Page) {
  await page.clock.install()
  await page.addInitScript(() => localStorage.setItem('agreePrivacy', 'true'))
  await page.goto('/#' + SIGN_IN)
}

/** Waits for a message, and skips the second for which the app lets the user read it. */
async function read(page: Page, message: string) {
  await expect(toast(page)).toHaveText(message)
  await page.clock.fastForward(1000)
}

/** The phone number of an account, and the codes that a person would read on that phone and in a captcha. */
async function codesOf(page: Page, userName: string, captchaUuid = '') {
  const reply = await page.request.get('/api/demo/codes', { params: { userName, captchaUuid } })
  return (await reply.json()).data as { phoneNo: string; sms: string; captcha: string }
}

/** What is in the picture that the step brings up. */
async function captchaShownBy(page: Page, step: () => Promise<void>) {
  const [reply] = await Promise.all([page.waitForResponse('**/system/user/captcha/image'), step()])
  const { uuid } = (await reply.json()).data
  await expect(page.getByAltText('图形验证码')).toBeVisible()
  return (await codesOf(page, '', uuid)).captcha
}

test('the first sign-in on a phone asks for consent, then leads to the only store', async ({ page, app }) => {
  const sent = app.watch('/system/login/app')
  await page.goto('/#' + SIGN_IN)
  // Some keyboards put a blank behind each word.
  await field(page, '请输入账号或者手机号码').fill(twinOf('chenhui') + ' ')
  await field(page, '请输入登录密码').fill(PASSWORD)
  await button(page, '登录').click()
  await expect(toast(page)).toHaveText('请先阅读并同意相关协议')

  const policy = dialog(page, '用户隐私政策')
  await expect(policy).toContainText('我们收集的信息')
  await policy.getByRole('button', { name: '不同意' }).click()
  await dialog(page, '若不同意协议').getByRole('button', { name: '取消' }).click()
  await expect(policy).toBeHidden()
  await expect(top(page).getByLabel('我已阅读并同意')).not.toBeChecked()

  await top(page).getByLabel('我已阅读并同意').check()
  await policy.getByRole('button', { name: '同意', exact: true }).click()
  await expect(top(page).getByLabel('我已阅读并同意')).toBeChecked()
  expect(sent).toHaveLength(0)
  await button(page, '登录').click()
  await expectPage(page, HOME)
  expect(sent).toHaveLength(1)
  expect(sent[0].body).not.toContain('captcha')
})

test('the password is remembered only while the user asks for it', async ({ page }) => {
  await openSignIn(page)
  const userName = twinOf('chenhui')
  for (const remember of [true, false]) {
    await top(page).getByLabel('记住密码').setChecked(remember)
    await signInAs(page, userName)
    await read(page, '登录成功，即将跳转')
    await expectPage(page, HOME)

    await page.goto('/#' + SIGN_IN)
    await expectPage(page, SIGN_IN)
    await page.reload()
    await expect(field(page, '请输入账号或者手机号码')).toHaveValue(userName)
    await expect(field(page, '请输入登录密码')).toHaveValue(remember ? PASSWORD : '')
    await expect(top(page).getByLabel('记住密码')).toBeChecked({ checked: remember })
    expect(await page.evaluate(() => JSON.stringify(localStorage))).not.toContain(PASSWORD)
  }
})

test('a remembered password can be used, but not looked at', async ({ page }) => {
  await openSignIn(page)
  await top(page).getByLabel('记住密码').check()
  await signInAs(page, twinOf('chenhui'))
  await expectPage(page, HOME)
  await page.goto('/#' + SIGN_IN)
  await expectPage(page, SIGN_IN)
  await page.reload()

  const password = field(page, '请输入登录密码')
  const eye = top(page).getByRole('button', { name: '显示密码' })
  await expect(password).toHaveValue(PASSWORD)
  await expect(eye).toBeHidden()
  await password.press('End')
  await password.press('x')
  await expect(eye).toBeHidden()

  await password.press('ControlOrMeta+a')
  await password.press('y')
  await expect(eye).toBeVisible()
  await password.press('ControlOrMeta+z')
  await expect(eye).toBeHidden()
  await password.fill('')
  await password.press('y')
  await eye.click()
  await expect(password).toHaveAttribute('type', 'text')
  await expect(password).toHaveValue('y')

  // A remembered password without its account is deleted.
  await page.evaluate(() => localStorage.removeItem('storageAccountPassword'))
  await page.reload()
  await expect(top(page).getByLabel('记住密码')).not.toBeChecked()
  await expect.poll(() => page.evaluate(() => Object.values(sessionStorage).join())).not.toContain(PASSWORD)
  await expect(password).toHaveValue('')
})

test('where the browser refuses its storage, the app works all the same', async ({ page }) => {
  await page.addInitScript(() => {
    for (const name of ['localStorage', 'sessionStorage'])
      Object.defineProperty(window, name, {
        get() {
          throw new DOMException('Access is denied', 'SecurityError')
        },
      })
  })
  await page.goto('/#' + SIGN_IN)
  await field(page, '请输入账号或者手机号码').fill(twinOf('chenhui'))
  await field(page, '请输入登录密码').fill(PASSWORD)
  await top(page).getByLabel('我已阅读并同意').check()
  await dialog(page, '用户隐私政策').getByRole('button', { name: '同意', exact: true }).click()
  await button(page, '登录').click()
  await expectPage(page, HOME)
  await expect(button(page, '滨江第一中学食堂')).toBeVisible()
})

test('after a wrong password a captcha guards the account, under its phone number too', async ({ page }) => {
  await openSignIn(page)
  const userName = twinOf('chenhui')
  await signInAs(page, userName, 'Canteen2026')
  await expect(toast(page)).toHaveText('密码错误,请重新输入')

  await field(page, '请输入账号或者手机号码').fill((await codesOf(page, userName)).phoneNo)
  await field(page, '请输入登录密码').fill(PASSWORD)
  const question = dialog(page, '输入图形验证码')
  await captchaShownBy(page, () => button(page, '登录').click())
  await question.getByRole('button', { name: '确定' }).click()
  await expect(toast(page)).toHaveText('请输入图形验证码')

  await question.getByPlaceholder('输入验证码').fill('nope')
  const code = await captchaShownBy(page, () => question.getByRole('button', { name: '确定' }).click())
  await expect(toast(page)).toHaveText('图形验证码错误,请重新输入')
  await expect(question.getByPlaceholder('输入验证码')).toHaveValue('')

  await question.getByPlaceholder('输入验证码').fill(code)
  await question.getByRole('button', { name: '确定' }).click()
  await read(page, '登录成功，即将跳转')
  await expectPage(page, HOME)
})

test('a phone code signs in; another one can be asked for after a minute', async ({ page, app }) => {
  await openSignIn(page)
  const userName = twinOf('zhoumin')
  const { phoneNo } = await codesOf(page, userName)
  const sent = app.watch('/system/login/send/code')
  await top(page).getByRole('tab', { name: '手机验证登录' }).click()
  await top(page).getByLabel('我已阅读并同意').check()
  await field(page, '请输入内部授权手机号登录').fill(phoneNo)
  await field(page, '请输入验证码').fill('123456')
  await button(page, '登录').click()
  await expect(toast(page)).toHaveText('请先获取验证码')

  await button(page, '获取验证码').click()
  await expect(toast(page)).toHaveText('验证码发送成功')
  await button(page, '60s').click()
  await page.clock.runFor(59_000)
  await expect(button(page, '1s')).toBeVisible()
  await page.clock.runFor(1000)
  await button(page, '重新获取').click()
  await expect(button(page, '60s')).toBeVisible()
  expect(sent).toHaveLength(2)

  await field(page, '请输入验证码').fill((await codesOf(page, userName)).sms)
  await button(page, '登录').click()
  await read(page, '登录成功，即将跳转')
  await expectPage(page, '/pages/tabbar/shops/index')
})

test('an account that must change its password does so and lands on home', async ({ page, app }) => {
  await openSignIn(page)
  const userName = twinOf('xinren')
  await signInAs(page, userName)
  await read(page, '考虑到密码安全，请先重置密码')
  expect(await page.evaluate(() => localStorage.getItem('token'))).toBeNull()

  const { phoneNo, sms } = await codesOf(page, userName)
  await expect(top(page)).toContainText(`${phoneNo.slice(0, 3)}*****${phoneNo.slice(8)}`)
  await button(page, '能').click()
  await top(page).getByRole('textbox', { name: '验证码' }).fill(sms)
  await read(page, '验证成功')

  const change = app.watch('/system/user/modify/password')
  await field(page, '请输入新密码').fill('Xy12345z')
  await field(page, '请再次输入新密码').fill('Xy13579zz')
  await expect(button(page, '确认修改')).toBeDisabled()
  await field(page, '请输入新密码').fill('Xy13579z')
  await button(page, '确认修改').click()
  await expect(toast(page)).toHaveText('两次输入密码不一致')
  expect(change).toHaveLength(0)

  await field(page, '请再次输入新密码').fill('Xy13579z')
  await button(page, '确认修改').click()
  await read(page, '重置成功，即将跳转')
  await expectPage(page, HOME)
  expect(change[0].json).toEqual({
    ...{ userName, phoneNo, type: 1 },
    ...{ password: 'Xy13579z', confirmPassword: 'Xy13579z' },
  })
})

test('whoever reads on after signing in is not disturbed, and is led into the app on the way back', async ({
  page,
  app,
}) => {
  await openSignIn(page)
  const answer = await app.hold('/shop/user/user/bind/shop/num')
  const accepted = page.waitForRequest('**/shop/user/user/bind/shop/num*')
  await signInAs(page, twinOf('chenhui'))
  await accepted
  await button(page, '《隐私政策》').click()
  answer()
  await read(page, '登录成功，即将跳转')
  await expectPage(page, '/pages/security/privacy/index')
  await page.goBack()
  await expectPage(page, HOME)
})

test('whoever goes back after a forced change of password is led into the app all the same', async ({
  page,
  app,
}) => {
  await openSignIn(page)
  const userName = twinOf('xinren')
  // A user who is reading the agreement at that moment is led to the new password, too.
  await page.clock.pauseAt(Date.now() + 5000)
  await signInAs(page, userName)
  await expect(toast(page)).toHaveText('考虑到密码安全，请先重置密码')
  await button(page, '《用户使用协议》').click()
  await page.clock.runFor(1000)
  await page.clock.resume()
  await page.goBack()
  await button(page, '能').click()
  await top(page)
    .getByRole('textbox', { name: '验证码' })
    .fill((await codesOf(page, userName)).sms)
  await read(page, '验证成功')

  const answer = await app.hold('/shop/user/user/bind/shop/num')
  await field(page, '请输入新密码').fill('Xy13579z')
  await field(page, '请再次输入新密码').fill('Xy13579z')
  await button(page, '确认修改').click()
  await page.goBack()
  await expectPage(page, '/pages/security/login-validation/index')
  answer()
  await read(page, '重置成功，即将跳转')
  await expectPage(page, HOME)
})

test('a mistyped code can be corrected while a captcha is due', async ({ page, app }) => {
  await openSignIn(page)
  await app.answer('/system/user/sms/captcha/mechanism/trigger', { code: 200, data: true })
  const userName = twinOf('chenhui')
  await button(page, '找回密码').click()
  await field(page, '请输入登录账号').fill(userName)
  await field(page, '请输入手机号码').fill((await codesOf(page, userName)).phoneNo)
  await button(page, '下一步').click()
  const boxes = top(page).getByRole('textbox', { name: '验证码' })
  await expect(boxes).toBeVisible()
  const { sms } = await codesOf(page, userName)
  const last = sms[5]
  await boxes.fill(sms.slice(0, 5) + ((Number(last) + 1) % 10))
  const question = dialog(page, '输入图形验证码')
  await question.getByRole('button', { name: '取消' }).click()
  await expect(question).toBeHidden()

  await boxes.click({ position: { x: 10, y: 10 } })
  await expect(question).toBeHidden()
  const captcha = await captchaShownBy(page, async () => {
    await page.keyboard.press('Backspace')
    await page.keyboard.type(last)
  })
  await question.getByPlaceholder('输入验证码').fill(captcha)
  await question.getByRole('button', { name: '确定' }).click()
  await read(page, '验证成功')
  await expectPage(page, '/pages/security/login-password/index')
})

test('a forgotten password is replaced, also by somebody who forgot the account', async ({ page }) => {
  await openSignIn(page)
  const userName = twinOf('chenhui')
  const { phoneNo } = await codesOf(page, userName)
  await button(page, '找回密码').click()
  await field(page, '请输入登录账号').fill('somebody')
  await field(page, '请输入手机号码').fill('12800000000')
  await button(page, '下一步').click()
  await expect(toast(page)).toHaveText('请输入正确的手机号码')
  await expect(field(page, '请输入手机号码')).toHaveAttribute('aria-invalid', 'true')
  await field(page, '请输入手机号码').fill(phoneNo)
  await expect(field(page, '请输入手机号码')).toHaveAttribute('aria-invalid', 'false')
  await button(page, '下一步').click()
  await expect(toast(page)).toHaveText('账号与手机号码不匹配')

  await button(page, '忘记账号？').click()
  await button(page, '下一步').click()
  await expect(top(page)).toContainText('60s 后重试')
  const boxes = top(page).getByRole('textbox', { name: '验证码' })
  const trigger = '**/sms/captcha/mechanism/trigger*'
  await page.route(trigger, (route) => route.abort(), { times: 1 })
  await boxes.fill('000000')
  await expect(toast(page)).toHaveText('无法获取数据，请稍后再试')
  await boxes.click()
  await expect(toast(page)).toHaveText('验证码错误，请重新输入')
  await expect(boxes).toHaveValue('')

  // After a wrong code the next one needs a captcha, too.
  const { sms } = await codesOf(page, userName)
  const captcha = await captchaShownBy(page, () => boxes.fill(sms))
  await page.getByPlaceholder('输入验证码').fill(captcha)
  await page.getByRole('button', { name: '确定' }).click()
  await read(page, '验证成功')
  await expectPage(page, '/pages/security/login-password/index')
  await page.goBack()
  await expectPage(page, '/pages/security/login-validation/index')
  await expect(page.getByRole('dialog')).toBeHidden()
  // A code counts once; the right one leads on again.
  await boxes.click()
  await expectPage(page, '/pages/security/login-password/index')
  await field(page, '请输入新密码').fill('Autumn2028')
  await field(page, '请再次输入新密码').fill('Autumn2028')
  await button(page, '确认修改').click()
  await read(page, '重置成功，请登录')

  await expectPage(page, SIGN_IN)
  expect(await page.evaluate(() => localStorage.phoneNo ?? localStorage.userName)).toBeUndefined()
  await signInAs(page, userName, 'Autumn2028')
  await read(page, '登录成功，即将跳转')
  await expectPage(page, HOME)
})

test('a failed sign-in keeps what was typed, and a double tap signs in once', async ({ page, app }) => {
  await openSignIn(page)
  await signInAs(page, twinOf('chenhui'), 'short')
  await expect(toast(page)).toHaveText('密码不足8位')
  await expect(top(page).locator('[aria-invalid=true]')).toHaveAttribute('placeholder', '请输入登录密码')

  const path = '/system/login/phone'
  const sent = app.watch(path)
  await top(page).getByRole('tab', { name: '手机验证登录' }).click()
  const userName = twinOf('chenhui')
  await field(page, '请输入内部授权手机号登录').fill((await codesOf(page, userName)).phoneNo)
  await app.answer('/system/login/send/code', { code: 500, msg: '发送过于频繁' })
  await button(page, '获取验证码').click()
  await expect(toast(page)).toHaveText('发送过于频繁')
  await page.unrouteAll()
  await button(page, '获取验证码').click()
  await expect(button(page, '60s')).toBeVisible()
  await field(page, '请输入验证码').fill((await codesOf(page, userName)).sms)

  await app.answer(path, { status: 500 })
  await button(page, '登录').click()
  await expect(toast(page)).toHaveText('无法获取数据，请稍后再试')
  await app.answer(path, { code: 500, message: '该账号已停用' })
  await button(page, '登录').click()
  await expect(toast(page)).toHaveText('该账号已停用')

  await page.unrouteAll()
  await button(page, '登录').dblclick()
  await read(page, '登录成功，即将跳转')
  await expectPage(page, HOME)
  expect(sent).toHaveLength(3)
})

test('a sign-in that ends half way says why, and can be tried again', async ({ page, app }) => {
  await openSignIn(page)
  await app.answer('/system/login/app', { code: 200, data: null })
  await signInAs(page, twinOf('zhoumin'))
  await read(page, '无法获取数据，请稍后再试')
  await page.unrouteAll()

  // Nobody gets in without a role, or without a list of stores.
  for (const path of ['/system/user/info/get', '/shop/user/user/bind/shop/num']) {
    for (const [reply, words] of [
      [{ code: 500, msg: '系统繁忙' }, '系统繁忙'],
      [{ status: 502 }, '无法获取数据，请稍后再试'],
      [{ code: 401 }, '需要您的登录授权'],
    ] as const) {
      await app.answer(path, reply)
      await button(page, '登录').click()
      await expect(toast(page)).toHaveText(words)
    }
    await page.unrouteAll()
  }
  expect(await page.evaluate(() => sessionStorage.getItem('token'))).toBeNull()

  await button(page, '登录').click()
  await read(page, '登录成功，即将跳转')
  await expectPage(page, '/pages/tabbar/shops/index')
  // A store must be chosen first: there is no button to the home tab.
  await expect(top(page).getByText('可选门店')).toBeVisible()
  await expect(button(page, '首页')).toBeHidden()
})

test('a captcha whose picture hangs can be exchanged and answered', async ({ page, app }) => {
  await openSignIn(page)
  await app.answer('/system/login/captcha/mechanism/trigger', { code: 200, data: true })
  await page.route('**/system/user/captcha/image', () => {}, { times: 1 })
  await signInAs(page, twinOf('chenhui'))
  const code = await captchaShownBy(page, () => page.getByText('点击图片刷新').click())
  await page.getByPlaceholder('输入验证码', { exact: true }).fill(code)
  await page.getByRole('button', { name: '确定' }).click()
  await read(page, '登录成功，即将跳转')
  await expectPage(page, HOME)
})

test('a signed-in user changes the password and signs in again', async ({ page, app }) => {
  await page.clock.install()
  await app.open('/pages/center/reset-password/index')
  const change = async (old: string) => {
    await field(page, '请输入当前登录密码').fill(old)
    await field(page, '请输入新密码').fill('Winter2028')
    await field(page, '请再次输入新密码').fill('Winter2028')
    await button(page, '确认修改').click()
  }
  await change('wrong')
  await expect(toast(page)).toHaveText('密码8-25位')
  const { userName } = await page.evaluate(() => JSON.parse(localStorage.getItem('userInfo')!))
  await field(page, '请输入新密码').fill(`A1${userName}`)
  await expect(button(page, '确认修改')).toBeDisabled()
  await change('Canteen2026')
  await expect(toast(page)).toHaveText('当前密码错误')
  await change(PASSWORD)
  await expect(toast(page)).toHaveText('修改密码成功,请重新登录')
  await page.clock.fastForward(1500)
  await expectPage(page, SIGN_IN)
  expect(await page.evaluate(() => localStorage.getItem('token'))).toBeNull()
})
