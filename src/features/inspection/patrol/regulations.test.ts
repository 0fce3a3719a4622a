/*
 * Checks how a penalty rule, stored as JSON text, becomes rows of time, fine and points, and that
 * unusable text gives no rows.
 */
import { expect, test } from 'vitest'
import { punishments, readRegulation } from './regulations'

const rows = [
  { punishSum: 50, deductPoints: 2 },
  { punishSum: '200', deductPoints: 5 },
]
// Times are numbered only with punishCumulative 2, and fines get two decimals only with punishType
// 1.
test.each([
  [{ punishCumulative: '2', punishType: 1 }, ['1 50.00 2', '2 200.00 5']],
  [{ punishCumulative: '1', punishType: '2' }, ['- 50 2', '- 200 5']],
])('with %o a rule costs %o', (kind, costs) => {
  const regulation = readRegulation(JSON.stringify({ ...kind, punishDetailList: rows }))
  expect(punishments(regulation).map(({ time, fine, points }) => `${time} ${fine} ${points}`)).toEqual(costs)
})

test.each(['', null, '{', '{"punishDetailList":null}'])('a record with the rule %o has no costs', (text) => {
  expect(punishments(readRegulation(text))).toEqual([])
})
