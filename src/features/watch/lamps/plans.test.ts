/*
 * Pins how a lamp's plan is put into words and which texts pass as its remaining hours.
 */
import { expect, test } from 'vitest'
import { isServiceLife, repeatOf } from './plans'

// Day 8 has no weekday name, so it stays a bare "8"; seven listed days read as daily.
test.each([
  [{ planType: 2, period: '1,3,5' }, '每周一、周三、周五'],
  [{ planType: '2', period: '1,2,3,4,5,6,7' }, '每天'],
  [{ planType: 2, period: '7,8' }, '每周日、8'],
  [{ planType: 1, period: '1,2' }, '每天'],
  [{ planType: '0', period: null }, '不重复'],
])('the plan %o reads %s', (plan, text) => {
  expect(repeatOf(plan)).toBe(text)
})

test('a lamp has 0 to 1000 hours left, written plainly', () => {
  expect(['0', '7', '1000'].filter((text) => !isServiceLife(text))).toEqual([])
  expect(['', '01', '-1', '2.5', '1001', ' 7'].filter(isServiceLife)).toEqual([])
})
