import { expect, test } from 'vitest'
import { setSplitNumber } from './divisions'

test.each([
  ['nothing', [], 5, 5],
  ['a wide range', [0, 7], 5, 5],
  ['less than one', [0, '0.3'], 1, 1],
  ['a half is rounded up', [0, 2.5], 3, 3],
  ['equal values', [1, 1, 1], 5, 1],
  ['zeros', [0, 0], 5, 5],
])('%s', (_, values, divisions, whenEqualIsOne) => {
  expect(setSplitNumber(values)).toBe(divisions)
  expect(setSplitNumber(values, 1)).toBe(whenEqualIsOne)
})
