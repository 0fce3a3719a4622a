import { aboutShop } from '@/features/store/shops/api'
import type { Value } from '@/services/codes'
import type { Id } from '@/services/http'

/** A room of the store with its devices. */
export interface Space {
  shopSceneId: Id
  sceneName: string
  /** 59 receives goods, 62 counts its guests. */
  shopSceneTypeId?: Id
  /** The devices that are bound, and all of them: "3/5". */
  deviceNumber?: Value
  /** Today's warnings. */
  eventNumber?: Value
}
export const spaceSwiper = aboutShop<Space[]>('/shop/scene/device/list')
