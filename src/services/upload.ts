import { sendFile } from '@/platform/http'
import { getToken } from './session'
import type { Reply } from './http'

/** Replies of the upload services: the stored key stands in a different place in some of them. */
export type UploadReply = Reply<{ objKey?: string; thumbKey?: string } | string | null> & { imgUrl?: string }

export interface UploadTarget {
  path: string
  /** Name of the file's form field. */
  field?: string
  fields?: Record<string, string | number | boolean | undefined>
}

/**
 * Uploads one file. Uploads carry the session's token, but no signature. Resolves with the back end's answer,
 * a refusal included, and rejects when there was none.
 */
export async function uploadFile(
  { path, field = 'picturefile', fields = {} }: UploadTarget,
  file: File,
  onProgress?: (percent: number) => void,
): Promise<UploadReply> {
  const texts = Object.entries(fields)
    .filter(([, value]) => value !== undefined)
    .map(([name, value]) => [name, String(value)])
  const reply = await sendFile(
    { url: import.meta.env.VITE_API_HOST + path, headers: { Authorization: `Bearer ${getToken()}` } },
    field,
    file,
    Object.fromEntries(texts),
    onProgress,
  )
  const body = reply.body as UploadReply
  if (reply.status !== 200 || typeof body !== 'object' || body === null) throw new Error('Upload failed')
  return body
}

/** The form fields that nearly every picture upload sends for its object key. */
export const pictureFields = (key: string, shopName = '') => ({
  imgPath: key,
  objKey: `${key}.jpeg`,
  shopName,
  needWatermark: 0,
})

/** Redraws a picture that is wider than `width`; smaller ones, and what can't be drawn, stay as they are. */
export async function shrinkPicture(file: File, width = 1300): Promise<File> {
  const picture = await createImageBitmap(file).catch(() => undefined)
  if (!picture || picture.width <= width) return file
  const canvas = document.createElement('canvas')
  canvas.width = width
  canvas.height = Math.round((picture.height * width) / picture.width)
  canvas.getContext('2d')!.drawImage(picture, 0, 0, canvas.width, canvas.height)
  picture.close()
  const blob = await new Promise<Blob | null>((resolve) => canvas.toBlob(resolve, 'image/jpeg', 0.85))
  return blob ? new File([blob], file.name.replace(/\.\w+$/, '') + '.jpeg', { type: 'image/jpeg' }) : file
}
