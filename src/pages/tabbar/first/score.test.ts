/*
 * Checks the way from open risks to score, colour and text: first the counting of a filled list,
 * then a table of counts by class that goes through the functions built on them.
 */
import { describe, expect, test } from 'vitest'
import {
  baseRisks,
  licenceRisks,
  sampleRisks,
  stockRisks,
  withCounts,
  withRisks,
} from '@/features/watch/risks/risks'
import { bandOf, countRisks, scoreOf, textOfRisks, textOfScore, themeOf } from './score'

const data = (seriousEvent: number, warnEvent: number, preventionEvent: number) => ({
  seriousEvent,
  warnEvent,
  preventionEvent,
})

test('counts fill the list, and every kind counts once', () => {
  // The 12 of healthRisk add one to their class, not twelve, and the three samples add one
  // together. The '3' is text, which countRisks turns into a number before it compares; a num of 0
  // isn't open.
  const found = withRisks(
    withCounts(baseRisks(), { healthRisk: 12, license: 2, high: '3', ai: undefined, suggestion: 0 }),
    [...sampleRisks([{}, {}, {}]), ...stockRisks({ total: 0 }), ...licenceRisks(75)],
  )
  expect(found.find(({ dataType }) => dataType === 'healthRisk')!.tip).toBe(
    '12位员工健康证存在违规风险，请尽快处理',
  )
  expect(countRisks(found)).toEqual(data(2, 1, 2))
})

// The columns after the counts are the score, its colour, the colour of the gravest risk, and the
// texts during and after the scored moment. Counts of 2, 3 and 4 give 100 - 6 - 6 - 4 = 84: orange
// by score, red by gravity. The rows of 91, 90 and 70 sit at the limits, which are exclusive, and
// 34 serious risks would give -2, which is held at 0.
describe.each([
  [data(0, 0, 0), 100, 'blue', 'blue', '食堂管理一切正常', '食堂管理一切正常'],
  [data(1, 1, 0), 95, 'blue', 'red', '0项风险待优化', '1项严重风险待处理'],
  [data(0, 2, 5), 91, 'blue', 'orange', '5项风险待优化', '2项食堂预警待处理'],
  [data(0, 5, 0), 90, 'orange', 'orange', '5项食堂预警待处理', '5项食堂预警待处理'],
  [data(2, 3, 4), 84, 'orange', 'red', '3项食堂预警待处理', '2项严重风险待处理'],
  [data(10, 0, 0), 70, 'red', 'red', '10项严重风险待处理', '10项严重风险待处理'],
  [data(34, 0, 0), 0, 'red', 'red', '', '34项严重风险待处理'],
])('%o', (risks, score, band, theme, first, afterwards) => {
  test(`scores ${score}`, () => {
    expect(scoreOf(risks)).toBe(score)
    expect(bandOf(score)).toBe(band)
    expect(themeOf(risks)).toBe(theme)
    expect(textOfScore(score, risks)).toBe(first)
    expect(textOfRisks(risks)).toBe(afterwards)
  })
})
