import { showToast } from '@/services/feedback'
import type { Reply } from '@/services/http'
import type { Readable } from './api'

/** Marks all messages of a kind read: those on screen at once, the others by the back end. */
export async function markAllRead(rows: Readable[], send: () => Promise<Reply>) {
  for (const row of rows) row.isRead = 1
  const reply = await send()
  if (Number(reply.code) === 200) showToast('已清理所有未读消息红点')
  return reply
}
