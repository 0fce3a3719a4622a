import { toRaw } from 'vue'
import { isAlike, isPresent, isRecord, plain, type Fields } from './alike'
import { UNSENT, type Sent } from './sent'

/**
 * What tells the rows of a list apart that have no id of their own, by the name of the list: `{ topics: ['topicId'] }`.
 * Without any field, it is their place. Further fields tell new rows apart where two may have the same name.
 */
export type RowKeys = Record<string, string[]>

/** The field that tells the rows of a list apart: their own id, or another one that no two of them share. */
export function idOfRows(lists: unknown[][]) {
  const valuesIn = (list: unknown[], name: string) =>
    list.map((row) => (isRecord(row) ? row[name] : name ? undefined : row)).filter(isPresent)
  const isId = (name: string) =>
    lists.some((list) => valuesIn(list, name).length) &&
    lists.every((list) => new Set(valuesIn(list, name).map(String)).size === valuesIn(list, name).length)
  const names = lists.flat().flatMap((row) => (isRecord(row) ? Object.keys(row) : ['']))
  return ['id', ...names].find((name) => /^$|^id$|Id$/.test(name) && isId(name))
}

/** Rows by what tells them apart. */
type Rows = Map<string, unknown>

/** Begins the key of a row that nothing tells apart yet. */
const NEW = 'new'

/** `old` has the rows that were there before these were added. */
function byKey(rows: unknown[], names: string[], old?: Rows) {
  const all: Rows = new Map()
  const unused = (key: string): string => (all.has(key) ? unused(`${key}+`) : key)
  rows.forEach((row, place) => {
    const values = names.map((name) => (isRecord(row) ? row[name] : row))
    const isNamed = values.some(isPresent)
    const key = unused(!names.length ? `=${place}` : isNamed ? `=${plain(values[0])}` : NEW)
    const isAdded = isNamed && old && !old.has(key)
    all.set(isAdded ? unused(`=${values.map(plain).join('|')}`) : key, row)
  })
  return all
}

const keysOf = (...all: Rows[]) => [...new Set(all.flatMap((rows) => [...rows.keys()]))]

/** A list as it was when the form began, as the user has entered it, as it is now, and as he has saved it last. */
interface Lists<List> {
  before: List
  mine: List
  now: List
  own: List
}

/** What of his last save has arrived is where he goes on from. */
function goOn({ before, now, own }: Lists<Rows>) {
  for (const key of keysOf(before, own)) {
    if (!isAlike(own.get(key), now.get(key))) continue
    if (own.has(key)) before.set(key, own.get(key))
    else before.delete(key)
  }
}

/** New rows whose save has arrived have an id by now: in the form, too, they get the one that is stored. */
function giveIds(lists: Lists<Rows>, id: string, { rows }: Sent, clash: () => void) {
  const { before, now, own } = lists
  const added = [...now].filter(([key]) => !before.has(key) && !lists.mine.has(key))
  for (const [key, copy] of own) {
    // A row that was copied still has the id of the other one.
    const isNew = key.startsWith(NEW) || (id === 'id' && !before.has(key))
    if (!isNew || now.has(key) || !isRecord(copy) || !added.length) continue
    const entered = [...lists.mine].find(([, row]) => isRecord(row) && rows.get(toRaw(row)) === copy)
    const sent = Object.fromEntries(Object.entries(copy).filter(([, value]) => isPresent(value)))
    const place = added.findIndex(([, row]) => {
      const stored = row as Fields
      return isAlike({ ...stored, ...sent, [id]: stored[id] }, stored)
    })
    if (place < 0) {
      // Somebody has added a row, or has changed this one.
      if (entered) clash()
      continue
    }
    const [[storedKey, stored]] = added.splice(place, 1)
    before.set(storedKey, entered ? copy : stored)
    const withId = (row: unknown) => ({ ...(row as Fields), [id]: (stored as Fields)[id] })
    lists.mine = new Map(
      [...lists.mine].map(([key, row]) => (key === entered?.[0] ? [storedKey, withId(row)] : [key, row])),
    )
  }
}

/** Whoever hasn't touched the order keeps the one that it has now. */
function inOrder({ before, mine, now }: Lists<Rows>, clash: () => void) {
  const isShared = (key: string) => before.has(key) && mine.has(key) && now.has(key)
  const [first, his, theirs] = [before, mine, now].map((rows) => keysOf(rows).filter(isShared).join())
  if (his !== first && theirs !== first && his !== theirs) clash()
  const isTouched = keysOf(mine).join() !== keysOf(before).join()
  return isTouched && (his !== first || theirs === first) ? keysOf(mine, now) : keysOf(now, mine)
}

interface Steps {
  /** What tells the rows apart. */
  names: string[]
  /** The field that the back end fills in new rows, if any. */
  id?: string
  /** His last save, if the form goes on from there. */
  sent?: Sent
  /** Joins what has become of one row, by its place in the form. */
  join: (place: number, before: unknown, mine: unknown, now: unknown, own: unknown) => unknown
  /** Both have changed the list so that the user has to decide. */
  clash: () => void
}

/** Joins what two people have made of a list, row by row. */
export function joinRows(lists: Lists<unknown[]>, { names, id, sent, join, clash }: Steps) {
  const old = byKey(lists.before, names)
  const rows: Lists<Rows> = {
    before: old,
    mine: byKey(lists.mine, names, old),
    now: byKey(lists.now, names, old),
    own: byKey(lists.own, names, old),
  }
  if (sent) goOn(rows)
  if (sent && id !== undefined) giveIds(rows, id, sent, clash)
  const { before, mine, now, own } = rows
  const places = keysOf(mine)

  return inOrder(rows, clash).flatMap((key) => {
    const [was, row, is] = [before.get(key), mine.get(key), now.get(key)]
    if (row !== undefined && is !== undefined)
      return [join(places.indexOf(key), was, row, is, own.has(key) ? own.get(key) : UNSENT)]
    const left = row ?? is
    if (was === undefined) return [left]
    // One of the two has deleted the row, or it has an id by now.
    const isChanged = !isAlike(was, left)
    if (isChanged && !key.startsWith(NEW)) clash()
    return isChanged && row !== undefined ? [row] : []
  })
}
