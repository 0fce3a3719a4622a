/** Keys of the phone's storage that are kept or deleted by special rules when a session ends. Declared only here. */

/** Who works here, and in which store. */
export const SESSION_KEYS = {
  token: 'token',
  user: 'userInfo',
  shop: 'choose-shop',
  hasOneShop: 'is-one',
}

/** The camera that was watched last, with its code: it goes when the user signs out. */
export const LAST_CHANNEL = 'channelInfo'

/** These stay on the phone when somebody else signs in. */
export const LASTING_KEYS = {
  window: 'zorvane:window',
  agreement: 'agreePrivacy',
  printer: 'printInfo',
  account: 'storageAccountPassword',
  password: 'remembered-password',
  wechatGuide: 'tabbar:center:storageShow',
}

/** The patrol that a user has begun. */
export const patrolKey = (userId: number | string) => `zorvane:checktable:spot-check:${userId}`
/** The phone number that a user doesn't want to verify. */
export const unverifiedPhoneKey = (userId: number | string) => String(userId)

/** Whether a key stays when somebody else signs in: all others hold what pages have left for their user. */
export const isLasting = (key: string) =>
  Object.values(LASTING_KEYS).includes(key) || /^(zorvane:.*|\d+)$/.test(key)
