/*
 * Holds the input rules for a reported sample to their limits: which percentages and names are
 * accepted, and how a unit is removed.
 */
import { expect, test } from 'vitest'
import { isPercent, isSampleName, percentOf } from './rules'

test.each([
  ...['0.0', '0.000', '7', '50.5', '99.999', '100', '100.000'].map((text) => [text, true] as const),
  ...['', '0', '05', '1.', '.5', '100.5', '100.0001', '0.1234', '-1', '150', '5%'].map(
    (text) => [text, false] as const,
  ),
])('%j as a value: %s', (text, right) => expect(isPercent(text)).toBe(right))

test('a sample has a short Chinese name', () => {
  expect(['小青菜', '一二三四五六七八九十'].every(isSampleName)).toBe(true)
  // Eleven signs are one too many; a digit or a Latin letter also rules a name out.
  expect(['', '一二三四五六七八九十一', '青菜2', 'A菜'].some(isSampleName)).toBe(false)
})

test('only the unit is cut off a value', () => {
  expect(['35.5%', '35.5', 7, null].map(percentOf)).toEqual(['35.5', '35.5', '7', ''])
})
