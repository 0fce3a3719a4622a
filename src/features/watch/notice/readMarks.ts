import { showToast, whileLoading } from '@/services/feedback'
import { refusalOf, type Reply } from '@/services/http'
import type { Readable } from './api'

/**
 * Marks all messages of a kind read: those on screen at once, the others by the back end. Where `loading` tells that
 * this is going on, a refusal is told, too.
 */
export async function markAllRead(list: { rows: Readable[] }, send: () => Promise<Reply>, loading?: string) {
  const mark = () => list.rows.forEach((row) => (row.isRead = 1))
  mark()
  const reply = await (loading ? whileLoading(loading, send, { mask: false }) : send())
  if (reply.code === 200) {
    // Further rows may have come meanwhile.
    mark()
    showToast('已清理所有未读消息红点')
  } else if (loading) showToast(refusalOf(reply))
  return reply
}
