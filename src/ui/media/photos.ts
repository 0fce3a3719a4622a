import { computed, onScopeDispose, reactive, ref } from 'vue'
import { pickPhotos, type PhotoSource } from '@/platform/photos'
import { showToast } from '@/services/feedback'
import { fileName } from '@/services/files'
import { CallFailed, noAnswer, wordsOf } from '@/services/http'
import { noteEntry } from '@/services/navigation'
import { signedIn } from '@/services/session'
import { unsent } from '@/services/unsent'
import {
  canBeShown,
  NO_PICTURE,
  shrinkPicture,
  storedKeys,
  uploadFile,
  type UploadReply,
  type UploadTarget,
} from '@/services/upload'
import { cropPhoto } from './cropPhoto'
import { coverOf } from './media'

/** One tile: a stored photo, or one on its way to the back end. */
export interface Photo {
  id: number
  /** The stored object key; empty until the upload has ended well. */
  key: string
  thumb: string
  /** Where the whole picture is shown from; a photo picked here stays on the phone. */
  url: string
  /** "unfit" ones wait until the user has cut them to size. */
  state: 'waiting' | 'uploading' | 'done' | 'failed' | 'unfit'
  /** In percent; 0 until the platform tells more. */
  progress: number
  file?: File
  /** What the file was cut from. */
  whole?: File
  /** The photo whose place this one takes; it comes back if this one can't be stored. */
  before?: Photo
}

export const nameOf = ({ file, key }: Photo) => file?.name ?? fileName(key)

export interface PhotoOptions {
  limit: number
  /** Where a photo goes and with which form fields; made anew for each. Undefined: it can't be sent. */
  target: (file: File) => UploadTarget | undefined
  /** Finds the stored keys in a reply with `code` 200. */
  read?: (reply: UploadReply) => { key?: string; thumb?: string }
  /** Called when an upload has ended well: the moment to save a draft. */
  uploaded?: (photo: Photo) => void
  /** Called when no photo is on its way any more; some may have failed. */
  settled?: () => void
  /** Which files have to be pictures; without it, all. */
  shown?: (file: File) => boolean
  /** Widest picture that is sent; 0 sends them as they are. */
  maxWidth?: number
  /** Pictures up to this size are sent as they are, larger ones are made smaller. */
  maxBytes?: number
  /** Larger files are refused. */
  megabytes?: number
  /** The user chooses a part of this ratio, width to height, before it is sent. For a single photo. */
  crop?: number
  /** Whether a photo has the size that is asked for. Others aren't sent. */
  fits?: (file: File) => Promise<boolean>
  /** The back end's words for a photo of another size. */
  unfitText?: string
  /** Whether another field of the page uploads: then this one waits for it. */
  elsewhere?: () => boolean
  /** Photos taken with the camera are kept in the phone's album, too. */
  toAlbum?: boolean
  /** A photo that can't be stored goes away instead of waiting for another try. */
  dropFailed?: boolean
  texts?: Partial<typeof defaultTexts>
}

/** What the user is told; an empty text says nothing. */
const defaultTexts = {
  /** A photo can't be stored: takes the place of the back end's reason. */
  failed: '',
  /** The same where the back end gives no reason. */
  unexplained: '图片上传失败，请稍后重试',
  /** Refuses to take a photo away during an upload; without it the photo goes. */
  busy: '图片正在上传中，请稍后再试',
  removed: '图片删除成功',
  /** Refuses one that has more than the allowed megabytes. */
  large: '超出最大允许上传图片大小',
  /** Refuses another try with a photo that the phone no longer has. */
  lost: '照片已不在手机上，请删除后重新添加',
  /** Refuses further photos during an upload; without it they wait their turn. */
  wait: '',
}

/** As many as a phone lets its user pick at once. */
const PICK_LIMIT = 9

let lastId = 0

/** The photos of one field, uploaded one after another. */
export function usePhotos(options: PhotoOptions) {
  const { limit, maxWidth = 1300, maxBytes, megabytes = Infinity, crop, toAlbum } = options
  const texts = { ...defaultTexts, ...options.texts }
  const photos = ref<Photo[]>([])
  const uploading = computed(() =>
    photos.value.some(({ state }) => state === 'waiting' || state === 'uploading'),
  )
  const isBusy = () => uploading.value || !!options.elsewhere?.()
  let running = false
  /** Ends the request that is on its way. */
  let request = new AbortController()
  const waiting: (() => void)[] = []

  async function uploadNext() {
    if (running) return
    const photo = photos.value.find((one) => one.state === 'waiting')
    if (!photo?.file) return
    running = true
    unsent.add(photos)
    photo.state = 'uploading'
    photo.progress = 0
    request = new AbortController()
    try {
      await send(photo, photo.file)
    } catch (error) {
      noAnswer(error)
      if (error instanceof CallFailed && error.sessionLost) {
        photo.state = 'waiting'
        await signedIn()
      } else fail(photo)
    } finally {
      running = false
      if (uploading.value) uploadNext()
      else {
        unsent.delete(photos)
        options.settled?.()
        waiting.splice(0).forEach((done) => done())
      }
    }
  }

  async function send(photo: Photo, picked: File) {
    const { shown = () => true, fits, unfitText } = options
    if (shown(picked) && !(await canBeShown(picked))) {
      if (giveUp(photo, true)) showToast(NO_PICTURE)
      return
    }
    if (fits && !(await fits(picked))) return (photo.state = 'unfit')
    const file = maxWidth ? await shrinkPicture(picked, maxWidth, maxBytes) : picked
    // The user may have taken it away meanwhile.
    if (!photos.value.includes(photo)) return
    if (file !== picked) keepFile(photo, file)
    const to = options.target(file)
    if (!to) return fail(photo)
    const reply = await uploadFile(to, file, (percent) => (photo.progress = percent), request.signal)
    if (reply.code !== 200) {
      const words = wordsOf(reply)
      return words && words === unfitText ? (photo.state = 'unfit') : fail(photo, words)
    }
    const { key, thumb = '' } = (options.read ?? storedKeys)(reply)
    if (!key) return fail(photo)
    if (photo.before) forget([photo.before])
    Object.assign(photo, { key, thumb, state: 'done', progress: 100, before: undefined })
    if (photos.value.includes(photo)) options.uploaded?.(photo)
  }

  function fail(photo: Photo, reason?: string) {
    if (giveUp(photo, !!options.dropFailed)) showToast(texts.failed || reason || texts.unexplained)
  }

  /** Marks a photo that can't be stored, or takes it away. Tells whether anybody still wants it. */
  function giveUp(photo: Photo, goes: boolean) {
    if (!photos.value.includes(photo)) return false
    photo.state = 'failed'
    if (photo.before) {
      put(photo.before, photo)
      forget([photo])
    } else if (goes) drop(photo)
    return true
  }

  // A picked photo takes several megabytes: once it was shrunk, the small one stands in for it.
  function keepFile(photo: Photo, file: File) {
    URL.revokeObjectURL(photo.url)
    photo.file = file
    photo.url = URL.createObjectURL(file)
  }

  /** Adds the picked files and uploads them. Tells whether there are new photos. */
  function queue(picked: File[], before?: Photo) {
    const files = picked.filter(({ size }) => size <= megabytes * 1024 * 1024)
    if (files.length < picked.length) showToast(texts.large)
    const room = before ? 1 : Math.max(limit - photos.value.length, 0)
    if (files.length > room) showToast(`超出最大允许上传的图片张${limit}数`)
    if (files.length) noteEntry()
    for (const file of files.slice(0, room)) {
      const url = URL.createObjectURL(file)
      const photo: Photo = { id: ++lastId, key: '', thumb: '', url, state: 'waiting', progress: 0, file }
      put({ ...photo, before }, before)
    }
    uploadNext()
    return files.length > 0 && room > 0
  }

  /** Adds a photo, or puts it in the place of another. */
  function put(photo: Photo, place?: Photo) {
    if (place) photos.value = photos.value.map((one) => (one.id === place.id ? photo : one))
    else photos.value.push(photo)
  }

  // Without a key, a photo never reached the back end: it stands among the others as one that has failed.
  const photosAt = (keys: string[], thumbs: string[]): Photo[] =>
    keys.map((key, i) => ({
      id: ++lastId,
      key,
      thumb: thumbs[i] ?? '',
      url: coverOf(key),
      state: key ? 'done' : 'failed',
      progress: key ? 100 : 0,
    }))

  /** Adds photos that are stored already, unless they are there. */
  function join(keys: string[], thumbs: string[] = []) {
    const known = photos.value.map(({ key }) => key)
    photos.value.push(...photosAt(keys, thumbs).filter(({ key }) => key && !known.includes(key)))
  }

  function drop(photo: Photo) {
    if (photo.state === 'uploading') request.abort()
    forget([photo])
    photos.value = photos.value.filter((one) => one.id !== photo.id)
  }

  const forget = (gone: Photo[]) => gone.forEach((photo) => photo.file && URL.revokeObjectURL(photo.url))
  onScopeDispose(() => forget(photos.value), true)

  return reactive({
    photos,
    limit,
    crop,
    /** What is wrong with the photos. The form sets it. */
    fault: undefined as string | undefined,
    /** Some photo isn't stored yet: nothing may be sent. */
    uploading,
    /** Those that couldn't be stored and wait for another try. */
    failed: computed(() => photos.value.filter(({ state }) => state === 'failed')),
    keys: computed(() =>
      photos.value.filter(({ key, state }) => key && state !== 'failed').map(({ key }) => key),
    ),
    /** Shows photos that are stored already. */
    set(keys: string[], thumbs: string[] = []) {
      request.abort()
      forget(photos.value)
      photos.value = photosAt(keys, thumbs)
    },
    join,
    /** Shows what is stored by now, after others may have added and removed some; those on their way go on. */
    follow(keys: string[], thumbs?: string[]) {
      photos.value.filter(({ key }) => key && !keys.includes(key)).forEach(drop)
      join(keys, thumbs)
    },
    /** Takes out those that were stored before; what was picked here stays. */
    dropStored() {
      photos.value.filter(({ file }) => !file).forEach(drop)
    },
    /** Resolves once no photo is on its way any more, also after the page was left. */
    idle: () => (uploading.value ? new Promise<void>((resolve) => waiting.push(resolve)) : Promise.resolve()),
    /** Whether more photos may be picked now. */
    mayAdd() {
      const refused = !!texts.wait && isBusy()
      if (refused) showToast(texts.wait)
      return !refused
    },
    /**
     * Adds photos, or one in the place of another, and tells whether there are new ones; 'another' when the user wants
     * to pick anew.
     */
    async add(source: PhotoSource, before?: Photo) {
      const room = before ? 1 : limit - photos.value.length
      if (room <= 0) return false
      const picked = await pickPhotos(source, Math.min(room, PICK_LIMIT), toAlbum)
      if (!crop || !picked.length) return queue(picked, before)
      const part = await cropPhoto(picked[0], crop)
      if (part === 'another') return part
      return !!part && queue([part], before)
    },
    queue,
    /** Sends a part of a photo in its place. */
    cut(photo: Photo, part: File) {
      Object.assign(photo, { whole: photo.whole ?? photo.file, key: '', state: 'waiting' })
      keepFile(photo, part)
      uploadNext()
    },
    /** Tries a failed photo again, and the failed ones after it; not while photos are on their way. */
    retry(photo: Photo) {
      if (isBusy()) return showToast('请先等待上传完成')
      // It is uploaded, but the record that it belongs to couldn't be saved.
      if (photo.key) return options.settled?.()
      if (!photo.file) return showToast(texts.lost)
      const later = photos.value.slice(photos.value.indexOf(photo))
      later.forEach((one) => one.state === 'failed' && !one.key && one.file && (one.state = 'waiting'))
      uploadNext()
    },
    /** Takes a photo away and tells whether it is gone: while photos are on their way, it stays. */
    remove(photo: Photo) {
      if (uploading.value && texts.busy) {
        showToast(texts.busy)
        return false
      }
      if (photo.before) giveUp(photo, true)
      else drop(photo)
      showToast(texts.removed)
      return true
    },
  })
}

export type Photos = ReturnType<typeof usePhotos>
