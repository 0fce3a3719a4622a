/*
 * Checks how answers about licences, scenes and staff turn into a list of risks, and that list
 * into a score, colours and texts. The makers of risks are tried first, then the merging with
 * `withCounts` and `withRisks`, and at last a table leads from the three counts to what is shown.
 * A lower type number is a graver risk.
 */
import { describe, expect, test } from 'vitest'
import {
  bandOf,
  baseRisks,
  countRisks,
  expiringSoon,
  licenceRisks,
  sampleRisks,
  sceneRisks,
  scoreOf,
  stockRisks,
  supplierRisks,
  textOfRisks,
  textOfScore,
  themeOf,
  withCounts,
  withRisks,
} from './risks'

const SERIOUS = 2
const WARNING = 3
const PREVENTION = 4

const data = (seriousEvent: number, warnEvent: number, preventionEvent: number) => ({
  seriousEvent,
  warnEvent,
  preventionEvent,
})

// The rows stand on both sides of each limit: 20 and 21, 59 and 60, 90 and 91 days. Null is a
// missing licence and serious; undefined is an unknown one and raises no risk.
test.each([
  ['the day it expires', 0, SERIOUS],
  ['20 days left', 20, SERIOUS],
  ['21 days left, as text', '21', WARNING],
  ['59 days left', 59, WARNING],
  ['60 days left', 60, PREVENTION],
  ['90 days left', 90, PREVENTION],
  ['91 days left', 91, undefined],
  ['no licence', null, SERIOUS],
  ['no licence, as empty text', '', SERIOUS],
  ['the answer could not be read', undefined, undefined],
])('the operating licence: %s', (_, days, type) => {
  expect(licenceRisks(days)[0]?.type).toBe(type)
})

test('a scene is one risk, by its gravest events', () => {
  const [risk, ...more] = sceneRisks([
    { sceneName: '冷库', highest: 7, warn: 3, prevention: 1 },
    { sceneName: '备餐间', highest: 0, warn: 0, prevention: 0 },
  ])
  // Only the 7 gravest events count, not all 11. The scene without events adds no risk.
  expect(risk).toMatchObject({ type: SERIOUS, title: '冷库严重警告', tip: '共有7项异常，请尽快处理', num: 7 })
  expect(more).toEqual([])
})

test('suppliers’ licences that expire soon are one risk together', () => {
  expect(supplierRisks('supplier-advent', expiringSoon([120]))).toEqual([])
  // 30 and 5 days are soon, 120 isn't: the text speaks of two records, yet they count as one risk.
  expect(supplierRisks('supplier-advent', expiringSoon([120, 30, '5']))).toMatchObject([
    { tip: '有2条门店供货商营业执照临期记录，请尽快处理', num: 1 },
  ])
})

test('counts fill the list, and every kind counts once', () => {
  const found = withRisks(
    withCounts(baseRisks(), { healthRisk: 12, license: 2, high: '3', ai: undefined, suggestion: 0 }),
    [...sampleRisks([{}, {}, {}]), ...stockRisks({ total: 0 }), ...licenceRisks(75)],
  )
  expect(found.find(({ dataType }) => dataType === 'healthRisk')!.tip).toBe(
    '12位员工健康证存在违规风险，请尽快处理',
  )
  // Five kinds have a number above zero, so the counts add up to five; 12 members of staff are one
  // risk.
  expect(countRisks(found)).toEqual(data(2, 1, 2))
})

test('serious risks stand in front, warnings before the first warning, the rest at the end', () => {
  const list = withRisks(baseRisks(), [...licenceRisks(1), ...licenceRisks(30), ...licenceRisks(80)])
  expect(list.map(({ type }) => type)).toEqual([...list.map(({ type }) => type)].sort())
  // The search starts at 1 to pass over the serious licence in front.
  expect(list.map(({ dataType }) => dataType).indexOf('businese', 1)).toBe(6)
})

// A serious risk costs 3 points, a warning 2, a prevention 1: for 2, 3 and 4 of them 100 - 6 - 6 -
// 4 = 84. The score stops at 0. The band follows the score, the theme the gravest kind present, so
// 95 points can be blue and red.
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
