/*
 * Compares shifted positions to within 0.000005 degrees, about half a metre; Tokyo, east of
 * 135.05, must come back unchanged.
 */
import { expect, test } from 'vitest'
import { toGcj02 } from './location'

test.each([
  ['Beijing', 39.915, 116.404, 39.916404, 116.410244],
  ['Tokyo has no offset', 35.681, 139.767, 35.681, 139.767],
])('%s', (_, latitude, longitude, shiftedLatitude, shiftedLongitude) => {
  const shifted = toGcj02({ latitude, longitude })
  expect(shifted.latitude).toBeCloseTo(shiftedLatitude, 5)
  expect(shifted.longitude).toBeCloseTo(shiftedLongitude, 5)
})
