import { askUser, showToast } from '@/services/feedback'
import { accepted, type Reply } from '@/services/http'
import { isAlike, merge, type Sent } from './merge'

interface Change<Value> {
  /** The record as it was when the user began, and as he has left it. */
  before: Value
  mine: Value
  /** Reads it as it is now. */
  load: () => Promise<Reply<Value | null>>
  /** What a save held that got no answer: it is no change of somebody else. */
  sent?: Sent
  /** It goes out as it was shown, and not with what others have changed meanwhile. */
  asShown?: boolean
}

/**
 * A record right before it is saved whole: as it is `now`, and with what the user has changed. Nothing if it can't be
 * read or is gone, or if somebody else has changed the same and the user would rather look at it again.
 */
export async function latest<Value extends object>({ before, mine, load, sent, asShown }: Change<Value>) {
  const reply = await load()
  if (!accepted(reply, 'message')) return
  const now = reply.data
  if (!now) return void showToast('这条记录已不存在，可能已被删除')
  const { value, clash } = merge(before, mine, now, sent)
  const isChanged = asShown ? !isAlike(before, now) && !isAlike(mine, now) : clash
  const question = { message: '这条记录刚被修改过', confirmText: '继续保存' }
  if (isChanged && !(await askUser(question))) return
  return { now, value: asShown ? merge(before, mine, before).value : value }
}
