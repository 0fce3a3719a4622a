import { computed, reactive, ref } from 'vue'
import { pickPhotos, type PhotoSource } from '@/platform/photos'
import { showToast } from '@/services/feedback'
import { fileUrl } from '@/services/files'
import { refusalOf } from '@/services/http'
import { shrinkPicture, uploadFile, type UploadReply, type UploadTarget } from '@/services/upload'

/** One tile: a stored photo, or one on its way to the back end. */
export interface Photo {
  id: number
  /** The stored object key; empty until the upload has ended well. */
  key: string
  thumb: string
  /** What the tile shows. */
  url: string
  state: 'waiting' | 'uploading' | 'done' | 'failed'
  progress: number
  file?: File
}

export interface PhotoOptions {
  limit: number
  /** Where a photo goes and with which form fields; made anew for each. Undefined: it can't be sent. */
  target: (file: File) => UploadTarget | undefined
  /** Finds the stored keys in a reply with `code` 200. */
  read?: (reply: UploadReply) => { key?: string; thumb?: string }
  /** Called when an upload has ended well: the moment to save a draft. */
  uploaded?: (photo: Photo) => void
  /** Widest picture that is sent; 0 sends them as they are. */
  maxWidth?: number
  /** Photos taken with the camera are kept in the phone's album, too. */
  toAlbum?: boolean
}

const storedKeys = ({ data }: UploadReply) =>
  typeof data === 'object' ? { key: data?.objKey, thumb: data?.thumbKey } : { key: data }

let lastId = 0

/** The photos of one field, uploaded one after another. */
export function usePhotos(options: PhotoOptions) {
  const { limit, target, read = storedKeys, maxWidth = 1300, toAlbum } = options
  const photos = ref<Photo[]>([])
  let running = false

  async function uploadNext() {
    if (running) return
    const photo = photos.value.find((one) => one.state === 'waiting')
    if (!photo?.file) return
    running = true
    photo.state = 'uploading'
    photo.progress = 0
    try {
      const file = maxWidth ? await shrinkPicture(photo.file, maxWidth) : photo.file
      const to = target(file)
      if (!to) throw new Error('No target')
      const reply = await uploadFile(to, file, (percent) => (photo.progress = percent))
      const stored = Number(reply.code) === 200 ? read(reply) : {}
      if (!stored.key) throw new Error(refusalOf(reply))
      photo.key = stored.key
      photo.thumb = stored.thumb ?? ''
      photo.state = 'done'
      if (photos.value.includes(photo)) options.uploaded?.(photo)
    } catch (error) {
      photo.state = 'failed'
      const { message } = error as Error
      showToast(/\p{Script=Han}/u.test(message) ? message : '图片上传失败，请稍后重试')
    } finally {
      running = false
      uploadNext()
    }
  }

  function queue(files: File[]) {
    const room = limit - photos.value.length
    if (files.length > room) showToast(`超出最大允许上传的图片张${limit}数`)
    for (const file of files.slice(0, room)) {
      const url = URL.createObjectURL(file)
      photos.value.push({ id: ++lastId, key: '', thumb: '', url, state: 'waiting', progress: 0, file })
    }
    uploadNext()
  }

  return reactive({
    photos,
    limit,
    /** Some photo isn't stored yet: nothing may be sent. */
    uploading: computed(() => photos.value.some(({ state }) => state === 'waiting' || state === 'uploading')),
    keys: computed(() => photos.value.filter(({ key }) => key).map(({ key }) => key)),
    /** Shows photos that are stored already. */
    set(keys: string[], thumbs: string[] = []) {
      photos.value = keys.map((key, i) => ({
        id: ++lastId,
        key,
        thumb: thumbs[i] ?? '',
        url: fileUrl(thumbs[i] || key),
        state: 'done',
        progress: 100,
      }))
    },
    async add(source: PhotoSource) {
      const room = limit - photos.value.length
      if (room > 0) queue(await pickPhotos(source, room, toAlbum))
    },
    queue,
    /** Waits its turn: while photos are on their way, nothing is tried again and nothing is taken away. */
    retry(photo: Photo) {
      if (running) return showToast('请先等待上传完成')
      photo.state = 'waiting'
      uploadNext()
    },
    remove(photo: Photo) {
      if (running) return showToast('图片正在上传中，请稍后再试')
      photos.value = photos.value.filter((one) => one.id !== photo.id)
      showToast('图片删除成功')
    },
  })
}

export type Photos = ReturnType<typeof usePhotos>
