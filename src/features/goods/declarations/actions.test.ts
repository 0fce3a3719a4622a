/*
 * Checks the offered actions for canteens, then for stalls. `toEqual` compares the order too, so
 * the main step has to stay last.
 */
import { expect, test } from 'vitest'
import { actionsOf } from './actions'

test.each([
  [0, '', false, ['edit', 'accept']],
  ['0', '', true, ['edit', 'accept']],
  [3, '', false, ['edit', 'submit']],
  [3, '', true, ['edit']],
  [3, '4', true, ['edit', 'submitStall']],
  [1, '', false, []],
  [4, '', false, []],
  [5, '', false, []],
])('a canteen’s declaration in state %s/%s, picker %s: %j', (status, stall, picker, actions) => {
  expect(actionsOf({ status, stallDeclarationStatus: stall }, true, picker)).toEqual(actions)
})

// The stall's state comes as a number in one row and as text in others, and both must match; state
// 5 of the declaration leaves nothing to do, whatever the stall's state.
test.each([
  [null, '0', true, ['edit', 'submitStall']],
  [null, 4, true, ['edit', 'submitStall']],
  [null, '1', true, []],
  [null, '1', false, ['review']],
  [5, '1', false, []],
  [5, '4', true, []],
  [null, '0', false, []],
  [0, '2', false, []],
])('a stall’s declaration in state %s/%s, picker %s: %j', (status, stall, picker, actions) => {
  expect(actionsOf({ status, stallDeclarationStatus: stall }, false, picker)).toEqual(actions)
})
