/*
 * Runs a text through `startOf`, `wheelsOf` and `written`, and compares the text that comes out or
 * the number of options on each wheel.
 */
import { expect, test } from 'vitest'
import { startOf, wheelsOf, written } from './wheels'

const choose = (form: string, text: string, min?: string, max?: string) =>
  written(form, wheelsOf(form, startOf(form, text)!, min, max))

// A limit binds a wheel while those before it stand on that limit: 08:05 with a minimum of 09:30
// goes to hour 09, which is the minimum's own, so minute 05 rises to 30.
test.each([
  ['YYYY-MM-DD HH:mm', '2027-02-31 08:05', undefined, undefined, '2027-02-28 08:05'],
  ['YYYY-MM-DD HH:mm', '2028-02-31 08:05', undefined, undefined, '2028-02-29 08:05'],
  ['YYYY-MM-DD HH:mm', '2027-01-01 08:05', '2027-01-01 09:30', undefined, '2027-01-01 09:30'],
  ['YYYY-MM-DD HH:mm', '2027-01-01 23:05', undefined, '2027-01-01', '2027-01-01 23:05'],
  ['YYYY-MM', '2030-05', '2026-03-04', '2027-02-01', '2027-02'],
  ['YYYY', '2020', '2026-03-04', undefined, '2026'],
  ['HH:mm', '08:30:00', undefined, undefined, '08:30'],
  ['HH:mm', '', undefined, undefined, '00:00'],
])('%s: %s between %s and %s is %s', (form, text, min, max, result) => {
  expect(choose(form, text, min, max)).toBe(result)
})

test('only what is allowed can be turned to', () => {
  const options = (text: string) =>
    wheelsOf('YYYY-MM-DD', startOf('YYYY-MM-DD', text)!, '2026-11-20', '2027-01-03').map(
      ({ options }) => options.length,
    )
  expect(options('2026-11-25')).toEqual([2, 2, 11])
  // December lies past the first month allowed, so the 20th no longer limits its days; November
  // has 20 to 30, which makes 11.
  expect(options('2026-12-25')).toEqual([2, 2, 31])
  expect(options('2027-01-02')).toEqual([2, 1, 3])
})
