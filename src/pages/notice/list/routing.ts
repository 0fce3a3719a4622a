/*
 * Chooses the page for a message by its type. `targetOf` first parses `pathVariable`, with an
 * empty object to fall back on, and hands the result to the entry of that type, which picks the
 * variables that its page needs. An unknown type has no entry and gives undefined.
 */
import type { ShopMessage } from '@/features/watch/notice/api'
import { parseJson } from '@/services/json'
import type { Params } from '@/services/navigation'
import type { Address } from '@/services/routes'

interface Target {
  path: Address
  params?: Params
}

/** What `pathVariable` may hold, depending on the kind of message. */
type Variables = Partial<
  Record<'recordId' | 'gradeRecordId' | 'rectifyRecordId' | 'status' | 'fineRecordId' | 'supplierId', string>
>

/** The page that handles what a message reports, by `messageType`. */
const targets: Record<number, (variables: Variables, routerType: number) => Target | undefined> = {
  // The router type arrives here as a number, which the strict comparisons need. Any value but 7
  // and 9 runs to the end and gives undefined, so the message leads nowhere.
  1: ({ recordId }, routerType) => {
    if (routerType === 9) return { path: '/pages/bill/journal/write/list/index' }
    if (routerType === 7)
      return { path: '/pages/bill/journal/look/detail/index', params: { recordId, from: 'notice' } }
  },
  // `logType` is set here, whatever the message's own variables say.
  2: ({ gradeRecordId }) => ({
    path: '/pages/notice/check-detail/index',
    params: { gradeRecordId, logType: 2 },
  }),
  3: ({ rectifyRecordId, status }) => ({
    path: '/pages/notice/rectify-detail/index',
    params: { rectifyRecordId, status },
  }),
  // The page expects another name: `fineRecordId` 8 goes out as recordId=8.
  4: ({ fineRecordId }) => ({
    path: '/pages/bill/store-ticket/ticket-detail/index',
    params: { recordId: fineRecordId },
  }),
  5: ({ supplierId }) => ({ path: '/pages/shop/supplier/list/index', params: { supplierId } }),
  // From here on the entries use no variables, so a `pathVariable` that can't be parsed doesn't
  // keep these messages from leading somewhere.
  6: () => ({ path: '/pages/traceability/warehous-acceptance/warehous-acceptance-list/index' }),
  7: () => ({ path: '/pages/traceability/purchase-declaration/declaration-list/index' }),
  8: () => ({ path: '/pages/shop/day/list/index' }),
  9: () => ({ path: '/pages/food-safety/complaint/complaint-record/index' }),
  10: () => ({ path: '/pages/bill/store-ticket/ticket-list/index', params: { isRisk: 1 } }),
}

/** Where a message leads; undefined for kinds that lead nowhere. */
export const targetOf = ({ messageType, routerType, pathVariable }: ShopMessage) =>
  targets[messageType]?.(parseJson<Variables>(pathVariable, {}), Number(routerType))
