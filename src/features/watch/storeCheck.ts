import { tellUser, whileLoading } from '@/services/feedback'
import { accepted, type Id, type Reply } from '@/services/http'
import { openPage } from '@/services/navigation'
import { usePage } from '@/services/page'
import type { Address } from '@/services/routes'
import { deviceInfoDetail, isBind as isBindReady } from './analytics/api'
import { deviceInfoDetailEnv, isBind } from './environment/api'
import { shopIsBindDevice } from './screening/api'

/** Why a store can't be opened; an empty text if it can, nothing if the back end doesn't tell. */
type Refusal = string | undefined

type Total = Promise<Reply<{ total?: number | string | null } | null>>

const isBoundWithDevices =
  (isBound: (shopId: Id) => Promise<Reply<boolean | null>>, countDevices: (shopId: Id) => Total) =>
  async (shopId: Id): Promise<Refusal> => {
    const refusal = '暂无权限操作，请联系管理员'
    const bound = await isBound(shopId)
    if (bound.data !== true) return refusal
    const devices = await countDevices(shopId)
    if (!accepted(devices) || !devices.data) return undefined
    return Number(devices.data.total) === 0 ? refusal : ''
  }

async function screens(shopId: Id, structureId: Id): Promise<Refusal> {
  const reply = await shopIsBindDevice(shopId, structureId)
  if (!accepted(reply)) return undefined
  return { 1: '暂无权限，请联系管理员', 2: '暂无防疫设备，请联系管理员' }[Number(reply.data)] ?? ''
}

interface Kind {
  refusalOf: (shopId: Id, structureId: Id) => Promise<Refusal>
  /** The store's own page. */
  path: Address
}

const kinds = {
  environment: {
    refusalOf: isBoundWithDevices(isBind, deviceInfoDetailEnv),
    path: '/pages/intelligent-monitor/ambient-watch/shop-detail/index',
  },
  ai: {
    refusalOf: isBoundWithDevices(isBindReady, deviceInfoDetail),
    path: '/pages/intelligent-monitor/ai-analyse/shop-detail/index',
  },
  screening: {
    refusalOf: screens,
    path: '/pages/intelligent-monitor/antiepidemic-statistics/customer-antiepidemic/index',
  },
} satisfies Record<string, Kind>
export type WatchKind = keyof typeof kinds

/**
 * Opens a store's own page from a list of stores, once the back end has said that the user may see it and that there is
 * something to see. If not, a dialog says why; `refused` runs when it is closed.
 */
export function useStoreCheck(kind: WatchKind, refused: () => unknown) {
  const { refusalOf, path }: Kind = kinds[kind]
  const { isTop } = usePage()
  /** The store that was tapped last opens, whichever is checked first. */
  let taps = 0

  return async ({ shopId, shopName }: { shopId: Id; shopName: string }, structureId: Id) => {
    const mine = ++taps
    const refusal = await whileLoading('加载中', () => refusalOf(shopId, structureId), { mask: false })
    if (mine !== taps || refusal === undefined || !isTop()) return
    if (!refusal) return openPage(path, { shopId, shopName, structureId })
    await tellUser(refusal)
    refused()
  }
}
