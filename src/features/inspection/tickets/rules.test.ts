/*
 * Tables of inputs and expected texts pin down how a ticket's fine, points and count of repeats
 * are worded.
 */
import { expect, test } from 'vitest'
import { pointsText, priceFormat, showPunishNum, timesText } from './rules'

test.each([
  [0, '0'],
  ['', '0'],
  [undefined, '0'],
  [0.5, '0.50'],
  [0.125, '0.13'],
  ['1234.5', '1234.50'],
])('a fine of %o reads %s', (amount, text) => expect(priceFormat(amount)).toBe(text))

test.each([
  [3, '3.0分'],
  [2.25, '2.3分'],
  ['', '0.0分'],
])('%o points read %s', (points, text) => expect(pointsText(points)).toBe(text))

// Runs of zeros shrink to one and a trailing one goes: 1001 passes through 一千零零一, 1100 through
// 一千一百零零.
test.each([
  [1, '一'],
  [10, '一十'],
  [11, '一十一'],
  [101, '一百零一'],
  [110, '一百一十'],
  [1001, '一千零一'],
  [1100, '一千一百'],
  [12345, '12345'],
])('the time %i is written %s', (count, text) => expect(showPunishNum(count)).toBe(text))

// Without its `punishNum`, an item counts as the first time.
test.each([
  [{ punishCumulative: '2', punishNum: 10 }, {}, '第一十次'],
  [{ punishCumulative: 2 }, {}, '第一次'],
  [{ punishCumulative: 1 }, {}, '不累计'],
  [{ punishCumulative: '1' }, { isHistory: 1 }, '--'],
  [{ punishCumulative: '' }, {}, undefined],
])('an item with %o on a ticket with %o tells %s', (item, ticket, text) =>
  expect(timesText(item, ticket)).toBe(text),
)
