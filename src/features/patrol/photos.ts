import { setFilename } from '@/services/files'
import type { UploadTarget } from '@/services/upload'

/** Where the photos of patrols and rectifications go. */
export function patrolPhoto(key: ReturnType<typeof setFilename>, fields: UploadTarget['fields']) {
  return key
    ? { path: '/common/picture/cos/new', fields: { imgPath: key, objKey: `${key}.jpeg`, ...fields } }
    : undefined
}
