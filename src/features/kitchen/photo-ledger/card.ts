import { inOrder } from '@/services/changes'
import { keysOf } from '@/services/files'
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

  // A save names all photos of the kind. Others may have added some since they were read here, so what was added and
  // removed here goes into the list as it is now.
  async function write() {
    const { keys } = photos
    const added = keys.filter((key) => !stored.includes(key))
    const removed = [...stored, ...sent].filter((key) => !keys.includes(key))
    if (!added.length && !removed.length) return true

    const now = await accountInfo({ date: day, shopId, shopName, moduleType })
    if (!accepted(now)) return false
    const record = photosOf(now.data ?? [], kind)
    const held = keysOf(record?.picture)
    const others = held.filter((key) => !added.includes(key) && !removed.includes(key))
    // What was taken away may never have got there: its save was refused, or got lost.
    if (added.length || others.length < held.length) {
      const picArr = [...others, ...added]
      sent.push(...added)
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
