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
 * The ends of a visit, chosen as "MM-DD HH:mm", with the current year. Only a visit that ended more than half a year ago
 * is next year's: in December, those of January are entered.
 */
export function withYear(start: string, stop: string) {
  const now = dayjs()
  const isOver = dayjs(`${now.year()}-${stop}`).isBefore(now.subtract(6, 'month'))
  const year = now.year() + Number(isOver)
  const write = (time: string) => dayjs(`${year}-${time}`).format('YYYY-MM-DD HH:mm:ss')
  return { accessStartTime: write(start), accessStopTime: write(stop) }
}

/** Whether a visit ends before it begins. Both ends are in one year, so none goes over New Year. */
export const isBackwards = (start: string, stop: string) => start > stop

/** The tab that the list of visitors shows when the user comes back to it: 1 the applications, 2 the authorised. */
export const visitorTab = storageItem<1 | 2>('visitor-type')
