/*
 * Turns the alarms of a period into figures for a pie, an overview and a trend. All three start
 * from countedAlarms, which groups the alarms by type; the trend then spreads each group over the
 * parts that partsOf cuts the period into. The analytics handlers use partsOf for their own trend,
 * too.
 */
import type { Api, Call } from '../api.ts'
import { dayOf, daysAgo, isBetween, timeOf } from '../days.ts'
import { alarmsOf } from '../store/alarms.ts'

/** The types of alarms that are counted, by their codes. */
const types: Record<number, string | undefined> = {
  1: 'AI行为分析报警',
  2: '温度过高预警',
  3: '离人报警',
  4: '温湿度超限报警',
  8: '测温异常报警',
  9: '生人报警',
}

/** The alarms of a period, type by type, the most frequent first. */
function countedAlarms({ world, query }: Call) {
  // Types without alarms are dropped, so no chart shows an empty entry. Types with equally many
  // alarms stay in the order of their codes.
  return Object.entries(types)
    .map(([code, label]) => ({
      alarmType: Number(code),
      label,
      alarms: alarmsOf(world, code).filter(({ alarmTime }) =>
        isBetween(alarmTime, query.beginTime, query.endTime),
      ),
    }))
    .filter(({ alarms }) => alarms.length)
    .sort((one, other) => other.alarms.length - one.alarms.length)
}

/** The parts of a period as a chart's axis names them: hours of a single day, else days, at most the last 90. */
export function partsOf({ beginTime = '', endTime = '' }: { beginTime?: string; endTime?: string }) {
  // Two missing bounds are equal as well and give the 24 hours.
  if (beginTime === endTime)
    return Array.from({ length: 24 }, (_, hour) => {
      const text = String(hour).padStart(2, '0')
      return { name: `${text}:00`, holds: (time: string) => time.slice(11, 13) === text }
    })
  const last = timeOf(endTime)
  const first = timeOf(beginTime)
  const until = Math.round((daysAgo(0).getTime() - last.getTime()) / 86_400_000)
  // Both ends count: from the 1st to the 7th is 6 + 1 = 7 days. Rounding absorbs days of 23 or 25
  // hours.
  const count = Math.min(Math.round((last.getTime() - first.getTime()) / 86_400_000) + 1, 90)
  return Array.from({ length: count }, (_, i) => {
    // Runs from the oldest day to the last: with 7 days that end today, i = 0 is 6 days ago and i
    // = 6 is today. Beyond 90 days the earliest ones fall away.
    const day = dayOf(daysAgo(until + count - 1 - i))
    return { name: day.slice(5).replace('-', '.'), holds: (time: string) => time.startsWith(day) }
  })
}

export default function alarmStatistics(api: Api) {
  api.get('/data/statistics/alarm/pie', (call) =>
    countedAlarms(call).map(({ label, alarms }) => ({ name: label, value: alarms.length })),
  )
  api.get('/data/statistics/alarm/overview', (call) => {
    const counted = countedAlarms(call)
    // Never 0 where it divides, since an empty list has nothing to map.
    const all = counted.reduce((total, { alarms }) => total + alarms.length, 0)
    return counted.map(({ alarmType, label, alarms }) => ({
      alarmType,
      label,
      num: alarms.length,
      percent: `${((alarms.length / all) * 100).toFixed(1)}%`,
    }))
  })
  api.get('/data/statistics/alarm/trend', (call) => {
    const parts = partsOf(call.query)
    return {
      categories: parts.map(({ name }) => name),
      series: countedAlarms(call).map(({ label, alarms }) => ({
        name: label,
        data: parts.map(({ holds }) => alarms.filter(({ alarmTime }) => holds(alarmTime)).length),
      })),
    }
  })
}
