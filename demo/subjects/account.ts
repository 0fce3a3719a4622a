/*
 * Signs users in by password or phone code, and changes passwords. Two sets shared by all requests
 * steer this: a wrong try puts a user name or phone number into `suspects`, which demands a
 * captcha next time, and success takes it out. To reset a password, a code is sent, checkCode
 * marks the number as verified, and setPassword uses that mark up. The profile is kept apart, in
 * the user's world.
 */
import { CUSTOMER, findAccount, findByPhone, type Account } from '../accounts.ts'
import { Answer, openSession, refuse, type Api, type Call, type World } from '../api.ts'
import { captcha, sms } from '../codes.ts'
import { documents } from '../documents.ts'

/** Accounts and phone numbers with a wrong try behind them: the next one asks for a captcha. */
const suspects = new Set<string>()
/** Phone numbers that were verified and may set a new password. */
const verified = new Set<string>()

function checkCaptcha({ captchaCode, captchaUuid }: Call['body']) {
  const code = captcha.take(captchaUuid)
  if (!code) refuse('验证码已失效')
  if (code !== captchaCode) refuse('图形验证码错误,请重新输入')
}

function sendCode(phoneNo: string) {
  const person = findByPhone(phoneNo) ?? refuse('该手机号码未绑定账号')
  sms.send(phoneNo)
  // Hands back the user name, because setPassword needs it together with the phone number.
  return new Answer({ code: 200, message: '验证码发送成功', data: person.userName })
}

function checkCode({ body }: Call) {
  const { phoneNo, code } = body
  // For a suspect number the captcha comes first, so a wrong one ends the request before the phone
  // code is looked at.
  if (suspects.has(phoneNo)) checkCaptcha(body)
  if (!sms.accepts(phoneNo, code)) {
    suspects.add(phoneNo)
    // A wrong code is answered as a result with code "1" instead of a refusal.
    return { code: '1', msg: '验证码错误，请重新输入' }
  }
  suspects.delete(phoneNo)
  verified.add(phoneNo)
  return { code: '0', msg: '验证成功' }
}

function changePassword(person: Account, password: string, confirmation: string) {
  if (password !== confirmation) refuse('两次输入的密码不一致')
  if (password === person.password) refuse('新密码不能与原密码相同')
  person.password = password
  // From now on a password sign-in gets its token directly.
  person.mustChangePassword = false
}

/** Sets a new password for somebody who has verified the phone number. */
function setPassword({ body }: Call) {
  const person = findAccount(body.userName)
  // The number must belong to the account and have passed checkCode; one without the other is not
  // enough.
  if (person?.phoneNo !== body.phoneNo || !verified.has(body.phoneNo)) refuse('请先完成手机验证')
  changePassword(person!, body.password, body.confirmPassword)
  // Removed only after the change went through, so a refused password can be corrected without a
  // new code, while a further change needs one.
  verified.delete(body.phoneNo)
  return person!
}

/** The account's own details; changes stay. */
export const profileOf = (world: World) =>
  world.keep('profile', () => {
    // Copies the account once, when the profile is first asked for. Later calls get the same
    // object, which is how a new avatar or verified state lasts.
    const { userId, userName, nickName, phoneNo, is_dudao, roleName, roleKey } = world.account
    return {
      user: {
        userId,
        userName,
        nickName,
        avatar: `/demo/face/${nickName}.svg`,
        phonenumber: phoneNo,
        // The stall picker and whoever is new have not verified the phone number yet.
        verifyStatus: roleKey === 'shop_picking' || userName.startsWith('xinren') ? 0 : 1,
        isDudao: Number(is_dudao),
      },
      roleGroup: roleName,
      postGroup: roleName,
    }
  })

export default function account(api: Api) {
  api.open('GET', '/common/doc/protocol/:number', ({ params }) => documents[params.number])
  api.open('GET', '/system/user/captcha/image', () => captcha.create())

  api.open('GET', '/system/login/captcha/mechanism/trigger', ({ query }) =>
    suspects.has(findAccount(query.userName)?.userName ?? ''),
  )
  api.open('POST', '/system/login/app', ({ body }) => {
    const person = findAccount(body.username) ?? refuse('账号不存在')
    // Uses the name of the found account as the key, as the trigger route above does, so both
    // speak of the same entry.
    if (suspects.has(person.userName)) checkCaptcha(body)
    if (person.password !== body.password) {
      suspects.add(person.userName)
      refuse('密码错误,请重新输入')
    }
    suspects.delete(person.userName)
    if (!person.mustChangePassword) return { code: '0', token: openSession(person) }
    // Whoever must change the password gets a code on the phone and no token yet. The token
    // follows once setPassword has succeeded through the modify route.
    sms.send(person.phoneNo)
    return { code: '1', phoneNo: person.phoneNo }
  })

  api.open('GET', '/system/login/send/code', ({ query }) => sendCode(query.phoneNo))
  api.open('POST', '/system/login/phone', ({ body }) => {
    if (!sms.accepts(body.phone, body.code)) refuse('验证码错误，请重新输入')
    // The `!` relies on codes going only to numbers that belong to an account, which sendCode
    // checks before sending.
    return { token: openSession(findByPhone(body.phone)!) }
  })

  api.open('POST', '/system/user/check/username/phoneno', ({ body }) => {
    if (findAccount(body.userName)?.phoneNo !== body.phoneNo) refuse('账号与手机号码不匹配')
  })
  api.open('POST', '/system/login/send/code', ({ body }) => sendCode(body.phoneNo))
  api.open('POST', '/system/user/forget/send/code', ({ body }) => sendCode(body.phoneNo))
  api.open('GET', '/system/user/sms/captcha/mechanism/trigger', ({ query }) => suspects.has(query.mobile))
  api.open('POST', '/system/login/check/code', checkCode)
  api.open('POST', '/system/user/forget/check/code', checkCode)

  api.open('PUT', '/system/user/modify/password', (call) => ({ token: openSession(setPassword(call)) }))
  // `void` drops the returned account, which would otherwise become the answer, password included.
  api.open('POST', '/system/user/confirm/modify/password', (call) => void setPassword(call))
  api.put('/system/user/modify/pwd', ({ account, body }) => {
    // A signed-in user proves the change with the current password, so no phone verification is
    // needed here.
    if (account.password !== body.pwd) refuse('当前密码错误')
    changePassword(account, body.newPwd, body.confirmPwd)
  })

  // Only the demo has this: tests read here what a person reads on the phone or in the picture.
  api.open('GET', '/demo/codes', ({ query }) => {
    const phoneNo = findAccount(query.userName)?.phoneNo
    return { phoneNo, sms: sms.read(phoneNo ?? ''), captcha: captcha.read(query.captchaUuid) }
  })

  api.get('/system/user/info/get', ({ account }) => {
    const { userId, userName, nickName, is_dudao, roleKey } = account
    const { customerId, customerName } = CUSTOMER
    return {
      user: { userId, roleId: 10, userName, nickName, is_dudao, isDudao: is_dudao, customerId },
      customerName,
      roleKey,
    }
  })

  api.get('/system/user/profile', ({ world }) => profileOf(world))
}
