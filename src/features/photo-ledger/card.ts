import { showToast } from '@/services/feedback'
import { keysOf, setFilename } from '@/services/files'
import { refusalOf } from '@/services/http'
import { pictureFields } from '@/services/upload'
import type { ShopInfo } from '@/services/shop'
import { usePhotos } from '@/ui/photos'
import { addOrUpdate, type LedgerPhotos } from './api'
import type { LedgerKind, LedgerModule } from './modules'

const UPLOADING = '图片正在上传中...'

/**
 * The photos of one kind and day, saved whenever they have changed. An upload belongs to the day and kind that it was
 * started on, wherever the user looks meanwhile.
 */
export function useLedgerCard(shop: ShopInfo, day: string, module: LedgerModule, kind: LedgerKind) {
  const { shopId, shopName } = shop
  let shopAccountId: LedgerPhotos['shopAccountId']
  let picture = ''
  let unsaved = 0
  let saved = Promise.resolve()

  const photos = usePhotos({
    limit: Infinity,
    maxWidth: 0,
    texts: { failed: '上传失败', busy: UPLOADING, wait: UPLOADING, removed: '' },
    target() {
      const key = setFilename(module.fileKind, shopName)
      return key ? { path: '/common/picture/cos', fields: pictureFields(key, shopName) } : undefined
    },
    settled: save,
  })

  /** Takes over what the back end holds, unless there is something newer here. */
  function fill(record?: LedgerPhotos) {
    if (photos.uploading || unsaved) return
    shopAccountId = record?.shopAccountId
    picture = record?.picture ?? ''
    photos.set(keysOf(picture))
  }

  // One after another: each save names all photos, and the newest must be the last.
  function save() {
    if (photos.uploading || photos.keys.join(',') === picture) return
    picture = photos.keys.join(',')
    unsaved++
    const card = {
      shopAccountId,
      childType: String(kind.childType),
      moduleType: String(module.moduleType),
      childLable: kind.uploadLabel ?? kind.label,
      picArr: photos.keys,
      picture,
      shopId,
      time: day,
    }
    saved = saved
      .then(async () => {
        const reply = await addOrUpdate(card)
        if (reply.code !== 200) showToast(refusalOf(reply))
      })
      .catch(() => {})
      .finally(() => unsaved--)
  }

  return { photos, fill, save }
}
