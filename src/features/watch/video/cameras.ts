import { shallowRef, watch } from 'vue'
import { LAST_CHANNEL } from '@/platform/storageKeys'
import type { ShopRecord } from '@/features/store/shops/api'
import { isSame } from '@/services/codes'
import type { Id, PageReply, PageRequest, Reply } from '@/services/http'
import { usePage, usePageToast } from '@/services/page'
import { chosenShop } from '@/services/shop'
import { storageItem } from '@/services/storage'
import { usePagedList } from '@/ui/lists/pagedList'
import { createRecord } from '@/ui/records/record'
import type { PointSummary, VideoChannel, VideoPoint } from './api'

/** The store that the page of a store's cameras opens next, in place of the chosen one, and the point to begin with. */
export const askedStore = storageItem<Id>('shopId')
export const askedPoint = storageItem<PointSummary>('point')

/** The camera that was on last, with the customer of the chosen store: its recordings are played back. */
export const lastChannel = storageItem<VideoChannel & { customerId?: Id }>(LAST_CHANNEL)
/** The store whose recordings are played back. */
export const playedStore = storageItem<FiledUnder>('video-store')

/** The store that pictures are filed under; its name may be unknown yet. */
export interface FiledUnder {
  shopId: Id
  shopName?: string
}

type AskedPoint = Partial<PointSummary>

/** The place of a point among others. Without its id, its name tells it. */
const placeOf = (points: VideoPoint[], { pointId, pointName }: AskedPoint) =>
  points.findIndex((point) => (pointId ? isSame(point.pointId, pointId) : point.pointName === pointName))

/** The first camera of the point that was asked for, else of the next one that has any. */
export function firstChannel(points: VideoPoint[], asked: AskedPoint = {}) {
  const start = Math.max(placeOf(points, asked), 0)
  const inOrder = [...points.slice(start), ...points.slice(0, start)]
  return inOrder.flatMap(({ channels }) => channels ?? [])[0]
}

interface Ask {
  store: (shopId: Id) => Promise<Reply<ShopRecord | null>>
  points: (query: PageRequest & { shopId: Id }) => Promise<Reply<PageReply<VideoPoint> | null>>
}

/** A store, its points with their cameras, and the camera that is on. */
export function useCameras(shopId: Id, asked: AskedPoint | undefined, ask: Ask) {
  const { back, isTop, later } = usePage()
  const say = usePageToast()
  const store = createRecord(() => ask.store(shopId), '获取门店失败')
  const points = usePagedList({
    load: (query) => ask.points({ ...query, shopId }),
    size: 20,
    keyOf: ({ pointId }) => pointId,
    refusal: '获取通道失败',
  })
  const channel = shallowRef<VideoChannel>()

  watch(
    () => points.state,
    (state) => {
      // A late answer must not switch a camera on behind another page.
      if (state === 'loading' || state === 'failed' || !isTop()) return
      const isHere = !asked || placeOf(points.rows, asked) >= 0
      // The point that was asked for comes with a further page.
      if (!channel.value && !isHere && state === 'more') return void points.more()
      channel.value ??= firstChannel(points.rows, asked)
      if (channel.value) return
      say('门店暂无监控设备')
      later(1000, back)
    },
  )

  /** Reads everything and begins with the first camera. */
  function open() {
    channel.value = undefined
    store.read()
    points.refresh()
  }

  function shop(): FiledUnder {
    const chosen = chosenShop()
    const known = isSame(chosen.shopId, shopId) ? chosen.shopName : undefined
    return { shopId, shopName: store.data?.shopName ?? known }
  }

  return { shopId, store, points, channel, open, shop }
}
export type Cameras = ReturnType<typeof useCameras>
