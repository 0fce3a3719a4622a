import { isSame, type Value } from './codes'
import { CallFailed, type PageReply, type PageRequest, type Reply } from './http'
import { topPage } from './navigation'
import { askSender, sendAndFind } from './sending'

/**
 * Every row of a list that comes page by page. The back end may send fewer at once than it was asked for; where it
 * doesn't tell how many there are, such a page is the last one.
 */
export async function allRows<Row>(read: (page: PageRequest) => Promise<Reply<PageReply<Row> | null>>) {
  const rows: Row[] = []
  const size = 500
  for (let current = 1; ; current++) {
    const reply = await read({ current, size })
    const { records = [], total } = reply.data ?? {}
    rows.push(...records)
    const isLast = total == null ? records.length < size : rows.length >= total
    if (reply.code !== 200 || !records.length || isLast) return { ...reply, data: rows }
  }
}

/**
 * Whether a list has a row with all values of an entry, or one that a function accepts. From that row, `found` makes
 * the data that the lost reply would have had.
 */
export async function isAmong<Row, Found = boolean>(
  call: Promise<Reply<Row[]>>,
  entry: { [Name in keyof Row]?: Value | null } | ((row: Row) => unknown),
  found: (row: Row) => Found = () => true as Found,
) {
  const reply = await call
  const isIt =
    typeof entry === 'function'
      ? entry
      : (row: Row) =>
          Object.entries(entry).every(
            // The back end may have filled in a field that was left empty.
            ([name, value]) => isSame(value as Value, '') || isSame(row[name as never], value as Value),
          )
  const row = reply.data.find(isIt)
  return { ...reply, data: row && found(row) }
}

interface Creation<Args extends unknown[]> {
  /** Whether this call adds something, where the operation also changes what is there. */
  when?: (...args: Args) => boolean
  /**
   * What tells the entry from others: its number say, or all of it where the user has chosen times of day. Without it,
   * an entry may be the same one if only its times of day and new files differ, or if it comes next from the same form,
   * or from the same page where that has no form.
   */
  entry?: (...args: Args) => unknown
  /**
   * Looks whether the entry is stored, where a list tells that for certain: `data` is then what the lost reply would
   * have had, or true, and else empty. `isAmong` does that with a list.
   */
  find?: (...args: Args) => Promise<Reply>
}

/** A call that the back end hasn't answered. */
interface Unanswered {
  /** What it was called with, as JSON: the page may change the entry meanwhile. */
  sent: string
  /** What tells the entry from others, as text. */
  entry: string
  /** The form or the page: what it sends next may be the same entry, edited meanwhile. */
  place: unknown
  /** It wasn't found among the stored ones. Until then it is still on its way. */
  lost?: boolean
}

/** The entry without what differs whenever it is entered anew: the time of day, and the names of new files. */
const textOf = (entry: unknown) =>
  JSON.stringify(entry ?? '').replace(/\d\d:\d\d(:\d\d)?|[^",]+\.(jpe?g|png|pdf|mp4)|data:[^"]+/gi, '')

/** One object for each form that is being sent. */
const openForms = new Set<object>()

/** The form that makes a call, if only one is being sent. */
const callingForm = () => (openForms.size === 1 ? [...openForms][0] : undefined)

/** Sends a form. `form` is a new object for each entry. */
export async function sendForm<Result>(form: object, send: () => Result) {
  openForms.add(form)
  try {
    return await send()
  } finally {
    openForms.delete(form)
  }
}

const question = {
  title: '刚才的提交没有收到回复',
  message: '可能已经保存，再次提交会重复',
  confirmText: '再次提交',
}

/**
 * Marks an operation that makes something new. Without a reply the app looks whether the entry is stored. If it isn't
 * found, it may still arrive: the user is asked before anything is sent that may be the same entry.
 */
export function creates<Args extends unknown[], Data>(
  operation: (...args: Args) => Promise<Reply<Data>>,
  { when, entry, find }: Creation<Args> = {},
) {
  const unanswered = new Set<Unanswered>()

  const mayBeSame = (before: Unanswered, now: Unanswered) =>
    before.entry === now.entry || (before.lost && before.place && before.place === now.place)

  return async (...args: Args): Promise<Reply<Data>> => {
    if (when && !when(...args)) return operation(...args)
    const page = topPage.value
    const call: Unanswered = {
      sent: JSON.stringify(args),
      entry: entry ? JSON.stringify(entry(...args)) : textOf(args),
      place: callingForm() ?? (entry ? undefined : page?.key),
    }
    const before = [...unanswered].find((one) => mayBeSame(one, call))
    if (before) {
      // It may have arrived by now.
      const found = before.sent === call.sent && (await find?.(...args))
      const isStored = found && found.code === 200 && !!found.data
      if (!isStored && !(await askSender(question, page))) throw new CallFailed()
      unanswered.delete(before)
      if (isStored) return { code: 200, message: '保存成功', data: found.data as Data }
    }

    unanswered.add(call)
    try {
      return await sendAndFind(
        () => operation(...args),
        find && (() => find(...args)),
        () => (call.lost = true),
      )
    } finally {
      if (!call.lost) unanswered.delete(call)
    }
  }
}
