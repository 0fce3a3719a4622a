import dayjs from 'dayjs'
import { timeformat } from '@/services/dates'
import { stored } from '@/services/storage'
import { choiceOf } from '@/ui/forms/choices'
import type { Visitor } from './api'

export const WAITING = 0
export const AUTHORISED = 1

/** What may become of an application. */
export const visitorStates = [
  { value: WAITING, text: '待审批', tone: 'warning' },
  { value: AUTHORISED, text: '已通过', tone: 'fine' },
  { value: 2, text: '已拒绝', tone: 'serious' },
  { value: 4, text: '已过期', tone: 'neutral' },
  { value: 5, text: '已停用', tone: 'neutral' },
] as const
export const stateOf = ({ checkStatus }: Visitor) => choiceOf([...visitorStates], checkStatus)

/** When the visitor may enter. */
export const periodOf = ({ accessStartTime, accessStopTime }: Visitor) =>
  [accessStartTime, accessStopTime].map((time) => timeformat(time, 'MM.DD HH:mm') || '-').join(' - ')

/**
 * The ends of a visit, chosen as "MM-DD HH:mm", with their year: the current one. Only a visit in January that is
 * announced in December is next year's.
 */
export function withYear(accessStartTime: string, accessStopTime: string) {
  const ends = [accessStartTime, accessStopTime]
  const now = dayjs()
  const isNext = now.month() === 11 && ends.every((time) => time.startsWith('01-'))
  const [start, stop] = ends.map((time) => `${now.year() + Number(isNext)}-${time}:00`)
  return { accessStartTime: start, accessStopTime: stop }
}

/** The tab that the list of visitors shows when the user comes back to it: 1 the applications, 2 the authorised. */
export const visitorTab = stored<1 | 2>('visitor-type')
