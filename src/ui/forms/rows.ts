import { isAlike, isPresent, isRecord, plainText, type Fields } from './alike'

/**
 * The field that tells rows without an id apart, by the name of their list: `{ topics: 'topicId' }`. Rows that lack it
 * are told apart by their place. Without a name, rows are told apart by their content, and a changed row counts as a new
 * one.
 */
export type RowKeys = Record<string, string>

/** Rows by their keys, made of their id, their place or their content. */
export type Rows = Map<string, unknown>

/** Whether no two rows of a list have the same in a field. */
const tellsApart = (name: string) => (list: unknown[]) => {
  const values = list.flatMap((row) => (isRecord(row) && isPresent(row[name]) ? String(row[name]) : []))
  return new Set(values).size === values.length
}

/** The field that tells the rows of a list apart: their own id, or another one that no two of them share. */
function idOf(now: unknown[], ...others: unknown[][]) {
  const rows = [now, ...others].flat().filter(isRecord)
  // A row that was copied in a form still has the id of the first one.
  const listsWith = (name: string) => (name === 'id' ? [now] : [now, ...others])
  return ['id', ...rows.flatMap(Object.keys)].find(
    (name) =>
      /^id$|Id$/.test(name) &&
      rows.some((row) => isPresent(row[name])) &&
      listsWith(name).every(tellsApart(name)),
  )
}

/** The content of a row as text, the same for "1.50" and "1.5". */
const textOf = (row: unknown): string =>
  typeof row === 'object' && row
    ? Object.keys(row)
        .sort()
        .flatMap((name) => [textOf((row as Fields)[name])].filter(Boolean).map((text) => `${name}: ${text}`))
        .join()
    : plainText(row)

function byKey(rows: unknown[], id?: string, isNamed = false) {
  const all: Rows = new Map()
  for (const [place, row] of rows.entries()) {
    const value = id && isRecord(row) ? row[id] : undefined
    let key = isPresent(value) ? `=${plainText(value)}` : isNamed ? `=#${place}` : textOf(row)
    while (all.has(key)) key += '+'
    all.set(key, row)
  }
  return all
}

/** Whether all that was entered is stored. Fields that the back end has added, or never returns, don't count. */
export function holds(stored: unknown, entered: unknown, id = 'id'): boolean {
  if (Array.isArray(stored) && Array.isArray(entered))
    return stored.length === entered.length && entered.every((one, i) => holds(stored[i], one))
  if (!isRecord(stored) || !isRecord(entered)) return isAlike(entered, stored)
  return Object.entries(entered).every(
    ([name, value]) =>
      name === id || name === 'id' || !isPresent(value) || !(name in stored) || holds(stored[name], value),
  )
}

/** Gives each row the key of the one in `first` that it comes from, if `isIt` finds one. `known` rows keep their own. */
function follow(rows: Rows, first: Rows, isIt: (one: unknown, row: unknown) => boolean, known?: Rows): Rows {
  const left = [...first].filter(([key]) => !rows.has(key))
  return new Map(
    [...rows].map(([key, row]) => {
      const place = first.has(key) || known?.has(key) ? -1 : left.findIndex(([, one]) => isIt(one, row))
      return [place < 0 ? key : left.splice(place, 1)[0][0], row]
    }),
  )
}

/**
 * The rows of three versions of a list: the same row has the same key in each. New rows get their id from the back end,
 * so a row of `first` whose id isn't there `now` is looked for by what it says.
 */
export function pairRows(first: unknown[], second: unknown[], now: unknown[], named?: string) {
  const isShared = named && ![first, second, now].every(tellsApart(named))
  const id = isShared ? undefined : (named ?? idOf(now, first, second))
  const [was, known, is] = [first, second, now].map((rows) => byKey(rows, id, !!named && !isShared))
  if (!isShared)
    return { first: was, second: known, now: follow(is, was, (one, row) => holds(row, one, id), known), id }
  // Two rows have the same name: those that say the same are paired first, then those with the same name.
  const isCalledAlike = (one: unknown, row: unknown) =>
    isAlike((one as Fields)[named], (row as Fields)[named])
  return { first: was, second: follow(known, was, isCalledAlike), now: follow(is, was, isCalledAlike), id }
}

export const allKeys = (...all: Rows[]) => [...new Set(all.flatMap((rows) => [...rows.keys()]))]

/** The order of those rows that all of these lists have. */
export const orderOf = (rows: Rows, ...others: Rows[]) =>
  allKeys(rows)
    .filter((key) => others.every((other) => other.has(key)))
    .join()
