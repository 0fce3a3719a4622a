/*
 * Checks how an item's amount is worked out and shown, and which values its form begins with.
 */
import { expect, test } from 'vitest'
import type { AcceptanceItem } from './api'
import { amountOf, formOf, shownAmount } from './items'

// Half a cent rounds up: 0.5 × 0.25 = 0.125 gives 0.13. In binary, 0.5 × 1.15 lies just below
// 0.575, so a plain toFixed(2) would give 0.57. A missing number or an empty price gives no
// amount, not zero.
test.each([
  ['0.5', '0.25', '0.13'],
  ['0.5', '1.15', '0.58'],
  [3, 12.5, '37.50'],
  ['3', '', undefined],
  [undefined, '2', undefined],
])('%s at %s yuan cost %s', (number, price, amount) => {
  expect(amountOf({ number, price })).toBe(amount)
})

test('a list tells no amount of zero', () => {
  expect(shownAmount({ number: '3', price: '0' })).toBeUndefined()
  expect(amountOf({ number: '3', price: '0' })).toBe('0.00')
})

test('only a declared item that was never accepted begins with what was declared', () => {
  const item = {
    id: 1,
    rawName: '鲈鱼',
    oldNumber: 7,
    oldSpecs: '条',
    oldSupplierId: 3,
    oldSupplierName: '东海水产',
  }
  const fresh = item as AcceptanceItem
  const declared = { number: '7', specs: '条', supplierId: 3, supplierName: '东海水产', price: '' }
  expect(formOf(fresh, true)).toMatchObject(declared)
  expect(formOf(fresh)).toMatchObject({ number: '' })
  // Either an update time or a number of its own marks the item as accepted, and the declared 7 is
  // then ignored.
  expect(formOf({ ...fresh, updateTime: '2027-01-01 08:00:00' }, true)).toMatchObject({ number: '' })
  expect(formOf({ ...fresh, number: 2 }, true)).toMatchObject({ number: '2' })
})
