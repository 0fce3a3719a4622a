import { onPhone } from './device'

const plugin = () => import('@capgo/capacitor-wechat')

/** Whether this device can ask WeChat who its user is. A browser can't. */
export async function hasWechat(): Promise<boolean> {
  if (!onPhone) return false
  const { CapacitorWechat } = await plugin()
  await CapacitorWechat.initialize({
    appId: import.meta.env.VITE_WECHAT_APP_ID,
    universalLink: import.meta.env.VITE_WECHAT_UNIVERSAL_LINK,
  })
  return (await CapacitorWechat.isInstalled()).installed
}

/**
 * Asks the user for consent, in WeChat. Resolves with a code that the back end exchanges for the user, and rejects
 * when the user refuses.
 */
export async function askWechatConsent(): Promise<string> {
  const { CapacitorWechat } = await plugin()
  const state = crypto.randomUUID()
  const answer = await CapacitorWechat.auth({ scope: 'snsapi_userinfo', state })
  if (answer.state !== state) throw new Error('Not the answer to this question')
  return answer.code
}
