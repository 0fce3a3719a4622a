/*
 * Follows checklist topics through their stages: they become entries, are grouped by kind, have
 * their figures put in words and are searched for missing explanations.
 */
import { expect, test } from 'vitest'
import type { DailyTopic } from './api'
import { groupTopics, markUnexplained, newEntry, savedEntry, summaryOf, topicsOf } from './topics'

const topic = (fields: Partial<DailyTopic> = {}): DailyTopic => ({
  topicId: 1,
  topicName: '设备在线',
  topicType: 1,
  topicTypeName: '设备设施',
  status: 0,
  ...fields,
})

test('kinds follow their numbers, others come last as served; topics keep the numbers of the whole list', () => {
  // Equal kinds share a group wherever they stand: 2 is served third and fifth. 'b', 'a' and null
  // aren't numbers, so they tie for the last place, and the stable sort keeps their order.
  const kinds = ['10', 'b', 2, 'a', 2, '10', null]
  const groups = groupTopics(kinds.map((topicType) => topic({ topicType, topicTypeName: `${topicType}类` })))
  expect(groups.map(({ topicTitle, topics }) => [topicTitle, topics.map(({ index }) => index)])).toEqual([
    ['2类', [3, 5]],
    ['10类', [1, 6]],
    ['b类', [2]],
    ['a类', [4]],
    ['null类', [7]],
  ])
  expect(topicsOf(groups).map(({ index }) => index)).toEqual([3, 5, 1, 6, 2, 4, 7])
})

const questionInfo = '{"onlineTotal":21,"deviceTotal":24,"offlineRate":12.5}'
const summary = '设备数：21/24；离线率：12.5%'

// A figure of 0 is shown as it is, a missing one as a dash; text that isn't JSON gives no summary.
test.each([
  [1, questionInfo, summary],
  ['1', '{"onlineTotal":0}', '设备数：0/-；离线率：-%'],
  [
    2,
    '{"supplierTotal":7,"businessAbnormal":1,"licenseAbnormal":0}',
    '供货商：7家；营业执照异常：1家；经营许可证异常：0家',
  ],
  [
    3,
    '{"staffCnt":18,"notHasFaceCnt":1,"healthAbnormalCnt":2}',
    '从业人员：18人；信息缺失：1人；健康证异常：2人',
  ],
  [0, questionInfo, ''],
  [1, '', ''],
  [1, 'broken', ''],
])('figures of kind %s are put in words: %s', (isConfigure, questionInfo, text) => {
  expect(summaryOf(savedEntry(topic({ isConfigure, questionInfo })))).toBe(text)
})

test('a new report takes the back end’s judgement only where that counts', () => {
  const served = topic({ isConfigure: 1, questionInfo, status: '2', problemRemakes: '昨天的说明' })
  // The served '2' turns into the number 2, which counts as failed, so the summary of the figures
  // takes the place of yesterday's text.
  expect(newEntry(served, true)).toMatchObject({ status: 2, problemRemakes: summary, measure: '' })
  expect(newEntry(served, false)).toMatchObject({ status: 0, problemRemakes: '' })
})

test('only failed topics need an explanation and a measure', () => {
  const entries = [
    topic({ status: 2, problemRemakes: '油污' }),
    topic({ status: 2, measure: '清洗' }),
    topic({ status: 1 }),
  ].map(savedEntry)
  // The flags are written into the entries themselves, so this call has to come before they are
  // read.
  expect(markUnexplained(entries)).toBe(true)
  expect(entries.map(({ error, measureError }) => [error, measureError])).toEqual([
    [false, true],
    [true, false],
    [false, false],
  ])
  expect(markUnexplained(entries.slice(2))).toBe(false)
})
