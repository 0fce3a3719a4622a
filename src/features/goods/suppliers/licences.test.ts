/*
 * Checks a licence's mark around its limits, and without an end day or a picture.
 */
import dayjs from 'dayjs'
import { expect, test } from 'vitest'
import { licenceMark } from './licences'

/**
 * Fixed, so that the limits hold: 90 days later is 2026-08-04 10:30, past the start of that day
 * but not of the next.
 */
const now = dayjs('2026-05-06 10:30')

test.each([
  ['2026.05.05', 'expired'],
  ['2026.05.06', 'expired'],
  ['2026-05-06', 'expired'],
  ['2026.05.07', 'expiring'],
  ['2026.08.04', 'expiring'],
  ['2026.08.05', undefined],
  ['', 'missing'],
])('a licence until "%s" is %s', (end, mark) => {
  expect(licenceMark('/licence', end, now)).toBe(mark)
})

test('a licence for ever is good', () => {
  expect(licenceMark('/licence', '长期')).toBeUndefined()
})

test('a licence without a picture is missing', () => {
  expect(licenceMark('', '2030.01.01', now)).toBe('missing')
})
