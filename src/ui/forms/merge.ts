import { toRaw } from 'vue'

type Fields = Record<string, unknown>

const isRecord = (value: unknown): value is Fields =>
  typeof value === 'object' && value !== null && !Array.isArray(value)

/** Whether two values say the same: fields turn numbers into text, and nothing into an empty one. */
export function isAlike(a: unknown, b: unknown): boolean {
  if (typeof a !== 'object' || typeof b !== 'object' || !a || !b) return String(a ?? '') === String(b ?? '')
  const [one, other] = [a as Fields, b as Fields]
  return Object.keys({ ...one, ...other }).every((name) => isAlike(one[name], other[name]))
}

const isPresent = (id: unknown) => id !== undefined && id !== null && id !== ''

const field = (row: unknown, name: string) => (isRecord(row) ? row[name] : row)

/** The field that tells the rows of a list apart: their own id, or another one that no two of them share. */
function idOfRows(lists: unknown[][]) {
  const names = lists.flat().flatMap((row) => (isRecord(row) ? Object.keys(row) : ['']))
  const idsIn = (list: unknown[], name: string) => list.map((row) => field(row, name)).filter(isPresent)
  const isId = (name: string) =>
    lists.some((list) => idsIn(list, name).length) &&
    lists.every((list) => new Set(idsIn(list, name).map(String)).size === idsIn(list, name).length)
  return ['id', ...names].find((name) => /^$|^id$|Id$/.test(name) && isId(name))
}

/** Rows by their ids; those that have none yet by their order. */
function byId(rows: unknown[], id: string) {
  let others = 0
  return new Map(
    rows.map((row) => [isPresent(field(row, id)) ? String(field(row, id)) : `new ${others++}`, row]),
  )
}

const filled = (row: Fields) =>
  Object.fromEntries(Object.entries(row).filter(([, value]) => isPresent(value)))

/** What goes out with a save, as long as it gets no answer. */
export interface Sent {
  values: object
  /** Each row by itself, whatever becomes of it in the form. */
  rows: WeakMap<object, Fields>
}
export function sentWith(values: object, form: object): Sent {
  const rows: Sent['rows'] = new WeakMap()
  function keep(value: unknown) {
    if (typeof value !== 'object' || !value) return
    Object.values(value).forEach(keep)
    if (isRecord(value)) rows.set(toRaw(value), filled(JSON.parse(JSON.stringify(value))))
  }
  keep(form)
  return { values: JSON.parse(JSON.stringify(values)), rows }
}

/**
 * A record as it is to be saved: what the user left alone is as it is `now`, the rest as he entered it. `before` is what
 * his form began with, and `sent` what a save held that got no answer: if it arrived, new rows have ids by now.
 * `clash` tells that somebody else has changed the same field.
 */
export function merge<Value>(before: Value, mine: Value, now: Value, sent?: Sent) {
  let clash = false

  function join(before: unknown, mine: unknown, now: unknown, own?: unknown): unknown {
    if (isAlike(mine, before) || isAlike(mine, now)) return now
    if (Array.isArray(mine) && Array.isArray(now)) {
      const old = Array.isArray(before) ? before : []
      const id = idOfRows([old, mine, now])
      if (id !== undefined) return joinRows(old, mine, now, id)
      if (isAlike(old, now)) return mine.map((row, place) => join(old[place], row, now[place]))
    }
    if (isRecord(mine) && isRecord(now)) {
      const old = isRecord(before) ? before : {}
      const names = Object.keys({ ...now, ...mine })
      return Object.fromEntries(
        names.map((name) => [name, join(old[name], mine[name], now[name], field(own, name))]),
      )
    }
    clash ||= !isAlike(before, now) && !(sent && isAlike(own, now))
    return mine
  }

  function joinRows(before: unknown[], mine: unknown[], now: unknown[], id: string) {
    const [old, own, current] = [before, mine, now].map((rows) => byId(rows, id))

    // New rows of the form whose save arrived have another id by now.
    const added = [...current].filter(([key]) => !old.has(key) && !own.has(key))
    for (const [key, row] of [...own]) {
      const isNew = key.startsWith('new ') || !old.has(key)
      const copy = isNew && !current.has(key) && isRecord(row) && sent?.rows.get(toRaw(row))
      if (!copy || !added.length) continue
      const place = added.findIndex(([, one]) =>
        isAlike({ ...(one as Fields), ...copy, [id]: field(one, id) }, one),
      )
      clash ||= place < 0
      if (place < 0) continue
      const [[storedKey, stored]] = added.splice(place, 1)
      own.delete(key)
      own.set(storedKey, { ...row, [id]: field(stored, id) })
      old.set(storedKey, copy)
    }

    // Whoever hasn't touched the order keeps the one that it has now.
    const isMoved = [...own.keys()].join() !== [...old.keys()].join()
    const keys = isMoved ? [...own.keys(), ...current.keys()] : [...current.keys(), ...own.keys()]
    return [...new Set(keys)].flatMap((key) => {
      const [was, entered, is] = [old.get(key), own.get(key), current.get(key)]
      if (entered !== undefined && is !== undefined)
        return [join(was, entered, is, sent?.rows.get(toRaw(entered as object)))]
      const left = entered ?? is
      if (was === undefined) return [left]
      // One of the two has deleted the row, or it has an id by now.
      const isChanged = !isAlike(was, left)
      clash ||= isChanged && !key.startsWith('new ')
      return isChanged && entered !== undefined ? [entered] : []
    })
  }

  return { value: join(before, mine, now, sent?.values) as Value, clash }
}
