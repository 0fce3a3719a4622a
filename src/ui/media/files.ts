import { pickFiles } from '@/platform/photos'
import { showToast } from '@/services/feedback'
import type { UploadTarget } from '@/services/upload'
import { usePhotos, type PhotoOptions } from './photos'

type FileOptions = Partial<Omit<PhotoOptions, 'target'>> & {
  /** `picked`: it was found among the phone's files, not taken or chosen as a photo. */
  target: (file: File, picked: boolean) => UploadTarget | undefined
  /** What may be picked, say ".pdf"; an empty list takes everything. */
  extensions?: string[]
}

const usualExtensions = ['.jpg', '.jpeg', '.png', '.pdf']

/** The documents of one field, pictures among them. They are photos that may also be picked among the phone's files. */
export function useFiles({ megabytes = 200, extensions = usualExtensions, target, ...options }: FileOptions) {
  const documents = new WeakSet<File>()
  /** Phones don't give every picture a name. */
  const isPicture = ({ type }: File) => /^image\/(jpeg|png)$/.test(type) && extensions.includes('.png')
  const files = usePhotos({
    limit: Infinity,
    maxWidth: 0,
    megabytes,
    ...options,
    target: (file) => target(file, documents.has(file)),
    shown: (file) => !documents.has(file) || isPicture(file),
    texts: {
      busy: '文件正在上传中，请稍后再试',
      removed: '',
      unexplained: '文件上传失败，请稍后重试',
      large: `文件不能超过${megabytes}MB`,
      ...options.texts,
    },
  })

  const isWanted = (file: File) =>
    !extensions.length ||
    isPicture(file) ||
    extensions.some((extension) => file.name.toLowerCase().endsWith(extension))

  async function pick() {
    if (files.photos.length >= files.limit) return
    const picked = await pickFiles(extensions.join(), files.limit - files.photos.length)
    const wanted = picked.filter(isWanted)
    if (wanted.length < picked.length) {
      const formats = extensions.map((extension) => extension.slice(1).toUpperCase())
      showToast(`仅支持${formats.join('、')}格式文件`)
    }
    wanted.forEach((file) => documents.add(file))
    files.queue(wanted)
  }
  return Object.assign(files, { pick })
}

export type Files = ReturnType<typeof useFiles>
