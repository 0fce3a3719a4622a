/*
 * Checks how amounts are rounded and how zero differs from a missing value.
 */
import { expect, test } from 'vitest'
import { amountOf, shownAmount, shownPrice } from './amounts'

// Halves of a cent go up: 0.125 gives 0.13 and 0.575 gives 0.58, where plain floating point would
// end at 0.57.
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

test('what costs nothing has a price', () => {
  expect([{ price: 0 }, { price: '0.00' }, { price: '' }, {}].map(shownPrice)).toEqual([
    '0',
    '0.00',
    '--',
    '--',
  ])
})
