/*
 * Holds the state of a map with the user's position, its address, the stores around and the chosen
 * one. `relocate` runs once at setup and again whenever a caller asks; it finds the position,
 * moves the centre and then fetches the stores around that centre through `get`. The markers are
 * computed from the same refs, so they follow each of these steps.
 */
import { computed, reactive, ref, shallowRef } from 'vue'
import { locate, type Position } from '@/platform/location'
import { showToast, whileLoading } from '@/services/feedback'
import { accepted } from '@/services/http'
import { usePage } from '@/services/page'
import type { MapMarker } from '@/ui/media/MapView.vue'
import { canFindAddress, getAddress, getNearbyShopList, type Get, type NearbyShop } from './api'

export const OWN_POSITION = 'own'

const [latitude, longitude] = import.meta.env.VITE_MAP_CENTER.split(',').map(Number)

/** Where the user is, and the stores around: the nearest is chosen at first. */
export function useNearbyShops(get: Get) {
  const { later } = usePage()
  /** The user's position; a fixed place until it is known. */
  const center = shallowRef<Position>({ latitude, longitude })
  const address = ref('当前位置')
  const shops = shallowRef<NearbyShop[]>([])
  /** The stores on the map. Where none is near, `shops` keeps those of the place before. */
  const marked = shallowRef<NearbyShop[]>([])
  const chosenId = ref('')
  // Number of the latest `relocate`. A run that finds another number after waiting has been
  // overtaken and stops, so its position and stores don't replace newer ones.
  let question = 0

  const markers = computed<MapMarker[]>(() => [
    { id: OWN_POSITION, title: '您当前位置', look: 'own', ...center.value },
    ...marked.value.map(({ shopId, shopName, lat, lng }) => ({
      id: String(shopId),
      title: shopName,
      look: String(shopId) === chosenId.value ? ('chosen' as const) : ('other' as const),
      latitude: Number(lat),
      longitude: Number(lng),
    })),
  ])

  async function relocate() {
    const mine = ++question
    const position = await whileLoading('获取位置中...', () => locate('gcj02'), { mask: false }).catch(
      () => undefined,
    )
    if (mine !== question) return
    if (position) {
      center.value = position
      // Not awaited, so the stores don't wait for the address.
      if (canFindAddress) readAddress(position)
    } else {
      // Without a position the search goes on around the configured centre.
      center.value = { latitude, longitude }
      later(1000, () => showToast('定位失败，请确认是否开启位置信息'))
    }

    marked.value = []
    const reply = await getNearbyShopList(center.value, get)
    if (mine !== question) return
    if (!accepted(reply)) return
    if (!reply.data?.length) return
    shops.value = marked.value = reply.data
    // As text, because the markers compare it with `String(shopId)`.
    chosenId.value = String(reply.data[0].shopId)
  }

  async function readAddress(position: Position) {
    const found = await getAddress(position)
    if (found) address.value = found
    else showToast('地址解析错误，请重试')
  }

  relocate()

  return reactive({ center, address, shops, chosenId, markers, relocate })
}
