import { EventBus, useEvent } from '@/services/events'
import type { Reply } from '@/services/http'
import { usePage } from '@/services/page'

/** Tells the pages that show the staff once something of theirs is saved. */
export async function telling<T>(saving: Promise<Reply<T>>) {
  const reply = await saving
  if (reply.code === 200) EventBus.$emit('staff-saved', undefined)
  return reply
}

/**
 * Reads anew when a save ends whose editor the user has left already. Whoever waits for it in the editor comes back
 * later, and then the page reads anyway.
 */
export function useLateSaves(read: () => void) {
  const { isTop } = usePage()
  useEvent('staff-saved', () => isTop() && read())
}
