import { promiseTimeout } from '@vueuse/core'
import { showToast } from '@/services/feedback'
import { openPage } from '@/services/navigation'
import { storageItem } from '@/services/storage'
import { forgetSendCode } from './api'
import { prepareToLeadOn } from './leadOn'

/** Handed from page to page while a phone number is verified and a new password is set. */
interface Verification {
  phoneNo: string
  userName: string
  /** "reset": the back end demands a new password at the sign-in; "retrieve": the old one was forgotten. */
  pages: 'reset' | 'retrieve' | undefined
}

export const storedVerification = (): Verification => ({
  phoneNo: String(storageItem('phoneNo').read() ?? ''),
  userName: String(storageItem('userName').read() ?? ''),
  pages: storageItem<Verification['pages']>('pages').read(),
})

export function storeVerification(facts: Partial<Verification>) {
  for (const [name, value] of Object.entries(facts)) storageItem(name).write(value)
}

/** Called once the new password is set: forgets whose it is. */
export function forgetVerification() {
  for (const name of ['phoneNo', 'userName']) storageItem(name).remove()
}

/** Sends the code for a forgotten password; the back end tells which account the phone number belongs to. */
export async function sendRetrievalCode(userName: string, phoneNo: string) {
  const reply = await forgetSendCode(userName, phoneNo)
  if (reply.code === 200) storeVerification({ userName: reply.data ?? userName })
  return reply
}

/** The back end lets the account in only with a new password: leads there. */
export async function demandNewPassword(phoneNo: string, userName: string) {
  const leadOn = prepareToLeadOn()
  storeVerification({ phoneNo, userName })
  showToast('考虑到密码安全，请先重置密码')
  await promiseTimeout(1000)
  leadOn(() => openPage('/pages/security/login-reset/index'))
}
