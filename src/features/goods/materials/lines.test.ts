/*
 * Checks how entered quantities are tidied and which quantities and prices pass.
 */
import { expect, test } from 'vitest'
import { isPrice, lineKinds, tidyNumber } from './lines'

test.each([
  ['05', '5'],
  ['1.50', '1.5'],
  ['0', '0'],
  ['-2', '-2'],
  ['abc', ''],
  ['', ''],
])('the quantity "%s" becomes "%s"', (text, tidy) => {
  expect(tidyNumber(text)).toBe(tidy)
})

// Both kinds want a digit after the point and a value above zero; only acceptance also refuses a
// third decimal, as in 1.234.
test.each([
  ['2.5', true, true],
  ['0.01', true, true],
  ['1.234', true, false],
  ['0', false, false],
  ['-1', false, false],
  ['1.', false, false],
])('the quantity %s can be declared: %s, accepted: %s', (text, declared, accepted) => {
  expect(lineKinds.declare.isRight(text)).toBe(declared)
  expect(lineKinds.accept.isRight(text)).toBe(accepted)
})

// Unlike a quantity, a price may be 0.
test('a price has two decimals at most', () => {
  expect(['0', '12', '12.50', '1.999', '1.', 'a'].map(isPrice)).toEqual([
    true,
    true,
    true,
    false,
    false,
    false,
  ])
})
