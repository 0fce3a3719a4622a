import { Capacitor } from '@capacitor/core'

/** False in a browser, where each capability falls back on what the browser has. */
export const onPhone = Capacitor.isNativePlatform()

export const platform = Capacitor.getPlatform() as 'android' | 'ios' | 'web'
