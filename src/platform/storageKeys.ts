/** Keys of the phone's storage that are kept or deleted by special rules when a session ends. Declared only here. */

/** Who works here, and in which store. */
export const SESSION_KEYS = {
  token: 'token',
  user: 'userInfo',
  shop: 'choose-shop',
  hasOneShop: 'is-one',
  isChoosing: 'is-choosing-shop',
}

/** The camera that was watched last, with its code: it goes when the user signs out. */
export const LAST_CHANNEL = 'channelInfo'

/** These stay on the phone when somebody else signs in, and are the same in all windows of a browser. */
export const LASTING_KEYS = {
  /** The one that each window has for itself: it marks a window that has its copy of the other keys. */
  window: 'zorvane:window',
  agreement: 'agreePrivacy',
  printer: 'printInfo',
  account: 'storageAccountPassword',
  password: 'remembered-password',
  wechatGuide: 'tabbar:center:storageShow',
}

/** What a user has begun: a sample, say. */
export const userKey = (name: string, userId: number | string) => `zorvane:${name}:${userId}`
/** The phone number that a user doesn't want to verify. */
export const unverifiedPhoneKey = (userId: number | string) => String(userId)

/**
 * Whether a key stays when somebody else signs in. All others hold the session, or what pages have left for one another:
 * in a browser these belong to their window.
 */
export const isLasting = (key: string) =>
  Object.values(LASTING_KEYS).includes(key) || /^(zorvane:.*|\d+)$/.test(key)
