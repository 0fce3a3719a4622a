import { readSecret, removeSecret, writeSecret } from '@/platform/secret'
import { LASTING_KEYS } from '@/platform/storageKeys'
import { storageItem } from '@/services/storage'

const PASSWORD = LASTING_KEYS.password

/** The account that signed in last on this phone. Its password is kept apart, where the phone keeps secrets. */
interface RememberedAccount {
  account: string
  rememberPassword: boolean
}

const remembered = storageItem<RememberedAccount>(LASTING_KEYS.account)
export const rememberedAccount = remembered.read

/** The remembered password, or an empty text. Without a remembered account it is deleted. */
export async function rememberedPassword() {
  if (rememberedAccount()?.rememberPassword) return (await readSecret(PASSWORD).catch(() => null)) ?? ''
  removeSecret(PASSWORD).catch(console.error)
  return ''
}

export async function rememberAccount(record: RememberedAccount, password: string) {
  remembered.write(record)
  await (record.rememberPassword ? writeSecret(PASSWORD, password) : removeSecret(PASSWORD)).catch(
    console.error,
  )
}

/** After a change of password: the account is still filled in at the next sign-in, the old password isn't. */
export function forgetPassword(account?: string) {
  const record = rememberedAccount()
  if (!record) return
  remembered.write({ ...record, account: account ?? record.account })
  removeSecret(PASSWORD).catch(console.error)
}
