/*
 * Turns `usePhotos` into a field for pictures and PDF documents: `pick` opens the file chooser,
 * drops wrong formats, then files that are too large, and queues the rest.
 */
import { pickFiles } from '@/platform/photos'
import { showToast } from '@/services/feedback'
import { isPdf } from '@/services/files'
import { usePhotos, type PhotoOptions } from './photos'

type FileOptions = Partial<PhotoOptions> & Pick<PhotoOptions, 'target'> & { megabytes?: number }

const texts = { failed: '上传失败', busy: '文件正在上传中，请稍后再试', removed: '' }

/** The pictures and PDF documents of one field. They are photos that may also be picked among the phone's files. */
export function useFiles({ megabytes = 200, ...options }: FileOptions) {
  // `texts` is merged last and by itself, so a caller who replaces one text keeps the others.
  const files = usePhotos({ limit: Infinity, maxWidth: 0, ...options, texts: { ...texts, ...options.texts } })

  async function pick() {
    const picked = await pickFiles('image/jpeg,image/png,.pdf', files.limit)
    const fitting = picked.filter(({ type, name }) => /^image\/(jpeg|png)$/.test(type) || isPdf(name))
    const sent = fitting.filter(({ size }) => size <= megabytes * 1024 * 1024)
    // One message at most: a wrong format hides that another file was too large. Files that pass
    // are queued either way.
    if (fitting.length < picked.length) showToast('仅支持JPG、JPEG、PNG、PDF格式文件')
    else if (sent.length < fitting.length) showToast(`文件不能超过${megabytes}MB`)
    files.queue(sent)
  }
  return Object.assign(files, { pick })
}

export type Files = ReturnType<typeof useFiles>
