import { App as Phone } from '@capacitor/app'
import { SplashScreen } from '@capacitor/splash-screen'
import { checkForUpdate } from '@/features/account/versions/update'
import { turnScreen } from '@/platform/orientation'
import { canGoBack, goBack } from '@/services/navigation'

/** What only a phone has: its upright screen, its back button, its launch screen. */
export async function settleOnPhone() {
  await turnScreen('portrait')
  await Phone.addListener('backButton', () => {
    const overlay = openOverlay()
    // A sheet or a dialog closes as by a tap beside it; one that must be answered stays. A film closes by its button.
    if (overlay) overlay.click()
    else if (canGoBack.value) goBack()
    else Phone.exitApp()
  })
  await SplashScreen.hide()
  await checkForUpdate()
}

const openOverlay = () =>
  Array.from(document.querySelectorAll<HTMLElement>('.van-overlay, .video-layer button'))
    .filter(
      (overlay) => overlay.getClientRects().length && getComputedStyle(overlay).visibility === 'visible',
    )
    .at(-1)
