import { tellUser, whileLoading } from '@/services/feedback'
import { accepted } from '@/services/http'
import { openPage, topPage } from '@/services/navigation'
import { chosenShop } from '@/services/shop'
import { spaceSwiper } from './spaces'

/** Opens the chosen store's smart scenes; where there are none yet, says what to do first. */
export async function openScenes() {
  const opener = topPage.value
  const read = () => spaceSwiper(chosenShop().shopId)
  const reply = await whileLoading('加载中', read, { mask: false, delay: 300 })
  // The user has gone on in the meantime.
  if (topPage.value !== opener) return
  if (!accepted(reply)) return
  if (reply.data?.length) openPage('/pages/wisdom/wisdom-space/index/index')
  else await tellUser('当前门店还未建立场景空间，请先搭建智慧场景')
}
