import { askUser } from '@/services/feedback'
import { dropParked, hasParked, reopenParked } from '@/services/navigation'
import { getToken } from '@/services/session'

/** Offers to reopen the pages on which the user was typing when the last session ended. */
export async function offerParked() {
  if (!hasParked()) return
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
