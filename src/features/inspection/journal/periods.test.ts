/*
 * Checks the calendar of journal rules: which period a moment belongs to, which one follows or
 * precedes it, and how periods and schedules are put into words. The rules below are shared by the
 * tables. Expected times are written to the hour, and the clock is fixed so that words like
 * "today" have a known meaning.
 */
import dayjs from 'dayjs'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { nameOfPeriod, neighbourOf, periodAt, scheduleOf } from './periods'

const rule = (type: number, begins: string, beginHour: number, ends: string, endHour: number) => ({
  logRuleId: 1,
  submitPeriodType: type,
  submitBeginPeriod: begins,
  submitBeginTime: beginHour,
  submitEndPeriod: ends,
  submitEndTime: endHour,
})
const workdays = rule(1, '1,2,3,4,5', 8, '1,2,3,4,5', 20)
/**
 * The last day is empty because daily rules take their weekdays from the first field alone and end
 * on the day they begin.
 */
const everyDay = rule(1, '1,2,3,4,5,6,7', 8, '', 20)
/**
 * An end of 13 stands for day 13 - 3 = 10 counted from Monday, the Wednesday of the following
 * week.
 */
const mondays = rule(2, '1', 8, '13', 20)
/**
 * The end, 3, is smaller than the beginning, 5, so the period ends in the week after.
 */
const fridays = rule(2, '5', 8, '3', 20)
const the25th = rule(3, '25', 8, '5', 20)
/**
 * The day is counted on from the 1st: 30 days after 1 February 2027 is 3 March, and after 1 April
 * it is 1 May.
 */
const the31st = rule(3, '31', 8, '5', 20)

/**
 * A missing period is written as an invalid date, so a test fails with a readable difference
 * instead of an exception.
 */
const write = (time = dayjs(null)) => time.format('YYYY-MM-DD HH')

// 2027-03-01 is a Monday.
test.each([
  [
    'working days, on a Saturday',
    workdays,
    '2027-03-06 10:00',
    '2027-03-05 08',
    '2027-03-05 20',
    '2027-03-08 08',
  ],
  [
    'every day, before the hour',
    everyDay,
    '2027-03-08 07:59',
    '2027-03-07 08',
    '2027-03-07 20',
    '2027-03-08 08',
  ],
  [
    'every day, from the hour on',
    everyDay,
    '2027-03-08 08:00',
    '2027-03-08 08',
    '2027-03-08 20',
    '2027-03-09 08',
  ],
  [
    'a day a week',
    rule(1, '7', 8, '7', 20),
    '2027-03-07 07:00',
    '2027-02-28 08',
    '2027-02-28 20',
    '2027-03-07 08',
  ],
  ['until the week after', mondays, '2027-03-07 12:00', '2027-03-01 08', '2027-03-10 20', '2027-03-08 08'],
  ['Monday before the hour', mondays, '2027-03-08 07:00', '2027-03-01 08', '2027-03-10 20', '2027-03-08 08'],
  ['Friday to Wednesday', fridays, '2027-03-04 12:00', '2027-02-26 08', '2027-03-03 20', '2027-03-05 08'],
  ['into the next month', the25th, '2027-03-10 12:00', '2027-02-25 08', '2027-03-05 20', '2027-03-25 08'],
  [
    'within a month',
    rule(3, '5', 8, '25', 20),
    '2027-03-05 08:00',
    '2027-03-05 08',
    '2027-03-25 20',
    '2027-04-05 08',
  ],
  ['the 31st of January', the31st, '2027-03-03 07:00', '2027-01-31 08', '2027-02-05 20', '2027-03-03 08'],
  ['the 31st of February', the31st, '2027-03-30 12:00', '2027-03-03 08', '2027-03-05 20', '2027-03-31 08'],
  ['the 31st of April', the31st, '2027-05-02 12:00', '2027-05-01 08', '2027-05-05 20', '2027-05-31 08'],
])('%s', (_, rule, moment, begin, end, next) => {
  const period = periodAt(rule, dayjs(moment))!
  const following = neighbourOf(rule, period, 1)
  expect([period.begin, period.end, following.begin].map(write)).toEqual([begin, end, next])
  // One step forward and one back must lead to the same period, also where a short month moves its
  // beginning into the next.
  expect(write(neighbourOf(rule, following, -1).begin)).toBe(begin)
  // A period includes its first moment.
  expect(write(periodAt(rule, period.begin)?.begin)).toBe(begin)
})

test('a rule without days has no periods', () => {
  // Empty text becomes day 0, which no weekday matches, so the search ends without a result. The
  // rule below has no type either: it is taken as monthly, and its beginning is an invalid date.
  expect(periodAt(rule(1, '', 8, '', 20), dayjs())).toBeUndefined()
  expect(periodAt({ logRuleId: 1 }, dayjs())).toBeUndefined()
})

// Months count from 0, so this is 7 March 2027 at noon. It is a Sunday, the last day of the week
// that began on 1 March, so weeks that began on Sunday would fail the test.
beforeEach(() => void vi.useFakeTimers({ now: new Date(2027, 2, 7, 12) }))
afterEach(() => void vi.useRealTimers())

// Names follow the day, week or month that a period belongs to, not its beginning: the February
// period of the 31st begins on 3 March and is still last month's. The year is added only if the
// period began in another year and isn't the current or the previous one.
test.each([
  [everyDay, '2027-03-07 09:00', '今天 ( 3月7日 )'],
  [everyDay, '2027-03-06 09:00', '昨天 ( 3月6日 )'],
  [everyDay, '2027-03-05 09:00', '3月5日'],
  [everyDay, '2026-12-31 09:00', '2026年12月31日'],
  [mondays, '2027-03-07 09:00', '本周 ( 3月1日 ~ 3月7日 )'],
  [fridays, '2027-03-01 09:00', '上周 ( 2月22日 ~ 2月28日 )'],
  [mondays, '2027-02-16 09:00', '2月15日 ~ 2月21日'],
  [mondays, '2026-12-29 09:00', '26年12月28日 ~ 27年1月3日'],
  [the25th, '2027-03-26 09:00', '本月 (3月 )'],
  [the25th, '2027-03-07 09:00', '上月 ( 2月 )'],
  [the25th, '2027-02-07 09:00', '1月'],
  [the25th, '2027-01-07 09:00', '2026年12月'],
  // Both begin in March.
  [the31st, '2027-03-04 09:00', '上月 ( 2月 )'],
  [the31st, '2027-03-31 09:00', '本月 (3月 )'],
])('a period is named as people speak of it: %#', (rule, moment, name) => {
  expect(nameOfPeriod(rule, periodAt(rule, dayjs(moment))!)).toBe(name)
})

// An end hour before the first hour, 6 after 20, is put on the next day. Day 10 of a week reads as
// Wednesday of the next one, since (10 - 1) % 7 = 2 picks the third weekday.
test.each([
  [workdays, '每天08:00开始提交 ,20:00前完成 , 否则记为迟交'],
  [rule(1, '1,2', 20, '', 6), '每天20:00开始提交 ,次日06:00前完成 , 否则记为迟交'],
  [mondays, '每周周一08:00开始提交 ,次周周三20:00前完成 , 否则记为迟交'],
  [rule(2, '1', 0, '7', 23), '每周周一00:00开始提交 ,周日23:00前完成 , 否则记为迟交'],
  [the25th, '每月25号08:00开始提交 ,次月5号20:00前完成 , 否则记为迟交'],
])('a schedule reads well: %#', (rule, words) => {
  expect(scheduleOf(rule)).toBe(words)
})
