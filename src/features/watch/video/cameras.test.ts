import { expect, test } from 'vitest'
import { firstChannel } from './cameras'

const channel = (channelId: number) => ({ channelId, channelName: '', deviceSn: '', channelNo: 1 })
const points = [
  { pointId: 1, pointName: '库房', channels: null },
  { pointId: 2, pointName: '烹饪间', channels: [channel(21), channel(22)] },
  { pointId: 3, pointName: '切配间', channels: [channel(31)] },
  { pointId: 4, pointName: '大厅', channels: [] },
]

test.each([
  ['without a point, the first camera there is', undefined, 21],
  ['a point that the store no longer has', { pointId: 9 }, 21],
  ['the point that was tapped, its id as text', { pointId: '3' }, 31],
  ['one of which only the name is known', { pointName: '切配间' }, 31],
  ['a point without cameras gives way to the next one, and the last one to the first', { pointId: 4 }, 21],
])('%s', (_, asked, first) => {
  expect(firstChannel(points, asked)?.channelId).toBe(first)
})

test('a store whose points have no cameras has none', () => {
  expect(firstChannel([points[0], points[3]])).toBeUndefined()
})
