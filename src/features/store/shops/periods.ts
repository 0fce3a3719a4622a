/** A period of a day: "06:30-08:30", half set as "06:30-", or "-". */
export function splitPeriod(period?: string | null) {
  const [begin = '', end = ''] = (period ?? '').split('-')
  return { begin, end }
}

export const minutesOf = (time: string) => {
  const [hour, minute] = time.split(':').map(Number)
  return hour * 60 + minute
}
const hourOf = (time: string) => Number(time.split(':')[0])

/** What is wrong with a time that was picked. One that runs `overnight` may end before it begins, after midnight. */
export function faultOfPick(period: string, end: boolean, overnight = false) {
  const { begin, end: until } = splitPeriod(period)
  if (!begin || !until || minutesOf(begin) <= minutesOf(until)) return
  if (overnight && hourOf(begin) > 12 !== hourOf(until) > 12) return
  return end ? '结束时间需要大于开始时间' : '开始时间需要小于结束时间'
}

export function isHalfSet(period?: string | null) {
  const { begin, end } = splitPeriod(period)
  return !begin !== !end
}

/** The period in minutes, in two parts if it runs past midnight. */
function stretches({ begin, end }: { begin: string; end: string }) {
  const [from, to] = [minutesOf(begin), minutesOf(end)]
  return from <= to
    ? [[from, to]]
    : [
        [from, 1440],
        [0, to],
      ]
}

/**
 * Whether periods overlap. Other apps compare only the hours: a period that ends within the hour in which
 * another one begins or ends is refused, too, if it ends at a later minute.
 */
export function haveConflict(periods: (string | null | undefined)[]) {
  const set = periods.map(splitPeriod).filter(({ begin, end }) => begin && end)
  return set.some((one, i) =>
    set.some((other, j) => {
      if (i === j) return false
      const next = j + 1 === i ? undefined : set[j + 1]
      const until = hourOf(other.end)
      const ends = [one.begin, one.end]
      return (
        ends.some(
          (time) =>
            (hourOf(other.begin) < hourOf(time) && until > hourOf(time)) ||
            (until === hourOf(time) && time.slice(-2) < other.end.slice(-2)),
        ) ||
        (next && hourOf(next.begin) === until && ends.some((time) => hourOf(time) === until)) ||
        stretches(one).some(([a, b]) => stretches(other).some(([c, d]) => a < d && c < b))
      )
    }),
  )
}
