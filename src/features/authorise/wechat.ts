import type { WechatUser } from '@/features/centre/wechat'
import { JSON_TYPE, uRequest } from '@/services/http'

/** Exchanges the code of a WeChat sign-in for the id that WeChat gives the user in this app. */
export const mpWeixinLogin = (code: string) =>
  uRequest.post<{ openid?: string } | null>('/system/login/wechat/mp', { code }, JSON_TYPE)

export const decryptWXUserInfo = (answer: WechatUser & { code: string; openid?: string }) =>
  uRequest.post<{ openid?: string; unionid?: string } | null>('/system/login/wechat/mp/decrypt', answer)

interface WechatAccount {
  /** "1": no account is bound to this WeChat user. "2": signed in. "3": the password must be changed first. */
  status?: string | number
  token?: string
  phoneNo?: string | number
  userName?: string
}

/** Looks for the account that is bound to a WeChat user. */
export const WeixinAuthCheck = (user: { wxNickName: string; avatar: string; miniOpenId?: string }) =>
  uRequest.post<WechatAccount | null>('/system/login/check/openid', user, JSON_TYPE)
