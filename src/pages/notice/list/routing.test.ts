/*
 * Checks the whole way from a message to the address that it opens, with kinds that lead nowhere
 * and variables that are empty, missing or broken.
 */
import { expect, test } from 'vitest'
import type { ShopMessage } from '@/features/watch/notice/api'
import { address, parseAddress } from '@/services/navigation'
import { targetOf } from './routing'

/**
 * Objects are turned into JSON as the back end sends it, while texts pass as they are, so that
 * broken JSON can be tried.
 */
const message = (messageType: number, variables?: object | string, routerType?: number | string) =>
  ({
    messageType,
    routerType,
    pathVariable: typeof variables === 'object' ? JSON.stringify(variables) : variables,
  }) as ShopMessage

// A kind 1 message depends on its router type, where '7' counts as 7. The `logType` 1 of kind 2 is
// replaced by 2, and the status '00' keeps its zeros because it stays text.
test.each([
  [message(1, { recordId: 5 }, 9), '/pages/bill/journal/write/list/index'],
  [message(1, { recordId: 5 }, '7'), '/pages/bill/journal/look/detail/index?recordId=5&from=notice'],
  [message(1, { recordId: 5 }, 8), undefined],
  [
    message(2, { gradeRecordId: 6, logType: 1 }),
    '/pages/notice/check-detail/index?gradeRecordId=6&logType=2',
  ],
  [
    message(3, { rectifyRecordId: 7, status: '00' }),
    '/pages/notice/rectify-detail/index?rectifyRecordId=7&status=00',
  ],
  [message(4, { fineRecordId: 8 }), '/pages/bill/store-ticket/ticket-detail/index?recordId=8'],
  [message(5, { supplierId: 9 }), '/pages/shop/supplier/list/index?supplierId=9'],
  [message(6, ''), '/pages/traceability/warehous-acceptance/warehous-acceptance-list/index'],
  [message(7), '/pages/traceability/purchase-declaration/declaration-list/index'],
  [message(8, '{broken'), '/pages/shop/day/list/index'],
  [message(9), '/pages/food-safety/complaint/complaint-record/index'],
  [message(10), '/pages/bill/store-ticket/ticket-list/index?isRisk=1'],
  [message(11), undefined],
])('%o leads to %s', (from, to) => {
  const target = targetOf(from)
  expect(target && address(target.path, target.params)).toBe(to)
  // The address must also be readable again by `parseAddress`.
  if (to) expect(parseAddress(to)).toBeDefined()
})
