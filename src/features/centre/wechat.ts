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
