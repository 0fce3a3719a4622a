import { isAlike, isRecord, rowsOf, type Fields } from './alike'
import { idOfRows, joinRows, type RowKeys } from './rows'
import { UNSENT, type Sent } from './sent'

/** From one day to another: two values that belong together. */
const isPeriod = (list: unknown) =>
  rowsOf(list).length === 2 && rowsOf(list).every((day) => /^\d{4}\D\d/.test(String(day)))

/** A field that somebody else has changed, by its name in the form, "rows.2.name" say, and what it holds `now`. */
export interface Changed {
  name: string
  now: unknown
}

/** What of a record has changed. */
export function changesIn(before: unknown, now: unknown, name = ''): Changed[] {
  if (isAlike(before, now)) return []
  const isSameKind = isRecord(before)
    ? isRecord(now)
    : Array.isArray(before) && rowsOf(now).length === before.length
  if (!isSameKind) return [{ name, now }]
  const [one, other] = [before as Fields, now as Fields]
  return Object.keys({ ...one, ...other }).flatMap((field) =>
    changesIn(one[field], other[field], name ? `${name}.${field}` : field),
  )
}

/**
 * A record as it is to be saved: what the user left alone is as it is `now`, the rest as he entered it. `before` is what
 * his form began with, and `sent` what he has saved since: where that has arrived, he goes on from there. `clashes` are
 * the fields that somebody else has changed, too.
 */
export function merge<Value>(before: Value, mine: Value, now: Value, rowKeys: RowKeys = {}, sent?: Sent) {
  const clashes: Changed[] = []

  function join(path: string[], began: unknown, mine: unknown, now: unknown, own: unknown): unknown {
    const hasArrived = own !== UNSENT && isAlike(own, now)
    const before = hasArrived && sent?.goesOn ? own : began
    const isUntouched = isAlike(mine, before)
    // Where a part of what he had saved has arrived, he may have taken that back.
    const isWhole = !sent?.goesOn || own === UNSENT || isAlike(own, before) || typeof mine !== 'object'
    if (isAlike(mine, now) || (isUntouched && isWhole)) return now
    if (Array.isArray(mine) && Array.isArray(now) && ![before, mine, now].some(isPeriod)) {
      const old = rowsOf(before)
      const named = rowKeys[path.at(-1)!]
      const id = named ? undefined : idOfRows([old, mine, now])
      if (named || id !== undefined)
        return joinRows(
          { before: old, mine, now, own: rowsOf(own) },
          {
            names: named ?? [id!],
            id,
            sent: sent?.goesOn && Array.isArray(own) ? sent : undefined,
            join: (place, ...row) => join([...path, `${place}`], ...row),
            clash: () => clashes.push({ name: path.join('.'), now }),
          },
        )
      const [added, others] = [mine, now].map((rows) => rows.slice(old.length))
      const isLonger = (rows: unknown[]) => isAlike(rows.slice(0, old.length), old)
      if (isLonger(mine) && isLonger(now))
        return [...now, ...added.filter((row) => !others.some((one) => isAlike(one, row)))]
      if (isAlike(old, now)) return mine.map((row, i) => join([...path, `${i}`], old[i], row, now[i], UNSENT))
    }
    if (isRecord(mine) && isRecord(now)) {
      const old = isRecord(before) ? before : {}
      return Object.fromEntries(
        Object.keys({ ...now, ...mine }).map((name) => {
          const ownField = isRecord(own) ? own[name] : UNSENT
          return [name, join([...path, name], old[name], mine[name], now[name], ownField)]
        }),
      )
    }
    if (isUntouched) return now
    if (!hasArrived && !isAlike(before, now)) clashes.push({ name: path.join('.'), now })
    return mine
  }

  const value = join([], before, mine, now, sent ? sent.values : UNSENT) as Value
  return { value, clashes }
}
