import { fetchPicture } from '@/platform/album'
import { fileToBase64 } from '@/platform/base64'
import { fileUrl } from '@/services/files'
import { storageItem } from '@/services/storage'

/** The checker's signature, on its way into a new report. */
export const checkSign = storageItem<string>('check-sign')

/** A report holds its signatures themselves, as data addresses. Rejects when the picture can't be read. */
export const readSignature = async (key: string) =>
  'data:image/jpeg;base64,' + (await fileToBase64(await fetchPicture(fileUrl(key))))
