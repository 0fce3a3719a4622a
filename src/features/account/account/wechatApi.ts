import { hasWechat } from '@/platform/wechat'
import { showToast } from '@/services/feedback'
import { uRequest } from '@/services/http'

/** The user as WeChat knows them, in WeChat's own names. */
export interface WechatUser {
  unionid: string
  nickname: string
  headimgurl: string
}

export const WECHAT_FAILED = '微信授权失败，请重新授权'

/** Whether WeChat can be asked who its user is; if not, the user is told why. */
export async function canAskWechat() {
  const installed = await hasWechat().catch(() => undefined)
  if (!installed) showToast(installed === false ? '请先安装微信或升级版本' : '授权失败')
  return installed === true
}

/** The user who gave the consent that the code stands for. Rejects when WeChat doesn't know them. */
export async function getWechatUser(code: string): Promise<WechatUser> {
  const reply = await uRequest.get<WechatUser | null>(import.meta.env.VITE_WECHAT_USER_PATH, { code })
  if (reply.code !== 200 || !reply.data?.unionid) throw new Error('No WeChat user for this code')
  return reply.data
}

/** Exchanges the code of a WeChat sign-in for the id that WeChat gives the user in this app. */
export const mpWeixinLogin = (code: string) =>
  uRequest.post<{ openid?: string } | null>('/system/login/wechat/mp', { code })

export const decryptWXUserInfo = (answer: WechatUser & { code: string; openid?: string }) =>
  uRequest.post<{ openid?: string; unionid?: string } | null>('/system/login/wechat/mp/decrypt', answer, {
    as: 'form',
  })

interface WechatAccount {
  /** "1": no account is bound to this WeChat user. "2": signed in. "3": the password must be changed first. */
  status?: string | number
  token?: string
  phoneNo?: string | number
  userName?: string
}

/** Looks for the account that is bound to a WeChat user. */
export const WeixinAuthCheck = (user: { wxNickName: string; avatar: string; miniOpenId?: string }) =>
  uRequest.post<WechatAccount | null>('/system/login/check/openid', user)

interface WechatBinding {
  bindWx?: boolean
  /** "0" until the user has dismissed the guide. */
  skipFlag?: string | number
}

export const checkBindWx = () => uRequest.get<WechatBinding | null>('/system/user/check/bind/wx')
export const addWxSkip = () => uRequest.get('/system/user/unbind/wx/skip')

export const wxBind = (user: { unionid: string; wxNickName: string; avatar: string }) =>
  uRequest.post('/system/login/bind', user)
export const wxUnbind = () => uRequest.post('/system/login/unbind')
