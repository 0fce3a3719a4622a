import { askWechatConsent } from '@/platform/wechat'
import { refusalOf, uRequest } from '@/services/http'

/** The user as WeChat knows them, in WeChat's own names. */
export interface WechatUser {
  unionid: string
  nickname: string
  headimgurl: string
}

/** Lets the user sign in to WeChat. Rejects when they refuse, or when WeChat doesn't know them. */
export async function signInToWechat(): Promise<WechatUser & { code: string }> {
  const code = await askWechatConsent()
  const reply = await uRequest.get<WechatUser | null>(import.meta.env.VITE_WECHAT_USER_PATH, { code })
  if (Number(reply.code) !== 200 || !reply.data?.unionid) throw new Error(refusalOf(reply))
  return { ...reply.data, code }
}
