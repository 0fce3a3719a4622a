import { pathTo, uRequest } from '@/services/http'

export interface CaptchaAnswer {
  captchaCode?: string
  captchaUuid?: string
}

/** 3 is the notice on faces, 4 the user agreement, 5 the privacy policy; `data` is HTML. */
export const getPrivacy = (document: 3 | 4 | 5) =>
  uRequest.get<string | null>(pathTo`/common/doc/protocol/${document}`)

/** `img` is a GIF in Base64. */
export const getCaptchaImage = () =>
  uRequest.get<{ img: string; uuid: string } | null>('/system/user/captcha/image')

/** Whether the account may sign in only with a captcha. */
export const captchaMechanismTrigger = (userName: string) =>
  uRequest.get<boolean>('/system/login/captcha/mechanism/trigger', { userName })

interface SignedIn {
  /** "1": the password must be changed first; then there is a phone number and no token. */
  code?: string | number
  phoneNo?: string | number
  token?: string
}

export const appLogin = (form: { username: string; password: string } & CaptchaAnswer) =>
  uRequest.post<SignedIn | null>('/system/login/app', form, { as: 'form' })

export const phoneLogin = (form: { phone: string; code: string }) =>
  uRequest.post<SignedIn | null>('/system/login/phone', { ...form, type: 'shop-app' }, { as: 'form' })

/** Sends the code that `phoneLogin` asks for. */
export const getLoginCode = (phoneNo: string) => uRequest.get('/system/login/send/code', { phoneNo })

/** Sends the code that `loginCheckCode` asks for. */
export const loginSendCode = (phoneNo: string) =>
  uRequest.post('/system/login/send/code', { phoneNo }, { as: 'form' })

/** Sends the code that `forgetCheckCode` asks for, and answers with the account that the phone belongs to. */
export const forgetSendCode = (userName: string, phoneNo: string) =>
  uRequest.post<string | null>(
    '/system/user/forget/send/code',
    { userName: userName || 'false', phoneNo },
    { as: 'form' },
  )

/** Refused where the phone isn't that of the account. */
export const checkUsernamePhoneno = (userName: string, phoneNo: string) =>
  uRequest.post('/system/user/check/username/phoneno', { userName, phoneNo }, { as: 'form' })

/** Whether the SMS code is checked only with a captcha. "2" is the change at sign-in, "1" a forgotten password. */
export const smsCaptchaMechanismTrigger = (smsType: string, mobile: string) =>
  uRequest.get<boolean>('/system/user/sms/captcha/mechanism/trigger', { mobile, smsType })

interface CodeCheck {
  /** "0": accepted. */
  code?: string | number
  msg?: string
}
type SmsAnswer = { phoneNo: string; code: string } & CaptchaAnswer

export const loginCheckCode = (answer: SmsAnswer) =>
  uRequest.post<CodeCheck | null>('/system/login/check/code', answer, { as: 'form' })

export const forgetCheckCode = (answer: SmsAnswer) =>
  uRequest.post<CodeCheck | null>('/system/user/forget/check/code', answer, { as: 'form' })

interface NewPassword {
  userName: string
  phoneNo: string
  password: string
  confirmPassword: string
}

/** Changes the password as the back end demands at a sign-in; a token in the answer completes that sign-in. */
export const modifyPassword = (form: NewPassword) =>
  uRequest.put<{ token?: string } | null>('/system/user/modify/password', { ...form, type: 1 })

/** Replaces a forgotten password. */
export const confirmModifyPassword = (form: NewPassword) =>
  uRequest.post<null>('/system/user/confirm/modify/password', { ...form, type: 2 })

/** Changes the password of the signed-in user. */
export const userModifyPwd = (form: { pwd: string; newPwd: string; confirmPwd: string }) =>
  uRequest.put('/system/user/modify/pwd', form, { as: 'form' })
