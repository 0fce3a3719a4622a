import { tellUser } from '@/services/feedback'
import { accepted, uRequest } from '@/services/http'
import { openPage, topPage } from '@/services/navigation'
import { chosenShop } from '@/services/shop'

/** The scene spaces that the store's devices are grouped into. */
const sceneList = (shopId: number) => uRequest.get<object[] | null>('/shop/scene/device/list', { shopId })

/** Opens the chosen store's smart scenes; where there are none yet, says what to do first. */
export async function openScenes() {
  const opener = topPage.value
  const reply = await sceneList(chosenShop().shopId)
  // The user has gone on in the meantime.
  if (topPage.value !== opener) return
  if (!accepted(reply)) return
  if (reply.data?.length) openPage('/pages/wisdom/wisdom-space/index/index')
  else await tellUser('当前门店还未建立场景空间，请先搭建智慧场景')
}
