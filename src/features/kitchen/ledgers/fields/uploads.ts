import { inject, onUnmounted, provide, watch, type InjectionKey, type Ref } from 'vue'
import type { Id } from '@/services/http'
import { pictureTarget, type PictureOptions } from '@/services/upload'
import type { Photo, Photos } from '@/ui/media/photos'
import type { Uploads } from '@/ui/media/uploads'
import { listOf } from './definition'

const key: InjectionKey<Uploads[]> = Symbol('the uploads of a ledger')

/** For the page with the form: whatever its fields upload, now and later. */
export function collectUploads() {
  const all: Uploads[] = []
  provide(key, all)
  return all
}

/** Has the form wait for what a field uploads. */
function joinUploads(uploads: Uploads) {
  const all = inject(key, [])
  all.push(uploads)
  onUnmounted(() => all.splice(all.indexOf(uploads), 1))
}

export const taskTarget = (options?: PictureOptions) => pictureTarget('task', options)

/** How many photos or files a field takes, or how many MB each: nothing allows none, and a word ("不限") any. */
export function mostOf(setting: Id | null | undefined) {
  const most = Number(setting || 0)
  return isNaN(most) ? Infinity : most
}

interface Entries<Entry> {
  keyOf: (entry: Entry) => string | null | undefined
  /** Describes one that was uploaded here. */
  describe: (photo: Photo) => Entry
}

/**
 * Has a field hold an entry for each of its stored photos or files. Those that it held before go back as they came.
 * Returns the entry of a photo or file.
 */
export function useEntries<Entry>(value: Ref<unknown>, uploads: Photos, { keyOf, describe }: Entries<Entry>) {
  const entries = () => listOf<Entry>(value.value)
  const keys = () => entries().flatMap((entry) => keyOf(entry) || [])
  const entryOf = (photo: Photo) =>
    entries().find((entry) => photo.key && keyOf(entry) === photo.key) ?? describe(photo)

  watch(
    () => keys().join(),
    () => uploads.follow(keys()),
    { immediate: true },
  )
  watch(
    () => uploads.keys.join(),
    (stored) => {
      if (stored !== keys().join()) value.value = uploads.photos.filter((photo) => photo.key).map(entryOf)
    },
  )
  joinUploads(uploads)
  return entryOf
}
