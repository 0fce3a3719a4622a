import { isAlike, isPresent, isRecord, isUntouched, asList, type Fields } from './alike'
import { allKeys, holds, orderOf, pairRows, type RowKeys, type Rows } from './rows'

/** Two days, from and to, which are compared as one value. */
const isPeriod = (list: unknown) =>
  asList(list).length === 2 && asList(list).every((day) => /^\d{4}\D\d/.test(String(day)))
/** Whether these are lists, to be compared row by row. An empty list may come as null. */
const areLists = (...lists: unknown[]) =>
  lists.some(Array.isArray) &&
  lists.every((list) => Array.isArray(list) || !isPresent(list)) &&
  !lists.some(isPeriod)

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
    : Array.isArray(before) && asList(now).length === before.length
  if (!isSameKind) return [{ name, now }]
  const [one, other] = [before as Fields, now as Fields]
  return Object.keys({ ...one, ...other }).flatMap((field) =>
    changesIn(one[field], other[field], name ? `${name}.${field}` : field),
  )
}

/**
 * A record as it is to be saved: what the user left alone is as it is `now`, the rest as he entered it. `before` is what
 * he began with. `clashes` are the fields that somebody else has changed, too. `together` names groups of fields, each of
 * which counts as one value.
 */
export function merge<Value>(
  before: Value,
  mine: Value,
  now: Value,
  rowKeys: RowKeys = {},
  together: string[][] = [],
) {
  let clashes: Changed[] = []

  function join(path: (string | number)[], before: unknown, mine: unknown, now: unknown): unknown {
    if (isUntouched(mine, before) || isUntouched(mine, now)) return now
    const clash = () => clashes.push({ name: path.join('.'), now })
    if (areLists(mine, now)) return joinRows(path, asList(before), asList(mine), asList(now), clash)
    if (isRecord(mine) && isRecord(now)) {
      const old = isRecord(before) ? before : {}
      const names = Object.keys({ ...now, ...mine })
      return Object.fromEntries(
        names.map((name) => [name, join([...path, name], old[name], mine[name], now[name])]),
      )
    }
    if (!holds(now, before) && !isAlike(mine, now)) clash()
    return mine
  }

  function joinRows(
    path: (string | number)[],
    before: unknown[],
    mine: unknown[],
    now: unknown[],
    clash: () => void,
  ) {
    const { first: old, second: own, now: is, id } = pairRows(before, mine, now, rowKeys[path.at(-1)!])
    const hasNew = (rows: Rows) => allKeys(rows).some((key) => !old.has(key))
    // A row without an id that is in neither list any more may have been changed by both, into two different rows.
    const isSplit = [...old].some(
      ([key, row]) => isRecord(row) && !key.startsWith('=') && !own.has(key) && !is.has(key),
    )
    if (isSplit && (hasNew(own) || hasNew(is))) {
      clash()
      return mine
    }
    const places = allKeys(own)
    const [first, his, theirs] = [orderOf(old, own, is), orderOf(own, old, is), orderOf(is, old, own)]
    const isSorted = his !== first
    if (isSorted && theirs !== first && his !== theirs) clash()
    // If the user hasn't changed the order, the rows keep the one that is stored now.
    const keys = isSorted || theirs === first ? allKeys(own, is) : allKeys(is, own)
    return keys.flatMap((key) => {
      const [was, row, stored] = [old.get(key), own.get(key), is.get(key)]
      if (own.has(key) && is.has(key)) return [join([...path, places.indexOf(key)], was, row, stored)]
      if (!old.has(key)) return [row ?? stored]
      // One of the two has deleted the row; if the other one has changed it, the user decides.
      if (own.has(key) ? isAlike(was, row) : holds(stored, was, id)) return []
      clash()
      return own.has(key) ? [row] : []
    })
  }

  let value = join([], before, mine, now) as Value
  for (const group of together) {
    const [was, own, is] = [before, mine, now].map((record) =>
      Object.fromEntries(group.map((name) => [name, (record as Fields)[name]])),
    )
    const theirs = group.filter((name) => !isAlike(is[name], was[name]) && !isAlike(own[name], is[name]))
    if (isUntouched(own, was) || !theirs.length) continue
    value = { ...value, ...own }
    const changed = theirs.map((name) => ({ name, now: is[name] }))
    clashes = [...clashes.filter(({ name }) => !group.includes(name)), ...changed]
  }
  return { value, clashes }
}

/**
 * Whether a save without an answer has arrived: all that it changed from `before` to `sent` is there `now`. New rows
 * may have any id.
 */
export function hasArrived(
  before: unknown,
  sent: unknown,
  now: unknown,
  rowKeys: RowKeys = {},
  name = '',
): boolean {
  if (isUntouched(before, sent)) return true
  if (areLists(sent, now)) {
    const {
      first: own,
      second: old,
      now: is,
      id,
    } = pairRows(asList(sent), asList(before), asList(now), rowKeys[name])
    const isSorted = orderOf(own, old) !== orderOf(old, own)
    if (isSorted && orderOf(own, is) !== orderOf(is, own)) return false
    return allKeys(old, own).every((key) => {
      const [was, row, stored] = [old.get(key), own.get(key), is.get(key)]
      // Rows that this save didn't change tell nothing: somebody else may have deleted them.
      if (old.has(key) && own.has(key) && isUntouched(was, row)) return true
      if (!own.has(key) || !is.has(key)) return own.has(key) === is.has(key)
      return old.has(key) ? hasArrived(was, row, stored, rowKeys) : holds(stored, row, id)
    })
  }
  if (isRecord(sent) && isRecord(now)) {
    if (!isRecord(before)) return holds(now, sent)
    return Object.keys({ ...before, ...sent }).every((field) =>
      hasArrived(before[field], sent[field], now[field], rowKeys, field),
    )
  }
  // If only the way of writing has changed, from 1.1 to 1.10 say, the texts are compared as they are.
  return (isAlike(before, sent) ? isUntouched : isAlike)(sent, now)
}
