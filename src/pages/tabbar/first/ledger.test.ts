/*
 * Checks how the texts and figures for ledgers are made from what the back end sends, missing
 * values included, and which notice follows from used up quotas. The cases are plain calls with
 * literal input, so they share no state and may run in any order.
 */
import { expect, test } from 'vitest'
import { badgeOf, percentOf, submitTime, todo } from './ledger'
import { quotaNotice } from './quota'

test.each([
  ['3/5', { text: '3/5', finished: false, open: true }],
  ['5/5', { text: '5/5', finished: true, open: false }],
  ['0/0', { text: '-', finished: false, open: false }],
  [undefined, { text: '-', finished: false, open: false }],
])('of %s ledgers', (text, shown) => {
  // Further fields of the result go unchecked, here and in the quota cases.
  expect(todo(text)).toMatchObject(shown)
})

test('a template’s badge, time and rate', () => {
  // The short name stays whole; of the six characters of the other, the first four are expected,
  // two to a line.
  expect([badgeOf('晨检表'), badgeOf('餐具消毒记录')]).toEqual(['晨检表', '餐具\n消毒'])
  // Holds just the fields that a template must have; each case spreads it and adds its own times.
  const template = { templateId: 1, taskId: 2, templateName: '' }
  // The seconds are expected to be dropped.
  expect(submitTime({ ...template, submitBeginTime: '10:30:00', submitEndTime: '13:00:00' })).toBe(
    '10:30~13:00 提交',
  )
  expect(submitTime({ ...template, timeLimit: 1 })).toBe('')
  expect([badgeOf(null), submitTime({ ...template, submitBeginTime: null })]).toEqual([null, ''])
  // The percent sign goes and the decimals stay; a missing rate counts as 0, so that callers get a
  // number either way.
  expect([percentOf('62.5%'), percentOf(undefined)]).toEqual([62.5, 0])
})

test.each([
  ['nothing', {}, undefined],
  [
    'water and power of today',
    {
      dayRemindWater: true,
      dayRemindPower: true,
      dayRemindRegionWater: '洗消间',
      dayRemindRegionPower: '厨房',
    },
    { period: '今日', regions: '洗消间、厨房', water: true },
  ],
  [
    'water and power, one without regions',
    { dayRemindWater: true, dayRemindPower: true, dayRemindRegionWater: '洗消间', dayRemindRegionPower: '' },
    { regions: '洗消间' },
  ],
  [
    'power of today and water of the month',
    {
      dayRemindPower: true,
      dayRemindRegionPower: '厨房',
      monthRemindWater: true,
      monthRemindRegionWater: '洗消间',
    },
    { period: '本月', regions: '厨房', water: true },
  ],
])('quotas used up: %s', (_, alarm, notice) => {
  // No notice needs an assertion of its own, since toMatchObject takes an object to compare with.
  if (notice) expect(quotaNotice(alarm)).toMatchObject(notice)
  else expect(quotaNotice(alarm)).toBeUndefined()
})
