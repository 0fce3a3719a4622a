import type { CapacitorConfig } from '@capacitor/cli'

const config: CapacitorConfig = {
  appId: 'com.zorvane.shop',
  appName: 'ZorvanePlenvora',
  webDir: 'dist',
  backgroundColor: '#ffffff',
  // As in a browser, whoever can't read the small print enlarges it with two fingers.
  zoomEnabled: true,
  plugins: {
    // The launch screen stays until the first page is drawn; the app then closes it.
    SplashScreen: { launchAutoHide: false, showSpinner: true, backgroundColor: '#ffffff' },
    // Dark letters on the app's light bars.
    SystemBars: { style: 'LIGHT', initialViewportFitValueHint: 'cover' },
  },
}

export default config
