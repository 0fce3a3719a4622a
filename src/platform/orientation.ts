import { onPhone } from './device'

/** Turns a phone's screen, however the phone is held. A browser's stays as it is. */
export async function turnScreen(way: 'portrait' | 'landscape') {
  if (!onPhone) return
  const { ScreenOrientation } = await import('@capacitor/screen-orientation')
  await ScreenOrientation.lock({ orientation: `${way}-primary` }).catch(console.error)
}
