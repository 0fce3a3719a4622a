import { App as Phone } from '@capacitor/app'
import { ScreenOrientation } from '@capacitor/screen-orientation'
import { SplashScreen } from '@capacitor/splash-screen'
import { onPhone } from '@/platform/device'
import { checkForUpdate } from '@/features/versions/update'
import { goBack, topPage } from '@/services/navigation'

/** What only a phone has: its upright screen, its back button, its launch screen. */
export async function settleOnPhone() {
  if (!onPhone) return
  await ScreenOrientation.lock({ orientation: 'portrait-primary' }).catch(console.error)
  await Phone.addListener('backButton', () => {
    if (topPage.value?.route.tab) Phone.exitApp()
    else goBack()
  })
  await SplashScreen.hide()
  await checkForUpdate()
}
