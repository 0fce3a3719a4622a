import { getAuthUserInfo, userInfoOf } from '@/features/account/account/profileApi'
import { holdsEntries } from '@/services/navigation'
import { HOME } from '@/services/routes'
import { beginAnew, getToken } from '@/services/session'
import { hasOneShop, storedShop } from '@/services/shop'
import { storedUser, storeUser } from '@/services/user'

/**
 * Reads the user's record anew, at each start and on each new day. If the role has changed, open pages still follow
 * the old one, so the app begins anew, unless there are unsaved entries.
 */
export async function storageUserInfo() {
  const token = getToken()
  if (!token) return
  const { code, data } = await getAuthUserInfo()
  const before = storedUser()
  if (code !== 200 || !data || !before) return
  const user = userInfoOf(data)
  if (user.roleKey !== before.roleKey && !holdsEntries())
    beginAnew({ token, user, shop: storedShop(), hasOneShop: !!hasOneShop.read() }, HOME)
  // The next window begins with what was written last, so nothing is written that hasn't changed.
  else if (JSON.stringify(user) !== JSON.stringify(before)) storeUser(user)
}
