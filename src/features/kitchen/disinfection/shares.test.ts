/*
 * Checks that shares are counted by position, met before missed, with text read as numbers and an
 * empty list giving zeros.
 */
import { expect, test } from 'vitest'
import { countsOf } from './shares'

test.each([
  [['3', 1], { total: 4, met: 3, missed: 1, rate: '75.00%' }],
  [[0, 2], { total: 2, met: 0, missed: 2, rate: '0%' }],
  [[], { total: 0, met: 0, missed: 0, rate: '0%' }],
])('%j is counted', (values, counts) =>
  expect(countsOf(values.map((value) => ({ name: '', value })))).toEqual(counts),
)
