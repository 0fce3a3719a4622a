import { App as Phone } from '@capacitor/app'
import { SplashScreen } from '@capacitor/splash-screen'
import { checkForUpdate } from '@/features/account/versions/update'
import { turnScreen } from '@/platform/orientation'
import { canGoBack, goBack, leadsHome, topPage } from '@/services/navigation'
import { closeLayer } from './layers'

/**
 * Sets up what only a phone has: its upright screen, its back button, its launch screen. A user who has just signed in
 * has been offered a new version already.
 */
export async function settleOnPhone(hasJustSignedIn = false) {
  await turnScreen('portrait')
  await Phone.addListener('backButton', () => {
    if (closeLayer()) return
    const { stepBack } = topPage.value!
    if (stepBack) stepBack()
    else if (canGoBack.value || leadsHome(topPage.value!)) goBack()
    else Phone.exitApp()
  })
  await SplashScreen.hide()
  if (!hasJustSignedIn) await checkForUpdate()
}
