/*
 * Checks the first message that a stall's form gives for its name, and how ids and names in joined
 * texts are paired.
 */
import { expect, test } from 'vitest'
import { cooksOf, faultsOfStall } from './stalls'

test.each([
  ['', '请输入档口名称'],
  ['面 点', '档口名称不允许输入空字符'],
  ['面点　', '档口名称不允许输入空字符'],
  ['一二三四五六七八', '档口名称最长7个字符'],
  ['一二三 四五六七', '档口名称最长7个字符'],
  ['一二三四五六七', undefined],
])('the name "%s" is wrong because of "%s"', (stallName, text) => {
  // Passed checks leave false behind. "一二三 四五六七" fails two checks, and the length stands first.
  const faults = faultsOfStall({ stallName, stallNo: '1', stallNature: 1 }).filter((fault) => !!fault)
  expect(faults[0]?.[1]).toBe(text)
})

test('cooks keep their names, unless one of them has none any more', () => {
  expect(cooksOf({ makeUser: '7,3', makeName: '陈慧、周敏' })).toEqual([
    { value: '7', text: '陈慧' },
    { value: '3', text: '周敏' },
  ])
  expect(cooksOf({ makeUser: 7, makeName: '陈慧' })).toEqual([{ value: '7', text: '陈慧' }])
  // Two ids but one name: the counts differ, so both ids serve as texts.
  expect(cooksOf({ makeUser: '7,3', makeName: '周敏' }).map(({ text }) => text)).toEqual(['7', '3'])
  expect(cooksOf({ makeUser: '', makeName: '' })).toEqual([])
})
