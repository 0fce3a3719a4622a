import type { Channel, PlayerCommand } from './channelPlayer'
import { onPhone } from './device'

const films = `${import.meta.env.VITE_IMAGE_HOST}/demo/live`

/**
 * The film that stands in for a camera in a browser. Only the demo back end has such films: with a real one there is
 * none, so nobody takes a film for the live kitchen.
 */
export async function standInFilm({ deviceCode }: Channel) {
  if (onPhone) return undefined
  const reply = await fetch(`${films}/index.mp4`, { method: 'HEAD' }).catch(() => undefined)
  const isDemo = reply?.ok && reply.headers.get('content-type') === 'video/mp4'
  return isDemo ? `${films}/${encodeURIComponent(deviceCode ?? '')}.mp4` : undefined
}

/** What the SDK's player reports when it is asked to talk. Every other camera lets one side speak at a time. */
export function standInReport(
  name: PlayerCommand,
  { deviceCode }: Channel,
): [name: string, detail: string] | undefined {
  const byTurns = Number(deviceCode) % 2 === 0
  if (name === 'getTalkAbility') return [name, byTurns ? 'EZTalkbackHalfDuplex' : 'EZTalkbackFullDuplex']
  if (name === 'startVoiceTalk' || name === 'stopVoiceTalk')
    return ['talkStatusSync', String(name === 'startVoiceTalk')]
}
