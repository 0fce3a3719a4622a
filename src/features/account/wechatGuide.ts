import { getStored, setStored } from '@/services/storage'

const KEY = 'tabbar:center:storageShow'

/** The user has waved the guide to the WeChat binding away; it may return after the next visit to the sign-in page. */
export const isGuideDismissed = () => getStored(KEY) === true
export const dismissGuide = (dismissed: boolean) => setStored(KEY, dismissed)
