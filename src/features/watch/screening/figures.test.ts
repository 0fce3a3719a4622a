import { expect, test } from 'vitest'
import { ratesOf, temperatureOf } from './figures'

test.each([
  [2, 3, ['66.67%', '33.33%']],
  ['10', '10', ['100.00%', '0.00%']],
  [0, 10, ['0.01%', '99.99%']],
  [1, 20_000, ['0.01%', '99.99%']],
  [0, 0, ['0%', '0%']],
  [undefined, undefined, ['0%', '0%']],
])('%s of %s who came in', (passed, all, rates) => expect(ratesOf(passed, all)).toEqual(rates))

test.each([
  ['38.25', '38.2℃'],
  ['37.29', '37.2℃'],
  ['36.5', '36.5℃'],
])('a temperature of %s is cut to %s', (temperature, shown) =>
  expect(temperatureOf({ temperature })).toBe(shown),
)
