import { inOrder } from '@/services/changes'
import { joinKeys, keysOf } from '@/services/files'
import { accepted, listed, type Reply } from '@/services/http'
import type { ShopInfo } from '@/services/shop'
import { pictureTarget } from '@/services/upload'
import { usePhotos } from '@/ui/media/photos'
import { accountInfo, addOrUpdate, type LedgerPhotos } from './api'
import { photosOf, type LedgerKind, type LedgerModule } from './modules'

const UPLOADING = '图片正在上传中...'

const ledger = inOrder()

/** Reads the ledger once it holds everything that was changed here. */
export const readLedger = (read: () => Promise<Reply<LedgerPhotos[] | null>>) =>
  ledger.ask(() => listed(read()))

/**
 * The photos of one kind and day, saved whenever they have changed. An upload belongs to the day and kind that it was
 * started on, wherever the user looks meanwhile.
 */
export function useLedgerCard(shop: ShopInfo, day: string, module: LedgerModule, kind: LedgerKind) {
  const { shopId, shopName } = shop
  const { moduleType } = module
  /** What the back end held when it was last asked or told. */
  let stored: string[] = []
  /** What it may hold besides, since the reply to a save got lost. */
  let sent: string[] = []
  /** How often the photos have changed, and the last of these changes that was saved. */
  let changes = 0
  let saved = 0

  const photos = usePhotos({
    limit: Infinity,
    maxWidth: 0,
    texts: { failed: '上传失败', busy: UPLOADING, wait: UPLOADING, removed: '' },
    target: () => pictureTarget(module.fileKind, { shopName }),
    settled: save,
  })

  /** Takes over what the back end holds, unless something here hasn't got there yet: a failed photo waits, too. */
  function fill(record?: LedgerPhotos) {
    if (saved < changes || photos.photos.some(({ state }) => state !== 'done')) return
    stored = keysOf(record?.picture)
    sent = []
    photos.set(stored)
  }

  function save() {
    if (photos.uploading) return
    const change = ++changes
    return ledger.change(async () => {
      await send()
      saved = change
    })
  }

  /** Sends what has changed, with the photos that were refused before. Those that aren't stored now are marked. */
  async function send() {
    const added = photos.photos.filter(({ key }) => key && !stored.includes(key))
    const mark = (state: 'done' | 'failed') => added.forEach((photo) => (photo.state = state))
    mark('done')
    let isStored = false
    try {
      isStored = await write()
    } finally {
      if (!isStored) mark('failed')
    }
  }

  async function write() {
    const { keys } = photos
    const now = await accountInfo({ date: day, shopId, shopName, moduleType })
    if (!accepted(now)) return false
    const record = photosOf(now.data ?? [], kind)
    const held = keysOf(record?.picture)
    const picArr = joinKeys(keys, held, stored, sent)
    // An earlier save may have arrived, or what was taken away may never have got there.
    if (picArr.join() !== held.join()) {
      sent.push(...keys)
      const reply = await addOrUpdate({
        shopAccountId: record?.shopAccountId,
        childType: String(kind.childType),
        moduleType: String(moduleType),
        childLable: kind.uploadLabel ?? kind.label,
        picArr,
        picture: picArr.join(','),
        shopId,
        time: day,
      })
      if (!accepted(reply)) return false
    }
    stored = keys
    sent = []
    return true
  }

  return { photos, fill, save }
}
