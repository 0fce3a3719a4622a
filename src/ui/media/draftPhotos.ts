import { effectScope, onScopeDispose } from 'vue'
import { usePhotos, type PhotoOptions, type Photos } from './photos'

/** A draft's photos, field by field, and how many pages show them. */
interface KeptPhotos {
  pages: number
  fields: Map<string, { photos: Photos; options: PhotoOptions; end: () => void }>
}

/** The drafts that are open, or whose photos are still on their way. */
const drafts = new Map<string, KeptPhotos>()
const photosOf = ({ fields }: KeptPhotos) => [...fields.values()].map(({ photos }) => photos)

/**
 * The photos of a draft. They belong to it, not to the page that took them: whoever opens the draft again sees those
 * still on their way, too, and can try the failed ones again. Call it before the draft is read.
 */
export function useDraftPhotos(draft: string) {
  const own = drafts.get(draft) ?? { pages: 0, fields: new Map() }
  drafts.set(draft, own)
  own.pages++
  onScopeDispose(async () => {
    own.pages--
    await Promise.all(photosOf(own).map((photos) => photos.idle()))
    const isWanted = photosOf(own).some(({ failed }) => failed.some(({ file }) => file))
    if (!own.pages && !(isWanted && drafts.get(draft) === own)) end(draft, own)
  })

  return {
    /** The photos of one field. `keys` are those in the draft. The page opened last sets the `options`. */
    field(id: number | string, options: PhotoOptions, keys: string[], thumbs: string[] = []): Photos {
      const known = own.fields.get(String(id))
      if (known) {
        Object.assign(known.options, options)
        known.photos.join(keys, thumbs)
        return known.photos
      }
      const scope = effectScope(true)
      const current = { ...options }
      const photos = scope.run(() => usePhotos(current))!
      photos.set(keys, thumbs)
      own.fields.set(String(id), { photos, options: current, end: () => scope.stop() })
      return photos
    },
    /** All fields, to ask `maySend` before the draft is sent. */
    all: () => photosOf(own),
    /** Some photo isn't stored yet: the draft can't be sent. */
    isUploading: () => photosOf(own).some(({ uploading }) => uploading),
  }
}

export type DraftPhotos = ReturnType<typeof useDraftPhotos>

/** The draft was sent or given up: its photos are no longer wanted. */
export function dropPhotos(draft: string) {
  const own = drafts.get(draft)
  drafts.delete(draft)
  if (own && !own.pages) end(draft, own)
}

function end(draft: string, own: KeptPhotos) {
  if (drafts.get(draft) === own) drafts.delete(draft)
  for (const { photos, end } of own.fields.values()) {
    photos.set([])
    end()
  }
}
