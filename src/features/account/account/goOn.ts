import { askUser } from '@/services/feedback'
import { dropParked, hasParked, reopenParked } from '@/services/navigation'
import { getToken, parkedBy, worker } from '@/services/session'

/** Gives back what was typed when the last session ended, if the same user is back in the same store. */
export async function offerParked(user: Promise<unknown>) {
  if (!hasParked()) return
  // Not every way to sign in has waited for who it is.
  await user
  if (worker() !== parkedBy) return dropParked()
  const goesOn = await askUser({
    message: '继续填写刚才的内容？',
    confirmText: '继续填写',
    cancelText: '不用了',
  })
  // This session has ended, too: the next one asks again.
  if (!getToken()) return
  if (goesOn === false) dropParked()
  else reopenParked()
}
