/*
 * Pins the text a counter gets after a step up or down, and after a typed value is brought within
 * its rules.
 */
import { expect, test } from 'vitest'
import { inRules, step } from './counter'

// From 5 with max 5, a step up gives 6 and is cut back to 5. A min of the number 0 is falsy and
// sets no limit, so 0 goes to -1; the text "0" holds it at 0.
test.each([
  ['1.0', 1, { isShowStep: 1, stepValue: 0.5, precision: 1 }, '1.5'],
  ['1.0', 1, { isShowStep: 2, stepValue: 0.5, precision: 1 }, '2.0'],
  ['0.2', 1, { isShowStep: '1', stepValue: '0.1', precision: '1' }, '0.3'],
  ['0', 1, { isShowStep: 1, stepValue: 0.5 }, '0.5'],
  ['', 1, {}, '1'],
  ['5', 1, { min: '无', max: '不限' }, '6'],
  ['5', 1, { min: 2, max: 5 }, '5'],
  ['2', -1, { min: 2, max: 5 }, '2'],
  ['0', -1, { min: 0 }, '-1'],
  ['0', -1, { min: '0' }, '0'],
] as const)('%s and a step of %s', (value, direction, rules, result) => {
  expect(step(value, direction, rules)).toBe(result)
})

test.each([
  ['7.9', { precision: 0 }, '7'],
  ['-1.5', {}, '-2'],
  ['3.5', { precision: 2 }, '3.50'],
  ['', {}, '0'],
  ['', { min: 2 }, '2'],
])('%s as it is left', (value, rules, result) => {
  expect(inRules(value, rules)).toBe(result)
})
