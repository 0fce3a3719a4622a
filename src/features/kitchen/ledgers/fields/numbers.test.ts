/*
 * Pins how a stored number reads in a record: decimals are filled up with zeros but never cut, and
 * thousands are grouped only where the options ask for it.
 */
import { expect, test } from 'vitest'
import type { FieldDefinition } from './definition'
import { shownNumber } from './numbers'

const grouped = { format: '1', displayMillennials: true }
const twoDecimals = { decimals: true, decimalsCnt: '2' }

// 3.145 keeps its third decimal with a count of 2, since padding only adds. An empty count pads
// nothing, and format 2 stays ungrouped although `displayMillennials` is on.
test.each<[string | number | null, Partial<FieldDefinition>, string]>([
  ['3.1', twoDecimals, '3.10'],
  ['3.6', { decimals: true, decimalsCnt: '' }, '3.6'],
  ['3.145', twoDecimals, '3.145'],
  [-1234.5, { ...twoDecimals, ...grouped }, '-1,234.50'],
  ['1234567.5678', grouped, '1,234,567.5678'],
  ['1234', { ...grouped, format: 2 }, '1234'],
  ['', { ...twoDecimals, ...grouped }, ''],
  [null, twoDecimals, ''],
  ['0', twoDecimals, '0.00'],
])('%s with %o reads %s', (value, options, text) => {
  expect(shownNumber(value, { id: 3, ...options })).toBe(text)
})
