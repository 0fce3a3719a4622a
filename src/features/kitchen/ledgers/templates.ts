import { isSame } from '@/services/codes'
import type { Id } from '@/services/http'
import type { DailyWindow } from './api'

/** What is done of what: "3/5". */
export function todo(text: string | undefined) {
  const [done = 0, all = 0] = (text ?? '').split('/').map((part) => Number(part) || 0)
  return { text: all ? text : '-', all, finished: all > 0 && done === all, open: all > 0 && done !== all }
}

/** As many are done as are needed; that may be none. */
export function isDone(text: Id | null | undefined) {
  const [done, needed] = String(text ?? '')
    .split('/')
    .map(Number)
  return done === needed
}

/** The name on a template's badge: whole, or two signs over two. */
export const badgeOf = (name?: string | null) =>
  name && name.length > 3 ? `${name.slice(0, 2)}\n${name.slice(2, 4)}` : name

/** "HH:mm" */
export const clock = (time?: string | null) => (time ?? '').split(':').slice(0, 2).join(':')

/** When a template is to be submitted; empty where any time of the day will do. */
export const submitTime = ({ timeLimit, submitBeginTime, submitEndTime }: DailyWindow) =>
  isSame(timeLimit, 1) || !submitBeginTime ? '' : `${clock(submitBeginTime)}~${clock(submitEndTime)} 提交`
