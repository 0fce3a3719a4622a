/*
 * Pins that isNewer compares parts as numbers, so 1.17.10 follows 1.17.9, and counts missing parts
 * as 0.
 */
import { expect, test } from 'vitest'
import { isNewer } from './update'

test.each([
  ['1.17.4', '1.17.3', true],
  ['1.18', '1.17.3', true],
  ['1.17.10', '1.17.9', true],
  ['1.17.3', '1.17.3', false],
  ['1.17', '1.17.0', false],
  ['1.9.9', '1.17.3', false],
])('%s after %s: %s', (a, b, newer) => expect(isNewer(a, b)).toBe(newer))
