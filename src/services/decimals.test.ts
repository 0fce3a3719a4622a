/*
 * Checks that amounts are reckoned exactly in decimals, and that an empty or unreadable figure
 * gives undefined in a product or share but is passed over in a sum.
 */
import { expect, test } from 'vitest'
import { exactNumber, money, percent, sum, times } from './decimals'

// 1.15 × 0.5 is exactly 0.575, and the half goes up to 0.58.
test.each([
  [1.15, 0.5, '0.58'],
  ['0.25', '0.5', '0.13'],
  [1.005, '1000', '1005.00'],
  ['0', 3, '0.00'],
  ['', 3, undefined],
  [3, null, undefined],
  ['3公斤', 3, undefined],
])('%j × %j costs %s', (price, quantity, total) => expect(money(times(price, quantity))).toBe(total))

test('a sum is exact and passes over what is empty', () => {
  expect(sum([0.1, '0.2', null, ''])).toBe('0.3')
  expect(money(sum([]))).toBe('0.00')
})

test.each([
  [0.1 + 0.2, 0.3],
  ['12.345', 12.345],
  [undefined, 0],
])('a stored %s reads %s', (stored, read) => expect(exactNumber(stored)).toBe(read))

test.each([
  ['5.53', 8, '69.13'],
  [1, '300', '0.33'],
  [-1, 4, '-25.00'],
  [0, 3, '0.00'],
  [3, 0, undefined],
  ['', 3, undefined],
])('%j of %j are %s per cent', (part, whole, share) => expect(percent(part, whole)).toBe(share))
