import { Capacitor } from '@capacitor/core'
import { version } from '../../package.json'

/** False in a browser, where each capability falls back on what the browser has. */
export const onPhone = Capacitor.isNativePlatform()

export const platform = Capacitor.getPlatform() as 'android' | 'ios' | 'web'

/** The version of the installed package; in a browser, that of this build. */
export async function installedVersion() {
  if (!onPhone) return version
  const { App } = await import('@capacitor/app')
  return (await App.getInfo()).version
}

/** Opens an address outside the app: a shop for apps, a download. */
export const openOutside = (url: string) => void window.open(url, onPhone ? '_system' : '_blank', 'noopener')
