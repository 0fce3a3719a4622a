/*
 * Turns the coded fields of a ledger task into the Chinese text that is shown for it. Each
 * function takes the record itself and keeps no state, so they can be called in any order. Codes
 * may come as text or as numbers. Without a matching code the text, or that part of it, stays
 * empty; only the status has a fallback of its own.
 */
import { isSame } from '@/services/codes'
import type { DailyWindow, LedgerTask } from './api'
import { clock } from './templates'

const weekdays = ['周一', '周二', '周三', '周四', '周五', '周六', '周日']

/** 1 to 7 in this week, 11 to 17 in the next one. */
const weekday = (number: unknown) =>
  Number(number) > 10 ? `次${weekdays[Number(number) - 11] ?? ''}` : (weekdays[Number(number) - 1] ?? '')

/** On which days a task's records are due. */
export function cycleOf({ submitPeriodType, submitBeginPeriod, submitEndPeriod }: LedgerTask) {
  const [begin, end] = [submitBeginPeriod ?? '', submitEndPeriod ?? '']
  // "1,3,11" becomes "周一、周三、次周一".
  if (isSame(submitPeriodType, 1)) return String(begin).split(',').map(weekday).join('、')
  if (isSame(submitPeriodType, 2)) return `${weekday(begin)}~${weekday(end)}`
  // From 25 to 5 reads "本月25日~次月5日"; equal days count as next month, too. Compared as text, "9"
  // would come after "10".
  if (isSame(submitPeriodType, 3))
    return `本月${begin}日~${Number(end) > Number(begin) ? '本月' : '次月'}${end}日`
  return ''
}

export const taskPeriod = ({ submitPeriodType }: LedgerTask) =>
  `${['按日', '按周', '按月', '不重复'][Number(submitPeriodType) - 1] ?? ''}提交`

export const isOnce = ({ submitPeriodType }: LedgerTask) => isSame(submitPeriodType, 4)

export const windowOf = ({ timeLimit, submitBeginTime, submitEndTime }: DailyWindow) =>
  isSame(timeLimit, 1) ? '不限制提交时段' : `提交时段 ${clock(submitBeginTime)}~${clock(submitEndTime)}`

/** From when to when the task stands. */
export const termOf = ({ taskType, limitBeginTime, limitEndTime }: LedgerTask) =>
  isSame(taskType, 1)
    ? '长期任务'
    : isSame(taskType, 2)
      ? `${limitBeginTime ?? ''}至${limitEndTime ?? ''}`
      : ''

const states = {
  1: { text: '进行中', tone: 'fine' },
  2: { text: '今日无任务', tone: 'neutral' },
  3: { text: '当期已完成', tone: 'neutral' },
  4: { text: '当期未完成', tone: 'neutral' },
  5: { text: '当期无任务', tone: 'neutral' },
} as const
/**
 * A status that is missing or outside 1 to 5 finds no entry and counts as not started.
 */
export const stateOf = ({ status }: LedgerTask) =>
  states[Number(status) as keyof typeof states] ?? ({ text: '当期未开始', tone: 'warning' } as const)
