import { askUser, showToast } from '@/services/feedback'
import type { Photos } from './photos'

/** What a page has to know of a field's photos before it sends them. */
export type Uploads = Pick<Photos, 'uploading' | 'failed' | 'retry' | 'idle'>

/** Whether a photo is still being uploaded; if so, the user is told. */
export function isUploading(fields: Uploads[], wait = '图片正在上传中，请稍后再试') {
  const waits = fields.some(({ uploading }) => uploading)
  if (waits) showToast(wait)
  return waits
}

/**
 * Whether a page may send what it holds: not while a photo is on its way, and without those that couldn't be stored
 * only if the user says so. Else they are tried again.
 */
export async function maySend(fields: Uploads[], wait?: string) {
  if (isUploading(fields, wait)) return false
  const lacking = fields.filter(({ failed }) => failed.length)
  if (!lacking.length) return true
  const count = lacking.reduce((sum, { failed }) => sum + failed.length, 0)
  const goesOn = await askUser({
    title: `${count}个图片或文件没有上传成功`,
    message: '继续的话，它们不会被保存',
    confirmText: '仍要继续',
    cancelText: '重新上传',
    danger: true,
  })
  if (goesOn === false) tryAgain(lacking)
  return !!goesOn
}

// One field after another, as they wait for each other.
async function tryAgain(fields: Uploads[]) {
  for (const { failed, retry, idle } of fields) {
    retry(failed[0])
    await idle()
  }
}
