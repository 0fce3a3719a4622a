import { CallFailed, type Reply } from './http'
import { unsent } from './unsent'

type Step<Result> = () => Promise<Result>
interface Change {
  send: Step<unknown>
  /** The back end has refused it once. */
  failed?: boolean
}

/**
 * Keeps the newest state of something unfinished at the back end: a draft, the photos of a day, the evidence of an issue.
 * Its steps go out one after another. A change that gets lost on its way isn't forgotten when its page is left: it goes
 * out again before the next step, with whatever is the newest state by then. So it may be sent twice, which must have
 * the same result.
 */
export function inOrder() {
  let last: Promise<unknown> = Promise.resolve()
  /** The changes that the back end doesn't have yet. */
  const due: Change[] = []

  function inTurn<Result>(step: Step<Result>): Promise<Result> {
    const turn = last.then(step)
    last = turn.catch(() => {})
    return turn
  }

  async function sendDue() {
    let reply: unknown
    while (due.length) {
      const [change] = due
      try {
        reply = await change.send()
      } catch (error) {
        const answered = !(error instanceof CallFailed) || (!!error.reply && !error.sessionLost)
        // A change that is refused twice is dropped, or it would block all later ones for good.
        if (!answered || !change.failed) {
          change.failed ||= answered
          throw error
        }
      }
      unsent.delete(due.shift())
    }
    return reply
  }

  const dropDue = () => due.splice(0).forEach((one) => unsent.delete(one))

  return {
    /** Runs a step after all changes were sent, to read them say. */
    ask: <Result>(step: Step<Result>) =>
      inTurn(async () => {
        await sendDue()
        return step()
      }),
    /** Sends a change. A `whole` one replaces all that still wait before it. */
    change<Result>(send: Step<Result>, whole = false) {
      const change: Change = { send }
      unsent.add(change)
      return inTurn(() => {
        if (whole) dropDue()
        due.push(change)
        return sendDue() as Promise<Result>
      })
    },
    /**
     * Sends a deletion of everything, waiting changes included. If it fails, all stays as it is: the user was told, and
     * may have gone on since, so it never goes out later.
     */
    clear: (send: Step<Reply>) =>
      inTurn(async () => {
        const reply = await send()
        if (reply.code === 200) dropDue()
        return reply
      }),
  }
}
