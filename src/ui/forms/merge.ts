import { toRaw } from 'vue'
import { writeDay } from '@/services/dates'

type Fields = Record<string, unknown>

const isRecord = (value: unknown): value is Fields =>
  typeof value === 'object' && value !== null && !Array.isArray(value)
const rowsOf = (value: unknown): unknown[] => (Array.isArray(value) ? value : [])

/** A value as everybody would write it: the closing zeros of a decimal and the signs in a whole day say nothing. */
function plain(value: unknown) {
  const text = String(value ?? '')
  if (/^-?\d+\.\d+$/.test(text)) return text.replace(/\.?0+$/, '')
  return /^\d{4}[年./-]\d{1,2}[月./-]\d{1,2}日?( 00:00:00)?$/.test(text) ? writeDay(text) : text
}

/** Whether two values mean the same: fields turn numbers into text, and nothing into an empty one. */
export function isAlike(a: unknown, b: unknown): boolean {
  if (typeof a !== 'object' || typeof b !== 'object' || !a || !b) return plain(a) === plain(b)
  const [one, other] = [a as Fields, b as Fields]
  return Object.keys({ ...one, ...other }).every((name) => isAlike(one[name], other[name]))
}

const isPresent = (id: unknown) => id !== undefined && id !== null && id !== ''

const filled = (row: Fields) =>
  Object.fromEntries(Object.entries(row).filter(([, value]) => isPresent(value)))

/**
 * What tells the rows of a list apart that have no id of their own, by the name of the list: `{ topics: ['topicId'] }`.
 * Without any field, it is their place.
 */
export type RowKeys = Record<string, string[]>

/** From one day to another: two values that belong together. */
const isPeriod = (list: unknown) =>
  rowsOf(list).length === 2 && rowsOf(list).every((day) => /^\d{4}\D\d/.test(String(day)))

/** The field that tells the rows of a list apart: their own id, or another one that no two of them share. */
function idOfRows(lists: unknown[][]) {
  const valuesIn = (list: unknown[], name: string) =>
    list.map((row) => (isRecord(row) ? row[name] : name ? undefined : row)).filter(isPresent)
  const isId = (name: string) =>
    lists.some((list) => valuesIn(list, name).length) &&
    lists.every((list) => new Set(valuesIn(list, name).map(String)).size === valuesIn(list, name).length)
  const names = lists.flat().flatMap((row) => (isRecord(row) ? Object.keys(row) : ['']))
  return ['id', ...names].find((name) => /^$|^id$|Id$/.test(name) && isId(name))
}

type Rows = Map<string, unknown>

/** Rows by what tells them apart; those that have nothing yet by their order. */
function byKey(rows: unknown[], names: string[]) {
  const all: Rows = new Map()
  rows.forEach((row, place) => {
    const values = names.map((name) => (isRecord(row) ? row[name] : row))
    let key = !names.length ? `=${place}` : values.some(isPresent) ? `=${values.map(plain).join('|')}` : 'new'
    while (all.has(key)) key += '+'
    all.set(key, row)
  })
  return all
}

/** What the user had entered when he saved it. */
export interface Sent {
  values: unknown
  /** Each row of it, whatever becomes of that row in the form. */
  rows: WeakMap<object, unknown>
  /** His form still stands as he sent it, or as he has changed it since: he can take back what has arrived. */
  goesOn: boolean
}
export function sentWith(entered: object): Sent {
  const rows: Sent['rows'] = new WeakMap()
  function copy(value: unknown): unknown {
    if (typeof value !== 'object' || !value) return value
    if (Array.isArray(value)) return value.map(copy)
    const fields = Object.fromEntries(Object.entries(value).map(([name, field]) => [name, copy(field)]))
    rows.set(toRaw(value), fields)
    return fields
  }
  return { values: copy(entered), rows, goesOn: true }
}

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

/** Stands for what wasn't sent at all, which isn't the same as sent empty. */
const UNSENT = Symbol()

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
      const id = idOfRows([old, mine, now])
      const names = rowKeys[path.at(-1)!] ?? (id === undefined ? undefined : [id])
      if (names) return joinRows(path, names, old, mine, now, own)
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

  function joinRows(
    path: string[],
    names: string[],
    before: unknown[],
    mine: unknown[],
    now: unknown[],
    sentRows: unknown,
  ) {
    const [old, current, own] = [before, now, rowsOf(sentRows)].map((rows) => byKey(rows, names))
    let entered = byKey(mine, names)
    const clash = () => clashes.push({ name: path.join('.'), now })

    if (sent?.goesOn && Array.isArray(sentRows)) {
      for (const key of new Set([...old.keys(), ...own.keys()]))
        if (isAlike(own.get(key), current.get(key)))
          if (own.has(key)) old.set(key, own.get(key))
          else old.delete(key)
      if (names.length === 1) findNew(names[0])
    }

    /** New rows whose save has arrived have another id by now. */
    function findNew(id: string) {
      const added = [...current].filter(([key]) => !old.has(key) && !entered.has(key))
      for (const [key, copy] of [...own]) {
        // Also one that has waited for its id since the form began.
        const isNew = key.startsWith('new') || !old.has(key)
        if (!isNew || current.has(key) || !isRecord(copy) || !added.length) continue
        const place = added.findIndex(([, one]) => {
          const stored = one as Fields
          return isAlike({ ...stored, ...filled(copy), [id]: stored[id] }, stored)
        })
        const isHere = (row: unknown) => isRecord(row) && sent?.rows.get(toRaw(row)) === copy
        if (place < 0) {
          if ([...entered.values()].some(isHere)) clash()
          continue
        }
        const [[storedKey, stored]] = added.splice(place, 1)
        old.set(storedKey, [...entered.values()].some(isHere) ? copy : stored)
        entered = new Map(
          [...entered].map(([key, row]) =>
            isHere(row) ? [storedKey, { ...(row as Fields), [id]: (stored as Fields)[id] }] : [key, row],
          ),
        )
      }
    }

    // Whoever hasn't touched the order keeps the one that it has now.
    const isShared = (key: string) => old.has(key) && entered.has(key) && current.has(key)
    const [first, his, theirs] = [old, entered, current].map((rows) =>
      [...rows.keys()].filter(isShared).join(),
    )
    if (his !== first && theirs !== first && his !== theirs) clash()
    const isTouched = [...entered.keys()].join() !== [...old.keys()].join()
    const order = isTouched && (his !== first || theirs === first) ? [entered, current] : [current, entered]

    return [...new Set(order.flatMap((rows) => [...rows.keys()]))].flatMap((key) => {
      const [was, row, is] = [old.get(key), entered.get(key), current.get(key)]
      const place = [...entered.keys()].indexOf(key)
      if (row !== undefined && is !== undefined)
        return [join([...path, `${place}`], was, row, is, own.has(key) ? own.get(key) : UNSENT)]
      const left = row ?? is
      if (was === undefined) return [left]
      // One of the two has deleted the row, or it has an id by now.
      const isChanged = !isAlike(was, left)
      if (isChanged && !key.startsWith('new')) clash()
      return isChanged && row !== undefined ? [row] : []
    })
  }

  const value = join([], before, mine, now, sent ? sent.values : UNSENT) as Value
  return { value, clashes }
}
