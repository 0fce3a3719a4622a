import { expect, test } from 'vitest'
import { writeDay } from './dates'

test.each([
  ['2027年01月05日', '1月5日'],
  ['2027-01-05', '1月5日'],
  ['2027.1.5', '1月5日'],
  ['2027/01/05 08:30:00', '1月5日'],
  ['', ''],
  [undefined, ''],
  ['昨天', ''],
])('the day %s reads %s', (text, expected) => {
  expect(writeDay(text, 'M月D日')).toBe(expected)
})
