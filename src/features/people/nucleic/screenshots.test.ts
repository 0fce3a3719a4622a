/*
 * Pins the 16:9 limit: at a width of 1080, a height of 1920 fits and 1919 doesn't.
 */
import { expect, test } from 'vitest'
import { isTall } from './screenshots'

test.each([
  [1080, 1920, true],
  [1080, 1919, false],
  [1170, 2532, true],
])('a picture of %i × %i fits: %o', (width, height, fits) => expect(isTall({ width, height })).toBe(fits))
