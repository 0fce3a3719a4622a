import { noAnswer, type Reply, uRequest } from './http'
import { getToken, storedUser, storeUser, type UserInfo } from './session'

interface AuthUser {
  user: Omit<UserInfo, 'customerName' | 'roleKey'> & { isDudao?: string | number }
  customerName: string
  roleKey: string
}

/** A record that comes without its user is none. */
export async function withUser<Data extends { user: unknown }>(call: Promise<Reply<Data | null>>) {
  const reply = await call
  return reply.data?.user ? reply : { ...reply, data: null }
}

export const getAuthUserInfo = () => withUser(uRequest.get<AuthUser | null>('/system/user/info/get'))

/** Fetches and stores the signed-in user's summary; a refusal stores nothing and resolves all the same. */
export async function storageUserInfo() {
  const token = getToken()
  const { code, data } = await getAuthUserInfo()
  // Whoever has signed out meanwhile leaves nothing behind.
  if (code === 200 && data && token === getToken()) {
    const { userId, roleId, userName, nickName, is_dudao, customerId } = data.user
    const { customerName, roleKey } = data
    storeUser({ userId, roleId, customerName, userName, nickName, is_dudao, customerId, roleKey })
  }
  return data
}

/** The stored summary; when there is none, an empty record, and the summary is fetched for the next caller. */
export function getStorageUserInfo(): Partial<UserInfo> {
  const user = storedUser()
  if (!user) storageUserInfo().catch(noAnswer)
  return user ?? {}
}

/** Stall pickers see their own view of several pages. */
export const isPicker = () => getStorageUserInfo().roleKey === 'shop_picking'
