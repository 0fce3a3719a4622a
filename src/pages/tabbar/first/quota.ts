import type { QuotaAlarm } from './api'

/** What to say about used up quotas, today's before the month's; undefined when all is well. */
export function quotaNotice(alarm: QuotaAlarm) {
  const { dayRemindWater, dayRemindPower, monthRemindWater, monthRemindPower } = alarm
  const today = dayRemindWater || dayRemindPower
  const month = monthRemindWater || monthRemindPower
  if (!today && !month) return undefined

  const [bothUsedUp, waterRegions = '', powerRegions = ''] = today
    ? [dayRemindWater && dayRemindPower, alarm.dayRemindRegionWater, alarm.dayRemindRegionPower]
    : [monthRemindWater && monthRemindPower, alarm.monthRemindRegionWater, alarm.monthRemindRegionPower]
  return {
    period: month ? '本月' : '今日',
    regions: bothUsedUp
      ? [waterRegions, powerRegions].filter(Boolean).join('、')
      : waterRegions || powerRegions,
    /** Water is used up, alone or with power. */
    water: Boolean(dayRemindWater || monthRemindWater),
  }
}
