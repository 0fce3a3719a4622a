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
  const isId = (name: string) =>
    lists.every((list) => {
      const ids = list.map((row) => field(row, name)).filter(isPresent)
      return new Set(ids.map(String)).size === ids.length
    })
  return ['id', ...names].find((name) => names.includes(name) && /^$|^id$|Id$/.test(name) && isId(name))
}

const filled = (row: Fields) =>
  Object.fromEntries(Object.entries(row).filter(([, value]) => isPresent(value)))

/** The rows of a form as they are now, each to be found by itself, whatever becomes of it in the form. */
export function rowsOf(form: object, found = new WeakMap<object, Fields>()) {
  for (const value of Object.values(form)) if (typeof value === 'object' && value) rowsOf(value, found)
  if (isRecord(form)) found.set(toRaw(form), filled(JSON.parse(JSON.stringify(form))))
  return found
}

/**
 * A record as it is to be saved: what the user left alone is as it is `now`, the rest as he entered it. `before` is what
 * his form began with, and `sent` has the rows of a save that got no answer: if it arrived, the new ones have ids by now.
 * `clash` tells that somebody else has changed the same field.
 */
export function merge<Value>(before: Value, mine: Value, now: Value, sent?: WeakMap<object, Fields>) {
  let clash = false

  function join(before: unknown, mine: unknown, now: unknown): unknown {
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
      return Object.fromEntries(names.map((name) => [name, join(old[name], mine[name], now[name])]))
    }
    clash ||= !isAlike(before, now)
    return mine
  }

  function joinRows(before: unknown[], mine: unknown[], now: unknown[], id: string) {
    const keyOf = (row: unknown) => (isPresent(field(row, id)) ? String(field(row, id)) : row)
    const byKey = (rows: unknown[]) => new Map(rows.map((row) => [keyOf(row), row]))
    const [old, own, current] = [byKey(before), byKey(mine), byKey(now)]

    // New rows of the form whose save arrived have another id by now.
    const added = now.filter((row) => !old.has(keyOf(row)) && !own.has(keyOf(row)))
    for (const row of mine) {
      const copy = isRecord(row) && !old.has(keyOf(row)) && !current.has(keyOf(row)) && sent?.get(toRaw(row))
      if (!copy || !added.length) continue
      const place = added.findIndex((one) =>
        isAlike({ ...(one as Fields), ...copy, [id]: field(one, id) }, one),
      )
      clash ||= place < 0
      if (place < 0) continue
      const [stored] = added.splice(place, 1)
      own.delete(keyOf(row))
      own.set(keyOf(stored), { ...row, [id]: field(stored, id) })
      old.set(keyOf(stored), copy)
    }

    // Whoever hasn't touched the order keeps the one that it has now.
    const isMoved = [...own.keys()].join() !== [...old.keys()].join()
    const keys = isMoved ? [...own.keys(), ...current.keys()] : [...current.keys(), ...own.keys()]
    return [...new Set(keys)].flatMap((key) => {
      const [was, entered, is] = [old.get(key), own.get(key), current.get(key)]
      if (entered !== undefined && is !== undefined) return [join(was, entered, is)]
      const left = entered ?? is
      if (was === undefined) return [left]
      // One of the two has deleted the row.
      const isChanged = !isAlike(was, left)
      clash ||= isChanged
      return isChanged && entered !== undefined ? [entered] : []
    })
  }

  return { value: join(before, mine, now) as Value, clash }
}
