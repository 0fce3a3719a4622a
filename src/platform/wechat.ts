import { onPhone, platform } from './device'
import { getUuid } from './uuid'

const plugin = () => import('@capgo/capacitor-wechat')

/** Whether this device can ask WeChat who its user is. A browser can't. */
export async function hasWechat(): Promise<boolean> {
  const { VITE_WECHAT_APP_ID: appId, VITE_WECHAT_UNIVERSAL_LINK: universalLink } = import.meta.env
  // An iPhone closes an app that asks WeChat without its link.
  if (!onPhone || (platform === 'ios' && !universalLink)) return false
  const { CapacitorWechat } = await plugin()
  await CapacitorWechat.initialize({ appId, universalLink })
  return (await CapacitorWechat.isInstalled()).installed
}

/**
 * Asks the user for consent, in WeChat. Resolves with a code that the back end exchanges for the user, and rejects
 * when the user refuses.
 */
export async function askWechatConsent(): Promise<string> {
  const { CapacitorWechat } = await plugin()
  const state = getUuid()
  const answer = await CapacitorWechat.auth({ scope: 'snsapi_userinfo', state })
  if (answer.state !== state) throw new Error('Not the answer to this question')
  return answer.code
}

/**
 * Sends a page of the app's mini-program to a WeChat chat, as a card. Resolves with false when the user thinks better
 * of it and rejects when WeChat can't send it; while the user stays in WeChat there may be no answer.
 */
export async function shareMiniProgram(card: { title: string; picture: string; path: string }) {
  const { CapacitorWechat } = await plugin()
  try {
    await CapacitorWechat.share({
      type: 'miniprogram',
      // A chat, and the released version.
      scene: 0,
      miniProgramType: 0,
      title: card.title,
      imageUrl: card.picture,
      // Undefined without an id: only a missing id is refused on every phone, an empty text isn't.
      miniProgramUsername: import.meta.env.VITE_MINI_PROGRAM_ID || undefined,
      miniProgramPath: card.path,
      miniProgramWebPageUrl: import.meta.env.VITE_MINI_PROGRAM_WEB_PAGE,
    })
    return true
  } catch (error) {
    // A share that got no answer ends when the next one begins.
    if (/cancelled|superseded/.test(String(error))) return false
    throw error
  }
}
