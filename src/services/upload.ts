import dayjs from 'dayjs'
import { sendFile } from '@/platform/sendFile'
import { showToast } from './feedback'
import { setFilename, type UploadKind } from './files'
import { CallFailed, loseSession, readReply, type Reply } from './http'
import { getToken } from './session'

/** Replies of the upload services: the stored key stands in a different place in some of them. */
export type UploadReply = Reply<{ objKey?: string; thumbKey?: string } | string | null> & { imgUrl?: string }

/** Where most replies hold the stored keys. */
export const storedKeys = ({ data }: UploadReply) =>
  typeof data === 'object' ? { key: data?.objKey, thumb: data?.thumbKey } : { key: data }

export interface UploadTarget {
  path: string
  /** Where the path is, if not with the back end's other operations. */
  host?: string
  /** Name of the file's form field. */
  field?: string
  fields?: Record<string, string | number | boolean | undefined>
}

const PICTURES = '/common/picture/cos'

/**
 * Uploads one file. Uploads carry the session's token, but no signature. Resolves with the back end's answer,
 * a refusal included, and rejects when there was none: the caller tells the user.
 */
export async function uploadFile(
  { path, host, field = 'picturefile', fields = {} }: UploadTarget,
  file: File,
  onProgress: (percent: number) => void = () => {},
  signal?: AbortSignal,
): Promise<UploadReply> {
  const texts = Object.entries(fields)
    .filter(([, value]) => value !== undefined)
    .map(([name, value]) => [name, String(value)])
  const url = (host || import.meta.env.VITE_API_HOST) + path
  const token = getToken()
  const headers = { Authorization: `Bearer ${token}` }
  const form = { url, headers, field, file, fields: Object.fromEntries(texts) }
  const reply = await sendFile(form, onProgress, signal).catch(() => undefined)
  const body: UploadReply | undefined = readReply(reply?.body)
  if (reply?.status !== 200 || !body) throw new CallFailed(reply)
  // A 401 from another host doesn't end the session.
  if (body.code === 401 && !host) loseSession(token, reply)
  return body
}

export interface PictureOptions {
  shopName?: string
  /** What the picture is filed under, if not the store's name. */
  folder?: string
  path?: string
  /** Stands at the end of the object key. */
  extension?: string
  /** Further form fields. */
  [field: string]: string | number | undefined
}

/** Where a picture of this kind goes. */
export function pictureTarget(kind: UploadKind, options: PictureOptions = {}): UploadTarget {
  const { path = PICTURES, shopName = '', folder = shopName, extension = '.jpeg', ...fields } = options
  const key = setFilename(kind, folder)
  return { path, fields: { imgPath: key, objKey: key + extension, shopName, needWatermark: 0, ...fields } }
}

/** Where a file goes that keeps its name, filed under the store's: its key ends with it. */
export function namedTarget(file: File, store: string, fields: UploadTarget['fields'] = {}): UploadTarget {
  const name = `${Date.now()}-${file.name}`
  const key = `/dishes_picture/${store}/${dayjs().format('YYYY-MM-DD')}/${name}`.replaceAll(',', '')
  return {
    path: PICTURES,
    fields: { imgPath: key, objKey: key, shopName: store, needWatermark: 0, ...fields },
  }
}

export const NO_PICTURE = '图片无法打开，请重新选择'

/** Whether it can be shown: not every browser reads each format, and a file's name may be wrong about its format. */
export async function canBeShown(file: File) {
  const picture = new Image()
  picture.src = URL.createObjectURL(file)
  const opens = await new Promise<boolean>((resolve) => {
    picture.onload = () => resolve(true)
    picture.onerror = () => resolve(false)
  })
  URL.revokeObjectURL(picture.src)
  return opens
}

/** Redraws a picture that is wider than `width`. One that can't be redrawn stays as it is, and the user is told. */
export async function shrinkPicture(file: File, width = 1300, maxBytes?: number): Promise<File> {
  if (maxBytes && file.size <= maxBytes) return file
  const url = URL.createObjectURL(file)
  try {
    // An image element turns a photo upright on every phone.
    const picture = new Image()
    picture.src = url
    await picture.decode()
    if (!maxBytes && picture.naturalWidth <= width) return file
    let drawn = await redraw(picture, file.name, Math.min(width, picture.naturalWidth))
    // Smaller and smaller until it fits.
    for (let part = 0.8; maxBytes && drawn.size > maxBytes && part > 0.1; part *= 0.8)
      drawn = await redraw(picture, file.name, Math.min(width, picture.naturalWidth) * part)
    return drawn
  } catch {
    showToast('图片压缩失败，将以原图上传')
    return file
  } finally {
    URL.revokeObjectURL(url)
  }
}

/** Draws a picture, or a part of it, so many pixels wide. */
export async function redraw(
  picture: HTMLImageElement,
  name: string,
  width: number,
  part = { x: 0, y: 0, width: picture.naturalWidth, height: picture.naturalHeight },
): Promise<File> {
  const canvas = document.createElement('canvas')
  canvas.width = Math.max(Math.round(width), 1)
  // Rounded up: a row too few, and the picture would no longer have the shape that it was cut to. The small number
  // takes away rounding errors, which would add a row.
  canvas.height = Math.ceil((part.height * canvas.width) / part.width - 1e-6)
  const pen = canvas.getContext('2d')!
  // What is transparent would turn black.
  pen.fillStyle = '#fff'
  pen.fillRect(0, 0, canvas.width, canvas.height)
  pen.imageSmoothingQuality = 'high'
  // The whole picture, shifted so that the part fills the canvas: cutting the part out of it first takes five times as long.
  pen.scale(canvas.width / part.width, canvas.height / part.height)
  pen.drawImage(picture, -part.x, -part.y)
  const blob = await new Promise<Blob | null>((resolve) => canvas.toBlob(resolve, 'image/jpeg', 0.85))
  if (!blob) throw new Error('No picture')
  const jpegName = /\.jpe?g$/i.test(name) ? name : name.replace(/\.\w+$/, '') + '.jpeg'
  return new File([blob], jpegName, { type: 'image/jpeg' })
}
