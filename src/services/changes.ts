import { CallFailed } from './http'
import { unsent } from './unsent'

type Step<Result> = () => Promise<Result>
interface Change {
  send: Step<unknown>
  /** The back end has failed at it once. */
  failed?: boolean
}

/**
 * Keeps the newest state of something unfinished at the back end: a draft, the photos of a day, the evidence of an issue.
 * Its steps go out one after another. A change that gets lost on its way isn't forgotten when its page is left: it goes
 * out again before the next step, with whatever is the newest state by then. So it may run twice, and has to come out
 * the same.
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
        // What the back end fails at a second time would block everything behind it for good.
        if (!answered || !change.failed) {
          change.failed ||= answered
          throw error
        }
      }
      unsent.delete(due.shift())
    }
    return reply
  }

  return {
    /** Asks something that has to know of every change. */
    ask: <Result>(step: Step<Result>) =>
      inTurn(async () => {
        await sendDue()
        return step()
      }),
    /** Sends a change; `whole` makes up for all before it, which needn't go out any more. */
    change<Result>(send: Step<Result>, whole = false) {
      const change: Change = { send }
      unsent.add(change)
      return inTurn(() => {
        if (whole) due.splice(0).forEach((one) => unsent.delete(one))
        due.push(change)
        return sendDue() as Promise<Result>
      })
    },
  }
}
