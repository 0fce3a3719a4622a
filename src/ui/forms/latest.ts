import { reactive } from 'vue'
import { askUser, showToast } from '@/services/feedback'
import { accepted, type Reply } from '@/services/http'
import { topPage, type OpenPage } from '@/services/navigation'
import { sendAndLook } from '@/services/sending'
import { isAlike, isUntouched } from './alike'
import { changesIn, hasArrived, merge, type Changed } from './merge'
import type { RowKeys } from './rows'

/** Reads a record as it is now; gives nothing after it has said itself why that isn't possible. */
type Load<Value> = () => Promise<Reply<Value | null> | void>

interface Save<Value, Answer> {
  /** The record as it was when the user began, and as he has left it. */
  before: Value
  mine: Value
  load: Load<Value>
  /** Sends it as it is `now`, and with what the user has changed. No reply means that it wasn't sent. */
  send: (value: Value, now: Value) => Promise<Answer> | Answer
  /** The page still holds what was saved before: the user may take it back. */
  goesOn?: boolean
}

/** A save that got no answer. */
interface Unheard<Value> {
  before: Value
  sent: Value
}

/** Said of a record that the back end doesn't have any more. */
export const GONE = '这条记录已不存在，可能已被删除'

/** Codes, the places of files and the dash of a period that was cleared say nothing to the user. */
const codes =
  /(Id|Type|Status|State|Mode|Model|Set|Nature|Sample)$|(^|\.)(id|type|status|state|attendance|morningCheck|is[A-Z]\w*)$/
const files = /(Img|Picture|Sign|Logo)$/
const isCoded = ({ name, now }: Changed) =>
  codes.test(name) || files.test(name) || /^(\/|https?:|-$)/.test(String(now))

/** Says at a field what somebody else has made of it. */
export const wordsFor = (change: Changed) =>
  !change.now || typeof change.now === 'object' || isCoded(change) ? '已被他人修改' : `已被改为${change.now}`

/** Where somebody else has changed the same, the user decides: on the `page` where he saves, if he hasn't left it. */
export const maySave = async (clashes: Changed[], page?: OpenPage) =>
  !clashes.length || askUser({ message: '这条记录刚被修改过', confirmText: '继续保存', page })

/** Saves records that go out whole, without writing over what others have changed since the user began. */
export function useLatest<Value extends object>(rowKeys?: RowKeys) {
  /** Saves that got no answer: they may still arrive, and the user goes on from there then. */
  let unheard: Unheard<Value>[] = []

  /** The record and those of its fields over which the user has decided to save: a refusal takes nothing back. */
  let agreed: { now: Value; names: string[] } | undefined

  /** What others have changed, too, by the names of the fields, after the user would rather look at it again. */
  const changed = reactive<Record<string, string | undefined>>({})

  /** Joins what the user and others have changed since he began. */
  function join(before: Value, mine: Value, now: Value) {
    const isIn = (record: Value) => (one: Unheard<Value>) => hasArrived(one.before, one.sent, record, rowKeys)
    const arrived = unheard.filter(isIn(now))
    const begun = arrived
      .filter((one) => !isIn(before)(one))
      .reduce((begun, { before, sent }) => merge(before, sent, begun, rowKeys).value, before)
    const { value, clashes } = merge(begun, mine, now, rowKeys)
    // A save may have arrived and isn't found, since somebody has changed it again: nobody can tell whose new rows are.
    const inDoubt = unheard
      .filter((one) => !arrived.length && !isAlike(one.before, now))
      .flatMap(({ before, sent }) => changesIn(before, sent).filter((one) => Array.isArray(one.now)))
    return { now, value, clashes: [...clashes, ...inDoubt] }
  }

  /** Reads the record and joins it with what the user has changed. Nothing if it can't be read, or is gone. */
  async function read(before: Value, mine: Value, load: Load<Value>) {
    const reply = await load()
    if (!reply || !accepted(reply)) return
    if (!reply.data) return void showToast(GONE)
    return join(before, mine, reply.data)
  }

  /** Sends the record as it is `now` with the changes in `value`, and without an answer looks whether they arrived. */
  async function send<Answer extends Reply | void>(
    now: Value,
    value: Value,
    step: () => Promise<Answer> | Answer,
    load?: Load<Value>,
  ) {
    // The form may go on changing what it has sent.
    const save = JSON.parse(JSON.stringify({ before: now, sent: value }))
    async function look() {
      const reply = await load!()
      return (
        reply && { ...reply, data: reply.data && hasArrived(save.before, save.sent, reply.data, rowKeys) }
      )
    }
    // Without a change nothing tells whether it arrived.
    const isChanged = !isUntouched(now, value)
    const reply = await sendAndLook(
      step,
      load && isChanged ? look : undefined,
      () => isChanged && unheard.push(save),
    )
    // A refusal says nothing of an earlier try.
    if (reply?.code === 200) begin()
    return reply
  }

  /** The user begins anew, with the record as the page shows it. Nothing said of the one before holds for it. */
  function begin() {
    unheard = []
    for (const name in changed) delete changed[name]
  }

  return {
    changed,
    begin,
    join,
    read,
    send,
    /** Reads the record, joins it with what the user has changed, and sends it. */
    async save<Answer extends Reply | void>({ before, mine, load, send: step, goesOn }: Save<Value, Answer>) {
      if (!goesOn) begin()
      for (const name in changed) delete changed[name]
      const page = topPage.value
      const found = await read(before, mine, load)
      if (!found) return
      const { now, value, clashes } = found
      const names = clashes.map(({ name }) => name)
      const isAgreed = isAlike(agreed?.now, now) && names.every((name) => agreed!.names.includes(name))
      if (!isAgreed && !(await maySave(clashes, page))) {
        for (const clash of clashes) changed[clash.name] = wordsFor(clash)
        return
      }
      agreed = { now, names }
      const reply = await send(now, value, () => step(value, now), load)
      if (reply?.code === 200) agreed = undefined
      return reply
    },
  }
}
