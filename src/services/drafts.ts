import { inOrder } from './changes'
import { accepted, CallFailed, pathTo, uRequest, type Reply } from './http'

/** Rectifications are kept under "self-check". */
type DraftName = 'self-check' | 'journal'

/** What the back end keeps of unfinished work: one draft for each name and user. */
export interface ServerDraft<Data> {
  /** Undefined when there is no draft. Throws when the read is refused, since nobody knows then what is stored. */
  read: () => Promise<Data | undefined>
  /** Stores the newest data. Older data that still waits isn't sent any more. */
  save: (data: Data) => Promise<void>
  /** Deletes the draft now or not at all. The reply tells whether it is gone. */
  remove: () => Promise<Reply>
  /** The work is done: its draft is deleted, later if need be. `isIt` tells it from one that was begun since. */
  end: (isIt: (data: Data) => boolean) => Promise<void>
  /**
   * Reads and stores in one turn, so that nothing stored meanwhile is lost. Undefined removes the draft. `done` is
   * called once it is stored, also when that takes another try.
   */
  change: (edit: (data: Data | undefined) => Data | undefined, done?: () => void) => Promise<void>
}

const drafts = new Map<DraftName, ServerDraft<unknown>>()

/** The draft with that name, one for all pages. Its calls are made one after another. */
export function serverDraft<Data>(name: DraftName): ServerDraft<Data> {
  if (!drafts.has(name)) drafts.set(name, openDraft(name))
  return drafts.get(name) as ServerDraft<Data>
}

function openDraft(name: DraftName): ServerDraft<unknown> {
  const { ask, change, clear } = inOrder()
  /** The last save, as long as it waits for its turn. */
  let waiting: { data: unknown; sent: Promise<void> } | undefined

  async function read() {
    const reply = await uRequest.get(pathTo`/common/storage/get/${name}`)
    if (!accepted(reply)) throw new CallFailed()
    return reply.data || undefined
  }
  const store = (redisData: unknown) =>
    uRequest.post('/common/storage/check/data', { redisKey: name, redisData, expired: 7 })
  const remove = () => uRequest.post(pathTo`/common/storage/del/${name}`, {})

  let refused = false
  /** What was refused goes out once more, as what got lost does. After a second refusal the user is told. */
  async function insist(call: Promise<Reply>) {
    const reply = await call
    const again = refused
    refused = reply.code !== 200 && !again
    if (reply.code === 200) return
    if (again) accepted(reply)
    throw new CallFailed({ status: 200, body: reply })
  }

  function next<Result>(turn: Promise<Result>) {
    waiting = undefined
    return turn
  }

  return {
    read: () => next(ask(read)),
    remove: () => next(clear(remove)),
    end(isIt) {
      let isLate = false
      async function send() {
        if (isLate) {
          const found = await read()
          if (!found || !isIt(found)) return
        }
        isLate = true
        await insist(remove())
      }
      return next(change(send, true))
    },
    save(data) {
      if (waiting) {
        waiting.data = data
        return waiting.sent
      }
      const mine = { data, sent: Promise.resolve() }
      mine.sent = next(
        change(async () => {
          if (waiting === mine) waiting = undefined
          await insist(store(mine.data))
        }, true),
      )
      waiting = mine
      return mine.sent
    },
    change: (edit, done) =>
      next(
        change(async () => {
          const data = edit(await read())
          await insist(data === undefined ? remove() : store(data))
          done?.()
        }),
      ),
  }
}
