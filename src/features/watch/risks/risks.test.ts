/*
 * Checks how answers of the back end become risks and where these land in the list. The functions
 * are pure, so plain values go in and no mocks are needed.
 */
import { expect, test } from 'vitest'
import {
  baseRisks,
  expiringSoon,
  licenceRisks,
  PREVENTION,
  sceneRisks,
  SERIOUS,
  supplierRisks,
  WARNING,
  withRisks,
} from './risks'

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
  // No risk gives an empty list, hence undefined. null and empty text count as 0 days, but
  // undefined yields nothing.
  expect(licenceRisks(days)[0]?.type).toBe(type)
})

test('a scene is one risk, by its gravest events', () => {
  const [risk, ...more] = sceneRisks([
    { sceneName: '冷库', highest: 7, warn: 3, prevention: 1 },
    { sceneName: '备餐间', highest: 0, warn: 0, prevention: 0 },
  ])
  // The first level above 0 wins, so the 3 warnings and 1 reminder aren't added to the 7.
  expect(risk).toMatchObject({ type: SERIOUS, title: '冷库严重警告', tip: '共有7项异常，请尽快处理', num: 7 })
  expect(more).toEqual([])
})

test('suppliers’ licences that expire soon are one risk together', () => {
  expect(supplierRisks('supplier-advent', expiringSoon([120]))).toEqual([])
  // The tip names both licences, while `num` stays 1 for the whole kind.
  expect(supplierRisks('supplier-advent', expiringSoon([120, 30, '5']))).toMatchObject([
    { tip: '有2条门店供货商营业执照临期记录，请尽快处理', num: 1 },
  ])
})

test('serious risks stand in front, warnings before the first warning, the rest at the end', () => {
  const list = withRisks(baseRisks(), [...licenceRisks(1), ...licenceRisks(30), ...licenceRisks(80)])
  expect(list.map(({ type }) => type)).toEqual([...list.map(({ type }) => type)].sort())
  // The serious licence went to 0 and pushed the five serious base kinds to 1 to 5, so the warning
  // lands at 6. The search starts at 1 to skip the serious one.
  expect(list.map(({ dataType }) => dataType).indexOf('businese', 1)).toBe(6)
})
