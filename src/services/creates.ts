import { askUser } from './feedback'
import { CallFailed, type Reply } from './http'
import { topPage } from './navigation'
import { storedUser } from './session'

/** Whether a list that was asked for holds such a row; `found` is what the lost reply would have held. */
export async function isAmong<Row>(
  call: Promise<Reply<Row[]>>,
  isIt: (row: Row) => unknown,
  found: unknown = true,
) {
  const reply = await call
  return { ...reply, data: reply.data.some(isIt) && found }
}

interface Creation<Args extends unknown[]> {
  /** Whether this call adds something, where the operation also changes what is there. */
  when?: (...args: Args) => boolean
  /**
   * What tells the entry from others, say its number, or all of it where its times of day were chosen. Without it,
   * whatever reads the same but for such times may be the same entry, and so may whatever a page without a form sends
   * next.
   */
  entry?: (...args: Args) => unknown
  /**
   * Looks whether the back end has the entry, where its lists tell for certain: `data` is then what the lost reply
   * would have held, or true, and else empty. `isAmong` makes it of a list. It gives no reply where it can't tell.
   */
  find?: (...args: Args) => Promise<Reply> | undefined
}

/** A call that the back end hasn't answered. */
interface Unanswered {
  /** What it was called with, as JSON: the page may change the entry meanwhile. */
  sent: string
  user: unknown
  /** What tells the entry from others, as text. */
  entry: string
  /** What comes from there next may be the same entry, edited meanwhile. */
  place: unknown
  /** It got lost, or took too long; else it is still on its way. */
  lost?: boolean
}

/** The entry without what differs whenever it is entered anew: the time of day, and the names of new files. */
const textOf = (entry: unknown) =>
  JSON.stringify(entry ?? '').replace(/\d\d:\d\d(:\d\d)?|[^",]+\.(jpe?g|png|pdf|mp4)|data:[^"]+/gi, '')

/** Stand for the forms that are being sent. */
const openForms = new Set<object>()

/** Which form calls, if only one does. */
const callingForm = () => (openForms.size === 1 ? [...openForms][0] : undefined)

/** Sends a form. `form` is another one whenever it is opened anew: then it holds another entry. */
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
 * Marks an operation that makes something new. When the reply to it gets lost, nobody knows whether the entry is
 * stored: the next call that may be the same entry looks it up, or lets the user decide.
 */
export function creates<Args extends unknown[], Data>(
  operation: (...args: Args) => Promise<Reply<Data>>,
  { when, entry, find }: Creation<Args> = {},
) {
  const unanswered = new Set<Unanswered>()

  const mayBeSame = (before: Unanswered, now: Unanswered) =>
    before.user === now.user &&
    (before.entry === now.entry || (before.lost && before.place && before.place === now.place))

  /** Answers in place of a call that got lost, if its entry is there; else it may go out again, or fails. */
  async function settle(before: Unanswered, now: Unanswered): Promise<Reply<Data> | undefined> {
    const found = await find?.(...(JSON.parse(before.sent) as Args))
    const isKnown = found?.code === 200
    // What was edited since then isn't stored, even if the entry is.
    const isStored = isKnown && !!found.data && now.sent === before.sent
    // What is still on its way may yet be stored.
    const isMissing = isKnown && !found.data && before.lost
    if (!isStored && !isMissing && !(await askUser(question))) throw new CallFailed()
    unanswered.delete(before)
    return isStored ? { code: 200, message: '保存成功', data: found.data as Data } : undefined
  }

  return async (...args: Args): Promise<Reply<Data>> => {
    if (when && !when(...args)) return operation(...args)
    const call: Unanswered = {
      sent: JSON.stringify(args),
      user: storedUser()?.userId,
      entry: entry ? JSON.stringify(entry(...args)) : textOf(args),
      place: callingForm() ?? (entry ? undefined : topPage.value?.key),
    }
    const before = [...unanswered].find((one) => mayBeSame(one, call))
    const settled = before && (await settle(before, call))
    if (settled) return settled

    // Without a network nothing leaves the phone.
    const mayArrive = navigator.onLine !== false
    unanswered.add(call)
    try {
      const reply = await operation(...args)
      if (reply?.code) unanswered.delete(call)
      return reply
    } catch (error) {
      if (!mayArrive || !(error instanceof CallFailed) || error.sessionLost) unanswered.delete(call)
      throw error
    } finally {
      call.lost = true
    }
  }
}
