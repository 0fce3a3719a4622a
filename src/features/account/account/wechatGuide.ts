import { LASTING_KEYS } from '@/platform/storageKeys'
import { storageItem } from '@/services/storage'

const dismissed = storageItem<boolean>(LASTING_KEYS.wechatGuide)

/** The user has dismissed the guide to the WeChat binding; it may return after the next visit to the sign-in page. */
export const isGuideDismissed = () => dismissed.read() === true
export const dismissGuide = dismissed.write
