import dayjs, { type Dayjs } from 'dayjs'
import type { JournalRule } from './statisticsApi'

/** A rule asks for journals in periods: one a week, one a month, or one on each of its weekdays. */
export interface RulePeriod {
  /** The first day of the day, week or month that it belongs to. */
  of: Dayjs
  /** A period that begins on the 31st begins in the next month if this one is shorter. */
  begin: Dayjs
  /** Until then journals are in time; later ones are late, and count until the next period begins. */
  end: Dayjs
}

const unitOf = ({ submitPeriodType }: JournalRule) =>
  (({ 1: 'day', 2: 'week' }) as const)[Number(submitPeriodType)] ?? 'month'

const weekdayOf = (day: Dayjs) => day.day() || 7
/** Weeks begin on Monday. */
const startOf = (unit: ReturnType<typeof unitOf>, time: Dayjs) =>
  unit === 'week' ? time.startOf('day').subtract(weekdayOf(time) - 1, 'day') : time.startOf(unit)

/** On which day of its week or month a period begins and ends; from 8 on, days of the following week. */
function daysOf(rule: JournalRule) {
  const [first, last] = [Number(rule.submitBeginPeriod), Number(rule.submitEndPeriod)]
  return [first, unitOf(rule) === 'week' && last > 7 ? last - 3 : last]
}

const at = (start: Dayjs, day: number, hour: number | string | undefined) =>
  start.add(day - 1, 'day').hour(Number(hour))

function periodOf(rule: JournalRule, of: Dayjs): RulePeriod | undefined {
  const unit = unitOf(rule)
  if (unit === 'day') {
    const weekdays = String(rule.submitBeginPeriod).split(',').map(Number)
    if (!weekdays.includes(weekdayOf(of))) return
    return { of, begin: at(of, 1, rule.submitBeginTime), end: at(of, 1, rule.submitEndTime) }
  }
  const [first, last] = daysOf(rule)
  const endsIn = first > last ? of.add(1, unit) : of
  return { of, begin: at(of, first, rule.submitBeginTime), end: at(endsIn, last, rule.submitEndTime) }
}

/** The nearest period, from a day, week or month on. Seven steps are enough to meet each weekday. */
function find(rule: JournalRule, from: Dayjs, step: 1 | -1, latest?: Dayjs) {
  for (let i = 0; i <= 7; i++) {
    const period = periodOf(rule, from.add(i * step, unitOf(rule)))
    if (period?.begin.isValid() && !(latest && period.begin.isAfter(latest))) return period
  }
}

/** The period that a moment belongs to: the last one begun by then. A rule without days has none. */
export const periodAt = (rule: JournalRule, time: Dayjs) => find(rule, startOf(unitOf(rule), time), -1, time)

/** The period after another one, or before it. */
export const neighbourOf = (rule: JournalRule, { of }: RulePeriod, step: 1 | -1) =>
  find(rule, of.add(step, unitOf(rule)), step)!

/** The words before the current period and the one before it. */
const recent = {
  day: ['今天 ( ', '昨天 ( '],
  week: ['本周 ( ', '上周 ( '],
  month: ['本月 (', '上月 ( '],
}

export function nameOfPeriod(rule: JournalRule, { of, begin }: RulePeriod) {
  const unit = unitOf(rule)
  const write = (pattern: string) =>
    unit === 'week' ? `${of.format(pattern)} ~ ${of.add(6, 'day').format(pattern)}` : of.format(pattern)
  const pattern = unit === 'month' ? 'M月' : 'M月D日'

  const current = startOf(unit, dayjs())
  const ago = [current, current.subtract(1, unit)].findIndex((start) => start.isSame(of, 'day'))
  if (ago >= 0) return `${recent[unit][ago]}${write(pattern)} )`
  if (begin.isSame(dayjs(), 'year')) return write(pattern)
  return write((unit === 'week' ? 'YY年' : 'YYYY年') + pattern)
}

const hourText = (hour?: number | string | null) => `${String(hour ?? 0).padStart(2, '0')}:00`
const weekdayText = (day: number) => `周${'一二三四五六日'[(day - 1) % 7]}`

/** When journals are to be submitted, in words. */
export function scheduleOf(rule: JournalRule) {
  const { submitBeginTime, submitEndTime } = rule
  const [first, last] = daysOf(rule)
  const [from, until] = {
    day: ['每天', Number(submitEndTime) < Number(submitBeginTime) ? '次日' : ''],
    week: [`每周${weekdayText(first)}`, (last > 7 ? '次周' : '') + weekdayText(last)],
    month: [`每月${first}号`, `${first > last ? '次月' : ''}${last}号`],
  }[unitOf(rule)]
  return `${from}${hourText(submitBeginTime)}开始提交 ,${until}${hourText(submitEndTime)}前完成 , 否则记为迟交`
}
