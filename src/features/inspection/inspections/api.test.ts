/*
 * Pins down how `rateOf` rounds: 1.005% must give 1.01, where plain floating-point rounding gives
 * 1.
 */
import { expect, test } from 'vitest'
import { rateOf } from './api'

test.each([
  ['45.5%', 45.5],
  ['12.345%', 12.35],
  ['1.005%', 1.01],
  ['100%', 100],
  ['', 0],
  [null, 0],
  [undefined, 0],
])('%s is read as %s per cent', (text, rate) => {
  expect(rateOf(text)).toBe(rate)
})
