/*
 * Puts into words when a disinfection run ended and how it was recorded.
 */
import type { DisinfectionRun } from '@/features/kitchen/disinfection/runsApi'
import { isSame } from '@/services/codes'
import { readDay, timeformat } from '@/services/dates'

/** When a run ended, no longer than it takes beside its beginning. */
export function endText({ eventTime, updateTime }: DisinfectionRun) {
  if (!updateTime) return ''
  // Counts calendar days, not spans of 24 hours: 21:00 to 00:10 the next day is 1. An end without
  // a readable day counts as 0.
  const daysLater = readDay(updateTime)?.diff(readDay(eventTime), 'day') ?? 0
  const form = { 0: 'HH:mm', 1: '[次日] HH:mm' }[daysLater] ?? 'MM月DD日 HH:mm'
  return timeformat(updateTime, form)
}

export function modeText({ recordMode, recordModeName }: DisinfectionRun) {
  // Trimmed, because without a name a space would be left at the end.
  if (isSame(recordMode, 1)) return `设备上传 ${recordModeName ?? ''}`.trim()
  return isSame(recordMode, 2) ? '手动上传' : ''
}
