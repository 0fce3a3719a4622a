import { pickFiles } from '@/platform/photos'
import { showToast } from '@/services/feedback'
import type { UploadTarget } from '@/services/upload'
import { usePhotos, type PhotoOptions } from './photos'

type FileOptions = Partial<Omit<PhotoOptions, 'target'>> & {
  /** `picked`: it was found among the phone's files, not taken or chosen as a photo. */
  target: (file: File, picked: boolean) => UploadTarget | undefined
  megabytes?: number
}

const texts = { busy: '文件正在上传中，请稍后再试', removed: '' }

/** The pictures and PDF documents of one field. They are photos that may also be picked among the phone's files. */
export function useFiles({ megabytes = 200, target, ...options }: FileOptions) {
  const documents = new WeakSet<File>()
  const files = usePhotos({
    limit: Infinity,
    maxWidth: 0,
    ...options,
    target: (file) => target(file, documents.has(file)),
    texts: { ...texts, ...options.texts },
  })

  async function pick() {
    const picked = await pickFiles('image/jpeg,image/png,.pdf', files.limit)
    const fitting = picked.filter(
      ({ type, name }) => /^image\/(jpeg|png)$/.test(type) || /\.pdf$/i.test(name),
    )
    const sent = fitting.filter(({ size }) => size <= megabytes * 1024 * 1024)
    if (fitting.length < picked.length) showToast('仅支持JPG、JPEG、PNG、PDF格式文件')
    else if (sent.length < fitting.length) showToast(`文件不能超过${megabytes}MB`)
    sent.forEach((file) => documents.add(file))
    files.queue(sent)
  }
  return Object.assign(files, { pick })
}

export type Files = ReturnType<typeof useFiles>
