import { computed, reactive, ref, watch } from 'vue'
import { inOrder } from '@/services/changes'
import { joinKeys } from '@/services/files'
import { accepted } from '@/services/http'
import { chosenShop } from '@/services/shop'
import { namedTarget } from '@/services/upload'
import { userItem } from '@/services/user'
import { isAlike } from '@/ui/forms/alike'
import { usePhotos } from '@/ui/media/photos'
import { useRecord } from '@/ui/records/record'
import { pickingMaterials, updatePickingMa, type Issue, type IssueLine } from './api'
import type { IssueDraft } from './draft'

/** What a signature stands for: who takes which goods, and how much of them. */
const takingOf = (pickingUser: string | undefined, lines: IssueLine[] | undefined) => ({
  pickingUser,
  goods: (lines ?? []).map(({ inventoryId, number }) => ({ inventoryId, number })),
})

/** A signature with what it was given for. */
interface Signed {
  key: string
  taking: ReturnType<typeof takingOf>
}

/** The last ones, newest first: several issues may be half finished. The back end keeps only the pictures. */
const lastSigned = userItem<Signed[]>('picking-signatures')

/** Photos of the goods and the picker's signature, stored as they come. `begun` tells who has signed before. */
export function useEvidence(issue: IssueDraft, begun: Partial<Issue>) {
  const { shopName } = chosenShop()
  const photos = usePhotos({
    limit: Infinity,
    target: (file) => namedTarget(file, shopName),
    settled: () => keep(),
    texts: { wait: '图片正在上传中...', failed: '上传失败', removed: '' },
  })

  const signed = ref<Signed>({ key: '', taking: takingOf(undefined, []) })
  function remember(key: string, taking: Signed['taking']) {
    signed.value = { key, taking }
    lastSigned.write([signed.value, ...(lastSigned.read() ?? [])].slice(0, 50))
  }
  const taking = () => takingOf(issue.stall?.pickingUser, issue.lines.data)
  /** Another picker has to sign anew, and so has everybody for other goods. */
  const signature = computed(() => (isAlike(signed.value.taking, taking()) ? signed.value.key : ''))

  const record = useRecord(() => pickingMaterials(issue.id!))
  /** What was stored when it was last read, or sent. */
  let known = { signature: '', photos: [] as string[] }
  /** Photos that were sent since without an answer: they may have arrived. */
  let unheard: string[] = []
  watch(
    () => record.data,
    (evidence) => {
      known = evidence!
      photos.set(known.photos)
      const own = lastSigned.read()?.find(({ key }) => key === known.signature)
      if (own) signed.value = own
      // It was given on another phone.
      else if (known.signature) remember(known.signature, takingOf(begun.pickingUser, issue.found))
    },
    // Read again, it mustn't take away what was added here.
    { once: true },
  )

  const { change } = inOrder()
  /** Resolves with false when the back end refuses. Photos are only kept beside a signature. */
  const keep = () => change(store, true)
  async function store() {
    if (photos.uploading || !photos.keys.length || !signature.value) return true
    const stored = await pickingMaterials(issue.id!)
    if (!accepted(stored)) return false
    const now = {
      signature: signature.value === known.signature ? stored.data.signature : signature.value,
      photos: joinKeys(photos.keys, stored.data.photos, known.photos, unheard),
    }
    // Somebody else may have added photos, or taken some away.
    photos.follow(now.photos)
    const change = {
      pickingId: issue.id!,
      pickingSignPicture: now.signature,
      pickingPicture: now.photos.join(),
    }
    unheard.push(...now.photos)
    if (!accepted(await updatePickingMa(change))) return false
    known = now
    unheard = []
    return true
  }

  return reactive({
    /** What was stored before: until it is read, nothing may take its place. */
    record,
    photos,
    signature,
    keep,
    sign(key: string) {
      remember(key, taking())
      return keep()
    },
  })
}
