import { Capacitor, registerPlugin } from '@capacitor/core'
import { onPhone } from './device'

/** One of a camera's channels, as the video SDK knows it. */
export interface Channel {
  deviceSn: string
  channelNo: number | string
  channelName?: string
  /** Opens the camera. */
  deviceCode?: string | null
}

/** The player's commands. Some exist only on Android, or only on an iPhone. */
export type PlayerCommand =
  | 'changeChannel'
  | 'stopRealPlay'
  | 'captureImage'
  | 'onBackPress'
  | 'horizontalScreen'
  | 'verticalScreen'
  | 'setOrientation'
  | 'disableOrientation'
  | 'cloudTouchStart'
  | 'cloudTouchStop'
  | 'cloudZoom'
  | 'getTalkAbility'
  | 'startVoiceTalk'
  | 'stopVoiceTalk'
  | 'voiceTalkDown'
  | 'voiceTalkUp'
  | 'closeHalfTalk'

/** What the player reports by itself: "fullScreenEvent" with "true" or "false", "navBackEvent", and others. */
type Report = (name: string, detail: string) => void

interface Frame {
  x: number
  y: number
  width: number
  height: number
  /** Something of the app lies over the player's place. */
  hidden: boolean
}

/** The video SDK's player: a view of the phone's own, over the web page. */
interface HikVideo {
  /** `playback` opens the player that finds and plays recordings, else the live one. */
  open(options: { data: Channel; playMode: string; playback: boolean; frame: Frame }): Promise<void>
  move(frame: Frame): Promise<void>
  call(options: { name: PlayerCommand; value?: unknown }): Promise<void>
  close(): Promise<void>
  addListener(
    event: 'report',
    listener: (report: { name: string; detail: unknown }) => void,
  ): Promise<{ remove(): Promise<void> }>
}

export interface ChannelPlayer {
  call(name: PlayerCommand, value?: unknown): void
  close(): void
}

export const hasChannelPlayer = () => onPhone && Capacitor.isPluginAvailable('hikVideo')

/** The picture that the player has taken: it names a file of the phone, or of the browser. */
export async function readCapture(path: string) {
  const picture = await (await fetch(Capacitor.convertFileSrc(path))).blob()
  return new File([picture], 'capture.jpg', { type: picture.type || 'image/jpeg' })
}

/** Plays a channel in an element's place, and stays there while the page scrolls or turns. */
export function openChannelPlayer(
  place: HTMLElement,
  channel: Channel,
  report: Report,
  playback = false,
): ChannelPlayer {
  const player = registerPlugin<HikVideo>('hikVideo')
  const quietly = (step: Promise<unknown>) => void step.catch(console.error)

  const frame = (): Frame => {
    const { x, y, width, height } = place.getBoundingClientRect()
    // A layer that only blocks touches, like the mask of a step, doesn't hide the picture.
    const top = document
      .elementsFromPoint(x + width / 2, y + height / 2)
      .find((one) => place.contains(one) || getComputedStyle(one).backgroundColor !== 'rgba(0, 0, 0, 0)')
    return { x, y, width, height, hidden: !top || !place.contains(top) }
  }
  let shown = frame()
  let next = 0
  function follow() {
    const now = frame()
    if (JSON.stringify(now) !== JSON.stringify(shown)) {
      shown = now
      quietly(player.move(now))
    }
    next = requestAnimationFrame(follow)
  }

  const listening = player.addListener('report', ({ name, detail }) => report(name, String(detail)))
  quietly(player.open({ data: { ...channel }, playMode: '1', playback, frame: shown }))
  follow()

  return {
    call: (name, value) => quietly(player.call({ name, value })),
    close() {
      cancelAnimationFrame(next)
      quietly(listening.then((listener) => listener.remove()))
      quietly(player.close())
    },
  }
}
