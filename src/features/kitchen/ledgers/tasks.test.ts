/*
 * Pins the Chinese wording for a task's cycle, its term, its daily window and its state.
 */
import { expect, test } from 'vitest'
import type { LedgerTask } from './api'
import { cycleOf, stateOf, termOf, windowOf } from './tasks'

const task: LedgerTask = { ledgerTaskId: 1, ledgerTaskName: '', status: 1, taskType: 1, submitPeriodType: 1 }

// An end day that isn't after the begin day falls in the next month: 25 to 5, and also 15 to 15.
// The texts "9" and "10" must compare as numbers, since as text "9" would come after "10".
test.each([
  [1, '1,3,5', undefined, '周一、周三、周五'],
  [1, null, undefined, ''],
  [2, 1, 15, '周一~次周五'],
  [3, 25, 5, '本月25日~次月5日'],
  [3, '9', '10', '本月9日~本月10日'],
  [3, 15, 15, '本月15日~次月15日'],
  [4, undefined, undefined, ''],
])('the cycle of period %s from %s to %s', (submitPeriodType, submitBeginPeriod, submitEndPeriod, text) => {
  expect(cycleOf({ ...task, submitPeriodType, submitBeginPeriod, submitEndPeriod })).toBe(text)
})

test('a task’s term, window and state', () => {
  expect(termOf({ ...task, taskType: '2', limitBeginTime: '2027-01-01', limitEndTime: '2027-02-01' })).toBe(
    '2027-01-01至2027-02-01',
  )
  // The seconds are dropped, and a missing end leaves the window open after the "~".
  expect(windowOf({ submitBeginTime: '08:30:00', submitEndTime: null })).toBe('提交时段 08:30~')
  expect([stateOf(task).text, stateOf({ ...task, status: 6 }).text]).toEqual(['进行中', '当期未开始'])
})
