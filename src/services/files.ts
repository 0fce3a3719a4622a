import { getStorageUserInfo } from './user'

const imageHost = import.meta.env.VITE_IMAGE_HOST

/** Where a stored file is shown from: whole addresses stay as they are, anything else is an object key. */
export function fileUrl(key: string | null | undefined) {
  if (!key) return ''
  if (/^(https?:|data:|blob:)/.test(key)) return key
  return imageHost + (key.startsWith('/') ? '' : '/') + encodeURI(key).replace(/[?#]/g, encodeURIComponent)
}

/** Several photos of one field are one text, joined by commas; some records hold a list. */
export type Keys = string | string[] | null | undefined

/** Keeps empty keys, too: each thumbnail has the place of its photo. */
export const keysInPlace = (keys: Keys) => (Array.isArray(keys) ? keys : keys ? keys.split(',') : [])

export const keysOf = (keys: Keys) => keysInPlace(keys).filter(Boolean)

/**
 * The photos of a field to save, which names all of them: those that are stored `now`, with what was added and taken
 * away here (`mine`) since they were `known`. Those `sent` without an answer may have arrived.
 */
export function joinKeys(mine: string[], now: string[], known: string[], sent: string[]) {
  const added = mine.filter((key) => !known.includes(key))
  const removed = [...known, ...sent].filter((key) => !mine.includes(key))
  return [...now.filter((key) => !added.includes(key) && !removed.includes(key)), ...added]
}

/** The name of a stored file: the last part of its key, without the time before the "-". */
export const fileName = (key: string) => key.split('/').at(-1)!.split('-').at(-1)!

export const isPdf = (name: string) => /\.pdf$/i.test(name)

/** What an upload is for: its object key says so. */
export type UploadKind =
  | 'acceptance'
  | 'advise_reply'
  | 'business_license'
  | 'Canteen_logo'
  | 'check_in_picture'
  | 'complaint_reply'
  | 'data_dashboard'
  | 'nucleic'
  | 'opinion'
  | 'rectify'
  | 'sample'
  | 'selective'
  | 'supplier_food_permit'
  | 'supplier_license'
  | 'task'
  | 'ticket'
  | 'video_inspection'
  | 'visitor_face'

// Keys are joined by commas, so the names in them can't hold any.
const withoutCommas = (name: string) => name.replaceAll(',', '')

/** The object key under which an upload is stored; the caller adds the file's extension. */
export function setFilename(kind: UploadKind, folder = '', name = '') {
  const { customerName, userId = '' } = getStorageUserInfo()
  // A user without a customer may have been stored with null by an earlier version.
  const customer = withoutCommas(customerName ?? '')
  const now = new Date()
  const date = [now.getFullYear(), now.getMonth() + 1, now.getDate()].join('-')
  const two = (value: number) => String(value).padStart(2, '0')
  const clock = two(now.getHours()) + two(now.getMinutes()) + two(now.getSeconds()) + now.getMilliseconds()
  const stamp = clock + Math.floor(1000 + Math.random() * 9000)

  if (folder) {
    const base = `/${customer}/${kind}/${withoutCommas(folder)}`
    return name ? `${base}/${withoutCommas(name)}` : `${base}/${date}/${stamp}`
  }
  if (kind === 'visitor_face') return `/${kind}/${userId}_${date}/${stamp}`
  return `/${customer}/${kind}/${date}/${stamp}`
}
