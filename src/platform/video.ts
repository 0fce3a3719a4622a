import { Capacitor, registerPlugin } from '@capacitor/core'

interface VideoSdk {
  initSdk(options: { token: unknown }): Promise<void>
}

/** Starts the video SDK with the back end's token. Where its plugin isn't installed, there is nothing to start. */
export async function initSdk(token: unknown) {
  if (Capacitor.isPluginAvailable('hikSdkInit'))
    await registerPlugin<VideoSdk>('hikSdkInit').initSdk({ token })
}
