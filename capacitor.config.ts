import type { CapacitorConfig } from '@capacitor/cli'

const config: CapacitorConfig = {
  appId: 'com.zorvane.shop',
  appName: 'ZorvanePlenvora',
  webDir: 'dist',
  backgroundColor: '#ffffff',
  // As in a browser, whoever can't read the small print enlarges it with two fingers.
  zoomEnabled: true,
  // Older web views can't read the app's code. Huawei numbers its own differently: the twelfth is new enough.
  android: { minWebViewVersion: 85, minHuaweiWebViewVersion: 12 },
  // Says what to update, and leads on into the app where the numbers were misleading.
  server: { errorPath: 'outdated.html' },
  plugins: {
    // The app closes the launch screen when its first page is drawn. Where the app can't run, it ends by itself.
    SplashScreen: { launchShowDuration: 5000, showSpinner: true, backgroundColor: '#ffffff' },
    // Dark letters on the app's light bars.
    SystemBars: { style: 'LIGHT', initialViewportFitValueHint: 'cover' },
  },
}

export default config
