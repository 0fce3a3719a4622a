import { chosenShop } from '@/services/shop'
import { namedTarget } from '@/services/upload'
import { useFiles } from '@/ui/media/files'
import { usePhotos } from '@/ui/media/photos'

/** What the page of a new delivery and the one of a stored group say and send differently. */
const differences = {
  delivery: {
    texts: { wait: '请等待上传完成' },
    formats: 'JPG、JPEG、PNG、PDF',
    photoFields: { shopName: '' },
  },
  group: {
    texts: { wait: '图片正在上传中...', failed: '上传失败' },
    formats: 'JPEG、JPG、PNG、PDF',
    photoFields: {},
  },
}

/** The files of what one supplier delivers of one category: pictures of the goods, and tickets. */
export function useGroupFiles(kind: keyof typeof differences) {
  const { texts, formats, photoFields } = differences[kind]
  const target = (file: File, picked?: boolean) =>
    namedTarget(file, chosenShop().shopName, picked ? { module: 0 } : photoFields)
  const options = { limit: Infinity, target, texts: { ...texts, removed: '' } }
  const pictures = usePhotos({ ...options, elsewhere: () => tickets.uploading })
  const tickets = useFiles({ ...options, elsewhere: () => pictures.uploading })
  return {
    pictures,
    tickets,
    /** What may be uploaded as a ticket. */
    formats,
  }
}

export type GroupFiles = ReturnType<typeof useGroupFiles>
