/*
 * Checks `faultOf` at the edge of its limit: widths of exactly 20 pass, the mixed name being 2 + 9
 * × 2, and 21 fails.
 */
import { expect, test } from 'vitest'
import { faultOf } from './switchNames'

test('a switch has a name of up to 20 letters or ten Chinese characters', () => {
  const fine = ['一二三四五六七八九十', 'abcdefghijklmnopqrst', 'ab一二三四五六七八九']
  expect(fine.map(faultOf)).toEqual([undefined, undefined, undefined])
  const tooLong = '开关命名最长是20个字符（10个中文字）'
  expect(['一二三四五六七八九十a', 'abcdefghijklmnopqrstu'].map(faultOf)).toEqual([tooLong, tooLong])
  expect(['', null].map(faultOf)).toEqual(['开关命名不能为空', '开关命名不能为空'])
})
