import dayjs from 'dayjs'
import { timeformat } from '@/services/dates'
import { storageItem } from '@/services/storage'
import { choiceOf } from '@/ui/forms/choices'
import type { Visitor } from './api'

export const WAITING = 0
export const AUTHORISED = 1

/** The states of an application. */
export const visitorStates = [
  { value: WAITING, text: '待审批', tone: 'warning' },
  { value: AUTHORISED, text: '已通过', tone: 'fine' },
  { value: 2, text: '已拒绝', tone: 'serious' },
  { value: 4, text: '已过期', tone: 'neutral' },
  { value: 5, text: '已停用', tone: 'neutral' },
] as const
export const stateOf = ({ checkStatus }: Visitor) => choiceOf([...visitorStates], checkStatus)

/** When the visitor may enter. */
export const visitTime = ({ accessStartTime, accessStopTime }: Visitor) =>
  [accessStartTime, accessStopTime].map((time) => timeformat(time, 'MM.DD HH:mm') || '-').join(' - ')

/**
 * The ends of a visit, chosen as "MM-DD HH:mm", with their years: it ends this year, or next year if that was more than
 * a month ago. A visit over New Year begins the year before.
 */
export function withYear(start: string, stop: string) {
  const now = dayjs()
  const stopYear = now.year() + Number(now.diff(`${now.year()}-${stop}`, 'month') >= 1)
  const startYear = stopYear - Number(start > stop)
  return { accessStartTime: `${startYear}-${start}:00`, accessStopTime: `${stopYear}-${stop}:00` }
}

/** Whether a visit would end before it begins: nobody stays from one year to the next for half a year. */
export function isBackwards(start: string, stop: string) {
  const { accessStartTime, accessStopTime } = withYear(start, stop)
  return start > stop && dayjs(accessStopTime).diff(accessStartTime, 'month') >= 6
}

/** The tab that the list of visitors shows when the user comes back to it: 1 the applications, 2 the authorised. */
export const visitorTab = storageItem<1 | 2>('visitor-type')
