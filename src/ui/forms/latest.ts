import { reactive } from 'vue'
import { showToast } from '@/services/feedback'
import { accepted, type Reply } from '@/services/http'
import { topPage, type OpenPage } from '@/services/navigation'
import { askSender, sendAndFind } from '@/services/sending'
import { isAlike, isUntouched } from './alike'
import { changesIn, hasArrived, merge, type Changed } from './merge'
import type { RowKeys } from './rows'

/** Reads a record as it is now; returns undefined after it has told the user why that isn't possible. */
type Load<Value> = () => Promise<Reply<Value | null> | void>

interface Save<Value, Answer> {
  /** The record without the user's changes, and with them. */
  before: Value
  mine: Value
  load: Load<Value>
  /** Sends `value`, the record as it is `now` with the user's changes. No reply means that it wasn't sent. */
  send: (value: Value, now: Value) => Promise<Answer> | Answer
  /** The user goes on with the same entry, and may undo what an earlier save has sent. */
  goesOn?: boolean
}

/** A save that got no answer. */
interface Unheard<Value> {
  before: Value
  sent: Value
}

/** Said of a record that the back end doesn't have any more. */
export const GONE = '这条记录已不存在，可能已被删除'

/** Values that the user can't read: codes, what is on or off, the paths of files, the dash of a cleared period. */
const codes =
  /(Id|Type|Status|State|Mode|Model|Set|Nature|Sample)$|(^|\.)(id|type|status|state|attendance|morningCheck|monitoringReport|is[A-Z]\w*)$|\.rawNo$/
const files = /(Img|Picture|Sign|Logo)$/
const isCoded = ({ name, now }: Changed) =>
  typeof now === 'boolean' || codes.test(name) || files.test(name) || /^(\/|https?:|-$)/.test(String(now))

/** The words at a field that somebody else has changed. */
export const wordsFor = (change: Changed) =>
  !change.now || typeof change.now === 'object' || isCoded(change) ? '已被他人修改' : `已被改为${change.now}`

/** Asks on the `page` whether to save over the changes of others, if there are any. */
export const maySave = async (clashes: Changed[], page?: OpenPage) =>
  !clashes.length || askSender({ message: '这条记录刚被修改过', confirmText: '继续保存' }, page)

/** Saves records that go out whole, without writing over what others have changed since the user began. */
export function useLatest<Value extends object>(rowKeys?: RowKeys, together?: string[][]) {
  /** Saves that got no answer. If one has arrived after all, the user's next changes begin from it. */
  let unheard: Unheard<Value>[] = []

  /** The record and the fields that the user has agreed to save over. After a refusal he isn't asked again. */
  let agreed: { now: Value; names: string[] } | undefined

  /** Marks for the fields that others have changed, too, after the user has chosen not to save over them. */
  const changed = reactive<Record<string, string | undefined>>({})

  /** Joins what the user and others have changed since he began. */
  function join(before: Value, mine: Value, now: Value) {
    const isIn = (record: Value) => (one: Unheard<Value>) => hasArrived(one.before, one.sent, record, rowKeys)
    const arrived = unheard.filter(isIn(now))
    const begun = arrived
      .filter((one) => !isIn(before)(one))
      .reduce((begun, { before, sent }) => merge(before, sent, begun, rowKeys, together).value, before)
    const { value, clashes } = merge(begun, mine, now, rowKeys, together)
    // A save that arrived can't be recognised after further changes: its new rows may be there already.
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
    // A copy: the user may go on changing the form.
    const save = JSON.parse(JSON.stringify({ before: now, sent: value }))
    async function find() {
      const reply = await load!()
      return (
        reply && { ...reply, data: reply.data && hasArrived(save.before, save.sent, reply.data, rowKeys) }
      )
    }
    // Without a change, the record can't tell whether the save has arrived.
    const isChanged = !isUntouched(now, value)
    const reply = await sendAndFind(
      step,
      load && isChanged ? find : undefined,
      () => isChanged && unheard.push(save),
    )
    // After a refusal, an earlier save without an answer may still arrive.
    if (reply?.code === 200) begin()
    return reply
  }

  /** The user begins anew with the record that the page shows: earlier saves and marks are forgotten. */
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
