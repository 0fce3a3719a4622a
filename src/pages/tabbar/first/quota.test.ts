/*
 * Checks which notice follows from the flags and regions of an alarm, and that there is none
 * without a flag.
 */
import { expect, test } from 'vitest'
import { quotaNotice } from './quota'

// With both flags of today set, the regions are joined by 、, those of water first.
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
  // Only the fields that a row names are compared: the third row leaves period and water open.
  if (notice) expect(quotaNotice(alarm)).toMatchObject(notice)
  else expect(quotaNotice(alarm)).toBeUndefined()
})
