/*
 * Checks both ways of dividing a chart's axis with lists that mix numbers, numeric texts and marks
 * for a missing reading.
 */
import { expect, test } from 'vitest'
import { setSplitNumber, stepsAround } from './divisions'

// The last column, with `whenEqual` as 1, differs from the one before just for equal values other
// than 0.
test.each([
  ['nothing', [], 5, 5],
  ['a wide range', [0, 7], 5, 5],
  ['less than one', [0, '0.3'], 1, 1],
  ['a half is rounded up', [0, 2.5], 3, 3],
  ['equal values', [1, 1, 1], 5, 1],
  ['zeros', [0, 0], 5, 5],
  ['a gap between hundredths', [20.1, '-', null, '20.4'], 1, 1],
])('%s', (_, values, divisions, whenEqualIsOne) => {
  expect(setSplitNumber(values)).toBe(divisions)
  expect(setSplitNumber(values, 1)).toBe(whenEqualIsOne)
})

// For 11.7 and 11.8, five steps from 11 reach 16; four stay free above, and half of them move the
// start to 9.
test.each([
  ['nothing', [null, ''], undefined],
  ['hardly any change', [11.7, '11.8', null], { min: 9, max: 14, interval: 1 }],
  ['a wide range below zero', [-19, 4], { min: -20, max: 5, interval: 5 }],
  ['a range that just fits', [0, 5], { min: 0, max: 5, interval: 1 }],
  ['a gap', [11.7, '-', 11.8], { min: 9, max: 14, interval: 1 }],
  ['hundreds', [120, 980], { min: 0, max: 1000, interval: 200 }],
])('five steps around %s', (_, values, axis) => {
  expect(stepsAround(values, 5)).toEqual(axis)
})
