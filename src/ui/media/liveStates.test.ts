/*
 * Checks the state and progress that `readReport` gives for known and unknown codes.
 */
import { expect, test } from 'vitest'
import { readReport } from './liveStates'

test.each([
  [2001, 'loading', 21, 30],
  [2002, 'loading', 41, 50],
  [2008, 'loading', 61, 70],
  [2009, 'loading', 81, 90],
  [2003, 'playing', 100, 100],
  [2032, 'playing', 100, 100],
  [3002, 'broken', 100, 100],
  [-2301, 'broken', 100, 100],
  [2007, 'loading', 0, 0],
  [9999, 'loading', 0, 0],
])('report %i: %s, from %i to %i per cent', (code, state, least, most) => {
  // Progress while loading is partly random: 2001 starts from 20 and adds at most 10, hence a
  // range.
  const read = readReport(code)
  expect(read.state).toBe(state)
  expect(read.progress).toBeGreaterThanOrEqual(least)
  expect(read.progress).toBeLessThanOrEqual(most)
})
