import { SESSION_KEYS, userKey } from '@/platform/storageKeys'
import { storageItem } from './storage'

/** The signed-in user's summary. Absent fields are those the back end left out. */
export interface UserInfo {
  userId: number | string
  roleId: number | string
  customerName: string
  userName: string
  nickName: string
  is_dudao: string | number
  customerId: number | string
  /** "shop_picking" marks a stall picker. */
  roleKey: string
}

const user = storageItem<UserInfo>(SESSION_KEYS.user)
const lastUser = storageItem<Pick<UserInfo, 'userId' | 'roleKey'>>('last-user')

export const storedUser = user.read
export const storeUser = user.write
export function forgetUser() {
  const leaving = storedUser()
  if (leaving) lastUser.write({ userId: leaving.userId, roleKey: leaving.roleKey })
  user.remove()
}

/**
 * Who is signed in, or was last: data in the app's memory, and what pages have stored on the phone, belongs to this
 * user.
 */
export const latestUser = () => storedUser() ?? lastUser.read()

/**
 * Something that a user has begun. No other user sees it, and in a browser it is the same in all windows. It stays
 * when the session ends.
 */
export function userItem<T>(name: string) {
  const item = () => storageItem<T>(userKey(name, latestUser()?.userId ?? ''))
  /** Where earlier versions have left it. */
  const former = storageItem<T>(name)
  return {
    read: () => item().read() ?? former.read(),
    write(value: T) {
      item().write(value)
      former.remove()
    },
    remove() {
      item().remove()
      former.remove()
    },
  }
}

/** The same for callers that need single fields, which are there as long as somebody is signed in. */
export const getStorageUserInfo = (): Partial<UserInfo> => storedUser() ?? {}

/** Stall pickers see their own view of several pages. */
export const isPicker = (user = getStorageUserInfo()) => user.roleKey === 'shop_picking'
