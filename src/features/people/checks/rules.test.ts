/*
 * Checks the small rules that turn codes, counts and temperatures of health checks and attendance
 * into what is shown, with missing and unknown values among the cases.
 */
import { expect, test } from 'vitest'
import { attendanceDetail, checkRate, checksOf, hasFever, markDays, percentOrZero } from './rules'

test('a store lists its checks in its own order; unknown codes are left out', () => {
  expect(checksOf('3;1').map(({ text }) => text)).toEqual(['夜检', '晨检'])
  // The part after the semicolon is empty and becomes 0, a code whose name is empty, so it is
  // dropped.
  expect(checksOf('2;')).toEqual([{ text: '午检', value: 2 }])
  expect(checksOf(3)).toEqual([{ text: '夜检', value: 3 }])
  for (const none of [undefined, null]) expect(checksOf(none)).toEqual([])
})

test('rates have one decimal, also without anybody to count', () => {
  expect(percentOrZero(3, 4)).toBe('75.0')
  expect(percentOrZero(7, 9)).toBe('77.8')
  expect(percentOrZero(0, 0)).toBe('0.0')
})

// Full attendance skips the division and gives "100" without decimals; 17 of 18 is 94.44, shown as
// 94.4.
test.each([
  [18, 18, '100'],
  [17, 18, '94.4'],
  [0, 18, '0.0'],
  // Somebody came who wasn't expected.
  [19, 18, '100'],
])('%i checked of %i due', (checked, due, rate) => {
  expect(checkRate(checked, due)).toBe(rate)
})

test('fever begins above 37.2 degrees', () => {
  expect([37.2, '37.2', 37.3, '38.0'].map(hasFever)).toEqual([false, false, true, true])
})

test('days without a rate are named', () => {
  // "0.0%" counts as zero because the rate is compared as a number once its sign is removed.
  const infoOf = (info?: string | null) => markDays([{ date: '2027-05-01', info }], '未晨检')[0].info
  expect(['0%', '0.0%', '', null, '50%', '100%'].map(infoOf)).toEqual([
    '未晨检',
    '未晨检',
    '未晨检',
    '未晨检',
    '50%',
    '100%',
  ])
})

test('an attendance that nobody has judged yet shows no code', () => {
  expect([1, 5, 9, undefined, null].map((code) => attendanceDetail(code))).toEqual([
    '正常',
    '请假',
    '9',
    '--',
    '--',
  ])
})
