import { ref } from 'vue'
import type { PlayerCommand } from '@/platform/channelPlayer'
import { platform } from '@/platform/device'

/**
 * Talks through a camera, as the player's reports allow: some let both sides speak at once, others only while a button
 * is held.
 */
export function useTalk(call: (name: PlayerCommand) => void) {
  /** Both sides speak. */
  const talking = ref(false)
  /** The button to hold is shown. */
  const byTurns = ref(false)
  const held = ref(false)
  /** The player may take a while to report that it talks; whoever taps again meanwhile still wants to. */
  let begun = false

  function hear(name: string, detail: string) {
    if (name === 'talkStatusSync') begun = talking.value = detail !== 'false'
    if (name !== 'getTalkAbility') return
    if (detail === 'EZTalkbackHalfDuplex') byTurns.value = true
    else if (talking.value) stop()
    else {
      begun = true
      call('startVoiceTalk')
    }
  }

  function stop() {
    begun = false
    call('stopVoiceTalk')
  }

  function hold(on: boolean) {
    held.value = on
    call(on ? 'voiceTalkDown' : 'voiceTalkUp')
  }

  /** Nobody is heard any more once the page, the camera or the button is gone. */
  function end() {
    if (begun) stop()
    if (byTurns.value) call(platform === 'ios' ? 'closeHalfTalk' : 'voiceTalkUp')
    talking.value = byTurns.value = held.value = false
  }

  return { talking, byTurns, held, ask: () => call('getTalkAbility'), hear, hold, end }
}
