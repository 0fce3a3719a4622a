import { reactive } from 'vue'
import { askUser, showToast } from '@/services/feedback'
import { accepted, type Reply } from '@/services/http'
import { isAlike } from './alike'
import { merge, type Changed } from './merge'
import type { RowKeys } from './rows'
import { sentWith, type Sent } from './sent'

interface Entry<Value> {
  /** The record as it was when the user began, and as he has left it. */
  before: Value
  mine: Value
  /** Reads it as it is now; gives nothing after it has said itself why that isn't possible. */
  load: () => Promise<Reply<Value | null> | void>
}
interface Save<Value, Answer> extends Entry<Value> {
  /** Sends it as it is `now`, and with what the user has changed. No reply means that it wasn't sent. */
  send: (value: Value, now: Value) => Promise<Answer> | Answer
}

/** Codes, the places of files and the dash of a period that was cleared say nothing to the user. */
const codes =
  /(Id|Type|Status|State|Mode|Model|Set|Nature|Sample)$|(^|\.)(id|type|status|state|attendance|morningCheck|is[A-Z]\w*)$/
const files = /(Img|Picture|Sign|Logo)$/
const isCoded = ({ name, now }: Changed) =>
  codes.test(name) || files.test(name) || /^(\/|https?:|-$)/.test(String(now))

/** Says at a field what somebody else has made of it. */
export const wordsFor = (change: Changed) =>
  !change.now || typeof change.now === 'object' || isCoded(change) ? '已被他人修改' : `已被改为${change.now}`

/** Where somebody else has changed the same, the user decides. */
export const maySave = async (clashes: Changed[]) =>
  !clashes.length || askUser({ message: '这条记录刚被修改过', confirmText: '继续保存' })

/** Saves records that go out whole, without writing over what others have changed since the user began. */
export function useLatest<Value extends object>(rowKeys?: RowKeys) {
  /** What the user has saved last, and the records from which he may go on: it is no change of somebody else. */
  let last: (Sent & { begun: Value[] }) | undefined

  /** The record and those of its fields over which the user has decided to save: a refusal takes nothing back. */
  let agreed: { now: Value; names: string[] } | undefined

  /** What others have changed, too, by the names of the fields, after the user would rather look at it again. */
  const changed = reactive<Record<string, string | undefined>>({})

  /** The user begins anew: what he leaves alone from now on stays as it is stored. */
  function begin() {
    if (last) last.goesOn = false
  }

  function join(before: Value, mine: Value, now: Value) {
    const own = last?.begun.some((one) => isAlike(one, before)) ? last : undefined
    return { now, ...merge(before, mine, now, rowKeys, own) }
  }

  /** Nothing if the record can't be read, or is gone. */
  async function read({ before, mine, load }: Entry<Value>) {
    const reply = await load()
    if (!reply || !accepted(reply)) return
    if (!reply.data) return void showToast('这条记录已不存在，可能已被删除')
    return join(before, mine, reply.data)
  }

  async function send<Answer extends Reply | void>(
    before: Value,
    mine: Value,
    step: () => Promise<Answer> | Answer,
  ) {
    const earlier = last
    const sent = sentWith(mine)
    last = { ...sent, begun: [before, sent.values as Value] }
    const reply = await step()
    if (reply?.code !== 200) last = earlier
    return reply
  }

  return {
    changed,
    begin,
    join,
    read,
    send,
    /** Reads the record, joins it with what the user has changed, sends it, and remembers that. */
    async save<Answer extends Reply | void>({ before, mine, load, send: step }: Save<Value, Answer>) {
      begin()
      for (const name in changed) delete changed[name]
      const found = await read({ before, mine, load })
      if (!found) return
      const names = found.clashes.map(({ name }) => name)
      const isAgreed = isAlike(agreed?.now, found.now) && names.every((name) => agreed!.names.includes(name))
      if (!isAgreed && !(await maySave(found.clashes))) {
        for (const clash of found.clashes) changed[clash.name] = wordsFor(clash)
        return
      }
      agreed = { now: found.now, names }
      const reply = await send(before, mine, () => step(found.value, found.now))
      if (reply?.code === 200) agreed = undefined
      return reply
    },
  }
}
