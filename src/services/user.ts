import { SESSION_KEYS } from '@/platform/storageKeys'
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

export const storedUser = user.read
export const storeUser = user.write
export const forgetUser = user.remove

/** The same for callers that need single fields, which are there as long as somebody is signed in. */
export const getStorageUserInfo = (): Partial<UserInfo> => storedUser() ?? {}

/** Stall pickers see their own view of several pages. */
export const isPicker = (user = getStorageUserInfo()) => user.roleKey === 'shop_picking'
